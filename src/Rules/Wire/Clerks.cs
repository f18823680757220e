namespace Lamplight.Rules;

public sealed class ClerkData
{
    /// <summary>Abilities "a1" to "a7".</summary>
    public Dictionary<string, int> att = [];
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
    public Dictionary<string, int> skl = [];
    public Dictionary<string, string> slo = [];
    /// <summary>Star level, stamina and its maximum, special status, status.</summary>
    public int slv, sp, msp, sst, st, isRare;
}

public sealed class AllClerkData { public List<ClerkData> clerks = []; }

/// <summary>Post → who holds it, empty for nobody.</summary>
public sealed class ClerkWorkData { public Dictionary<string, string> works = []; }
/// <summary>Post → its level, and the bananas that the collector has gathered.</summary>
public sealed class WORK_ALL_Data { public Dictionary<string, int> works = []; public int collect; }
