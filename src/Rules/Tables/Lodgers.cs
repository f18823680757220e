using System.Text.Json.Serialization;

namespace Lamplight.Rules;

public enum EnumLodger_Sex { NONE, Male, Female }
public enum EnumLodger_Type { NONE, Human, Animal, Plant, Abiotic, Fairy }

public sealed class CfgLodger : ConfigData
{
    /// <summary>"L" and the number that <see cref="ID"/> holds.</summary>
    public string id = "";
    public int ID;
    /// <summary>Order in lists.</summary>
    public int index;
    public EnumLodger_Sex gender;
    public EnumLodger_Type lodgerType;
    /// <summary>Season from 1, and day.</summary>
    public int[] birth = [];
    public string star = "";
    /// <summary>The build of the figure, the head and the portrait.</summary>
    public string rsrc = "", iconRsrc = "", imgRsrc = "";
    /// <summary>What always hovers about him: a figure, and the bone that it follows. Only the first is shown.</summary>
    public OrderedDictionary<string, string> effects = [];
    /// <summary>Colours of what the lodger says, "#RRGGBB".</summary>
    public string dbc = "", dtc = "";

    public List<string> defaultClothes = [], packageId = [], tag = [], character = [];
    public List<string> food = [], exNormalItems = [], exSpecialItems = [];
    public bool Likes(string gift) => exNormalItems.Contains(gift) || exSpecialItems.Contains(gift);
    /// <summary>Texts for a gift that the lodger likes or loves, the second pair from the second gift of a day on.</summary>
    public string giftNormalWords = "", giftSpecialWords = "", giftNormalWords2 = "", giftSpecialWords2 = "";
    public List<string> foodWords = [], nfoodWords = [];
    public string clothWords = "";
    /// <summary>Groups of talks and their weights: when the player begins, when the lodger begins, with a visitor.</summary>
    public OrderedDictionary<string, int> chat = [], pchat = [], vchat = [];
    /// <summary>What the lodger does at first, and the way to sleep.</summary>
    public string base_act = "", sleep_act = "";

    /// <summary>What must be there before the lodger moves in, and what moving in costs and brings.</summary>
    public List<List<string>> conditions = [];
    public int leaseType;
    public string leaseRes = "", exprop = "";
    public OrderedDictionary<string, int> money = [], checkInGiveCurMap = [];

    /// <summary>Red, green, blue, alpha; nothing when the row names no colour.</summary>
    [JsonIgnore] public uint dialogBgColor, dialogTxtColor;
    /// <summary>The size of clothes that fits.</summary>
    public int size => rsrc switch { "tixing2" => 2, "tixing3" => 3, _ => 1 };

    /// <summary>Whether the lodger can be invited into a house.</summary>
    /// <param name="isOpen">Whether a switch is open, by kind and id.</param>
    /// <param name="built">Ids of the facilities in the house.</param>
    public bool CanInvite(Func<string, string, bool> isOpen, IReadOnlyCollection<string> built) => conditions.TrueForAll(c => c switch
    {
        ["LC021", var type, var id, ..] => isOpen(type, id),
        ["LC024", var facility, ..] => built.Contains(facility),
        ["LC057", var action, ..] => built.Any(f => ConfigManager.Instance.GetCfgFacilityBase(f)?.action == int.Parse(action)),
        ["LC021" or "LC024" or "LC057", ..] => false,
        _ => true,
    });
}

/// <summary>A liking: what lodgers with it do, and where.</summary>
public sealed class CfgLodgerTag : ConfigData
{
    public string id = "", res = "";
    public int type;
    /// <summary>Facilities by what can be done there.</summary>
    public List<int> effect = [];
}

public sealed class CfgLodgerCharacter : ConfigData { public string id = ""; }

/// <summary>What two lodgers are to each other while their feeling lies in a range. Several rows may make up one relation.</summary>
public sealed class CfgRelation : ConfigData
{
    /// <summary>The most that two feel for each other who can't fall in love.</summary>
    public const int BestFriends = 300;
    public const string Acquaintances = "R1", Friends = "R2", Sisters = "R4", Lovers = "R6", Couple = "R7";

    public string Id = "";
    public List<int> range = [];
    /// <summary>0 any two, 1 two men, 2 two others alike, 3 two who differ.</summary>
    public int gender;
    public OrderedDictionary<string, int> giveCurMap = [];
}

/// <summary>How well a lodger knows the house, by satisfaction, and the rent that it adds.</summary>
public sealed class CfgLodgerFamiliar : ConfigData
{
    public string id = "";
    public List<int> range = [];
    public int rent;
}

/// <summary>A costume with moves of its own.</summary>
public sealed class CfgLodgerDLC : ConfigData
{
    public string id = "", lodger = "", cloth = "", fid = "", af = "";
    public List<string> effect = [];
    public int lease;
}

/// <summary>A habit in a lodger's timetable; its id is the switch that shows it.</summary>
public sealed class CfgLodgerSpeicalAction : ConfigData { public string id = "", lodger = ""; }

/// <summary>A wish that a lodger shows until the player answers it.</summary>
public sealed class CfgLodgerPurpose : CfgActionBase
{
    /// <summary>1 begins at once, or as soon as the lodger has time.</summary>
    public int type;
    /// <summary>1 shows the bubble only when somebody looks for the lodger.</summary>
    public int find;
    public string bubble = "";
    /// <summary>How often a bubble that moves does so before it goes. Pictures stay.</summary>
    public int bubbleNum;
    public string words = "";
    /// <summary>Small games that follow on the first answer, or on one that was chosen.</summary>
    public string acceptGameId = "", selectGameId = "";
    /// <summary>The state with which the wish ends.</summary>
    public string buffKey = "";
}

/// <summary>The bubble over a lodger who wants something.</summary>
public sealed class CfgPurposeBubble : ConfigData
{
    public string id = "", bgImg = "", bgImgPath = "", image = "", imagePath = "";
    /// <summary>A figure that moves in place of the picture.</summary>
    public string skelPath = "", skelAnim = "";

    public string Ground => bgImg == "" ? "" : $"{bgImgPath}/{bgImg}";
}

/// <summary>A sign of the stars, from one day of the year to another.</summary>
public sealed class CfgConstellation : ConfigData
{
    public string id = "", rsrc = "";
    public int mStart, dStart, mEnd, dEnd;

    public int Start => dStart + mStart * StaticData.DAY_PER_MONTH;
    public int End => dEnd + mEnd * StaticData.DAY_PER_MONTH;
}

partial class ConfigManager
{
    [Table("client/cfgLodger")] public List<CfgLodger> _cfgLodgers = [];
    [Table("client/cfgLodgerTag")] public List<CfgLodgerTag> _cfgLodgerTags = [];
    [Table("client/cfgLodgerCharacter")] public List<CfgLodgerCharacter> _cfgLodgerCharacters = [];
    [Table("client/cfgRelation")] public List<CfgRelation> _cfgRelation = [];
    [Table("client/cfgLodgerFamiliar")] public List<CfgLodgerFamiliar> _cfgLodgerFamiliar = [];
    [Table("client/cfgLodgerDLC")] public List<CfgLodgerDLC> _cfgLodgerDLC = [];
    [Table("client/cfgLodgerSpecialAction")] public List<CfgLodgerSpeicalAction> _cfgLodgerSpecialActions = [];
    [Table("client/cfgLodgerPurpose")] public List<CfgLodgerPurpose> _cfgLodgerPurpose = [];
    [Table("client/cfgPurposeBubble")] public List<CfgPurposeBubble> _cfgPurposeBubble = [];
    [Table("client/cfgConstellation")] public List<CfgConstellation> _cfgConstellations = [];

    Dictionary<string, CfgLodger> lodgers = [];

    public CfgLodger? GetCfgLodger(string id) => lodgers.GetValueOrDefault(id);
    public CfgLodger? GetCfgLodger(int id) => _cfgLodgers.Find(l => l.ID == id);
    public CfgLodgerTag? GetCfgLodgerTag(string id) => _cfgLodgerTags.Find(t => t.id == id);
    public CfgLodgerCharacter? GetCfgLodgerCharacter(string id) => _cfgLodgerCharacters.Find(c => c.id == id);
    public CfgLodgerFamiliar? GetCfgLodgerFamiliar(int value) => _cfgLodgerFamiliar.Find(f => f.range[0] <= value && value <= f.range[1]);
    public CfgLodgerDLC? GetCfgLodgerDLC(string id) => _cfgLodgerDLC.Find(d => d.id == id);
    public List<CfgLodgerDLC> GetDLCByLodger(string lodger) => _cfgLodgerDLC.FindAll(d => d.lodger == lodger);
    public CfgLodgerSpeicalAction? GetCfgLodgerSpeicalAction(string id) => _cfgLodgerSpecialActions.Find(a => a.id == id);
    public List<CfgLodgerSpeicalAction> GetCfgLodgerSpeicalActions(string lodger) => _cfgLodgerSpecialActions.FindAll(a => a.lodger == lodger);
    public CfgLodgerPurpose? GetCfgLodgerPurpose(string id) => _cfgLodgerPurpose.Find(p => p.id == id);
    public CfgPurposeBubble? GetCfgPurposeBubble(string id) => _cfgPurposeBubble.Find(b => b.id == id);
    public CfgConstellation? GetCfgStar(string id) => _cfgConstellations.Find(c => c.id == id);
    /// <summary>Month and day as they are written, from 1.</summary>
    public CfgConstellation? GetCfgStar(int day, int month)
    {
        int date = day + month * StaticData.DAY_PER_MONTH;
        return _cfgConstellations.Find(c => c.Start <= date && date <= c.End);
    }

    public CfgRelation? GetLodgerRelation(string lodger1, string lodger2, int relation) =>
        GetCfgLodger(lodger1) is { } one && GetCfgLodger(lodger2) is { } other ? GetLodgerRelation(one, other, relation) : null;

    /// <summary>What two lodgers are to each other with this feeling between them.</summary>
    public CfgRelation? GetLodgerRelation(CfgLodger one, CfgLodger other, int relation)
    {
        int pair = one.gender != other.gender ? 3 : one.gender == EnumLodger_Sex.Male ? 1 : 2;
        return _cfgRelation.Find(r => r.range[0] <= relation && relation <= r.range[1] && (r.gender == 0 || r.gender == pair));
    }

    void PrepareLodgers()
    {
        lodgers = First(_cfgLodgers, l => l.id);
        foreach (var row in _cfgLodgers)
        {
            if (row.dbc != "") row.dialogBgColor = Colour(row.dbc[1..]);
            if (row.dtc != "") row.dialogTxtColor = Colour(row.dtc[1..]);
        }
    }
}
