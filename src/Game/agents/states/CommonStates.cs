using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Nothing in particular: he stays where he is until somebody gives him something to do.</summary>
public sealed class StateCustom : StateBase
{
    protected override void EnterState()
    {
        StayHere();
        Duration = NoEnd;
    }
}

/// <summary>Carried about by the player, and then in need of a rest.</summary>
[For(State.Drag)]
public sealed class StateDrag : StateBase
{
    protected override void EnterState()
    {
        StayHere();
        Duration = NoEnd;
    }

    protected internal override void FinishState() => agent.SetState(State.Rest);
}

/// <summary>Leaves the house and stays away.</summary>
[For(State.Searching, State.Out, State.WishOut)]
public sealed class StateAgentOut : StateBase
{
    protected override void EnterState()
    {
        GoTo(EnumArea.Outside, ConfigManager.Instance.GetAreaMapData(EnumArea.Outside)?.GetAccessPosition(EnumArea.Outside) ?? default);
        Duration = NoEnd;
    }
}
