namespace Lamplight.Rules;

/// <summary>
/// How far a player is with a machine of prizes: draws since the last best one, free ones left, all of them, the steps of gifts reached and those taken.
/// </summary>
public sealed class DRAW_POOL_INFO_Data
{
    public string pool = "";
    public int drawNum, freeNum, total, lv;
    public OrderedDictionary<string, int> lvMap = [];

    public bool HaveLvRwd() => Enumerable.Range(1, Math.Max(0, lv)).Any(step => !lvMap.ContainsKey($"{step}"));
}

public sealed class DRAW_POOL_LIST_Data { public List<DRAW_POOL_INFO_Data> all = []; }
public sealed class DRAW_Data { public string pool = ""; }
public sealed class DRAW_GET_LEVEL_REWARD_Data { public string pool = ""; public List<int> lvs = []; }

/// <summary>A row of the prize table, and what it brought.</summary>
public sealed class DrawRewardData { public string id = ""; public PendingRewardData re = new(); }
public sealed class DRAW_RET_Data { public string pool = ""; public List<DrawRewardData> ret = []; }
