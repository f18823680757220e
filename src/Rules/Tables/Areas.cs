namespace Lamplight.Rules;

/// <summary>Where a facility or a piece of furniture stands, and where somebody uses it. Lengths in hundredths of a unit.</summary>
public sealed class CfgAreaFacility : ConfigData
{
    public string Id = "", iconRes = "";
    /// <summary>Cells that it takes, as (column, row) from its anchor.</summary>
    public List<int[]> disableArea = [];
    public List<double[]> playoffset = [], lPos = [];
    public List<int> playFlip = [];
    public List<string> lScales = [], lColors = [], lName = [];
    public int halfWidth;
    /// <summary>1 lies on the ground, 2 hangs on the wall, the others stand on the floor.</summary>
    public int tag;
    public double[] offset = [];
}

public sealed class CfgArea : ConfigData
{
    public string id = "";
    public EnumArea enumArea;
    public int belong;
}

partial class ConfigManager
{
    [Table("reform/cfgAreaFacilities")] public List<CfgAreaFacility> _cfgAreaFacilities = [];
    [Table("client/cfgArea")] public List<CfgArea> _cfgAreas = [];

    Dictionary<string, CfgAreaFacility> areaFacilities = [];

    public CfgAreaFacility? GetCfgAreaFacility(string id) => areaFacilities.GetValueOrDefault(id);
    public EnumArea GetCfgAreaEnum(string id) => _cfgAreas.Find(a => a.id == id)?.enumArea ?? EnumArea.NONE;

    void PrepareAreas()
    {
        foreach (var row in _cfgAreaFacilities) areaFacilities.TryAdd(row.Id, row);
    }
}
