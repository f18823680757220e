using Lamplight.Rules;

namespace Lamplight.Game;

// A server may let dishes take their time. Then it tells what is in the pot, what waits for it and what is done.
partial class ApartmentData
{
    long _makingStartTime;

    public string MakingFood { get; private set; } = "";
    /// <summary>The next one first.</summary>
    public List<string> WaitingRecipes { get; private set; } = [];
    public List<string> Foods { get; private set; } = [];

    public void ManageFood(COOK_INFO_Data told) =>
        (MakingFood, _makingStartTime, Foods, WaitingRecipes) = (told.curMaking, told.curMakeStartTime, told.foods, told.waitingRecipes);

    public void UpdateFood(COOK_UPDATE_Data told)
    {
        Take(WaitingRecipes, told.delWaitingRecipe);
        Take(Foods, told.takenFoodIndex);
        MakingFood = told.curMaking ?? MakingFood;
        if (told.curMakeStartTime > 0) _makingStartTime = told.curMakeStartTime;
        if (told.newWaitingRecipe != "") WaitingRecipes.Add(told.newWaitingRecipe);
        if (told.newFood != "") Foods.Add(told.newFood);
    }

    static void Take(List<string> from, int place) { if (place > 0 && place <= from.Count) from.RemoveAt(place - 1); }
}

public sealed class COOK_INFO_Handler : HouseHandler<COOK_INFO_Data> { protected override void Handle(COOK_INFO_Data d) => House.ManageFood(d); }
public sealed class COOK_UPDATE_Handler : HouseHandler<COOK_UPDATE_Data> { protected override void Handle(COOK_UPDATE_Data d) => House.UpdateFood(d); }
