namespace Lamplight.Rules;

// One value of one lodger at a time.

public sealed class LODGER_FAMILIAR_Data { public string lodgerId = ""; public int familiar; }
public sealed class LODGER_SATIETY_Data { public string lodgerId = ""; public int satiety; }
/// <summary>What one feels for another; the other way round is an event of its own. <see cref="gift"/> 1 when the house is given what their relation brings.</summary>
public sealed class LODGER_FAVOUR_WITH_Data { public int favour, gift; public string lodgerId = "", target = ""; }
/// <summary>Favourite foods, gifts, foods of today, outings or things exchanged, by the name of the event.</summary>
public sealed class LodgerCountData { public string lodgerId = ""; public int count; }
public sealed class LODGER_STATE_ALL_Data { public string lodgerId = ""; public OrderedDictionary<string, LodgerStateData> states = []; }
/// <summary>0 at home, 1 waiting to set off, 2 away, 3 back at the door.</summary>
public sealed class LODGER_TRAVEL_STATE_Data { public string lodgerId = ""; public int ts; }
public sealed class LODGER_LEAVE_STATE_Data { public string lodgerId = ""; public int ls; public long lt; }
/// <summary>So often bananas can still be found today, and how many it were now.</summary>
public sealed class LODGER_COINS_Data { public int left, found; }
public sealed class LODGER_DIARY_Data { public string lodgerId = ""; public LodgerDiary diary = new(); }

public enum LodgerLogEnum { SATIETY_STATE = 1, BONUS, SICK_STATE, SCHEME }

/// <summary>What a lodger has been through: states, bananas and friendship that the text names.</summary>
public sealed class LodgerLogData
{
    public long t;
    public string lid = "";
    public LodgerLogEnum lt;
    public List<string> st = [];
    public int bnn;
    public string sid = "";
    public int fav;
}

public sealed class LODGER_LOG_ALL_Data { public List<LodgerLogData> ll = []; }
public sealed class LODGER_LOG_NEW_Data;

// ---- requests -------------------------------------------------------------------------------------

/// <summary>A food or a medicine.</summary>
public sealed class LODGER_GIVE_FOOD_Data { public string lodgerId = "", itemType = ""; public int num = 1; }
public sealed class LODGER_GIVE_ITEM_Data { public string lodgerId = "", itemType = ""; }
public sealed class LODGER_EX_ITEM_Data { public OrderedDictionary<string, int> exMap = []; public string lodgerId = ""; }
public sealed class LODGER_SET_SUIT_Data { public string lodgerId = "", suit = ""; }

/// <summary>Some lodgers have begun something together.</summary>
public sealed class LODGER_ACTION_Data { public const int Begin = 1; public int action = Begin; public string lodgerId = ""; public List<string> lids = []; }

/// <summary>What somebody has done by himself.</summary>
public sealed class FSM_CLIENT_ACT_EVS_Data
{
    public const int Begin = 1, End = 2, TakeFood = 100, EatDone = 101, Facility = 102;

    public List<Step> evs = [];
    public int t = 1;
    public string tid = "";

    public sealed class Step { public int ev; public string? data; }
}
