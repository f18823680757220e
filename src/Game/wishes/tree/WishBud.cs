using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One place of the wishing tree, and the seed that hangs there: how long it still grows can be seen after a touch, or while the player plants.</summary>
public sealed class WishBud : Node
{
    const float ToldFor = 2;
    const int Growing = 1, Opening = 2, Ripe = 3;

    readonly int pos;
    readonly Picture light = new Picture("garden/wish-ripe").Sized(172, 172).Around(Place.Centre), free = new Picture("garden/wish-slot").Sized(116, 116).Around(Place.Centre);
    readonly Disc disc;
    readonly TimeSign left = new() { Scale = new(0.7f) };
    readonly Tag ripe = new("熟了", Pal.Honey);
    readonly Lamp glow = new("lights/soft") { Scale = new(0.3f), Radius = 300 };
    int stage;
    float told, flares;
    bool planting;

    public WishBud(int pos)
    {
        this.pos = pos;
        Name = $"wish-{pos}";
        disc = new Disc { Tapped = OnWishClick };
        Depth = -3.5f;
        light.TakesTouch = free.TakesTouch = ripe.TakesTouch = false;
        Put(0, light.Pin(Place.Centre), free.Pin(Place.Centre), disc.Pin(Place.Centre));
        // The next one hangs so near that it would cover the words.
        Put(-0.1f, left.Around(Place.Centre).Pin(Place.Centre, 0, 54), ripe.Pin(Place.Centre, 0, 54));
        Add(glow);
    }

    void Put(float depth, params ReadOnlySpan<Element> parts)
    {
        var board = new Board { Area = new(-100, -100, 100, 100), Depth = depth };
        foreach (var part in parts) board.Add(part);
        board.SetLayer(RenderLayer.NightVisible);
        Add(board);
    }

    /// <summary>By night whatever hangs there glows.</summary>
    public void Shine(float strength) => glow.Shine(stage > 0 ? strength : 0);

    WishTreeSlotData? Seed => GameManager.game._wishTreeData.Find(s => s.pos == pos);
    public bool IsFree => Seed == null;
    double SecondsLeft => Seed is { } seed ? Math.Max(0, (seed.ems - GameManager.game._serverTimestamp) / 1000.0) : 0;

    /// <summary>The player has a seed in his hand, or looks for one.</summary>
    public bool Planting { set { planting = value; Refresh(); } }

    int Stage => Seed is not { } seed || ConfigManager.Instance.GetCfgPropWishSeed(seed.wish) is not { } row ? 0
        : SecondsLeft <= 0 ? Ripe : SecondsLeft > row.plantSecs / 2f ? Growing : Opening;

    public void Refresh()
    {
        int now = Stage;
        bool grew = stage > 0 && now > stage;
        stage = now;
        disc.Active = stage > 0;
        if (stage > 0) disc.Icon = $"{ConfigManager.Instance.GetCfgPropWishSeed(Seed!.wish)!.res}{stage}";
        disc.Bright = light.Active = stage == Ripe;
        // Only the host picks them.
        ripe.Active = stage == Ripe && GameManager.SelfSave;
        free.Active = planting && stage == 0;
        left.Active = stage is Growing or Opening && (planting || told > 0);
        ShowTime();
        if (grew) disc.PunchScale(0.15f, 0.4f);
    }

    void ShowTime()
    {
        // A full hour is too wide for its place.
        if (left.Active) left.Set(Math.Min(3599, SecondsLeft), 1 - SecondsLeft / ConfigManager.Instance.GetCfgPropWishSeed(Seed!.wish)!.plantSecs);
    }

    protected override void OnActivated() => EverySecond(ShowTime);

    protected override void Tick()
    {
        bool tells = told > 0;
        if (tells) told -= App.Current.Clock.Delta;
        if (stage != Stage || tells && told <= 0) Refresh();
        if (stage != Ripe || (flares -= App.Current.Clock.Delta) > 0 || Motion.Less) return;
        // Each in its own time.
        flares = 2 + pos * 0.37f % 1;
        light.ScaleTo(1.15f, 0.4f, Ease.InOutSine).Loop(2, LoopKind.BackAndForth);
    }

    void OnWishClick()
    {
        var game = GameManager.game;
        if (!GameManager.SelfSave) UIManager.ShowHint("这是别人家的心愿，悄悄看一眼就好");
        else if (stage != Ripe)
        {
            told = ToldFor;
            Refresh();
        }
        else if (game._wishTasks.Count >= ConfigManager.Instance._cfgConstant.wishTaskMaxNum) UIManager.ShowHint("心愿任务数量超出上限", 3);
        else
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.WishPlant);
            GameManager.network.WishTaskAdd(pos);
        }
    }

    sealed class Disc : Control
    {
        readonly Picture picture = new Picture().Pin(Place.Centre).Sized(84, 84);

        public Disc() : base(shrinks: true) => Stage.Add(picture);

        public string Icon { set => picture.Source = value; }
        /// <summary>It lies in a light of its own.</summary>
        public bool Bright { get; set => Show(ref field, value); }

        protected override Vector2 Natural => new(104);

        protected override void Paint(SKCanvas c)
        {
            if (Bright) return;
            Ink.Disc(c, 52, 52, 50, Pal.Ink);
            Ink.Disc(c, 52, 52, 47, Pal.Cream.Light);
        }
    }
}
