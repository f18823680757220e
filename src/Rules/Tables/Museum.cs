namespace Lamplight.Rules;

/// <summary>An exhibit; its id is the switch that shows it.</summary>
public sealed class CfgMuseum : ConfigData
{
    public string id = "", rsrc = "", text = "";
    /// <summary>The hall of the museum, and the shelf there.</summary>
    public int type;
    public string tid = "";
}

public sealed class CfgMuseumType : ConfigData
{
    public string id = "", desc = "", bg = "", rsrc = "";
    public int type;
}

/// <summary>A page of the story book.</summary>
public sealed class CfgBook : ConfigData
{
    public int id, subId;
    public string lb_img = "", rt_img = "", sub_img = "", uid = "";
}

/// <summary>A level of the statue: the power (M15) and souls that it takes, what it gives, the shop that it opens.</summary>
public sealed class CfgGodStatue : ConfigData
{
    public string id = "", shopId = "", reward = "";
    public int need;
    public OrderedDictionary<string, int> costItemMap = [];
}

public sealed class CfgSoul : ConfigData { public string id = "", desc = ""; }

partial class ConfigManager
{
    [Table("client/cfgMuseum")] public List<CfgMuseum> _cfgMuseum = [];
    [Table("client/cfgMuseumType")] public List<CfgMuseumType> _cfgMuseumType = [];
    [Table("client/cfgBook")] public List<CfgBook> _cfgBook = [];
    [Table("client/cfgGodStatue")] public List<CfgGodStatue> _cfgGodStatue = [];
    [Table("client/cfgSoul")] public List<CfgSoul> _cfgSoul = [];

    public CfgSoul? GetCfgSoul(string id) => _cfgSoul.Find(s => s.id == id);
}
