using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

/// <summary>What stands between the player and his house, seen as he sees it. The pictures are there to be looked at.</summary>
public sealed class LoginWalkTests : IDisposable
{
    readonly Player player = new(news: true);

    public void Dispose() => player.Dispose();

    void Look(string name)
    {
        player.Wait(0.5f);
        player.Picture("login-" + name);
    }

    void Tap(string what)
    {
        player.Tap(what);
        player.Wait(0.5f);
    }

    [Fact]
    public void News_come_after_the_login_one_by_one()
    {
        player.See("更新公告");
        Look("news");
        Tap("进去看看");
        // It comes by itself as soon as its doors lead somewhere.
        Assert.Equal(UILoginPopup.HasNews, UILoginPopup.Shown != null);
        UILoginPopup.Show();
        Look("popup");
        Tap("close");
        player.SeeNot("镇上的新鲜事");
        player.NoErrors();
    }

    [Fact]
    public void Every_panel_can_be_opened_and_left()
    {
        Tap("进去看看");
        player.CloseAll();
        Tap("设置");
        Look("settings-house");
        // Nobody has written anything for today.
        Tap("公告");
        player.See("更新公告");
        Tap("知道了");
        Tap("用户协议");
        Look("terms");
        Tap("back");
        Tap("隐私协议");
        Look("privacy");
        Tap("back");
        Tap("意见箱");
        Look("letter");
        Tap("再想想");
        Tap("切换账号");
        Look("accounts");
        Tap("close");
        Tap("修复资源");
        Tap("开始");
        Look("repair");
        Tap("好的");
        UINetworkLogin.Show();
        Look("phone");
        Tap("不了");
        UINetworkAAS.Show(CanvasLayer.Network);
        Look("identity");
        Tap("不了");
        UIAnnouncement.Show(("今晚码头有集市，来的人都能领一根香蕉。\n\n记得带上零钱。", "码头集市"));
        Look("announcement");
        Tap("知道了");
        player.CloseAll();
        foreach (var what in new[] { "商城", "钻石", "￥3", "￥3" }) Tap(what);
        Look("cashier");
        int before = GameManager.game.Diamond;
        Tap("假装付 ￥3");
        Assert.Equal(before + 30, GameManager.game.Diamond);
        Host.ShowAdvert(_ => { });
        Look("advert");
        player.Wait(12);
        Look("advert-over");
        Tap("领奖励");
        using var picture = player.App.Picture(540, 960);
        Assert.True(File.Exists(Host.Share(picture)));
        Look("share");
        player.NoErrors();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_has_read_his_first_announcement_goes_in_but_not_out_of_the_settings(bool settings)
    {
        using var player = new Player(enter: false);
        if (settings) player.Tap("settings");
        UIAnnouncement.Show(("今晚码头有集市。", "码头集市"));
        player.Wait(0.5f);
        player.Tap("知道了");
        player.Wait(3);
        Assert.Equal(settings, UIStart.Shown != null);
    }

    [Fact]
    public void Before_a_full_server_the_player_waits_until_there_is_a_place()
    {
        using var late = new Player(enter: false);
        late.Server.Places = 0;
        late.Tap("door");
        late.Wait(1);
        late.See("预计等待时间");
        late.Picture("login-queue");
        late.Server.Places = 1;
        late.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        late.SeeNot("预计等待时间");
        late.NoErrors();
    }

    /// <summary>Whoever answers a box in front of the house does not knock at its door, too.</summary>
    [Fact]
    public void The_door_opens_by_the_keys()
    {
        using var player = new Player(enter: false);
        MessageBox.Tell("", "早上好");
        player.Wait(0.5f);
        player.Press(Key.Enter);
        player.Wait(1);
        Assert.Equal((false, null), (GameManager.Instance.IsPlaying, UIMessageBox.Shown));
        player.Press(Key.Enter);
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        player.NoErrors();
    }
}
