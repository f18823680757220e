using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A step of the season: what everybody gets on the left, what the pass adds on the right.</summary>
public sealed class SeasonStep : Part
{
    const float High = 186, Middle = 416;

    readonly SeasonGift free = new SeasonGift().Box(0, 10, 348, 166), paid = new SeasonGift().Box(502, 10, 464, 166);
    int level, reached;

    public SeasonStep()
    {
        Add(free);
        Add(paid);
    }

    protected override Vector2 Natural => new(0, High);

    public void Show(CfgZL row, int reached, ZhanlingData season)
    {
        bool taken = season._normalRewarded.Contains(row.lv), takenPaid = season._plusRewarded.Contains(row.lv);
        (level, this.reached) = (row.lv, reached);
        free.Show(row.baseReward, row.img, row.viewType, row.lv <= reached && !taken, taken);
        free.Name = $"step{row.lv}";
        free.Tapped = free.Waits ? () => GameManager.network.AchvZlBaseReward(row.lv, Red) : free.Look;
        paid.Locked = !season.HasCard;
        paid.Show(row.highReward, row.imgSp, row.viewTypeSp, season.HasCard && row.lv <= reached && !takenPaid, takenPaid);
        paid.Name = $"paid{row.lv}";
        paid.Tapped = paid.Waits ? () => GameManager.network.AchvZlHighReward(row.lv, Red) : paid.Look;
        Repaint();
    }

    static void Red() => EventController.Invoke(EnumEvent.OnRedChange);

    protected override void Paint(SKCanvas c)
    {
        float cy = High / 2;
        Ink.Fill(c, new(480, 0, Width, High), 0, Pal.Plum.Light.WithAlpha(90));
        Ink.Fill(c, Ink.Box(Middle - 10, 0, 20, High), 0, Pal.Sand.Base);
        if (level <= reached) Ink.Fill(c, Ink.Box(Middle - 10, 0, 20, level < reached ? High : cy), 0, Pal.Leaf.Base);
        Ink.Disc(c, Middle, cy, 42, Pal.Ink);
        Ink.Disc(c, Middle, cy, 38, level <= reached ? Pal.Leaf.Light : Pal.Sand.Light);
        Ink.Text(c, $"{level}", Middle, cy, 36, level <= reached ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);
    }
}

/// <summary>The names of both tracks.</summary>
public sealed class SeasonTracks : Part
{
    protected override Vector2 Natural => new(0, 40);
    protected override float Spill => 8;

    protected override void Paint(SKCanvas c)
    {
        Ink.Text(c, "人人都有", 174, 20, Ink.Body, Pal.Ink, true, SKTextAlign.Center);
        Ink.Text(c, "进阶奖励", 720, 20, Ink.Body, Pal.Ink, true, SKTextAlign.Center);
        if (!GameManager.selfGame._zhanling.HasCard) Ink.Padlock(c, 812, 16, Pal.Ink, 0.9f);
    }
}

/// <summary>What a step brings.</summary>
public sealed class SeasonGift : Control
{
    const float Words = 172;
    /// <summary>A piece of the season's suit.</summary>
    const int OfSuit = 4;

    readonly Cell cell = new Cell().At(18, 15).Sized(136, 136), second = new Cell().At(98, 4).Sized(72, 72);
    FigureView? clerk;
    string name = "";
    bool taken;

    public SeasonGift() : base(shrinks: true)
    {
        Stage.Add(cell);
        Stage.Add(second);
    }

    public bool Locked { get; set; }
    public bool Waits { get; private set; }
    /// <summary>What cannot be taken can be looked at.</summary>
    public Action Look { get; private set; } = () => { };
    public override string Says => name;

    /// <param name="picture">Stands for all that is in it.</param>
    public void Show(string reward, string picture, int view, bool waits, bool taken)
    {
        var content = UIGodZhanling.Gift(reward, taken);
        var gift = content.items.FirstOrDefault();
        var somebody = ConfigManager.Instance.GetCfgClerk(content.clerk);
        var thing = gift?.itemType ?? "";
        cell.Show(thing, gift?.itemNum ?? 0);
        if (picture != "") (cell.Picture, cell.Count) = (picture, 0);
        second.Active = picture == "" && somebody == null && content.items.Count > 1;
        if (second.Active) second.Show(content.items[1].itemType, content.items[1].itemNum > 1 ? content.items[1].itemNum : 0);
        second.Quality = Quality.N;
        Look = somebody != null ? () => UICollectionClerkDetail.Show(somebody.id) : view == OfSuit ? () => UIRoomPreview.Show(UIGodZhanling.Suit) : () => UIBagItem.Show(thing);
        clerk?.Destroy();
        clerk = null;
        if (somebody != null) Stage.Add(clerk = new FigureView("clerk", somebody.id) { Crop = Crop.Bust }.At(26, 23).Sized(120, 120));
        (name, Waits, this.taken) = (somebody?.Name ?? ConfigManager.Instance.GetCfgProp(gift?.itemType ?? "")?.Name ?? "", waits, taken);
        Changed();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        Ink.Fill(c, r, 28, Waits ? Pal.Honey.Light : Locked ? Pal.Cream.Base : Pal.Sand.Light);
        if (Waits) Ink.Rim(c, r, 28, Pal.Ink);
        string note = taken ? "已领" : Waits ? "点一下领" : "";
        float room = r.Width - Words - (Locked ? 76 : taken ? 68 : 12);
        Ink.Fitted(c, name, Words, r.MidY - (note == "" ? 0 : 20), Ink.Body, room, Waits || Locked ? Pal.Ink : Pal.Muted, true);
        Ink.Text(c, note, Words, r.MidY + 24, Ink.Note, Waits ? Pal.Brick.Dark : Pal.Muted, Waits);
        if (taken) Ink.Tick(c, r.Right - 36, r.MidY);
        if (Locked) Ink.Padlock(c, r.Right - 46, r.MidY - 4, Pal.Muted);
    }
}
