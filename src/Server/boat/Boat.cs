using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The cat boat comes by the clock, waits until it has been stroked enough, and sails on.</summary>
[Tells(Deed.BoatTrips, Deed.BoatFinds)]
public sealed class Boat : Topic
{
    const long Minute = 60_000;
    /// <summary>The first boat after the harbour has opened; whoever still has to learn about it finds it there.</summary>
    const int FirstWait = 2;

    public sealed class Berth
    {
        public int level = 1, left;
        public long next;
        public bool paid;
    }

    /// <summary>How often the player has had it called today; each time costs more than the one before.</summary>
    public sealed class Calls { public int made; public bool told; }

    Berth Mine => State<Berth>("boat");
    Calls Called => Today<Calls>("boatcalls");
    int CallsLeft => Math.Max(0, Row.speedupNum - Called.made);
    CfgCatboat Row => Server.Tables._cfgCatboats.Find(b => b.level == Mine.level)!;
    int Touches => Server.Tables._cfgConstant.boatTouchCount[1];
    bool IsThere => Mine.next > 0 && Now >= Mine.next && Mine.left > 0;

    protected internal override void Tick()
    {
        if (!Get<Switches>().IsOpen(Opens.Place, Opens.Harbour)) return;
        // A new level of the house offers a larger boat as well.
        int bought = Server.Tables._cfgCatboats.Where(b => Get<Switches>().IsOpen(Opens.Boat, b.id)).Select(b => b.level).DefaultIfEmpty().Max();
        bool grown = bought > Mine.level;
        if (grown) Grow(bought);
        if (Mine.next > 0 && Called.told && !grown) return;
        if (Mine.next == 0) Expect(Get<Lessons>().IsDone(EnumTutorial.CatBoat) ? FirstWait * Minute : 0);
        SendAll();
    }

    /// <summary>The larger boat is a quicker one; nobody waits for it longer than it takes.</summary>
    void Grow(int level)
    {
        Mine.level = level;
        if (Mine.next > Now) Mine.next = Math.Min(Mine.next, Now + Row.waitMins * Minute);
    }

    void Expect(long wait)
    {
        var my = Mine;
        (my.next, my.left, my.paid) = (Now + wait, Touches, false);
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        var my = Mine;
        if (my.next == 0) return;
        Called.told = true;
        Send("BOAT_INFO", new BOAT_INFO_Data { boatId = Row.id, nextComeTime = my.next, remainNum = my.left, isCosted = my.paid ? 1 : 0, level = my.level, speedupRemain = CallsLeft });
    }

    [Request("BOAT_ENTER")]
    void Enter()
    {
        Demand(IsThere && !Mine.paid, "no boat to board");
        if (!Get<Lessons>().Treats(EnumTutorial.CatBoat)) Get<Purse>().Pay(Row.payCurMap);
        Mine.paid = true;
        Get<Tasks>().Count(Deed.BoatTrips, 1, Row.id);
        SendAll();
    }

    /// <summary>Each touch shakes something out of its fur. After the last one it leaves.</summary>
    [Request("BOAT_GET_REWARD")]
    void Stroke()
    {
        Demand(IsThere && Mine.paid, "nobody to stroke");
        Mine.left--;
        Get<Gifts>().Give($"RD7700{Mine.level}", RewardReason.BOAT);
        Get<Tasks>().Count(Deed.BoatFinds, 1, Row.id);
        if (Mine.left == 0) Expect(Row.waitMins * Minute);
        SendAll();
    }

    [Request("BOAT_SPEEDUP")]
    void Whistle(BOAT_SPEEDUP_Data d)
    {
        var whistle = Server.Tables.GetCfgCatBoatTicket(d.itemType);
        Demand(whistle != null && d.itemNum > 0 && Mine.next > Now, "nobody to call");
        Get<Bag>().Take(d.itemType, d.itemNum);
        Mine.next = Math.Max(Now, Mine.next - whistle.addMins * Minute * d.itemNum);
        SendAll();
    }

    [Request("BOAT_SPEEDUP_BY_CUR")]
    void Telegraph()
    {
        Demand(CallsLeft > 0 && Mine.next > Now, "it cannot come sooner");
        Get<Purse>().Pay(Row.speedupCostMapList[^CallsLeft]);
        Called.made++;
        Mine.next = Now;
        SendAll();
    }

    [Advert(CfgAd.Boat)]
    void HurryForAdvert(ADVERT_REWARD_Data d, CfgAd ad)
    {
        Demand(Mine.next > Now, "it is here already");
        Mine.next = Math.Max(Now, Mine.next - ad.minute[0] * Minute);
        SendAll();
    }

    /// <summary>A longer pier brings a larger boat.</summary>
    [Request("BOAT_LEVELUP")]
    void Extend()
    {
        var next = Server.Tables._cfgCatboats.Find(b => b.level == Mine.level + 1);
        Demand(Mine.next > 0 && next != null && Get<Level>().Reached >= next.aptLevel, "the pier cannot grow now");
        Get<Purse>().Pay(next.costCurMap);
        Grow(Mine.level + 1);
        Get<Switches>().Unlock((Opens.Boat, next.id));
        SendAll();
    }
}
