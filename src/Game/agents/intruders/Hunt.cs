using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>As long as the player is after somebody, a touch that misses him opens nothing else.</summary>
sealed class Hunt(AgentMischiefData who) : Node
{
    bool Runs => who is { IsHere: true, IsHunted: true } and not AgentBoarData;

    protected override void OnActivated() => App.Current.World.Only(at => !Runs || at.Parent is AgentRender { _data: AgentMischiefData }, until: this);
}
