using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Flowers in the house that carry a sun petal and a moon petal anew each real day.</summary>
[Tells(Deed.Petals)]
public sealed class PickPoints : Topic
{
    const string Sun = Coins.SunPetals, Moon = Coins.MoonPetals;
    const int MostSuns = 15, MostMoons = 3, DayMs = 24 * 60 * 60 * 1000;

    sealed class Meadow { public OrderedDictionary<string, PickPoint> points = []; public long end; }

    OrderedDictionary<string, PickPoint> Points => State<Meadow>("flowers").points;

    protected internal override void Tick()
    {
        var all = State<Meadow>("flowers");
        long before = all.end;
        if (!Get<Cycles>().HasTurned(Cycles.Day, ref all.end)) return;
        // Each day brings one more of both, also while the player is away. Where summer time begins it is shorter.
        int days = before == 0 ? 1 : (int)Math.Clamp((all.end - before + DayMs / 2) / DayMs, 1, MostSuns);
        foreach (var row in Server.Tables._cfgPickPoints)
        {
            if (!Points.TryGetValue(row.id, out var point)) Points[row.id] = point = new() { pid = row.id };
            (point.sun, point.moon) = (Math.Min(MostSuns, point.sun + days), Math.Min(MostMoons, point.moon + days));
        }
        SendAll();
    }

    [Request("PICK_GET_SUN")]
    void PickSun(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.sun > 0 && Get<GameClock>().MayBe(night: false), "no sun petal there");
        (int suns, point.sun) = (point.sun, 0);
        Take(point, Sun, suns);
    }

    [Request("PICK_GET_MOON")]
    void PickMoon(PICK_GET_Data d)
    {
        var point = Point(d.pid);
        Demand(point.moon > 0 && Get<GameClock>().MayBe(night: true), "no moon petal there");
        (int moons, point.moon) = (point.moon, 0);
        Take(point, Moon, moons);
    }

    /// <summary>There is at least one petal of each again.</summary>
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

    void Take(PickPoint point, string petal, int count)
    {
        Send("PICK_POINT", point);
        Get<Tasks>().Count(Deed.Petals, count, petal);
        Get<Gifts>().Give([Gifts.Money(petal, count)], RewardReason.PICK);
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("PICK_INFO", new PICK_INFO_Data { all = [.. Points.Values] });
}
