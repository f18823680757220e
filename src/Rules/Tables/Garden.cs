namespace Lamplight.Rules;

public sealed class CfgSeed : ConfigData
{
    /// <summary>Where it grows.</summary>
    public const string Beds = "ST1", Trees = "ST2";

    public string id = "", seedType = "", seedRes = "";
    public int seedStage;
    /// <summary>Minutes of its first and its second phase of growth.</summary>
    public int fellMins, plantMins;
    public OrderedDictionary<string, int> season = [];
    /// <summary>What is harvested, and how much of it on a plain ground.</summary>
    public string product = "";
    public int yield = 1;

    public long DurationMs => (fellMins + plantMins) * 60_000L;
    /// <param name="season">From 1.</param>
    public bool GrowsIn(int season) => this.season.ContainsKey(season.ToString());
}

public sealed class CfgFertilizer : ConfigData
{
    /// <summary>The two of the first lesson.</summary>
    public const string Plain = "SG002", Precious = "SG003";

    public string id = "";
    public int subMins;
}

/// <summary>A level of a bed or tree place in the garden.</summary>
public sealed class CfgPlant : ConfigData
{
    public string id = "", type = "";
    public int pos, level, coeff, aptLevel;
    public OrderedDictionary<string, int> costCurMap = [];
}

/// <summary>A place on the wishing tree.</summary>
public sealed class CfgTree : ConfigData
{
    public int slot, aptLevel;
    public OrderedDictionary<string, int> costCurMap = [];
}

partial class ConfigManager
{
    [Table("client/cfgSeeds")] public List<CfgSeed> _cfgSeeds = [];
    [Table("client/CfgFertilizer")] public List<CfgFertilizer> _cfgFertilizer = [];
    [Table("client/cfgPlant")] public List<CfgPlant> _cfgPlants = [];
    [Table("client/cfgTree")] public List<CfgTree> _cfgTree = [];

    /// <summary>How many beds there are, and how many places for trees.</summary>
    public int _cfgPlantSt1Num => _cfgPlants.Max(p => p.type == CfgSeed.Beds ? p.pos : 0);
    public int _cfgPlantSt2Num => _cfgPlants.Max(p => p.type == CfgSeed.Trees ? p.pos : 0);

    public CfgSeed? GetCfgSeed(string id) => _cfgSeeds.Find(s => s.id == id);
    public CfgFertilizer? GetCfgFertilizer(string id) => _cfgFertilizer.Find(f => f.id == id);
    /// <summary>How long a seed takes. The better the post of the gardener is fitted out, the quicker it grows.</summary>
    /// <param name="gardener">Level of that post.</param>
    /// <param name="gain">What a clerk of the player adds to that, in percent.</param>
    public long GrowthMs(CfgSeed seed, int gardener, int gain) => (long)(seed.DurationMs / (Math.Max(1, GetCfgWork(WorkType.plant, gardener)?.plantSpeed ?? 1) + gain / 100.0));
    public CfgPlant? GetCfgPlant(int pos, string type, int level) => _cfgPlants.Find(p => p.pos == pos && p.type == type && p.level == level);
}
