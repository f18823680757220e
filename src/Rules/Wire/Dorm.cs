namespace Lamplight.Rules;

/// <summary>A room of the clerks' house: who has a bed there, and the litter that waits to be swept up, by its spot.</summary>
public sealed class DormData
{
    public OrderedDictionary<string, int> clerks = [], shit = [];
    public int lv = 1;
    public List<DormBuildData> builds = [];
}

/// <summary>Something that clerks have built there, or build just now.</summary>
public sealed class DormBuildData
{
    public string dormId = "", bt = "";
    public int lv, bs;
    public long bms, ems;
    /// <summary>The one who works, then those who cheer.</summary>
    public List<string> cids = [];
}

public sealed class DORM_INFO_Data { public OrderedDictionary<string, DormData> dorms = []; }
public sealed class DORM_UPGRADE_Data { public string dormId = ""; public int lv; }
public sealed class DORM_UPDATE_CLERK_Request { public string clerkGid = "", destDormId = "", srcDormId = ""; }
public sealed class DORM_SHIT_INFO_Data { public string dormId = ""; public OrderedDictionary<string, int> shit = []; }
public sealed class DORM_BUILD_Request { public string dormId = "", bt = "", cid = ""; public List<string> cids = []; }
/// <summary>A clerk has rested or played: so much stamina it gave him.</summary>
public sealed class CLERK_DORM_ACT_Data { public string gid = ""; public int sp; }
