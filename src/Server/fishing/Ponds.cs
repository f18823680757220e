using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Ponds and the fish in them. Who catches one tells so; it must have been there, and have had the time to bite.</summary>
[Tells(Deed.Fish)]
public sealed class Ponds : Topic
{
    /// <summary>Fish by depth.</summary>
    static readonly int[] stock = [4, 3, 1];
    /// <summary>Milliseconds from one end of a line to the next: nobody casts, waits and pulls in less.</summary>
    const long Quickest = 2500;

    /// <summary>So long after midnight a fish of the old day may still come out of the water, in milliseconds.</summary>
    const long OnTheLine = 120_000;

    /// <summary>The ponds of this day and of the one before.</summary>
    public sealed class Today { public List<FishAreaData> ponds = [], before = []; public long end, last; }
    public sealed class Caught { public List<string> kinds = []; }

    [Counts(Deed.FishKinds)]
    int Kinds(string only) => State<Caught>("fishes").kinds.Count;

    Today Day
    {
        get
        {
            var day = State<Today>("ponds");
            if (Get<Cycles>().HasTurned(Cycles.Day, ref day.end)) (day.before, day.ponds) = (day.ponds, []);
            return day;
        }
    }

    FishAreaData Pond(string id)
    {
        var row = Server.Tables.GetCfgFishArea(id);
        Demand(row != null && Get<Switches>().IsOpen(Opens.Feature, Opens.Fishing) && IsOpen(row), $"{id} is not open");
        var all = Day.ponds;
        if (all.Find(p => p.aid == id) is { } known) return known;
        var pond = new FishAreaData { aid = id, free = row.free, refreshRemain = row.refreshMax, ems = Get<Cycles>().EndOf(Cycles.Day) };
        Fill(pond, row);
        all.Add(pond);
        return pond;
    }

    bool IsOpen(CfgFishArea row) => row.unlockCurMap.Count == 0 || Get<Switches>().IsOpen(Opens.Pond, row.id);

    /// <summary>Whether the player can catch this fish somewhere.</summary>
    internal bool Lives(string fish) => Get<Switches>().IsOpen(Opens.Feature, Opens.Fishing)
        && Server.Tables._cfgFishAreas.Exists(row => IsOpen(row) && row.fishes.Exists(depth => Server.Tables.GetReward(depth).items.Exists(i => i.itemType == fish)));

    void Fill(FishAreaData pond, CfgFishArea row)
    {
        for (int depth = 0; depth < row.fishes.Count; depth++)
        {
            pond.Depths[depth].Clear();
            for (int i = 0; i < stock[depth]; i++)
                foreach (var fish in Get<Gifts>().Draw(row.fishes[depth])) pond.Depths[depth][fish.item] = pond.Depths[depth].GetValueOrDefault(fish.item) + 1;
        }
    }

    void Tell(params IEnumerable<FishAreaData> ponds) => Send("FISH_AREA_LIST", new FISH_AREA_LIST_Data { all = [.. ponds] });

    [Request("FISH_GET_AREA_LIST", Again = true)]
    void SendList(FISH_GET_AREA_LIST_Data d) => Tell(d.aids.Distinct()
        .Where(id => Server.Tables.GetCfgFishArea(id) is { } row && Get<Switches>().IsOpen(Opens.Feature, Opens.Fishing) && IsOpen(row)).Select(Pond));

    [Request("FISH_AREA_UNLOCK")]
    void Unlock(FISH_AREA_Data d)
    {
        var row = Server.Tables.GetCfgFishArea(d.aid);
        Demand(row != null && !IsOpen(row), $"{d.aid} is open");
        Demand(Get<Switches>().IsShown(row.unlockId), $"nobody has found {d.aid}");
        Get<Purse>().Pay(row.unlockCurMap);
        Get<Switches>().Unlock((Opens.Pond, d.aid));
    }

    [Request("FISH_REFRESH")]
    void Refresh(FISH_AREA_Data d)
    {
        var (pond, row) = (Pond(d.aid), Server.Tables.GetCfgFishArea(d.aid)!);
        if (pond.free > 0) pond.free--;
        else
        {
            Demand(pond.refreshRemain > 0, "no more fish today");
            Get<Purse>().Pay(row.refreshCostMapList[^pond.refreshRemain]);
            pond.refreshRemain--;
        }
        Fill(pond, row);
        Tell(pond);
    }

    /// <summary>Another filling, for who has watched a film.</summary>
    [Advert(CfgAd.Pond)]
    void RefreshForAdvert(ADVERT_REWARD_Data d, CfgAd ad)
    {
        var pond = Pond(d.aid);
        Fill(pond, Server.Tables.GetCfgFishArea(d.aid)!);
        Tell(pond);
    }

    [Request("FISH_RESULT")]
    void Land(FISH_RESULT_Data d)
    {
        var pond = Pond(d.aid);
        var bait = Server.Tables.GetCfgFishItem(d.bait);
        Demand(bait != null && Now - Day.last >= Quickest, "nothing bites so soon");
        Get<Bag>().Take(d.bait, 1);
        Day.last = Now;
        if (d.hier == 0) return;
        var fish = Server.Tables.GetCfgFish(d.fish);
        Demand(fish != null && bait.IsAvaliable(fish.level) && d.hier is >= 1 and <= 3, $"nobody catches {d.fish}");
        var old = Now - Get<Cycles>().BeginOf(Cycles.Day) < OnTheLine ? Day.before.Find(p => p.aid == d.aid) : null;
        var water = new[] { old, pond }.Select(p => p?.Depths[d.hier - 1]).FirstOrDefault(w => w?.ContainsKey(d.fish) == true);
        Demand(water != null, $"there is no {d.fish}");
        if (--water[d.fish] == 0) water.Remove(d.fish);
        var kinds = State<Caught>("fishes").kinds;
        if (!kinds.Contains(d.fish)) kinds.Add(d.fish);
        Get<Gifts>().Give([Gifts.Thing(d.fish, 1)], RewardReason.FISH);
        Get<Tasks>().Count(Deed.Fish, 1, d.fish);
        Tell(pond);
    }
}
