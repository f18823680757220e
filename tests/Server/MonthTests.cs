using System.Text;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>
/// Somebody plays for a month as anybody might: he looks in three times a day, does what there is to do, spends what he has and never pays real money.
/// How he does it stands in MonthTests.Visit.cs.
/// </summary>
public sealed partial class MonthTests : HouseTest
{
    const int Days = 30, FestivalDays = 3;
    static readonly double[] firstDay = [12, 12.4, 12.8, 13.3, 15, 20.9], everyDay = [8.2, 13.6, 20.9];

    /// <summary>What he does whenever he looks in, in this order.</summary>
    (string Name, Action Do)[] Visit =>
    [
        ("letters", ReadLetters),
        ("flowers", PickFlowers),
        ("rent", CollectRent),
        ("trips", SendTeams),
        ("garden", Harvest),
        ("kitchen", Cook),
        ("board", ServeBoard),
        ("lodgers", CareForLodgers),
        ("wishes", HearWishes),
        ("fair", PlayGames),
        ("tasks", ClaimTasks),
        ("house", Build),
        ("house", LookOn),
        ("wishes", GrantWishes),
        ("trips", CallTeams),
    ];

    /// <summary>And what he does once a day.</summary>
    (string Name, Action Do)[] Evening =>
    [
        ("boat", StrokeBoat),
        ("pond", Fish),
        ("friends", VisitFriends),
        ("workshop", MakeThings),
        ("statue", RaiseStatue),
        ("clerks", TrainClerks),
        ("cans", OpenCans),
        ("festival", Celebrate),
        ("shops", Spend),
    ];

    /// <summary>What came and went, by what he was doing, and on which day it did last.</summary>
    readonly Dictionary<(string Currency, bool Came, string Doing), (long Sum, int Last)> book = [];
    readonly Dictionary<string, int> purse = [];
    string doing = "at first";
    int day, mostBananas;

    void Note(string currency, int change)
    {
        var entry = (currency, change > 0, doing);
        book[entry] = (book.GetValueOrDefault(entry).Sum + Math.Abs(change), day);
    }

    void CountMoney()
    {
        foreach (var id in Tables._cfgCurrency.Select(c => c.currency))
        {
            int now = Of(id), change = now - purse.GetValueOrDefault(id);
            purse[id] = now;
            if (change != 0) Note(id, change);
        }
        mostBananas = Math.Max(mostBananas, purse["M1"]);
    }

    void Live(DateTime date, double[] hours)
    {
        foreach (double hour in hours)
        {
            doing = "away";
            Come((date.AddHours(hour) - DateTime.UnixEpoch.AddMilliseconds(Core.Now)).TotalHours);
            foreach (var part in hour == hours[^1] ? [.. Visit, .. Evening] : Visit)
            {
                doing = part.Name;
                part.Do();
            }
        }
    }

    [Fact]
    public void Every_currency_comes_and_goes_and_bananas_never_run_out()
    {
        var first = DateTime.UnixEpoch.AddMilliseconds(Noon).Date;
        int poor = 0;
        Begin();
        for (day = 1; day <= Days; day++)
        {
            mostBananas = 0;
            Live(first.AddDays(day - 1), day == 1 ? firstDay : everyDay);
            poor = mostBananas < 500 ? poor + 1 : 0;
            Assert.True(poor < 3, $"three days without bananas until day {day}\n{Book}");
        }
        // Two festivals lie in other months.
        foreach (var begin in new[] { new DateTime(first.Year, 8, 10), new DateTime(first.Year, 9, 20) })
            for (int i = 0; i < FestivalDays; i++, day++) Live(begin.AddDays(i), everyDay);

        var faults = purse.Keys.Where(id => id != RealMoney && FaultOf(id) != "").Select(id => $"{id} {FaultOf(id)}");
        Assert.True(!faults.Any(), $"{string.Join('\n', faults)}\n{Book}");
        Assert.DoesNotContain(Log, text => text.Contains(" failed: "));
    }

    /// <summary>Nothing when it is still earned late in the month, or in its festival, and is spent too.</summary>
    string FaultOf(string currency)
    {
        bool festive = Tables._cfgOperateActivity.Exists(a => a.currency == currency);
        var entries = book.Where(b => b.Key.Currency == currency).ToLookup(b => b.Key.Came, b => b.Value);
        return !entries[true].Any(b => festive || b.Last > Days / 2) ? "comes from nowhere"
            : !entries[false].Any() ? "has no use"
            : purse[currency] > entries[true].Sum(b => b.Sum) / 2 && !steps.ContainsValue(currency) ? "piles up" : "";
    }

    string Book
    {
        get
        {
            var text = new StringBuilder();
            foreach (var currency in book.GroupBy(b => b.Key.Currency))
            {
                text.Append($"{currency.Key}: {purse[currency.Key]}");
                foreach (var side in currency.GroupBy(b => b.Key.Came))
                    text.Append(side.Key ? ", from " : ", to ").AppendJoin(", ", side.OrderByDescending(b => b.Value.Sum).Select(b => $"{b.Key.Doing} {b.Value.Sum}"));
                text.AppendLine();
            }
            return text.ToString();
        }
    }
}
