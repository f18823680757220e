using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where an entry of the list of events leads, and whether something waits there.</summary>
static class ActivityPages
{
    static GameData Game => GameManager.selfGame;

    extension(CfgSocialActivity row)
    {
        public UIType Page => row.type switch
        {
            1 => row.id switch { CfgOperateActivity.Stars => UIType.Qixi, CfgOperateActivity.Moon => UIType.Zhongqiu, _ => UIType.Christmas },
            2 => UIType.CumulativeRecharge,
            3 => UIType.NewbieTask,
            4 => UIType.ActivityExplore,
            6 => UIType.AdTurntable,
            7 => UIType.MonthSign,
            8 => UIType.GodZhanling,
            _ => UIType.ActivityFunds,
        };

        /// <summary>It goes on, and there is something to do.</summary>
        public bool IsListed => row.Avaliable && row.type switch { 2 => UIMall.TakesMoney || row.Red, 4 => TasksOf(row.id).Count > 0, 7 => Game._signMonth.today > 0, _ => true };

        public bool Red => row.type switch
        {
            1 when row.id == CfgOperateActivity.Stars => UIQixi.HasNews,
            1 => Game._operate.HasGift(row.id),
            2 => UICumulativeRecharge.IsAnyDue,
            3 => UINewbieTask.IsAnyDue(row.id),
            4 => TasksOf(row.id).Exists(IsDone),
            6 => UIAdTurntable.IsFree,
            7 => Game._signMonth.Avaliable,
            8 => UIGodZhanling.IsLampAvaliable(),
            _ => false,
        };
    }

    /// <summary>A festival that is over closes its page, and what the page has asked.</summary>
    public static void EndsWith(this UIBase page, string festival) => page.Listen(EnumEvent.OnRedChange, () =>
    {
        if (page.Leaves || !GameManager.network.LoginDone || Game._operate.IsActivityAvaliable(festival)) return;
        page.Hide();
        UIManager.ShowHint("这次的节过完了");
    });

    /// <summary>How a thing of the town looks while a festival lasts, and what a figure puts on.</summary>
    public static CfgYYHDScene? Festive(string name) =>
        ConfigManager.Instance.GetCfgYYHDScene(name, [.. Game._operate._activities.Select(a => a.aid).Where(Game._operate.IsActivityAvaliable)]);

    /// <summary>The tasks of an activity that can be done.</summary>
    public static List<CfgAchive> TasksOf(string activity) =>
        ConfigManager.Instance.GetCfgAchiveByTypeGroup("7", activity).FindAll(t => Game._achive.IsNamed(t.Id, AchiveType.Newbie));

    public static bool IsDone(CfgAchive task) => Game._achive.GetAchiveStatus(task.Id, AchiveType.Newbie) == AchiveStatus.FINISHED;

    /// <summary>What can be collected first, what was paid last.</summary>
    public static List<CfgAchive> InOrder(IEnumerable<CfgAchive> tasks) =>
        [.. tasks.OrderByDescending(t => Game._achive.GetAchiveStatus(t.Id, AchiveType.Newbie) is var status && status == AchiveStatus.REWARDED ? -2 : (int)status).ThenBy(t => t.sort)];
}
