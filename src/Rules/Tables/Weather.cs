using System.Globalization;

namespace Lamplight.Rules;

/// <summary>What a feature needs to be open: a kind and, of that kind, an id.</summary>
public sealed class CfgSwitch : ConfigData
{
    public string id = "", switchType = "", unlockId = "";
    public int unlock;
}

public sealed class CfgWeather : ConfigData
{
    /// <summary>Kinds.</summary>
    public const string Clear = "0", Rain = "1", Downpour = "2", Snow = "3", Blizzard = "4";
    public string id = "", type = "";
}

/// <summary>How one kind of weather looks by day or night.</summary>
public sealed class CfgWeatherRes : ConfigData
{
    public string type = "", icon = "";
    /// <summary>What falls from the sky.</summary>
    public string effect = "";
    /// <summary>0 day, 1 night, -1 both.</summary>
    public int night;
    /// <summary>So many fall in a second over each unit of width.</summary>
    public float emission;
}

public sealed class CfgFate : ConfigData { public string id = "", name = "", fateType = "", group = ""; }

partial class ConfigManager
{
    [Table("client/cfgSwitch")] public List<CfgSwitch> _cfgSwitches = [];
    [Table("client/cfgWeather")] public Dictionary<string, CfgWeather> _cfgWeather = [];
    [Table("client/cfgWeatherRes")] public List<CfgWeatherRes> _cfgWeatherRes = [];
    [Table("client/cfgFate")] public List<CfgFate> _cfgFates = [];

    public CfgSwitch? GetCfgSwitch(string id) => _cfgSwitches.Find(s => s.id == id);
    public CfgSwitch? GetCfgSwitch(string type, string unlockId) => _cfgSwitches.Find(s => s.switchType == type && s.unlockId == unlockId);
    public CfgSwitch? GetCfgSwitchByUnlockId(string unlockId) => _cfgSwitches.Find(s => s.unlockId == unlockId);
    public List<CfgSwitch> GetCfgSwitchesByType(string type) => _cfgSwitches.FindAll(s => s.switchType == type);

    public CfgWeather? GetCfgWeather(string id) => _cfgWeather.GetValueOrDefault(id);

    public CfgWeatherRes? GetCfgWeatherRes(string type, int night) => _cfgWeatherRes.Find(w => (w.night == night || w.night == -1) && w.type == type);
    public string GetCfgWeatherIcon(string type, int night) => _cfgWeatherRes.Find(w => (w.night == night || w.night == -1) && w.type == type && w.icon != "")?.icon ?? "";

    public CfgFate? GetCfgFate(string id) => _cfgFates.Find(f => f.id == id);

    /// <summary>Six or eight hexadecimal digits as red, green, blue, alpha; black when shorter.</summary>
    public static uint Colour(string digits) =>
        digits.Length < 6 ? 0x000000FF
        : uint.Parse(digits.AsSpan(0, 6), NumberStyles.HexNumber) << 8 | (digits.Length < 8 ? 0xFF : uint.Parse(digits.AsSpan(6, 2), NumberStyles.HexNumber));
}
