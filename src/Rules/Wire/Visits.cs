namespace Lamplight.Rules;

/// <summary>Who is visited, or visits: also his greeting, the fairy at the door, and the traveller as whom he goes to see others.</summary>
public sealed class VisitUser : InfoFriend { public string we = "", elf = "", vt = ""; }

/// <summary>All players who are in the player's house at the moment.</summary>
public sealed class VISIT_INSIDE_Data { public List<VisitUser> all = []; }

/// <summary>All that a visitor sees of a house.</summary>
/// <typeparam name="TRoom">What a room is read as.</typeparam>
public sealed class VISIT_DATA_Data<TRoom> where TRoom : RoomData
{
    public VisitUser info = new();
    public OrderedDictionary<string, int> works = [];
    public OrderedDictionary<string, TRoom> rooms = [];
    public List<LodgerData> lodgers = [];
    public List<ClerkData> clerks = [];
    public OrderedDictionary<string, DormData> dorms = [];
    public BUILD_ALL_AREAS_Data build = new();
    public Dictionary<string, List<string>> switches = [];
    public PLANT_ALL_Data plant = new();
    public WISH_TREE_Data wish = new();
    /// <summary>Chests that are left in this house, those that the visitor may still try today, and the eggs that he may still leave here; -1 when the host has no room for one.</summary>
    public int tn, tc, gc;
}

/// <summary>Whom the player would like to see; <see cref="rand"/> is 1 for somebody whom the server has found for him.</summary>
public sealed class VISIT_GET_DATA_Data { public string fid = ""; public int rand; }

/// <summary>How often the player may still visit just anybody today.</summary>
public sealed class VISIT_RAND_Data { public int rc; }
public sealed class INFO_RAND_Request { public int num; }
public sealed class INFO_RAND_Data { public List<string> ids = []; }

/// <summary>The traveller as whom the player visits others, and the fairy at his own door.</summary>
public sealed class INFO_VISIT_TYPE_Data { public string vt = ""; }
public sealed class INFO_ELF_Data { public string elf = ""; }

/// <summary>The eggs of one guest that nobody has opened yet: for each kind what he wrote with each. <see cref="gc"/> may still be opened today.</summary>
public sealed class VisitGiftData
{
    public string fid = "", nm = "";
    public OrderedDictionary<string, List<string>> gift = [];
    public int gc;
}

public sealed class VISIT_ALL_GIFTS_Data { public List<VisitGiftData> fgs = []; public int gc; }

/// <summary>An egg for somebody, with a few words.</summary>
public sealed class VISIT_GIFT_SEND_Data
{
    /// <summary>Characters of a greeting or of the words with an egg.</summary>
    public const int Longest = 40;

    public string fid = "", egg = "", msg = "";
}

public sealed class VISIT_SEND_Data { public string fid = ""; public int gc; }

/// <summary>One egg of a guest, by its place among those of its kind.</summary>
public sealed class VISIT_GIFT_OPEN_Data { public string fid = "", egg = ""; public int index; }

public enum VisitActionEnum { VISIT, TREASURE }
public enum VisitResultEnum { SUCCESS, FAIL }

/// <summary>Somebody was here: when, what he did and how it ended, and whether he is a friend (1).</summary>
public sealed class VisitLogData : InfoFriend
{
    public long ms;
    public VisitActionEnum va;
    public VisitResultEnum vs;
    public int bf;
}

public sealed class VISIT_ALL_LOGS_Data { public List<VisitLogData> vls = []; }

/// <summary>How the player did with a chest; and how many he may still try.</summary>
public sealed class VISIT_TREASURE_Request { public VisitResultEnum vs; public string fid = ""; }
public sealed class VISIT_TREASURE_Data { public int tc; }

/// <summary>What guests are greeted with.</summary>
public sealed class VISIT_WELCOME_DATA_Data { public string we = ""; }

/// <summary>The egg that grows at the station, and from when on it can be taken.</summary>
public sealed class VISIT_EGG_INFO_Data { public string egg = ""; public long et; }
