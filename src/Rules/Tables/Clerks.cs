using System.Text.Json.Serialization;

namespace Lamplight.Rules;

/// <summary>Somebody who fights on a trip: a clerk or an enemy.</summary>
public abstract class CfgFighter : ConfigData
{
    public string id = "", icon = "", desc = "";
    /// <summary>The abilities; a7 is health.</summary>
    public int a1, a2, a3, a4, a5, a6, a7;
    /// <summary>Texts for what happens in a fight; one of each list is drawn.</summary>
    public string[] atkS = [], atkF = [], atkC = [], atk = [], sp = [], hit = [], miss = [], hitC = [];

    public static readonly string[] Abilities = ["a1", "a2", "a3", "a4", "a5", "a6", "a7"];

    public int this[string attr] => attr switch { "a1" => a1, "a2" => a2, "a3" => a3, "a4" => a4, "a5" => a5, "a6" => a6, "a7" => a7, _ => 0 };
}

public sealed class CfgClerk : CfgFighter
{
    public readonly record struct SkillData(string skill, int level);

    public int ID, rareLv, tag, needNum, returnNum, sex, lostCost, lostTm, buildMain, buildAss, maxStarLv;
    /// <summary>The fragments that make this clerk.</summary>
    public string needItem = "";
    public string skelRes = "", skelData = "", atkSpAnim = "";
    public List<string> defaultslot = [];
    /// <summary>How the abilities grow with the level: a part evenly by <see cref="fgf"/>, a part ever faster by <see cref="egf"/>.</summary>
    public int fgf, a1a, a2a, a3a, a4a, a5a, a6a, a7a;
    public double egf;
    /// <summary>Skills, and the star that brings each.</summary>
    public OrderedDictionary<string, int> skills = [];
    /// <summary>The skills in the order in which the clerk's level opens them.</summary>
    [JsonIgnore] public List<SkillData> Skills = [];

    public bool IsRare => rareLv > 2;

    public string? GetStarSkill(int star) => skills.FirstOrDefault(s => s.Value == star).Key;

    /// <param name="fgr">Growth of this one clerk.</param>
    public int GetLevelAbility(string attr, int level, int fgr)
    {
        int first = this[attr];
        int faster = attr switch { "a1" => a1a, "a2" => a2a, "a3" => a3a, "a4" => a4a, "a5" => a5a, "a6" => a6a, "a7" => a7a, _ => 0 };
        float growth = (float)fgr / ConfigManager.Instance._cfgConstant.fgrd;
        float step = first / (fgf / growth);
        return (int)(step * (level - 1) + first + (MathF.Pow((float)egf, level - 1) - 1) * faster);
    }
}

public sealed class CfgClerkLevel : ConfigData
{
    public int lv, expTotal;
    public OrderedDictionary<string, int> returnMap = [];
}

public sealed class CfgClerkStar : ConfigData
{
    /// <summary><see cref="extraNum"/>: fragments that this star takes; <see cref="maxLv"/>: how far levels go with it.</summary>
    public int starLv, extraNum, maxLv, rateAdd;
    public OrderedDictionary<string, int> itemMap = [], curMap = [], returnMap = [];
}

/// <summary>How far a clerk with a number of stars can be trained.</summary>
public sealed class CfgClerkDetail : ConfigData
{
    public string id = "", templateId = "";
    public int rareLv, level;
    public int[] a1 = [], a2 = [], a3 = [], a4 = [], a5 = [], a6 = [], a7 = [];

    public int GetAttrLimit(string attr) =>
        attr switch { "a1" => a1[2], "a2" => a2[2], "a3" => a3[2], "a4" => a4[2], "a5" => a5[2], "a6" => a6[2], "a7" => a7[2], _ => 0 };
}

/// <summary>Something in the cats' house that clerks play with or sleep in.</summary>
public sealed class CfgClerkItem : ConfigData
{
    public string id = "";
    public int totalValue, tag;

    public bool IsBed => tag == 2;
}

public sealed class CfgClerkTrainItem : ConfigData
{
    public string id = "", attr = "";
    public int rareLv, add;
}

/// <summary>Fragments of clerks and what else they learn from when it is fed to them.</summary>
public sealed class CfgClerkFrag : ConfigData
{
    public string id = "";
    public int clerkImproveExp, level, tag, notTrain;

    public bool IsProp => tag == 1;
}

/// <summary>What training has cost in all when an ability stands at a value.</summary>
public sealed class CfgAttrCost : ConfigData { public int val, cost; }

public sealed class CfgClerkSkill : ConfigData
{
    public string id = "", icon = "", effSelf = "", effTarget = "";
    public int skillType, target, esFrame, etFrame;
    public int[] hintFrame = [];

    public int skillUIType => skillType switch { 1 => 1, 5 => 3, _ => 2 };
    public bool TargetSelf => target == 2;
}

public sealed class CfgClerkSkillLevel : ConfigData
{
    public string id = "";
    public int lv, round, needClerkLv;
    public OrderedDictionary<string, int> needCurMap = [], needItemMap = [];
    public OrderedDictionary<string, double> effect = [];
}

/// <summary>The first or second half of a name for clerks of one kind.</summary>
public sealed class CfgClerkName : ConfigData { public string cat = ""; }

partial class ConfigManager
{
    [Table("client/cfgClerks")] public List<CfgClerk> _cfgClerks = [];
    [Table("client/cfgClerkLevel")] public List<CfgClerkLevel> _cfgClerkLevels = [];
    [Table("client/cfgClerkStar")] public List<CfgClerkStar> _cfgClerkStars = [];
    [Table("client/cfgRareClerks")] public List<CfgClerkDetail> _cfgRareClerks = [];
    [Table("client/CfgClerkItems")] public List<CfgClerkItem> _cfgClerkItems = [];
    [Table("client/cfgCatTrainItem")] public List<CfgClerkTrainItem> _cfgClerkTrainItems = [];
    [Table("client/cfgClerkFrag")] public List<CfgClerkFrag> _cfgClerkFrag = [];
    [Table("client/cfgAttrCost")] public List<CfgAttrCost> _cfgClerkAttrCost = [];
    [Table("client/cfgAttrHpCost")] public List<CfgAttrCost> _cfgClerkAttrHpCost = [];
    [Table("client/cfgClerkSkill")] public List<CfgClerkSkill> _cfgClerkSkills = [];
    [Table("client/cfgClerkSkillLevel")] public List<CfgClerkSkillLevel> _cfgClerkSkillLevels = [];
    [Table("client/cfgCatNameFirst")] public List<CfgClerkName> _cfgClerkNameFirst = [];
    [Table("client/cfgCatNameLast")] public List<CfgClerkName> _cfgClerkNameLast = [];

    public CfgClerk? GetCfgClerk(string id) => _cfgClerks.Find(c => c.id == id);
    public CfgClerk? GetCfgClerkByFrag(string frag) => _cfgClerks.Find(c => c.needItem == frag);
    public int GetRareClerkNum() => _cfgClerks.Count(c => c.IsRare);

    public CfgClerkLevel? GetCfgClerkLevel(int level) => _cfgClerkLevels.Find(l => l.lv == level);

    public CfgClerkStar? GetCfgClerkStar(int star) => _cfgClerkStars.Find(s => s.starLv == star);
    public CfgClerkDetail? GetCfgClerkDetail(string clerk, int star) => _cfgRareClerks.Find(d => d.id == clerk + star);
    public CfgClerkItem? GetCfgClerkItem(string id) => _cfgClerkItems.Find(i => i.id == id);
    public CfgClerkTrainItem? GetCfgClerkTrainItem(string id) => _cfgClerkTrainItems.Find(i => i.id == id);
    public CfgClerkFrag? GetCfgClerkFrag(string id) => _cfgClerkFrag.Find(f => f.id == id);
    public CfgClerkSkill? GetCfgClerkSkill(string id) => _cfgClerkSkills.Find(s => s.id == id);
    public CfgClerkSkillLevel? GetCfgClerkSkillLevel(string id, int level) => _cfgClerkSkillLevels.Find(s => s.id == id && s.lv == level);
    /// <summary>What the skills that always count add to something, in percent.</summary>
    public double SkillBonus(IEnumerable<KeyValuePair<string, int>> skills, string effect) =>
        skills.Sum(s => GetCfgClerkSkill(s.Key) is { skillType: 5 } ? GetCfgClerkSkillLevel(s.Key, s.Value)?.effect.GetValueOrDefault(effect) ?? 0 : 0);

    /// <summary>Price of training an ability, or health, from its present value by some points.</summary>
    public int GetClerkAttrCost(bool isHp, int current, int add)
    {
        var costs = isHp ? _cfgClerkAttrHpCost : _cfgClerkAttrCost;
        int Total(int value) => costs.Find(c => c.val == value)?.cost ?? -1;
        return Total(current + add) - Total(current);
    }

    /// <summary>How often a clerk with so many stars can still train an ability with a thing. Rare kinds begin with their first star.</summary>
    public int GetClerkTrainings(string clerk, int star, CfgClerkTrainItem item, int current) =>
        Math.Max(0, ((GetCfgClerkDetail(clerk, star)?.GetAttrLimit(item.attr) ?? 0) - current) / item.add);

    /// <summary>The highest level to which a clerk with so much experience and so many stars comes. What he has over it waits for the next star.</summary>
    public int GetClerkLevel(int exp, int star) => Math.Clamp(_cfgClerkLevels.FindLast(l => l.expTotal <= exp)?.lv ?? 1, 1, GetClerkLimit(star));
    public int GetClerkLimit(int star) => GetCfgClerkStar(star)?.maxLv ?? _cfgConstant.clerkInitLvLimit;

    /// <summary>What is left when a clerk goes: his own fluff first.</summary>
    public OrderedDictionary<string, int> GetClerkReturn(string clerk, int level, int star)
    {
        var left = new OrderedDictionary<string, int>();
        if (GetCfgClerk(clerk) is { returnNum: > 0 } row) left[row.needItem] = row.returnNum;
        foreach (var part in new[] { GetCfgClerkStar(star)?.returnMap, GetCfgClerkLevel(level)?.returnMap })
            foreach (var (id, count) in part ?? []) left[id] = left.GetValueOrDefault(id) + count;
        return left;
    }

    void PrepareClerks()
    {
        foreach (var clerk in _cfgClerks)
            clerk.Skills = [.. clerk.skills.Keys.Select(s => new CfgClerk.SkillData(s, GetCfgClerkSkillLevel(s, 1)?.needClerkLv ?? 0)).OrderBy(s => s.level)];
    }
}
