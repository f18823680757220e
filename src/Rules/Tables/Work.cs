namespace Lamplight.Rules;

/// <summary>The posts of the house; a post is named on the wire by its member.</summary>
public enum WorkType { None, lease, scheme, build, patrol, clean, plant, butler, cook, collect, Explore = 100, Order }

/// <summary>A level of a post.</summary>
public sealed class CfgWork : ConfigData
{
    public string id = "", work = "", skin = "";
    public int level, aptLevel;
    public OrderedDictionary<string, int> costCurMap = [];
    /// <summary>Of the single posts: outings it can arrange, bananas it can hold, how far and how often the guard shoots, how quickly it works.</summary>
    public List<string> schmes = [];
    public int bananaLimit, range, rate, cookTime, sendTime;
    public double plantSpeed;
    /// <summary>Of builder, cleaner and butler: how much better goes what they look after.</summary>
    public double buildAdd;
}

public sealed class CfgWorkPosition : ConfigData
{
    public WorkType Id;
    public string strId = "";
}

/// <summary>Clothes and marks of a clerk's figure.</summary>
public sealed class CfgSlot : ConfigData
{
    public string Id = "", skelRes = "";
    public List<string> clerk = [];
}

/// <summary>A level of a room in the cats' house.</summary>
public sealed class CfgClerkRoom : ConfigData
{
    public int level, aptLevel, cap, items;
    public string name = "", desc = "";
    public OrderedDictionary<string, int> cost = [];
}

public sealed class CfgDorm : ConfigData
{
    /// <summary>The room in which bowl, litter and things to play with stand.</summary>
    public const string Main = "CH001";

    public string id = "", name = "", needUnlock = "";
    public int cap;
}

/// <summary>A level of something that clerks build beside their house.</summary>
public sealed class CfgDormBuild : ConfigData
{
    public string id = "", bt = "", rsrc = "", rsrc_p1 = "", rsrc_p2 = "", rsrc_p3 = "";
    public int lv, cost;
}

partial class ConfigManager
{
    [Table("client/cfgWork")] public List<CfgWork> _cfgWorks = [];
    [Table("client/cfgWorkPosition")] public List<CfgWorkPosition> _cfgWorkPosition = [];
    [Table("client/cfgCatEquip")] public List<CfgSlot> _cfgSlots = [];
    [Table("client/cfgClerkRoom")] public List<CfgClerkRoom> _cfgClerkRooms = [];
    [Table("client/cfgDorms")] public List<CfgDorm> _cfgDorms = [];
    [Table("client/cfgDormBuild")] public List<CfgDormBuild> _cfgDormBuild = [];

    public CfgWork? GetCfgWork(WorkType work, int level) => GetCfgWork(work.ToString(), level);
    public CfgWork? GetCfgWork(string work, int level) => _cfgWorks.Find(w => w.level == level && w.work == work);
    /// <summary>Against one without anybody, for posts whose level says so.</summary>
    /// <param name="gain">What a clerk of the player adds, in percent.</param>
    public double GetWorkSkill(WorkType work, int level, int gain) => 1 + (GetCfgWork(work, level)?.buildAdd ?? 0) + gain / 100.0;

    /// <summary>What goes into the collector's basket.</summary>
    public int GetBananaLimit(int collector, int gain) => (GetCfgWork(WorkType.collect, collector)?.bananaLimit ?? 0) * (100 + gain) / 100;

    /// <summary>How much better than its apprentice a clerk of the player does the work of a post, in percent; twice as much when it suits his kind.</summary>
    public int GetWorkGain(WorkType work, CfgClerk kind, int level) => kind.tag == work switch
    {
        WorkType.patrol or WorkType.build => 1,
        WorkType.scheme or WorkType.butler => 2,
        WorkType.plant => 3,
        _ => 4,
    } ? level : (level + 1) / 2;

    public CfgWorkPosition? GetCfgWorkPosition(WorkType work) => _cfgWorkPosition.Find(p => p.Id == work);
    public CfgSlot? GetCfgSlot(string id) => _cfgSlots.Find(s => s.Id == id);
    public CfgClerkRoom? GetCfgClerkRoom(int level) => _cfgClerkRooms.Find(r => r.level == level);
    /// <summary>Null above the top level.</summary>
    public CfgDormBuild? GetCfgDormBuild(string type, int level) => _cfgDormBuild.Find(b => b.bt == type && b.lv == level);

    /// <summary>What a clerk of a kind wears; of several looks one that nobody has yet, as long as there are any.</summary>
    public CfgSlot? GetCfgSlotByClerk(string clerk, Random random, IReadOnlyCollection<string> worn)
    {
        var looks = _cfgSlots.FindAll(s => s.clerk.Contains(clerk));
        if (looks.FindAll(s => !worn.Contains(s.Id)) is { Count: > 0 } fresh) looks = fresh;
        return looks.Count > 0 ? random.Pick(looks) : null;
    }
}
