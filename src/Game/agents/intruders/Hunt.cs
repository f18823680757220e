using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>As long as the player is after somebody, a touch that misses him opens nothing else.</summary>
sealed class Hunt(AgentMischiefData who) : Node
{
    // Nobody misses whom he does not see.
    bool Runs => who is { IsHere: true, IsHunted: true } and not AgentBoarData && Parent is AgentRender { IsInSight: true };

    protected override void OnActivated()
    {
        App.Current.World.Only(at => !Runs || at.Parent is AgentRender { _data: AgentMischiefData }, until: this);
        // Whoever is led to something else wants to touch that.
        this.Listen<string>(EnumEvent.OnTutorialQuestHint, at => { if (at != "") who.LetBe(); });
    }
}
