using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Flowers in the house that carry a sun petal and a moon petal anew each real day.</summary>
[Tells(Deed.Petals)]
public sealed class PickPoints : Topic
{
    const string Sun = "M12", Moon = "M13";

    sealed class Bed { public OrderedDictionary<string, PickPoint> points = []; public long end; }
    Bed All => State<Bed>("flowers");
    OrderedDictionary<string, PickPoint> Points => All.points;

    protected internal override void Tick()
    {
        if (!Get<Cycles>().HasTurned(Cycles.Day, ref All.end) && Points.Count > 0) return;
        foreach (var row in Server.Tables._cfgPickPoints)
        {
            if (!Points.TryGetValue(row.id, out var point)) Points[row.id] = point = new() { pid = row.id };
            (point.sun, point.moon) = (Math.Min(15, point.sun + 1), Math.Min(3, point.moon + 1));
        }
        SendAll();
    }

    [Request("PICK_GET_SUN")]
    void PickSun(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.sun > 0 && !Get<GameClock>().IsNight, "no sun petal there");
        int all = point.sun;
        point.sun = 0;
        Take(point, Sun, all);
    }

    [Request("PICK_GET_MOON")]
    void PickMoon(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.moon > 0 && Get<GameClock>().IsNight, "no moon petal there");
        int all = point.moon;
        point.moon = 0;
        Take(point, Moon, all);
    }

    /// <summary>Both petals are there again.</summary>
    internal void Bloom(string id)
    {
        var point = Point(id);
        (point.sun, point.moon) = (Math.Max(1, point.sun), Math.Max(1, point.moon));
        Send("PICK_POINT", point);
    }

    PickPoint Point(string id)
    {
        Demand(Points.TryGetValue(id, out var point), $"there is no flower {id}");
        return point;
    }

    void Take(PickPoint point, string petal, int all)
    {
        Send("PICK_POINT", point);
        Get<Tasks>().Count(Deed.Petals, all, petal);
        Get<Gifts>().Give([Gifts.Money(petal, all)], RewardReason.PICK);
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("PICK_INFO", new PICK_INFO_Data { all = [.. Points.Values] });
}
