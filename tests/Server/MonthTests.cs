using System.Text;

namespace Lamplight.Tests.Server;

/// <summary>Somebody plays for a month. For three months, and with little time: <c>bench months</c>.</summary>
public sealed class MonthTests : ServerTest
{
    const string RealMoney = "M1001";
    const int Days = 30, FestivalDays = 3;
    static readonly double[] firstDay = [12, 12.4, 12.8, 13.3, 15, 20.9], everyDay = [8.2, 13.6, 20.9];

    readonly Regular regular;

    public MonthTests() : base(empty: true)
    {
        Core.Random = new Random(7);
        regular = new(Core);
    }

    [Fact]
    public void Every_currency_comes_and_goes_and_bananas_never_run_out()
    {
        var first = DateTime.UnixEpoch.AddMilliseconds(Noon).Date;
        int poor = 0;
        regular.Begin();
        for (int day = 0; day < Days; day++)
        {
            regular.Live(first.AddDays(day), day == 0 ? firstDay : everyDay);
            poor = regular.MostBananas < 500 ? poor + 1 : 0;
            Assert.True(poor < 3, $"three days without bananas until day {day + 1}\n{Book}");
        }
        // Two festivals lie in other months.
        foreach (var begin in new[] { new DateTime(first.Year, 8, 10), new DateTime(first.Year, 9, 20) })
            for (int i = 0; i < FestivalDays; i++) regular.Live(begin.AddDays(i), everyDay);

        var faults = regular.Purse.Keys.Where(id => id != RealMoney && FaultOf(id) != "").Select(id => $"{id} {FaultOf(id)}");
        Assert.True(!faults.Any(), $"{string.Join('\n', faults)}\n{Book}");
        Assert.DoesNotContain(Log, text => text.Contains(" failed: "));
    }

    /// <summary>Nothing when it is still earned late in the month, or in its festival, and is spent too.</summary>
    string FaultOf(string currency)
    {
        bool festive = Core.Tables._cfgOperateActivity.Exists(a => a.currency == currency);
        var entries = regular.Book.Where(b => b.Key.Currency == currency).ToLookup(b => b.Key.Came, b => b.Value);
        return !entries[true].Any(b => festive || b.Last > Days / 2) ? "comes from nowhere"
            : !entries[false].Any() ? "has no use"
            : regular.Purse[currency] > entries[true].Sum(b => b.Sum) / 2 && !Regular.Steps.ContainsValue(currency) ? "piles up" : "";
    }

    string Book
    {
        get
        {
            var text = new StringBuilder();
            foreach (var currency in regular.Book.GroupBy(b => b.Key.Currency))
            {
                text.Append($"{currency.Key}: {regular.Purse[currency.Key]}");
                foreach (var side in currency.GroupBy(b => b.Key.Came))
                    text.Append(side.Key ? ", from " : ", to ").AppendJoin(", ", side.OrderByDescending(b => b.Value.Sum).Select(b => $"{b.Key.Doing} {b.Value.Sum}"));
                text.AppendLine();
            }
            return text.ToString();
        }
    }
}
