using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where lodgers eat what the player has invited them to.</summary>
public sealed class AreaServeRoom() : AreaScene(EnumArea.ServeRoom)
{
    const float Plate = 0.45f;
    readonly List<Sprite> plates = [];

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnTreatEat, RefreshFood);
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshFood();
    }

    void RefreshFood()
    {
        foreach (var plate in plates) plate.Destroy();
        plates.Clear();
        var house = GameManager.game.Apartment;
        if (ConfigManager.Instance.GetCfgFoodByRecipe(house._recipeServeId) is not { } dish) return;
        foreach (var seat in File.seats.Take(house._lodgerServeId.Count))
        {
            if (seat.plate is not [var x, var y]) continue;
            var plate = new Sprite { Picture = ConfigManager.Instance.GetCfgProp(dish.foodId)!.iconRes, Scale = new(Plate), Depth = y - 3 }.At(x, y);
            plates.Add(plate);
            Add(plate);
        }
    }

    public void OnCallClick()
    {
        if (GameManager.game.Apartment.IsServeAvaliable) UIManager.ShowHint("已经在请客了哦", 3);
        else UIManager.Show(UIType.CookServe, CanvasLayer.Top);
    }
}
