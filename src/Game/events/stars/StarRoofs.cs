using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Two clerks on two roofs, and a star for each of six evenings between them. With the last gift they meet.</summary>
sealed class StarRoofs : Element
{
    const int Price = 20;

    static readonly float[] heights = [145, 78, 39, 39, 78, 145];

    readonly Picture left = new Picture("events/stars-left").Box(10, 330, 250, 240), right = new Picture("events/stars-right").Box(664, 330, 250, 240);
    readonly Picture together = new Picture("events/stars-together").Box(242, 230, 440, 380);
    readonly Strong makeUps = new();
    readonly List<Star> stars = [];

    static SignData? Data => GameManager.selfGame._operate.GetSignData(UIQixi.Festival);

    public StarRoofs()
    {
        // Beside the page each roof goes on to its other end.
        foreach (var (from, width, x) in new[] { (-540, 540, -580), (0, 1080, -40), (1080, 540, -40) })
            Add(new Element { Clips = true }.Box(from, 0, width, 1920).With(new Picture("events/stars-roofs-wide") { Flip = width < 1080 }.Box(x, 700, 1160, 780)));
        Add(new Paper { new Note("漏了一晚也能补上；帮住客、玩游戏也会得星签").At(36, 34), new Note("还能补").At(36, 92), makeUps.At(150, 86) }.Box(78, 288, 924, 160));
        var roofs = new Element { left, right, together }.Box(78, 700, 924, 780);
        foreach (var (i, row) in ConfigManager.Instance.GetCfgSigns(UIQixi.Festival).Take(heights.Length).Index())
        {
            stars.Add(new Star(row, OnItemClick).Box(86 + 150 * i - 80, heights[i] - 84, 160, 160));
            roofs.Add(stars[^1]);
        }
        Add(roofs);
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnRedChange, Refresh);
        Refresh();
    }

    void Refresh()
    {
        makeUps.Text = $"{Data?.add ?? 0} 次";
        foreach (var star in stars) star.Show(Data);
        bool met = stars.TrueForAll(s => Data?.IsTaken(s.Day) == true);
        (left.Active, right.Active, together.Active) = (!met, !met, met);
    }

    static void OnItemClick(int day)
    {
        if (Data is not { } data || data.IsTaken(day)) return;
        if (data.IsWaiting(day)) Take();
        else if (!data.IsMissed(day)) UIManager.ShowHint("那一晚还没到");
        else if (data.add == 0) UIManager.ShowHint("补签次数已用完");
        else MessageBox.Ask("", $"是否花费{Price}钻石补签一次？（剩余{data.add}次）", "补签", Take, cost: new(Coins.Diamonds, Price));

        void Take() => GameManager.network.SignTotalGetReward(day, UIQixi.Festival);
    }

    sealed class Star : Control
    {
        readonly Picture star = new Picture().Fill(), gift = new Picture().Box(45, 49, 70, 70);
        readonly Amount amount;

        public Star(CfgSign row, Action<int> tapped) : base(shrinks: true)
        {
            Day = row.day;
            var first = ConfigManager.Instance.GetReward(row.reward).items.FirstOrDefault();
            var thing = ConfigManager.Instance.GetCfgProp(first?.itemType ?? "");
            (gift.Source, Tip) = (thing?.iconRes ?? "", (thing?.Name ?? "", thing?.Desc ?? ""));
            foreach (var part in new Element[] { star, gift, amount = new Amount(first?.itemNum ?? 0).Fill() }) Stage.Add(part);
            Tapped = () => tapped(Day);
        }

        public int Day { get; }
        public override string Says => $"第{Day}晚";
        protected override Vector2 BadgeAt => new(-36, 36);

        public void Show(SignData? data)
        {
            bool taken = data?.IsTaken(Day) == true;
            Dot = data?.IsWaiting(Day) == true;
            star.Source = "events/stars-step" + (taken ? "-taken" : Dot ? "-now" : data?.IsMissed(Day) == true ? "-missed" : "");
            gift.Active = amount.Active = !taken;
        }

        protected override void Paint(SKCanvas c) { }

        sealed class Amount(int count) : Part
        {
            protected override void Paint(SKCanvas c) { if (count > 1) Ink.Rimmed(c, $"{count}", Width / 2 + 34, Height - 40, Ink.Note, Pal.Ink); }
        }
    }
}
