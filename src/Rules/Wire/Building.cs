namespace Lamplight.Rules;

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
public sealed class APARTMENT_ALL_Data { public OrderedDictionary<string, int> reach = []; }

public sealed class WeatherData { public string weather = ""; }
public sealed class FATE_INFO_Data { public List<string> fateIds = []; }
