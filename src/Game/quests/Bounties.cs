using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the town wants today.</summary>
public sealed class Bounties
{
    public List<DayTaskData> _data = [];
    /// <summary>There is nothing else to change them for.</summary>
    public bool IsLast;

    const int OfFish = 1;

    /// <summary>Those on the board of the town; the one for a fish hangs in the camp.</summary>
    public List<DayTaskData> Town => _data.FindAll(t => t.Row?.type != OfFish);
    public DayTaskData? Fish => _data.Find(t => t.Row?.type == OfFish);

    /// <summary>Something can be handed in.</summary>
    public bool AnyReady => Town.Exists(t => t.CanDeliver);

    internal void Replace(string id, DayTaskData other)
    {
        // An answer that came twice must not hang up a second one.
        int place = _data.FindIndex(t => t.dtid == id);
        if (place >= 0) (_data[place], other.status) = (other, BountyStatus.Open);
    }
}

static class BountyRules
{
    extension(DayTaskData task)
    {
        public CfgDayTask? Row => ConfigManager.Instance.GetCfgDayTask(task.dtid);
        public bool CanDeliver => task.status == BountyStatus.Open && task.IsReady;
        public bool IsReady => task.Row is { } row && GameManager.selfGame._bag.GetPropAmount(row.needItem) >= task.num;
    }
}

partial class GameData
{
    public readonly Bounties _dayTask = new();
}

public abstract class BountyHandler<T> : NetworkHandler<T> where T : class, new()
{
    protected static Bounties Board => GameManager.selfGame._dayTask;
    protected abstract void Change(T d);

    protected override void Handle(T d)
    {
        Change(d);
        EventController.Invoke(EnumEvent.OnDayTaskChange);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class DAYTASK_ALL_Handler : BountyHandler<DAYTASK_ALL_Data> { protected override void Change(DAYTASK_ALL_Data d) => (Board._data, Board.IsLast) = (d.all, d.last); }

public sealed class DAYTASK_REFRESH_Handler : BountyHandler<DAYTASK_REFRESH_Data>
{
    protected override void Change(DAYTASK_REFRESH_Data d) { if (Board._data.Find(t => t.dtid == d.dtid) is { } task) (task.rms, task.status) = (d.rms, BountyStatus.Changing); }
}

public sealed class DAYTASK_REFRESH_DONE_Handler : BountyHandler<DAYTASK_REFRESH_DONE_Data> { protected override void Change(DAYTASK_REFRESH_DONE_Data d) => Board.Replace(d.dtid, d.task); }

public sealed class DAYTASK_REWARD_Handler : BountyHandler<DAYTASK_Data>
{
    protected override void Change(DAYTASK_Data d) { if (Board._data.Find(t => t.dtid == d.dtid) is { } task) task.status = BountyStatus.Done; }
}

partial class NetworkManager
{
    public void DaytaskGetAllInfo() => Request("DAYTASK_GET_ALL_INFO");
    public void DaytaskReward(string id, Action? done = null) => Request("DAYTASK_REWARD", new DAYTASK_Data { dtid = id }, done);
    public void DaytaskRefresh(string id, Action? done = null) => Request("DAYTASK_REFRESH", new DAYTASK_Data { dtid = id }, done);
    /// <param name="wanted">False when its time is over, and nobody has asked for it.</param>
    public void DaytaskRefreshDone(string id, bool wanted = true) => Request("DAYTASK_REFRESH_DONE", new DAYTASK_Data { dtid = id }, showWaiting: wanted);
}
