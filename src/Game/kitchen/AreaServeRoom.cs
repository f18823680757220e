using System.Numerics;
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
        this.Listen(EnumEvent.OnCookBananaChange, ShowTips);
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshFood();
        ShowTips();
    }

    /// <summary>What guests have left on the table; the restaurant in town keeps its own.</summary>
    void ShowTips() { if (this["tips"] is { } tips) tips.State = FoodCounter.PileOf(GameManager.game._serveMoney); }
    public void OnTipsClick() => FoodCounter.PickUp(this["tips"]!, GameManager.game._serveMoney, EAT_DROP_Data.Guests);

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
            var steam = Steam(x, y + 0.35f, y - 3.1f);
            plates.AddRange([plate, steam]);
            Add(plate);
            Add(steam);
        }
    }

    protected void ShowFood(bool there) { foreach (var plate in plates) plate.Active = there; }

    protected static Particles Steam(float x, float y, float depth) => new Particles(new Spray("particles/steam")
    {
        Rate = 3,
        Box = new(40, 8),
        Speed = (24, 44),
        Life = (1.4f, 2.2f),
        Direction = (-100, -80),
        Size = (0.5f, 0.9f)
    })
    { Depth = depth }.At(x, y);

    public void OnCallClick()
    {
        if (GameManager.game.Apartment.IsServeAvaliable) UIManager.ShowHint("已经在请客了哦", 3);
        else UICookServe.Show();
    }
}

/// <summary>A restaurant in town, whose tables have two chairs.</summary>
public sealed class AreaDatingHouse : AreaServeRoom
{
    const float Cup = 0.35f, Cloth = 1.25f, Candle = 1.62f, AtTable = 2;

    readonly List<Particles> cups = [];
    readonly EveningForTwo evening;

    public AreaDatingHouse() : base(EnumArea.DatingHouse)
    {
        var middle = File.fixtures.Last(thing => thing.name == "table");
        Add(evening = new EveningForTwo { Depth = middle.y }.At(middle.x, middle.y + Candle));
        foreach (var table in File.fixtures.Where(thing => thing.name == "table"))
        {
            cups.Add(Steam(table.x - Cup, table.y + Cloth, table.depth!.Value - 0.1f));
            Add(cups[^1]);
        }
    }

    protected override void OnStarted()
    {
        if (this["keeper"] is { } keeper) UIAgentBubblePool.ShowBubble(keeper, new(0, 1.9f), "两位吗？桌子刚擦好~", 4);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(PourTea, first: 0);
    }

    protected override void Tick()
    {
        base.Tick();
        ShowFood(!evening.IsChoosing);
    }

    public override void Light(float strength)
    {
        base.Light(strength);
        evening.Burn(LitTo == null ? Math.Clamp(strength / 0.3f, 0, 1) : Reached(evening.Position.X));
    }

    /// <summary>Where somebody sits, his cup steams.</summary>
    void PourTea()
    {
        foreach (var cup in cups) cup.Active = People.All.Any(guest => guest._data.OffsetY > 0 && Vector2.Distance(guest.Position, cup.Position) < AtTable);
    }
}
