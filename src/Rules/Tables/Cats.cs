namespace Lamplight.Rules;

/// <summary>A level of the boat that calls at the pier.</summary>
public sealed class CfgCatboat : ConfigData
{
    public string id = "", rsrc = "", station = "";
    public int level, aptLevel, speedupNum, waitMins;
    /// <summary>The ticket, and the way to this level.</summary>
    public OrderedDictionary<string, int> payCurMap = [], costCurMap = [];
    /// <summary>Prices of the paid speed-ups; with n of them left the n-th from the end is due.</summary>
    public List<OrderedDictionary<string, int>> speedupCostMapList = [];

    public int costValue => payCurMap.Values.LastOrDefault();
}

public sealed class CfgCatBoatTicket : ConfigData
{
    public string id = "";
    public int addMins;
}

/// <summary>A level of the bowl in the cat house.</summary>
public sealed class CfgCatBowl : ConfigData
{
    public int level, cap;
    /// <summary>A full bowl of food costs so many times its price in M1.</summary>
    public int costMulti;
    public string res = "";
    public OrderedDictionary<string, int> cost = [];

    /// <summary>What it takes to fill it, however much is left.</summary>
    public OrderedDictionary<string, int> PriceOf(CfgCatFood food) => new(food.currencyMap.Select(c => KeyValuePair.Create(c.Key, c.Key == Coins.Bananas ? c.Value * costMulti : c.Value)));
}

public sealed class CfgCatLitter : ConfigData
{
    public int level, cap;
    public string res = "";
    public OrderedDictionary<string, int> cost = [];
}

public sealed class CfgCatFood : ConfigData
{
    public int id, sp;
    public OrderedDictionary<string, int> currencyMap = [], shit = [];
}

partial class ConfigManager
{
    [Table("client/cfgCatboat")] public List<CfgCatboat> _cfgCatboats = [];
    [Table("client/cfgCatboatTicket")] public List<CfgCatBoatTicket> _cfgCatBoatTicket = [];
    [Table("client/cfgCatBowl")] public List<CfgCatBowl> _cfgCatBowl = [];
    [Table("client/cfgCatLitter")] public List<CfgCatLitter> _cfgCatLitter = [];
    [Table("client/cfgCatFood")] public List<CfgCatFood> _cfgCatFood = [];

    public CfgCatLitter? GetCfgCatLitter(int level) => _cfgCatLitter.Find(b => b.level == level);
    public CfgCatFood? GetCfgCatFood(int id) => _cfgCatFood.Find(f => f.id == id);
    public CfgCatBoatTicket? GetCfgCatBoatTicket(string id) => _cfgCatBoatTicket.Find(t => t.id == id);
    public CfgCatBowl? GetCfgCatBowl(int level) => _cfgCatBowl.Find(b => b.level == level);
}
