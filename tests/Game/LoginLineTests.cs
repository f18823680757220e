using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>The line between the house and its server breaks, hangs and comes back.</summary>
public sealed class LoginLineTests : IDisposable
{
    readonly Player player = new();
    LocalConnection line = null!;
    bool reachable = true, mute, deaf;
    /// <summary>What the server has said and is still on its way.</summary>
    List<string>? held;

    public LoginLineTests()
    {
        GameManager.network.Dial = _ => line = new LocalConnection(Join);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.2f);
    }

    public void Dispose() => player.Dispose();

    /// <summary>A line on which either end can fall silent.</summary>
    void Join(LocalConnection line)
    {
        if (!reachable) { line.Break(); return; }
        var session = player.Server.Connect();
        session.Sent += text => { if (held != null) held.Add(text); else if (!deaf) line.Give(text); };
        session.Ended += line.Hang;
        line.Sent += text => { if (!mute) session.Receive(text); };
        line.Left += session.Close;
    }

    [Fact]
    public void The_player_sees_that_the_game_waits_and_it_goes_on_by_itself()
    {
        const string waits = "连线断了，正在接回来…", question = "当前网络不稳定，是否需要重新登录？";
        int money = GameManager.game.Money;
        reachable = false;
        line.Break();
        player.Wait(0.8f);
        player.SeeNot(waits);
        player.Wait(0.7f);
        player.See(waits);
        player.Picture("login-cable");
        player.Wait(15);
        player.See(question);
        player.Picture("login-cable-question");
        player.Tap("再等等");
        player.Wait(1);
        player.SeeNot(question);

        // Nobody has to press anything for the game to notice that the cable is back.
        reachable = true;
        player.Until(() => GameManager.network.LoginDone, 15, "the server");
        player.Wait(0.5f);
        player.SeeNot(waits);
        Assert.Equal(money, GameManager.game.Money);
        player.Tap("设置");
        player.Wait(0.5f);
        player.See("意见箱");
    }

    /// <summary>A page that has not come ends its own waiting, and not that for the line.</summary>
    [Fact]
    public void Whoever_has_asked_for_a_page_when_the_line_broke_comes_back_all_the_same()
    {
        using var page = new TcpListener(IPAddress.Loopback, 0);
        page.Start();
        GameManager.network.HomeUrl = "ws://" + page.LocalEndpoint;
        line.Break();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.5f);
        player.App.Web = null;
        player.Tap("设置");
        player.Tap("公告");
        using (page.AcceptSocket())
        {
            // Nobody answers when it is asked for once more.
            page.Stop();
            reachable = false;
            line.Break();
            player.Wait(6);
        }
        for (var watch = Stopwatch.StartNew(); !player.Texts().Contains("没有回音"); player.Step(0.001f)) Assert.True(watch.Elapsed.TotalSeconds < 30, "the page still comes");
        player.Wait(0.5f);
        player.Picture("login-page-lost");
        player.Tap("好的");
        reachable = true;
        player.Until(() => GameManager.network.LoginDone, 15, "the server");
    }

    /// <summary>The question comes again at the same place, and nothing else has been seen in between.</summary>
    [Fact]
    public void Whoever_would_rather_wait_can_say_so_each_time_he_is_asked()
    {
        const string question = "当前网络不稳定，是否需要重新登录？";
        reachable = false;
        line.Break();
        for (int i = 0; i < 3; i++)
        {
            player.Until(() => UIMessageBox.Shown is { IsActive: true }, 15, "the question");
            player.Wait(1);
            player.See(question);
            player.Tap("再等等");
            player.Wait(1);
            player.SeeNot(question);
        }
    }

    /// <summary>The line is there, but nothing that is said arrives, so the server hangs up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_not_heard_is_asked_whether_he_wants_to_wait(bool plays)
    {
        const string question = "当前网络不稳定，是否需要重新登录？";
        mute = true;
        if (plays) line.Break();
        else
        {
            foreach (var what in new[] { "设置", "回到门口", "回去", "door" }) player.Tap(what);
        }
        player.Wait(0.5f);
        for (int i = 0; i < 3; i++)
        {
            player.Until(() => UIMessageBox.Shown is { IsActive: true } || UINetworkWaiting.Shown == null, i == 0 ? 11 : 22, "the question");
            player.See(question);
            // He thinks about it while the server hangs up once more.
            player.Wait(12);
            player.See(question);
            player.Tap("再等等");
        }
        mute = false;
        player.Until(() => GameManager.Instance.IsPlaying && GameManager.network.LoginDone, 25, "the house");
    }

    [Fact]
    public void A_game_for_one_waits_for_the_line()
    {
        var game = player.Game<SGMusicGameManager>();
        player.Until(() => game.SongPosition > 1, 15, "the song");
        reachable = false;
        line.Break();
        player.Step();
        float heard = game.SongPosition;
        player.Wait(12);
        Assert.Equal(heard, game.SongPosition);
        reachable = true;
        player.Until(() => game.SongPosition > heard + 1, 20, "the song");
    }

    /// <summary>The first login after a start takes some seconds, and begins with the time.</summary>
    [Fact]
    public void A_slow_login_makes_no_countdown_late()
    {
        var late = held = [];
        line.Break();
        player.Wait(4);
        held = null;
        foreach (var text in late) line.Give(text);
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.5f);
        Assert.InRange(GameManager.selfGame._serverTimestamp - player.Server.Now, -100, 100);
    }

    /// <summary>When the cable went, the request had not reached the server yet, or it had and only the answer was lost.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_request_that_the_line_took_along_is_done_once(bool arrived)
    {
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("F1001", 5));
        int owned = UIProp.Owned("F1001");
        bool answered = false;
        (mute, deaf) = (!arrived, true);
        GameManager.network.ItemSell("F1001", 1, () => answered = true);
        player.Wait(0.5f);
        Assert.False(answered);
        (mute, deaf) = (false, false);
        line.Break();
        player.Until(() => answered, 5, "the answer");
        player.Wait(0.5f);
        Assert.Equal(owned - 1, UIProp.Owned("F1001"));
    }

    [Fact]
    public void Whoever_has_not_heard_that_his_parcel_was_taken_does_not_send_it_twice()
    {
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("MT125", 2));
        foreach (var what in new[] { "好友", UIFriendItem.NameOf(GameManager.selfGame._social.GetFriend("N0001")!), "寄包裹", "SSR" }) player.Tap(what);
        var thing = UIPostal.Shown!.All<Cell>().First(cell => cell.Id == "MT125").ScreenRect;
        player.TapAt(new(thing.MidX, thing.MidY));
        player.Tap("立即达");
        deaf = true;
        player.Tap("寄出");
        deaf = false;
        line.Break();
        player.Until(() => UIPostalMessage.Shown == null && UIPostal.Shown == null, 10, "the carrier");
        Assert.Equal(1, GameManager.selfGame._bag.GetPropAmount("MT125"));
    }

    /// <summary>He touches whatever he sees, and every few touches either end falls silent and then the cable goes.</summary>
    [Fact]
    public void However_often_the_line_breaks_house_and_server_agree()
    {
        string[] ways = ["退出", "离开", "重新登录", "重新开始", "新的公寓", "回到门口", "打开文件夹"];
        var random = new Random(3);
        for (int i = 0; i < 600; i++)
        {
            if (random.Next(12) == 0)
            {
                (mute, deaf) = (random.Next(3) == 0, random.Next(2) == 0);
                player.Wait(random.NextSingle());
                (mute, deaf) = (false, false);
                line.Break();
            }
            if (random.Next(6) == 0) player.Press(Key.Escape);
            // A touch on what lies behind the question would say yes to it.
            if (player.Texts().Exists(t => t.Contains("要离开公寓吗"))) player.Press(Key.Escape);
            player.TakeTime();
            var texts = player.Texts().Except(ways).ToList();
            if (texts.Count > 0) player.Tap(random.Pick(texts));
            player.Wait(random.NextSingle() / 3);
        }
        player.Until(() => GameManager.network.LoginDone, 15, "the server");
        player.Wait(1);
        Assert.True(GameManager.Instance.IsPlaying);
        Assert.Null(UINetworkWaiting.Shown);
        // At the next login the server tells how it really is.
        (int, int) Purse() => (GameManager.selfGame.Money, GameManager.selfGame.Diamond);
        var before = Purse();
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        Assert.Equal(before, Purse());
    }

    [Fact]
    public void The_player_hears_of_what_he_cannot_have()
    {
        const string no = "这件事没有办成";
        var told = new List<string>();
        void Ask(string goods, bool showWaiting = true) =>
            GameManager.network.Request("BM_GEN_ORDER", new BM_GEN_ORDER_Data { goodsId = goods }, () => told.Add("done"), () => told.Add("ended"), showWaiting);
        Ask("nothing", showWaiting: false);
        player.Wait(0.3f);
        player.SeeNot(no);
        Ask("nothing");
        Ask("G921001");
        player.Wait(0.3f);
        player.See(no);
        Assert.Equal(["ended", "ended", "done", "ended"], told);

        var now = GameManager.selfGame.DateOf(GameManager.selfGame._serverTimestamp);
        player.Step((float)(now.Date.AddDays(1) - now).TotalSeconds + 1);
        // Two may have become friends meanwhile, and are spoken of first.
        player.Wait(0.5f);
        player.CloseAll();
        Ask("nothing");
        player.Until(() => player.Texts().Exists(t => t.Contains("刚过零点")), 30, "the reason");
    }

    /// <summary>What the player reads, and where his answer leads.</summary>
    [Theory]
    [InlineData(CloseCode.OtherDevice, "您的账号已在别处登录", "重新连接", true)]
    [InlineData(CloseCode.OtherDevice, "您的账号已在别处登录", "回到门口", false)]
    [InlineData(CloseCode.Maintenance, "暖灯公寓", "", true)]
    [InlineData(CloseCode.Asleep, "位子先让给了别人", "再进门", true)]
    [InlineData(CloseCode.OldVersion, "客户端版本已过期", "好的", false)]
    [InlineData(CloseCode.Shutdown, "bye", "好的", false)]
    [InlineData(CloseCode.Minor, "健康保护时段", "好的", false)]
    [InlineData(4999, "Err4999\n连接服务器失败\n是否尝试重新连接？\nbye", "重新连接", true)]
    [InlineData(CloseCode.Identity, "实名认证", "不了", false)]
    [InlineData(CloseCode.Normal, "暖灯公寓", "", true)]
    [InlineData(CloseCode.WrongPassword, "账号或密码错误", "", false)]
    public void Every_good_bye_of_the_server_leads_somewhere(int code, string text, string answer, bool home)
    {
        line.Hang(code, "bye");
        player.Wait(0.5f);
        player.See(text);
        if (answer != "") player.Tap(answer);
        player.Wait(1);
        Assert.Equal((home, home), (GameManager.Instance.IsPlaying, GameManager.network.LoginDone));
        if (home) return;
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
    }

    [Fact]
    public void Whoever_is_hung_up_on_in_the_doorway_comes_in_all_the_same()
    {
        int times = 0;
        GameManager.network.LoginBegun += _ => { if (times++ == 0) line.Hang(CloseCode.Normal, ""); };
        player.Again();
        Assert.Equal((2, true), (times, GameManager.network.LoginDone));
    }

    /// <summary>The server was ended in good order, and starts again after a while.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_waits_for_a_server_that_says_it_will_be_back(bool leaves)
    {
        reachable = false;
        line.Hang(CloseCode.Maintenance, "");
        player.Wait(30);
        player.See("服务器正在维护中");
        player.Picture("login-maintenance");
        if (leaves) player.Tap("回到门口");
        reachable = true;
        player.Wait(12);
        player.SeeNot("服务器正在维护中");
        Assert.Equal((!leaves, !leaves), (GameManager.Instance.IsPlaying, GameManager.network.LoginDone));
    }

    /// <summary>The same for a login that the server refuses.</summary>
    [Theory]
    [InlineData(3, "登录失败，请重新登录\nCode:CREATE_ACCOUNT_FAIL")]
    [InlineData(6, "登录凭证已失效，请重新登录")]
    [InlineData(14, "服务器人数已爆满，请稍后重试~")]
    [InlineData(16, "登录失败，请重新登录\nCode:16")]
    [InlineData(9, "当前账号未实名认证", "实名认证")]
    public void A_refused_login_says_why(int ret, string text, string? then = null)
    {
        GameManager.network.CustomMessageHandle("{\"event\":\"LOGIN_FAIL\",\"data\":{\"ret\":" + ret + "}}");
        player.Wait(0.5f);
        player.See(text);
        player.Tap("好的");
        player.Wait(0.5f);
        player.See(then ?? "轻点一下，推门回家");
    }

    /// <summary>Neither the honey button nor one that was chosen with the keyboard.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_key_presses_a_button_twice_for_one_answer(bool chosen)
    {
        int asked = 0;
        var box = new Dialog("", new Button("购买", () => { asked++; GameManager.network.Request("INFO_GET_SELF_DETAIL"); }, Kind.Main));
        player.App.Canvas(CanvasLayer.Top).Add(box);
        player.Wait(0.5f);
        // The first is the cross.
        if (chosen) foreach (var key in new[] { Key.Tab, Key.Tab }) player.Press(key);
        deaf = true;
        foreach (var key in new[] { Key.Enter, Key.Enter, Key.Escape }) player.Press(key);
        Assert.Equal((1, true), (asked, box.Exists));
    }

    /// <summary>Somebody is invited as soon as his room has been cleaned: that takes a second answer.</summary>
    [Fact]
    public void No_button_is_pressed_twice_before_all_that_follows_from_it_is_done()
    {
        int asked = 0;
        static void Ask(Action? done = null) => GameManager.network.Request("INFO_GET_SELF_DETAIL", done: done);
        player.App.Canvas(CanvasLayer.Top).Add(new Dialog("", new Button("邀请", () => { asked++; Ask(() => Ask()); }, Kind.Main)));
        player.Wait(0.5f);
        held = [];
        player.Tap("邀请");
        var first = held;
        held = [];
        foreach (var text in first) line.Give(text);
        player.Step();
        player.Tap("邀请");
        Assert.Equal(1, asked);
    }

    /// <summary>He does not know yet that it was done, and would ask again.</summary>
    [Fact]
    public void After_a_broken_line_the_player_waits_for_what_he_had_asked_for()
    {
        deaf = true;
        GameManager.network.Request("INFO_GET_SELF_DETAIL");
        player.Step();
        deaf = false;
        GameManager.network.LoginBegun += _ => mute = true;
        line.Break();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.5f);
        Assert.NotNull(UINetworkWaiting.Shown);
    }

    [Fact]
    public void Nobody_waits_for_what_his_lodgers_do_by_themselves()
    {
        foreach (var lodger in GameManager.game.Apartment.GetAllLiveInLodgers()) player.Own(me => me.Get<Lamplight.Server.Lodgers>().Find(lodger.template)!.sat = 45);
        var waits = new List<string>();
        GameManager.network.Waiting += _ => waits.Add(Environment.StackTrace);
        player.WaitHours(0.25f);
        Assert.Empty(waits);
    }

    [Fact]
    public void The_screen_stays_bright_while_a_slow_line_keeps_up_with_the_player()
    {
        held = [];
        GameManager.network.Request("INFO_GET_SELF_DETAIL");
        for (int i = 0; i < 8; i++)
        {
            player.Wait(0.3f);
            var late = held;
            held = [];
            // Before an answer comes the next request is on its way.
            GameManager.network.Request("INFO_GET_SELF_DETAIL");
            foreach (var text in late) line.Give(text);
            player.Step();
            Assert.DoesNotContain(player.App.Canvas(CanvasLayer.Network).All<Busy>(), b => b.IsActive);
        }
    }

    [Fact]
    public void Only_what_the_player_asked_for_keeps_his_touches_away()
    {
        mute = true;
        player.Fingers.Down(new(540, 1500));
        player.Step();
        GameManager.network.GetGameTime();
        GameManager.network.Request("INFO_GET_SELF_DETAIL");
        player.Fingers.Up(new(540, 1500));
        player.Step();
        player.Tap("设置");
        player.Wait(0.5f);
        player.Tap("意见箱");
        player.Wait(0.5f);
        player.Tap("哪里好玩，哪里漏雨，都可以写");
        player.Type("屋顶");
        player.Tap("寄出");
        player.Wait(0.3f);
        player.Tap("切换账号");
        player.Wait(0.3f);
        player.SeeNot("新的公寓");
    }
}
