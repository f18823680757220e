using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Server;
using Control = Lamplight.Game.Ui.Control;
using InView = Lamplight.Game.Ui.InView;

namespace Lamplight.Tests.Play;

public sealed class PostTests
{
    static void GoToMarket(Player player, float camera)
    {
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        GameRenderManager.Instance.ResetCamera(camera);
        player.Wait(1);
    }

    [Fact]
    public void A_parcel_is_packed_paid_and_thrown_on_its_way_and_the_friend_gets_it()
    {
        using var player = new Player();
        var other = new RawClient(player.Server).Login("other");
        other.Ask("INFO_SET_NAME", "\"nm\":\"雨天的鞋\"");
        other.Ask("INFO_INVITE_FRIEND", "\"fid\":\"100001\"");
        foreach (var button in new[] { "好友", "申请", "同意" }) player.Tap(button);
        player.CloseAll();
        player.Own(me => me.Get<Bag>().Add("MT125", 3));
        GoToMarket(player, 15.3f);
        player.Wait(2);
        player.Picture("market-post");
        player.Tap("post-counter");
        player.Tap("隔日达");
        player.See("未选择发送的物品或好友");
        player.Picture("post-nobody");
        player.Tap("???");
        // Some people tap everything twice.
        for (int i = 0; i < 2; i++) player.TapAt(player.Middle("雨天的鞋"));
        player.Picture("post-friends");
        player.Tap("寄到这里");
        for (int i = 0; i < 3; i++) player.Tap("星砂");
        // What was put in too many is taken out as quickly.
        var first = InView.MiddleOf(UIPostal.Shown!.All<Control>().First(thing => thing.Says == "星砂"));
        for (int i = 0; i < 3; i++) player.TapAt(first);
        player.See("0/8");
        // All three stars go in; one comes out again.
        for (int i = 0; i < 3; i++) player.Tap("星砂");
        player.Tap("R");
        for (int i = 0; i < 5; i++) player.Tap("羊毛");
        player.Wait(2);
        player.Picture("post-packed");
        player.Tap("羊毛");
        player.See("已达最大选择上限");
        player.Tap("星砂");
        player.See("7/8");
        player.Tap("立即达");
        player.Tap("写几句，也可以什么都不写");
        player.Type("给你的窗台");
        player.Tap("再想想");
        player.Tap("立即达");
        player.See("给你的窗台");
        player.Picture("post-ask");
        player.Tap("寄出");
        player.Wait(1.5f);
        player.Picture("post-sealed");
        player.Wait(1.2f);
        player.Picture("market-throw");
        Assert.Null(UIPostal.Shown);
        Assert.Equal(1, GameManager.selfGame._bag.GetPropAmount("MT125"));
        other.Ask("MAIL_GET_ALL");
        Assert.Contains(other.Last("MAIL_ALL")!["all"]!.AsArray(), m => (string?)m!["sid"] == "100001");

        // Whoever does not wait for the seal can pack the next one in peace.
        void Address()
        {
            foreach (var button in new[] { "post-counter", "???", "雨天的鞋", "寄到这里" }) player.Tap(button);
        }
        Address();
        player.Tap("星砂");
        player.Tap("立即达");
        player.SeeNot("给你的窗台");
        player.Tap("寄出");
        player.Press(Lamplight.Engine.Key.Escape);
        Address();
        player.Wait(2);
        player.See("寄给雨天的鞋");
        player.NoErrors();
    }

    [Fact]
    public void What_is_used_while_he_addresses_the_parcel_is_no_longer_in_it()
    {
        using var player = new Player();
        player.Own(me => me.Get<Bag>().Add("MT125", 2));
        foreach (var button in new[] { "好友", GameManager.selfGame._social.FriendsCalled("")[0].nm, "寄包裹" }) player.Tap(button);
        player.Tap("星砂");
        player.Tap("星砂");
        player.Tap("立即达");
        player.Own(me => me.Get<Bag>().Take("MT125", 1));
        player.Wait(0.5f);
        player.Tap("再想想");
        player.See("1/8");
        player.NoErrors();
    }

    [Fact]
    public void Who_gets_more_bananas_while_he_is_asked_for_a_fee_is_asked_anew()
    {
        using var player = new Player();
        player.Own(me =>
        {
            for (int i = 0; i < 3; i++) me.Get<Parcels>().Keep(new() { user = "门口的雨伞", things = new() { ["MT201"] = 1 } });
            me.Get<Purse>().Pay(Coins.Bananas, me.Get<Purse>()[Coins.Bananas] - 900);
        });
        UIExpressReceive.Show();
        player.Wait(0.5f);
        player.Tap("全部取出");
        player.See("其中 1 个");
        player.Own(me => me.Get<Purse>().Add(Coins.Bananas, 200));
        player.Tap("yes");
        player.See("其中 2 个");
        player.Tap("yes");
        Assert.Equal(100, GameManager.selfGame.Money);
        player.NoErrors();
    }

    [Fact]
    public void Parcels_that_nobody_took_are_fetched_at_the_station()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Parcels>().Keep(new() { user = "下一班电车", things = new() { ["MT503"] = 4 } });
            me.Get<Parcels>().Keep(new() { user = "不急的老梁", payed = true, things = new() { ["MT201"] = 3 } });
            me.Get<Parcels>().Keep(new() { user = "门口的雨伞", things = new() { ["MT201"] = 1 } });
        });
        int money = GameManager.selfGame.Money;
        GoToMarket(player, 20.4f);
        player.Tap("express");
        player.Wait(1);
        player.Picture("express");
        player.Tap("lockers");
        player.Picture("express-cabinet");
        player.Tap("开门");
        Assert.Equal(money - 500, GameManager.selfGame.Money);
        player.Picture("express-open");
        player.Tap("全部取出");
        // Whoever takes all pays for those that nobody has paid for, and is told so.
        player.See("500");
        player.Tap("yes");
        Assert.Equal(money - 1000, GameManager.selfGame.Money);
        player.Picture("express-taken");
        player.Tap("收下");
        player.See("柜子是空的");
        player.NoErrors();
    }

    [Fact]
    public void The_carrier_leads_to_his_counter()
    {
        using var player = new Player();
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Postal - 1));
        GameManager.selfGame.StartTutorial(EnumTutorial.Postal, 1);
        for (int i = 0; i < 2; i++)
        {
            player.Wait(2.5f);
            player.TapAt(new(540, 1700));
        }
        player.Wait(2);
        player.Picture("lesson-post");
        player.Tap("post-counter");
        player.See("???");
        player.NoErrors();
    }

    [Fact]
    public void The_letter_box_does_not_say_that_it_is_empty_before_the_server_has_told_what_is_in_it()
    {
        using var player = new Player();
        player.TapAt(player.Middle("信箱"));
        player.SeeNot("信箱里很安静");
        player.Wait(0.2f);
        player.See("欢迎来到慢半拍镇");
        player.Tap("好友来信");
        player.See("信箱里很安静");
        player.NoErrors();
    }
}
