namespace Lamplight.Rules;

/// <summary>An outing of several lodgers.</summary>
public sealed class CfgActivity : ConfigData
{
    /// <summary>What lodgers set out for from here; the others are held by the town.</summary>
    public const string OfThisHouse = "ST1";

    public string id = "", res = "", schemeType = "";
    /// <summary>"1" is out of doors.</summary>
    public string type = "";
    public int needLodgerNum, activityMins;
    public OrderedDictionary<string, int> needCurrency = [];
    /// <summary>Indoors: what is put up for it, and the points where they gather.</summary>
    public string facility = "", actionGroup = "";
    public List<string> anim = [], words = [];
    public int[] addFavourRange = [];

    public bool InDoor => facility != "";
}

/// <summary>A day of signing in: for newcomers ("Rookie"), every month ("MCIE") or at a festival.</summary>
public sealed class CfgSign : ConfigData
{
    public string id = "", reward = "", activity = "";
    public int day, type, effectTag;
}

/// <summary>A festival, and how much of its currency a day brings.</summary>
public sealed class CfgOperateActivity : ConfigData
{
    public const string Winter = "OA0001", Stars = "OA0003", Week = "OA0007", Moon = "OA0009";

    public string id = "", currency = "";
    public OrderedDictionary<string, int> currencyDayLimit = [];
}

/// <summary>How something in the house looks while a festival lasts: another picture, or what a figure puts on and how it moves.</summary>
public sealed class CfgYYHDScene : ConfigData { public string id = "", aid = "", name = "", image = "", skin = "", anim = ""; }

/// <summary>An entry of the list of events.</summary>
public sealed class CfgSocialActivity : ConfigData
{
    public string id = "", cycleId = "", currency = "", icon = "", banner = "";
    public int index;
    /// <summary>1 a festival, 2 gifts for payments, 3 the first week, 4 exploring, 5 funds, 6 the wheel, 7 signing in, 8 the season.</summary>
    public int type;
    public int isOpen, isLogin;
    public List<string> unlock = [];
}

partial class ConfigManager
{
    [Table("client/cfgActivity")] public List<CfgActivity> _cfgActivities = [];
    [Table("client/cfgSign")] public List<CfgSign> _cfgSigns = [];
    [Table("client/cfgOperateActivity")] public List<CfgOperateActivity> _cfgOperateActivity = [];
    [Table("client/cfgAHDScene")] public List<CfgYYHDScene> _cfgYYHDScene = [];
    [Table("client/cfgSocialActivity")] public List<CfgSocialActivity> _cfgSocialActivity = [];

    public CfgActivity? GetCfgActivity(string id) => _cfgActivities.Find(a => a.id == id);
    public List<CfgSign> GetCfgSigns(string activity) => _cfgSigns.FindAll(s => s.activity == activity);
    public CfgOperateActivity? GetCfgOperateActivity(string id) => _cfgOperateActivity.Find(a => a.id == id);

    /// <summary>The festive look of a thing or figure, or else the one without a festival.</summary>
    /// <param name="running">Ids of the festivals that go on.</param>
    public CfgYYHDScene? GetCfgYYHDScene(string name, ICollection<string> running) =>
        _cfgYYHDScene.Find(s => s.name == name && running.Contains(s.aid)) ?? _cfgYYHDScene.FindLast(s => s.name == name && s.aid == "");
}
