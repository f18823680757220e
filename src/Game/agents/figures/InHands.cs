using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a lodger eats is seen in his hand, in place of the bowl that everybody has. A present he holds before him.</summary>
sealed class InHands(AgentRender figure, AgentLodgerData lodger) : Node
{
    const float Wide = 0.74f, High = 0.02f;

    readonly Sprite thing = new("") { Pivot = new(0.5f, 0.5f) };

    protected override void OnCreated() => Add(thing);

    protected override void LateTick()
    {
        var present = lodger.Holds;
        var picture = present != "" ? present : figure.Eats ? ConfigManager.Instance.GetCfgProp(lodger._actionParam)?.iconRes ?? "" : "";
        if (thing.Active = picture != "") Show(picture, present != "" ? "youshouna" : "prop");
    }

    void Show(string picture, string mark)
    {
        if (thing.Picture != picture) thing.Picture = picture;
        if (thing.FullSize.X > 0) thing.Scale = new(Wide * World.Unit / thing.FullSize.X);
        thing.Position = figure.PointOf(mark) - new Vector2(0, High);
        thing.Depth = -0.01f;
    }
}
