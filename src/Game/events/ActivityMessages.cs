using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What goes on for a while, and the calendars of festivals.</summary>
public sealed class OperateData
{
    public List<ActivityData> _activities = [];
    public readonly Dictionary<string, SignData> _signs = [];

    /// <summary>Asked in every frame, for the snow of the festival.</summary>
    public ActivityData? GetActivityData(string aid)
    {
        foreach (var one in _activities)
            if (one.aid == aid) return one;
        return null;
    }
    public SignData? GetSignData(string aid) => _signs.GetValueOrDefault(aid);
    /// <summary>The gift of a day waits.</summary>
    public bool HasGift(string aid) => GetSignData(aid)?.all.ContainsValue(1) == true;
    public bool IsActivityAvaliable(string aid) => GetActivityData(aid) is { } one && one.bms <= Now && Now < one.ems;
    /// <summary>Seconds until it is over.</summary>
    public double Left(string aid) => GetActivityData(aid) is { } one ? Math.Max(0, one.ems - Now) / 1000.0 : 0;

    static long Now => GameManager.selfGame._serverTimestamp;
}

partial class GameData
{
    public readonly OperateData _operate = new();
    /// <summary>Gifts of the first week that were taken.</summary>
    public OrderedDictionary<string, int> _newbieTaskReach = [];
}

public sealed class ACTIVITY_ALL_Handler : NetworkHandler<ACTIVITY_ALL_Data>
{
    protected override void Handle(ACTIVITY_ALL_Data d)
    {
        GameManager.selfGame._operate._activities = d.al;
        EventController.Invoke(EnumEvent.OnFestivalChange);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class QIRITIAOZHAN_DATA_Handler : NetworkHandler<ReachData>
{
    protected override void Handle(ReachData d)
    {
        GameManager.selfGame._newbieTaskReach = d.reach;
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

partial class NetworkManager
{
    public void QiritiaozhanReward(string aid, List<string> ids, Action? done = null) =>
        Request("QIRITIAOZHAN_REWARD", new QIRITIAOZHAN_REWARD_Data { aid = aid, ids = ids }, done);
}
