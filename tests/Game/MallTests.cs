using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class MallTests
{
    [Fact]
    public void A_broken_line_leaves_no_shelf_empty()
    {
        using var player = new Player();
        player.Tap("商城");
        player.Wait(1);
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(0.5f);
        player.See("钻石 ×30");
        player.NoErrors();
    }

    [Fact]
    public void Goods_are_bought_for_diamonds_and_for_money()
    {
        using var player = new Player();
        player.Tap("商城");
        player.Wait(1);
        player.Picture("mall-diamonds");
        player.Tap("礼包");
        player.Wait(0.5f);
        player.Picture("mall");
        int bananas = GameManager.game.Money;
        foreach (var free in new[] { "每日小礼", "橘子汽水 ×2", "淘米水 ×2", "面粉 ×3" })
        {
            player.Tap(free);
            player.Wait(0.5f);
            player.Tap("收下");
            player.Wait(1);
            player.Tap("收下");
            player.Wait(0.5f);
            player.SeeNot(free);
        }
        Assert.Equal((bananas + 200, false), (GameManager.game.Money, UIMall.HasPresent));

        int openers = GameManager.game.CanOpener, diamonds = GameManager.game.Diamond;
        player.Tap("40");
        player.Wait(0.5f);
        player.Picture("mall-buy");
        player.Tap("购买");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        Assert.Equal((openers + 1, diamonds - 40), (GameManager.game.CanOpener, GameManager.game.Diamond));

        player.Tap("300");
        player.Wait(0.5f);
        player.Tap("购买");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        player.Tap("80");
        player.Wait(0.5f);
        player.Tap("去买钻石");
        player.Wait(0.5f);
        player.See("￥198");
        player.NoErrors();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(GoodsData.NotHere)]
    public void What_only_money_brings_is_offered_where_money_is_taken(int na)
    {
        using var player = new Player();
        player.Tap("商城");
        player.Tap("礼包");
        GameManager.network.CustomMessageHandle($$$"""{"event":"SHOP_GOODS_LIST","data":{"shopId":"S921","goods":[{"goodsId":"G921001","na":{{{na}}}}]}}""");
        player.Tap("看短片领东西");
        Assert.Equal(na == 0, player.Texts().Contains("不想看短片"));
    }

    [Fact]
    public void Goods_that_bring_more_say_so_and_a_style_of_the_hall_is_seen_there()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M15", 5));
        player.Tap("商城");
        player.Wait(1);
        player.Tap("冰火");
        player.Wait(0.5f);
        player.See("双倍");
        player.Picture("mall-more");
        int diamonds = GameManager.game.Diamond;
        player.Tap("每日限购(0/1)");
        player.Wait(0.5f);
        player.Tap("购买");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        Assert.Equal((diamonds + 5, 10), (GameManager.game.Diamond, GameManager.game.GetCurrency("M11")));

        // What is drawn is not told before.
        player.Tap("礼包");
        player.Fingers.Wheel(new(540, 1200), new(0, -100));
        player.Wait(1);
        player.Tap("工坊包裹");
        player.Tap("随机3级材料");
        player.Picture("mall-surprise");
        player.Press(Key.Escape);

        player.Tap("公寓");
        player.Wait(0.5f);
        player.See("-20%");
        player.Tap("倒着下的雪全套");
        player.Wait(0.5f);
        player.Tap("摆出来看看");
        player.Wait(0.5f);
        player.Picture("mall-hall");
        Assert.Contains(GameRenderManager.Instance.CurrentArea!.All<FacilityView>(), f => f is { Id: "AF3005", Tries: true });
        // Nothing there leads away from the picture.
        player.Tap("lease-board");
        player.See("看好了");
        player.Tap("看好了");
        player.Wait(0.5f);
        player.Tap("购买");
        player.Wait(0.5f);
        Assert.Equal(diamonds + 5 - 300, GameManager.game.Diamond);
        player.NoErrors();
    }

    [Fact]
    public void Cards_regulars_and_offers_have_their_pages()
    {
        using var player = new Player();
        player.Tap("商城");
        player.Wait(1);
        player.Tap("礼包");
        player.Wait(0.5f);
        player.Tap("￥18");
        player.Wait(0.5f);
        player.Picture("mall-card");
        player.Tap("￥18");
        player.Wait(0.7f);
        player.Tap("假装付 ￥18");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        player.Picture("mall-card-runs");
        player.Tap("还有 30 天");
        player.Wait(0.5f);
        player.Picture("card-runs");
        player.Tap("知道了");
        player.Wait(0.5f);
        player.Tap("看短片领东西");
        player.Wait(0.7f);
        player.Picture("store-films");
        player.Tap("不想看短片");
        player.Wait(0.5f);
        player.See("清净卡");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Tap("去转盘碰碰运气");
        player.Wait(0.7f);
        player.Picture("wheel");
        player.Tap("抽奖(0/5)");
        player.Wait(1);
        player.Picture("wheel-turns");
        player.Press(Key.Escape);
        player.Wait(3);
        player.Picture("wheel-won");
        player.See("今天免费转 4 次");
        player.CloseAll();
        player.Tap("商城");
        player.Tap("钻石");
        player.Wait(0.3f);
        player.Tap("熟客礼");
        player.Wait(0.7f);
        player.Picture("regulars");
        player.Tap("领取");
        player.Wait(0.7f);
        player.Tap("收下");
        player.Wait(0.5f);
        player.See("已领");
        player.Tap("累计礼");
        player.Wait(0.7f);
        player.Picture("recharged");
        player.Tap("全部领取");
        player.Wait(0.7f);
        player.Tap("收下");
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Wait(0.5f);
        player.Press(Key.Escape);
        player.Wait(0.5f);

        // Whoever comes for the rent finds a parcel beside it.
        player.WaitHours(0.2f);
        GameRenderManager.Instance.ShowStorey(0);
        player.Wait(0.5f);
        player.Tap("收房租");
        player.Wait(2.5f);
        player.Picture("parcel");
        player.Tap("用广告券拆开");
        player.Wait(2.5f);
        player.Picture("parcel-opened");
        player.Tap("收下");
        player.Tap("back");

        // In the meantime an offer waits on the main screen.
        player.Tap("特惠");
        player.Wait(0.5f);
        player.Picture("offer");
        player.Tap("购买");
        player.Wait(0.7f);
        player.Tap("收下");
        player.Wait(0.5f);
        player.SeeNot("特惠");
        player.NoErrors();
    }

    [Fact]
    public void Who_is_won_at_the_wheel_is_greeted_when_it_stands()
    {
        using var player = new Player();
        player.Tap("活动");
        player.Tap("路口转盘");
        player.Server.Random = new SecondField();
        player.Tap("抽奖(0/5)");
        player.Wait(1);
        Assert.Null(UINewClerk.Shown);
        player.Wait(3);
        Assert.NotNull(UINewClerk.Shown);
        player.NoErrors();
    }

    /// <summary>There sits the clerk.</summary>
    sealed class SecondField : Random { public override int Next(int maxValue) => Math.Min(1, maxValue - 1); }

    [Fact]
    public void A_kite_over_the_town_lets_a_parcel_fall()
    {
        using var player = new Player();
        // A look at the map neither calls it nor sends it away.
        LookAtMap();
        Assert.Equal(0, GameManager.storage._adFly);
        GameRenderManager.Instance.ShowArea(EnumArea.WorldMap);
        player.Wait(3);
        LookAtMap();
        player.Picture("kite");
        player.Tap("kite");
        player.Wait(0.5f);
        player.Picture("kite-parcels");
        player.Tap("带走 每日次数(0/3)");
        player.Wait(1);
        player.Tap("收下");
        player.Wait(0.5f);
        Assert.Null(UIAdFly.Shown);
        Assert.Equal(1, GameManager.selfGame._adAll!.fdNum);
        player.NoErrors();

        void LookAtMap()
        {
            player.Tap("地图");
            player.Press(Key.Escape);
            player.Wait(0.5f);
        }
    }

    [Fact]
    public void Nobody_is_met_with_an_offer_at_the_door()
    {
        using var player = new Player();
        player.WaitHours(0.2f);
        Assert.Single(GameManager.selfGame._switchData.GetSwitchesByType("S31"));
        player.Again();
        player.Wait(60);
        Assert.Null(UITriggerGoods.Shown);
        player.Until(() => UITriggerGoods.Shown != null, 300, "the offer");
        // It comes under a finger that was meant for the house.
        var buy = UITriggerGoods.Shown!.All<Lamplight.Game.Ui.Button>().First(b => b.Kind == Lamplight.Game.Ui.Kind.Main).ScreenRect;
        player.TapAt(new(buy.MidX, buy.MidY));
        player.Wait(0.5f);
        Assert.NotNull(UITriggerGoods.Shown);
        player.NoErrors();
    }

    [Fact]
    public void One_offer_does_not_follow_the_other()
    {
        using var player = new Player();
        // A new level brings one, and a quiet while another.
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M17", 200));
        player.WaitHours(0.2f);
        player.Until(() => UITriggerGoods.Shown != null, 300, "the offer");
        player.Press(Key.Escape);
        GameManager.selfGame._switchData.OfferLater(0);
        player.Wait(60);
        Assert.Null(UITriggerGoods.Shown);
        player.Until(() => UITriggerGoods.Shown != null, 300, "the other one");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_works_here_already_makes_room_for_the_next_offer()
    {
        using var player = new Player();
        var offers = player.Server.Tables._cfgTriggerGoods;
        player.Own(me => { foreach (var goods in new[] { "G908007", "G908008" }) me.Get<Lamplight.Server.Bargains>().Bring(offers.Find(offer => offer.goods == goods)!); });
        player.Wait(1);
        player.Tap("特惠");
        player.See("录用");
        player.Press(Key.Escape);
        player.Own(me => me.Get<Lamplight.Server.Gifts>().Give("RD30411", RewardReason.ACHV));
        player.Wait(1);
        player.CloseAll();
        player.Tap("特惠");
        player.See("请来住");
        player.NoErrors();
    }
}
