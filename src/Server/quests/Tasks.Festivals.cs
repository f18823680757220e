using Lamplight.Rules;

namespace Lamplight.Server;

// Tasks of festivals, of the first week and of adverts. Each group is called as the cycle in which it can be done.
partial class Tasks
{
    const string Festival = "7", Films = "5";

    bool IsOfFestival(CfgAchive task) => task.achvType is Festival or Films && IsRunning(task.group);
    bool IsRunning(string festival) => Get<Cycles>().EndOf(festival) > 0;

    /// <summary>What is done early in the first week is paid on its day.</summary>
    bool HasBegun(CfgAchive task) => task.achvType is not (Festival or Films) || Now >= Get<Cycles>().BeginOf(task.group) + (task.day - 1) * 24L * 60 * 60 * 1000;

    /// <summary>Each festival begins with empty counters. Some are shared by two.</summary>
    void TurnFestivals()
    {
        HashSet<string> turned = [];
        var all = Server.Tables._cfgAchives.FindAll(t => t.achvType is Festival or Films);
        foreach (var festival in all.GroupBy(t => t.group))
        {
            if (!HasTurned(festival.Key)) continue;
            turned.Add(festival.First().achvType);
            PayFor(festival);
            var shared = all.Where(t => t.group != festival.Key && IsRunning(t.group)).Select(t => t.statFull).ToHashSet();
            foreach (var task in festival)
            {
                Mine.status.Remove(task.Id);
                if (!shared.Contains(task.statFull)) Mine.counts.Remove(task.statFull);
            }
        }
        foreach (var kind in turned.Intersect(asked)) SendKind(kind);
    }
}
