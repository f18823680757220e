namespace Lamplight.Rules;

public sealed class CfgFishArea : ConfigData
{
    public string id = "", res = "", folder = "";
    /// <summary>The reward that lists the fish of each depth.</summary>
    public List<string> fishes = [];
    public int free, refreshMax;
    public OrderedDictionary<string, int> costCurMap = [], unlockCurMap = [];
    /// <summary>Prices of the paid refreshes; with n of them left the n-th from the end is due.</summary>
    public List<OrderedDictionary<string, int>> refreshCostMapList = [];
    /// <summary>Kind and id of the switch that makes the pond known; empty for one that everybody knows.</summary>
    public string unlockId = "";

    public List<string> allFishes => [.. fishes.SelectMany(depth => ConfigManager.Instance.GetReward(depth).items).Select(i => i.itemType).Distinct()];
}

public sealed class CfgFish : ConfigData
{
    public string id = "", skel = "", data = "", skin = "";
    public int level;
    /// <summary>Strength, and how much of it the fish loses in each second on the hook.</summary>
    public int sp, cost;
    /// <summary>How hard it pulls, in hundredths of the bar a second.</summary>
    public int dmg;
    /// <summary>Lengths in hundredths of a unit: a second's swim, and from where it sees and takes a bait.</summary>
    public int spd, range, biteRange;
    /// <summary>Seconds until a fish that has bitten is gone.</summary>
    public double biteTm;
    /// <summary>Least and most nibbles before the bite, and seconds of a swim and of a pause.</summary>
    public int[] fake = [];
    public double[] time = [], rest = [];

    public float biteTime => (float)biteTm;
    public float speed => spd / 100f;
}

/// <summary>A bait.</summary>
public sealed class CfgFishItem : ConfigData
{
    public string id = "";
    public List<int> fishLevels = [];
    public int lv, range, biteRange;
    /// <summary>Part of a fish's pull that it takes away.</summary>
    public double dmg;

    public bool IsAvaliable(int level) => fishLevels.Contains(level);
}

partial class ConfigManager
{
    [Table("client/cfgFishArea")] public List<CfgFishArea> _cfgFishAreas = [];
    [Table("client/cfgFish")] public List<CfgFish> _cfgFishes = [];
    [Table("client/cfgFishItem")] public List<CfgFishItem> _cfgFishItems = [];

    public CfgFishArea? GetCfgFishArea(string id) => _cfgFishAreas.Find(a => a.id == id);
    public CfgFish? GetCfgFish(string id) => _cfgFishes.Find(f => f.id == id);
    public CfgFishItem? GetCfgFishItem(string id) => _cfgFishItems.Find(i => i.id == id);
}
