using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Flowers in the house that carry a sun petal and a moon petal anew each real day.</summary>
public sealed class PickPoints : Topic
{
    const string Round = "SHOP_D", Sun = "M12", Moon = "M13";

    public sealed class Bed
    {
        public long end;
        public OrderedDictionary<string, PickPoint> points = [];
    }

    Bed Mine => State<Bed>("petals");
    long looked;

    protected internal override void Tick()
    {
        if (Now < looked) return;
        looked = Now + 10_000;
        long end = Get<Cycles>().EndOf(Round);
        if (Mine.end == end) return;
        (Mine.end, Mine.points) = (end, new(Server.Tables._cfgPickPoints.ToDictionary(p => p.id, p => new PickPoint { pid = p.id, sun = 1, moon = 1 })));
        SendAll();
    }

    [Request("PICK_GET_SUN")]
    void PickSun(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.sun > 0 && !Get<GameClock>().IsNight, "no sun petal there");
        point.sun--;
        Take(point, Sun);
    }

    [Request("PICK_GET_MOON")]
    void PickMoon(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.moon > 0 && Get<GameClock>().IsNight, "no moon petal there");
        point.moon--;
        Take(point, Moon);
    }

    PickPoint Point(string id)
    {
        Demand(Mine.points.TryGetValue(id, out var point), $"there is no flower {id}");
        return point;
    }

    void Take(PickPoint point, string petal)
    {
        Send("PICK_POINT", point);
        Get<Tasks>().Count(Deed.Petals, 1, petal);
        Get<Gifts>().Give([Gifts.Money(petal, 1)], RewardReason.PICK);
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("PICK_INFO", new PICK_INFO_Data { all = [.. Mine.points.Values] });
}
