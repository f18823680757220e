using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Flowers in the house that carry a sun petal and a moon petal anew each real day.</summary>
[Tells(Deed.Petals)]
public sealed class PickPoints : Topic
{
    const string Sun = "M12", Moon = "M13";

    OrderedDictionary<string, PickPoint> Points => Today<OrderedDictionary<string, PickPoint>>("petals");

    protected internal override void Tick()
    {
        if (Points.Count > 0) return;
        foreach (var row in Server.Tables._cfgPickPoints) Points[row.id] = new() { pid = row.id, sun = 1, moon = 1 };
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

    /// <summary>Both petals are there again.</summary>
    internal void Bloom(string id)
    {
        var point = Point(id);
        point.sun = point.moon = 1;
        Send("PICK_POINT", point);
    }

    PickPoint Point(string id)
    {
        Demand(Points.TryGetValue(id, out var point), $"there is no flower {id}");
        return point;
    }

    void Take(PickPoint point, string petal)
    {
        Send("PICK_POINT", point);
        Get<Tasks>().Count(Deed.Petals, 1, petal);
        Get<Gifts>().Give([Gifts.Money(petal, 1)], RewardReason.PICK);
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("PICK_INFO", new PICK_INFO_Data { all = [.. Points.Values] });
}
