using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Goods for what the player earns in the game, some only so many times in a round.</summary>
public sealed class Shop : Topic
{
    const int MostAtOnce = 999, ServerClock = 1;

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
        CfgShopGoods[] goods = [.. Server.Tables._cfgShopGoods.Where(g => g.shopId == d.shopId)];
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
        Demand(IsAvailable(goods, d.buyNum), $"{d.goodsId} cannot be bought now");
        Get<Purse>().Pay(goods.needCurrencyMap, d.buyNum);
        All[goods.goodsId] = new() { num = NumOf(goods) + d.buyNum, end = Get<Cycles>().EndOf(goods.cycleId) };
        Send("SHOP_GOODS_BOUGHT_NUM", new SHOP_GOODS_BOUGHT_NUM_Data { goodsId = goods.goodsId, shopId = goods.shopId, num = NumOf(goods), na = IsAvailable(goods) ? 0 : 1 });
        Get<Gifts>().Give(goods, d.buyNum, RewardReason.SHOP_BUY);
    }
}
