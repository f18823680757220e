namespace Lamplight.Rules;

/// <summary>A line of a story. The row with a <see cref="type"/> also describes the whole.</summary>
public sealed class CfgLodgerStory : ConfigData
{
    /// <summary>Kinds of stories: told by a lodger, a wish in a letter that lies there or comes by post, a newspaper, brought by a visitor, a thing that was found.</summary>
    public const string Told = "T1", Letter = "T2", Posted = "T3", Newspaper = "T4", Visitor = "T5", Found = "T6";
    public string storyId = "", name = "", desc = "", type = "", groupId = "";
    public OrderedDictionary<string, int> agents = [];
    /// <summary>Who speaks: a lodger (2) or a visitor (3).</summary>
    public int agentType;
    public string agentId = "";
    /// <summary>The letter of a wish, and the picture in the collection.</summary>
    public string card = "", paperImg = "";
}

/// <summary>The stories of one lodger.</summary>
public sealed class CfgLodgerStoryPackage : ConfigData
{
    public string packageId = "", res = "";
    public List<string> storiesId = [];
}

/// <summary>When a story happens.</summary>
public sealed class CfgLodgerStoryProperty : ConfigData
{
    public string storyId = "", storyPack = "", lodger = "", desc = "";
    public string type = "";
    public int index, partiType, unlockType, sendSecs;
    /// <summary>Whose story it is does not take part himself.</summary>
    public bool IsToldByOthers => partiType == 3;
    public OrderedDictionary<string, int> giveCurMap = [];

    /// <summary>What the lodger must have had: favourite dishes and gifts, outings, days in the house, friends ("R2,1"), an earlier story.</summary>
    public int foodCount, giftCount, schemeCount, days, familiar;
    public string relation = "", prepose = "";
    /// <summary>1 is not listed before it happens.</summary>
    public int hidden;

    public bool IsStageType => type is CfgLodgerStory.Told or CfgLodgerStory.Visitor;
    public bool IsCollection => type == CfgLodgerStory.Found;
    public bool IsSpecial => !IsStageType || hidden == 1;

    /// <summary>How much there has been of what the story takes, always in this order: days in the house, favourite dishes and gifts, outings, friends.</summary>
    public (int Done, int Needed)[] Course(int daysHere, int foods, int gifts, int outings, IEnumerable<int> feelings)
    {
        var friends = relation.Split(',') is [var kind, var count] && ConfigManager.Instance._cfgRelation.FindAll(r => r.Id == kind) is { Count: > 0 } rows
            // Who has become more than that still counts.
            ? (feelings.Count(f => f >= rows.Min(r => r.range[0])), int.Parse(count)) : (0, 0);
        return [(daysHere, days), (foods, foodCount), (gifts, giftCount), (outings, schemeCount), friends];
    }
}

/// <summary>A page of a diary: <see cref="ct"/> says who (1) wrote it, or which relation (2), outing (3) or event (4) it tells of.</summary>
public sealed class CfgLodgerDiary : ConfigData
{
    public string id = "", ct = "";
    /// <summary>The pencil drawing of a page without a photo.</summary>
    public string sketch = "";
    /// <summary>Where its photo was taken; any everyday place without it.</summary>
    public string bg = "";
    public int type;
}

public sealed class CfgLodgerDiaryBg : ConfigData
{
    public string id = "", rsrc = "";
    public int type, season;
}

public enum EnumWishTaskType { None, Food, FoodQuest, Gift, GiftQuest }

public sealed class CfgLodgerWish : ConfigData
{
    /// <summary>Whose love is returned has somebody to marry.</summary>
    public const string Confession = "TW2005";

    public string id = "", res = "";
    /// <summary>1 for oneself, 2 towards another lodger, 3 thanks with a thing.</summary>
    public int wishType;
    public EnumWishTaskType taskType;
    public OrderedDictionary<string, int> require = [], giveItemMap = [];
    public int reward, addFavour, dialog;
    /// <summary>1 brings two lodgers a step closer.</summary>
    public int isBreak;
    public int plantSecs, stage;
}

public sealed class CfgWedding : ConfigData
{
    /// <summary>What a wedding is made of, in <see cref="wedType"/>.</summary>
    public const string Ring = "HL1", Stage = "HL2", Master = "HL3";

    public string id = "", name = "", wedType = "", icon = "";
    /// <summary>Who marries them, what the bride and the groom wear, how the roof is dressed.</summary>
    public string npc = "", fmClth = "", mClth = "", theme = "";
}

/// <summary>A small game that a lodger asks for.</summary>
public sealed class CfgLodgerGame : ConfigData
{
    public string id = "", path = "";
    public int duration, score, difficulty;
    /// <summary>Seconds before which nobody has won it: most go on until their time is up.</summary>
    public int soonest;
}

partial class ConfigManager
{
    [Table("story/cfgStories")] public List<CfgLodgerStory> _cfgLodgerStories = [];
    [Table("client/cfgStoryPackage")] public List<CfgLodgerStoryPackage> _cfgLodgerStoryPackages = [];
    [Table("client/cfgStoryProperty")] public List<CfgLodgerStoryProperty> _cfgLodgerStoryProperties = [];
    [Table("client/cfgLodgerDiary")] public List<CfgLodgerDiary> _cfgLodgerDiary = [];
    [Table("client/cfgLodgerDiaryBg")] public List<CfgLodgerDiaryBg> _cfgLodgerDiaryBg = [];
    [Table("client/cfgLodgerWish")] public List<CfgLodgerWish> _cfgLodgerWishes = [];
    [Table("client/cfgWeddings")] public List<CfgWedding> _cfgWeddings = [];
    [Table("client/cfgLodgerGame")] public List<CfgLodgerGame> _cfgLodgerGame = [];

    ILookup<string, CfgLodgerStory> stories = null!;
    Dictionary<string, CfgLodgerStoryProperty> storyProperties = [];

    /// <summary>All lines of a story.</summary>
    public List<CfgLodgerStory> GetCfgLodgerStory(string storyId) => [.. stories[storyId]];
    public CfgLodgerStory? GetCfgLodgerStoryDetail(string storyId) => stories[storyId].FirstOrDefault(s => s.type != "");
    public CfgLodgerStoryPackage? GetCfgLodgerStoryPackage(string id) => _cfgLodgerStoryPackages.Find(p => p.packageId == id);
    public string GetCfgStoryPackageIdbyStoryId(string storyId) => _cfgLodgerStoryPackages.Find(p => p.storiesId.Contains(storyId))?.packageId ?? "";
    /// <summary>The lodger whom a story is about.</summary>
    public CfgLodger? GetCfgLodgerbyStoryId(string storyId) => GetCfgStoryPackageIdbyStoryId(storyId) is not "" and var package ? GetCfgLodgerByPackage(package) : null;
    public CfgLodger? GetCfgLodgerByPackage(string package) => _cfgLodgers.Find(l => l.packageId.Contains(package));
    public CfgLodgerStoryProperty? GetLodgerStoryProperty(string storyId) => storyProperties.GetValueOrDefault(storyId);

    public CfgLodgerDiary? GetCfgLodgerDiary(string id) => _cfgLodgerDiary.Find(d => d.id == id);
    public CfgLodgerDiaryBg? GetCfgLodgerDiaryBg(string id) => _cfgLodgerDiaryBg.Find(b => b.id == id);
    public CfgLodgerWish? GetCfgLodgerWish(string id) => _cfgLodgerWishes.Find(w => w.id == id);
    public CfgWedding? GetCfgWedding(string id) => _cfgWeddings.Find(w => w.id == id);
    public CfgLodgerGame? GetCfgLodgerGame(string id) => _cfgLodgerGame.Find(g => g.id == id);

    void PrepareStories()
    {
        stories = _cfgLodgerStories.ToLookup(s => s.storyId);
        storyProperties = First(_cfgLodgerStoryProperties, p => p.storyId);
        foreach (var row in _cfgLodgerStoryProperties)
            if (row is { type: CfgLodgerStory.Visitor, foodCount: 0, giftCount: 0, schemeCount: 0 }) row.hidden = 1;
    }
}
