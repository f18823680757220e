using System.Text.Json.Nodes;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class MatchTests : ServerTest
{
    sealed record Guest(RawClient Client, string Uid)
    {
        public InfoFriend Card => new() { fid = Uid, nm = Uid };
    }

    Guest Come(string who)
    {
        var client = new RawClient(Core).Login(who);
        return new(client, (string)client.Last("LOGIN_BEGIN")!["uid"]!);
    }

    static readonly InfoFriend neighbour = new() { fid = "N0001" };

    long now = Noon;
    void Pass(int seconds) { for (int i = 0; i < seconds; i++) Core.Tick(now += 1000); }

    void Begin(Match match, params Guest[] guests) => Assert.True(Core.Work("a match", () =>
    {
        foreach (var guest in guests) Core.Find(guest.Uid)!.Get<Table>().Sit(match.Game);
        Core.Matches.Begin(match, guests.Select(g => g.Uid));
    }));

    int Coins(Guest guest) => Core.Find(guest.Uid)!.Get<Purse>()["M14"];

    static void Put(Guest guest, int x, int y) => guest.Client.Ask("PLAY_FIVE_ROUND", $"\"x\":{x},\"y\":{y}");

    [Fact]
    public void Two_players_play_five_in_a_row()
    {
        var (black, white) = (Come("black"), Come("white"));
        Begin(new FiveMatch(Core, [black.Card, white.Card]), black, white);
        Assert.Equal(-1, (int)white.Client.Last("PLAY_FIVE_START")!["infos"]![0]!["color"]!);

        Put(white, 7, 7);
        Assert.NotNull(white.Client.Last("ERROR"));
        for (int i = 0; i < 4; i++) { Put(black, i, 0); Put(white, i, 1); }
        Put(black, 3, 1);
        Assert.NotNull(black.Client.Last("ERROR"));
        Pass(20);
        Put(black, 4, 0);
        Assert.Equal(0, (int)white.Client.Last("PLAY_ONLINE_END")!["index"]!);
        Assert.Equal((5, 1), (Coins(black), Coins(white)));
        // Whoever says once more how it has ended gets nothing more.
        black.Client.Ask("PLAY_ONLINE_END", "\"gameId\":\"GAME302\",\"index\":0");
        Assert.Equal(5, Coins(black));
    }

    /// <summary>A game that one has left at once pays nobody: both may be the same.</summary>
    [Theory]
    [InlineData(true, 0, 0)]
    [InlineData(true, 20, 5)]
    [InlineData(false, 0, 5)]
    public void Who_leaves_or_sleeps_has_lost(bool leaves, int after, int won)
    {
        var (black, white) = (Come("black"), Come("white"));
        Begin(new FiveMatch(Core, [black.Card, white.Card]), black, white);
        Pass(after);
        if (leaves)
        {
            black.Client.Ask("PLAY_ONLINE_END", "\"gameId\":\"GAME302\",\"index\":1");
            Assert.Equal(black.Uid, (string)white.Client.Last("PLAY_ONLINE_QUIT")!["fid"]!);
        }
        else
        {
            Pass(32);
            Assert.Null(white.Client.Last("PLAY_FIVE_ROUND")!["ch"]);
            // It was on its way for a second.
            Pass(31);
            Put(white, 7, 7);
            Assert.NotNull(white.Client.Last("PLAY_FIVE_ROUND")!["ch"]);
            Pass(32);
            Assert.Equal(1, (int)white.Client.Last("PLAY_ONLINE_END")!["index"]!);
        }
        Assert.Equal((leaves ? 0 : 1, won), (Coins(black), Coins(white)));
        // A round that does not count takes nothing either.
        if (won == 0) Assert.Equal(0, (int)white.Client.Last("PLAY_TIMES")!["fn"]!);
    }

    [Fact]
    public void Whose_line_breaks_the_other_does_not_wait_for_without_knowing()
    {
        var (black, white) = (Come("black"), Come("white"));
        Begin(new FiveMatch(Core, [black.Card, white.Card]), black, white);
        black.Client.Session.Close();
        Pass(1);
        Assert.Equal((black.Uid, 0), Told());
        Come("black");
        Pass(1);
        Assert.Equal((black.Uid, 1), Told());

        (string, int) Told() { var who = white.Client.Last("PLAY_USER_ONLINE")!; return ((string)who["uid"]!, (int)who["ol"]!); }
    }

    [Fact]
    public void A_match_goes_on_after_a_broken_line_and_a_neighbour_answers()
    {
        var black = Come("black");
        Begin(new FiveMatch(Core, [black.Card, neighbour]), black);
        Put(black, 7, 7);
        black.Client.Session.Close();
        Pass(5);
        var again = Come("black");
        again.Client.Ask("PLAY_RECONNECT");
        Assert.Equal(2, again.Client.Last("PLAY_FIVE_START")!["chs"]!.AsArray().Count);
        Put(again, 0, 0);
        Assert.NotNull(again.Client.Last("PLAY_FIVE_ROUND"));
        // The computer sleeps for a while, and the neighbour has missed his time.
        again.Client.Heard.Clear();
        Core.Tick(now += 3_600_000);
        Assert.NotNull(again.Client.Last("PLAY_FIVE_ROUND")!["ch"]);
    }

    [Fact]
    public void Who_was_away_is_told_the_end_until_he_has_seen_it_or_it_is_no_news_any_more()
    {
        var (black, white) = (Come("black"), Come("white"));
        Begin(new FiveMatch(Core, [black.Card, white.Card]), black, white);
        black.Client.Session.Close();
        Pass(40);
        black = Come("black");
        // The first answer may have been lost.
        for (int i = 0; i < 2; i++) Assert.Equal("1 1", Told(black));
        // He had put a stone just when his line broke.
        Put(black, 0, 0);
        Assert.Null(black.Client.Last("ERROR"));
        black.Client.Ask("PLAY_ONLINE_END", "\"gameId\":\"GAME302\",\"index\":1");
        Assert.Equal(" ", Told(black));
        Assert.Equal("1 5", Told(white));
        Core.Tick(now += 3_600_000);
        Assert.Equal(" ", Told(white));

        static string Told(Guest guest)
        {
            guest.Client.Heard.Clear();
            guest.Client.Ask("PLAY_RECONNECT");
            return $"{guest.Client.Last("PLAY_ONLINE_END")?["index"]} {guest.Client.Last("PLAY_PAID")?["multi"]!["M14"]}";
        }
    }

    /// <summary>The requests of this client are numbered through all of its connections.</summary>
    Guest At(string who)
    {
        var client = new RawClient(Core);
        client.Ask("BRINMAR_SDK_LOGIN", $"\"deviceid\":\"{who}\"");
        return new(client.Login(who), (string)client.Last("LOGIN_BEGIN")!["uid"]!);
    }

    /// <summary>He has read how one match has ended, and the next one has begun when his line breaks.</summary>
    [Fact]
    public void The_end_of_a_match_that_is_told_again_does_not_end_the_next()
    {
        var (first, second) = (At("first"), At("second"));
        for (int match = 0; match < 2; match++)
        {
            Begin(new FiveMatch(Core, [first.Card, second.Card]), first, second);
            if (match == 0) second.Client.Ask("PLAY_ONLINE_END", "\"gameId\":\"GAME302\",\"index\":1");
            else
            {
                first.Client.Session.Close();
                first = At("first");
            }
            first.Client.Session.Receive("""{"event":"PLAY_ONLINE_END","data":{"_s":50,"gameId":"GAME302","index":0}}""");
            Assert.Equal(match == 1, Core.Matches.Of(first.Uid) != null);
            Pass(1);
        }
    }

    /// <summary>The line breaks before the answer, and the client sends the flick again when it is his turn once more.</summary>
    [Fact]
    public void A_flick_that_comes_again_is_not_made_twice()
    {
        string Flick(Guest guest, int number)
        {
            guest.Client.Heard.Clear();
            guest.Client.Session.Receive($$$"""{"event":"PLAY_ONLINE_ROUND","data":{"_s":{{{number}}},"gameId":"GAME301","data":"{\"player\":1,\"x\":90,\"y\":10}"}}""");
            return string.Join(' ', guest.Client.Names);
        }
        var (first, second) = (At("first"), At("second"));
        Begin(new FootballMatch(Core, [first.Card, second.Card]), first, second);
        Pass(4);
        Assert.Equal("PLAY_ONLINE_ROUND 50", Flick(first, 50));
        Pass(8);
        Assert.Equal("PLAY_ONLINE_ROUND 50", Flick(second, 50));
        Pass(8);
        first.Client.Session.Close();
        first = At("first");
        Assert.Equal("50", Flick(first, 50));
        Assert.Equal("PLAY_ONLINE_ROUND 51", Flick(first, 51));
    }

    [Fact]
    public void A_match_of_football_ends_in_time_however_quickly_both_flick()
    {
        var (first, second) = (Come("first"), Come("second"));
        Begin(new FootballMatch(Core, [first.Card, second.Card]), first, second);
        for (int i = 0; i < 200; i++)
        {
            Pass(1);
            foreach (var guest in new[] { first, second }) guest.Client.Ask("PLAY_ONLINE_ROUND", """ "gameId":"GAME301","data":"{\"player\":1,\"x\":90,\"y\":10}" """);
        }
        Assert.Null(Core.Matches.Of(first.Uid));
    }

    [Fact]
    public void Who_was_in_a_match_when_the_server_ended_gets_his_stake_back()
    {
        var black = Come("black");
        Assert.True(Core.Work("a stake", () =>
        {
            var me = Core.Find(black.Uid)!;
            me.Get<Purse>().Add("M5", 1);
            for (int i = 0; i <= Core.Tables._cfgConstant.freePlayNum; i++) me.Get<Table>().Sit(Core.Tables.GetCfgSmallGame("GAME302")!);
        }));
        int rest = Core.Find(black.Uid)!.Get<Purse>()["M5"];
        Come("black");
        Assert.Equal(rest + 1, Core.Find(black.Uid)!.Get<Purse>()["M5"]);
    }

    /// <param name="away">Seconds. After four the next one has his turn, or after three he himself once more when the server has thrown a six.</param>
    [Theory]
    [InlineData(1, "PLAY_FLY_DICE", 1)]
    [InlineData(4, "PLAY_FLY_DICE", 1)]
    [InlineData(4, "PLAY_FLY_MOVE", 1)]
    [InlineData(3, "PLAY_FLY_MOVE", 6)]
    public void For_whom_was_played_while_his_line_was_broken_hears_no_refusal(int away, string move, int chance)
    {
        Core.Random = new(chance);
        var me = Come("me");
        Begin(new FlightMatch(Core, [me.Card, neighbour, new() { fid = "N0002" }, new() { fid = "N0003" }]), me);
        me.Client.Session.Close();
        Pass(away);
        me = Come("me");
        me.Client.Ask(move, "\"index\":0");
        Assert.Null(me.Client.Last("ERROR"));
    }

    [Fact]
    public void Four_play_aeroplane_chess_to_the_end()
    {
        Core.Random = new(3);
        var me = Come("me");
        Begin(new FlightMatch(Core, [neighbour, me.Card, new() { fid = "N0002" }, new() { fid = "N0003" }]), me);
        me.Client.Ask("PLAY_FLY_DICE");
        Assert.NotNull(me.Client.Last("ERROR"));
        JsonNode? rank = null;
        int rolls = 0;
        for (int i = 0; i < 6000 && rank == null; i++)
        {
            me.Client.Heard.Clear();
            Pass(1);
            rank = me.Client.Last("PLAY_FLY_RANK");
            if (me.Client.Last("PLAY_FLY_ROUND") is not { } round || (int)round["round"]! % 4 != 1) continue;
            me.Client.Ask("PLAY_FLY_DICE");
            rolls++;
            for (int plane = 3; plane <= 7 && me.Client.Last("PLAY_FLY_MOVE") == null; plane++)
            {
                me.Client.Ask("PLAY_FLY_MOVE", $"\"index\":{plane}");
                Assert.True(plane > 3 || me.Client.Last("ERROR") != null, "the plane of another one");
            }
            rank ??= me.Client.Last("PLAY_FLY_RANK");
        }
        Assert.InRange(rolls, 20, 400);
        int place = rank!["uids"]!.AsArray().ToList().FindIndex(u => (string)u! == me.Uid);
        Assert.Equal(new[] { 8, 5, 3, 1 }[place], Coins(me));
    }
}
