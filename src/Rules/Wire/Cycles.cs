namespace Lamplight.Rules;

/// <summary>Something that begins anew: <see cref="cycleType"/> says which of the other members count.</summary>
public sealed class CfgCycle : ConfigData
{
    public const int Endless = 0, Daily = 1, Weekly = 2, Since = 3, Yearly = 4, OfAccount = 5, Once = 6;

    public string cycleId = "";
    public int cycleType, year, month, mday, wday, hour, min, sec;
    /// <summary>Milliseconds of one round.</summary>
    public long every;
    public string begin = "", end = "";
}

partial class ConfigManager
{
    [Table("client/cfgCycle")] public List<CfgCycle> _cfgCycle = [];

    public CfgCycle? GetCfgCycle(string id) => _cfgCycle.Find(c => c.cycleId == id);
}
