using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Making things in the workshop: clothes, furniture, facilities and the materials for them.</summary>
[Tells(Deed.MadeClothes, Deed.MadeFurniture, Deed.MadeFacilities)]
public sealed class Recipes : Topic
{
    const int MostAtOnce = 999;

    static readonly Dictionary<int, Deed> deeds = new() { [1] = Deed.MadeClothes, [2] = Deed.MadeFurniture, [3] = Deed.MadeFacilities };

    CfgRecipe Recipe(string id)
    {
        var row = Server.Tables.GetCfgRecipe(id);
        Demand(row != null, $"there is no recipe {id}");
        return row;
    }

    /// <summary>A recipe that the player can use at its bench.</summary>
    CfgRecipe Known(string id)
    {
        var row = Recipe(id);
        Demand(!row.NeedsBench || Get<Switches>().IsOpen(Opens.Place, row.Bench), $"{row.Bench} is closed");
        Demand(Get<Switches>().IsOpen(row.SwitchType, row.recipeId), $"{id} is not known");
        return row;
    }

    /// <summary>Whether the player could make this thing, if he had the materials.</summary>
    internal bool Knows(string made) => Server.Tables.GetCfgRecipeByReward(made) is { } row && Get<Switches>().IsOpen(Opens.Place, row.Bench) && Get<Switches>().IsOpen(row.SwitchType, row.recipeId);

    /// <summary>What the player could learn now.</summary>
    internal List<CfgRecipe> Unknown => Server.Tables._cfgRecipes.FindAll(row => row.costCurMap.Count > 0 && Get<Switches>().IsOpen(Opens.Place, row.Bench)
        && Get<Switches>().IsShown(row.showUnlock) && !Get<Switches>().IsOpen(row.SwitchType, row.recipeId));

    [Request("RECIPE_BUY")]
    void Learn(RECIPE_BUY_Data d)
    {
        var row = Recipe(d.recipeId);
        Demand(row.costCurMap.Count > 0 && !Get<Switches>().IsOpen(row.SwitchType, row.recipeId), $"{row.recipeId} is not for sale");
        Demand(Get<Switches>().IsShown(row.showUnlock), $"nobody knows of {row.recipeId} yet");
        Get<Purse>().Pay(row.costCurMap);
        Get<Switches>().Unlock((row.SwitchType, row.recipeId));
    }

    [Request("RECIPE_MAKE")]
    void Make(RECIPE_MAKE_Data d)
    {
        var row = Known(d.recipeId);
        Demand(d.num is > 0 and <= MostAtOnce, "nobody makes so many");
        foreach (var (material, each) in row.itemMap) Use(material, each * d.num);
        Give(row, d.num);
        Send("RECIPE_MAKE_RET", new RECIPE_MAKE_RET_Data { recipeId = row.recipeId, ret = 1 });
    }

    /// <summary>One piece without materials.</summary>
    [Advert(CfgAd.Recipe)]
    void MakeForAdvert(ADVERT_REWARD_Data d, CfgAd ad) => Give(Known(d.recipeId), 1);

    void Give(CfgRecipe row, int num)
    {
        Get<Gifts>().Give([Gifts.Thing(row.rewardId, num)], RewardReason.RECIPE);
        if (deeds.TryGetValue(row.recipeType, out var deed)) Get<Tasks>().Count(deed, num, row.rewardId);
    }

    /// <summary>Takes a material; what is short is made on the way, when its own materials are there.</summary>
    void Use(string material, int count)
    {
        var bag = Get<Bag>();
        int there = Math.Min(bag[material], count);
        if (there < count && Server.Tables.GetCfgRecipeByReward(material) is { } part)
            foreach (var (own, each) in part.itemMap) bag.Take(own, each * (count - there));
        else there = count;
        bag.Take(material, there);
    }
}
