using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The thief's rope flies to the player's purse and comes back with bananas.</summary>
sealed class Lasso : Node
{
    const float Flies = 0.2f, Shakes = 0.5f;
    const string Hand = "shengzi";

    readonly AgentRender thief;
    readonly Node hand = new(), loop = new();

    public Lasso(AgentRender thief)
    {
        this.thief = thief;
        Name = "lasso";
        Add(hand);
        Add(loop);
        Add(new Line(hand, loop) { Thickness = 6, Sag = 12, Order = 1, Colour = new(176, 128, 84) });
    }

    protected override void OnStarted()
    {
        hand.Position = loop.Position = thief.PointOf(Hand);
        loop.WorldMoveTo(UIManager.GetUIMoneyWorldPosition(), Flies, Ease.OutQuad).Then(() => EventController.Invoke(EnumEvent.ThiefEffect));
        Call(Return, Flies + Shakes);
    }

    protected override void LateTick() => hand.Position = thief.PointOf(Hand);

    void Return()
    {
        // Beaten meanwhile, he gets nothing.
        if (thief._data is AgentMischiefData { IsHere: true, Alive: true }) UIManager.ShowMoneyEffectWorld(false, thief.WorldPosition + Vector2.UnitY, count: 3);
        loop.MoveTo(hand.Position, Flies, Ease.InQuad).Then(Destroy);
    }
}
