using Lamplight.Rules;

namespace Lamplight.Server;

partial class Tasks
{
    /// <summary>Something was done, with or for these. All that counts deeds hears of it: tasks of every kind, wishes, whatever topic listens by <see cref="Topic.Did"/>.</summary>
    public void Count(Deed deed, int times = 1, params IEnumerable<string> about)
    {
        if (times <= 0) return;
        if (!Topics.Deeds.Contains(deed)) throw new InvalidOperationException($"no topic says that it tells of {deed}");
        string[] with = [.. about];
        foreach (var topic in Topics.Types) Player.Get(topic).Did(deed, times, with);
    }

    protected internal override void Did(Deed deed, int times, IReadOnlyCollection<string> about)
    {
        var touched = Open.Select(t => t.statFull).Append(Counters.Sowings).Distinct().Where(c => Counters.Read(c) is var (what, only) && what == deed && (only == "" || about.Contains(only))).ToList();
        foreach (var counter in touched) Mine.counts[counter] = (int)Math.Min(int.MaxValue, (long)Mine.counts.GetValueOrDefault(counter) + times);
        if (touched.Count > 0) looked = 0;
    }

    /// <summary>Tasks that ask for so much are done, also where it could be looked up and is not true.</summary>
    internal void SetCount(string counter, int value)
    {
        Mine.counts[counter] = value;
        foreach (var task in Open.Where(t => t.statFull == counter && StatusOf(t.Id) == AchiveStatus.UNREADY && value >= t.statValue).ToList()) Set(task, AchiveStatus.FINISHED);
        looked = 0;
    }

    /// <summary>What can be seen at any time is looked up, all else was counted.</summary>
    int ValueOf(string counter)
    {
        var (deed, only) = Counters.Read(counter);
        if (deed == Deed.Stories && only != "") return Get<Stories>().ReadOf(only);
        return Topics.Counters.TryGetValue(deed, out var known) ? (int)known.Run(Player, only)! : Mine.counts.GetValueOrDefault(counter);
    }
}
