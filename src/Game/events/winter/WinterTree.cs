using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The tree in the snow: a ball for each visit. With the first its lights go on, with the last its star.</summary>
sealed class WinterTree : Element
{
    const string Suit = "ST2018";

    /// <summary>Where the balls hang.</summary>
    static readonly Vector2[] places = [new(180, 800), new(368, 842), new(556, 842), new(744, 800), new(358, 574), new(566, 574), new(462, 350)];

    readonly Countdown time = new() { Word = "剩余时间:" };
    readonly Strong today = new();
    readonly Picture lights = new Picture("events/winter-tree-lights").Fill(), star = new Picture().Box(362, -4, 200, 200);
    readonly List<Ball> balls = [];

    static SignData? Data => GameManager.selfGame._operate.GetSignData(UIChristmas.Festival);
    static List<CfgSign> Rows => ConfigManager.Instance.GetCfgSigns(UIChristmas.Festival);

    public WinterTree()
    {
        Add(new Paper
        {
            time.At(36, 30),
            new Note("今天玩出来的年糖").At(36, 102),
            today.At(280, 94),
            new Note("收租、捡花、玩游戏都会掉").At(36, 156),
            new Button("看看整套家具", () => UIRoomPreview.Show(Suit)).Pin(Place.Right, -30).Sized(0, 88),
        }.Box(78, 288, 924, 218));
        var tree = new Element { new Picture("events/winter-tree").Fill(), lights, star }.Box(78, 560, 924, 1070);
        foreach (var (place, row) in places.Zip(Rows))
        {
            balls.Add(new Ball(row).Box(place.X - 75, place.Y - 100, 150, 180));
            tree.Add(balls[^1]);
        }
        Add(tree);
        Add(new Plaque("收集完整套装会有飘雪特效!").Pin(Place.Bottom, 0, -16));
    }

    protected override void OnActivated()
    {
        this.Listen(Refresh, EnumEvent.OnSignChange, EnumEvent.OnRedChange);
        this.Listen(EnumEvent.OnCurrencyChange, ShowLimit);
        Refresh();
    }

    void Refresh()
    {
        time.Left = GameManager.selfGame._operate.Left(UIChristmas.Festival);
        ShowLimit();
        foreach (var ball in balls) ball.Show(Data);
        lights.Active = balls.Exists(b => b.Taken);
        star.Source = balls.TrueForAll(b => b.Taken) ? "events/winter-top-lit" : "events/winter-top";
    }

    void ShowLimit()
    {
        int most = ConfigManager.Instance.GetCfgOperateActivity(UIChristmas.Festival)?.currencyDayLimit.GetValueOrDefault(UIChristmas.Currency) ?? 0;
        today.Text = $"<color=#F48C66>{Numbers.Of(GameManager.selfGame._purse.GetCurrencyDay(UIChristmas.Currency))}</color>/{Numbers.Of(most)}";
    }

    sealed class Ball : Control
    {
        readonly CfgSign row;
        readonly Picture ball = new Picture().Fill(), gift = new Picture().Box(33, 58, 84, 84);
        readonly Amount amount;
        readonly int count;

        public Ball(CfgSign row) : base(shrinks: true)
        {
            this.row = row;
            var first = ConfigManager.Instance.GetReward(row.reward).items.FirstOrDefault();
            var thing = ConfigManager.Instance.GetCfgProp(first?.itemType ?? "");
            (gift.Source, count, Tip) = (thing?.iconRes ?? "", first?.itemNum ?? 0, (thing?.Name ?? "", thing?.Desc ?? ""));
            Stage.Add(ball);
            Stage.Add(gift);
            Stage.Add(amount = new Amount(this).Fill());
            Tapped = OnClick;
        }

        public bool Taken { get; private set; }
        public override string Says => $"第{row.day}天";
        protected override Vector2 BadgeAt => new(-22, 36);

        public void Show(SignData? data)
        {
            bool waits = data?.IsWaiting(row.day) == true;
            (Taken, Dot) = (data?.IsTaken(row.day) == true, waits);
            ball.Source = "events/winter-ball" + (Taken ? "-taken" : waits ? "-now" : data?.IsMissed(row.day) == true ? "-missed" : "");
            gift.Active = !Taken;
            amount.Repaint();
        }

        void OnClick()
        {
            if (Dot) GameManager.network.SignTotalGetReward(row.day, UIChristmas.Festival);
            else if (!Taken) UIManager.ShowHint($"第{row.day}次来的时候领");
        }

        protected override void Paint(SKCanvas c) { }

        sealed class Amount(Ball of) : Part
        {
            protected override void Paint(SKCanvas c) { if (!of.Taken && of.count > 1) Ink.Rimmed(c, $"{of.count}", Width / 2, Height - 30, Ink.Note, Pal.Ink); }
        }
    }
}
