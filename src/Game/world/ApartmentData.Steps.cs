using Lamplight.Rules;

namespace Lamplight.Game;

// The house in the course of time.
partial class ApartmentData
{
    /// <summary>Seconds until the server hears again that the house lives: nobody comes uninvited while nobody can see it.</summary>
    int silent;

    /// <summary>Moves the house on, normally by a second: everybody has his turn, the last who came first.</summary>
    /// <param name="passed">How many days, minutes and seconds have begun meanwhile.</param>
    public void Continue(TimeData passed)
    {
        if (game == GameManager.selfGame && (silent -= passed.Second) < 0)
        {
            silent = NPC_ACTION_BEGIN_Data.Every;
            GameManager.network.NpcActionBegin("", [], []);
        }
        if (passed.Day > 0)
            foreach (var lodger in _lodgers.Values) lodger._giveFoodCount = 0;
        bool bedtime = passed.Minute > 0 && game._switchData.IsTargetSwitchUnlocked(Opens.Feature, "M0022");
        game.Each(agent =>
        {
            if (bedtime && agent is AgentLodgerData lodger) lodger.ProceedSleep();
            agent.Proceed(passed);
            agent.ProceedState(passed);
        });
        ProceedAppointments(passed);
        ProceedCompany(passed);
        if (passed.Second == 0) return;
        ProceedVisitors();
        ProceedOuting();
        ProceedWedding();
    }
}
