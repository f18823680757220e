namespace Lamplight.Rules;

// Tasks by kind: their states and the counters behind them.

/// <summary>A task: not on offer, open, done, and its reward taken.</summary>
public enum AchiveStatus { INACTIVE = -1, UNREADY, FINISHED, REWARDED }

/// <summary>A group of tasks: open, done, and its gift taken.</summary>
public enum AchivePackStatus { UNREADY, FINISHED, REWARDED }

public sealed class StatAchvData
{
    /// <summary>The kind; <see cref="aid"/> names one activity of it, empty for all.</summary>
    public string achvType = "", aid = "";
    public OrderedDictionary<string, AchiveStatus> achvMap = [];
    public OrderedDictionary<string, int> statMap = [];
}

public sealed class ACHV_STATUS_Data { public string achvId = ""; public AchiveStatus status; }
public sealed class ACHV_SET_STAT_VAL_Data { public string statId = ""; public int statVal; }
public sealed class ACHV_PACK_STATUS_Data { public string pack = ""; public AchivePackStatus status; }
/// <summary><see cref="b"/> 1: the bonus of this day has been taken.</summary>
public sealed class APTTASK_BONUS_Data { public int b; }

/// <summary>The season, and what a login tells of the guided tasks.</summary>
public sealed class ACHV_ZHAN_LING_Data
{
    public string zhanling = "";
    public long beginMs, endMs;
    public List<int> blvs = [], hlvs = [];
    public OrderedDictionary<string, AchivePackStatus> packMap = [];
    public int packDone;
    public List<string> openAchv = [];
}

// ---- requests -------------------------------------------------------------------------------------

public sealed class ACHV_GET_INFO_Data { public string achvType = ""; }
public sealed class ACHV_GET_REWARD_Data { public List<string> achvIds = []; }
public sealed class ACHV_PACK_GET_REWARD_Data { public string pack = ""; }
