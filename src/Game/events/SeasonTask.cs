using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A task of the season: how far it has come, and what it brings.</summary>
public sealed class SeasonTask : Part
{
    const float Words = 164;

    /// <summary>How often a task comes again, by the end of its cycle's id.</summary>
    internal static readonly OrderedDictionary<string, string> Rounds = new() { ["PD"] = "每日", ["PW"] = "每周", ["PF"] = "阶段" };

    readonly Cell gift = new Cell().Pin(Place.Left, 20).Sized(120, 120);
    readonly Bar bar = new();
    readonly Button act = new Button("").Pin(Place.Right, -24).Sized(156, 68);
    string desc = "", far = "";
    bool over, waits;

    public SeasonTask()
    {
        Add(gift);
        Add(bar.Box(Words, 116, 460, 20));
        Add(act);
    }

    public override string Says => desc;
    protected override Vector2 Natural => new(0, 164);
    protected override float Spill => 3;

    public void Show(CfgAchive task)
    {
        var achive = GameManager.selfGame._achive;
        var status = achive.GetAchiveStatus(task.Id, AchiveType.LampTask);
        int need = task.statValue, have = status == AchiveStatus.UNREADY ? Math.Min(need, achive.GetAchiveStat(task.statFull, AchiveType.LampTask)) : need;
        var (id, count) = task.currencyMap.FirstOrDefault();
        gift.Show(id ?? "", count);
        var round = Rounds.GetValueOrDefault(task.cycleId.Split('_')[^1]);
        if (round == null) Log.Error($"RVAP::ErrorBattlePassTaskType -> {task.Id}.{task.cycleId}");
        (desc, far, over) = (task.Desc.Replace("[", "").Replace("]", ""), (round == null ? "" : round + " · ") + Numbers.Part(have, need), status == AchiveStatus.REWARDED);
        bar.Set(have, need);
        bool done = status == AchiveStatus.FINISHED;
        (act.Text, act.Kind, act.Active) = (done ? "领取" : "前往", Kind.Plain, done || !over && task.CanJump);
        if (task.Ahead is { } ahead) (act.Text, act.Why) = (Unlocks.Lock(ahead), Unlocks.Missing(ahead));
        else act.Why = null;
        waits = done;
        act.Name = task.Id;
        act.Tapped = done ? () => GameManager.network.AchvGetReward([task.Id], () => EventController.Invoke(EnumEvent.OnRedChange)) : () => task.Go();
        Repaint();
    }

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        Ink.Fill(c, r, 26, over ? Pal.Sand.Light : waits ? Pal.Honey.Light : Pal.Cream.Light);
        Ink.Rim(c, r, 26, over ? Pal.Sand.Dark : Pal.Ink);
        Ink.Fitted(c, desc, Words, 46, Ink.Body, r.Width - Words - 200, over ? Pal.Muted : Pal.Ink, true);
        Ink.Text(c, far, Words, 88, Ink.Note, Pal.Muted);
        if (over) Ink.Tick(c, r.Right - 100, r.MidY);
    }
}
