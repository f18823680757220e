using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Each day somebody roams about one of the maps, or something lies there for the player to take. Clerks who are at home can go and meet the one; they are back at once.</summary>
public sealed class Roamers : Topic
{
    const int Most = 3, Tiring = 8;

    sealed class Visitor { public string id = ""; public bool gone; }

    Visitor Guest => Today<Visitor>("roamer");

    protected internal override void Tick()
    {
        if (Guest.id != "") return;
        var places = Server.Tables._cfgExploreEvents.FindAll(e => e.isGlobal == 1 && Server.Tables.GetCfgExploreMap(e.mapId) is { } map && map.area.Exists(a => Get<Switches>().IsOpen(Opens.Land, a))
            && (e.eventType == TripEvent.Fight || IsToBeHad(e)));
        if (places.Count == 0) return;
        // They take turns.
        Come(places[(int)(Get<Cycles>().Date % places.Count)].id);
    }

    /// <summary>From now on until the end of the day.</summary>
    public void Come(string id)
    {
        (Guest.id, Guest.gone) = (id, false);
        Tell();
    }

    /// <summary>Nobody is met before a car could go to where he lives.</summary>
    bool IsToBeHad(CfgExploreEvent e) => Get<Journeys>().IsNew(e) && (e.showType != TripFind.Lodger || Get<Journeys>().CanMeet(e.successReward));

    [Login(LoginStage.Rest)]
    void Tell() { if (Guest is { id: not "", gone: false } guest) Send("ADV_GLOBAL_EVENT", new ADV_GLOBAL_EVENT_Data { eid = guest.id, ret = ADV_OUT_EVENT_Data.Waits }); }

    /// <summary>False when the answer is meant for somebody else.</summary>
    internal bool Meet(ADV_OUT_INTERACT_Data d)
    {
        if (Server.Tables.GetCfgExploreEvent(d.eid) is not { isGlobal: 1 } e) return false;
        Demand(d.eid == Guest.id && !Guest.gone, $"{d.eid} is not there");
        if (e.eventType != TripEvent.Fight) { Take(e); return true; }
        Demand(d.clerkIds.Count is > 0 and <= Most && d.clerkIds.Distinct().Count() == d.clerkIds.Count, "one to three go");
        var team = d.clerkIds.ConvertAll(Get<Clerks>().Free);
        var fight = new Fight(Server.Tables, team, Server.Tables.GetCfgEnemy(e.bossId)!, Get<GameClock>().IsNight, Server.Random);
        var found = new RewardReport();
        if (fight.Won)
        {
            Guest.gone = true;
            Get<Switches>().Unlock((Opens.Beaten, e.bossId));
            Get<Tasks>().Count(Deed.Fights, 1, e.bossId);
            foreach (var kind in new[] { "RD50", "RD51", "RD52" }) found.Merge(Journeys.Report(Get<Gifts>().Draw(Journeys.RewardOf(kind, e.areaId))));
            Get<Journeys>().LearnOf(Server.Tables.GetCfgExploreMap(e.mapId)!, found);
            foreach (var (id, count) in found.T1) Get<Purse>().Add(id, count);
            foreach (var (id, count) in found.T2) Get<Bag>().Add(id, count);
        }
        foreach (var clerk in team) Get<Clerks>().Tire(clerk.gid, Tiring);
        Send("ADV_GLOBAL_EVENT", new ADV_GLOBAL_EVENT_Data { eid = e.id, fd = fight.Rounds, nr = found, ret = fight.Won ? ADV_OUT_EVENT_Data.Won : ADV_OUT_EVENT_Data.Lost });
        return true;
    }

    /// <summary>A team may have been quicker: then it is only gone.</summary>
    void Take(CfgExploreEvent e)
    {
        Guest.gone = true;
        var found = new RewardReport();
        bool fresh = Get<Journeys>().IsNew(e);
        if (fresh && e.showType != TripFind.Lodger) Get<Journeys>().Open(e, found);
        Send("ADV_GLOBAL_EVENT", new ADV_GLOBAL_EVENT_Data { eid = e.id, nr = found, ret = ADV_OUT_EVENT_Data.Won });
        if (fresh && e.showType == TripFind.Lodger) Get<Gifts>().Give([new() { rewardType = CfgReward.Lodger, item = e.successReward, count = 1 }], RewardReason.ADV_EVENT);
    }
}
