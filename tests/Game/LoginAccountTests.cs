using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Play;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>Whose house it is, and that nobody loses his.</summary>
public sealed class LoginAccountTests
{
    static void Tap(Player player, params string[] all)
    {
        foreach (var what in all)
        {
            player.Tap(what);
            player.Wait(0.5f);
        }
    }

    /// <summary>Shows by a code that the number is his, and confirms it with the key under his hand.</summary>
    /// <param name="breaks">The line, while he writes.</param>
    static void Prove(Player player, List<string> log, bool breaks = false)
    {
        Tap(player, "手机号码");
        player.Type("138 0000 0000");
        Tap(player, "发送");
        player.Wait(3);
        Tap(player, "问服务器主人要");
        var code = log.Last(line => line.StartsWith("code"))[^7..];
        player.Type(code[..4]);
        if (breaks)
        {
            player.CutLine();
            player.Wait(3);
        }
        player.Type(code[4..] + "\n");
        player.Press(Key.Enter);
        player.Wait(0.5f);
    }

    static void Leave(Player player)
    {
        player.Wait(1);
        player.CloseAll();
        Tap(player, "设置", "回到门口", "回去");
    }
    static void Enter(Player player) => player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");

    /// <summary>Comes for the first time. Returns whose house it is.</summary>
    static string MoveIn(Player player)
    {
        player.Wait(1);
        Tap(player, "door", "同意并进门");
        Enter(player);
        return GameSaveLoad.UUID;
    }

    static void AskForTelephone(Player player)
    {
        Tap(player, "设置", "切换账号", "手机登录");
        player.Until(() => UINetworkLogin.Shown != null, 3, "the form");
        player.Wait(0.5f);
    }

    [Fact]
    public void A_second_house_is_opened_and_the_first_one_waits()
    {
        using var player = new Player();
        var first = GameSaveLoad.UUID;
        Tap(player, "设置", "切换账号", "新的公寓", "开张");
        Enter(player);
        var second = GameSaveLoad.UUID;
        Assert.NotEqual(first, second);
        player.CloseAll();
        Tap(player, "设置", "切换账号");
        player.Picture("login-accounts-two");
        Tap(player, player.App.Canvas(CanvasLayer.Top).All<ListRow>().First(row => row.Arrow).Text, "切换");
        Enter(player);
        Assert.Equal(first, GameSaveLoad.UUID);
        Tap(player, "设置", "回到门口", "回去");
        player.See("暖灯公寓");
        player.Picture("login-start-whose");
        Tap(player, "door");
        Enter(player);
        Assert.Equal(first, GameSaveLoad.UUID);
        player.NoErrors();
    }

    /// <summary>Another house, a new one and the telephone are doors like the first.</summary>
    [Theory]
    [InlineData("新的公寓", "开张")]
    [InlineData("手机登录")]
    public void There_is_no_way_round_a_closed_door(params string[] way)
    {
        using var player = new Player(enter: false, elsewhere: true);
        player.Wait(1);
        var (web, shut) = (player.App.Web!, true);
        player.App.Web = call => shut && call.Url.EndsWith("/patch") ? (200, """{"data":{"is_shutdown":1,"shutdown_msg":"今晚刷墙"}}"""u8.ToArray()) : web(call);
        Updates.Renew(() => { });
        Tap(player, ["settings", "切换账号", .. way]);
        player.See("今晚刷墙");
        Tap(player, "好的");
        // Nobody has to start the game again to hear that it is open.
        shut = false;
        Tap(player, ["settings", "切换账号", .. way]);
        player.See("出门前先看一眼");
        Assert.False(GameManager.network.Connected);
    }

    [Fact]
    public void Who_has_lost_his_keys_finds_his_house()
    {
        const string Key = "0123456789abcdef";
        using var player = new Player(enter: false);
        new RawClient(player.Server).Login("old_hous", Key).Session.Close();
        var house = Assert.Single(player.Server.FindHouses());
        GameManager.login.FindHouses = () => [new() { Key = house.Key, Uid = house.Uid, Name = house.Name }];
        Tap(player, "door");
        Enter(player);
        Assert.Equal((house.Uid, house.Key), (GameSaveLoad.UUID, Assert.Single(LocalAccounts.All).Key));
        // A list that can't be read is not written over.
        Credentials.Set("accounts", "[{ torn");
        Assert.Empty(LocalAccounts.All);
        Leave(player);
        Assert.Contains("torn", File.ReadAllText(Path.Combine(player.App.Options.Data, "credentials.json")));
    }

    [Fact]
    public void A_key_that_a_full_disk_has_not_taken_is_kept_later()
    {
        var computer = Folders.Fresh();
        var full = Directory.CreateDirectory(Path.Combine(computer, "credentials.json.new"));
        string key;
        using (var player = new Player(data: computer))
        {
            key = LocalAccounts.Current.Key;
            full.Delete();
        }
        using var again = new Player(enter: false, data: computer);
        Assert.Equal(key, LocalAccounts.Current.Key);
    }

    /// <summary>Windows has sealed it, and the folder was copied to another computer.</summary>
    [Fact]
    public void Who_has_left_his_key_on_another_computer_reads_so()
    {
        const string Sealed = "AQAAANCMnd8BFdERjHoAwE";
        var computer = Folders.Fresh();
        File.WriteAllText(Path.Combine(computer, "credentials.json"), $$"""{"at-127.0.0.1_9100/account":"{{Sealed}}"}""");
        using var player = new Player(enter: false, elsewhere: true, data: computer);
        player.Wait(1);
        Tap(player, "door", "同意并进门");
        player.Picture("login-key-elsewhere");
        Tap(player, "回到门口", "door", "开一栋新的");
        Enter(player);
        Assert.Contains(Sealed, File.ReadAllText(Path.Combine(computer, "credentials.json")));
    }

    /// <summary>Several may have played on this computer before it was noted who.</summary>
    [Theory]
    [InlineData("公寓 100002", "100002")]
    [InlineData("都不是，开一栋新的", "100003")]
    public void Who_finds_several_houses_says_which_is_his(string his, string uid)
    {
        using var player = new Player(enter: false);
        foreach (var who in new[] { "one_hous", "two_hous" }) new RawClient(player.Server).Login(who).Session.Close();
        GameManager.login.FindHouses = () => player.Server.FindHouses().ConvertAll(h => new LocalAccount { Key = h.Key, Uid = h.Uid, Level = h.Level, Own = h.Own });
        Tap(player, "door");
        player.Resize(1600, 900);
        player.Wait(0.5f);
        player.Picture("login-whose-wide");
        player.Resize(540, 960);
        player.Wait(0.5f);
        player.Picture("login-whose");
        Tap(player, his);
        Enter(player);
        Assert.Equal(uid, GameSaveLoad.UUID);
        Assert.Superset(new HashSet<string> { "100001", "100002" }, LocalAccounts.All.Select(a => a.Uid).ToHashSet());
    }

    [Fact]
    public void A_new_beginning_is_asked_for_and_happens_once()
    {
        using var player = new Player();
        var uid = GameSaveLoad.UUID;
        int Diamonds() => GameManager.game.Diamond;
        int first = Diamonds();
        void Buy()
        {
            Tap(player, "商城", "钻石", "￥3", "￥3", "假装付 ￥3");
            player.CloseAll();
        }
        Buy();
        Assert.Equal(first + 30, Diamonds());
        Leave(player);
        Tap(player, "重新开始");
        player.Picture("login-anew");
        Tap(player, "再想想", "door");
        Enter(player);
        Assert.Equal(first + 30, Diamonds());
        Leave(player);
        Tap(player, "重新开始", "重新开始");
        Enter(player);
        Assert.Equal((uid, first), (GameSaveLoad.UUID, Diamonds()));
        Buy();
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        Assert.Equal(first + 30, Diamonds());
    }

    [Fact]
    public void Gift_codes_go_out_once()
    {
        using var player = new Player();
        Tap(player, "设置", "把兑换码写在这里");
        // As they stand in the letters, and as most keyboards write that.
        player.Type("「慢半拍也算准时」");
        Tap(player, "兑换", "收下", "把兑换码写在这里");
        player.Type("“罐头要先摇一摇”");
        Tap(player, "兑换", "收下", "把兑换码写在这里");
        player.Type("没有这个");
        Tap(player, "兑换");
        Tap(player, "把兑换码写在这里");
        player.Type("没有这个");
        Tap(player, "兑换");
        player.See("无效口令");
        player.NoErrors();
    }

    /// <summary>A request would open the line, and take him into the house without his consent.</summary>
    [Fact]
    public void Whoever_writes_a_gift_code_at_the_door_stays_there()
    {
        using var player = new Player(enter: false, elsewhere: true);
        player.Wait(1);
        Tap(player, "settings", "把兑换码写在这里");
        player.Type("替云请个假");
        player.Press(Key.Enter);
        player.Step();
        player.See("请登录后使用");
        player.Wait(12);
        Assert.False(GameManager.Instance.IsPlaying);
        player.NoErrors();
    }

    /// <summary>On a server of somebody else the player is told so, and may come by telephone.</summary>
    [Fact]
    public void Who_comes_by_telephone_is_asked_only_once()
    {
        using var player = new Player(enter: false, elsewhere: true);
        var log = new List<string>();
        player.Server.Logged += log.Add;
        player.Wait(1);
        Tap(player, "door");
        player.Picture("login-consent");
        Tap(player, "同意并进门");
        Enter(player);
        var machine = GameSaveLoad.UUID;
        AskForTelephone(player);
        Tap(player, "手机号码");
        player.Type("１３８００００００００");
        Tap(player, "发送");
        player.See("验证码在服务器主人那里");
        player.Wait(3);
        Tap(player, "问服务器主人要");
        player.Type("12");
        // The line breaks while he writes.
        player.CutLine();
        player.Wait(3);
        Tap(player, "进门");
        player.See("验证码不对");
        player.Type(log[^1][^6..]);
        // He has to wait for a place, and the line breaks meanwhile.
        int places = player.Server.Places;
        player.Server.Places = 0;
        Tap(player, "进门");
        player.See("预计等待时间");
        player.CutLine();
        player.Wait(1);
        player.Server.Places = places;
        Enter(player);
        var phone = GameSaveLoad.UUID;
        Assert.NotEqual(machine, phone);

        Leave(player);
        Tap(player, "door");
        Enter(player);
        Assert.Equal(phone, GameSaveLoad.UUID);

        // The key to another house of his is worth nothing any more. This one still opens.
        var key = LocalAccounts.Current.Key;
        LocalAccounts.Keep(new() { Phone = "13900000000", Uid = machine, Key = LocalAccounts.NewKey() });
        Leave(player);
        Tap(player, "door");
        player.See("登录凭证已失效");
        Tap(player, "好的");
        Tap(player, "settings", "切换账号");
        var house = UIAccountChange.Shown!.All<ListRow>().ElementAt(LocalAccounts.All.FindIndex(house => house.Key == key)).ScreenRect;
        player.TapAt(new(house.MidX, house.MidY));
        player.Wait(0.5f);
        Tap(player, "切换");
        Enter(player);
        Assert.Equal(phone, GameSaveLoad.UUID);
        player.NoErrors();
    }

    [Fact]
    public void Who_leaves_the_form_for_the_telephone_takes_up_no_line()
    {
        using var player = new Player(enter: false, elsewhere: true);
        var house = MoveIn(player);
        AskForTelephone(player);
        Assert.True(GameManager.network.Connected);
        Tap(player, "不了");
        Assert.False(GameManager.network.Connected);
        Tap(player, "door");
        Enter(player);
        Assert.Equal(house, GameSaveLoad.UUID);
        // In the house the same line carries the game.
        UINetworkLogin.Show();
        player.Wait(0.5f);
        Tap(player, "不了");
        Assert.True(GameManager.network.Connected);
        player.NoErrors();
    }

    /// <summary>He has not agreed yet that somebody else sees what he does.</summary>
    [Fact]
    public void Who_waits_for_news_at_the_door_stays_there()
    {
        using var player = new Player(enter: false, elsewhere: true);
        player.Wait(1);
        // The server has not answered yet.
        UINetworkWaiting.Show(-1);
        player.Wait(12);
        player.See("当前网络不稳定，是否需要重新登录？");
        Assert.False(GameManager.network.Connected);
        player.NoErrors();
    }

    /// <summary>Enter means the honey button, but not one that lies under a page.</summary>
    [Fact]
    public void Who_reads_what_he_would_agree_to_has_not_agreed_yet()
    {
        using var player = new Player(enter: false, elsewhere: true);
        player.Wait(1);
        Tap(player, "door", "用户协议和隐私协议");
        player.Press(Key.Enter);
        player.Wait(1);
        Assert.False(GameManager.network.Connected);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Press(Key.Enter);
        Enter(player);
        player.NoErrors();
    }

    /// <summary>The form lies over everything else.</summary>
    [Fact]
    public void Who_shows_his_age_to_a_server_that_does_not_answer_reads_so()
    {
        using var player = new Player(enter: false, elsewhere: true);
        player.Wait(1);
        player.App.Web = _ => (503, []);
        UINetworkAAS.Show(CanvasLayer.Network);
        player.Wait(0.5f);
        Tap(player, "身份证上的名字");
        player.Type("温小满");
        Tap(player, "18 位身份证号");
        player.Type("11010519491231002X");
        Tap(player, "认证");
        player.Picture("login-identity-silent");
        Tap(player, "好的");
        player.SeeNot("没有回音");
        player.See("实名认证");
    }

    [Fact]
    public void Who_does_not_wait_for_his_house_with_a_number_goes_home_to_the_one_without()
    {
        using var player = new Player(enter: false, elsewhere: true);
        var log = new List<string>();
        player.Server.Logged += log.Add;
        var house = MoveIn(player);
        AskForTelephone(player);
        int places = player.Server.Places;
        player.Server.Places = 0;
        Prove(player, log);
        Tap(player, "不等了");
        player.Server.Places = places;
        player.Wait(0.5f);
        Tap(player, "door");
        Enter(player);
        Assert.Equal((house, ""), (GameSaveLoad.UUID, LocalAccounts.Current.Phone));
        player.NoErrors();
    }

    [Fact]
    public void A_house_with_a_number_is_found_from_another_computer()
    {
        using var player = new Player(enter: false, elsewhere: true);
        var log = new List<string>();
        player.Server.Logged += log.Add;
        var house = MoveIn(player);

        Tap(player, "设置", "切换账号");
        player.Picture("login-accounts-away");
        Tap(player, "绑定手机");
        Prove(player, log, breaks: true);
        player.See("138****0000");
        player.Picture("login-bound");
        Tap(player, "知道了");
        // The same computer still knows the way without a code.
        player.Again();
        Assert.Equal(house, GameSaveLoad.UUID);

        // Another computer, which has only the number.
        player.Server.Tick(player.Server.Now + 60_000);
        Credentials.Set("accounts", "");
        Credentials.Set("account", "");
        AskForTelephone(player);
        Prove(player, log);
        Enter(player);
        Assert.Equal(house, GameSaveLoad.UUID);

        Tap(player, "设置", "切换账号", "绑定手机", "解绑", "解绑");
        player.See("手机号码");
        Tap(player, "不了");
        player.Again();
        Assert.Equal(house, GameSaveLoad.UUID);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_to_tell_his_age_comes_in_afterwards()
    {
        var updates = Folders.Fresh();
        File.WriteAllText(Path.Combine(updates, "patch.json"), """{"identity":1}""");
        using var core = new Lamplight.Server.ServerCore(Folders.Content) { Updates = updates };
        using var player = new Player(enter: false, elsewhere: true, at: core);
        player.Wait(1);
        Tap(player, "door", "同意并进门");
        player.See("当前账号未实名认证");
        Tap(player, "好的");
        player.Picture("login-identity");
        Tap(player, "身份证上的名字");
        player.Type("灯");
        Tap(player, "18 位身份证号");
        player.Type("11010519491231002X");
        player.Press(Key.Enter);
        Enter(player);
    }

    /// <summary>Each server counts its players from the same number.</summary>
    [Fact]
    public void Who_comes_back_from_another_server_finds_the_key_of_his_own_house()
    {
        var computer = Folders.Fresh();
        string key;
        using (var home = new Player(data: computer))
        {
            key = LocalAccounts.Current.Key;
            GameManager.storage.AddSeenRecipe("PR1");
            home.Step();
            home.App.Quit();
        }
        using (var away = new Player(enter: false, elsewhere: true, data: computer))
        {
            var log = new List<string>();
            away.Server.Logged += log.Add;
            away.Wait(1);
            Tap(away, "settings", "切换账号", "手机登录", "同意并进门");
            away.Until(() => UINetworkLogin.Shown != null, 3, "the form");
            // The server hangs up on who says nothing for so long; the form works all the same.
            away.Server.Tick(away.Server.Now + 11 * 60_000);
            away.Wait(1);
            Tap(away, "手机号码");
            away.Type("13800000000");
            Tap(away, "发送", "问服务器主人要");
            away.Type(log[^1][^6..]);
            Tap(away, "进门");
            Enter(away);
            Assert.Equal(("100001", true), (GameSaveLoad.UUID, GameManager.storage.RecipeNew("PR1")));
            Assert.NotEqual(key, Assert.Single(LocalAccounts.All).Key);
            away.App.Quit();
        }
        using var back = new Player(data: computer);
        Assert.Equal((key, false), (Assert.Single(LocalAccounts.All).Key, GameManager.storage.RecipeNew("PR1")));
    }
}
