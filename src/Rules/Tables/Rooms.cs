namespace Lamplight.Rules;

/// <summary>What it takes to build room number <see cref="num"/> or to raise it to a level.</summary>
public sealed class CfgRoom : ConfigData
{
    public string id = "";
    public int num, level, aptLevel;
    public OrderedDictionary<string, int> needCurrency = [], needItemMap = [];
}

public sealed class CfgRoomLevel : ConfigData
{
    public int level, baseRent, needMarried;
    public OrderedDictionary<string, int> needCurrency = [];
}

/// <summary>A level of a wardrobe.</summary>
public sealed class CfgFurnUpgrade : ConfigData
{
    public string Id = "";
    /// <summary>Clothes that fit in.</summary>
    public int cap;
    public int aptLevel;
    public OrderedDictionary<string, int> upgradeCurrency = [];
}

/// <summary>A place for furniture in rooms of one level, and the kinds of furniture that fit there.</summary>
public sealed class CfgRoomModule : ConfigData
{
    public int roomLevel, fpos;
    public string kuangType = "";
    public int[] modules = [];
}

public sealed class CfgApartmentLevel : ConfigData
{
    public int lv, expTotal, buildBananaLimit, buildActBananaLimit;
    public double rentTime;
    public string reward = "", pigRes = "";
    /// <summary>What the level opens, and where to go for it.</summary>
    public List<string> unlock = [];
    public List<int> jump = [];
    public List<string> ability = [];
}

partial class ConfigManager
{
    [Table("client/cfgRooms")] public List<CfgRoom> _cfgRooms = [];
    [Table("client/cfgRoomLevel")] public List<CfgRoomLevel> _cfgRoomLevels = [];
    [Table("client/cfgFurnUpgrade")] public List<CfgFurnUpgrade> _cfgFurnUpgrade = [];
    [Table("client/cfgRoomFURNModule")] public List<CfgRoomModule> _cfgRoomModules = [];
    [Table("client/cfgApartmentLevel")] public List<CfgApartmentLevel> _cfgApartmentLevel = [];

    public CfgRoom? GetCfgRoom(int num, int level) => _cfgRooms.Find(r => r.num == num && r.level == level);
    public CfgRoomLevel? GetCfgRoomLevel(int level) => _cfgRoomLevels.Find(r => r.level == level);
    public CfgFurnUpgrade? GetCfgFurnUpgrade(string id) => _cfgFurnUpgrade.Find(f => f.Id == id);
    public CfgFurnUpgrade? GetCfgFurnUpgrade(int level) => GetCfgFurnUpgrade(level.ToString());

    public CfgApartmentLevel? GetCfgApartmentLevel(int level) => _cfgApartmentLevel.Find(l => l.lv == level);
    /// <summary>Bananas for a small favour in a house of this level.</summary>
    public static int FavourAt(int level) => level switch { < 12 => 150, < 14 => 300, < 20 => 600, < 27 => 1500, _ => 2500 };
    /// <summary>The level that so much experience has reached; the first one from the start.</summary>
    public CfgApartmentLevel GetCfgApartmentLevelByExp(int exp) => _cfgApartmentLevel.FindLast(l => l.expTotal <= exp) ?? _cfgApartmentLevel[0];
}
