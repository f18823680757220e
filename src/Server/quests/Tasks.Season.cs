using Lamplight.Rules;

namespace Lamplight.Server;

// Tasks of the season. They begin again by day, by week or with the season.
partial class Tasks
{
    const string Season = "1";

    bool IsOfSeason(CfgAchive task) => task.achvType == Season && task.group == Get<Seasons>().Id;

    /// <summary>What was done in a season counts for that one, also when nobody has collected it.</summary>
    internal void EndSeason()
    {
        Look();
        PayFor(Open.Where(t => t.achvType == Season));
    }

    void PayFor(IEnumerable<CfgAchive> tasks)
    {
        var unpaid = tasks.Where(t => StatusOf(t.Id) == AchiveStatus.FINISHED).ToList().SelectMany(Pay).ToList();
        if (unpaid.Count > 0) Get<Gifts>().Give(unpaid, RewardReason.NOT_POPUP);
    }

    bool HasTurned(string cycle)
    {
        long end = Mine.rounds.GetValueOrDefault(cycle);
        bool turned = Get<Cycles>().HasTurned(cycle, ref end);
        Mine.rounds[cycle] = end;
        return turned;
    }

    void TurnSeason()
    {
        bool turned = false;
        foreach (var round in Open.Where(t => t.achvType == Season).GroupBy(t => t.cycleId).ToList())
        {
            if (!HasTurned(round.Key)) continue;
            turned = true;
            // What was done but not collected is paid now.
            PayFor(round);
            foreach (var task in round)
            {
                Mine.status.Remove(task.Id);
                Mine.counts.Remove(task.statFull);
            }
        }
        if (turned && asked.Contains(Season)) SendKind(Season);
    }
}
