using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class CoreTextTests : EngineTest
{
    [Theory]
    [InlineData(-5, "00:00", "00:00:00", "0天0小时", "0分钟0秒", "0分钟")]
    [InlineData(59.9, "00:59", "00:00:59", "0天0小时", "0分钟59秒", "0分钟")]
    [InlineData(3600, "01:00:00", "01:00:00", "0天1小时", "1小时0分钟0秒", "1小时")]
    [InlineData(90061, "1:01:01:01", "1天", "1天1小时", "1天1小时1分钟1秒", "1天1小时")]
    public void Spans_of_time_are_read_as_clocks_and_in_words(float seconds, string clock, string left, string days, string words, string rough) =>
        Assert.Equal([clock, left, days, words, rough], [
            Durations.SecondsToString(seconds), Durations.FormatTimeBySec(seconds), Durations.SecondsToDayAndHour(seconds),
            Durations.SecondsToStringFormat(seconds), Durations.SecondsToStringFormat(seconds, hideSecond: true, hideMinute: true)]);

    [Theory]
    [InlineData("{NickName}，{LodgerSelf}说{Gift:LG1001}", "a｛NickName｝［b］，温小满说")]
    [InlineData("{Gift:none}{lodger:L002}{what}", "{Gift:none}")]
    [InlineData("好\U0001F600的\u2728", "好的")]
    public void Names_are_put_in_once(string text, string begins)
    {
        ConfigManager.Init(Folders.Content);
        GameManager.selfGame._nickName = "a{NickName}[b]";
        Assert.StartsWith(begins, GameTexts.GetPatternText(text, "L037"));
    }

    [Theory]
    [InlineData("\U0001F600\u2764\uFE0F ", "暖灯公寓！")]
    [InlineData("\U0001F600=^.^=", "=＾.＾=！")]
    public void A_house_called_by_little_faces_alone_is_spoken_of_as_one_without_a_name(string name, string says)
    {
        ConfigManager.Init(Folders.Content);
        GameManager.selfGame._nickName = name;
        Assert.Equal(says, GameTexts.GetPatternText("{NickName}！"));
    }

    [Fact]
    public void Short_marks_become_colour_and_lines() => Assert.Equal("a<color=red>b</color>\nc\nd", GameTexts.ToColoredString(@"a[b]^c\nd"));

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("calc.exe", false)]
    public void Only_pages_are_opened(string url, bool opens) => Assert.Equal(opens, Host.OpenBrowser(url));
}
