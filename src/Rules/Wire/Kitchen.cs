namespace Lamplight.Rules;

/// <summary>Recipes and how many portions of each.</summary>
public sealed class FOOD_MAKE_Data { public OrderedDictionary<string, int> map = []; }
public sealed class FOOD_UNLOCK_Data { public string rid = ""; }
/// <summary>A dish for guests, and who is invited.</summary>
public class FOOD_MAKE_EAT_Data
{
    public const int MostGuests = 2;

    public string rid = "";
    public List<string> lids = [];
    /// <summary>Where they eat.</summary>
    public EnumArea area = EnumArea.ServeRoom;
}
/// <summary>Bananas that were left: for snacks at the counter, by guests on the table of the canteen.</summary>
public sealed class EAT_DROP_Data
{
    public const string Snacks = "F1", Guests = "F2";
    /// <summary>Nobody leaves more bananas there while it is so full.</summary>
    public const int Full = 5000;
    public OrderedDictionary<string, int> eat = [];
}
/// <summary>Somebody gets a dish at the counter.</summary>
public sealed class COOK_TAKING_FOOD_Data
{
    /// <summary>Below this satiety one goes there, and so many of each kind stay for the player.</summary>
    public const int Hungry = 60, Kept = 5;
    public string lodgerId = "", food = "";
}
public sealed class EAT_DROP_PICK_Data { public string et = ""; }
/// <summary>A meal that goes on.</summary>
public sealed class TREAT_Data
{
    public string recipeId = "";
    public List<string> lodgerIds = [];
    public EnumArea area = EnumArea.ServeRoom;
}
public sealed class FOOD_EAT_RET_Data { public List<string> lids = []; public string debuffId = ""; public int addFavour; }
/// <summary>All that a kitchen is about which needs time for its dishes.</summary>
public sealed class COOK_INFO_Data { public string curMaking = ""; public long curMakeStartTime; public List<string> foods = [], waitingRecipes = []; }
/// <summary>What has changed there. Places count from 1; 0 and null leave things as they are.</summary>
public sealed class COOK_UPDATE_Data { public string? curMaking; public long curMakeStartTime; public int delWaitingRecipe, takenFoodIndex; public string newWaitingRecipe = "", newFood = ""; }
