using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The season pass: its steps with their gifts, and the tasks that lead from one to the next.</summary>
public sealed partial class UIGodZhanling : UIBaseFullRect
{
    const int Rewards = 0, Tasks = 1;

    List<CfgZL> _cfgs = [];
    List<CfgAchive> _open = [];

    static ZhanlingData Data => GameManager.selfGame._zhanling;
    static AchiveData Achive => GameManager.selfGame._achive;
    static int Exp => GameManager.selfGame.ZLExp;
    static int Reached => ConfigManager.Instance.GetZLReached(Data._id, Exp);

    public static bool IsRewardAvaliable() => Enumerable.Range(1, Reached).Except(Data._normalRewarded).Any();
    public static bool IsLampAvaliable() => IsRewardAvaliable() || Achive.IsTargetAchiveFinished(AchiveType.LampTask);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnZhanlingRewardChange, Refresh);
        this.Listen(EnumEvent.OnZLExpChange, Refresh);
        this.Listen<string>(EnumEvent.OnAchiveFinish, _ => Refresh());
        this.Listen<string>(EnumEvent.OnAchiveStatChange, _ => Refresh());
    }

    public override void Open(params object[] args)
    {
        if (ConfigManager.Instance.GetCfgZLSeason(Data._id).Count == 0)
        {
            UIManager.ShowHint("暂无可用神灯奖励");
            Hide();
            return;
        }
        base.Open(args);
        GameManager.network.AchvZlCycleInfo(Refresh);
        GameManager.network.AchvGetInfo(AchiveType.LampTask, Refresh);
        _tabs.Selected = Rewards;
        Refresh();
        _steps.ScrollTo(Math.Max(0, Reached - 3));
    }

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        _cfgs = tables.GetCfgZLSeason(Data._id);
        // Beyond the last step the next one always stands in sight.
        if (tables.ZLMaxLevel(Data._id, Exp) && tables.GetCfgZLPeriod(Data._id) is { rewardNeedExp: > 0 } more)
            for (int lv = _cfgs[^1].lv + 1, end = Reached + 1; lv <= end; lv++) _cfgs.Add(new() { lv = lv, baseReward = more.baseReward, highReward = more.highReward });
        _open = [.. tables.GetCfgAchiveByTypeGroup("1", Data._id).Where(t => Data._openAchv.Count == 0 || Data._openAchv.Contains(t.Id)).OrderBy(Order).ThenBy(t => t.sort)];
        _left.Left = (Data._endMs - GameManager.selfGame._serverTimestamp) / 1000.0;
        ShowLevel();
        bool rewards = _tabs.Selected == Rewards;
        (_tracks.Active, _steps.Active, _tasks.Active) = (rewards, rewards, !rewards);
        _steps.Reload(_cfgs.Count);
        _tasks.Reload(_open.Count);
        bool done = Achive.IsTargetAchiveFinished(AchiveType.LampTask);
        (_tabs[Rewards].Dot, _tabs[Tasks].Dot) = (IsRewardAvaliable(), done);
        _all.Why = rewards ? IsRewardAvaliable() ? null : "无可领奖励" : done ? null : "没有可领奖的任务";
    }

    static int Order(CfgAchive task) => Achive.GetAchiveStatus(task.Id, AchiveType.LampTask) switch { AchiveStatus.FINISHED => 0, AchiveStatus.REWARDED => 2, _ => 1 };

    void ShowLevel()
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgZLByExp(Data._id, Exp) is not { } step) return;
        if (!tables.ZLMaxLevel(Data._id, Exp)) { _level.Set(Reached, Exp - (step.expTotal - step.exp), step.exp); return; }
        int each = tables.GetCfgZLPeriod(Data._id)?.rewardNeedExp ?? 0;
        _level.Set(Reached, each > 0 ? (Exp - step.expTotal) % each : step.exp, each > 0 ? each : step.exp);
    }

    void OnFillStep(SeasonStep row, int i) => row.Show(_cfgs[i], Reached, Data._normalRewarded.Contains(_cfgs[i].lv));

    static void Red() => EventController.Invoke(EnumEvent.OnRedChange);

    void OnAllClick()
    {
        if (_tabs.Selected == Rewards) GameManager.network.AchvZlAllReward(Red);
        else GameManager.network.AchvGetReward(_open.Where(t => Order(t) == 0).Select(t => t.Id), Red);
    }
}
