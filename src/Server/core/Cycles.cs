using System.Globalization;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// The rounds of shops, tasks and festivals. What begins anew with each is kept with <see cref="Topic.Today"/> and <see cref="Topic.During"/>.
/// </summary>
public sealed class Cycles : Topic
{
    /// <summary>Begins at midnight, and on Monday.</summary>
    public const string Day = "SHOP_D", Week = "ZL01_PW";
    internal const int DayMs = 24 * 60 * 60 * 1000;

    /// <summary>Milliseconds by which the time of day is ahead of the world's.</summary>
    long Zone => (long)Server.Zone.TotalMilliseconds;

    /// <summary>Until when the client knows what the day allows.</summary>
    long known;

    protected internal override void Tick()
    {
        long end = EndOf(Day);
        if (known != 0 && known != end) foreach (var part in Topics.Mornings) part.Run(Player);
        known = end;
    }

    /// <summary>End of each round that runs.</summary>
    internal Dictionary<string, long> Ends => Server.Tables._cfgCycle.Select(c => (c.cycleId, End: EndOf(c))).Where(c => c.End > 0).ToDictionary(c => c.cycleId, c => c.End);

    /// <summary>When the present round ends, in Unix milliseconds; 0 when none runs or it never ends.</summary>
    public long EndOf(string id) => Server.Tables.GetCfgCycle(id) is { } cycle ? EndOf(cycle) : 0;

    /// <summary>Whether another round than the one known runs now.</summary>
    /// <param name="known">When that one ends; from now on the present one.</param>
    internal bool HasTurned(string id, ref long known)
    {
        long before = known;
        known = EndOf(id);
        if (known == before) return false;
        if (known == 0 || before == 0) return true;
        long later = known - before, length = LengthOf(Server.Tables.GetCfgCycle(id)!);
        // In accounts that were put back by some days the same round ends a little off, and where the clocks are changed or the player has travelled the next one by some hours.
        // Who flies west over midnight is in the day before again, which he has had.
        return later >= length - DayMs / 2 || later <= -length;
    }

    sealed class Lived { public long day; }

    /// <summary>Days of the calendar since 1970. Who flies west over midnight keeps the one that he has begun.</summary>
    internal long Date
    {
        get
        {
            long today = (Now + Zone) / DayMs;
            var lived = State<Lived>("date");
            if (lived.day != today + 1) lived.day = today;
            return lived.day;
        }
    }

    static long LengthOf(CfgCycle cycle) => cycle.cycleType switch
    {
        CfgCycle.Daily => DayMs,
        CfgCycle.Weekly => 7L * DayMs,
        CfgCycle.Once => Read(cycle.end) - Read(cycle.begin),
        _ => cycle.every,
    };

    /// <summary>When the present round has begun; of those that last for a while.</summary>
    internal long BeginOf(string id) => Server.Tables.GetCfgCycle(id) is not { } cycle ? 0
        : cycle.cycleType == CfgCycle.Once ? Read(cycle.begin) - Zone
        : cycle.cycleType == CfgCycle.OfAccount ? Midnight(Arrived) : EndOf(cycle) - cycle.every;

    /// <summary>The first days of an account begin when its owner has found his way: before that he sees nothing of them.</summary>
    long Arrived => Get<Lessons>().Finished ?? Midnight(Now);

    /// <summary>Days are counted by the calendar, also those of an account.</summary>
    long Midnight(long time) => time - (time + Zone) % DayMs;

    /// <summary>False for what costs or brings the money of a festival that does not run.</summary>
    internal bool IsTimeFor(params IEnumerable<string> money) =>
        Server.Tables._cfgOperateActivity.TrueForAll(a => a.currency == "" || !money.Contains(a.currency) || EndOf(a.id) > 0);

    /// <summary>When a festival takes this money out of use; 0 for what always counts.</summary>
    internal long EndOfMoney(params IEnumerable<string> money) =>
        Server.Tables._cfgOperateActivity.Where(a => a.currency != "" && money.Contains(a.currency)).Select(a => EndOf(a.id)).DefaultIfEmpty().Min();

    long EndOf(CfgCycle cycle)
    {
        long time = Now + Zone, clock = ((cycle.hour * 60 + cycle.min) * 60 + cycle.sec) * 1000L;
        long end = cycle.cycleType switch
        {
            CfgCycle.Daily => After(clock, DayMs),
            // The first day of all, 1 January 1970, was a Thursday.
            CfgCycle.Weekly => After((cycle.wday + 3L) % 7 * DayMs + clock, 7L * DayMs),
            CfgCycle.Since => Start(cycle.year) is var start && time >= start ? After(start, cycle.every) : 0,
            CfgCycle.Yearly => ThisYear(),
            CfgCycle.OfAccount => Within(Arrived + Zone, Arrived + Zone + cycle.every),
            CfgCycle.Once => Within(Read(cycle.begin), Read(cycle.end)),
            _ => 0,
        };
        return end == 0 ? 0 : end - Zone;

        long After(long first, long every) => first + ((time - first) / every + (time >= first ? 1 : 0)) * every;
        long Within(long from, long to) => time >= from && time < to ? to : 0;
        long Start(int year) => Unix(new DateTime(year, cycle.month, cycle.mday)) + clock;
        long ThisYear()
        {
            int year = DateTime.UnixEpoch.AddMilliseconds(time).Year;
            // A festival may reach over the turn of the year.
            return Math.Max(Within(Start(year - 1), Start(year - 1) + cycle.every), Within(Start(year), Start(year) + cycle.every));
        }
    }

    static long Read(string date) => Unix(DateTime.Parse(date, CultureInfo.InvariantCulture));
    static long Unix(DateTime date) => (long)(date - DateTime.UnixEpoch).TotalMilliseconds;
}
