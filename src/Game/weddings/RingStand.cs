using Lamplight.Engine;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>The ring seller's table. He puts it up before him wherever he has found room.</summary>
sealed class RingStand(AgentRender seller) : Node
{
    const float Size = 0.75f;

    Sprite? table;

    protected override void LateTick()
    {
        bool sells = seller._data is { state: State.WeddingRing, Arriving: true };
        if (sells && table == null) Add(table = new Sprite("hall/stand-rings") { Scale = new(Size), Shadow = -1, Position = new(0, -0.35f), Depth = -0.3f });
        table?.Active = sells;
    }
}
