using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The ball of yarn in the corner: a touch rolls out a row to the left and a column upwards.</summary>
public sealed class YarnMenu : Ways
{
    const float Edge = 24, Step = 146, Thick = 144;

    readonly Element row, column;
    readonly Ball ball;
    bool open = true;

    public YarnMenu(Entry[] across, Entry[] upwards)
    {
        Add(row = new Element { new Paper().Fill() }.Sized(View.Width - 2 * Edge, Thick).Pin(Place.BottomRight, -Edge, -Edge));
        Add(column = new Element { new Paper().Fill() }.Sized(132, Thick).Pin(Place.BottomRight, -Edge, -Edge));
        foreach (var entry in across) row.Add(entry);
        foreach (var entry in upwards) column.Add(entry);
        Add(ball = new Ball(OnBallClick).Sized(136, 136).Pin(Place.BottomRight, -Edge, -Edge - 4));
        Arrange();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Back += GoBack;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        App.Current.Back -= GoBack;
    }

    /// <summary>The setting that remembers it for the next evening.</summary>
    const string Kept = "MenuRolled";

    /// <summary>By the player. Where the game rolls it up or out, nobody hears it.</summary>
    void RollOver()
    {
        Open = !Open;
        AudioManager.PlayAudioEffect(Open ? AudioNameEnum.Maoxianqiu2 : AudioNameEnum.Maoxianqiu1);
    }

    void OnBallClick()
    {
        RollOver();
        App.Current.Settings.Set(Kept, Open ? 0 : 1);
    }

    protected override void OnStarted()
    {
        if (App.Current.Settings.Get(Kept, 0) == 0 || UIManager.InTutorial) return;
        open = ball.Opened = row.Active = column.Active = false;
        Look();
    }

    /// <summary>From other places the key leads home.</summary>
    bool GoBack()
    {
        if (!open || GameRenderManager.Instance.CurrentAreaType != EnumArea.Hall) return false;
        RollOver();
        return true;
    }

    /// <summary>What waits behind an entry is seen on the ball while they are rolled up.</summary>
    protected override void Look()
    {
        base.Look();
        ball.Dot = !open && All<Entry>(inactive: true).Any(e => e.Dot);
    }

    protected override void Arrange()
    {
        int seen = 0;
        // No touch falls between two of them.
        foreach (var entry in row.Children.OfType<Entry>().Where(e => e.Active)) entry.Box(3 + seen++ * Step, 14, Step, 112);
        seen = 0;
        foreach (var entry in column.Children.OfType<Entry>().Where(e => e.Active)) entry.At(10, 14 + seen++ * 113);
        column.Height = seen * 113 + Thick + 36;
    }

    /// <summary>Rolled up by the game, not by the player, so that what it points at is seen. It comes back by itself.</summary>
    public bool Aside
    {
        set
        {
            if (value ? !open : !aside) return;
            Open = !value;
            aside = value;
        }
    }
    bool aside;

    public bool Open
    {
        get => open;
        set
        {
            aside = false;
            if (open == value) return;
            open = value;
            ball.Opened = value;
            ball.Roll();
            Look();
            Roll(row, Place.Right);
            Roll(column, Place.Bottom);
        }
    }

    void Roll(Element strip, System.Numerics.Vector2 from)
    {
        strip.FinishTweens();
        strip.PivotTo(new(1, 1));
        strip.Touchable = open;
        strip.Active = true;
        strip.ScaleTo(open || from == Place.Bottom ? 1 : 0.1f, open || from == Place.Right ? 1 : 0.1f, 0.2f, open ? Ease.OutBackBy(0.6f) : Ease.InQuad);
        strip.FadeTo(open ? 1 : 0, 0.16f).Then(() => strip.Active = open);
    }

    sealed class Paper : Part
    {
        protected override float Spill => Ink.Reach(6);
        protected override void Paint(SKCanvas c) => Ink.Paper(c, Rect, 30);
    }

    sealed class Ball : Control
    {
        readonly Picture yarn = new Picture("signs/yarn").Box(26, 26, 84, 84);

        public Ball(Action tapped) : base(shrinks: true)
        {
            (Tapped, Sound) = (tapped, "");
            Stage.Add(yarn);
            // Its thread sticks out on one side.
            yarn.PivotTo(new(0.44f, 0.5f));
        }

        public void Roll()
        {
            yarn.FinishTweens();
            if (!Motion.Less) yarn.TurnTo(yarn.Turn + 180, 0.26f);
        }

        public bool Opened { get; set => Show(ref field, value); } = true;
        public override string Says => "菜单";
        protected override float Reach => Ink.Reach(6);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, Width / 2, 6);
            Ink.Disc(c, Width / 2, Height / 2, Width / 2, Pal.Ink);
            Ink.Disc(c, Width / 2, Height / 2, Width / 2 - 3, Pal.Cream.Base);
            if (!Opened) return;
            Ink.Disc(c, Width - 18, 20, 23, Pal.Ink);
            Ink.Disc(c, Width - 18, 20, 20, Pal.Coral.Base);
            Ink.Sign(c, Sign.Close.Path, Ink.Around(Width - 18, 20, 20, 20), Pal.Ink, 17);
        }
    }
}
