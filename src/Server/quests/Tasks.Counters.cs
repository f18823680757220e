using Lamplight.Rules;

namespace Lamplight.Server;

// A counter is called by the kind of its tasks, a number for what it counts, and perhaps whom or what alone: "S4001_L004".
partial class Tasks
{
    const int NumberLength = 3;

    /// <summary>Guided tasks whose counters have names of their own.</summary>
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

    /// <summary>Something was done, with or for these.</summary>
    public void Count(Deed deed, int times = 1, params IEnumerable<string> about)
    {
        if (times <= 0) return;
        Get<Wishes>().Count(deed, times, about);
        var touched = Open.Select(t => t.statFull).Distinct().Where(c => Read(c) is var (what, only) && what == deed && (only == "" || about.Contains(only))).ToList();
        foreach (var counter in touched) Mine.counts[counter] = (int)Math.Min(int.MaxValue, (long)Mine.counts.GetValueOrDefault(counter) + times);
        if (touched.Count > 0) looked = 0;
    }

    int ValueOf(string counter)
    {
        var (deed, only) = Read(counter);
        return deed switch
        {
            Deed.Lodgers => only == "" ? Get<Lodgers>().Count : Get<Lodgers>().Find(only) != null ? 1 : 0,
            Deed.Rooms => Get<Rooms>().Count,
            Deed.Lofts => Get<Rooms>().Each.Count(r => r.lv > 1),
            Deed.HappyLodgers => Get<Lodgers>().Happy,
            Deed.ClerkKinds => Get<Clerks>().Kinds,
            Deed.ClerkLevel => Get<Clerks>().BestLevel,
            Deed.Dishes => Get<Switches>().Count("S8"),
            Deed.Facilities => Get<Building>().All.Count(f => only == "" || f.Facility.cid == only),
            Deed.Suits => Server.Tables._cfgFurnitureSuits.Keys.Count(IsComplete),
            Deed.HouseLevel => Get<Level>().Reached,
            // A place that was open before somebody asked for it counts too.
            Deed.Places when only != "" => Get<Switches>().IsOpen(only) ? 1 : 0,
            _ => Mine.counts.GetValueOrDefault(counter),
        };
    }

    bool IsComplete(string suit) => Server.Tables.GetCfgFurnitureBySuit(suit).TrueForAll(f => Get<Bag>()[f.Id] > 0 || Get<Rooms>().Each.Any(r => r.furs.ContainsValue(f.Id)));
}
