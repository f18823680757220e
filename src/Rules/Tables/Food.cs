namespace Lamplight.Rules;

/// <summary>A dish.</summary>
public sealed class CfgFood : ConfigData
{
    public string recipeId = "", foodId = "", name = "";
    /// <summary>Cooked from the cook book, or for a shared meal.</summary>
    public const int Snack = 1, ForGuests = 2;

    public int foodType;
    public int unlock, index;
    /// <summary>The price of learning it.</summary>
    public OrderedDictionary<string, int> costCurMap = [];
    /// <summary>Kind and id of a switch; before it is open nobody sees the recipe.</summary>
    public string showUnlock = "";
    public OrderedDictionary<string, int> needIngredItem = [];
    /// <summary>Ingredients of what a lodger teaches, one by one.</summary>
    public List<string> needIngredIds = [];

    public OrderedDictionary<string, int> needItems => needIngredIds.Count == 0 ? needIngredItem : new(needIngredIds.CountBy(i => i));
}

/// <summary>What a dish does to those who eat it.</summary>
public sealed class CfgFoodDetail : ConfigData
{
    public string id = "", debuff = "", sellCur = "";
    /// <summary>How it is eaten, by the type of the pose; empty for what is eaten with chopsticks.</summary>
    public string anim = "";
    public int eatTime, addSatiety, addFavour;
    public int[] sellNum = [];
}

partial class ConfigManager
{
    [Table("client/cfgFood")] public List<CfgFood> _cfgFoods = [];
    [Table("client/cfgFoodDetail")] public List<CfgFoodDetail> _cfgFoodDetails = [];

    public CfgFood? GetCfgFood(string food) => _cfgFoods.Find(f => f.foodId == food);
    public CfgFood? GetCfgFoodByRecipe(string recipe) => _cfgFoods.Find(f => f.recipeId == recipe);
    public CfgFoodDetail? GetCfgFoodDetail(string food) => _cfgFoodDetails.Find(f => f.id == food);
}
