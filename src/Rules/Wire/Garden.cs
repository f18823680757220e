namespace Lamplight.Rules;

/// <summary>A bed ("ST1") or a pit for a tree ("ST2") that the player has, and what grows there. Positions count from 1.</summary>
public sealed class Plot
{
    public int pos;
    public string pst = "";
    public int lv = 1;
    /// <summary>Above 0 when it has had fertiliser.</summary>
    public int su;
    /// <summary>When the plant is ripe; since when it stands bare, 0 if it has not been harvested yet.</summary>
    public long rms, fms;
    public const int Pests = 1, Weeds = 2;
    /// <summary>Which of these it suffers from.</summary>
    public int ill;
    /// <summary>The seed; empty when nothing grows.</summary>
    public string sid = "";
}

public sealed class PLANT_LAND_Data { public List<Plot> land = []; public string pst = ""; }
public sealed class PLANT_ALL_Data { public List<PLANT_LAND_Data> all = []; }

public sealed class PLANT_POS_LIST_Data { public List<Plot> posList = []; }

public sealed class PLANT_ADD_SEED_Data { public int pos; public string seed = "", pst = ""; }
/// <summary><see cref="qk"/> is 1 when all that is ripe is taken at once.</summary>
public sealed class PLANT_GET_PRODUCT_Data { public List<int> posList = []; public string pst = ""; public int qk; }
public sealed class PLANT_SPEEDUP_Data { public string itemType = ""; public int pos, itemNum; public string pst = ""; }
public sealed class PLANT_FELL_Data { public int pos; public string pst = ""; }
public sealed class PLANT_DISINFEST_Data { public int pos; }
public sealed class PLANT_UNLOCK_Data { public int pos; public string pst = ""; }

/// <summary>The bean that fetches seeds: its look, where it searches, and how many it has found.</summary>
public sealed class JxwData
{
    public string jid = "", aid = "";
    /// <summary>When it went out for the next one.</summary>
    public long lms;
    public int num;
}

public sealed class JXW_SKIN_Data { public string jid = ""; }
public sealed class JXW_AREA_Data { public string aid = ""; }
