using Lamplight.Rules;

namespace Lamplight.Server;

// A counter is called by the kind of its tasks, a number for what it counts, and perhaps whom or what alone: "S4001_L004".
partial class Tasks
{
    const int NumberLength = 3;

    /// <summary>Tasks whose counters have names of their own.</summary>
    static readonly Dictionary<string, string> sameAs = new()
    {
        ["S4024"] = "S4025_L004",
        ["S4311"] = "S4301_A12",
        ["S4312"] = "S4301_A116",
        ["S4313"] = "S4301_A113",
        ["S4314"] = "S4301_A114",
        ["S4315"] = "S4301_A112",
        ["S4316"] = "S4301_A13",
        ["S4321"] = "S4303_AF4001",
        ["S4322"] = "S4303_AF3013",
        ["S4323"] = "S4303_AF5008",
        ["S5001"] = "S5518",
    };

    readonly Dictionary<string, (Deed Deed, string Only)> read = [];

    internal (Deed Deed, string Only) Read(string counter)
    {
        if (read.TryGetValue(counter, out var known)) return known;
        var parts = sameAs.GetValueOrDefault(counter, counter).Split('_', 2);
        string only = parts.ElementAtOrDefault(1) ?? "";
        // A season counts the same deed by day, by week and in all.
        return read[counter] = ((Deed)int.Parse(parts[0][^NumberLength..]), only is "PD" or "PW" or "PF" ? "" : only);
    }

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
        var touched = Open.Select(t => t.statFull).Append(Sowings).Distinct().Where(c => Read(c) is var (what, only) && what == deed && (only == "" || about.Contains(only))).ToList();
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
        var (deed, only) = Read(counter);
        if (deed == Deed.Stories && only != "") return Get<Stories>().ReadOf(only);
        return Topics.Counters.TryGetValue(deed, out var known) ? (int)known.Run(Player, only)! : Mine.counts.GetValueOrDefault(counter);
    }
}
