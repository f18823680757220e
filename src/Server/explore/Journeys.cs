using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// Clerks on their way. What they will meet is drawn when they leave and happens by the clock, whether the player looks or not.
/// What it is stands in Journeys.Events.cs.
/// </summary>
[Tells(Deed.Journeys, Deed.Kilometres, Deed.Materials, Deed.Fights, Deed.Bosses, Deed.Collectables)]
public sealed partial class Journeys : Topic
{
    const string Raft = ADV_OUT_Data.Raft, Ticket = Coins.JourneyTickets, Diamonds = Coins.Diamonds;
    const int Out = ADV_OUT_Data.Out, Recalled = ADV_OUT_Data.Recalled, Home = ADV_OUT_Data.Home, Exploring = 1;
    const int Equipment = 1, Keepsake = 3, Tool = 4, Second = 1000, Minute = 60 * Second;

    /// <summary>Something that is going to happen, so many seconds after the start.</summary>
    public sealed class Ahead { public string eid = ""; public int at; }

    /// <summary>A journey, with what the client must not know yet. Its way is told in seconds of driving.</summary>
    public sealed class Journey
    {
        public ADV_OUT_Data told = new();
        public List<Ahead> ahead = [];
        public List<ADV_OUT_EVENT_Data> events = [];
        /// <summary>What was dug up, and the tool that did it: shown apart.</summary>
        public RewardReport extra = new();
        public string tool = "";
        /// <summary>What the place still yields on this trip, and who has been met there and would like to move in.</summary>
        public RewardReport yield = new();
        public List<string> met = [];
        /// <summary>When it is over.</summary>
        public long end;
        /// <summary>No task counts it yet.</summary>
        public bool fresh;
    }

    List<Journey> All => State<List<Journey>>("journeys");

    internal bool IsOut(string car) => All.Exists(j => j.told.cid == car);
    internal bool Carries(string clerk) => All.Exists(j => j.told.clks.Contains(clerk));

    Journey Find(string car)
    {
        var journey = All.Find(j => j.told.cid == car);
        Demand(journey != null, $"{car} is not on its way");
        return journey;
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("ADV_OUT_ALL", new ADV_OUT_ALL_Data { all = [.. All.Select(j => j.told)] });

    bool IsOpen(CfgExploreArea area) => Get<Switches>().IsOpen(Opens.Land, area.id);

    /// <summary>Somebody who lives where the player's cars can go.</summary>
    internal bool CanMeet(string lodger) => Server.Tables._cfgExploreAreas.Exists(a => a.lodger.Contains(lodger) && a.aptLevel <= Get<Level>().Reached && IsOpen(a));

    // ---- there ------------------------------------------------------------------------------------

    [Request("ADV_CAR_OUT")]
    void Leave(ADV_CAR_OUT_Data d)
    {
        var tables = Server.Tables;
        var (car, area) = (Get<Garage>().Car(d.cid), tables.GetCfgExploreArea(d.aid));
        Demand(area != null && Get<Switches>().IsOpen(Opens.Place, Opens.Camp) && IsOpen(area), $"{d.aid} is not open");
        Demand(!IsOut(d.cid), $"{d.cid} is on its way");
        Demand(d.clerks.Count > 0 && d.clerks.Count <= tables.GetCfgCarrier(d.cid)!.cap && d.clerks.Distinct().Count() == d.clerks.Count, "not so many clerks");
        Demand(d.items.Count <= tables.RoomOf(car) && d.items.TrueForAll(i => tables.GetCfgExploreItem(i) != null), "this does not go into the car");
        var team = d.clerks.ConvertAll(gid => Get<Clerks>().Free(gid));
        Get<Purse>().Pay(area.outCurMap);
        foreach (var item in d.items) Get<Bag>().Take(item, 1);
        Start(car, area, team, d.items);
    }

    /// <summary>One alone drifts to any place that is open, takes nothing along and pays nothing.</summary>
    [Request("ADV_RAFT_START")]
    void Drift(RAFT_START_Data d)
    {
        var places = Server.Tables._cfgExploreAreas.FindAll(IsOpen);
        Demand(Get<Switches>().IsOpen(Opens.Place, Opens.Camp) && places.Count > 0 && !IsOut(Raft), "the raft is not here");
        Start(new() { cid = Raft }, Server.Random.Pick(places), [Get<Clerks>().Free(d.clerkId)], []);
    }

    void Start(ADVCarData car, CfgExploreArea area, List<ClerkData> team, List<string> items)
    {
        int seconds = Server.Tables.TravelSeconds(area, car, items, team.Sum(c => Server.Tables.SkillBonus(c.skl, "trip")));
        var journey = new Journey { end = Now + seconds * (long)Second, fresh = true };
        var told = journey.told;
        (told.aid, told.cid, told.clks, told.st) = (area.id, car.cid, team.ConvertAll(c => c.gid), Out);
        foreach (var item in items) told.its[item] = told.its.GetValueOrDefault(item) + 1;
        told.loc = new() { fms = Now, sms = Second, td = seconds };
        Plan(journey, area, seconds);
        All.Add(journey);
        foreach (var clerk in team) Get<Clerks>().SetBusy(clerk, Exploring);
        Send("ADV_CAR_OUT", told);
        if (car.cid != Raft) Count(journey);
    }

    /// <summary>Whoever is called back from the raft within a minute has not been away: it costs nothing.</summary>
    void Count(Journey journey)
    {
        if (!journey.fresh || journey.told.st != Out) return;
        journey.fresh = false;
        Get<Tasks>().Count(Deed.Journeys, 1, journey.told.aid);
    }

    protected internal override void Tick()
    {
        foreach (var journey in All)
        {
            var told = journey.told;
            if (Now >= told.loc.fms + Minute) Count(journey);
            while (told.st == Out && journey.ahead.Count > 0 && journey.ahead[0] is var next && Now >= told.loc.fms + next.at * (long)Second)
            {
                journey.ahead.RemoveAt(0);
                Happen(journey, Server.Tables.GetCfgExploreEvent(next.eid)!);
            }
            if (told.st != Home && Now >= journey.end) Arrive(journey);
        }
    }

    // ---- and back ---------------------------------------------------------------------------------

    void Arrive(Journey journey)
    {
        Count(journey);
        var loc = journey.told.loc;
        // Whoever has turned round has not seen the whole way.
        int driven = journey.told.st == Recalled ? loc.tp : loc.td, all = Server.Tables.GetCfgExploreArea(journey.told.aid)!.distance;
        if (all * driven / Math.Max(1, loc.td) is > 0 and var kilometres) Get<Tasks>().Count(Deed.Kilometres, kilometres, journey.told.aid);
        (loc.tp, loc.fms, loc.sd, journey.told.st) = (loc.td, Now, 1, Home);
        SendPlace(journey);
    }

    void SendPlace(Journey journey) => Send("ADV_OUT_NEW_LOCATE", new ADV_OUT_NEW_LOCATE_Data { cid = journey.told.cid, loc = journey.told.loc, st = journey.told.st });

    /// <summary>They turn round and need as long as they have driven so far. Nothing more happens to them.</summary>
    [Request("ADV_OUT_RECALL")]
    void Recall(ADV_OUT_RECALL_Data d)
    {
        var journey = Find(d.cid);
        Demand(journey.told.st == Out, $"{d.cid} is coming already");
        var loc = journey.told.loc;
        loc.tp = (int)Math.Clamp((Now - loc.fms) / Second, 0, loc.td);
        (loc.fms, loc.sd, journey.told.st) = (Now, -1, Recalled);
        journey.end = Now + loc.tp * (long)Second;
        SendPlace(journey);
    }

    [Request("ADV_OUT_FINISH")]
    void Finish(ADV_OUT_FINISH_Data d)
    {
        var journey = Find(d.cid);
        if (d.way == AdvRecallWayEnum.NORMAL)
        {
            Demand(journey.told.st == Home, $"{d.cid} is still on its way");
            Collect(journey);
            return;
        }
        Demand(journey.told.st != Home, $"{d.cid} is here already");
        if (d.way == AdvRecallWayEnum.ADV_RETURN_TICKET) Get<Purse>().Pay(Ticket, 1);
        else Get<Purse>().Pay(Diamonds, Server.Tables._cfgConstant.advReturnCostDiamond);
        Hurry(d.cid);
    }

    /// <summary>The whole way is behind them, and all that they meet on it; only fights still wait.</summary>
    internal void Hurry(string car)
    {
        var journey = Find(car);
        Demand(journey.told.st != Home, $"{car} is here already");
        while (journey.told.st == Out && journey.ahead.Count > 0)
        {
            var next = Server.Tables.GetCfgExploreEvent(journey.ahead[0].eid)!;
            journey.ahead.RemoveAt(0);
            Happen(journey, next);
        }
        Arrive(journey);
    }

    [Request("ADV_OUT_GET_REWARD")]
    void TakeRewards(ADV_OUT_GET_REWARD_Data d)
    {
        var journey = Find(d.cid);
        Give(journey, journey.told.tr, RewardReason.ADV_END);
        journey.told.tr = new();
        SendRewards(journey);
    }

    void SendRewards(Journey journey) => Send("ADV_OUT_TOTAL_REWARDS", new ADV_OUT_TOTAL_REWARDS_Data { cid = journey.told.cid, trs = journey.told.tr });

    /// <summary>The team gets out, the boot is emptied, and the car is free.</summary>
    void Collect(Journey journey)
    {
        var told = journey.told;
        All.Remove(journey);
        foreach (var gid in told.clks)
            if (Get<Clerks>().Find(gid) is { lt: 0 } clerk) Get<Clerks>().SetBusy(clerk, 0);
        foreach (var (item, count) in told.its)
            if (Server.Tables.GetCfgExploreItem(item)?.advItemFlag is Equipment or Keepsake or Tool) Get<Bag>().Add(item, count);
        Give(journey, told.tr, RewardReason.ADV_END);
        if (journey.extra.T2.Count > 0) Give(journey, journey.extra, RewardReason.ADV_GET);
        Send("ADV_OUT_DEL", new ADV_OUT_DEL_Data { cid = told.cid });
        Get<Bargains>().Begin(CfgTriggerGoods.Home);
    }

    void Give(Journey journey, RewardReport found, RewardReason why)
    {
        IEnumerable<CfgReward> people = why == RewardReason.ADV_END ? journey.met.Select(l => new CfgReward { rewardType = CfgReward.Lodger, item = l, count = 1 }) : [];
        Get<Gifts>().Give([.. people, .. Gifts.Money(found.T1), .. Gifts.Things(found.T2)], why, why == RewardReason.ADV_GET ? journey.tool : "");
        if (why != RewardReason.ADV_END) return;
        journey.met = [];
        int materials = found.T2.Where(i => Server.Tables.GetCfgProp(i.Key)?.type == PropType.Material).Sum(i => i.Value);
        if (materials > 0) Get<Tasks>().Count(Deed.Materials, materials, journey.told.aid);
    }

    /// <summary>Newest first: each is put before the others.</summary>
    [Request("ADV_OUT_GET_EVENTS")]
    void SendEvents(ADV_OUT_GET_EVENTS_Data d)
    {
        var journey = Find(d.cid);
        Send("ADV_OUT_EVENTS", new ADV_OUT_EVENTS_Data { cid = d.cid, evs = [.. journey.events.AsEnumerable().Reverse().Skip(Math.Max(0, d.start)).Take(d.offset > 0 ? d.offset : int.MaxValue)] });
    }
}
