using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Leasing: who asks for a room, who was invited and waits in the hall, and who leaves.</summary>
public sealed class FrontDesk : Topic
{
    const long Usual = 6 * 60_000, Soon = 75_000;
    /// <summary>Into a house with fewer lodgers people come soon: the guided tasks ask for so many.</summary>
    const int Small = 9;
    long Interval => Get<Lodgers>().Count < Small ? Soon : Usual;

    /// <summary>Of the kinds of lodgers, the one that comes by itself. The others are found or given.</summary>
    const int Walks = 1;

    public sealed class Desk
    {
        public List<string> general = [], special = [], pending = [];
        /// <summary>Who stands in the hall with his boxes and would rather live elsewhere.</summary>
        public List<string> leaving = [];
        /// <summary>Who has brought the present with which he moves in.</summary>
        public List<string> welcomed = [];
        /// <summary>When the search for the next one began, on the clock of the game; 0 while nobody searches.</summary>
        public long since;
    }

    Desk Mine => State<Desk>("lease");
    LeaseState told = (LeaseState)1;
    long looked;

    protected internal override void Tick()
    {
        if (Now < looked) return;
        looked = Now + 1000;
        long now = Get<GameClock>().GameMs;
        Mine.general.RemoveAll(Knows);
        var state = Search();
        if (state == LeaseState.CONTINUE && Mine.since == 0) Mine.since = now;
        // Several may have come while the player was away.
        for (; state == LeaseState.CONTINUE && now - Mine.since >= Interval; state = Search())
        {
            Mine.since += Interval;
            var next = Next!.id;
            Mine.general.Add(next);
            Send("LEASE_ADD_GENERAL_LODGER_INFO", new LeaseLodgerData { lodgerId = next });
            told = (LeaseState)1;
        }
        if (state != LeaseState.CONTINUE) Mine.since = 0;
        if (state != told) SendSearch();
    }

    /// <summary>Whether the house can have this lodger, or so many, without anybody being looked for outside.</summary>
    internal bool CanBring(string lodger, int count)
    {
        int level = Get<Level>().Reached;
        bool Can(CfgLodger l) => (int)l.lodgerType == Walks && l.leaseType <= level || HasMet(l.id) || Get<Journeys>().CanMeet(l.id);
        return lodger == "" ? Server.Tables._cfgLodgers.Where(Can).Take(count).Count() == count : Server.Tables.GetCfgLodger(lodger) is { } one && Can(one);
    }

    bool Knows(string lodger) => Get<Lodgers>().Find(lodger) != null || Mine.pending.Contains(lodger);

    /// <summary>Who comes next: whom the player has been told to invite, or the first in the book that the house is good enough for.</summary>
    CfgLodger? Next => Server.Tables._cfgLodgers.Where(l => (int)l.lodgerType == Walks && l.leaseType <= Get<Level>().Reached
        && !Knows(l.id) && !Mine.general.Contains(l.id)).OrderBy(l => !Get<Tasks>().AsksFor(l.id)).ThenBy(l => l.index).FirstOrDefault();

    LeaseState Search() =>
        Get<Posts>()[WorkType.lease] == 0 ? LeaseState.NO_WORK_CLERK
        : Mine.general.Count >= StaticData.LEASE_INFO_LIMIT ? LeaseState.GENERAL_FULL
        : Next == null ? LeaseState.NO_MORE_LODGERS
        : Get<Lodgers>().Count + Mine.pending.Count + Mine.general.Count >= RoomsInReach ? LeaseState.NO_LEASE_CFG
        : LeaseState.CONTINUE;

    /// <summary>The rooms that are there or may be built.</summary>
    int RoomsInReach => Math.Max(Get<Rooms>().Count, Server.Tables._cfgRooms.Count(r => r.level == 1 && r.aptLevel <= Get<Level>().Reached));

    // ---- requests ---------------------------------------------------------------------------------

    [Request("LEASE_GET_ALL_INFO")]
    void SendLists() => Send("LEASE_ALL_INFO", new LEASE_ALL_INFO_Data
    {
        generalLodgersInfo = Mine.general,
        generalMaxNum = StaticData.LEASE_INFO_LIMIT,
        specialLodgersInfo = Mine.special,
        specialMaxNum = Server.Tables._cfgLodgers.Count,
        specialTotal = Mine.special.Count,
    });

    /// <summary>Nobody waits for this here: whoever has come stands in the list at once.</summary>
    [Request("LEASE_GENERAL_CHECK")]
    void Confirm() => Send("LEASE_GENERAL_CHECK", new LeaseLodgerData());

    [Request("LEASE_INVITE_LODGER")]
    void Invite(LodgerRequestData d)
    {
        bool special = Mine.special.Contains(d.lodgerId);
        Demand(special || Mine.general.Contains(d.lodgerId), $"{d.lodgerId} has not asked for a room");
        Demand(Mine.pending.Count < Server.Tables._cfgConstant.pendingMaxNum, "somebody waits already");
        var built = Get<Building>().All.Select(f => f.Facility.cid).ToHashSet();
        if (Get<Rooms>().Free == 0 || !Server.Tables.GetCfgLodger(d.lodgerId)!.CanInvite(Get<Switches>().IsOpen, built))
        {
            Send("LEASE_COND", new LeaseLodgerData { lodgerId = d.lodgerId });
            return;
        }
        (special ? Mine.special : Mine.general).Remove(d.lodgerId);
        Send(special ? "LEASE_DEL_SPECIAL_LODGER_INFO" : "LEASE_DEL_GENERAL_LODGER_INFO", new LeaseLodgerData { lodgerId = d.lodgerId });
        Await(d.lodgerId);
    }

    /// <summary>He stands at the desk with his boxes and needs only a key.</summary>
    internal void Await(string lodger)
    {
        Demand(Get<Lodgers>().Find(lodger) == null && !Mine.pending.Contains(lodger) && Get<Rooms>().Free > 0, $"{lodger} cannot come");
        Mine.pending.Add(lodger);
        Send("LEASE_PENDING_ADD_LODGER", new LeaseLodgerData { lodgerId = lodger });
    }

    [Request("LEASE_MOVE_INTO_ROOM")]
    void MoveIn(LodgerRequestData d)
    {
        Demand(Mine.pending.Remove(d.lodgerId), $"{d.lodgerId} does not wait here");
        Send("LEASE_PENDING_DEL_LODGER", new LeaseLodgerData { lodgerId = d.lodgerId });
        var row = Server.Tables.GetCfgLodger(d.lodgerId)!;
        Get<Lodgers>().MoveIn(row);
        if (Mine.welcomed.Contains(row.id)) return;
        Mine.welcomed.Add(row.id);
        foreach (var (currency, amount) in row.checkInGiveCurMap) Get<Purse>().Add(currency, amount);
    }

    /// <summary>One at a time, and never the last one.</summary>
    internal void GiveNotice(string lodger)
    {
        if (Mine.leaving.Count > 0 || Get<Lodgers>().Count < 2) return;
        Mine.leaving.Add(lodger);
        Send("LEASE_LEAVING_ADD_LODGER", new LeaseLodgerData { lodgerId = lodger });
    }

    internal bool IsLeaving(string lodger) => Mine.leaving.Contains(lodger);

    /// <summary>Somebody has been good to him: he unpacks again.</summary>
    internal void Stay(string lodger) { if (Mine.leaving.Remove(lodger)) SendLeavings(); }

    void SendLeavings() => Send("LEASE_LEAVINGS", new LEASE_LEAVINGS_Data { leavings = Mine.leaving });

    [Request("LEASE_LEAVE_FROM_ROOM")]
    void MoveOut(LodgerRequestData d)
    {
        Mine.leaving.Remove(d.lodgerId);
        Send("LEASE_LEAVING_DEL_LODGER", new LeaseLodgerData { lodgerId = d.lodgerId });
        Get<Lodgers>().MoveOut(d.lodgerId);
        // Who was found once stays a friend and may come again; the others stand in the book anyhow.
        if (Server.Tables.GetCfgLodger(d.lodgerId) is { } row && (int)row.lodgerType != Walks) AddSpecial(d.lodgerId);
    }

    /// <summary>He lives here, or may come when he is asked.</summary>
    internal bool HasMet(string lodger) => Knows(lodger) || Mine.special.Contains(lodger);

    [Takes(CfgReward.Lodger)]
    void Take(CfgReward part) => AddSpecial(part.item);

    void AddSpecial(string lodger)
    {
        Mine.special.Add(lodger);
        Send("LEASE_ADD_SPECIAL_LODGER_INFO", new LeaseLodgerData { lodgerId = lodger });
        SendSpecial();
    }

    // ---- events -----------------------------------------------------------------------------------

    void SendSpecial() => Send("LEASE_SPECIAL_TOTAL", new LEASE_SPECIAL_TOTAL_Data { total = Mine.special.Count });

    void SendSearch()
    {
        told = Search();
        long now = Get<GameClock>().GameMs;
        bool runs = told == LeaseState.CONTINUE;
        Send("LEASE_SCHEDULE_INFO", new LEASE_SCHEDULE_INFO_Data
        {
            stopCode = told,
            schedule = new()
            {
                callMs = runs ? Mine.since + Interval : 0,
                lastCallMs = runs ? Mine.since : 0,
                freqMs = Interval,
                svrTime = now,
                speed = 1,
                target = 1,
                status = runs ? ScheduleData.Status.Continue : ScheduleData.Status.Pause,
            },
        });
    }

    [Login(LoginStage.Posts)]
    void SendAll()
    {
        if (Mine.pending.Count > 0) Send("LEASE_PENDINGS", new LEASE_PENDINGS_Data { pendings = Mine.pending });
        if (Mine.leaving.Count > 0) SendLeavings();
        SendSpecial();
        SendSearch();
    }
}
