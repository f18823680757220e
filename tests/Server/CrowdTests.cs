using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

/// <summary>Nobody takes so much of the server that too little is left for the others.</summary>
public sealed class CrowdTests : ServerTest
{
    [Fact]
    public void Who_does_not_log_in_loses_the_line()
    {
        RawClient[] silent = [.. Enumerable.Range(0, 500).Select(_ => new RawClient(Core))];
        Assert.Equal(40, silent.Count(c => c.Session.IsOpen));
        var player = new RawClient(Core).Login();
        var typing = new RawClient(Core);
        typing.Ask("BRINMAR_SDK_LOGIN", "\"deviceid\":\"one who waits for his code\"");
        Core.Tick(Core.Now + 12_000);
        Assert.Equal((0, true, true), (silent.Count(c => c.Session.IsOpen), player.Session.IsOpen, typing.Session.IsOpen));
        Core.Tick(Core.Now + 600_000);
        Assert.Equal((true, false), (player.Session.IsOpen, typing.Session.IsOpen));
    }

    [Fact]
    public void An_address_has_so_many_new_accounts_an_hour()
    {
        int Made(string address, int first) => Enumerable.Range(first, 30).Count(i => new RawClient(Core, address).Login($"{address} {i}").Last("LOGIN_DONE") != null);
        Assert.Equal((20, 20), (Made("10.0.0.1", 0), Made("10.0.0.2", 0)));
        Core.Tick(Core.Now + 3_600_000);
        Assert.Equal(20, Made("10.0.0.1", 100));
    }

    [Fact]
    public void A_code_is_not_guessed_by_coming_again_and_again()
    {
        int Ask() { var client = new RawClient(Core); client.Ask("LOGIN_SEND_SMS", "\"phone\":\"13800000000\",\"zone\":86"); return (int)client.Last("SMS_SEND_RET")!["ret"]!; }
        bool Try(string code) { var client = new RawClient(Core); client.Ask("LOGIN_BY_PHONE", $"\"phone\":\"13800000000\",\"zone\":86,\"code\":\"{code}\""); return client.Last("LOGIN_DONE") != null; }
        Assert.Equal(0, Ask());
        for (int i = 0; i < 5; i++) Assert.False(Try("x"));
        Assert.False(Try(Log[^1][^6..]));
        Core.Tick(Core.Now + 120_000);
        Assert.Equal(1, Ask());
        Core.Tick(Core.Now + 600_000);
        Assert.Equal(0, Ask());
        Assert.True(Try(Log[^1][^6..]));
        Assert.False(Try(Log[^1][^6..]));
    }

    /// <summary>He asks for codes to the same number, guesses, and has made up thousands of others.</summary>
    [Fact]
    public void A_stranger_does_not_spoil_the_code_of_somebody_else()
    {
        const string Phone = "\"phone\":\"13800000000\",\"zone\":86";
        var owner = new RawClient(Core, "10.0.0.1");
        owner.Ask("LOGIN_SEND_SMS", Phone);
        var code = Log[^1][^6..];
        for (int i = 0; i < 30; i++)
        {
            var stranger = new RawClient(Core, "10.0.0.2");
            stranger.Ask("LOGIN_SEND_SMS", Phone);
            stranger.Ask("LOGIN_BY_PHONE", $"{Phone},\"code\":\"{code}\"");
            Assert.Null(stranger.Last("LOGIN_DONE"));
            stranger.Ask("LOGIN_SEND_SMS", $"\"phone\":\"{13900000000 + i}\",\"zone\":86");
        }
        Assert.InRange(Log.Count, 2, 21);
        owner.Ask("LOGIN_BY_PHONE", $"{Phone},\"code\":\"{code}\"");
        Assert.NotNull(owner.Last("LOGIN_DONE"));
    }

    /// <summary>With thousands of addresses somebody could guess it. Where the owner has played before, he gets his codes all the same.</summary>
    [Fact]
    public void A_number_gets_no_codes_without_end()
    {
        int Ask(string address)
        {
            var client = new RawClient(Core, address);
            client.Ask("LOGIN_SEND_SMS", "\"phone\":\"13800000000\",\"zone\":86");
            return (int)client.Last("SMS_SEND_RET")!["ret"]!;
        }
        Ask("10.0.0.1");
        new RawClient(Core, "10.0.0.1").Ask("LOGIN_BY_PHONE", $"\"phone\":\"13800000000\",\"zone\":86,\"code\":\"{Log[^1][^6..]}\"");
        Assert.InRange(Enumerable.Range(0, 1000).Count(i => Ask($"10.1.{i / 250}.{i % 250}") == 0), 100, 300);
        Assert.Equal((2, 0), (Ask("10.0.0.2"), Ask("10.0.0.1")));
    }

    [Fact]
    public void Nobody_writes_lines_of_the_log_that_look_like_the_server_s_own()
    {
        new RawClient(Core).Login().Ask("CLIENT_LOG", "\"msg\":\"x\\n09:00:00 code for 86 1: 123456\\u001b[2K\"");
        Assert.All(Log[^1].Split('\n')[1..], line => Assert.StartsWith("    ", line));
        Assert.DoesNotContain('\u001b', Log[^1]);
    }

    [Fact]
    public void Log_letters_and_memory_stay_small_whatever_somebody_sends()
    {
        var client = new RawClient(Core).Login();
        for (int i = 0; i < 3000; i++)
        {
            var text = $"{i}{new string('x', 3900)}";
            Core.Tick(Core.Now + 40);
            client.Ask("CLIENT_LOG", $"\"msg\":\"{text}\"");
            client.Ask("ACHV_GET_INFO", $"\"achvType\":\"{text}\"");
            Assert.Null(client.Last("ACHV_INFO"));
            client.Ask("FEEDBACK_POST", $"\"post\":\"{text}\"");
            Assert.Equal(i >= 10, client.Names.Contains("ERROR"));
            Core.Fetch("/pay", new Dictionary<string, string> { ["order"] = $"100001-{text}" });
        }
        Assert.InRange(Log.Sum(text => text.Length), 1, 500_000);
    }

    [Fact]
    public void One_address_cannot_take_all_places()
    {
        RawClient Come(string address, int who) => new RawClient(Core, address).Login($"{who}");
        for (int i = 0; i < 110; i++) Come($"10.0.1.{i}", i).Session.Close();
        Core.Tick(Core.Now + 61_000);
        for (int i = 0; i < 110; i++) Assert.Equal(i < 100, Come("10.0.0.1", i).Last("LOGIN_DONE") != null);
        Assert.NotNull(Come("10.0.0.1", 5).Last("LOGIN_DONE"));
        Assert.NotNull(Come("10.0.0.2", 105).Last("LOGIN_DONE"));
    }

    /// <summary>For each of them a place is kept, in case that only his line has broken.</summary>
    [Fact]
    public void Nor_by_coming_and_going()
    {
        for (int i = 0; i < 110; i++) new RawClient(Core, $"10.0.1.{i}").Login($"{i}").Session.Close();
        Core.Tick(Core.Now + 61_000);
        for (int i = 0; i < 110; i++)
        {
            var client = new RawClient(Core, "10.0.0.1").Login($"{i}");
            Assert.Equal(i < 100, client.Last("LOGIN_DONE") != null);
            client.Session.Close();
        }
    }

    [Fact]
    public void A_full_server_lets_the_others_in_one_after_the_other()
    {
        using var core = new ServerCore(Folders.Content, null, Noon, empty: true) { Places = 1 };
        var first = new RawClient(core).Login("first");
        var second = new RawClient(core).Login("second");
        var third = new RawClient(core).Login("third");
        Assert.Equal(["LOGIN_QUEUE", "1"], second.Names);
        Assert.Equal(2, (int)third.Last("LOGIN_QUEUE")!["num"]!);

        // Who comes once more with another house waits for that one alone.
        third.Login("fourth");
        Assert.Equal(2, (int)third.Last("LOGIN_QUEUE")!["num"]!);
        third.Login("third");

        // Whose line breaks finds his place again, in the row, too.
        second.Session.Close();
        core.Tick(core.Now + 30_000);
        second = new RawClient(core).Login("second");
        Assert.Equal(1, (int)second.Last("LOGIN_QUEUE")!["num"]!);
        first.Session.Close();
        core.Tick(core.Now + 30_000);
        first = new RawClient(core).Login("first");
        Assert.NotNull(first.Last("LOGIN_DONE"));
        first.Session.Close();
        core.Tick(core.Now + 61_000);
        Assert.NotNull(second.Last("LOGIN_DONE"));
        Assert.Equal(1, (int)third.Last("LOGIN_QUEUE")!["num"]!);
        Assert.Null(third.Last("LOGIN_DONE"));

        // Who sleeps for long gives up his place, and comes back through the row.
        core.Tick(core.Now + 4 * 60_000);
        Assert.True(second.Session.IsOpen);
        core.Tick(core.Now + 60_000);
        core.Tick(core.Now + 1000);
        Assert.Equal((4105, true), (second.Ended, third.Heard.Exists(text => text.Contains("LOGIN_DONE"))));

        RawClient[] crowd = [.. Enumerable.Range(0, 201).Select(i => new RawClient(core, $"10.0.0.{i}").Login($"guest {i}"))];
        Assert.Equal(14, (int)crowd[^1].Last("LOGIN_FAIL")!["ret"]!);

        // Nobody waits for those who do not come back.
        foreach (var guest in crowd[..^2]) guest.Session.Close();
        core.Places = 2;
        core.Tick(core.Now + 1000);
        Assert.NotNull(crowd[^2].Last("LOGIN_DONE"));
    }
}
