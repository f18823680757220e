using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>As long as the player is after somebody, a touch that misses him opens nothing else.</summary>
sealed class Hunt(AgentMischiefData who) : Node
{
    static readonly Func<Node, bool> onlyIntruders = static at => at.Parent is AgentRender { _data: AgentMischiefData };

    static World World => App.Current.World;

    protected override void Tick()
    {
        bool hunted = who is { IsHere: true, IsHunted: true } and not AgentBoarData;
        if (hunted) World.Answers ??= onlyIntruders;
        else End();
    }

    protected override void OnDeactivated() => End();

    static void End() { if (World.Answers == onlyIntruders) World.Answers = null; }
}
