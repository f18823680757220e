namespace Lamplight.Tests.Server;

public sealed class FrameTests : ServerTest
{
    /// <summary>What comes back for a frame that a logged-in client would never send.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("7", "")]
    [InlineData("null", "")]
    [InlineData("{", "")]
    [InlineData("[1,2]", "")]
    [InlineData("""{"event":"GET_GAME_TIME","data":{"_s":5}}{}""", "")]
    [InlineData("""{"event":5,"data":{"_s":5}}""", "")]
    [InlineData("""{"event":"GET_GAME_TIME","data":"text"}""", "")]
    [InlineData("""{"event":"GET_GAME_TIME","data":{"_s":99999999999}}""", "TIME_GAME_MS")]
    [InlineData("""{"event":"NO_SUCH_THING","data":{"_s":5}}""", "5")]
    [InlineData("""{"event":"SWITCH_GET_INFO","data":{"_s":5,"switchTypes":{"a":1}}}""", "CURRENCY_MULTI ITEM_ALL ERROR 5")]
    [InlineData("""{"event":"SWITCH_GET_INFO","data":{"_s":5,"switchTypes":null}}""", "SWITCH_INFO 5")]
    [InlineData("""{"event":"SWITCH_GET_INFO","data":{"_s":5,"switchTypes":["S3",null]}}""", "SWITCH_INFO 5")]
    [InlineData("""{"event":"CLERK_SET_NAME","data":{"_s":5,"gid":"C001-1","name":"   "}}""", "CURRENCY_MULTI ITEM_ALL ERROR 5")]
    // The order of the members and a key that stands twice are no faults.
    [InlineData("""{"data":{"_e":"GET_GAME_TIME","_e":"GET_GAME_TIME","_s":5},"event":"GET_GAME_TIME"}""", "TIME_GAME_MS 5")]
    public void Odd_frames_get_the_answer_they_deserve(string frame, string answer)
    {
        var client = new RawClient(Core).Login();
        client.Heard.Clear();
        client.Session.Receive(frame);
        Assert.Equal(answer, string.Join(' ', client.Names));
        client.Ask("GET_GAME_TIME");
        Assert.Equal(["TIME_GAME_MS", "2"], client.Names);
    }

    [Fact]
    public void What_no_client_needs_is_answered_all_the_same()
    {
        var client = new RawClient(Core).Login();
        string[] unasked =
        [
            "CLERK_WIELD", "CLERK_UNWIELD", "CLERK_GIVE_GIFT", "PRODUCTION_GET_INFO", "PRODUCTION_PICK_UP", "DORM_CLERK_MOVE_OR_SWAP", "DORM_UNLOCK",
            "SCHEME_CHOOSE_ACTIVITY", "WISH_SEED_DEL", "MISSION_OCCUR_CANCEL", "SHOP_CHIRRA_ORDER",
            "SHOP_PAYAPP_ORDER", "PLAY_BEGIN_GAME", "PLAY_END_GAME", "PLAY_GET_GAMES", "PLAY_OFFLINE_ALL", "PLAY_OFFLINE_BEGIN", "PLAY_ONLINE_ALL",
        ];
        foreach (string name in unasked)
        {
            client.Ask(name);
            Assert.True(client.Heard is [var only] && int.TryParse(only, out _), $"{name}: {string.Join(' ', client.Heard)}");
        }
    }

    [Fact]
    public void Who_floods_the_server_is_put_out_and_nobody_else()
    {
        var (good, bad, deep, long_) = (new RawClient(Core).Login(), new RawClient(Core).Login("bad"), new RawClient(Core), new RawClient(Core));
        for (int i = 0; i < 5000; i++) bad.Ask("GET_GAME_TIME");
        for (int i = 0; i < 100; i++) deep.Session.Receive("{\"event\":\"GET_GAME_TIME\",\"data\":" + string.Concat(Enumerable.Repeat("{\"a\":", 5000)));
        for (int i = 0; i < 100; i++) long_.Session.Receive(new string('[', 300_000));
        Assert.Equal((1008, 1008, 1008), (bad.Ended, deep.Ended, long_.Ended));
        good.Ask("GET_GAME_TIME");
        Assert.Contains("TIME_GAME_MS", good.Names);
        Assert.True(Log.Count < 20);
    }

    [Fact]
    public void Nothing_is_done_for_a_stranger()
    {
        var client = new RawClient(Core);
        client.Ask("GET_GAME_TIME");
        Assert.Empty(client.Heard);
        Assert.Equal(4001, client.Ended);
    }

    [Fact]
    public void Every_request_that_the_client_knows_is_acknowledged()
    {
        var client = new RawClient(Core).Login();
        foreach (var name in Core.Tables._opCodeServer.Values.Where(name => !name.Contains("LOGIN")))
        {
            client.Ask(name);
            Assert.True(int.TryParse(client.Heard.LastOrDefault(), out _), name);
        }
        Assert.Equal(0, client.Ended);
        Assert.DoesNotContain(Log, text => text.Contains("failed"));
    }

    [Fact]
    public void A_name_cannot_pass_for_the_mark_of_a_packed_frame()
    {
        var client = new RawClient(Core).Login();
        client.Ask("CLERK_SET_NAME", "\"gid\":\"C001-1\",\"name\":\"_c\"");
        Assert.DoesNotContain("\"_c\"", client.Heard[0]);
        Assert.Equal("_c", (string)client.Last("CLERK_NAME")!["nm"]!);
    }
}
