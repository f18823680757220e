namespace Lamplight.Rules;

/// <summary>A prize in a machine.</summary>
public sealed class CfgDraw : ConfigData
{
    public string id = "", pool = "", clerk = "", group = "";
    public OrderedDictionary<string, int> curMap = [], itemMap = [];
    /// <summary>5 is the best; prizes are listed by <see cref="rlv"/>, and not at all without one.</summary>
    public int lv, rlv;
}

/// <summary>A machine that prizes are drawn from.</summary>
public sealed class CfgDrawPool : ConfigData
{
    public const string Cans = "CDB01", HouseCans = "CDB03", Stars = "CDB04", Wheel = "CDB05", Moon = "CDB06";

    public string id = "", name = "", desc = "";
    public int lv;
    /// <summary>Chances of the levels 5 to 2; the rest falls to level 1.</summary>
    public double prob1, prob2, prob3, prob4;
    /// <summary>After so many draws without level 5 the next one has it.</summary>
    public int baseNum;
    /// <summary>So many draws a day cost nothing.</summary>
    public int freeNum;
    public OrderedDictionary<string, int> costMap = [], tenCostMap = [];
    public string fur1 = "", fur2 = "", fur3 = "";
}

/// <summary>A gift for a number of draws.</summary>
public sealed class CfgDrawBonus
{
    public string id = "", reward = "";
    public int lv, drawTimes;
}

/// <summary>Diamonds for a level of the house.</summary>
public sealed class CfgActivityFund : ConfigData
{
    public string id = "";
    public int level, diamond;
}

/// <summary>A gift for points gathered in the first days.</summary>
public sealed class CfgQrtzReward : ConfigData
{
    public string id = "", act = "", rewardId = "", cycleId = "";
    public int index;
    public OrderedDictionary<string, int> needCurrencyMap = [];

    public int RequireNum => needCurrencyMap.FirstOrDefault().Value;
}

/// <summary>A gift for what was paid in all while a campaign runs.</summary>
public sealed class CfgRechargeTotals
{
    public string id = "", rewardId = "";
    /// <summary>The cycles of the campaign and of its red dot.</summary>
    public string aid = "", cycleId = "";
    public int unit;
}

partial class ConfigManager
{
    [Table("client/cfgDraw")] public List<CfgDraw> _cfgDraw = [];
    [Table("client/cfgDPool")] public List<CfgDrawPool> _cfgDrawPool = [];
    [Table("2308/cfgDrawBonus")] public List<CfgDrawBonus> _cfgDrawBonus = [];
    [Table("client/cfgActivityFunds")] public List<CfgActivityFund> _cfgActivityFunds = [];
    [Table("client/cfgQrtzRewards")] public List<CfgQrtzReward> _cfgQrtzRewards = [];
    [Table("client/cfgRechargeTotals")] public List<CfgRechargeTotals> _cfgRechargeTotals = [];

    public CfgDraw? GetCfgDraw(string id) => _cfgDraw.Find(d => d.id == id);
    public List<CfgDraw> GetCfgDrawItemList(string pool) => _cfgDraw.FindAll(d => d.pool == pool);
    public List<CfgDraw> GetCfgDrawItemListByPoolIdAndRlv(string pool, int rlv) => _cfgDraw.FindAll(d => d.pool == pool && d.rlv == rlv);
    public CfgDrawPool? GetCfgDrawPool(string id) => _cfgDrawPool.Find(p => p.id == id);
}
