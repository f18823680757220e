using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The clerks' own house: beds in which they rest better, litter to be swept up, and things that they build for themselves.</summary>
[Tells(Deed.Litter)]
public sealed partial class Dorm : Topic
{
    const int Building = 2, HourMs = 3_600_000, PlayGain = 12;
    const long LitterEvery = 40 * 60_000, PlayEvery = 60 * 60_000;

    public sealed class Yard
    {
        public OrderedDictionary<string, DormData> rooms = [];
        public List<DormBuildData> builds = [];
        public long littered;
        /// <summary>When each clerk may play again.</summary>
        public Dictionary<string, long> played = [];
    }

    Yard Mine => State<Yard>("dorm");

    internal OrderedDictionary<string, DormData> All => Mine.rooms;

    /// <summary>Whoever has a bed rests twice as fast, and things to play with help everybody.</summary>
    double RestOf(string clerk) => (Mine.rooms.Values.Any(r => r.clerks.ContainsKey(clerk)) ? 2 : 1) * (1 + 0.05 * Mine.builds.Sum(b => b.lv));

    /// <summary>Without a bed for him nobody new is rolled out of fluff. Before the house opens there is no such question.</summary>
    internal bool HasRoom => Mine.rooms.Count == 0 || Get<Clerks>().Everybody.Count < Mine.rooms.Values.Sum(r => LevelOf(r).cap);

    DormData Room(string id)
    {
        Demand(Mine.rooms.TryGetValue(id, out var room), $"{id} is not open");
        return room;
    }

    CfgClerkRoom LevelOf(DormData room) => Server.Tables.GetCfgClerkRoom(room.lv)!;

    protected internal override void Tick()
    {
        if (!Get<Switches>().IsOpen(Opens.Place, Opens.CatHouse)) return;
        var my = Mine;
        bool fresh = false;
        foreach (var row in Server.Tables._cfgDorms.Where(d => (d.needUnlock == "" || Get<Switches>().IsOpen(d.needUnlock)) && !my.rooms.ContainsKey(d.id)))
        {
            my.rooms[row.id] = new();
            fresh = true;
        }
        if (fresh)
        {
            // Those who work here already get the first beds.
            foreach (var clerk in Get<Clerks>().Everybody.Where(c => !my.rooms.Values.Any(r => r.clerks.ContainsKey(c.gid))))
                if (my.rooms.Values.FirstOrDefault(r => r.clerks.Count < LevelOf(r).cap) is { } room) room.clerks[clerk.gid] = 1;
            SendAll();
        }
        // The house had stood empty: there is something to sweep up at once.
        if (my.littered == 0) my.littered = Now - LitterEvery;
        else if (my.littered > Now) my.littered = Now;
        for (; Now - my.littered >= LitterEvery; my.littered += LitterEvery)
        {
            var main = my.rooms[CfgDorm.Main];
            if (main.shit.Count >= BoxOf(main).cap) { my.littered = Now; break; }
            main.shit[$"{main.shit.Count + 1}"] = 1;
            Send("DORM_SHIT_INFO", new DORM_SHIT_INFO_Data { dormId = CfgDorm.Main, shit = main.shit });
        }
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        foreach (var room in Mine.rooms.Values)
        {
            room.builds = Mine.builds;
            if (room.foodStorageLv == 0) SetUp(room);
            foreach (var gone in room.clerks.Keys.Where(c => Get<Clerks>().Find(c) == null).ToList()) room.clerks.Remove(gone);
        }
        if (Mine.rooms.Count > 0) Send("DORM_INFO", new DORM_INFO_Data { dorms = Mine.rooms });
    }

    [Request("DORM_UPGRADE")]
    void Raise(DORM_UPGRADE_Data d)
    {
        var room = Room(d.dormId);
        var next = Server.Tables.GetCfgClerkRoom(room.lv + 1);
        Demand(next != null && Get<Level>().Reached >= next.aptLevel, $"{d.dormId} cannot grow now");
        Get<Purse>().Pay(next.cost);
        room.lv++;
        Send("DORM_UPGRADE", new DORM_UPGRADE_Data { dormId = d.dormId, lv = room.lv });
    }

    /// <summary>Gives a clerk a bed in a room, or takes it away.</summary>
    [Request("DORM_UPDATE_CLERK")]
    void Move(DORM_UPDATE_CLERK_Request d)
    {
        Demand(Get<Clerks>().Find(d.clerkGid) != null, $"there is no clerk {d.clerkGid}");
        Demand(d.destDormId == "" || Room(d.destDormId) is var room && (room.clerks.ContainsKey(d.clerkGid) || room.clerks.Count < LevelOf(room).cap), "all beds are taken");
        Move(d.clerkGid, d.destDormId);
    }

    void Move(string clerk, string to)
    {
        var moved = new DORM_UPDATE_CLERK_Data();
        foreach (var (id, room) in Mine.rooms)
            if (room.clerks.Remove(clerk)) (moved.delClerkDormId, moved.delClerkIds) = (id, [clerk]);
        if (to != "") (moved.addClerkDormId, moved.addClerkIds, Mine.rooms[to].clerks[clerk]) = (to, [clerk], 1);
        if (moved.addClerkIds.Count + moved.delClerkIds.Count > 0) Send("DORM_UPDATE_CLERK", moved);
    }

    /// <summary>Somebody new takes the first free bed; whoever leaves gives his back.</summary>
    internal void TakeIn(string clerk)
    {
        if (Mine.rooms.FirstOrDefault(r => r.Value.clerks.Count < LevelOf(r.Value).cap).Key is { } room) Move(clerk, room);
    }

    internal void LetGo(string clerk) => Move(clerk, "");

    [Request("DORM_SHIT_CLEAN")]
    void Sweep(DORM_UPGRADE_Data d)
    {
        var room = Room(d.dormId);
        Demand(room.shit.Count > 0, "it is clean");
        int spots = room.shit.Count;
        room.shit.Clear();
        Get<Gifts>().Give([Gifts.Money(Purse.Bananas, (int)(spots * 10 * Get<Posts>().Skill(WorkType.clean)))], RewardReason.SHIT_CLEAN);
        Get<Tasks>().Count(Deed.Litter, spots);
        Send("DORM_SHIT_INFO", new DORM_SHIT_INFO_Data { dormId = d.dormId });
    }

    /// <summary>Once an hour each of them may play for a while, and is fresher then.</summary>
    [Request("CLERK_DORM_ACT")]
    void Play(CLERK_FREE_Data d)
    {
        var clerk = Get<Clerks>().Find(d.gid);
        Demand(clerk is { sst: 0, lt: 0 } && Mine.rooms.Count > 0 && !Get<Posts>().Holds(d.gid), $"{d.gid} is not here to play");
        // Whoever has just played, or is fresh already, gains nothing by it.
        int gain = Now < Mine.played.GetValueOrDefault(d.gid) ? 0 : Get<Clerks>().Refresh(d.gid, PlayGain + 4 * Mine.builds.Sum(b => b.lv) + Use(bed: false, clerk.msp - clerk.sp - PlayGain, MostFun));
        if (gain > 0) Mine.played[d.gid] = Now + PlayEvery;
        Send("CLERK_DORM_ACT", new CLERK_DORM_ACT_Data { gid = d.gid, sp = gain });
    }

    // ---- building ---------------------------------------------------------------------------------

    CfgDormBuild? Next(string what) => Server.Tables.GetCfgDormBuild(what, (Mine.builds.Find(m => m.bt == what)?.lv ?? 0) + 1);

    double PowerOf(List<string> team) => team.Select((gid, i) => Server.Tables.GetCfgClerk(Get<Clerks>().Find(gid)!.cid)!).Select((row, i) => i == 0 ? row.buildMain : row.buildAss).Sum();

    [Request("DORM_BUILD_LEVELUP")]
    void Build(DORM_BUILD_Request d)
    {
        Room(CfgDorm.Main);
        var next = Next(d.bt);
        var site = Mine.builds.Find(b => b.bt == d.bt);
        Demand(next != null && site is not { bs: 1 }, $"{d.bt} cannot be built now");
        Demand(d.cids.Count > 0 && d.cids.Count <= 1 + Server.Tables._cfgConstant.buildAssNum && d.cids.Distinct().Count() == d.cids.Count, "not so many builders");
        foreach (var clerk in d.cids.ConvertAll(Get<Clerks>().Free)) Get<Clerks>().SetBusy(clerk, Building);
        if (site == null) Mine.builds.Add(site = new() { dormId = CfgDorm.Main, bt = d.bt });
        (site.bs, site.bms, site.ems, site.cids) = (1, Now, Now + (long)(next.cost * HourMs / PowerOf(d.cids) / Get<Posts>().Skill(WorkType.build)), d.cids);
        Send("DORM_BUILD", site);
    }

    /// <summary>One more cheers, and what is left goes quicker.</summary>
    [Request("DORM_BUILD_CLERK")]
    void Cheer(DORM_BUILD_Request d)
    {
        var site = Mine.builds.Find(b => b.bt == d.bt);
        Demand(site is { bs: 1 } && site.ems > Now && site.cids.Count <= Server.Tables._cfgConstant.buildAssNum, "nobody needs cheering");
        double before = PowerOf(site.cids);
        Get<Clerks>().SetBusy(Get<Clerks>().Free(d.cid), Building);
        site.cids.Add(d.cid);
        site.ems = Now + (long)((site.ems - Now) * before / PowerOf(site.cids));
        Send("DORM_BUILD", site);
    }

    /// <summary>All that is being built can be opened at once.</summary>
    internal void Hurry()
    {
        foreach (var site in Mine.builds.Where(b => b.bs == 1))
        {
            site.ems = Math.Min(site.ems, Now);
            Send("DORM_BUILD", site);
        }
    }

    [Request("DORM_BUILD_DONE")]
    void Open(DORM_BUILD_Request d)
    {
        var site = Mine.builds.Find(b => b.bt == d.bt);
        Demand(site is { bs: 1 } && Now >= site.ems, $"{d.bt} is not ready");
        foreach (var gid in site.cids)
            if (Get<Clerks>().Find(gid) is { } clerk) Get<Clerks>().SetBusy(clerk, 0);
        (site.bs, site.lv, site.cids) = (0, site.lv + 1, []);
        Send("DORM_BUILD", site);
    }
}
