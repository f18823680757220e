namespace Lamplight.Rules;

/// <summary>A letter of the town.</summary>
public sealed class CfgMail : ConfigData
{
    /// <summary>Who wrote it, where he has a face; and what lies in it.</summary>
    public string id = "", npc = "", reward = "";
    /// <summary>The level of the house from which on it comes by itself; 0 for letters that have an occasion.</summary>
    public int lv;
    /// <summary>How long it is kept; 0 for ever.</summary>
    public int days;
}

/// <summary>A background (PCT01) or a decoration (PCT02) of the photo studio.</summary>
public sealed class CfgPhotography : ConfigData
{
    public string id = "", pcType = "", iconRes = "";
    public OrderedDictionary<string, int> costCurMap = [];

    public bool IsBackground => pcType == "PCT01";
    /// <summary>Everybody has it from the beginning.</summary>
    public bool IsFree => costCurMap.Count == 0;
}

/// <summary>A look of the player in a friend's house; its id is the switch that opens it.</summary>
public sealed class CfgVisitHost : ConfigData { public string id = "", skel = "", skin = "", idle = "", move = ""; }

/// <summary>A look of the little one who shows visitors around.</summary>
public sealed class CfgVisitFairy : ConfigData
{
    public string id = "", skel = "", skin = "", idle = "";
    /// <summary>Seconds of a speech bubble, and the least and most between two.</summary>
    public int talkTime;
    public List<int> talkInterval = [];
    public List<string> talkMap = [];
}

partial class ConfigManager
{
    [Table("client/cfgMail")] public List<CfgMail> _cfgMails = [];
    [Table("client/cfgPhotography")] public List<CfgPhotography> _cfgPhotography = [];
    [Table("client/cfgVisitHost")] public List<CfgVisitHost> _cfgVisitHost = [];
    [Table("client/cfgVisitFairy")] public List<CfgVisitFairy> _cfgVisitFairy = [];

    public CfgMail? GetCfgMail(string id) => _cfgMails.Find(m => m.id == id);
    public CfgPhotography? GetCfgPhotography(string id) => _cfgPhotography.Find(p => p.id == id);
    public CfgVisitHost? GetCfgVisitHost(string id) => _cfgVisitHost.Find(h => h.id == id);
    public CfgVisitFairy? GetCfgVisitFairy(string id) => _cfgVisitFairy.Find(f => f.id == id);
}
