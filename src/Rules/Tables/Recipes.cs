namespace Lamplight.Rules;

/// <summary>How a piece of clothing (1), furniture (2), a facility (3) or a material (4) is made.</summary>
public sealed class CfgRecipe : ConfigData
{
    public string recipeId = "", rewardId = "", theme = "";
    public int recipeType, quality;
    public OrderedDictionary<string, int> itemMap = [];
    /// <summary>The price of learning it.</summary>
    public OrderedDictionary<string, int> costCurMap = [];
    /// <summary>Other colours of the same piece.</summary>
    public List<string> items = [];
    /// <summary>1 when the materials are made from others in turn.</summary>
    public int recursive;
    /// <summary>Kind and id of a switch; before it is open nobody sees the recipe.</summary>
    public string showUnlock = "";

    public int costValue => costCurMap.Values.LastOrDefault();
    /// <summary>The kind of switch that is open for who knows it: clothes, furniture, and all else.</summary>
    public string SwitchType => recipeType switch { 1 => Opens.ClothesRecipe, 2 => Opens.FurnitureRecipe, _ => Opens.FacilityRecipe };
    /// <summary>Materials, as for a clerk's star, are put together anywhere.</summary>
    public bool NeedsBench => recipeType != 4;
    /// <summary>The part of the workshop where it is made.</summary>
    public string Bench => recipeType switch { 1 => Opens.ClothesBench, 2 => Opens.FurnitureBench, _ => Opens.FacilityBench };

    /// <summary>Whether somebody with these items can make it. What is short may be made too, but its materials must be there.</summary>
    /// <param name="owned">How many of an item there are.</param>
    public bool IsAvaliable(Func<string, int> owned)
    {
        var used = new Dictionary<string, int>();
        int Take(string item, int num)
        {
            int taken = Math.Min(num, owned(item) - used.GetValueOrDefault(item));
            used[item] = used.GetValueOrDefault(item) + taken;
            return taken;
        }
        foreach (var (item, num) in itemMap)
        {
            int missing = num - Take(item, num);
            if (missing == 0) continue;
            if (ConfigManager.Instance.GetCfgRecipeByReward(item) is not { } part) return false;
            foreach (var (material, each) in part.itemMap)
                if (Take(material, missing * each) < missing * each) return false;
        }
        return true;
    }

    /// <summary>Materials for making it some times: its own first, then those of what is made for it.</summary>
    public List<OrderedDictionary<string, int>> GetRecursiveMat(int num)
    {
        List<OrderedDictionary<string, int>> steps = [new(itemMap.Select(m => KeyValuePair.Create(m.Key, m.Value * num)))];
        if (recursive == 1)
            foreach (var (item, each) in itemMap)
                if (ConfigManager.Instance.GetCfgRecipeByReward(item) is { } part) steps.AddRange(part.GetRecursiveMat(num * each));
        return steps;
    }
}

partial class ConfigManager
{
    [Table("client/cfgRecipes")] public List<CfgRecipe> _cfgRecipes = [];

    public CfgRecipe? GetCfgRecipe(string id) => _cfgRecipes.Find(r => r.recipeId == id);
    /// <summary>The recipe that makes an item.</summary>
    public CfgRecipe? GetCfgRecipeByReward(string item) => _cfgRecipes.Find(r => r.rewardId == item);
}
