using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Goods for what the player earns in the game, some only so many times in a round.</summary>
public sealed class Shop : Topic
{
    const int MostAtOnce = 999, ServerClock = 1;
    const string Levels = "S20";
    /// <summary>Offers that promise something for weeks to come. They are not sold as long as nobody pays it out.</summary>
    internal const int Card = 4, Fund = 6;

    /// <summary>How many were bought, and when that is forgotten.</summary>
    sealed class Bought { public int num; public long end; }

    OrderedDictionary<string, Bought> All => State<OrderedDictionary<string, Bought>>("bought");

    int NumOf(CfgShopGoods goods) => All.TryGetValue(goods.goodsId, out var b) && (b.end == 0 || b.end > Now) ? b.num : 0;

    bool IsAvailable(CfgShopGoods goods, int num = 1) =>
        Get<Level>().Reached >= goods.aptLevel && (goods.limitNum == 0 || NumOf(goods) + num <= goods.limitNum)
        && goods.IsOpen(Get<Lodgers>().Count, Get<Switches>().IsOpen, Get<Lessons>().IsDone);

    [Request("SHOP_GET_GOODS_LIST")]
    void List(SHOP_GET_GOODS_LIST_Data d)
    {
        CfgShopGoods[] goods = [.. Server.Tables._cfgShopGoods.Where(g => g.shopId == d.shopId && g.viewType is not (Card or Fund))];
        Send("SHOP_GOODS_LIST", new SHOPData
        {
            shopId = d.shopId,
            goods = [.. goods.Select(g => new GoodsData { goodsId = g.goodsId, num = NumOf(g), na = IsAvailable(g) ? 0 : 1 })],
            resetTime = goods.Select(g => Get<Cycles>().EndOf(g.cycleId)).Where(end => end > 0).DefaultIfEmpty().Min(),
            timeMode = ServerClock,
        });
    }

    [Request("SHOP_BUY_GOODS")]
    void Buy(SHOP_BUY_GOODS_Data d)
    {
        var goods = Server.Tables.GetCfgShopGoods(d.goodsId);
        Demand(goods is { IsRmd: false, costAd: 0 } && d.buyNum is > 0 and <= MostAtOnce, $"{d.goodsId} is not sold like this");
        Get<Purse>().Pay(goods.needCurrencyMap, d.buyNum);
        Hand(goods, d.buyNum, RewardReason.SHOP_BUY);
    }

    void Hand(CfgShopGoods goods, int num, RewardReason why)
    {
        Demand(IsAvailable(goods, num), $"{goods.goodsId} cannot be bought now");
        All[goods.goodsId] = new() { num = NumOf(goods) + num, end = Get<Cycles>().EndOf(goods.cycleId) };
        Send("SHOP_GOODS_BOUGHT_NUM", new SHOP_GOODS_BOUGHT_NUM_Data { goodsId = goods.goodsId, shopId = goods.shopId, num = NumOf(goods), na = IsAvailable(goods) ? 0 : 1 });
        Get<Gifts>().Give(goods, num, why);
    }

    /// <summary>An advert was its price.</summary>
    internal void BuyForAdvert(string id)
    {
        var goods = Server.Tables.GetCfgShopGoods(id);
        Demand(goods is { costAd: > 0 }, $"{id} is not given for adverts");
        Hand(goods, 1, RewardReason.SHOP_AD_BUY);
    }

    /// <summary>A shop grows to its next level, which shows more goods.</summary>
    [Request("SHOP_UPGRADE")]
    void Grow(SHOP_UPGRADE_Data d)
    {
        var shop = Server.Tables.GetCfgShop(d.shopId);
        Demand(shop is { nextId: not "" } && Get<Switches>().IsOpen(Levels, shop.shopId) && !Get<Switches>().IsOpen(Levels, shop.nextId), $"{d.shopId} cannot grow");
        Demand(Get<Level>().Reached >= shop.needAptLv, $"needs level {shop.needAptLv}");
        Get<Purse>().Pay(shop.costMap);
        Get<Switches>().Unlock((Levels, shop.nextId));
    }
}
