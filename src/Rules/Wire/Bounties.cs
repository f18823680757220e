namespace Lamplight.Rules;

public enum BountyStatus { Open, Done, Changing }

/// <summary>Something that the town wants, and what it pays.</summary>
public sealed class DayTaskData
{
    public string dtid = "";
    public int num;
    /// <summary>When another one takes its place.</summary>
    public long rms;
    public PendingRewardData reward = new();
    public BountyStatus status;
}

public sealed class DAYTASK_ALL_Data
{
    public List<DayTaskData> all = [];
    /// <summary>There is no other that the player could bring: those of the town can't be changed.</summary>
    public bool last;
}

public sealed class DAYTASK_REFRESH_Data { public string dtid = ""; public long rms; }
/// <summary>What hung there, and what hangs there now.</summary>
public sealed class DAYTASK_REFRESH_DONE_Data { public string dtid = ""; public DayTaskData task = new(); }
public sealed class DAYTASK_Data { public string dtid = ""; }
