namespace Lamplight.Rules;

/// <summary>Somebody who neither lives nor works in the house.</summary>
public sealed class CfgNPC : ConfigData
{
    /// <summary>Those who do more than stand in the collection, by what they are to the player.</summary>
    public const string Kitten = "NPC0149", Pigeon = "NPC0035", Buyer = "NPC0006", Groceries = "NPC0025", NightShop = "NPC0005", Cans = "NPC0013", Seeds = "NPC0014", Gifts = "NPC0016",
        Lamps = "NPC0052", Parcels = "NPC0078", Captain = "NPC0113", Elder = "NPC0057", Sweeper = "NPC0062", WeddingPlanner = "NPC0020", Rings = "NPC0059";
    public string id = "", desc = "", rscId = "";
    /// <summary>The page of the collection: 1 people of the town, 2 strangers. Only those with <see cref="colShow"/> 1 stand there.</summary>
    public int colType, colShow;

    public CfgNPCResource? CfgResource => ConfigManager.Instance.GetCfgNPCResource(rscId);
}

/// <summary>An intruder whom the player drives away.</summary>
public sealed class CfgNegativeNPC : ConfigData
{
    public string npcId = "", desc = "", npcRes = "";
    /// <summary>The picture of what he leaves behind.</summary>
    public string res = "";
    /// <summary>"1" a thief, "2" a boar, "3" a ghost.</summary>
    public string npcType = "";
    /// <summary>A ghost's reach in squares.</summary>
    public float[] typeArg = [];
    /// <summary>Health, the bars that show it, and what a tap takes.</summary>
    public int hp, hpNum, delHp;
    /// <summary>Steps between a thief's deeds, and of his rest.</summary>
    public int actionGap, waitGap;
}

/// <summary>A figure, its skin and how it stands and walks.</summary>
public sealed class CfgNPCResource : ConfigData { public string id = "", icon = "", atlas = "", skel = "", skin = "", idle = "", move = ""; }

partial class ConfigManager
{
    [Table("client/cfgNpc")] public List<CfgNPC> _cfgNPCs = [];
    [Table("client/cfgNegativeNpc")] public List<CfgNegativeNPC> _cfgNegativeNPCs = [];
    [Table("client/cfgNpcResource")] public List<CfgNPCResource> _cfgNPCResources = [];

    public CfgNPC? GetCfgNPC(string id) => _cfgNPCs.Find(n => n.id == id);
    public CfgNegativeNPC? GetCfgNegativeNPC(string id) => _cfgNegativeNPCs.Find(n => n.npcId == id);
    public CfgNPCResource? GetCfgNPCResource(string id) => _cfgNPCResources.Find(r => r.id == id);
}
