using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// What the facilities earn. Those that everybody passes bring something every ten minutes, those that lodgers use pay by the use;
/// both have a limit that grows with the level of the house. While nobody picks it up it lies there, or the collector takes it.
/// </summary>
public sealed class Income : Topic
{
    const int Round = 10 * 60 * 1000, MostRounds = 6, ForUse = 4;
    /// <summary>Nobody enjoys a thing in less time.</summary>
    const int ShortestUse = 3000;

    public sealed class Book
    {
        /// <summary>The round up to which has been paid, and the day of <see cref="used"/>: what uses have brought.</summary>
        public long round = -1, day;
        public int used;
    }

    Book Paid => State<Book>("income");

    /// <summary>Who uses what, and since when.</summary>
    readonly Dictionary<string, (string Area, string Pos, long Since)> uses = [];

    /// <summary>What came in while the player was away.</summary>
    internal int Away { get; private set; }
    bool arrived;

    protected internal override void Tick()
    {
        long round = Get<GameClock>().GameMs / Round;
        int passed = Paid.round < 0 ? 0 : (int)Math.Clamp(round - Paid.round, 0, int.MaxValue);
        if (Paid.round != round) Paid.round = round;
        if (passed > 0) Earn(passed);
        arrived = true;
    }

    internal void Earn(int rounds)
    {
        int limit = Get<Level>().Row.buildBananaLimit;
        var paid = new List<(string, string, FacilityData)>();
        int each = 0;
        foreach (var (area, pos, facility) in Get<Building>().All)
        {
            if (facility.hp <= 0 || Server.Tables.GetCfgFacilityBase(facility.cid) is not { tag: not ForUse, banana: > 0 } row) continue;
            int yield = Math.Min(row.banana, limit - each);
            if (yield <= 0) break;
            each += yield;
            int lies = Math.Min(facility.M1 + yield * Math.Min(rounds, MostRounds), Math.Max(facility.M1, yield * MostRounds));
            if (lies == facility.M1) continue;
            if (!arrived) Away += lies - facility.M1;
            facility.M1 = lies;
            paid.Add((area, pos, facility));
        }
        // The rest of a long absence would have found no place to lie.
        if (rounds > MostRounds) Away += Get<Posts>().Gather((int)Math.Min(int.MaxValue, (long)each * (rounds - MostRounds)));
        if (paid.Count > 0) SendDrops(paid);
    }

    internal void SendDrops(IEnumerable<(string Area, string Pos, FacilityData Facility)> where) => Send("BUILD_FACILITY_BANANA", new BUILD_FACILITY_BANANA_Data
    {
        drops = [.. where.Select(w => new BUILD_FACILITY_BANANA_Data.Drop { areaId = w.Area, pos = w.Pos, M1 = w.Facility.M1 })],
    });

    /// <summary>Takes away what lies there.</summary>
    internal int PickUp(string areaId, string pos)
    {
        var facility = Get<Building>().At(areaId, pos);
        int found = facility.M1;
        facility.M1 = 0;
        SendDrops([(areaId, pos, facility)]);
        return found;
    }

    [Request("BUILD_PICK_BANANA")]
    void Pick(FacilityAtData d)
    {
        int found = PickUp(d.areaId, d.pos);
        Demand(found > 0, "the collector was quicker");
        Get<Purse>().Add(Purse.Bananas, found);
    }

    protected internal override void Refused() => Get<Building>().Refused();

    // ---- lodgers ----------------------------------------------------------------------------------

    [Request("BUILD_ACTION_BEGIN")]
    void Begin(BUILD_ACTION_Data d)
    {
        Get<Building>().At(d.areaId, d.pos);
        Demand(Get<Lodgers>().Find(d.lodgerId) != null, $"{d.lodgerId} does not live here");
        uses[d.lodgerId] = (d.areaId, d.pos, Now);
    }

    [Request("BUILD_ACTION_END")]
    void End(BUILD_ACTION_Data d)
    {
        // A facility may have been moved or taken away meanwhile; then the use is simply over.
        if (!uses.Remove(d.lodgerId, out var use) || (use.Area, use.Pos) != (d.areaId, d.pos) || Now - use.Since < ShortestUse) return;
        if (!Get<Building>().All.Any(f => (f.Area, f.Pos) == (d.areaId, d.pos))) return;
        var facility = Get<Building>().At(d.areaId, d.pos);
        if (facility.hp <= 0 || Server.Tables.GetCfgFacilityBase(facility.cid) is not { tag: ForUse, useBanana: > 0 } row) return;
        long day = Get<GameClock>().Day;
        if (Paid.day != day) (Paid.day, Paid.used) = (day, 0);
        int paid = Math.Min(row.useBanana, Get<Level>().Row.buildActBananaLimit - Paid.used);
        if (paid <= 0) return;
        Paid.used += paid;
        facility.M1 += paid;
        SendDrops([(d.areaId, d.pos, facility)]);
    }
}
