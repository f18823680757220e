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

    int Room => (Server.Tables.GetCfgWork(WorkType.collect, this[WorkType.collect])?.bananaLimit ?? 0) - Collected.bananas;

    /// <summary>Fills the collector's basket; what does not go in stays. Tells how much it took.</summary>
    internal int Gather(int bananas)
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

    /// <summary>At noon he slips away to the cats' house. What grows does not mind.</summary>
    protected internal override void Tick()
    {
        bool noon = Get<GameClock>().GameMs / 60_000 % StaticData.MINUTE_PER_HOUR is >= Noon and < Noon + Nap;
        if (naps == (noon && Get<Switches>().IsOpen(Opens.Place, Opens.CatHouse))) return;
        naps = !naps;
        SendGardener();
    }

    void SendGardener() => Send("CLERK_STATUS", new SEND_CLERK_STATUS_Data { gid = nameof(WorkType.plant), st = naps ? ClerkStatusEnum.LOAF : ClerkStatusEnum.WORK });

    // ---- requests ---------------------------------------------------------------------------------

    /// <summary>The first level opens the post.</summary>
    [Request("WORK_UPGRADE")]
    void Upgrade(WORK_UPGRADE_Data d)
    {
        // The front desk and the kitchen of a house stay as they are.
        Demand(d.work is not (nameof(WorkType.lease) or nameof(WorkType.cook)), $"{d.work} cannot be bettered");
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
