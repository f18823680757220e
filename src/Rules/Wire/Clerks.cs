namespace Lamplight.Rules;

public sealed class ClerkData
{
    /// <summary>Abilities "a1" to "a7".</summary>
    public OrderedDictionary<string, int> att = [];
    public string cid = "";
    public int exp, fgr;
    public string gid = "";
    /// <summary>Lost since, on the clock of the game; 0 when not lost.</summary>
    public long lt;
    public int lv;
    public string nm = "";
    /// <summary>0 until somebody has chosen the name.</summary>
    public int mnm;
    public int sex;
    public OrderedDictionary<string, int> skl = [];
    public OrderedDictionary<string, string> slo = [];
    /// <summary>Star level, stamina and its maximum, special status, status.</summary>
    public int slv, sp, msp, sst, st, isRare;
}

public sealed class AllClerkData { public List<ClerkData> clerks = []; }

public sealed class CLERK_SET_NAME_Data { public string gid = "", name = ""; }
public sealed class CLERK_NAME_Data { public string gid = "", nm = ""; }

/// <summary>A new clerk of a kind, made of its fluff.</summary>
public sealed class CLERK_ADD_Data { public string cid = ""; }
public sealed class CLERK_ADD_EXP_Data { public string gid = ""; public OrderedDictionary<string, int> itemMap = []; }
public sealed class CLERK_IMPROVE_FEED_Data { public string clerkGid = "", itemId = ""; public int num; }
public sealed class CLERK_ADD_STAR_LV_Data { public string gid = ""; }
public sealed class CLERK_ADD_ATTR_Data { public string gid = "", itemType = ""; public int itemNum; }
public sealed class CLERK_SKILL_UPGRADE_Data { public string gid = "", skillId = ""; }
public sealed class CLERK_FREE_Data { public string gid = ""; }

// What has changed about a clerk. A stamina limit of 0 leaves the old one.
public sealed class CLERK_ATTRS_Data { public OrderedDictionary<string, int>? att; public string gid = ""; }
public sealed class CLERK_EXP_Data { public int exp, lv, msp; public string gid = ""; }
public sealed class CLERK_STAR_LV_Data { public int fgr, slv, msp; public string gid = ""; }
public sealed class CLERK_SKILL_LV_Data { public string gid = "", skillId = ""; public int skillLv; }
public sealed class CLERK_SP_Data { public string gid = ""; public int sp; }
public enum ClerkStatusEnum { IDLE, WORK, LOAF }
public sealed class SEND_CLERK_STATUS_Data { public string gid = ""; public ClerkStatusEnum st; }
public sealed class CLERK_SPECIAL_STATUS_Data { public string gid = ""; public int sst; }
public sealed class CLERK_LOST_TIME_Data { public string gid = ""; public long lt; }
public sealed class CLERK_DEL_Data { public string gid = ""; }

/// <summary>Post → who holds it, empty for nobody.</summary>
public sealed class ClerkWorkData { public OrderedDictionary<string, string> works = []; }
/// <summary>Post → its level, and the bananas that the collector has gathered.</summary>
public sealed class WORK_ALL_Data { public OrderedDictionary<string, int> works = []; public int collect; }
