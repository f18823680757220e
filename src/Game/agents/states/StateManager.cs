using System.Reflection;
using Lamplight.Engine;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>The states that a class plays.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ForAttribute(params State[] states) : Attribute { public State[] States => states; }

/// <summary>Leads somebody from one state into the next. Any of them may begin another one at any moment.</summary>
public sealed class StateManager(AgentData agent)
{
    /// <summary>Found once among the types of the game.</summary>
    static readonly Dictionary<State, Type> players = typeof(StateBase).Assembly.GetTypes()
        .SelectMany(type => type.GetCustomAttribute<ForAttribute>()?.States.Select(state => (state, type)) ?? []).ToDictionary();

    public StateBase? Current { get; private set; }
    /// <summary>He waits on his way because the player deals with him.</summary>
    public bool movePause => App.Current.Clock.Now < waits;
    double waits;
    const float Moment = 0.4f;

    static StateBase Play(State state) => players.TryGetValue(state, out var type) ? (StateBase)Activator.CreateInstance(type)! : new StateCustom();

    internal void ChangeState(bool final)
    {
        Release();
        var next = Current = Play(agent.state);
        // Who has been stopped to talk is not done with it because he thinks of something else to do.
        if (agent.state is not (State.Normal or State.Food)) waits = 0;
        next.Begin(agent);
        if (Current != next) return;
        agent.SetOut();
        if (!final) return;
        agent.Jump();
        if (agent.state is not (State.NewCome or State.Build or State.Sleep or State.SickBed)) FinishState();
    }

    /// <summary>Goes on with what somebody else was about.</summary>
    internal void TakeUp(AgentData was)
    {
        var other = was._stateMachine;
        (Current, other.Current, waits) = (other.Current, null, other.waits);
        Current?.GoOn(agent, was);
    }

    /// <summary>He drops whatever he is about.</summary>
    internal void Release()
    {
        var before = Current;
        Current = null;
        before?.ExitState();
    }

    public void UpdateState(int ticks) => Current?.UpdateState(ticks);
    public void FinishState() => Current?.FinishState();
    /// <summary>Looks for the way anew: he wants to go somewhere else, or something stands in it now.</summary>
    public void RefreshPath() => agent.SetOut();

    /// <summary>Stops him for a moment, unless he is there already. What deals with him says it in every frame, so that nobody waits for a panel that is gone.</summary>
    public void MovePause(double seconds = Moment) { if (!agent.Arriving) waits = App.Current.Clock.Now + seconds; }
}
