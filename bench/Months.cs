using Lamplight.Server;
using Lamplight.Tests.Server;

namespace Lamplight.Bench;

/// <summary>Two players with little time play for three months: how far they come, what is new on each day, and whether there is still something to save for.</summary>
static class Months
{
    const int Days = 90;
    /// <summary>Seconds from one thing that they do to the next.</summary>
    const double Pace = 3;
    /// <summary>Until this day something new should come every few days, afterwards every week.</summary>
    const int Settled = 60;
    /// <summary>From then on there is a kitchen.</summary>
    const int Begun = 2;
    /// <summary>Who has earned so many days for nothing has no wish left.</summary>
    const int MostSaved = 4;

    static readonly DateTime first = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public static void Run()
    {
        var players = new[] { Task.Run(() => Play(15, [8.2, 20.9])), Task.Run(() => Play(40, [8.2, 13.6, 20.9])) };
        foreach (var player in players) player.Result();
    }

    /// <summary>What is left to do is to tell of it.</summary>
    static Action Play(int minutes, double[] hours)
    {
        using var core = new ServerCore(Hall.Content, now: new DateTimeOffset(first).ToUnixTimeMilliseconds(), empty: true) { Random = new Random(7) };
        var regular = new Regular(core, Pace);
        regular.Begin();
        List<string> days = [];
        var (most, last, early, late, rich, hungry) = (regular.Reached, 0, 0, 0, 0, 0);
        for (int day = 1; day <= Days; day++)
        {
            long before = Earned(regular);
            regular.Live(first.Date.AddDays(day - 1), day == 1 ? [12, 13.3, 20.9] : hours, (double)minutes / hours.Length);
            if (regular.Purse["M1"] > MostSaved * (Earned(regular) - before)) rich++;
            bool starving = regular.HasStarving;
            if (starving && day > Begun) hungry++;
            var now = regular.Reached;
            // Stories and posts come all the time.
            var news = now.Where(n => n.Value > most[n.Key] && n.Key is not ("story" or "post")).Select(n => n.Key).ToList();
            foreach (var kind in news) most[kind] = now[kind];
            days.Add($"{day,3}{now["level"],7}{now["place"],8}{now["lodger"],9}{regular.Purse["M1"],9}   {(news.Count > 0 ? string.Join(", ", news) : $"nothing for {day - last}")}{(starving ? " (hunger)" : "")}");
            if (day <= Settled) early = Math.Max(early, day - last);
            else late = Math.Max(late, day - last);
            if (news.Count > 0) last = day;
        }
        return () =>
        {
            Row.Say($"{minutes} minutes a day");
            Row.Say("day  level  places  lodgers  bananas  new");
            foreach (var day in days) Row.Say(day);
            Row.Write($"longest way to something new until day {Settled}", $"{early} days", "5 days");
            Row.Write("  afterwards", $"{late} days", "7 days");
            Row.Write($"evenings with more than {MostSaved} days' income", $"{rich}", "0");
            Row.Write("evenings with somebody who has nothing to eat", $"{hungry}", "0");
            Row.Say("");
        };
    }

    static long Earned(Regular regular) => regular.Book.Where(b => b.Key is { Currency: "M1", Came: true }).Sum(b => b.Value.Sum);
}
