using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where lodgers eat what the player has invited them to.</summary>
public class AreaServeRoom(EnumArea area) : AreaScene(area)
{
    public AreaServeRoom() : this(EnumArea.ServeRoom) { }

    const float Plate = 0.45f;
    readonly List<Node> plates = [];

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
        // The cook looks on while they eat.
        if (this["cook"] is { Look: Figure { Player: { } player } } cook) player.Play(0, house.IsServeAvaliable ? "zhengchang/zhanzi" : cook.Thing.animation);
        if (house._serveArea != Area || ConfigManager.Instance.GetCfgFoodByRecipe(house._recipeServeId) is not { } dish) return;
        foreach (var seat in File.seats.Take(house._lodgerServeId.Count))
        {
            if (seat.plate is not [var x, var y]) continue;
            var plate = new Sprite { Picture = ConfigManager.Instance.GetCfgProp(dish.foodId)!.iconRes, Scale = new(Plate), Depth = y - 3 }.At(x, y);
            var steam = new Particles(new Spray("particles/steam")
            {
                Rate = 3,
                Box = new(40, 8),
                Speed = (24, 44),
                Life = (1.4f, 2.2f),
                Direction = (-100, -80),
                Size = (0.5f, 0.9f)
            })
            { Depth = y - 3.1f }.At(x, y + 0.35f);
            plates.AddRange([plate, steam]);
            Add(plate);
            Add(steam);
        }
    }

    public void OnCallClick()
    {
        if (GameManager.game.Apartment.IsServeAvaliable) UIManager.ShowHint("已经在请客了哦", 3);
        else UICookServe.Show();
    }
}

/// <summary>A restaurant in town, whose tables have two chairs.</summary>
public sealed class AreaDatingHouse() : AreaServeRoom(EnumArea.DatingHouse);
