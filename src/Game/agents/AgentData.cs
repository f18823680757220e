namespace Lamplight.Game;

/// <summary>Somebody who lives in the house or comes there.</summary>
public abstract partial class AgentData
{
    /// <summary>One step of what he is doing; there are three in a second.</summary>
    public abstract void ProceedAction(int ticks);
}
