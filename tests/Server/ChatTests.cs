using System.Text.Json.Nodes;

namespace Lamplight.Tests.Server;

public sealed class ChatTests : ServerTest
{
    readonly RawClient one, two;

    public ChatTests()
    {
        (one, two) = (new RawClient(Core).Login("one"), new RawClient(Core).Login("two"));
        one.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100002\"");
        two.Ask("INFO_ADD_FRIEND", "\"fid\":\"100001\"");
    }

    static void Say(RawClient who, string to, string text, string channel = "C1") => who.Ask("CHAT_SEND_MSG", $"\"c\":\"{channel}\",\"tid\":\"{to}\",\"msg\":{JsonValue.Create(text).ToJsonString()}");
    static string[] Missed(RawClient who) => [.. who.Last("CHAT_MSG_LIST")!["msgs"]!.AsArray().Select(m => (string)m!["msg"]!)];

    [Fact]
    public void Words_reach_a_friend_at_once_or_when_he_comes_and_none_that_a_broken_line_has_swallowed_is_lost()
    {
        Core.Tick(Core.Now + 1000);
        Say(one, "100002", "伞 <3");
        Assert.Equal("伞 <3", (string)two.Last("CHAT_MSG")!["msg"]!);
        two.Session.Close();
        Core.Tick(Core.Now + 60_000);
        Say(one, "100002", "门口");
        var back = new RawClient(Core).Login("two");
        Assert.Equal(["伞 <3", "门口"], Missed(back));
        // That login may have been lost on the way, too, and the next ones. He has heard the one after which he says something, and gets all once more for safety.
        for (int i = 0; i < 4; i++)
        {
            Core.Tick(Core.Now + 60_000);
            back = new RawClient(Core).Login("two");
            Assert.Equal(["伞 <3", "门口"], Missed(back));
        }
        for (int left = 2; left >= 0; left -= 2)
        {
            Core.Tick(Core.Now + 1000);
            back.Ask("GET_GAME_TIME");
            Core.Tick(Core.Now + 60_000);
            back = new RawClient(Core).Login("two");
            Assert.Equal(left, Missed(back).Length);
        }
    }

    [Theory]
    [InlineData("100003", "你好", "C1")]    // a stranger
    [InlineData("100002", "  ", "C1")]
    [InlineData("100002", "去 死", "C1")]
    [InlineData("100002", "一张纸条", "C2")]    // only guests leave notes
    public void What_nobody_should_read_does_not_arrive(string to, string text, string channel)
    {
        var third = new RawClient(Core).Login("third");
        two.Heard.Clear();
        third.Heard.Clear();
        Say(one, to, text, channel);
        Assert.NotNull(one.Heard.Find(t => t.Contains("\"ERROR\"")));
        Assert.Empty(two.Heard.Concat(third.Heard));
    }

    [Fact]
    public void The_longest_message_has_1024_characters()
    {
        Say(one, "100002", new('长', 1024));
        Assert.NotNull(two.Last("CHAT_MSG"));
        two.Heard.Clear();
        Say(one, "100002", new('长', 1025));
        Assert.Empty(two.Heard);
    }
}
