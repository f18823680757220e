using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Goods for what the player earns in the game, some only so many times in a round.</summary>
public sealed partial class Shop : Topic
{
    const int MostAtOnce = 999, ServerClock = 1;

    /// <summary>How many were bought, and when that is forgotten.</summary>
    sealed class Bought { public int num; public long end; }

    OrderedDictionary<string, Bought> All => State<OrderedDictionary<string, Bought>>("bought");

    int NumOf(CfgShopGoods goods)
    {
        if (!All.TryGetValue(goods.goodsId, out var bought)) return 0;
        if (bought.end == 0 || !Get<Cycles>().HasTurned(goods.cycleId, ref bought.end)) return bought.num;
        All.Remove(goods.goodsId);
        return 0;
    }

    bool IsAvailable(CfgShopGoods goods, int num = 1) =>
        Get<Level>().Reached >= goods.aptLevel && Get<Gifts>().CanGive(goods) && Get<Cycles>().IsTimeFor(goods.needCurrencyMap.Keys.Concat(goods.curMap.Keys))
        && (goods.limitNum == 0 || NumOf(goods) + num <= goods.limitNum)
        && (goods.wedId == "" || num == 1 && Get<Weddings>().Needs(goods.wedId))
        && IsOfUse(goods) && Get<Seasons>().Sells(goods, IsBought) && Get<Statue>().Sells(goods.shopId);

    bool IsOfUse(CfgShopGoods goods) => goods.IsOpen(Get<Lodgers>().Count, Get<Switches>().IsOpen, Get<Lessons>().IsDone);

    bool IsBought(string id) => Server.Tables.GetCfgShopGoods(id) is { } goods && NumOf(goods) > 0;

    /// <summary>Whether a thing can be bought by itself at this moment with what the player earns.</summary>
    internal bool Sells(string thing) => Server.Tables._cfgShopGoods.Exists(g => g is { IsRmd: false, costAd: 0, shopId: not CfgShopGoods.Basket }
        && (g.itemMap.Count == 1 && g.itemMap.ContainsKey(thing) || Server.Tables.GetAllRewardParts(g.rewardId) is [{ } only] && only.item == thing) && IsAvailable(g) && IsOffered(g));

    [Request("SHOP_GET_GOODS_LIST", Again = true)]
    void List(SHOP_GET_GOODS_LIST_Data d)
    {
        var offer = OfferOf(d.shopId);
        long end = EndOf(d.shopId);
        Send("SHOP_GOODS_LIST", new SHOPData
        {
            shopId = d.shopId,
            goods = [.. GoodsOf(d.shopId).Select(Record)],
            resetTime = end,
            timeMode = end > 0 ? ServerClock : 0,
            freeCount = offer?.free ?? 0,
            refreshRemain = offer?.paid ?? 0,
        });
    }

    GoodsData Record(CfgShopGoods goods) => new()
    {
        goodsId = goods.goodsId,
        num = NumOf(goods),
        ems = Get<Bargains>().EndOf(goods.goodsId) is > 0 and var end ? end : Get<Cycles>().EndOfMoney(goods.needCurrencyMap.Keys.Concat(goods.curMap.Keys)),
        na = goods.IsRmd && !Get<Orders>().IsOpen ? GoodsData.NotHere : IsAvailable(goods) && Get<Bargains>().IsOn(goods) ? 0 : 1,
    };

    internal GoodsData Record(string goods) => Record(Server.Tables.GetCfgShopGoods(goods)!);
    internal bool IsLeft(string goods) => Server.Tables.GetCfgShopGoods(goods) is { } row && IsAvailable(row);

    /// <summary>Diamonds, and the present of the day: the client shows from the start whether money is taken here, and that the present waits.</summary>
    [Login(LoginStage.Rest, Daily = true)]
    void SendDaily() { foreach (var shop in new[] { CfgShopGoods.Money, CfgShopGoods.Daily }) List(new() { shopId = shop }); }

    [Request("SHOP_BUY_GOODS")]
    void Buy(SHOP_BUY_GOODS_Data d) => Buy([new(d.goodsId, d.buyNum)], RewardReason.SHOP_BUY);

    /// <summary>A whole basket, or nothing of it.</summary>
    [Request("SHOP_BUY_GOODS_LIST")]
    void BuyAll(SHOP_BUY_GOODS_LIST_Data d)
    {
        Demand(d.buyMap.Count > 0, "the basket is empty");
        Buy(d.buyMap, RewardReason.SHOP_BUY_LISTS);
    }

    void Buy(IEnumerable<KeyValuePair<string, int>> basket, RewardReason why)
    {
        var bought = new List<CfgReward>();
        foreach (var (id, num) in basket)
        {
            var goods = Server.Tables.GetCfgShopGoods(id);
            Demand(goods is { IsRmd: false, costAd: 0 } && num is > 0 and <= MostAtOnce, $"{id} is not sold like this");
            if (num == 1) HelpOut(goods);
            Get<Purse>().Pay(goods.needCurrencyMap, num);
            bought.AddRange(Take(goods, num));
        }
        Get<Gifts>().Give(bought, why);
    }

    /// <summary>Notes that goods leave the shop, and tells what is in them.</summary>
    IEnumerable<CfgReward> Take(CfgShopGoods goods, int num)
    {
        Demand(IsAvailable(goods, num) && IsOffered(goods), $"{goods.goodsId} cannot be bought now");
        return Hand(goods, num);
    }

    IEnumerable<CfgReward> Hand(CfgShopGoods goods, int num)
    {
        All[goods.goodsId] = new() { num = NumOf(goods) + num, end = Get<Cycles>().EndOf(goods.cycleId) };
        if (goods.wedId != "") Get<Weddings>().Bring(goods.wedId);
        var now = Record(goods);
        Send("SHOP_GOODS_BOUGHT_NUM", new SHOP_GOODS_BOUGHT_NUM_Data { goodsId = now.goodsId, shopId = goods.shopId, num = now.num, na = now.na, ems = now.ems });
        return Get<Gifts>().Of(goods, num);
    }

    internal bool IsForSale(CfgShopGoods goods) => IsAvailable(goods) && IsOffered(goods);

    /// <summary>Its price was paid at the cash desk: whatever has happened since, the player gets it.</summary>
    internal void Sell(CfgShopGoods goods) => Get<Gifts>().Give(Hand(goods, 1), RewardReason.SHOP_MONEY_BUY);

    /// <summary>An advert was its price.</summary>
    [Advert(CfgAd.Goods)]
    void BuyForAdvert(ADVERT_REWARD_Data d, CfgAd ad)
    {
        var goods = Server.Tables.GetCfgShopGoods(d.goodsId);
        Demand(goods is { costAd: > 0 }, $"{d.goodsId} is not given for adverts");
        Get<Gifts>().Give(Take(goods, 1), RewardReason.SHOP_AD_BUY);
    }

    /// <summary>A shop grows to its next level, which shows more goods.</summary>
    [Request("SHOP_UPGRADE")]
    void Grow(SHOP_UPGRADE_Data d)
    {
        var shop = Server.Tables.GetCfgShop(d.shopId);
        Demand(shop is { nextId: not "" } && Get<Switches>().IsOpen(Opens.Shop, shop.shopId) && !Get<Switches>().IsOpen(Opens.Shop, shop.nextId), $"{d.shopId} cannot grow");
        Demand(Get<Level>().Reached >= shop.needAptLv, $"needs level {shop.needAptLv}");
        Get<Purse>().Pay(shop.costMap);
        Get<Switches>().Unlock((Opens.Shop, shop.nextId));
    }
}
