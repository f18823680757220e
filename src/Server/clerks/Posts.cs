using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The posts of the house: how well each is fitted out, who holds it, and what the collector has gathered.</summary>
public sealed class Posts : Topic
{
    public sealed class Basket { public int bananas; }

    internal OrderedDictionary<string, int> Levels => State<OrderedDictionary<string, int>>("works");
    OrderedDictionary<string, string> Holders => State<OrderedDictionary<string, string>>("posts");
    Basket Collected => State<Basket>("basket");

    public int this[WorkType post] => Levels.GetValueOrDefault(post.ToString());

    public bool Holds(string gid) => Holders.Values.Contains(gid);

    /// <summary>What the player's clerk adds to the work of his post, in percent.</summary>
    internal int Gain(WorkType post) => Holders.TryGetValue($"{post}", out var gid) && Get<Clerks>().Find(gid) is { } clerk
        ? Server.Tables.GetWorkGain(post, Server.Tables.GetCfgClerk(clerk.cid)!, clerk.lv) : 0;

    /// <summary>How well builder, cleaner or butler do what they look after.</summary>
    internal double Skill(WorkType post) => Server.Tables.GetWorkSkill(post, this[post], Gain(post));

    int Room => Server.Tables.GetBananaLimit(this[WorkType.collect], Gain(WorkType.collect)) - Collected.bananas;

    /// <summary>Fills the collector's basket; what does not go in stays. Tells how much it took.</summary>
    public int Gather(int bananas)
    {
        int taken = Math.Clamp(bananas, 0, Math.Max(0, Room));
        if (taken == 0) return 0;
        Collected.bananas += taken;
        SendCollected();
        return taken;
    }

    // ---- the gardener's nap -----------------------------------------------------------------------

    /// <summary>Minutes of a day of the house.</summary>
    const int Noon = 20, Nap = 3;
    bool naps;

    protected internal override void Tick()
    {
        Tire();
        SlipAway();
    }

    /// <summary>At noon he slips away to the cats' house. What grows does not mind.</summary>
    void SlipAway()
    {
        bool noon = Get<GameClock>().GameMs / 60_000 % StaticData.MINUTE_PER_HOUR is >= Noon and < Noon + Nap;
        if (naps == (noon && Get<Switches>().IsOpen(Opens.Place, Opens.CatHouse))) return;
        naps = !naps;
        SendGardener();
    }

    void SendGardener() => Send("CLERK_STATUS", new SEND_CLERK_STATUS_Data { gid = nameof(WorkType.plant), st = naps ? ClerkStatusEnum.LOAF : ClerkStatusEnum.WORK });

    // ---- clerks of the player ---------------------------------------------------------------------

    /// <summary>Milliseconds of work that take a point of somebody's strength: after a long night he has none left.</summary>
    const long Effort = 4 * 60_000;

    public sealed class Shift { public long at; }

    /// <summary>Whoever has no strength left goes home to rest, and the apprentice is back.</summary>
    void Tire()
    {
        var shift = State<Shift>("shift");
        if (shift.at == 0 || shift.at > Now) shift.at = Now;
        int points = (int)Math.Min((Now - shift.at) / Effort, 1000);
        if (points == 0) return;
        shift.at = Now - (Now - shift.at) % Effort;
        foreach (var (post, gid) in Holders.ToList())
        {
            int left = points - Get<Clerks>().Tire(gid, points);
            if (Get<Clerks>().Find(gid) is { sp: > 0 }) continue;
            Hold(post, "");
            Get<Clerks>().Refresh(gid, (int)(left * Effort / Clerks.Breath));
        }
    }

    void Hold(string post, string gid)
    {
        if (gid == "") Holders.Remove(post);
        else Holders[post] = gid;
        Send("CLERK_WORK", new CLERK_WORK_Data { work = post, gid = gid == "" ? post : gid });
    }

    /// <summary>The player gives a post to one of his clerks. Where both have one they change places.</summary>
    [Request("CLERK_SET_WORK")]
    void Assign(CLERK_WORK_Data d)
    {
        Demand(IsOffered(d.work) && Levels.GetValueOrDefault(d.work) > 0, $"there is no post {d.work} to be given");
        var holder = Holders.GetValueOrDefault(d.work, "");
        Demand(holder != d.gid, $"nothing changes at {d.work}");
        if (d.gid != "")
        {
            var clerk = Get<Clerks>().Find(d.gid);
            var before = Holders.FirstOrDefault(h => h.Value == d.gid).Key;
            Demand(clerk != null && (before != null || Get<Clerks>().IsFree(clerk)) && !Get<Clerks>().IsTired(clerk), $"{d.gid} is busy or tired");
            if (before != null) Hold(before, holder);
        }
        Hold(d.work, d.gid);
    }

    /// <summary>The front desk and the kitchen of a house stay as they are.</summary>
    static bool IsOffered(string post) => post is not (nameof(WorkType.lease) or nameof(WorkType.cook));

    // ---- requests ---------------------------------------------------------------------------------

    /// <summary>The first level opens the post.</summary>
    [Request("WORK_UPGRADE")]
    void Upgrade(WORK_UPGRADE_Data d)
    {
        Demand(IsOffered(d.work), $"{d.work} cannot be bettered");
        int level = Levels.GetValueOrDefault(d.work) + 1;
        var next = Server.Tables.GetCfgWork(d.work, level);
        Demand(next != null && Server.Tables.GetCfgSwitch(Opens.Post, d.work) != null, $"{d.work} has no level {level}");
        Demand(Get<Level>().Reached >= next.aptLevel, $"needs level {next.aptLevel}");
        Get<Purse>().Pay(next.costCurMap);
        Levels[d.work] = level;
        Get<Switches>().Unlock((Opens.Post, d.work));
        Send("WORK_LEVEL", new WORK_LEVEL_Data { work = d.work, level = level });
    }

    [Request("WORK_COLLECT")]
    void Collect(WORK_COLLECT_Data d)
    {
        Demand(this[WorkType.collect] > 0, "nobody collects here");
        foreach (var pos in d.pos.Distinct())
            // What was taken away meanwhile needs no collector.
            if (Get<Building>().All.FirstOrDefault(f => (f.Area, f.Pos) == (d.areaId, pos)).Facility is { M1: > 0 } facility)
            {
                facility.M1 -= Gather(facility.M1);
                Get<Income>().SendDrops([(d.areaId, pos, facility)]);
            }
    }

    [Request("WORK_COLLECT_CLEAR")]
    void Empty()
    {
        Get<Purse>().Add(Purse.Bananas, Collected.bananas);
        Collected.bananas = 0;
        SendCollected();
    }

    void SendCollected() => Send("WORK_COLLECT", new WorkCollectData { collect = Collected.bananas });

    [Login(LoginStage.Posts)]
    void SendAll()
    {
        Send("WORK_ALL", new WORK_ALL_Data { works = Levels, collect = Collected.bananas });
        Send("CLERK_ALL_WORKS", new ClerkWorkData { works = Holders });
        if (naps) SendGardener();
    }
}
