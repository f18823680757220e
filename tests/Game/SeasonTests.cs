using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Player = Lamplight.Tests.Play.Player;

namespace Lamplight.Tests.Game;

public sealed class SeasonTests
{
    [Fact]
    public void Experience_opens_steps_and_each_gift_is_taken_once()
    {
        using var player = new Player();
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        void Give(string id, int count) => player.Own(me => me.Get<Purse>().Add(id, count));

        player.Tap("神灯");
        player.Wait(0.6f);
        player.Picture("season-new");
        Assert.False(UIGodZhanling.IsRewardAvaliable());

        Give("M10", 340);
        player.Wait(0.5f);
        int bananas = me.Get<Purse>()["M1"];
        player.Tap("step1");
        player.Wait(1);
        player.Picture("season-taken");
        Assert.Equal(bananas + 300, me.Get<Purse>()["M1"]);
        Assert.Equal([1], GameManager.selfGame._zhanling._normalRewarded);

        player.Tap("收下");
        player.Wait(1);
        // Wherever he buys levels, he is led to what they bring.
        player.Tap("任务");
        player.Tap("买等级");
        player.Wait(0.5f);
        player.Picture("season-levels");
        // What he reaches meanwhile he does not pay for.
        player.See("可升至4级");
        Give("M10", 60);
        player.Wait(1.1f);
        player.See("可升至5级");
        player.Tap("购买");
        player.Wait(1);
        player.Tap("全部领取");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(1);
        player.Picture("season-all");
        Assert.Equal([1, 2, 3, 4, 5], GameManager.selfGame._zhanling._normalRewarded);
        // Whoever has looked at the tasks comes back to the step that he has reached.
        Give("M10", 1000);
        player.Tap("任务");
        player.Tap("奖励");
        player.Tap("step15");
        player.Tap("收下");
        player.NoErrors();
    }

    [Fact]
    public void A_card_opens_the_second_track_and_clovers_buy_things_of_the_season()
    {
        using var player = new Player();
        var me = player.Server.Find(GameSaveLoad.UUID)!;
        player.Server.Work("test", () => { me.Get<Purse>().Add("M2", 700); me.Get<Purse>().Add("M3", 20); });
        player.Tap("神灯");
        player.Wait(0.6f);
        player.Tap("进阶奖励");
        player.Wait(0.6f);
        player.Picture("season-cards");
        player.Tap("看看整套家具");
        player.Wait(1);
        player.Tap("看好了");
        player.Wait(1);
        player.Tap("G501001");
        player.Wait(0.5f);
        player.Picture("season-card");
        Assert.False(GameManager.selfGame._zhanling.HasCard);
        player.Tap("购买");
        player.Wait(1);
        Assert.Null(UIGodZhanlingBuyPlus.Shown);
        player.Picture("season-opened");
        player.Own(me => me.Get<Purse>().Add("M10", 340));
        player.Tap("paid2");
        player.Wait(1);
        player.Picture("season-paid");
        Assert.Equal([2], GameManager.selfGame._zhanling._plusRewarded);
        player.Tap("收下");
        player.Wait(1);
        // The plain card can be exchanged for the grand one, once.
        player.Own(me => me.Get<Purse>().Add("M2", 400));
        player.Tap("换豪华卡");
        player.Wait(0.6f);
        player.Tap("G501003");
        player.Tap("购买");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.6f);
        player.SeeNot("换豪华卡");
        foreach (var shelf in new[] { "兑换", "灯铺" })
        {
            player.Tap(shelf);
            player.Wait(0.6f);
            player.Picture(shelf == "兑换" ? "season-exchange" : "season-store");
        }
        player.NoErrors();
    }

    /// <summary>Who has taken it all sees that it comes again.</summary>
    [Fact]
    public void What_is_sold_out_waits_on_its_shelf_for_the_next_day()
    {
        using var player = new Player();
        player.Tap("神灯");
        player.Tap("兑换");
        player.Tap("月光花 ×2");
        player.Tap("购买");
        player.Wait(0.6f);
        player.Tap("收下");
        player.See("月光花 ×2");
        player.See("今日限购:0/1");
        player.Picture("season-sold-out");
        player.Tap("月光花 ×2");
        player.See("卖光了，等补货吧");
        player.NoErrors();
    }

    [Fact]
    public void The_town_asks_for_something_every_day()
    {
        using var player = new Player();
        // Nothing of it is there.
        player.Server.Work("an empty bag", () => { foreach (var task in ConfigManager.Instance._cfgDayTask) { var bag = player.Server.Find(GameSaveLoad.UUID)!.Get<Bag>(); bag.Take(task.needItem, bag[task.needItem]); } });
        player.Tap("悬赏");
        player.Wait(0.6f);
        player.Picture("bounties");
        player.Tap("换一个");
        player.Wait(0.5f);
        player.Tap("换一个");
        player.Wait(0.5f);
        player.Picture("bounties-changing");
        // The next one comes although nobody has looked on.
        player.Press(Key.Escape);
        player.WaitHours(0.55f);
        player.CloseAll();
        player.Tap("悬赏");
        player.Wait(1);
        player.SeeNot("新的正在路上");
        player.NoErrors();
    }

    [Fact]
    public void A_look_is_shown_with_the_place_where_it_is_put_on()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M3", 60));
        foreach (var way in new[] { "神灯", "灯铺", "雨滴铃", "兑换" }) player.Tap(way);
        player.Wait(1);
        player.See("雨滴铃");
        player.See("迎客小精灵");
        player.Picture("season-look");
        player.NoErrors();
    }

    [Fact]
    public void Tasks_of_the_season_bring_its_experience()
    {
        using var player = new Player();
        player.Tap("神灯");
        player.Wait(0.6f);
        player.Own(me => me.Get<Tasks>().Count(Deed.Stocks, 3));
        player.Wait(1.5f);
        player.Tap("任务");
        player.Wait(0.5f);
        player.Picture("season-tasks");
        // Nothing has been sat on yet.
        player.SeeNot("坐旧");
        player.Tap("领取");
        player.Wait(1);
        player.Picture("season-tasks-taken");
        Assert.Equal(20, GameManager.selfGame.ZLExp);
        player.Tap("收下");
        player.Wait(1);
        // Where nothing is to be done just now he is told so, and stays.
        player.Tap("阶段");
        player.Fingers.Wheel(new(540, 1200), new(0, -100));
        player.Wait(1);
        player.Tap("TK01023");
        player.See("现在没有不速之客");
        player.See("神灯宝藏");
        player.Tap("全部");
        player.Tap("前往");
        player.Wait(1.5f);
        player.Picture("season-way");
        player.SeeNot("神灯宝藏");
        player.NoErrors();
    }
}
