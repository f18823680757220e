using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The season pass: its steps with their gifts, and the tasks that lead from one to the next.</summary>
public sealed partial class UIGodZhanling : Panel<UIGodZhanling>
{
    const int Rewards = 0, Tasks = 1, Exchange = 2, Store = 3;

    List<CfgZL> _cfgs = [];
    List<CfgAchive> _open = [];
    /// <summary>Those of the chosen kind.</summary>
    List<CfgAchive> _shown = [];
    /// <summary>The end of the season whose steps are shown from the last reached one on.</summary>
    long _season;

    static ZhanlingData Data => GameManager.selfGame._zhanling;
    static AchiveData Achive => GameManager.selfGame._achive;
    static int Exp => GameManager.selfGame.ZLExp;
    static int Reached => ConfigManager.Instance.GetZLReached(Data._id, Exp);

    public static bool IsRewardAvaliable()
    {
        var steps = Enumerable.Range(1, Reached).ToList();
        return steps.Except(Data._normalRewarded).Any() || Data.HasCard && steps.Except(Data._plusRewarded).Any();
    }

    public static bool IsLampAvaliable() => IsRewardAvaliable() || Achive.IsTargetAchiveFinished(AchiveType.LampTask);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnZhanlingRewardChange, EnumEvent.OnZLExpChange, EnumEvent.OnSwitchChange);
        this.Listen(EnumEvent.OnZhanlingUpgrade, ShowUpgrade);
        this.Listen(Refresh, EnumEvent.OnShopRefresh, EnumEvent.OnAchiveFinish, EnumEvent.OnAchiveStatChange, EnumEvent.OnRedChange);
    }

    /// <summary>The tables know what this season brings.</summary>
    public static bool IsOn => ConfigManager.Instance.GetCfgZLSeason(Data._id).Count > 0;

    protected override void Appear()
    {
        if (IsOn) base.Appear();
        else UIManager.ShowHint("暂无可用神灯奖励");
    }

    protected override void Begin()
    {
        GameManager.network.AchvZlCycleInfo(Refresh);
        UIGodZhanlingBuyPlus.Ask(Refresh);
        GameManager.network.AchvGetInfo(AchiveType.LampTask, Refresh);
        (_tabs.Selected, _rounds.Selected, _season) = (Rewards, 0, 0);
    }

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        _cfgs = tables.GetCfgZLSeason(Data._id);
        // While the server tells everything anew, the player keeps his place in the season.
        if (_cfgs.Count == 0 && !GameManager.network.LoginDone) return;
        // Beyond the last step the next one always stands in sight.
        if (tables.ZLMaxLevel(Data._id, Exp) && tables.GetCfgZLPeriod(Data._id) is { rewardNeedExp: > 0 } more)
            for (int lv = _cfgs[^1].lv + 1, end = Reached + 1; lv <= end; lv++) _cfgs.Add(new() { lv = lv, baseReward = more.baseReward, highReward = more.highReward });
        // Nor does he lose his place among the tasks.
        if (Achive.IsAchiveTypeInited(AchiveType.LampTask)) _open = [.. tables.GetCfgAchiveByTypeGroup("1", Data._id).Where(t => Data._openAchv.Count == 0 || Data._openAchv.Contains(t.Id)).Where(t => Achive.IsNamed(t.Id, AchiveType.LampTask)).OrderBy(Order).ThenBy(t => t.sort)];
        foreach (var (i, round) in SeasonTask.Rounds.Keys.Index()) _rounds[i + 1].Dot = _rounds.Selected != i + 1 && _open.Exists(t => Order(t) == 0 && t.cycleId.EndsWith(round));
        _shown = _rounds.Selected > 0 ? _open.FindAll(t => t.cycleId.EndsWith(SeasonTask.Rounds.GetAt(_rounds.Selected - 1).Key)) : _open;
        _left.Left = (Data._endMs - GameManager.selfGame._serverTimestamp) / 1000.0;
        ShowLevel();
        int tab = _tabs.Selected;
        bool rewards = tab == Rewards;
        (_tracks.Active, _steps.Active, _tasks.Active, _rounds.Active, _exchange.Active, _store.Active) = (rewards, rewards, tab == Tasks, tab == Tasks, tab == Exchange, tab == Store);
        _ahead.Text = Ahead();
        _ahead.Active = rewards && _ahead.Text != "";
        _foot.Active = tab <= Tasks;
        _card.Active = rewards && UIGodZhanlingBuyPlus.IsAnySold;
        _card.Text = Data.HasCard ? "换豪华卡" : "进阶奖励";
        _tracks.Repaint();
        _steps.Reload(_cfgs.Count);
        if (_season != Data._endMs)
        {
            _steps.ScrollTo(Math.Max(0, Reached - 3));
            // The next one has its own card.
            if (_season > 0) UIGodZhanlingBuyPlus.Ask(Refresh);
            _season = Data._endMs;
        }
        _tasks.Reload(_shown.Count);
        bool done = Achive.IsTargetAchiveFinished(AchiveType.LampTask);
        (_tabs[Rewards].Dot, _tabs[Tasks].Dot) = (IsRewardAvaliable(), done && tab != Tasks);
        _all.Why = rewards ? IsRewardAvaliable() ? null : "无可领奖励" : done ? null : "没有可领奖的任务";
    }

    /// <summary>Another tab has brought the steps back to their top.</summary>
    void OnTabClick(int tab)
    {
        _season = 0;
        Refresh();
    }

    /// <summary>The lock falls off the second track.</summary>
    void ShowUpgrade()
    {
        _tabs.Selected = Rewards;
        Refresh();
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0308/AptLvup");
        foreach (var part in new Element[] { _tracks, _steps }) Motion.FadeIn(part, 0.8f);
    }

    /// <summary>Of a clerk who works here already only fluff comes.</summary>
    internal static RewardContent Gift(string reward, bool taken = false)
    {
        var gift = ConfigManager.Instance.GetReward(reward);
        if (taken || ConfigManager.Instance.GetCfgClerk(gift.clerk) is not { IsRare: true } kind || GameManager.selfGame.Apartment._clerks.Values.All(c => c.template != kind.id)) return gift;
        gift.clerk = "";
        gift.items.Add(new(kind.needItem, kind.needNum));
        return gift;
    }

    /// <summary>The next great gift; after the last step, what still comes.</summary>
    string Ahead()
    {
        var tables = ConfigManager.Instance;
        if (tables.ZLMaxLevel(Data._id, Exp)) return tables.GetCfgZLPeriod(Data._id) is { rewardNeedExp: > 0 and var each } ? $"满级后每{each}经验可以领1份奖励" : "";
        if (_cfgs.Find(z => z.special == 1 && z.lv > Reached) is not { } great) return "";
        var gift = Gift(great.highReward);
        return $"{(Data.HasCard ? "" : "进阶奖励")}第 {great.lv} 级有大奖：{tables.GetCfgClerk(gift.clerk)?.Name ?? tables.GetCfgProp(gift.items.FirstOrDefault()?.itemType ?? "")?.Name}";
    }

    static int Order(CfgAchive task) => Achive.GetAchiveStatus(task.Id, AchiveType.LampTask) switch { AchiveStatus.FINISHED => 0, AchiveStatus.REWARDED => 3, _ => task.Ahead == null ? 1 : 2 };

    void ShowLevel()
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgZLByExp(Data._id, Exp) is not { } step) return;
        if (!tables.ZLMaxLevel(Data._id, Exp)) { _level.Set(Reached, Exp - (step.expTotal - step.exp), step.exp); return; }
        int each = tables.GetCfgZLPeriod(Data._id)?.rewardNeedExp ?? 0;
        _level.Set(Reached, each > 0 ? (Exp - step.expTotal) % each : step.exp, each > 0 ? each : step.exp, "满级");
    }

    void OnFillStep(SeasonStep row, int i) => row.Show(_cfgs[i], Reached, Data);

    static void Red() => EventController.Invoke(EnumEvent.OnRedChange);

    void OnAllClick()
    {
        if (_tabs.Selected == Rewards) GameManager.network.AchvZlAllReward(Red);
        // Also what has been done of tasks that are no longer on offer.
        else GameManager.network.AchvGetReward(ConfigManager.Instance.GetCfgAchiveByTypeGroup("1", Data._id).Where(t => Order(t) == 0).Select(t => t.Id), Red);
    }
}
