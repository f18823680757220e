using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The season, and which of its gifts the player has taken.</summary>
public sealed class ZhanlingData
{
    public string _id = "";
    public long _beginMs, _endMs;
    /// <summary>The second track is open.</summary>
    public bool HasCard => _id != "" && GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Lamp, _id);
    public readonly List<int> _normalRewarded = [], _plusRewarded = [];
    /// <summary>The tasks on offer; empty for all.</summary>
    public List<string> _openAchv = [];

    public void Init(ACHV_ZHAN_LING_Data data)
    {
        (_id, _beginMs, _endMs, _openAchv) = (data.zhanling, data.beginMs, data.endMs, data.openAchv);
        _normalRewarded.Clear();
        _normalRewarded.AddRange(data.blvs);
        _plusRewarded.Clear();
        _plusRewarded.AddRange(data.hlvs);
    }
}

partial class GameData
{
    public readonly ZhanlingData _zhanling = new();
}

public sealed class ACHV_ZL_BASE_STATUS_Handler : NetworkHandler<ACHV_ZL_BASE_STATUS_Data>
{
    protected override void Handle(ACHV_ZL_BASE_STATUS_Data d)
    {
        GameManager.selfGame._zhanling._normalRewarded.AddRange(d.lvs);
        EventController.Invoke(EnumEvent.OnZhanlingRewardChange);
    }
}

public sealed class ACHV_ZL_HIGH_STATUS_Handler : NetworkHandler<ACHV_ZL_BASE_STATUS_Data>
{
    protected override void Handle(ACHV_ZL_BASE_STATUS_Data d)
    {
        GameManager.selfGame._zhanling._plusRewarded.AddRange(d.lvs);
        EventController.Invoke(EnumEvent.OnZhanlingRewardChange);
    }
}

public sealed class ACHV_ZL_CYCLE_INFO_Handler : NetworkHandler<ACHV_ZL_CYCLE_INFO_Data>
{
    protected override void Handle(ACHV_ZL_CYCLE_INFO_Data d) => (GameManager.selfGame._zhanling._beginMs, GameManager.selfGame._zhanling._endMs) = (d.bms, d.ems);
}

partial class NetworkManager
{
    public void AchvZlBaseReward(int level, Action? done = null) => Request("ACHV_ZL_BASE_REWARD", new ACHV_ZL_BASE_REWARD_Data { lvs = [level] }, done);
    public void AchvZlHighReward(int level, Action? done = null) => Request("ACHV_ZL_HIGH_REWARD", new ACHV_ZL_BASE_REWARD_Data { lvs = [level] }, done);
    public void AchvZlAllReward(Action? done = null) => Request("ACHV_ZL_ALL_REWARD", done: done);
    public void AchvZlUpgrade(int level, Action? done = null) => Request("ACHV_ZL_UPGRADE", new ACHV_ZL_UPGRADE_Data { lv = level }, done);
    public void AchvZlCycleInfo(Action? done = null) => Request("ACHV_ZL_CYCLE_INFO", new ACHV_GET_INFO_Data { achvType = ((int)AchiveType.LampTask).ToString() }, done, lasts: true);
}
