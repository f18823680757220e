using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Play;

/// <summary>With days of 60 minutes and months of 28 days.</summary>
public sealed class TimeDataTests
{
    public TimeDataTests() => ConfigManager.Init(Folders.Content);

    [Theory]
    [InlineData("0-3-27 0:59:59", 1, "1-0-0 0:0:0")]
    [InlineData("0-0-0 0:0:0", -1, "-1-3-27 0:59:59")]
    [InlineData("0-0-0 0:0:0", 3600 * 28, "0-1-0 0:0:0")]
    [InlineData("2-1-0 0:0:0", -3600 * 28 * 5, "1-0-0 0:0:0")]
    public void Seconds_carry_both_ways(string from, int seconds, string to)
    {
        var time = Parse(from);
        time.AddSecond(seconds);
        Assert.Equal(to, time.ToString());
    }

    [Fact]
    public void Borders_crossed_are_counted()
    {
        Assert.Equal("0-0-1 1:1:1", Parse("0-3-27 0:59:59").TimeChanged(1).ToString());
        Assert.Equal("0-0-0 0:0:1", Parse("0-0-0 0:5:5").TimeChanged(1).ToString());
    }

    [Fact]
    public void Night_begins_with_its_first_minute() => Assert.Equal([false, true, true, false], new[] { 39, 40, 59, 60 }.Select(m => TimeData.FromMs(m * 60_000L).IsNight));

    static TimeData Parse(string text)
    {
        int[] n = [.. text.Split('-', ' ', ':').Select(int.Parse)];
        return new(n[0], n[1], n[2], n[3], n[4], n[5]);
    }
}
