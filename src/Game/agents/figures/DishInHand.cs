using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a lodger eats is seen in his hand, in place of the bowl that everybody has.</summary>
sealed class DishInHand(AgentRender figure, AgentLodgerData lodger) : Node
{
    const float Wide = 0.74f, High = 0.02f;

    readonly Sprite dish = new("") { Pivot = new(0.5f, 0.5f) };

    protected override void OnCreated() => Add(dish);

    protected override void LateTick()
    {
        var food = figure.Eats ? ConfigManager.Instance.GetCfgProp(lodger._actionParam)?.iconRes ?? "" : "";
        if (dish.Active = food != "") Show(food);
    }

    void Show(string food)
    {
        if (dish.Picture != food) dish.Picture = food;
        if (dish.FullSize.X > 0) dish.Scale = new(Wide * World.Unit / dish.FullSize.X);
        dish.Position = figure.PointOf("prop") - new Vector2(0, High);
        dish.Depth = -0.01f;
    }
}
