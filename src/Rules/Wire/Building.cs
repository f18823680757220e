namespace Lamplight.Rules;

// An area goes by the id of its row, a facility by its position there: "column,row", and what follows behind.

public class FacilityData
{
    public string cid = "";
    public int hp;
    /// <summary>Bananas that lie there.</summary>
    public int M1;
}

/// <summary>What stands in one area, by position.</summary>
public sealed class LayoutFacilityData { public string areaId = ""; public OrderedDictionary<string, FacilityData> facilities = []; }

public sealed class BUILD_ALL_AREAS_Data { public List<LayoutFacilityData> areas = []; public string theme = ""; }
public sealed class BUILD_SET_Data { public string areaId = ""; public FacilityData facility = new(); public string pos = ""; }
public sealed class BUILD_DEL_Data { public string areaId = ""; public int facilityType; public string pos = ""; }
public sealed class BUILD_MOVE_TO_Data { public string areaId = "", destPos = "", srcPos = ""; }
public sealed class BUILD_FACILITY_HP_Data { public string areaId = ""; public int hp; public string pos = ""; }

public sealed class BUILD_FACILITY_BANANA_Data
{
    public List<Drop> drops = [];

    public sealed class Drop { public string areaId = "", pos = ""; public int M1; }
}

public sealed class APARTMENT_ALL_Data { public OrderedDictionary<string, int> reach = []; }
public sealed class APARTMENT_REWARD_Data { public List<int> lvs = []; }

/// <summary>Asks for something with the facility that stands there.</summary>
public sealed class FacilityAtData { public string areaId = "", pos = ""; }

public sealed class BUILD_REPAIR_ALL_Data { public List<FacilityAtData> all = []; }

/// <summary>An item and the place for it.</summary>
public sealed class FacilityPos { public string itemType = "", pos = ""; }

public sealed class BUILD_SET_FACILITY_Data { public string areaId = ""; public List<FacilityPos> fps = []; }
public sealed class BUILD_FACILITY_CHANGE_POS_Data { public string areaId = "", destPos = ""; public int facilityType; public string srcPos = ""; }
public sealed class BUILD_SET_FACILITY_THEME_Data { public string theme = ""; }

/// <summary>A lodger begins to use a facility, or ends it.</summary>
public sealed class BUILD_ACTION_Data { public string lodgerId = "", areaId = "", pos = ""; }

public sealed class WeatherData { public string weather = ""; }
public sealed class FATE_INFO_Data { public List<string> fateIds = []; }
