namespace Lamplight.Rules;

/// <summary>All wishes that stand.</summary>
public sealed class MISSION_OCCURRED_ALL_Data { public List<MissionOccuredData> all = []; }
public sealed class MISSION_OCCURRED_DEL_Data { public string key = ""; }

// ---- the wishing tree -------------------------------------------------------------------------------

/// <summary>A seed that hangs on the tree, and when it is ripe.</summary>
public sealed class WishTreeSlotData { public int pos; public string wish = ""; public long ems; }

/// <summary>What hangs on the tree, and which places of it are open.</summary>
public sealed class WISH_TREE_Data { public List<WishTreeSlotData> tree = []; public List<int> pos = []; }

/// <summary>The wish that has come out of a seed.</summary>
public sealed class WishTaskData
{
    public const int Open = 0, UnderWay = 1;

    /// <summary>Whose it is, its row, and the other lodger whom it is about.</summary>
    public string lid = "", wid = "", tid = "";
    /// <summary>When it came up. No two have the same time, so it is their name, too.</summary>
    public long bms;
    /// <summary>The recipe of the dish that they want to eat together.</summary>
    public string rid = "";
    /// <summary>How many questions will be asked, and how far it is.</summary>
    public int qn, st;

    public string Key => bms.ToString();
}

public sealed class WISH_TASK_ALL_Data { public List<WishTaskData> task = []; }
public sealed class WISH_TASK_STATUS_Data { public string key = ""; public int st; }
/// <summary>A wish that is over, with <see cref="ret"/> 1 when it came true and with all that it was; or one to give up.</summary>
public sealed class WISH_TASK_DEL_Data { public string key = ""; public int ret; public WishTaskData? wish; }
/// <summary>A wish is granted; after a quiz with the number of right answers.</summary>
public sealed class WISH_TASK_FINISH_Data { public string key = ""; public int num; }
public sealed class WISH_SEED_ADD_Data { public int pos; public string wish = ""; }
/// <summary>One place of the tree: opened, emptied, or harvested.</summary>
public sealed class WishPlaceData { public int pos; }
