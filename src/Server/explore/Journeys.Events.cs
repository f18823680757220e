using Lamplight.Rules;

namespace Lamplight.Server;

// What happens on the way. Each place has its stations; at the last one somebody bars the way, and waits for the player to watch the fight.
partial class Journeys
{
    const int Won = ADV_OUT_EVENT_Data.Won, Lost = ADV_OUT_EVENT_Data.Lost, Waits = ADV_OUT_EVENT_Data.Waits;
    /// <summary>Stamina that an event and a lost fight cost each of them.</summary>
    const int Tiring = 2, Beaten = 8;
    /// <summary>A tool digs out one thing for so much of what it is worth.</summary>
    const int Digging = 5;
    /// <summary>Percent of how often an errand, a chest or a lodger's trace comes up, and how often somebody runs off after a defeat.</summary>
    const int Often = 35, RunsOff = 12;

    /// <summary>Small things that have been met, the latest last: others come first.</summary>
    List<string> Told => State<List<string>>("told");

    /// <summary>Draws what they will meet: at each station something small, and what there still is to be found.</summary>
    void Plan(Journey journey, CfgExploreArea area, int seconds)
    {
        journey.yield = Report(Get<Gifts>().Draw(RewardOf("RD50", area.id)));
        // Whoever drifts past on the raft is left in peace, and can't carry much.
        if (journey.told.cid == Raft)
            foreach (var part in new[] { journey.yield.T1, journey.yield.T2 })
                foreach (var id in part.Keys.ToArray()) part[id] = (part[id] + 1) / 2;
        var here = Server.Tables._cfgExploreEvents.FindAll(e => e.areaId == area.id && (e.id.StartsWith("EY0") || e.id.StartsWith("EYN")) && (e.eventType == TripEvent.Plain || journey.told.cid != Raft));
        foreach (var (station, i) in area.path.Select((station, i) => (station, i)))
        {
            var there = here.FindAll(e => e.Station == station);
            // Nobody passes the one who bars the way before he has been beaten once.
            var plain = there.FindAll(e => e.eventType == TripEvent.Plain);
            var small = plain.OrderBy(e => Told.LastIndexOf(e.id)).ThenBy(_ => Server.Random.Next()).Take(2).ToList();
            Told.RemoveAll(id => small.Exists(e => e.id == id));
            Told.AddRange(small.Select(e => e.id));
            List<CfgExploreEvent> events = [.. small, .. there.Where(e => e.eventType != TripEvent.Plain && Comes(journey, e) && !(e.eventType == TripEvent.Discovery && HasGuard(there)))];
            double from = (i + 0.4) / (area.path.Count + 0.4), step = 0.6 / (area.path.Count + 0.4) / Math.Max(1, events.Count);
            foreach (var (e, k) in events.OrderBy(e => e.eventType == TripEvent.Fight).Select((e, k) => (e, k)))
                journey.ahead.Add(new() { eid = e.id, at = (int)(seconds * (from + step * k)) });
        }
        journey.ahead.Sort((a, b) => a.at.CompareTo(b.at));
        MeetFirst(journey, area);
    }

    /// <summary>The very first opponent waits right behind the camp, so that the player learns how to fight. He is not met a second time on that trip.</summary>
    void MeetFirst(Journey journey, CfgExploreArea area)
    {
        if (journey.told.cid == Raft || Get<Lessons>().IsDone(EnumTutorial.Explore) || Get<Switches>().Count(Opens.Beaten) > 0) return;
        if (Server.Tables.GetCfgExploreEvent("EYD001") is not { } first || first.areaId != area.id) return;
        journey.ahead.RemoveAll(a => Server.Tables.GetCfgExploreEvent(a.eid) is { eventType: TripEvent.Fight } e && e.pointId == first.pointId);
        journey.ahead.Insert(0, new() { eid = first.id });
    }

    bool HasGuard(List<CfgExploreEvent> there) => there.Exists(IsGuard);
    bool IsGuard(CfgExploreEvent e) => e.eventType == TripEvent.Fight && Server.Tables.GetCfgAdvPoint(e.pointId)?.boss == e.bossId;

    /// <summary>Whether it can happen on this trip: what is found once is not found again.</summary>
    bool Comes(Journey journey, CfgExploreEvent e)
    {
        if (e.eventType == TripEvent.Dig) return BestTool(journey) != null;
        if (e.needItem != "" && !journey.told.its.ContainsKey(e.needItem)) return false;
        return e.eventType switch
        {
            TripEvent.Fight => IsGuard(e) || !Get<Switches>().IsOpen(Opens.Beaten, e.bossId) || Server.Random.Next(100) < Often,
            TripEvent.Discovery => IsNew(e),
            TripEvent.Chest or TripEvent.Errand => Server.Random.Next(100) < Often,
            _ => true,
        };
    }

    CfgExploreItem? BestTool(Journey journey) => journey.told.its.Keys.Select(Server.Tables.GetCfgExploreItem).OfType<CfgExploreItem>().Where(i => i.advItemFlag == Tool).MaxBy(i => i.type);

    /// <summary>What has done its work does not come home.</summary>
    static void Use(Journey journey, string item)
    {
        if (journey.told.its.TryGetValue(item, out int count) && count > 1) journey.told.its[item] = count - 1;
        else journey.told.its.Remove(item);
    }

    internal bool IsNew(CfgExploreEvent e) => e.showType switch
    {
        TripFind.Lodger => !Get<FrontDesk>().HasMet(e.successReward) && !All.Exists(j => j.met.Contains(e.successReward)),
        TripFind.Shop => Server.Tables.GetCfgExploreMap(e.mapId) is { shopId: not "" } map && !Get<Switches>().IsOpen(Opens.Shop, map.shopId),
        _ => e.successReward.Split(',') is [var type, var id] && !Get<Switches>().IsOpen(type, id),
    };

    void Happen(Journey journey, CfgExploreEvent e)
    {
        // Another team has been quicker.
        if (e.eventType == TripEvent.Discovery && !IsNew(e)) return;
        var told = new ADV_OUT_EVENT_Data { eid = e.id, idx = journey.events.Count + 1, ret = Won, tid = e.task };
        journey.events.Add(told);
        if (IsGuard(e) && Get<Switches>().IsOpen(Opens.Landmark, e.pointId) && Fight(journey, e).Won)
        {
            told.af = 1;
            Tire(journey, told, Tiring);
            Pass(journey, e, told, []);
            return;
        }
        // Who is still a stranger, or too strong today, waits for the player.
        if (IsGuard(e))
        {
            told.ret = Waits;
            journey.told.ies[e.pointId] = "";
            Send("ADV_OUT_NEW_EVENT", new ADV_OUT_NEW_EVENT_Data { cid = journey.told.cid, ne = told });
            SendWaiting(journey);
            return;
        }
        Tire(journey, told, Tiring);
        switch (e.eventType)
        {
            // A brawl on the roadside needs nobody to watch it.
            case TripEvent.Fight:
                told.ret = Fight(journey, e).Won ? Won : Lost;
                if (told.ret == Won) Beat(e, told, "RD51");
                break;
            case TripEvent.Dig:
                var tool = BestTool(journey)!;
                Find(told, "RD51", tool.type / Digging);
                journey.tool = tool.id;
                Use(journey, tool.id);
                journey.extra.Merge(told.nr);
                break;
            case TripEvent.Chest:
                journey.told.ses["chest"] = e.id;
                Send("ADV_TREASURE_BOX", new ADV_TREASURE_BOX_Data { cid = journey.told.cid });
                break;
            // Somebody waits for an answer.
            case TripEvent.Errand:
                told.ret = Waits;
                journey.told.ses[e.id] = e.task;
                SendWaiting(journey);
                break;
            case TripEvent.Discovery: Discover(journey, e, told); break;
            default:
                if (e.find != "") told.nr.T2[e.find] = 1;
                break;
        }
        // What a place yields lies along the whole way.
        if (e.eventType == TripEvent.Plain) Share(journey, told);
        if (e.eventType != TripEvent.Dig) journey.told.tr.Merge(told.nr);
        Send("ADV_OUT_NEW_EVENT", new ADV_OUT_NEW_EVENT_Data { cid = journey.told.cid, ne = told });
        SendRewards(journey);
    }

    /// <summary>It is the player's from now on; on the map it waits to be looked at.</summary>
    void Discover(Journey journey, CfgExploreEvent e, ADV_OUT_EVENT_Data told)
    {
        Open(journey, e, told);
        Use(journey, e.needItem);
        journey.told.ses[e.id] = "";
        SendWaiting(journey);
    }

    /// <summary>The player has looked at a discovery, or has answered somebody.</summary>
    [Request("ADV_OUT_INTERACT")]
    void Answer(ADV_OUT_INTERACT_Data d)
    {
        if (Get<Roamers>().Meet(d)) return;
        var journey = Find(d.cid);
        var e = Server.Tables.GetCfgExploreEvent(d.eid);
        Demand(e != null && journey.told.ses.ContainsKey(d.eid), $"{d.eid} waits for nothing");
        if (Server.Tables.GetCfgAdvTask(e.task) is { } task)
        {
            Demand(d.suc != Won || task.needItem == "" || journey.told.its.ContainsKey(task.needItem), $"nobody has taken {task.needItem} along");
            var told = journey.events.Last(t => t.eid == d.eid);
            told.ret = d.suc == Won ? Won : Lost;
            if (told.ret == Won)
            {
                Find(told, "RD51", 2);
                Open(journey, e, told);
                journey.told.tr.Merge(told.nr);
            }
            Send("ADV_OUT_NEW_EVENT", new ADV_OUT_NEW_EVENT_Data { cid = d.cid, ne = told });
            SendRewards(journey);
        }
        journey.told.ses.Remove(d.eid);
        SendWaiting(journey);
    }

    internal static string RewardOf(string kind, string area) => $"{kind}{area[2]}{area[3..]}";

    /// <summary>Deals what the place yields out over the plain events that are still to come.</summary>
    void Share(Journey journey, ADV_OUT_EVENT_Data told)
    {
        int more = journey.ahead.Count(a => Server.Tables.GetCfgExploreEvent(a.eid)!.eventType == TripEvent.Plain) + 1;
        foreach (var (left, found) in new[] { (journey.yield.T1, told.nr.T1), (journey.yield.T2, told.nr.T2) })
            foreach (var id in left.Keys.ToArray())
            {
                int now = left[id] / more + (Server.Random.Next(more) < left[id] % more ? 1 : 0);
                left[id] -= now;
                if (now > 0) found[id] = found.GetValueOrDefault(id) + now;
            }
    }

    void Find(ADV_OUT_EVENT_Data told, string kind, int times = 1)
    {
        for (int i = 0; i < times; i++) told.nr.Merge(Report(Get<Gifts>().Draw(RewardOf(kind, Server.Tables.GetCfgExploreEvent(told.eid)!.areaId))));
    }

    internal static RewardReport Report(List<CfgReward> parts)
    {
        var report = new RewardReport();
        foreach (var part in parts) (part.rewardType == CfgReward.Money ? report.T1 : report.T2)[part.item] = Math.Max(1, part.count);
        return report;
    }

    /// <summary>News of somebody who would like to move in reaches the house with the car.</summary>
    void Open(Journey journey, CfgExploreEvent e, ADV_OUT_EVENT_Data told)
    {
        if (e.showType == TripFind.Lodger) journey.met.Add(e.successReward);
        else Open(e, told.nr);
    }

    /// <summary>A new place, a story, a letter, a market, a pond, or an intruder who was seen far from the house.</summary>
    internal void Open(CfgExploreEvent e, RewardReport found)
    {
        if (e.showType == TripFind.Shop && Server.Tables.GetCfgExploreMap(e.mapId) is { } map)
            Get<Switches>().Unlock(new[] { map.shopId, map.fShopId }.Where(s => s != "").Select(s => (Opens.Shop, s)));
        else if (e.successReward.Split(',') is [var type, var id])
        {
            Get<Switches>().Unlock((type, id));
            found.T7[e.successReward] = 1;
            if (e.showType == TripFind.Story) Get<Tasks>().Count(Deed.Collectables, 1, id);
        }
    }

    /// <summary>Stories and letters that lie about on the maps; each is found once.</summary>
    internal int StillToFind => Server.Tables._cfgExploreEvents.Count(e => e is { eventType: TripEvent.Discovery, showType: TripFind.Story, isGlobal: 0 } && IsNew(e));

    /// <summary>A place is won with the last of those who bar the way there.</summary>
    [Counts(Deed.Conquests)]
    int Conquered(string only) => Server.Tables._cfgAdvPoints.Where(p => p.boss != "").GroupBy(p => p.areaId)
        .Count(guards => (only == "" || guards.Key == only) && Get<Switches>().IsOpen(Opens.Landmark, guards.Last().id));

    void SendWaiting(Journey journey) => Send("ADV_OUT_IA_EV_ALL", new ADV_OUT_IA_EV_ALL_Data { cid = journey.told.cid, ies = journey.told.ies, ses = journey.told.ses });

    // ---- fights -----------------------------------------------------------------------------------

    /// <summary>Those who have not got lost.</summary>
    List<ClerkData> TeamOf(Journey journey) => [.. journey.told.clks.Select(Get<Clerks>().Find).OfType<ClerkData>().Where(c => c.lt == 0)];

    Fight Fight(Journey journey, CfgExploreEvent e)
    {
        var enemy = Server.Tables.GetCfgEnemy(e.bossId)!;
        var fight = new Fight(Server.Tables, TeamOf(journey), enemy, Get<GameClock>().IsNight, Server.Random, Server.Tables.Courage(journey.told.its.Keys, first: Get<Switches>().Count(Opens.Beaten) == 0));
        if (fight.Won)
        {
            Get<Tasks>().Count(Deed.Fights, 1, enemy.id);
            if (enemy.IsBoss) Get<Tasks>().Count(Deed.Bosses, 1, enemy.id);
        }
        return fight;
    }

    [Request("ADV_OUT_FIGHT")]
    void FightNow(ADV_OUT_FIGHT_Data d)
    {
        var journey = Find(d.cid);
        Demand(journey.told.ies.Remove(d.pid), $"nobody waits at {d.pid}");
        var told = journey.events.Last(t => t.ret == Waits && Server.Tables.GetCfgExploreEvent(t.eid) is { eventType: TripEvent.Fight } at && at.pointId == d.pid);
        var e = Server.Tables.GetCfgExploreEvent(told.eid)!;
        var fight = Fight(journey, e);
        SendWaiting(journey);
        told.ret = fight.Won ? Won : Lost;
        if (fight.Won) { Pass(journey, e, told, fight.Rounds); return; }
        Tire(journey, told, Beaten);
        if (Server.Random.Next(100) < RunsOff) Lose(journey, told);
        Send("ADV_OUT_NEW_EVENT", new ADV_OUT_NEW_EVENT_Data { cid = d.cid, ne = told, fd = fight.Rounds });
        SendRewards(journey);
        Get<Bargains>().Begin(CfgTriggerGoods.Defeat);
    }

    /// <summary>The way behind whoever barred it is free, with all that lies there.</summary>
    void Pass(Journey journey, CfgExploreEvent e, ADV_OUT_EVENT_Data told, List<ADV_FIGHT_Data> rounds)
    {
        Beat(e, told, "RD52");
        journey.told.tr.Merge(told.nr);
        Send("ADV_OUT_NEW_EVENT", new ADV_OUT_NEW_EVENT_Data { cid = journey.told.cid, ne = told, fd = rounds });
        SendRewards(journey);
        foreach (var behind in Server.Tables._cfgExploreEvents.Where(b => b.pointId == e.pointId && b.eventType == TripEvent.Discovery && b.needItem == "" && IsNew(b))) Happen(journey, behind);
    }

    /// <summary>His spoils; of the first time also what he knows how to make. If he barred the way, it is free now.</summary>
    void Beat(CfgExploreEvent e, ADV_OUT_EVENT_Data told, string spoils)
    {
        Find(told, spoils);
        bool first = !Get<Switches>().IsOpen(Opens.Beaten, e.bossId);
        Get<Switches>().Unlock((Opens.Beaten, e.bossId));
        if (first) LearnOf(Server.Tables.GetCfgExploreMapByArea(e.areaId)!, told.nr);
        if (!IsGuard(e)) return;
        Get<Switches>().Unlock((Opens.Landmark, e.pointId));
    }

    /// <summary>A recipe for something of those parts that the player cannot make yet.</summary>
    internal void LearnOf(CfgExploreMap map, RewardReport found)
    {
        var unknown = Server.Tables._cfgRecipes.FindAll(r => (map.furniture.Contains(r.theme) || map.cloth.Contains(r.theme)) && !Get<Switches>().IsOpen(r.SwitchType, r.recipeId));
        if (unknown.Count == 0) return;
        var recipe = Server.Random.Pick(unknown);
        Get<Switches>().Unlock((recipe.SwitchType, recipe.recipeId));
        found.MATERIAL_RECIPE[recipe.recipeId] = 1;
    }

    void Tire(Journey journey, ADV_OUT_EVENT_Data told, int stamina)
    {
        double rest = journey.told.clks.Select(Get<Clerks>().Find).OfType<ClerkData>().Sum(c => Server.Tables.SkillBonus(c.skl, "rest"));
        int cost = (int)Math.Ceiling(stamina * (1 - Math.Min(rest, 80) / 100));
        foreach (var gid in journey.told.clks)
            if (Get<Clerks>().Tire(gid, cost) is > 0 and var lost) told.dif[gid] = new() { sp = -lost };
    }

    /// <summary>Somebody runs off in the confusion, but never the last one.</summary>
    void Lose(Journey journey, ADV_OUT_EVENT_Data told)
    {
        var here = TeamOf(journey).ConvertAll(c => c.gid);
        if (here.Count < 2) return;
        var gid = Server.Random.Pick(here);
        Get<Clerks>().GoMissing(gid);
        (told.dif[gid] = told.dif.GetValueOrDefault(gid) ?? new()).lost = 1;
    }

    /// <summary>The chest that a team has found opens for an advert.</summary>
    [Advert(CfgAd.Chest)]
    void OpenChest(ADVERT_REWARD_Data d, CfgAd ad)
    {
        TakeChest();
        Get<Gifts>().Give(ad.rewardId, RewardReason.ADVERT_PLAY);
    }

    /// <summary>Its dog goes home, also when the player does not want it.</summary>
    internal void TakeChest()
    {
        var journey = All.Find(j => j.told.ses.ContainsKey("chest"));
        Demand(journey != null, "no chest was found");
        journey.told.ses.Remove("chest");
        Send("ADV_TREASURE_BOX", new ADV_TREASURE_BOX_Data());
        foreach (var other in All.Where(j => j.told.ses.ContainsKey("chest"))) Send("ADV_TREASURE_BOX", new ADV_TREASURE_BOX_Data { cid = other.told.cid });
    }
}
