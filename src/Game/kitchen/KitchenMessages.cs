using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    /// <summary>Cooks so many portions of each recipe.</summary>
    public void FoodMake(OrderedDictionary<string, int> map, Action? done = null, Action? ended = null) => Request("FOOD_MAKE", new FOOD_MAKE_Data { map = map }, done, ended);
    public void FoodUnlock(string recipe, Action? done = null) => Request("FOOD_UNLOCK", new FOOD_UNLOCK_Data { rid = recipe }, done);
    /// <summary>Hands a dish to somebody who stands in line.</summary>
    public void CookEat(string lodger, string food) => Request("COOK_EAT", new COOK_TAKING_FOOD_Data { lodgerId = lodger, food = food });
    public void EatDropPick(string kind, Action? done = null) => Request("EAT_DROP_PICK", new EAT_DROP_PICK_Data { et = kind }, done);
    /// <summary>Cooks a dish for guests.</summary>
    public void FoodMakeEat(string recipe, List<string> guests, EnumArea area, Action? done = null, Action? ended = null) =>
        Request("FOOD_MAKE_EAT", new FOOD_MAKE_EAT_Data { rid = recipe, lids = guests, area = area }, done, ended);
}

/// <summary>After a login: somebody is still eating.</summary>
public sealed class TREAT_INFO_Handler : NetworkHandler<TREAT_Data>
{
    protected override void Handle(TREAT_Data d) => GameManager.selfGame.Apartment.Seat(d.recipeId, d.lodgerIds, d.area);
}

public sealed class FOOD_EAT_RET_Handler : NetworkHandler<FOOD_EAT_RET_Data>
{
    protected override void Handle(FOOD_EAT_RET_Data d)
    {
        GameManager.selfGame.Apartment.FinishTreat(d.lids);
        UIManager.ShowHint("请客成功，住客们很享受这次聚餐", 3);
    }
}
