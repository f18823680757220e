using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// How the house lives while somebody looks at it.
partial class GameData
{
    readonly HashSet<(object who, object step)> failing = [];

    /// <summary>All who take steps, in the order in which they came.</summary>
    public readonly List<AgentData> _agents = [];

    /// <summary>One step of everybody, the last one first: who steps may leave.</summary>
    public void ContinueState() => Each(static agent => agent.ProceedAction(1));

    internal void Each(Action<AgentData> step)
    {
        for (int i = _agents.Count - 1; i >= 0; i--)
            if (i < _agents.Count) Keep(_agents[i], step);
    }

    /// <summary>Moves the house on by some seconds, normally one.</summary>
    public void Continue(int seconds)
    {
        var changed = _time.TimeChanged(seconds);
        // The first lessons take place in one long morning.
        if (IsTutorialDone(EnumTutorial.Rest))
        {
            bool night = _time.IsNight;
            _time.AddSecond(seconds);
            if (_time.IsNight != night)
            {
                GameManager.network.GetGameTime();
                EventController.Invoke(EnumEvent.OnDayNightChange);
                UIDayNightChange.Begins();
            }
        }
        if (changed.Day > 0) EventController.Invoke(EnumEvent.OnDateChange);
        Keep(Apartment, house => house.Continue(changed));
        ContinueSmallGames();
    }

    /// <summary>Runs a step of a part of the house. Who fails disturbs nobody else, and is logged once until he is well again.</summary>
    void Keep<T>(T who, Action<T> step) where T : class
    {
        try
        {
            step(who);
            if (failing.Count > 0) failing.Remove((who, step.Method));
        }
        catch (Exception e)
        {
            if (failing.Add((who, step.Method))) Log.Error(e);
        }
    }
}
