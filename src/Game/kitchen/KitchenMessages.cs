using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    /// <summary>Cooks so many portions of each recipe.</summary>
    public void FoodMake(OrderedDictionary<string, int> map, Action? done = null) => Request("FOOD_MAKE", new FOOD_MAKE_Data { map = map }, done);
    public void FoodUnlock(string recipe, Action? done = null) => Request("FOOD_UNLOCK", new FOOD_UNLOCK_Data { rid = recipe }, done);
}
