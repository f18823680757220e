using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player has picked for a clerk to eat, and how far it would bring him.</summary>
public sealed class Meal
{
    readonly AgentClerkData clerk;
    readonly int[] picked;

    /// <param name="before">What was picked before the bag has changed.</param>
    public Meal(AgentClerkData clerk, Meal? before = null)
    {
        this.clerk = clerk;
        Food = [.. GameManager.game._bag.GetTypeProps(PropType.Fragment).Where(p => Row(p) is { notTrain: 0 }).OrderBy(p => p.itemType, StringComparer.Ordinal)];
        picked = new int[Food.Count];
        if (before != null)
            for (int i = 0; i < picked.Length; i++) picked[i] = Math.Min(Food[i].itemNum, before.Picked.GetValueOrDefault(Food[i].itemType));
        // One of the first drink.
        else if (Food is [var first, ..] && Row(first)!.IsProp) picked[0] = 1;
    }

    static ConfigManager Tables => ConfigManager.Instance;
    static CfgClerkFrag? Row(PropData food) => Tables.GetCfgClerkFrag(food.itemType);
    static int Total(int level) => Tables.GetCfgClerkLevel(level)?.expTotal ?? int.MaxValue;

    /// <summary>All that clerks eat and the player has.</summary>
    public IReadOnlyList<PropData> Food { get; }
    public int this[int food] => picked[food];
    public OrderedDictionary<string, int> Picked => new(Food.Select((f, i) => KeyValuePair.Create(f.itemType, picked[i])).Where(f => f.Value > 0));

    public int Exp => Food.Select((f, i) => Row(f)!.clerkImproveExp * picked[i]).Sum();
    /// <summary>The level that he reaches with it.</summary>
    public int Level => Math.Max(clerk._level, Tables.GetClerkLevel(clerk._exp + Exp, clerk._starLv));
    /// <summary>More would wait for his next star.</summary>
    public bool IsEnough => Level >= clerk.MaxLevel;

    /// <summary>One more of a food; false when he has enough or the player has no more.</summary>
    public bool Add(int food)
    {
        if (picked[food] >= Food[food].itemNum || IsEnough) return false;
        picked[food]++;
        return true;
    }

    public void Clear(int food) => picked[food] = 0;

    // ---- so many levels at once ---------------------------------------------------------------------

    /// <summary>Levels for which there are drinks. Fluff is left for the player to give away himself.</summary>
    public int MostLevels
    {
        get
        {
            long exp = clerk._exp + Food.Select(f => (Row: Row(f)!, f.itemNum)).Where(f => f.Row.IsProp).Sum(f => (long)f.Row.clerkImproveExp * f.itemNum);
            return Math.Max(0, Tables.GetClerkLevel((int)Math.Min(exp, int.MaxValue), clerk._starLv) - clerk._level);
        }
    }

    /// <summary>Picks drinks for so many levels, and no drink too many.</summary>
    public void Plan(int levels)
    {
        Array.Clear(picked);
        if (levels == 0) return;
        int need = Total(clerk._level + levels) - clerk._exp;
        for (int i = 0; i < Food.Count && need > 0; i++)
        {
            if (Row(Food[i]) is not { IsProp: true } drink) continue;
            picked[i] = Math.Min(Food[i].itemNum, (need + drink.clerkImproveExp - 1) / drink.clerkImproveExp);
            need -= picked[i] * drink.clerkImproveExp;
        }
    }
}
