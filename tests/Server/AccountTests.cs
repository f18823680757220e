using Lamplight.Rules;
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

    /// <summary>His own house comes first, one that others may have played on this computer is asked about, and that of a friend from elsewhere is none of his.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_opens_his_game_with_the_accounts_of_a_server_gets_no_friend_s_house(bool hasOwn)
    {
        var file = Path.Combine(Folders.Fresh(), "accounts.db");
        ServerCore Open(bool own) => new(Folders.Content, file, Noon, empty: true) { Own = own };
        string Enter(ServerCore core, string who, string address = "", string key = "0123456789abcdef") => (string)new RawClient(core, address).Login(who, key).Last("LOGIN_DONE")!["uid"]!;
        string own = "", friend = "", somebody;
        using (var core = Open(own: true))
        {
            if (hasOwn) own = Enter(core, "the_host");
            friend = Enter(core, "a_friend", "192.0.2.1");
        }
        using (var core = Open(own: false)) somebody = Enter(core, "somebody");
        using var home = Open(own: true);
        var found = home.FindHouses();
        Assert.Equal(hasOwn ? [(own, true), (somebody, false)] : [(somebody, false)], found.Select(h => (h.Uid, h.Own)));

        // Should he take it, whose it is comes in as before, and the server is known by both keys.
        var taken = found[^1].Key;
        Assert.Equal(somebody, Enter(home, taken[..8], key: taken));
        Assert.Equal(somebody, Enter(home, "somebody", "192.0.2.2"));
        Assert.Equal(somebody, Enter(home, taken[..8], key: taken));
        HouseProof Prove() => Json.Read<HouseProof>(home.Fetch("/house", new Dictionary<string, string> { ["uid"] = somebody, ["ask"] = "you?" })!);
        var proof = Prove();
        Assert.Equal((true, true, false), (proof.Knows("0123456789abcdef", "you?"), proof.Knows(taken, "you?"), proof.Knows(own, "you?")));
        Assert.Equal(friend, Enter(home, "a_friend", "192.0.2.1"));

        // Who never says which is his may ask for ever.
        for (int i = 0; i < 50; i++) home.FindHouses();
        Assert.InRange(Prove().others.Count, 1, 10);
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

    /// <summary>Whoever has bound his house to a number finds it from another computer, and nobody else's house is taken for it.</summary>
    [Fact]
    public void A_house_is_found_by_its_number()
    {
        const string Phone = "\"phone\":\"13800000000\",\"zone\":86";
        string Code(RawClient client)
        {
            Core.Tick(Core.Now + 60_000);
            client.Ask("LOGIN_SEND_SMS", Phone);
            return $"{Phone},\"code\":\"{Log[^1][^6..]}\"";
        }
        int Bind(RawClient client, string how)
        {
            client.Ask("ACCOUNT_BIND", how);
            return (int)client.Last("SMS_VERIFY_RET")!["ok"]!;
        }
        string ByPhone()
        {
            var client = new RawClient(Core);
            client.Ask("BRINMAR_SDK_LOGIN", "\"deviceid\":\"there\"");
            client.Ask("LOGIN_BY_PHONE", Code(client));
            return (string)client.Last("LOGIN_DONE")!["uid"]!;
        }

        var mine = new RawClient(Core).Login("01234567");
        var uid = Account(mine).Uid;
        Assert.Equal(0, Bind(mine, Phone + ",\"code\":\"\""));
        var code = Code(mine);
        Assert.Equal(1, Bind(mine, code));
        // The answer was lost, and the game asks again.
        Assert.Equal(1, Bind(mine, code));
        var other = new RawClient(Core).Login("other");
        Assert.Equal(2, Bind(other, Code(other)));

        Assert.Equal(uid, ByPhone());
        Core.Find(uid)!.Session!.Receive("""{"event":"ACCOUNT_UNBIND","data":{"_s":9}}""");
        Assert.NotEqual(uid, ByPhone());
    }

    /// <summary>An operator who has to know how old his players are: nobody comes in unknown, and minors at their hour.</summary>
    [Fact]
    public void Minors_play_at_their_hour()
    {
        const string Grown = "11010519491231002X", Young = "110105201501010017";
        var updates = Folders.Fresh();
        // A Saturday.
        long evening = new DateTimeOffset(2026, 1, 3, 20, 30, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
        using var core = new ServerCore(Folders.Content, null, evening, empty: true) { Updates = updates, Zone = TimeZoneInfo.Utc };
        File.WriteAllText(Path.Combine(updates, "patch.json"), """{"identity":1}""");
        int Prove(string uid, string number, string address = "") => Json.Read<Status>(core.Fetch("/aas/aas_auth", new Dictionary<string, string> { ["name"] = "灯", ["idNum"] = number, ["uid"] = uid }, address)!).status;
        RawClient Try(string who) => new RawClient(core).Login(who);
        string Refused(RawClient client, int why)
        {
            var said = client.Last("LOGIN_FAIL")!;
            Assert.Equal(why, (int)said["ret"]!);
            return (string)said["uid"]!;
        }

        var (old, young) = (Refused(Try("old"), 9), Refused(Try("young"), 9));
        Assert.Equal((2, 0, 0), (Prove(old, "110105194912310021"), Prove(old, Grown), Prove(young, Young)));
        // Nobody speaks for somebody else.
        Prove(young, Grown, "192.0.2.1");
        var (grown, minor) = (Try("old"), Try("young"));
        Assert.NotNull(minor.Last("LOGIN_DONE"));
        core.Tick(evening + 31 * 60_000);
        Assert.Equal((0, 4004), (grown.Ended, minor.Ended));
        Refused(Try("young"), 8);
    }

    sealed class Status { public int status; }

    [Theory]
    [InlineData(true, "", true)]
    [InlineData(true, "192.0.2.1", false)]
    [InlineData(false, "", false)]
    public void Only_developers_enter_by_a_number(bool developer, string address, bool enters)
    {
        new RawClient(Core).Login("01234567");
        Core.Developer = developer;
        var client = new RawClient(Core, address);
        client.Ask("LOGIN_BY_TEST", "\"uid\":\"100001\"");
        Assert.Equal(enters, client.Last("LOGIN_DONE") != null);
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

    [Fact]
    public void What_a_lost_answer_had_to_tell_outlives_the_server()
    {
        var file = Path.Combine(Folders.Fresh(), "accounts.db");
        for (int i = 0; i < 2; i++)
        {
            using var core = new ServerCore(Folders.Content, file, Noon, empty: true);
            var client = new RawClient(core);
            client.Ask("BRINMAR_SDK_LOGIN", "\"deviceid\":\"one run\"");
            client.Login().Heard.Clear();
            client.Session.Receive("""{"event":"SHOP_BUY_GOODS","data":{"_s":50,"goodsId":"G111001","buyNum":1}}""");
            Assert.Single(client.Names, "REWARD_INFO");
            Assert.Equal(500 - 20, client.Session.Player!.Get<Purse>()["M1"]);
        }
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
