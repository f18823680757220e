using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Server;

namespace Lamplight.Bench;

/// <summary>Somebody plays for three months with little time: how far he comes, what is new on each day, and whether he still wishes for something.</summary>
static class Months
{
    const int Days = 90;
    /// <summary>Seconds between two things that he does.</summary>
    const double Pace = 2;

    public static void Run()
    {
        Task.WaitAll([Task.Run(() => Tell(15, [8.2, 20.9])), Task.Run(() => Tell(40, [8.2, 13.6, 20.9]))]);
    }

    static void Tell(int minutes, double[] hours)
    {
        var first = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        using var core = new ServerCore(Hall.Content, now: new DateTimeOffset(first).ToUnixTimeMilliseconds(), empty: true) { Random = new Random(7) };
        var regular = new Regular(core, Pace);
        var lines = new List<string>();
        regular.Begin();
        var undone = new Dictionary<string, (int, int)>();
        var before = regular.Reached;
        for (int day = 1; day <= Days; day++)
        {
            regular.Live(first.Date.AddDays(day - 1), day == 1 ? [12, 13.3, 20.9] : hours, (double)minutes / hours.Length);
            var now = regular.Reached;
            lines.Add($"{day,3} {string.Join(' ', now.Select(n => $"{n.Key} {n.Value}"))} M1 {regular.Purse["M1"]} | {string.Join(", ", now.Where(n => n.Value > before[n.Key]).Select(n => n.Key))}");
            before = now;
            foreach (var t in regular.Today) undone[t.Item1] = (undone.GetValueOrDefault(t.Item1).Item1 + t.Item2, undone.GetValueOrDefault(t.Item1).Item2 + 1);
        }
        lines.AddRange(regular.Tally.OrderByDescending(t => t.Value).Take(45).Select(t => $"{t.Key} {t.Value / 90.0:0.0}"));
        lines.AddRange(undone.OrderBy(u => u.Key).Select(u => $"({u.Key} {u.Value}"));
        lock (typeof(Months)) foreach (var line in lines.Prepend($"{minutes} minutes a day")) Row.Say(line);
    }
}
