using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class FestivalTests
{
    /// <summary>Lets the clocks of both ends run until a day of the year has come.</summary>
    static void GoTo(Player player, int month, int day)
    {
        var now = player.Server.Time.DateTime;
        var then = new DateTime(now.Year, month, day, 4, 0, 0);
        player.Step((float)((then < now ? then.AddYears(1) : then) - now).TotalSeconds);
        player.Wait(2);
        Thank(player);
    }

    static void Thank(Player player)
    {
        for (int gifts = 0; gifts < 8 && player.Texts().Contains("收下"); gifts++)
        {
            player.Tap("收下");
            player.Wait(0.5f);
        }
    }

    [Fact]
    public void Who_keeps_a_stand_wears_a_hat_as_long_as_the_festival_lasts()
    {
        using var player = new Player();
        float Keeper()
        {
            AreaScene.Go(EnumArea.Playground);
            player.Wait(2);
            float height = GameRenderManager.Instance.CurrentArea!["claw-keeper"]!.Look!.Bounds.Height;
            AreaScene.Go(EnumArea.Hall);
            player.Wait(2);
            return height;
        }
        GoTo(player, 12, 24);
        float festive = Keeper();
        GoTo(player, 1, 10);
        Assert.True(Keeper() < festive);
        // Nor has anybody to leave the place before it is decked out.
        GameRenderManager.Instance.ShowArea(EnumArea.Express);
        var bench = (Sprite)GameRenderManager.Instance.CurrentArea!["bench"]!.Look!;
        Assert.Equal("hall/bench", bench.Picture);
        GoTo(player, 12, 24);
        Assert.Equal("hall/bench-winter", bench.Picture);
        GoTo(player, 1, 10);
        Assert.Equal("hall/bench", bench.Picture);
    }

    [Fact]
    public void Whoever_hears_late_that_he_has_bought_a_suit_still_sees_the_others()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M901", 300));
        foreach (var what in new[] { "雪夜", "服装", "赴宴礼装", "购买" }) player.Tap(what);
        player.LoseAnswer(() => player.Tap("购买"));
        player.Until(() => player.Texts().Contains("收下"), 5, "the suit");
        player.See("雪地行头");
        player.NoErrors();
    }

    [Fact]
    public void The_winter_tree_has_a_gift_for_each_visit_and_its_shops_take_sweets()
    {
        using var player = new Player();
        GoTo(player, 12, 24);
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M901", 300));
        player.Tap("雪夜");
        player.Picture("winter");
        player.Press(Key.Escape);
        GameRenderManager.Instance.ShowArea(EnumArea.Express);
        player.Wait(0.5f);
        player.Picture("winter-town");
        player.Tap("雪夜");
        player.Tap("第1天");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        player.Picture("winter-taken");
        Assert.Equal(340, GameManager.selfGame.GetCurrency("M901"));
        foreach (var (tab, name) in new[] { ("服装", "clothes"), ("礼包", "packs"), ("家具", "furniture"), ("设施", "facilities") })
        {
            player.Tap(tab);
            player.Wait(0.5f);
            player.Picture("winter-" + name);
        }
        player.Press(Key.Escape);

        // Its shops tell when they close, and nothing is asked that can't be had any more.
        GoTo(player, 1, 7);
        player.Wait(3);
        player.Tap("雪夜");
        player.Tap("礼包");
        player.Wait(0.5f);
        player.Picture("winter-last-day");
        player.SeeNot("后刷新");
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M901", 200));
        for (int each = 0; each < 2; each++)
        {
            player.Tap("红纸小包");
            player.Tap("购买");
            player.Wait(0.5f);
            Thank(player);
        }
        player.Tap("红纸小包");
        player.Until(() => player.Texts().Contains("卖光了，摊子也快收了"), 20, "the truth about tomorrow");
        player.Press(Key.Escape);
        player.Step(20 * 60 * 60 - 40);
        player.Wait(10);
        Thank(player);
        player.Tap("雪夜");
        player.Tap("礼包");
        player.Tap("红纸小包");
        player.Wait(40);
        player.Picture("winter-over");
        Assert.DoesNotContain("购买", player.Texts());
        player.NoErrors();

        List<string> refused = [];
        player.Server.Logged += text => { if (text.Contains(" refused: ")) refused.Add(text); };
        player.CutLine();
        player.Wait(5);
        Assert.Empty(refused);
    }

    [Fact]
    public void At_the_lovers_festival_stars_slips_and_balls_belong_together()
    {
        using var player = new Player();
        GoTo(player, 8, 10);
        player.Step(3 * 24 * 60 * 60);
        player.Wait(2);
        Thank(player);
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M903", 9));
        player.Tap("活动");
        player.Tap("关灯一刻钟");
        player.Picture("stars");
        player.Tap("第2晚");
        player.Tap("补签");
        player.Wait(1);
        Assert.Equal(2, GameManager.selfGame._operate.GetSignData("OA0003")!.add);
        player.Tap("收下");
        player.Tap("星签铺");
        player.Wait(0.5f);
        player.Picture("stars-stand");
        player.See("后刷新");
        // A film calls only until he has looked at what it brings.
        var slip = UIQixi.Shown!.All<StoreItem>().First(item => item.Goods?.goodsId == "GA007003");
        Assert.True(slip.Dot);
        player.TapAt(InView.MiddleOf(slip));
        player.Press(Key.Escape);
        player.Wait(1.5f);
        Assert.False(slip.Dot);
        // It is asked about until he has it, and while the next film rests.
        player.TapAt(InView.MiddleOf(slip));
        player.Wait(1);
        player.Tap("用广告券");
        player.Tap("收下");
        Assert.Null(UIStoreConfirm.Shown);
        player.Wait(0.5f);
        player.TapAt(InView.MiddleOf(slip));
        player.Wait(1);
        player.Press(Key.Enter);
        player.Wait(1);
        player.See("广告冷却中");
        Assert.NotNull(UIStoreConfirm.Shown);
        player.Press(Key.Escape);
        // A card that runs is not bought again by mistake.
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M2", 40));
        player.Tap("一日快风卡");
        player.Tap("购买");
        player.Wait(0.5f);
        player.Tap("一日快风卡");
        player.See("每天寄来");
        player.Picture("stars-card");
        player.Tap("知道了");
        var left = player.Texts().First(t => t.StartsWith("剩余时间"));
        player.Wait(2);
        player.SeeNot(left);
        player.Tap("星签机");
        player.Wait(1.5f);
        player.Picture("stars-machine");
        player.See("摇一颗");
        player.Tap("奖品");
        player.Wait(0.6f);
        player.See("星签机里有什么");
        player.Picture("stars-inside");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        // Whoever turns away while it is shaken keeps his slips.
        player.Tap("摇十颗 ×8");
        player.Tap("看星星");
        player.Wait(3.5f);
        player.Tap("星签机");
        player.Tap("摇十颗 ×8");
        player.Wait(1.2f);
        player.Picture("stars-shaken");
        player.Wait(7);
        player.Picture("stars-prizes");
        player.Tap("收下");
        // The answer may find him at another tab.
        player.Tap("星签铺");
        GameManager.network.CustomMessageHandle("""{"event":"DRAW_RET","data":{"pool":"CDB04","ret":[{"id":"CDB04_10","re":{"T2":{"LG1013":1}}}]}}""");
        player.Wait(1);
        player.Tap("收下");
        player.Tap("星签机");
        // And whoever turns away while the balls open sees what was in them.
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M903", 8));
        player.Tap("摇十颗 ×8");
        player.Wait(4);
        player.Press(Key.Escape);
        player.Wait(1);
        Assert.Null(UIQixi.Shown);
        player.Tap("收下");

        // Each tab has something new with a new day.
        player.Tap("关灯一刻钟");
        player.Tap("看星星");
        player.Step(24 * 60 * 60);
        player.Wait(2);
        Assert.Equal(["看星星", "星签铺", "星签机"], UIQixi.Shown!.All<Chip>().Where(tab => tab.Dot).Select(tab => tab.Text));

        // Nobody goes on reading what there was to win.
        LastSeconds("奖品");
        player.See("星签机里有什么");
        player.Wait(30);
        Assert.Null(UIStarMachineInfo.Shown);
        Assert.Null(UIQixi.Shown);
        // Nor does who looks at the furniture come back to it.
        GoTo(player, 8, 13);
        LastSeconds("看看整套家具");
        player.Wait(30);
        player.Tap("看好了");
        player.Wait(0.5f);
        Assert.Null(UIQixi.Shown);
        player.NoErrors();

        void LastSeconds(string look)
        {
            player.Step((float)GameManager.selfGame._operate.Left("OA0003") - 20);
            player.Wait(2);
            player.CloseAll();
            foreach (var way in new[] { "活动", "关灯一刻钟", "星签机", look }) player.Tap(way);
        }
    }

    [Fact]
    public void The_fund_pays_for_levels_that_were_reached()
    {
        using var player = new Player();
        foreach (var way in new[] { "商城", "礼包", "公寓基金" }) player.Tap(way);
        player.Picture("fund");
        player.Tap("JJ01");
        player.See("需要先购买基金！");
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S1", "M0019")));
        player.Wait(0.5f);
        int before = GameManager.selfGame.Diamond;
        player.Tap("全部领取");
        player.Wait(0.5f);
        Assert.Equal(before + 60 + 80 + 100 + 120 + 150 + 180, GameManager.selfGame.Diamond);
        player.Tap("收下");
        player.Wait(0.5f);
        player.Picture("fund-paid");
        player.NoErrors();
    }

    [Fact]
    public void The_statue_rises_for_embers_and_a_dream()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Switches>().Unlock(("S1", "M0014"));
            me.Get<Lamplight.Server.Purse>().Add("M15", 8);
            me.Get<Lamplight.Server.Bag>().Add("HH01", 1);
        });
        player.Wait(1.5f);
        GameRenderManager.Instance.ShowArea(EnumArea.GodStatue);
        player.Wait(0.5f);
        player.Picture("statue");
        // He sees all that it wants, whatever is missing.
        player.Tap("keeper");
        player.See("打盹的梦");
        player.Press(Key.Escape);
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M15", 10));
        player.Wait(1.5f);
        player.Tap("gift");
        player.Picture("statue-gift");
        player.Tap("知道了");
        player.Tap("keeper");
        player.Wait(0.5f);
        player.Picture("statue-cost");
        player.Tap("放进去");
        player.Wait(0.5f);
        Assert.Equal(17, GameManager.selfGame.GetCurrency("M15"));
        player.Tap("放满");
        player.Tap("放进去");
        player.Wait(0.5f);
        player.Picture("statue-fed");
        // What it has got before does not come once more when the line breaks.
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.3f);
        player.SeeNot("+10");
        player.Tap("叫醒它");
        player.Wait(0.8f);
        player.Picture("statue-rises");
        player.Wait(2.5f);
        player.Tap("收下");
        Assert.Equal("SX02", GameManager.selfGame._yang.sid);
        player.Tap("statue");
        player.Wait(0.5f);
        player.Picture("statue-store");
        player.Press(Key.Escape);
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Purse>().Add("M15", 20);
            me.Get<Lamplight.Server.Bag>().Add("HH01", 2);
        });
        foreach (var way in new[] { "keeper", "放满", "放进去", "叫醒它" }) player.Tap(way);
        // He does not wait until it stands.
        player.Press(Key.Escape);
        player.Tap("收下");
        player.NoErrors();
    }

    [Fact]
    public void A_dream_is_handed_over_whatever_comes_into_the_bag_meanwhile()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Switches>().Unlock(("S1", "M0014"));
            me.Get<Lamplight.Server.Purse>().Add("M15", 100);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.GodStatue);
        player.Wait(0.5f);
        foreach (var way in new[] { "keeper", "放满", "放进去", "去找梦" }) player.Tap(way);
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("HH01", 3));
        player.Tap("交给它");
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("MT125", 1));
        player.Until(() => GameManager.selfGame._yang.sid == "SX02", 5, "the next level");
        player.NoErrors();
    }

    /// <summary>It begins on 15 September.</summary>
    [Fact]
    public void The_moon_pays_for_crackers_as_long_as_it_stays()
    {
        using var player = new Player();
        GoTo(player, 9, 25);
        player.Tap("活动");
        player.Tap("月亮来吃晚饭");
        Assert.Equal("签到", UIZhongqiu.Shown!.All<Chip>().Single(tab => tab.Dot).Text);
        player.Tap("签到");
        player.Wait(0.3f);
        player.Picture("moon-visits");
        player.Tap("第1天");
        player.Wait(1);
        player.Tap("收下");
        player.Tap("小铺");
        player.Wait(0.5f);
        player.Picture("moon-stall");
        player.Tap("放炮仗");
        player.Wait(0.5f);
        player.Picture("moon");
        player.Tap("放一个 ×1");
        player.Tap("小铺");
        player.Wait(2);
        player.Tap("放炮仗");
        player.Tap("放一个 ×1");
        player.Wait(2);
        player.Tap("收下");
        Assert.Equal(2, GameManager.selfGame.GetCurrency("M4"));
        player.Step(14 * 24 * 60 * 60);
        player.Wait(3);
        Thank(player);
        Assert.Null(UIZhongqiu.Shown);
        player.SeeNot("月亮来吃晚饭");
        player.NoErrors();
    }
}
