using Lamplight.Rules;

namespace Lamplight.Server;

// What developers need not wait for.
partial class Journeys
{
    /// <summary>The first that is on its way is home.</summary>
    internal void BringOne()
    {
        var first = All.Find(j => j.told.st != Home);
        Demand(first != null, "no car is on its way");
        Hurry(first.told.cid);
    }

    /// <summary>As if the time until the next event had passed, or until the end of the way.</summary>
    internal void SkipAhead(string car)
    {
        var journey = Find(car);
        var (told, loc) = (journey.told, journey.told.loc);
        Demand(told.st != Home, $"{car} is here already");
        long next = told.st == Out && journey.ahead.Count > 0 ? loc.fms + journey.ahead[0].at * (long)Second : journey.end;
        long spared = Math.Max(0, next - Now);
        loc.fms -= spared;
        journey.end -= spared;
        SendPlace(journey);
    }

    /// <summary>Drives to any place that is open, with whoever has time.</summary>
    internal void SetOff(string id)
    {
        var car = Get<Garage>().Car(id);
        var team = Get<Clerks>().Everybody.Where(Get<Clerks>().IsFree).Take(Server.Tables.GetCfgCarrier(id)!.cap).ToList();
        var places = Server.Tables._cfgExploreAreas.FindAll(IsOpen);
        Demand(!IsOut(id) && team.Count > 0 && places.Count > 0, $"{id} cannot leave");
        Start(car, Server.Random.Pick(places), team, []);
    }

    /// <summary>One of everything that can be found there.</summary>
    internal void GiveFinds(IEnumerable<CfgExploreArea> places) => Get<Gifts>().Give(
        places.SelectMany(a => new[] { "RD50", "RD51", "RD52" }.SelectMany(kind => Server.Tables.GetAllRewardParts(RewardOf(kind, a.id)))).DistinctBy(p => p.item), RewardReason.ADV_END);
}
