namespace Lamplight.Rules;

/// <summary>A part of a reward; all rows with one id are given together.</summary>
public sealed class CfgReward : ConfigData
{
    public string rewardId = "";
    /// <summary>Kinds of parts; <see cref="Within"/> names another reward.</summary>
    public const string Money = "T1", Thing = "T2", Within = "T3", Opening = "T7", Clerk = "T9", Lodger = "T11", Card = "T14", Car = "T16";
    public string rewardType = "";
    public string item = "";
    public int count;
    /// <summary>Of the rows that share it only one is given.</summary>
    public string pt = "";
    /// <summary>The chance in percent, or the weight among others; 0 for certain.</summary>
    public int pr;
    public List<List<string>> conditions = [];

    /// <summary>Whether a house of this level gets the part.</summary>
    public bool IsFor(int aptLevel) => conditions.TrueForAll(c =>
        c is not ["LC037", var from, var to, ..] || aptLevel >= int.Parse(from) && (int.Parse(to) < 1 || aptLevel <= int.Parse(to)));
}

/// <summary>An item, or the recipe for it, and how many.</summary>
public sealed record PropData(string itemType, int itemNum, bool recipe = false);

/// <summary>What is shown of a reward before somebody earns it.</summary>
public sealed class RewardContent
{
    public readonly List<PropData> items = [];
    public string lodger = "", clerk = "", vipCard = "";
}

partial class ConfigManager
{
    [Table("client/cfgRewards")] public List<CfgReward> _cfgRewards = [];

    ILookup<string, CfgReward> rewards = null!;

    public List<CfgReward> GetCfgRewardByRewardId(string id) => [.. rewards[id]];

    /// <summary>Everything that a reward can bring.</summary>
    /// <param name="aptLevel">Leaves out what a house of this level does not get.</param>
    public RewardContent GetReward(string rewardId, int? aptLevel = null)
    {
        var content = new RewardContent();
        foreach (var part in Parts(rewardId, rows => aptLevel is { } level ? rows.Where(r => r.IsFor(level)) : rows))
            switch (part.rewardType)
            {
                case CfgReward.Money: content.items.Add(new(GetCurrencyProp(part.item), part.count)); break;
                case CfgReward.Thing: content.items.Add(new(part.item, part.count)); break;
                case CfgReward.Opening when part.item.Split(',') is [_, var id, ..]:
                    if (GetCfgRecipe(id)?.rewardId is { } made && GetCfgProp(made) != null) content.items.Add(new(made, 1, recipe: true));
                    break;
                case CfgReward.Clerk: content.clerk = part.item; break;
                case CfgReward.Lodger: content.lodger = part.item; break;
                case CfgReward.Card: content.vipCard = part.item; break;
                case CfgReward.Car: content.items.Add(new(part.item, 1)); break;
            }
        return content;
    }

    /// <summary>Whatever it may bring, to houses of all levels.</summary>
    public List<CfgReward> GetAllRewardParts(string rewardId) => Parts(rewardId, rows => rows);

    /// <summary>Draws what a house of this level really gets.</summary>
    public List<CfgReward> DrawReward(string rewardId, int aptLevel, Random random) => Parts(rewardId, rows => Draw([.. rows.Where(r => r.IsFor(aptLevel))], random));

    static IEnumerable<CfgReward> Draw(List<CfgReward> rows, Random random)
    {
        foreach (var row in rows)
            if (row.pt == "" && (row.pr == 0 || random.Next(100) < row.pr)) yield return row;
        foreach (var others in rows.Where(r => r.pt != "").GroupBy(r => r.pt))
            yield return others.Any(r => r.pr > 0) ? random.ByWeight([.. others], r => r.pr) : random.Pick([.. others]);
    }

    /// <summary>The parts of a reward and of the rewards within it.</summary>
    List<CfgReward> Parts(string rewardId, Func<IEnumerable<CfgReward>, IEnumerable<CfgReward>> choose, int depth = 0) =>
        depth > 9 ? throw new InvalidDataException($"reward {rewardId} holds itself")
        : [.. choose(rewards[rewardId]).SelectMany(r => r.rewardType == CfgReward.Within ? Parts(r.item, choose, depth + 1) : [r])];

    void PrepareRewards() => rewards = _cfgRewards.ToLookup(r => r.rewardId);
}
