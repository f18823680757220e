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
    long AheadAt(long time) => (long)Server.Zone.GetUtcOffset(DateTimeOffset.FromUnixTimeMilliseconds(time)).TotalMilliseconds;

    /// <summary>What the clocks show now, in milliseconds since 1970.</summary>
    long Here => Now + AheadAt(Now);

    /// <summary>When they show that: the first time where summer time ends, and the next moment where it begins and they leave that out.</summary>
    long When(long here)
    {
        long before = here - AheadAt(here - DayMs), after = here - AheadAt(before);
        return here - AheadAt(after) == after ? after : before;
    }

    /// <summary>Until when the client knows what the day allows, and the time of day that it was told.</summary>
    (long End, long Ahead) known;

    protected internal override void Tick()
    {
        var now = (EndOf(Day), AheadAt(Now));
        if (known != default && known != now) foreach (var part in Topics.Mornings) part.Run(Player);
        known = now;
    }

    /// <summary>End of each round that runs.</summary>
    internal Dictionary<string, long> Ends => Server.Tables._cfgCycle.Select(c => (c.cycleId, End: EndOf(c))).Where(c => c.End > 0).ToDictionary(c => c.cycleId, c => c.End);

    /// <summary>When the present round ends, in Unix milliseconds; 0 when none runs or it never ends.</summary>
    public long EndOf(string id) => Server.Tables.GetCfgCycle(id) is { } cycle ? EndOf(cycle) : 0;
    long EndOf(CfgCycle cycle) => RoundOf(cycle) is { End: > 0 and var end } ? When(end) : 0;

    /// <summary>When it has begun.</summary>
    internal long BeginOf(string id) => Server.Tables.GetCfgCycle(id) is { } cycle && RoundOf(cycle) is { End: > 0, Begin: var begin } ? When(begin) : 0;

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
            long today = Here / DayMs;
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

    /// <summary>False for what costs or brings the money of a festival that does not run.</summary>
    internal bool IsTimeFor(params IEnumerable<string> money) =>
        Server.Tables._cfgOperateActivity.TrueForAll(a => a.currency == "" || !money.Contains(a.currency) || EndOf(a.id) > 0);

    /// <summary>When a festival takes this money out of use; 0 for what always counts.</summary>
    internal long EndOfMoney(params IEnumerable<string> money) =>
        Server.Tables._cfgOperateActivity.Where(a => a.currency != "" && money.Contains(a.currency)).Select(a => EndOf(a.id)).DefaultIfEmpty().Min();

    /// <summary>What the clocks show when the present round begins and ends.</summary>
    (long Begin, long End) RoundOf(CfgCycle cycle)
    {
        long here = Here, clock = ((cycle.hour * 60 + cycle.min) * 60 + cycle.sec) * 1000L;
        return cycle.cycleType switch
        {
            CfgCycle.Daily => Every(clock - DayMs, DayMs),
            // The first day of all, 1 January 1970, was a Thursday.
            CfgCycle.Weekly => Every((cycle.wday - 4L) * DayMs + clock, 7L * DayMs),
            CfgCycle.Since => Every(Start(cycle.year), cycle.every),
            CfgCycle.Yearly => ThisYear(),
            CfgCycle.OfAccount => Within(Arrived / DayMs * DayMs, Arrived % DayMs + cycle.every),
            CfgCycle.Once => Within(Read(cycle.begin), LengthOf(cycle)),
            _ => default,
        };

        (long, long) Every(long first, long span) => here < first ? default : Within(here - (here - first) % span, span);
        (long, long) Within(long first, long span) => here >= first && here < first + span ? (first, first + span) : default;
        long Start(int year) => Unix(new DateTime(year, cycle.month, cycle.mday)) + clock;
        (long, long) ThisYear()
        {
            int year = DateTime.UnixEpoch.AddMilliseconds(here).Year;
            // A festival may reach over the turn of the year.
            return Within(Start(year - 1), cycle.every) is var last && last != default ? last : Within(Start(year), cycle.every);
        }
    }

    /// <summary>The first days of an account begin when its owner has found his way: before that he sees nothing of them. Days are counted by the calendar.</summary>
    long Arrived => Get<Lessons>().Finished is { } at ? at + AheadAt(at) : Here / DayMs * DayMs;

    static long Read(string date) => Unix(DateTime.Parse(date, CultureInfo.InvariantCulture));
    static long Unix(DateTime date) => (long)(date - DateTime.UnixEpoch).TotalMilliseconds;
}
