using Lamplight.Server;
using Lamplight.Tests.Engine;
using Microsoft.Data.Sqlite;

namespace Lamplight.Tests.Server;

public sealed class AccountTests : ServerTest
{
    [Fact]
    public void Only_the_key_opens_an_account()
    {
        var first = new RawClient(Core).Login("me", "the right key 123456");
        var uid = (string)first.Last("LOGIN_DONE")!["uid"]!;
        Assert.Equal(6, (int)new RawClient(Core).Login("me", "another key of length").Last("LOGIN_FAIL")!["ret"]!);

        var second = new RawClient(Core);
        second.Ask("LOGIN_BY_KEY", $"\"uid\":\"{uid}\",\"key\":\"wrong\",\"os\":2");
        Assert.Equal(["LOGIN_FAIL", "1"], second.Names);
        Assert.Equal(0, first.Ended);
        second.Ask("LOGIN_BY_KEY", $"\"uid\":\"{uid}\",\"key\":\"the right key 123456\",\"os\":2");
        Assert.Contains("LOGIN_DONE", second.Names);
        Assert.Equal(4100, first.Ended);
        Assert.True(second.Session.Player!.IsOnline);
    }

    [Fact]
    public void A_phone_logs_in_with_the_code_that_was_sent_to_it()
    {
        var client = new RawClient(Core);
        void Try(string code) => client.Ask("LOGIN_BY_PHONE", $"\"phone\":\"13800000000\",\"zone\":86,\"code\":\"{code}\"");
        Try("");
        Assert.Equal(2, (int)client.Last("LOGIN_FAIL")!["ret"]!);
        client.Ask("LOGIN_SEND_SMS", "\"phone\":\"13800000000\",\"zone\":86");
        Assert.Equal(0, (int)client.Last("SMS_SEND_RET")!["ret"]!);
        client.Ask("LOGIN_SEND_SMS", "\"phone\":\"13800000000\",\"zone\":86");
        Assert.Equal(1, (int)client.Last("SMS_SEND_RET")!["ret"]!);
        Try(Log[^1][^6..]);
        Assert.Contains("LOGIN_DONE", client.Names);
    }

    /// <summary>The answer got lost with the line, and the game sends the request again; meanwhile the player was at another computer.</summary>
    [Fact]
    public void A_request_is_done_once_whoever_played_in_between()
    {
        RawClient At(string computer)
        {
            var client = new RawClient(Core);
            client.Ask("BRINMAR_SDK_LOGIN", $"\"deviceid\":\"{computer}\"");
            return client.Login();
        }
        string Order(RawClient client, int number)
        {
            client.Heard.Clear();
            client.Session.Receive($$$"""{"event":"BM_GEN_ORDER","data":{"_s":{{{number}}},"goodsId":"G921001"}}""");
            return string.Join(' ', client.Names);
        }
        Assert.Equal("BM_GEN_ORDER 50", Order(At("here"), 50));
        Assert.Equal("BM_GEN_ORDER 50", Order(At("there"), 50));
        var again = At("here");
        Assert.Equal("50", Order(again, 50));
        Assert.Equal("BM_GEN_ORDER 51", Order(again, 51));
    }

    /// <summary>All that was asked for before the line broke is asked for again; the lists in between have changed nothing.</summary>
    [Fact]
    public void Two_hundred_purchases_are_not_made_twice()
    {
        RawClient client = null!;
        void Buy()
        {
            client = new RawClient(Core);
            client.Ask("BRINMAR_SDK_LOGIN", "\"deviceid\":\"one run\"");
            client.Login();
            for (int n = 100; n < 500; n++)
            {
                var (name, data) = n % 2 == 0 ? ("SHOP_GET_GOODS_LIST", "\"shopId\":\"S111\"") : ("SHOP_BUY_GOODS", "\"goodsId\":\"G111001\",\"buyNum\":1");
                client.Session.Receive($"{{\"event\":\"{name}\",\"data\":{{\"_s\":{n},{data}}}}}");
            }
        }
        Buy();
        // What was refused for want of money may be asked for again.
        Core.Work("a gift", () => client.Session.Player!.Get<Purse>().Add("M1", 20_000));
        for (int i = 0; i < 2; i++)
        {
            client.Session.Close();
            Buy();
            Assert.Equal(500 + 20_000 - 200 * 20, client.Session.Player!.Get<Purse>()["M1"]);
        }
    }

    [Fact]
    public void An_order_is_delivered_once_however_often_it_is_paid()
    {
        var client = new RawClient(Core).Login();
        client.Ask("BM_GEN_ORDER", "\"goodsId\":\"G921001\"");
        var order = (string)client.Last("BM_GEN_ORDER")!["id"]!;
        client.Heard.Clear();
        string Pay(string id) => Core.Fetch("/pay", new Dictionary<string, string> { ["order"] = id })!;
        Assert.Equal(("""{"status":0}""", """{"status":0}""", """{"status":2}"""), (Pay(order), Pay(order), Pay(order + "0")));
        Assert.Single(client.Names, "REWARD_INFO");
    }

    [Fact]
    public void Who_begins_anew_is_as_new_as_on_the_first_day()
    {
        new RawClient(Core).Login();
        Core.Tick(Noon + 100 * 86_400_000L);
        var client = new RawClient(Core);
        client.Ask("LOGIN_BY_BRINMAR", "\"userId\":\"me\",\"token\":\"0123456789abcdef\",\"clear\":1");
        var done = client.Last("LOGIN_DONE")!;
        Assert.Equal((Core.Now, 0), ((long)done["cms"]!, (long)done["llms"]!));
    }

    /// <summary>Whatever goes wrong at a login, the game must hear of it, or it would wait for ever.</summary>
    [Theory]
    [InlineData("""{"obsolete":["0.1"]}""", "0.1", 4103)]
    [InlineData("""{"obsolete":["0.1"]}""", "0.2", 0)]
    [InlineData("""{"is_shutdown":1}""", "0.2", 4104)]
    [InlineData("""{"is_shutdown":1,"permissions":{"100001":1}}""", "0.2", 0)]
    [InlineData("""{"is_shut""", "0.2", 0)]
    public void The_operator_keeps_out_whom_he_names(string patch, string version, int ended)
    {
        var updates = Folders.Fresh();
        using var core = new ServerCore(Folders.Content, null, Noon, empty: true) { Updates = updates };
        new RawClient(core).Login();
        File.WriteAllText(Path.Combine(updates, "patch.json"), patch);
        var client = new RawClient(core);
        client.Ask("LOGIN_BY_BRINMAR", $"\"_v\":\"{version}\",\"_r\":\"Trial\",\"userId\":\"me\",\"token\":\"0123456789abcdef\"");
        Assert.Equal((ended, ended == 0), (client.Ended, client.Last("LOGIN_DONE") != null));
    }

    [Fact]
    public void A_login_that_fails_is_answered()
    {
        var client = new RawClient(Core);
        client.Ask("LOGIN_BY_KEY", "\"uid\":null,\"key\":null,\"os\":3");
        Assert.Equal(["LOGIN_FAIL", "1"], client.Names);
    }

    [Fact]
    public void What_a_newer_game_has_no_more_does_not_spoil_the_account()
    {
        var file = Path.Combine(Folders.Fresh(), "accounts.db");
        using (var core = new ServerCore(Folders.Content, file, Noon, empty: true))
        {
            var client = new RawClient(core).Login();
            client.Ask("MISSION_GET_OPTIONS", "\"lodgerId\":\"L037\"");
            client.Ask("MISSION_CHOOSE_OPTION", $"\"lodgerId\":\"L037\",\"group\":\"{client.Last("MISSION_LODGER_OPTIONS")!["opts"]![0]!["group"]}\"");
            var wish = $"\"key\":\"{client.Last("MISSION_OCCURRED_ADD")!["key"]}\"";
            client.Ask("MISSION_OCCUR_SELECT", wish);
            core.Tick(core.Now + 120_000);
            client.Ask("MISSION_OCCUR_ACCEPT", wish);
            Assert.NotNull(client.Last("MISSION_ACCEPTED_ADD"));
        }
        using (var accounts = new SqliteConnection($"Data Source={file};Pooling=false"))
        {
            accounts.Open();
            using var command = accounts.CreateCommand();
            command.CommandText = "UPDATE account SET document = replace(document, '\"mid\":\"MS', '\"mid\":\"gone')";
            Assert.Equal(1, command.ExecuteNonQuery());
        }
        using var later = new ServerCore(Folders.Content, file, Noon, empty: true);
        var again = new RawClient(later).Login();
        Assert.Empty(again.Last("MISSION_ACCEPTED_ALL")!["all"]!.AsArray());
        again.Ask("ITEM_SELL", "\"map\":{\"F1003\":1}");
        Assert.Contains("REWARD_INFO", again.Names);
    }

    /// <summary>Copies the files as they lie on the disk at one moment: what a killed server leaves behind.</summary>
    static string Killed(string folder)
    {
        var copy = Folders.Fresh();
        foreach (var file in Directory.GetFiles(folder)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        return Path.Combine(copy, "accounts.db");
    }

    [Fact]
    public void What_a_client_has_heard_of_outlives_a_crash()
    {
        var folder = Folders.Fresh();
        using var core = new ServerCore(Folders.Content, Path.Combine(folder, "accounts.db"), Noon);
        var client = new RawClient(core).Login();
        string? left = null;
        // The server dies between the first event and the acknowledgement.
        client.Session.Sent += _ => left ??= Killed(folder);
        client.Ask("CLERK_SET_NAME", "\"gid\":\"C001-1\",\"name\":\"馒头\"");

        using var after = new ServerCore(Folders.Content, left, Noon);
        var clerks = new RawClient(after).Login().Last("CLERK_ALL")!["clerks"]!;
        Assert.Equal("馒头", (string)clerks[0]!["nm"]!);
    }

    /// <summary>A gift to a friend who is away: both bags change, or none does.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void A_request_is_done_for_everybody_or_for_nobody(int count, bool done)
    {
        var client = new RawClient(Core).Login();
        var friend = new RawClient(Core).Login("friend");
        var (player, uid) = (client.Session.Player!, friend.Session.Player!.Uid);
        friend.Session.Close();
        client.Heard.Clear();
        Assert.Equal(done, Core.Work("a gift", () =>
        {
            for (int i = 0; i < count; i++)
            {
                Core.Find(uid)!.Get<Bag>().Add("F1003", 1);
                player.Get<Bag>().Take("F1003", 1);
            }
        }));
        Assert.Equal(done ? 3 : 0, client.Heard.Count);
        Assert.Equal(done ? 0 : 3, player.Get<Bag>()["F1003"]);
        Assert.Equal(done ? 6 : 3, (int)new RawClient(Core).Login("friend").Last("ITEM_ALL")!["items"]!["F1003"]!);
    }
}
