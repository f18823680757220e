using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// Whoever eats in this house has a state of his own for it. Code patches may let others eat, or wait for their meal.

/// <summary>Sits down to a meal right where he is, or waits for it.</summary>
[For(State.Eating, State.WaitEating)]
public sealed class StateAgentFeed : StateBase
{
    bool eats, told;

    protected override void EnterState()
    {
        eats = agent.state == State.Eating;
        StayHere();
        Duration = eats ? 20 : 10;
        if (agent._actionPoint is { } point) (agent._flip, agent.OffsetX, agent.OffsetY) = (point.data._dir, point.data._offsetX, point.data._offsetY);
    }

    protected internal override void ExitState()
    {
        if (eats && agent._actionPoint != null) Tell();
        base.ExitState();
    }

    protected internal override void FinishState()
    {
        Tell();
        agent.SetState(State.Normal);
    }

    void Tell()
    {
        if (told || !agent.IsOwn) return;
        told = true;
        int[] steps = eats ? [FSM_CLIENT_ACT_EVS_Data.EatDone, FSM_CLIENT_ACT_EVS_Data.End] : [FSM_CLIENT_ACT_EVS_Data.End];
        GameManager.network.FsmClientActEvs(agent.template, steps);
    }
}
