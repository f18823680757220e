using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class ACHV_INFO_Handler : NetworkHandler<StatAchvData>
{
    protected override void Handle(StatAchvData d)
    {
        GameManager.selfGame._achive.Apply(d);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class ACHV_STATUS_Handler : NetworkHandler<ACHV_STATUS_Data>
{
    protected override void Handle(ACHV_STATUS_Data d)
    {
        GameManager.selfGame._achive.RefreshAchive(d.achvId, d.status);
        // A task may come into the list or leave it.
        EventController.Invoke(d.status is AchiveStatus.FINISHED or AchiveStatus.REWARDED ? EnumEvent.OnAchiveFinish : EnumEvent.OnAchiveStatChange, d.achvId);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class ACHV_SET_STAT_VAL_Handler : NetworkHandler<ACHV_SET_STAT_VAL_Data>
{
    protected override void Handle(ACHV_SET_STAT_VAL_Data d)
    {
        GameManager.selfGame._achive.RefreshStat(d.statId, d.statVal);
        EventController.Invoke(EnumEvent.OnAchiveStatChange, d.statId);
    }
}

public sealed class APTTASK_BONUS_Handler : NetworkHandler<APTTASK_BONUS_Data>
{
    protected override void Handle(APTTASK_BONUS_Data d)
    {
        GameManager.selfGame._dailyTaskFlag = d.b == 1;
        EventController.Invoke(EnumEvent.OnAchiveFinish, "");
    }
}

public sealed class ACHV_ZHAN_LING_Handler : NetworkHandler<ACHV_ZHAN_LING_Data>
{
    protected override void Handle(ACHV_ZHAN_LING_Data d)
    {
        GameManager.selfGame._zhanling.Init(d);
        (GameManager.selfGame._tutorialQuest, GameManager.selfGame._tutorialQuestAllDone) = (d.packMap, d.packDone == 1);
    }
}

partial class NetworkManager
{
    public void AchvGetInfo(AchiveType type, Action? done = null) => Request("ACHV_GET_INFO", new ACHV_GET_INFO_Data { achvType = ((int)type).ToString() }, done, lasts: true);
    public void AchvGetReward(IEnumerable<string> tasks, Action? done = null) => Request("ACHV_GET_REWARD", new ACHV_GET_REWARD_Data { achvIds = [.. tasks] }, done);
    /// <summary>The gift for a whole group of guided tasks.</summary>
    public void AchvPackGetReward(string pack, Action? done = null) => Request("ACHV_PACK_GET_REWARD", new ACHV_PACK_GET_REWARD_Data { pack = pack }, done);
    /// <summary>The bonus for all tasks of a day.</summary>
    public void ApttaskBonus(Action? done = null) => Request("APTTASK_BONUS", done: done);
}
