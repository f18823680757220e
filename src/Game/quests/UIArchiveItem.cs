using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A task in a list: what to do, how far it is, what it pays, and the way there.</summary>
public sealed class UIArchiveItem : Part
{
    const float Words = 120, High = 130;

    readonly Picture icon = new Picture().Box(24, 29, 72, 72);
    readonly Label name = new Label("", Ink.Body, true).Box(Words, 10, 560, 44), desc = new Label("", Ink.Note) { Cuts = true }.Box(Words, 48, 420, 40);
    readonly Label progress = new Label("", Ink.Note, true) { Colour = Pal.Muted }.Box(466, 80, 90, 40);
    readonly Bar bar = new Bar().Box(Words, 93, 330, 16);
    readonly Flag challenge = new("挑战", Pal.Coral);
    readonly Price reward = new(), points = new(Coins.Experience);
    readonly Touch gifts = new();
    readonly Tick over = new Tick().Pin(Place.Right, -41, 0);
    readonly Button button;

    public UIArchiveItem()
    {
        button = new Button("", OnClick);
        foreach (var part in new Element[] { icon, name, desc, progress, bar, challenge, reward, points, gifts, over, button }) Add(part);
    }

    /// <summary>Null is the bonus for all tasks of the day.</summary>
    public CfgAchive? Task { get; private set; }
    public Element Reward => reward;
    public Action<UIArchiveItem>? Claimed;
    /// <summary>Below the list stands a button for all: it has the honey.</summary>
    public bool Together { get; set; }

    public override string Says => name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, High);
    protected override float Spill => 3;

    void OnClick()
    {
        if (Task == null || Task.Status == AchiveStatus.FINISHED) Claimed?.Invoke(this);
        else Task.Go();
    }

    /// <param name="first">The next one to be done: it has the honey button.</param>
    /// <param name="early">Why it is not paid yet when it is done.</param>
    public void Show(CfgAchive row, bool first = false, string? early = null)
    {
        Task = row;
        bool guided = row.Type == AchiveType.Tutorial, done = row.Status == AchiveStatus.FINISHED, milestone = row is { Type: AchiveType.Achive, type: 2 };
        icon.Source = row.Sign;
        // A guided task leads with what is to be done, the others with their name.
        (name.Text, desc.Text) = guided ? (row.Words + row.Count, row.Name) : (row.Name, row.Words);
        if (milestone && row.Status == AchiveStatus.REWARDED) desc.Text = "已达上限";
        name.Bold = !guided;
        (name.Position.Y, desc.Position.Y) = guided ? (18, 62) : (10, 48);
        (desc.Width, desc.Colour) = (guided ? 560 : row.Pay?.itemNum > 999 ? 390 : 420, Pal.Muted);
        bar.Set(row.Done, row.statValue);
        progress.Text = Numbers.Part(row.Done, row.statValue);
        bar.Active = progress.Active = !guided;
        (challenge.Active, challenge.Text) = (row.level == 3 || milestone, milestone ? "里程碑 " + TaskLists.StepOf(row) : "挑战");
        challenge.At(Words + Ink.Width(name.Text, Ink.Body, name.Bold) + 16, 5);
        over.Active = row.Status == AchiveStatus.REWARDED;
        Pay(over.Active ? null : row.Pay, right: 204);
        // What the house grows by stands below the bananas.
        points.Active = reward.Active && row.Type == AchiveType.DailyTask;
        points.Amount = row.currencyMap.GetValueOrDefault(Coins.Experience);
        points.Pin(Place.Right, -204 - reward.Width + points.Width, 25);
        if (points.Active) reward.Pin(Place.Right, -204, -25);
        gifts.Tip = ("能得到", string.Join('\n', row.Rewards.Select(r => $"{ConfigManager.Instance.GetCfgProp(r.itemType)?.Name} {r.itemNum}")));
        button.Active = !over.Active && (done || row.HasWay);
        var ahead = row.Ahead;
        Offer(done ? "领取" : ahead == null ? "前往" : Unlocks.Lock(ahead), (done || first) && !Together);
        button.Why = ahead != null ? Unlocks.Missing(ahead) : done ? early : null;
        Ground = guided ? over.Active ? Pal.Mint.Light : Pal.Sand.Light : Pal.Cream.Light;
        Rimmed = !guided;
    }

    /// <summary>The bonus of the day.</summary>
    public void Show(int done, int all, PropData? bonus)
    {
        Task = null;
        icon.Source = "signs/crown";
        (name.Text, desc.Text, name.Bold) = ("每日考核", "完成所有每日任务即可领取 周末翻倍哦", true);
        (name.Position.Y, desc.Position.Y, desc.Width, desc.Colour) = (10, 48, 500, Pal.Ink);
        bar.Set(done, all);
        progress.Text = Numbers.Part(done, all);
        bar.Active = progress.Active = true;
        challenge.Active = over.Active = points.Active = false;
        button.Active = all > 0 && done == all;
        Pay(bonus, button.Active ? 204 : 24);
        Offer("领取", true);
        button.Why = null;
        (Ground, Rimmed) = (Pal.Mix(Pal.Cream.Base, Pal.Honey.Light, 0.6f), false);
    }

    void Pay(PropData? pay, float right)
    {
        reward.Active = pay != null;
        if (pay != null) (reward.Currency, reward.Amount) = (pay.itemType, pay.itemNum);
        reward.Pin(Place.Right, -right, 0);
        gifts.Pin(Place.Right, -right, 0).Sized(reward.Width, 88);
        gifts.Active = pay != null && Task != null;
    }

    /// <summary>Over the first gift: says all of them.</summary>
    sealed class Touch : Control
    {
        protected override void Paint(SKCanvas c) { }
    }

    void Offer(string word, bool honey)
    {
        (button.Text, button.Kind) = (word, honey ? Kind.Main : Kind.Plain);
        button.Sized(156, honey ? 88 : 68).Pin(Place.Right, -24, 0);
    }

    SKColor Ground { get; set => Show(ref field, value); }
    bool Rimmed { get; set => Show(ref field, value); }

    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, Rect, 24, Ground);
        if (Rimmed) Ink.Rim(c, Rect, 24, Pal.Ink);
    }
}
