using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Two weeks of trips, with tasks of their own.</summary>
public sealed class UIActivityExplore : Panel<UIActivityExplore, string>
{
    readonly Countdown _time = new Countdown { Word = "活动剩余:" }.At(40, 40);
    readonly Print _banner = new Print().Fill();
    ListView<UIArchiveItem> _scroll = null!;
    Button _btnAll = null!;
    List<CfgAchive> _tasks = [];

    protected override Element View() => new Window("把路走热")
    {
        new Element { _banner, _time }.Sized(0, 300),
        (_scroll = new ListView<UIArchiveItem>(make: () => new() { Claimed = OnTaskClick, Together = true }) { OnFill = (item, i) => item.Show(_tasks[i]) }),
        new Row(equal: true) { (_btnAll = new Button("全部领取", OnBtnAllClick, Kind.Main, "signs/gift-box")).Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange, EnumEvent.OnRedChange);
    }

    public override void Refresh()
    {
        // The next fortnight begins at once, and is told a moment later.
        if (GameManager.selfGame._operate.GetActivityData(What) == null) { Gone(); return; }
        _banner.Source = "events/banner-" + What;
        _time.Left = GameManager.selfGame._operate.Left(What);
        _tasks = ActivityPages.InOrder(ActivityPages.TasksOf(What));
        _scroll.Reload(_tasks.Count);
        _btnAll.Why = _tasks.Exists(ActivityPages.IsDone) ? null : "没有可领奖的任务";
    }

    void OnTaskClick(UIArchiveItem item) => GameManager.network.AchvGetReward([item.Task!.Id], Refresh);
    void OnBtnAllClick() => GameManager.network.AchvGetReward(_tasks.Where(ActivityPages.IsDone).Select(t => t.Id), Refresh);
}
