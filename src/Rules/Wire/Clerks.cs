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

/// <summary>Post → who holds it, empty for nobody.</summary>
public sealed class ClerkWorkData { public OrderedDictionary<string, string> works = []; }
/// <summary>Post → its level, and the bananas that the collector has gathered.</summary>
public sealed class WORK_ALL_Data { public OrderedDictionary<string, int> works = []; public int collect; }
