using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public class ShopTests : ServerTest
{
    [Fact]
    public void Goods_cost_their_price_and_run_out()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        Core.Work("test", () => player.Get<Bag>().Add("XC001", 3));

        me.Ask("SHOP_GET_GOODS_LIST", "\"shopId\":\"S951\"");
        Assert.Equal(0, (int)me.Last("SHOP_GOODS_LIST")!["goods"]![0]!["na"]!);
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G951001\",\"buyNum\":2");
        Assert.Equal(10, (int)me.Last("REWARD_INFO")!["reward"]!["T2"]!["CF101"]!);
        foreach (var more in new[] { 2, 0, -1 })
        {
            me.Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"G951001\",\"buyNum\":{more}");
            Assert.Null(me.Last("REWARD_INFO"));
        }
        Assert.Equal((1, 10), (player.Get<Bag>()["XC001"], player.Get<Bag>()["CF101"]));

        // A gift a day.
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.NotNull(me.Last("REWARD_INFO"));
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.Null(me.Last("REWARD_INFO"));
        Core.Tick(Noon + 24 * 60 * 60 * 1000);
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G905001\",\"buyNum\":1");
        Assert.NotNull(me.Last("REWARD_INFO"));
    }

    /// <summary>Whoever speaks for himself could turn materials into money at the workbench.</summary>
    [Theory]
    [InlineData("MT105", true)]
    [InlineData("F1003", true)]
    [InlineData("RF201607", false)]
    [InlineData("LA101411", false)]
    public void Only_what_the_pedlar_and_the_counter_take_is_bought(string thing, bool bought)
    {
        var me = new RawClient(Core).Login();
        Core.Work("test", () => me.Session.Player!.Get<Bag>().Add(thing, 1));
        me.Ask("ITEM_SELL", $"\"map\":{{\"{thing}\":1}}");
        Assert.Equal(bought, me.Last("REWARD_INFO") != null);
    }

    /// <summary>A card that somebody pays out, and the money of a festival; on the last date it runs.</summary>
    [Theory]
    [InlineData("GA007002", "2026-08-10", true)]
    [InlineData("GA007004", "2026-01-02", false)]
    [InlineData("GA007004", "2026-08-10", true)]
    public void Only_what_has_a_use_now_is_sold(string goods, string day, bool sold)
    {
        Core.Tick(new DateTimeOffset(DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture), TimeSpan.Zero).ToUnixTimeMilliseconds());
        var me = new RawClient(Core).Login();
        Core.Work("test", () => { foreach (var money in new[] { "M1", "M2", "M903" }) me.Session.Player!.Get<Purse>().Add(money, 10_000); });
        me.Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{goods}\",\"buyNum\":1");
        Assert.Equal(sold, me.Last("REWARD_INFO") != null);
        me.Ask("DRAW_ONE", "\"pool\":\"CDB04\"");
        Assert.Equal(day.Contains("-08-"), me.Last("DRAW_RET") != null);
    }

    [Fact]
    public void Five_cards_last_five_times_as_long_as_one()
    {
        Core.Tick(new DateTimeOffset(2026, 8, 10, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds());
        var me = new RawClient(Core).Login();
        Core.Work("test", () => me.Session.Player!.Get<Purse>().Add("M2", 10_000));
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"GA007002\",\"buyNum\":5");
        Assert.Equal(5L * Core.Tables.GetCfgVipCard("VCard008")!.days * 86_400_000, (long)me.Last("VIP_CARD")!["endMs"]! - Core.Now);
    }

    [Fact]
    public void A_basket_is_bought_whole_or_not_at_all()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        Core.Work("test", () => player.Get<Purse>().Add("M1", 100_000));
        int money = player.Get<Purse>()["M1"];
        foreach (var bad in new[]
        {
            "", "\"G031001\":1,\"G031051\":0", "\"G031001\":1,\"G031011\":5", "\"G031001\":-1",
            // Of a level that the shop does not have yet, and of real money.
            "\"G031001\":1,\"G032001\":1", "\"G031001\":1,\"G921001\":1",
        })
        {
            me.Ask("SHOP_BUY_GOODS_LIST", $"\"buyMap\":{{{bad}}}");
            Assert.Equal((null, money, 0), (me.Last("REWARD_INFO"), player.Get<Purse>()["M1"], player.Get<Bag>()["SD1001"]));
        }
        me.Ask("SHOP_BUY_GOODS_LIST", "\"buyMap\":{\"G031001\":1,\"G031051\":2}");
        Assert.Equal((money - 130, 5, 4), (player.Get<Purse>()["M1"], player.Get<Bag>()["SD1001"], player.Get<Bag>()["SG001"]));
    }

    [Fact]
    public void Trees_are_sold_to_whoever_has_an_orchard()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        me.Ask("SHOP_GET_GOODS_LIST", "\"shopId\":\"S035\"");
        Assert.Equal((10, 0), Goods());
        Core.Work("test", () => player.Get<Switches>().Unlock((Opens.Feature, Opens.Orchard)));
        me.Ask("SHOP_REFRESH_GOODS_LIST", "\"shopId\":\"S035\",\"way\":0");
        Assert.NotEqual((10, 0), Goods());

        (int, int Trees) Goods() => me.Last("SHOP_GOODS_LIST")!["goods"]!.AsArray().Select(g => Core.Tables.GetCfgShopGoods((string)g!["goodsId"]!)!.itemMap.Keys.Single()).ToList() is var all
            ? (all.Count, all.Count(thing => Core.Tables.GetCfgSeed(thing)?.seedType == CfgSeed.Trees)) : default;
    }

    [Fact]
    public void A_shop_changes_its_goods_for_a_rising_price()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        Core.Work("test", () => { player.Get<Purse>().Add("M1", 1000); player.Get<Purse>().Add("M2", 1000); player.Get<Purse>().Add("M16", 2); });
        int diamonds = player.Get<Purse>()["M2"];

        me.Ask("SHOP_GET_GOODS_LIST", "\"shopId\":\"S021\"");
        string[] goods = Goods();
        // Six of eight, among them the one that the lesson needs.
        Assert.Equal((6, true), (goods.Length, goods.Contains("G021011")));
        var absent = player.Server.Tables.GetCfgShopGoodsList("S021").First(g => !goods.Contains(g.goodsId)).goodsId;
        me.Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{absent}\",\"buyNum\":1");
        Assert.Null(me.Last("REWARD_INFO"));

        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G021011\",\"buyNum\":3");
        foreach (var (way, paid, left) in new[] { (0, 0, 3), (0, 0, -1), (1, 10, 2), (1, 30, 1), (1, 70, 0), (1, 70, -1) })
        {
            me.Ask("SHOP_REFRESH_GOODS_LIST", $"\"shopId\":\"S021\",\"way\":{way}");
            Assert.Equal((left, diamonds - paid), ((int?)me.Last("SHOP_GOODS_LIST")?["refreshRemain"] ?? -1, player.Get<Purse>()["M2"]));
            if (left >= 0) Assert.Equal(0, (int)me.Last("SHOP_GOODS_LIST")!["goods"]!.AsArray().First(g => (string)g!["goodsId"]! == "G021011")!["num"]!);
        }
        // A shop that has sold nothing, and has no other goods, would only take the money.
        me.Ask("SHOP_REFRESH_GOODS_LIST", "\"shopId\":\"S031\",\"way\":0");
        Assert.Null(me.Last("SHOP_GOODS_LIST"));
        me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G031001\",\"buyNum\":1");
        me.Ask("SHOP_REFRESH_GOODS_LIST", "\"shopId\":\"S031\",\"way\":0");
        Assert.Equal(0, (int)me.Last("SHOP_GOODS_LIST")!["freeCount"]!);

        // The present of the day can't be had twice that way.
        me.Ask("SHOP_REFRESH_GOODS_LIST", "\"shopId\":\"S905\",\"way\":0");
        Assert.Null(me.Last("SHOP_GOODS_LIST"));
        me.Ask("ADVERT_REWARD", "\"adid\":\"ADP008\",\"shopId\":\"S021\",\"skip\":1");
        Assert.Null(me.Last("SHOP_GOODS_LIST"));
        me.Ask("ADVERT_REWARD", "\"adid\":\"ADP008\",\"shopId\":\"S912\",\"skip\":1");
        Assert.Equal(3, Goods().Length);

        string[] Goods() => [.. me.Last("SHOP_GOODS_LIST")!["goods"]!.AsArray().Select(g => (string)g!["goodsId"]!)];
    }

    [Fact]
    public void A_gift_code_works_once()
    {
        var me = new RawClient(Core).Login();
        foreach (var (code, result) in new[] { ("RM000001", 2), ("慢半拍也算准时", 0), ("慢半拍也算准时", 4), ("", 2) })
        {
            me.Ask("REDEEM_GET", $"\"id\":\"{code}\"");
            Assert.Equal(result, (int)me.Last("REDEEM_REWARD_RES")!["res"]!);
            Assert.Equal(result == 0, me.Last("REWARD_INFO") != null);
        }
    }

    [Fact]
    public void A_card_writes_every_day_and_pays_once()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        me.Ask("BM_GEN_ORDER", "\"goodsId\":\"G903001\"");
        var order = (string)me.Last("BM_GEN_ORDER")!["id"]!;
        for (int i = 0; i < 2; i++) Core.Fetch("/pay", new Dictionary<string, string> { ["order"] = order });
        Assert.Equal((18, 1), (player.Get<Purse>()["M1001"], (int)me.Last("VIP_LEVEL")!["lv"]!));
        long end = (long)me.Last("VIP_CARD")!["endMs"]!;
        Assert.Equal(Noon + 30L * 24 * 60 * 60 * 1000, end);

        HashSet<(string Title, string Number)> came = [];
        Core.Tick(Noon + 1000);
        Look();
        Assert.Equal((1, 1), (Letters(), Letters("给熟客留的")));
        // Also for days on which nobody was there, and not one too many.
        for (int day = 1; day < 40; day += 3)
        {
            Core.Tick(Noon + day * 24L * 60 * 60 * 1000);
            Look();
        }
        // What regulars find waits for them only when they come.
        Assert.Equal((30, 14), (Letters(), Letters("给熟客留的")));
        // Nobody has to clear them away.
        Assert.InRange(Look(), 1, 15);

        me.Ask("VIP_LEVEL_GET_REACH", "\"lvs\":[1]");
        Assert.NotNull(me.Last("REWARD_INFO"));
        foreach (var more in new[] { "1", "2", "0" })
        {
            me.Ask("VIP_LEVEL_GET_REACH", $"\"lvs\":[{more}]");
            Assert.Null(me.Last("REWARD_INFO"));
        }

        // Gifts for the sum come once as well.
        foreach (bool comes in new[] { true, false })
        {
            me.Ask("RECHARGE_TOTAL_REWARD", "\"aid\":\"LJCZ01\",\"ids\":[]");
            Assert.Equal(comes, me.Last("REWARD_INFO") != null);
        }

        int Letters(string title = "今天的份到了") => came.Count(l => l.Title == title);

        int Look()
        {
            me.Ask("MAIL_GET_ALL");
            var all = me.Last("MAIL_ALL")!["all"]!.AsArray().Select(m => ((string)m!["h"]!, (string)m["mid"]!)).Where(l => l.Item1 != "").ToList();
            came.UnionWith(all);
            return all.Count;
        }
    }

    [Fact]
    public void Each_of_the_goods_for_films_rests_for_itself()
    {
        var me = new RawClient(Core).Login();
        Core.Work("test", () => me.Session.Player!.Get<Purse>().Add("M16", 20));
        Assert.Equal([true, false, true, false], [Take("G906001"), Take("G906001"), Take("G906002"), Take("G905001")]);
        Core.Tick(Noon + 300_000);
        Assert.Equal([true, true, false], [Take("G906001"), Take("G906002"), Take("G906002")]);

        bool Take(string goods)
        {
            me.Ask("ADVERT_REWARD", $"\"adid\":\"ADP003\",\"goodsId\":\"{goods}\",\"skip\":1");
            return me.Last("REWARD_INFO") != null;
        }
    }

    [Fact]
    public void Whoever_is_known_only_sends_for_his_luggage_and_no_car_comes_twice()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        Core.Work("test", () =>
        {
            foreach (var money in new[] { "M1", "M20" }) player.Get<Purse>().Add(money, 10_000);
            player.Get<Purse>().Add(Purse.Experience, Core.Tables.GetCfgApartmentLevel(11)!.expTotal);
        });
        // He comes with his luggage.
        Assert.Equal(1, (int)Buy("GCDB03201")!["reward"]!["T11"]!["L012"]!);
        Assert.Equal((1, true), (player.Get<Bag>()["RF202005"], player.Get<Switches>().IsOpen(Lamplight.Rules.Opens.AvatarFrame, "HF11")));
        Core.Work("found on the way", () => { player.Get<Gifts>().Give([new() { rewardType = "T11", item = "L027", count = 1 }, new() { rewardType = "T11", item = "L006", count = 1 }], Lamplight.Rules.RewardReason.NOT_POPUP); player.Get<Gifts>().Give("RD30413", Lamplight.Rules.RewardReason.NOT_POPUP); });
        var luggage = Buy("GCDB03202")!["reward"]!;
        Assert.Equal((0, 1), (luggage["T11"]?.AsObject().Count ?? 0, (int)luggage["T2"]!["RF202208"]!));
        foreach (var goods in new[] { "GCDB03201", "GCDB03202", "G908008", "G201102" }) Assert.Null(Buy(goods));

        System.Text.Json.Nodes.JsonNode? Buy(string goods)
        {
            me.Ask("SHOP_BUY_GOODS", $"\"goodsId\":\"{goods}\",\"buyNum\":1");
            return me.Last("REWARD_INFO");
        }
    }

    [Fact]
    public void Offers_come_with_opened_cans_and_go_again()
    {
        var me = new RawClient(Core).Login();
        var player = Account(me);
        Core.Work("test", () => { player.Get<Purse>().Add("M9", 10); player.Get<Purse>().Add("M2", 1000); player.Get<Purse>().Add(Purse.Experience, 1000); });
        Assert.Null(Buy());
        me.Ask("DRAW_ONE", "\"pool\":\"CDB01\"");
        var offer = me.Last("SHOP_OCCUR_GOODS_INFO")!;
        Assert.Equal(("G908002", Noon + 720 * 60_000L), ((string)offer["goodsId"]!, (long)offer["ems"]!));
        Core.Tick(Noon + 721 * 60_000L);
        Assert.Null(Buy());
        // Some days later it is there again, and can be bought once.
        Core.Tick(Noon + 5 * 24 * 60 * 60_000L);
        me.Ask("DRAW_ONE", "\"pool\":\"CDB01\"");
        Assert.NotNull(Buy());
        Assert.Null(Buy());

        System.Text.Json.Nodes.JsonNode? Buy()
        {
            me.Ask("SHOP_BUY_GOODS", "\"goodsId\":\"G908002\",\"buyNum\":1");
            return me.Last("REWARD_INFO");
        }
    }
}
