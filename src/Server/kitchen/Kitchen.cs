using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Snacks are cooked out of what lies in the bag; their recipes are learned for money.</summary>
public sealed class Kitchen : Topic
{
    const string Known = "S8";
    const int Snack = 1, MostAtOnce = 999;

    CfgFood Recipe(string id)
    {
        var row = Server.Tables.GetCfgFoodByRecipe(id);
        Demand(row != null, $"there is no dish {id}");
        return row;
    }

    [Request("FOOD_UNLOCK")]
    void Learn(FOOD_UNLOCK_Data d)
    {
        var row = Recipe(d.rid);
        Demand(row.costCurMap.Count > 0 && !Get<Switches>().IsOpen(Known, row.recipeId), $"{row.recipeId} is not for sale");
        Demand(row.showUnlock == "" || row.showUnlock.Split(',') is [var type, var id] && Get<Switches>().IsOpen(type, id), $"nobody knows of {row.recipeId} yet");
        Get<Purse>().Pay(row.costCurMap);
        Get<Switches>().Unlock((Known, row.recipeId));
    }

    [Request("FOOD_MAKE")]
    void Cook(FOOD_MAKE_Data d)
    {
        Demand(d.map.Count > 0, "nothing to cook");
        foreach (var (id, portions) in d.map)
        {
            var row = Recipe(id);
            Demand(row.foodType == Snack, $"{id} is no snack");
            Demand(portions is > 0 and <= MostAtOnce, "nobody cooks so many");
            Demand(Get<Switches>().IsOpen(Known, id), $"{id} is not known");
            foreach (var (material, each) in row.needItems) Get<Bag>().Take(material, each * portions);
        }
        Get<Gifts>().Give(d.map.Select(m => Gifts.Thing(Recipe(m.Key).foodId, m.Value)), RewardReason.FOOD_MAKE);
        foreach (var (id, portions) in d.map) Get<Tasks>().Count(Deed.Dishes, portions, Recipe(id).foodId);
    }
}
