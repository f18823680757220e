using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The thief's rope flies to the player's purse, holds on until it is known what he gets, and comes back with it.</summary>
sealed class Lasso : Node
{
    const float Flies = 0.2f, Shakes = 0.5f;
    const string Hand = "shengzi";

    readonly AgentRender thief;
    readonly Node hand = new(), loop = new();
    /// <summary>It has pulled long enough; it is known whether it has caught something.</summary>
    bool pulled, known, caught;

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
        Call(() => { pulled = true; Return(); }, Flies + Shakes);
    }

    /// <summary>The first word counts.</summary>
    public void Bring(bool bananas)
    {
        if (known || !Exists) return;
        (known, caught) = (true, bananas);
        Return();
    }

    protected override void LateTick() => hand.Position = thief.PointOf(Hand);

    void Return()
    {
        if (!pulled || !known) return;
        // Beaten meanwhile, he gets nothing.
        if (caught && thief._data is AgentMischiefData { IsHere: true, Alive: true }) UIManager.ShowMoneyEffectWorld(false, thief.WorldPosition + Vector2.UnitY, count: 3);
        loop.MoveTo(hand.Position, Flies, Ease.InQuad).Then(Destroy);
    }
}
