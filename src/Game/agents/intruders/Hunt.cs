using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>As long as the player is after somebody, a touch that misses him opens nothing else.</summary>
sealed class Hunt(AgentMischiefData who) : Node
{
    protected override void OnActivated() => App.Current.World.Only(at => who is not { IsHere: true, IsHunted: true } or AgentBoarData || at.Parent is AgentRender { _data: AgentMischiefData }, until: this);
}
