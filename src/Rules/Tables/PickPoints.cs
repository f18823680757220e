namespace Lamplight.Rules;

/// <summary>A place in an area where sun and moon petals gather.</summary>
public sealed class CfgPickPoint : ConfigData
{
    public string id = "";
    public EnumArea areaId;
    public int index;
}

/// <summary>A look of the little helper that fetches seeds.</summary>
public sealed class CfgJxw : ConfigData
{
    public string id = "", icon = "", res = "", stand = "", go = "", back = "", skel = "";
}

/// <summary>Where the little helper looks for seeds.</summary>
public sealed class CfgJxwArea : ConfigData
{
    public string id = "", name = "", icon = "", drop = "";
    public OrderedDictionary<string, int> unlock = [];
}

partial class ConfigManager
{
    [Table("client/cfgPickPoints")] public List<CfgPickPoint> _cfgPickPoints = [];
    [Table("client/cfgJxw")] public List<CfgJxw> _cfgJxws = [];
    [Table("client/cfgJxwArea")] public List<CfgJxwArea> _cfgJxwAreas = [];

    public CfgPickPoint? GetCfgPickPoint(EnumArea area, int index) => _cfgPickPoints.Find(p => p.areaId == area && p.index == index);
}
