namespace Lamplight.Rules;

/// <summary>The kinds of tasks; tables and wire name them by number, as a text.</summary>
public enum AchiveType { LampTask = 1, Achive, Boom, Tutorial, Advert, DailyTask, Newbie, Activity, Mission, LodgerWish }

/// <summary>Something to do, counted by a statistic.</summary>
public class CfgAchive : ConfigData
{
    public string Id = "";
    /// <summary>A number of <see cref="AchiveType"/>.</summary>
    public string achvType = "";
    public AchiveType Type => (AchiveType)int.Parse(achvType);
    /// <summary>1 a step, 2 a milestone of its page.</summary>
    public int type;
    /// <summary>Tasks of one series come one after the other.</summary>
    public string stype = "";
    /// <summary>The page that shows it, the day of a first week, and the order there.</summary>
    public string group = "";
    public int page, day, sort;
    /// <summary>3 is a challenge among the daily tasks.</summary>
    public int level;

    /// <summary>The counter and how far it must come: "S4001_L037" counts only that lodger.</summary>
    public OrderedDictionary<string, int> statMap = [];
    /// <summary>Another number to show and reach.</summary>
    public int statTxtVal;
    public int hideStat;
    /// <summary>Ends in PD, PW or PF: begins again by day, by week, by season.</summary>
    public string cycleId = "";

    public List<string> reqUnlock = [], parent = [];
    public OrderedDictionary<string, int> currencyMap = [];
    public string rewardId = "";

    public string statFull => statMap.LastOrDefault().Key ?? "";
    public string stat => statFull.Split('_')[0];
    public List<string> statParams => [.. statFull.Split('_').Skip(1)];
    /// <summary>What alone counts. By day, week or season all does.</summary>
    public string statParam => statParams.FirstOrDefault("") is var only and not ("PD" or "PW" or "PF") ? only : "";
    /// <summary>What it counts, and whom or what alone.</summary>
    public (Deed Deed, string Only) Counted => Counters.Read(statFull);
    public int statValue => statTxtVal > 0 ? statTxtVal : statMap.LastOrDefault().Value;

    public virtual bool CanJump => ConfigManager.Instance.GetCfgAchiveStat(stat) is { jump: > 0 };

    /// <summary>The money that it brings in a house of this level: small favours are worth more bananas in a larger one.</summary>
    public OrderedDictionary<string, int> MoneyAt(int level) =>
        new(currencyMap.Select(c => KeyValuePair.Create(c.Key, c.Key == Coins.Bananas ? Math.Max(c.Value, Worth(c.Value, ConfigManager.FavourAt(level))) : c.Value)));
    protected virtual int Worth(int bananas, int favour) => Type == AchiveType.DailyTask ? favour : bananas;

    public List<PropData> RewardsAt(int level) =>
        [.. MoneyAt(level).Select(c => new PropData(c.Key, c.Value)), .. ConfigManager.Instance.GetReward(rewardId).items];

    /// <param name="isOpen">Whether a switch is open.</param>
    /// <param name="isRewarded">Whether the player has had the reward of another task.</param>
    public bool IsAvaliable(Func<string, bool> isOpen, Func<string, bool> isRewarded) => reqUnlock.TrueForAll(id => isOpen(id)) && parent.TrueForAll(id => isRewarded(id));
}

/// <summary>Something that a lodger asks for.</summary>
public sealed class CfgMission : CfgAchive
{
    /// <summary>An item (0), a visitor (1) or an enemy (2), and which.</summary>
    public int imgType;
    public string imgParam = "";
    public int hideNum;

    /// <summary>The rows are written for a house of some size.</summary>
    protected override int Worth(int bananas, int favour) => bananas * favour / 300;

    public override bool CanJump => imgType == 2 || imgType == 0 && ConfigManager.Instance.GetCfgType(imgParam)
        is PropType.Gift or PropType.Cloth or PropType.Forniture or PropType.Facility or PropType.LodgerSnack or PropType.Drug;
}

/// <summary>A counter, and the way to where it can be raised.</summary>
public sealed class CfgAchiveStat : ConfigData
{
    public string statId = "", achvType = "";
    /// <summary>1 adds up, 2 is the present or best value.</summary>
    public int statType;
    public int jump;
}

/// <summary>The tasks on one page.</summary>
public sealed record CfgAchiveGroup(string group, string type, List<CfgAchive> achives);

/// <summary>A chapter of the guided tasks.</summary>
public sealed class CfgQuestGroup : ConfigData
{
    public string id = "", reward = "", icon = "";
    public List<string> parent = [], tasks = [];
}

/// <summary>A page of the guide book.</summary>
public sealed class CfgGuide : ConfigData
{
    public string id = "", icon = "";
    public int page, subId, subCount, uid;
}

/// <summary>A step of a season.</summary>
public sealed class CfgZL : ConfigData
{
    public string id = "", baseReward = "", highReward = "", img = "", imgSp = "";
    public int lv, exp, expTotal, costDiamond, special, viewType, viewTypeSp;
}

/// <summary>A season, and what each further step brings after the last.</summary>
public sealed class CfgZLPeriod : ConfigData
{
    public string id = "", shopId = "", cycleId = "", baseReward = "", highReward = "";
    public int rewardNeedExp;
}

/// <summary>Something that the town wants today.</summary>
public sealed class CfgDayTask : ConfigData
{
    public string id = "", needItem = "";
    /// <summary>1 is a fish.</summary>
    public int type;
    public int[] needNum = [];
}

partial class ConfigManager
{
    [Table("client/cfgAchive")] public List<CfgAchive> _cfgAchives = [];
    [Table("client/cfgMission")] public List<CfgMission> _cfgMission = [];
    [Table("client/cfgAchiveStats")] public List<CfgAchiveStat> _cfgAchiveStats = [];
    [Table("client/cfgQuestGroup")] public List<CfgQuestGroup> _cfgQuestGroups = [];
    [Table("client/cfgGuide")] public List<CfgGuide> _cfgGuides = [];
    [Table("client/cfgZL")] public List<CfgZL> _cfgZL = [];
    [Table("client/cfgZLPeriod")] public List<CfgZLPeriod> _cfgZLPeriod = [];
    [Table("client/cfgDayTask")] public List<CfgDayTask> _cfgDayTask = [];

    /// <summary>The pages of tasks. All achievements stand on the first one.</summary>
    public List<CfgAchiveGroup> _cfgAchiveGroups = [];
    Dictionary<string, CfgAchive> tasks = [];
    Dictionary<string, CfgAchiveStat> stats = [];

    public CfgAchive? GetCfgAchive(string id) => tasks.GetValueOrDefault(id);
    public List<CfgAchive> GetCfgAchiveByTypeGroup(string type, string group) => _cfgAchives.FindAll(a => a.achvType == type && a.group == group);
    public CfgAchiveStat? GetCfgAchiveStat(string id) => stats.GetValueOrDefault(id);
    public CfgMission? GetCfgMission(string id) => _cfgMission.Find(m => m.Id == id);
    public CfgDayTask? GetCfgDayTask(string id) => _cfgDayTask.Find(t => t.id == id);

    public CfgZLPeriod? GetCfgZLPeriod(string season) => _cfgZLPeriod.Find(p => p.id == season);
    public List<CfgZL> GetCfgZLSeason(string season) => _cfgZL.FindAll(z => z.id == season);
    public CfgZL? GetCfgZLByLevel(string season, int level) => _cfgZL.Find(z => z.id == season && z.lv == level);
    /// <summary>The step that somebody with this experience works on, or the last one.</summary>
    public CfgZL? GetCfgZLByExp(string season, int exp) => _cfgZL.Find(z => z.id == season && z.expTotal > exp) ?? _cfgZL.FindLast(z => z.id == season);
    public bool ZLMaxLevel(string season, int exp) => _cfgZL.FindLast(z => z.id == season) is { } last && exp >= last.expTotal;
    /// <summary>Steps in all, with those beyond the last one. Only for a season that is complete.</summary>
    public int GetZLLevel(string season, int exp)
    {
        if (_cfgZL.FindLast(z => z.id == season) is not { } last) return 0;
        int each = GetCfgZLPeriod(season)?.rewardNeedExp ?? 0;
        return last.lv + (each > 0 ? (exp - last.expTotal) / each : 0);
    }
    /// <summary>Steps done with this experience.</summary>
    public int GetZLReached(string season, int exp) => ZLMaxLevel(season, exp) ? GetZLLevel(season, exp) : (GetCfgZLByExp(season, exp)?.lv ?? 1) - 1;
    /// <summary>The reward of a step, also beyond the last one.</summary>
    public string GetZLReward(string season, int level, bool paid = false) =>
        (paid ? GetCfgZLByLevel(season, level)?.highReward ?? GetCfgZLPeriod(season)?.highReward : GetCfgZLByLevel(season, level)?.baseReward ?? GetCfgZLPeriod(season)?.baseReward) ?? "";

    void PrepareTasks()
    {
        tasks = First(_cfgAchives, a => a.Id);
        stats = First(_cfgAchiveStats, s => s.statId);
        _cfgAchiveGroups = [new("", "2", _cfgAchives.FindAll(a => a.Type == AchiveType.Achive)),
            .. _cfgAchives.Where(a => a.Type != AchiveType.Achive && a.group != "").GroupBy(a => a.group).Select(g => new CfgAchiveGroup(g.Key, g.First().achvType, [.. g]))];
    }
}
