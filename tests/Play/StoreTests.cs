using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Frame = Lamplight.Game.Ui.Frame;
using InView = Lamplight.Game.Ui.InView;
using Plate = Lamplight.Game.Ui.Plate;

namespace Lamplight.Tests.Play;

public sealed class StoreTests
{
    /// <summary>Goes to a stall of the market.</summary>
    internal static void GoTo(Player player, string stall)
    {
        var market = GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        GameRenderManager.Instance.ResetCamera(market[stall]!.Position.X);
        player.Wait(0.5f);
        player.Tap(stall);
    }

    [Fact]
    public void When_the_line_breaks_the_player_goes_on_looking_at_the_same()
    {
        using var player = new Player();
        player.Own(me => me.Get<Gifts>().Give([new() { rewardType = CfgReward.Lodger, item = "L047", count = 1 }], RewardReason.NOT_POPUP));
        player.Wait(1);
        player.CloseAll();
        player.Tap("商城");
        player.Tap("礼包");
        StaysInTheMidst(UIMall.Shown!);
        // Whoever is sent there for something finds it on top.
        player.Tap($"{GameManager.game.Diamond}");
        Assert.Equal(default, UIMall.Shown!.All<Scroll>().First(s => s.Height > 500).Offset);
        player.CloseAll();
        player.Tap("神灯");
        player.Tap("任务");
        StaysInTheMidst(UIGodZhanling.Shown!);

        // Only the front desk in the hall looks for them by itself.
        AreaScene.Go(EnumArea.Garden);
        player.Wait(2);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(0.5f);
        player.Tap("lease-npc");
        player.Wait(1);
        var asks = "邀请" + GameManager.game.Apartment.GetCandidates()[0].Name;
        player.See(asks);
        Break();
        player.See(asks);

        void StaysInTheMidst(UIBase panel)
        {
            player.Wait(1);
            var list = panel.All<Scroll>().First(s => s.Height > 500);
            player.Drag(new(540, 1300), new(540, 900));
            player.Wait(2);
            var before = list.Offset;
            Assert.NotEqual(default, before);
            Break();
            Assert.Equal(before, list.Offset);
            player.CloseAll();
        }

        void Break()
        {
            var game = GameManager.game;
            player.CutLine();
            player.Until(() => GameManager.game != game && GameManager.network.LoginDone, 20, "the line");
            player.Wait(1);
        }
    }

    /// <summary>Where nothing is missing the keeper has nothing to do.</summary>
    static void BuySeedsAndRestock(Player player)
    {
        foreach (var button in new[] { "番茄种子 ×5", "购买", "购买" }) player.Tap(button);
        player.Wait(1);
        foreach (var button in new[] { "收下", "补货" }) player.Tap(button);
    }

    [Fact]
    public void Nobody_is_asked_to_pay_for_new_goods_that_a_new_day_has_made_free_while_the_line_was_broken()
    {
        using var player = new Player();
        GoTo(player, "seed-counter");
        player.Wait(1);
        for (int i = 0; i < 2; i++)
        {
            BuySeedsAndRestock(player);
            player.Wait(1.5f);
        }
        player.See("请店主补货");
        player.CutLine(() => player.Step(12 * 3600));
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(1);
        player.SeeNot("请店主补货");
        player.NoErrors();
    }

    [Fact]
    public void The_market_sells_gifts_and_seeds_by_the_basket()
    {
        using var player = new Player();
        player.Tap("地图");
        player.Tap("大市场");
        player.Wait(1);
        player.Picture("supermarket");
        player.Tap("seed-counter");
        player.Wait(1);
        var game = GameManager.game;
        int bananas = game.Money, seeds = game._bag.GetPropAmount("SD1001");
        // Where nothing is missing there is nothing to restock.
        player.Tap("补货");
        player.See("货架还满着呢");
        player.Tap("番茄种子 ×5");
        player.Tap("豌豆种子 ×5");
        player.CutLine();
        player.Until(() => GameManager.game != game && GameManager.network.LoginDone, 20, "the line");
        player.Wait(1);
        game = GameManager.game;
        player.See("100");
        player.Picture("store-seed");
        player.Tap("购买");
        player.See("是否花费100香蕉购买 10 个物品？");
        player.Picture("store-ask");
        player.Tap("购买");
        player.Wait(1);
        player.Tap("收下");
        Assert.Equal((bananas - 100, seeds + 5), (game.Money, game._bag.GetPropAmount("SD1001")));
        player.See("每日限购:3/4");
        player.See("种子筐");

        // The keeper changes his goods: once for nothing, then for diamonds.
        player.Tap("补货");
        player.Picture("store-refreshed");
        player.Wait(1.5f);
        player.SeeNot("每日限购:3/4");
        BuySeedsAndRestock(player);
        player.Picture("store-refresh");
        int diamonds = game.Diamond;
        player.Tap("补货");
        Assert.Equal(diamonds - 10, game.Diamond);

        // The gift shop grows, and shows more at once.
        player.Press(Key.Escape);
        player.Wait(1.5f);
        GoTo(player, "gift-counter");
        player.See("礼物摊");
        player.Tap("升级开放");
        player.Tap("升级");
        player.Wait(1);
        player.See("礼物小店");
        player.Picture("store-gift");
        player.Tap("全选");
        player.Picture("store-all");
        player.NoErrors();
    }

    [Fact]
    public void Groceries_are_carried_into_the_hall()
    {
        using var player = new Player();
        GameRenderManager.Instance.ResetCamera(42.6f);
        player.Wait(0.5f);
        player.Picture("pedlar");
        player.Tap("pedlar");
        player.Wait(1);
        player.Picture("store-pedlar");
        int eggs = GameManager.game._bag.GetPropAmount("MT302");
        player.Tap("鸡蛋");
        player.Tap("购买");
        Assert.Equal(eggs + 1, GameManager.game._bag.GetPropAmount("MT302"));
        player.Tap("收下");

        // With too few bananas a film brings some.
        player.Own(me => me.Get<Purse>().Pay("M1", me.Get<Purse>()["M1"]));
        player.Own(me => me.Get<Purse>().Pay("M16", me.Get<Purse>()["M16"]));
        player.Wait(0.3f);
        player.Tap("鸡蛋");
        player.Wait(1);
        player.Picture("banana-banner");
        // It lies below what is too dear, also at the side of a wide window.
        player.Resize(1600, 900);
        player.Wait(1);
        Assert.Equal(UIStoreConfirm.Shown!.First<Frame>()!.ScreenRect.MidX, UIAdBananaShortage.Shown!.First<Plate>()!.ScreenRect.MidX, 1f);
        player.Resize(540, 960);
        player.Tap("看一段短片就能领");
        player.Wait(13);
        player.Tap("领奖励");
        player.Wait(1);
        Assert.Equal(5000, GameManager.game.Money);

        // By night the owl has a stall at the market, in which it sleeps by day.
        while (UINPCStore.Shown != null)
        {
            player.Press(Key.Escape);
        }
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        GameRenderManager.Instance.ResetCamera(8);
        player.Wait(1);
        player.Picture("store-night-closed");
        player.Tap("night");
        player.See("呼……天黑了再来……");
        GameManager.game._time.AddMinute(45 - GameManager.game._time.Minute);
        player.Wait(2);
        var owl = Assert.Single(GameManager.game._agents.OfType<AgentNPCData>(), npc => npc.template == AgentNPCData.DRUG_SALER);
        Assert.Equal((EnumArea.Supermarket, true), (owl._areaCurrent, owl.Arriving));
        player.Tap("night");
        player.See("夜摊");
        player.Picture("store-night");
        player.NoErrors();
    }

    [Fact]
    public void Lodgers_come_for_bells_with_all_their_luggage()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M20", 500));
        foreach (var button in new[] { "罐头", "家居罐头", "bells", "住客" }) player.Tap(button);
        player.Picture("lodger-shelf");
        player.Tap("沙旋钮");
        player.Picture("lodger-luggage");
        player.Resize(1600, 900);
        player.Picture("lodger-luggage-wide");
        player.Resize(540, 960);
        player.Tap("请来住");
        player.Wait(1);
        player.Picture("lodger-comes");
        player.Tap("知道了");
        player.Picture("lodger-brings");
        player.Tap("收下");
        player.See("在前台");
        player.Picture("lodger-shelf-sold");
        // Whoever comes again begins with the furniture.
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Tap("bells");
        player.See("看布置");
        player.NoErrors();
    }

    [Theory]
    [InlineData("G908007", "录用")]
    [InlineData("G908008", "请来住")]
    [InlineData("G908009", "开回家")]
    public void Somebody_or_a_car_can_be_an_offer(string goods, string word)
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M2", 1000));
        player.Own(me => me.Get<Bargains>().Bring(player.Server.Tables._cfgTriggerGoods.Find(o => o.goods == goods)!));
        player.Wait(0.5f);
        player.Tap("特惠");
        player.Wait(1);
        player.Picture("offer-" + goods);
        player.Tap(word);
        player.Wait(1.5f);
        player.Picture("offer-taken-" + goods);
        Assert.Null(UITriggerGoods.Shown);
        player.NoErrors();
    }

    [Fact]
    public void A_question_does_not_outlive_its_goods()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M1", 100_000));
        GoTo(player, "gift-counter");
        player.Tap("全选");
        player.Tap("购买");
        Sleep();

        // The first other goods of a day cost nothing, and nobody asks.
        for (int time = 0; time < 2; time++)
        {
            foreach (var button in new[] { "全选", "购买", "购买", "收下", "补货" }) player.Tap(button);
            player.Wait(1.5f);
        }
        player.See("请店主补货");
        Sleep();
        player.NoErrors();

        void Sleep()
        {
            player.See("再想想");
            var before = Shelves();
            // Only the morning counts, not how the house gets there. Now and then it brings the same goods.
            while (Shelves().SequenceEqual(before)) player.Step(300);
            player.Wait(1);
            player.SeeNot("再想想");
        }

        static string[] Shelves() => [.. GameManager.game._shop.GetShopGoods("S021")!.Select(g => g.goodsId)];
    }

    [Fact]
    public void Where_a_film_is_torn_the_player_waits_and_loses_nothing()
    {
        using var player = new Player();
        var torn = Folders.Fresh();
        for (int i = 1; i <= 5; i++) File.WriteAllText(Path.Combine(torn, $"film-{i}.json"), "{");
        player.App.Figures.AddFolder(torn);
        foreach (var currency in new[] { "M1", "M16" }) player.Own(me => me.Get<Purse>().Pay(currency, me.Get<Purse>()[currency]));
        GameRenderManager.Instance.ResetCamera(42.6f);
        player.Wait(0.5f);
        foreach (var way in new[] { "pedlar", "鸡蛋", "看一段短片就能领" }) player.Tap(way);
        player.Wait(6);
        player.Picture("film-torn");
        player.Tap("不等了");
        player.Wait(15);
        Assert.Equal(0, GameManager.game.Money);

        player.Press(Key.Escape);
        foreach (var way in new[] { "鸡蛋", "看一段短片就能领" }) player.Tap(way);
        player.Wait(16);
        Assert.Equal(5100, GameManager.game.Money);
        Assert.Equal(1, GameManager.storage.adFillNum);

        // So many a day, also for whoever plays through midnight.
        GameManager.storage.adFillNum = 5;
        Assert.False(GameManager.storage.CheckAddFill());
        GameManager.storage.adFillDay--;
        Assert.True(GameManager.storage.CheckAddFill());
        Assert.All(player.Errors, e => Assert.Contains("film-", e));
    }

    [Fact]
    public void Whoever_already_touches_the_next_offer_gets_what_the_last_film_was_for()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Pay("M16", me.Get<Purse>()["M16"]));
        foreach (var button in new[] { "商城", "礼包", "看短片领东西" }) player.Tap(button);
        int money = GameManager.game.Money;
        var next = player.Middle("冰镇麦茶");
        player.Tap("路过的香蕉");
        player.Wait(13);
        player.TapAt(player.Middle("领奖励"));
        player.TapAt(next);
        player.Wait(1);
        Assert.True(GameManager.game.Money > money);
        player.NoErrors();
    }

    [Fact]
    public void Clothes_are_tried_on_before_they_are_bought()
    {
        using var player = new Player();
        player.Tap("商城");
        player.Tap("礼包");
        player.Picture("mall-present");
        player.Tap("服装");
        player.Picture("mall-clothes");
        player.Tap("去服装店试穿");
        player.Wait(1);
        player.Tap("今日成衣");
        player.Picture("store-clothes");

        // Without a ticket an advert brings other clothes.
        player.Own(me => me.Get<Purse>().Add("M7", 1));
        player.Tap("补货");
        player.See("剩余次数:10/10");
        player.Own(me => me.Get<Purse>().Pay("M7", 1));
        player.Wait(1.2f);
        player.Picture("store-other");
        player.Own(me => me.Get<Purse>().Pay("M16", me.Get<Purse>()["M16"]));
        player.Wait(1.2f);
        player.Tap("好的呢");
        player.Wait(6);
        player.Picture("film");
        player.Wait(7);
        player.Tap("领奖励");
        player.See("商店已刷新");
        player.Wait(2);
        player.Tap("专属时装");
        player.Wait(1);
        player.Picture("store-costumes");

        player.Own(me => me.Get<Purse>().Add("M11", 100));
        player.Wait(0.5f);
        player.Tap("购买");
        player.Picture("store-confirm");
        player.Tap("购买");
        player.Wait(1);
        player.Picture("store-costume-new");
        player.See("新的装扮");
        player.NoErrors();
    }

    [Fact]
    public void What_a_new_level_opens_is_sold_at_once()
    {
        using var player = new Player();
        bool IsSold() => GameManager.game._shop.GetShopGoods("S201", "G201103")!.Avaliable;
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("leader");
        Assert.False(IsSold());
        player.Press(Key.Escape);
        player.Own(me => me.Get<Purse>().Add(Purse.Experience, 20_000));
        player.Wait(1);
        player.CloseAll();
        player.Tap("leader");
        Assert.True(IsSold());
    }

    [Fact]
    public void What_each_journey_uses_up_is_bought_for_several()
    {
        using var player = new Player();
        UIExploreStore.Show();
        player.Wait(1);
        int sails = GameManager.selfGame._bag.GetPropAmount("ER2001");
        foreach (var button in new[] { "加速", "风筝帆", "more", "more", "购买" }) player.Tap(button);
        player.Wait(0.5f);
        Assert.Equal(sails + 3, GameManager.selfGame._bag.GetPropAmount("ER2001"));
        player.NoErrors();
    }

    /// <summary>He goes on with what comes, and moves his finger only where that lies elsewhere.</summary>
    [Fact]
    public void Whoever_taps_four_times_a_second_buys_anything_of_the_camp_three_times_in_nine_seconds()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Purse>().Add(Purse.Experience, 10_000_000);
            me.Get<Purse>().Add(Coins.Bananas, 1_000_000);
        });
        player.Wait(1);
        player.CloseAll();
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("leader");
        player.Wait(1);
        var list = UIExploreStore.Shown!.All<Scroll>().First(s => s.Height > 500);
        List<GoodsData> Goods() => GameManager.game._shop.GetShopGoods("S201")!;
        // Of each car there is one, and nobody needs the token of a lodger whom he has found.
        var found = GameManager.selfGame.Apartment.GetAllLiveInLodgers().Select(l => ConfigManager.Instance.GetCfgLodger(l.template)!.exprop).ToList();
        var ids = Goods().Select(g => g.goodsId).Where(id => ConfigManager.Instance.GetCfgShopGoods(id) is { limitNum: not 1 } row && !row.itemMap.Keys.Any(found.Contains)).ToList();
        Assert.Equal(28, ids.Count);
        foreach (var id in ids)
        {
            StoreItem? Thing() => list.All<StoreItem>().FirstOrDefault(c => c.IsActive && c.Goods?.goodsId == id);
            Element? Button(string word) => Enum.GetValues<CanvasLayer>().SelectMany(layer => player.App.Canvas(layer).All<Lamplight.Game.Ui.Button>()).LastOrDefault(b => b.Text == word);
            // Where it can lie below the button that buys it, it does.
            Turn(100);
            while (list.Offset.Y < list.Furthest.Y && Thing() is not { ScreenRect.Top: < 1150 }) Turn(-0.7f);
            var finger = new Vector2(540, 1180);
            double start = player.App.Clock.Unscaled;
            for (int taps = 1; Goods().Find(g => g.goodsId == id)!.num < 3; taps++)
            {
                Assert.True(taps <= 9 * 4, id);
                var next = (Button("收下") ?? Button("购买") ?? Thing()!).ScreenRect;
                finger = Vector2.Clamp(finger, new(next.Left + 20, next.Top + 20), new(next.Right - 20, next.Bottom - 20));
                player.TapAt(finger);
                while (player.App.Clock.Unscaled < start + taps / 4.0) player.Step();
            }
            player.Wait(0.5f);
            player.Tap("收下");
        }
        player.NoErrors();

        void Turn(float notches)
        {
            player.Fingers.Wheel(new(540, 1000), new(0, notches));
            player.Wait(0.4f);
        }
    }

    [Fact]
    public void Tickets_are_counted_by_the_day()
    {
        using var player = new Player();
        int tickets = GameManager.game.SgTicket;
        Choose();
        var more = player.Middle("more");
        player.Fingers.Down(more);
        player.Wait(4);
        player.Fingers.Up(more);
        player.Tap("购买");
        player.Tap("收下");
        player.Again();
        Choose();
        player.Tap("购买");
        player.See("卖光了，等补货吧");
        Assert.Equal(tickets + 10, GameManager.game.SgTicket);

        for (int today = GameManager.game.ServerTimeDays; GameManager.game.ServerTimeDays == today;) player.Step(300);
        player.CloseAll();
        Choose();
        player.Tap("购买");
        Assert.Equal(tickets + 11, GameManager.game.SgTicket);

        void Choose()
        {
            GameRenderManager.Instance.ShowArea(EnumArea.Playground);
            player.Wait(0.5f);
            player.Tap("cards");
            player.TapAt(InView.MiddleOf(UISmallGameList.Shown!.All<Lamplight.Game.Ui.Purse>().Single(purse => purse.Currency == "M5")));
            player.Wait(0.5f);
        }
    }

    [Fact]
    public void Stalls_open_with_their_lessons()
    {
        using var player = new Player();
        GameManager.game.ResetTutorial("1111110111");
        GameRenderManager.Instance.ShowArea(EnumArea.Supermarket);
        GameRenderManager.Instance.ResetCamera(11.7f);
        player.Wait(0.5f);
        player.Picture("supermarket-closed");
        player.Tap("can-counter");
        player.See("还没开门，先到前台见见访客吧");
        EventController.Invoke(EnumEvent.OnTutorialCanStoreOpen);
        player.Wait(0.6f);
        player.Picture("supermarket-opens");
        player.Wait(1);
        player.Tap("can-counter");
        player.Wait(1);
        player.See("毛球罐头");
        player.Press(Key.Escape);
        GameRenderManager.Instance.ResetCamera(0);
        player.Wait(0.3f);
        player.Tap("seed-up");
        player.Picture("store-grow");
        player.See("种子店升级");
        player.NoErrors();
    }

    /// <summary>What he has got covers the button for a moment, and then it lies under his finger again.</summary>
    [Fact]
    public void Whoever_taps_on_buys_no_second_egg_and_opens_no_second_can_before_he_has_seen_the_first()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Purse>().Add(Coins.Bananas, 1000);
            me.Get<Purse>().Add(Coins.CanOpener, 10);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.Visit);
        player.Wait(0.5f);
        player.Tap("door");
        player.Tap("eggs");
        Assert.Equal(80, Spent(Coins.Bananas, "买一个", taps: 6));
        player.Wait(0.5f);
        player.CloseAll();
        player.Tap("罐头");
        Assert.Equal(1, Spent(Coins.CanOpener, "开一个", taps: 14));
        Assert.Equal(1, Spent(Coins.CanOpener, "再开一个", taps: 14));
        player.NoErrors();

        int Spent(string currency, string word, int taps)
        {
            player.Wait(1);
            var button = player.App.Canvas(CanvasLayer.Normal).Parent!.All<Lamplight.Game.Ui.Button>().Last(b => b.IsActive && b.Text == word).ScreenRect;
            int before = GameManager.selfGame.GetCurrency(currency);
            for (int i = 0; i < taps; i++)
            {
                player.TapAt(new(button.MidX, button.MidY));
                player.Wait(0.2f);
            }
            return before - GameManager.selfGame.GetCurrency(currency);
        }
    }
}
