using Lamplight.Rules;

namespace Lamplight.Server;

// Shops that have more goods than room for them: each day others lie there, and the player can ask for new ones.
partial class Shop
{
    /// <summary>What a lesson is about has to lie there.</summary>
    static readonly (EnumTutorial Lesson, string Goods)[] taught = [(EnumTutorial.SeedStore, CfgShopGoods.LessonSeed), (EnumTutorial.Gift, CfgShopGoods.LessonGift)];
    const string Ticket = Coins.StoreTickets;

    /// <summary>Who has too little for what a lesson has him buy is given the rest, once.</summary>
    void HelpOut(CfgShopGoods goods)
    {
        int missing = goods.CurrencyNum - Get<Purse>()[Purse.Bananas];
        if (missing > 0 && taught.Any(t => t.Goods == goods.goodsId && Get<Lessons>().Treats(t.Lesson))) Get<Purse>().Add(Purse.Bananas, missing);
    }

    /// <summary>What lies there until <see cref="end"/>, and how often it can still be changed.</summary>
    sealed class Offer
    {
        public List<string> goods = [];
        public long end;
        public int free, paid;
    }

    List<CfgShopGoods> Stock(string shop) => Server.Tables._cfgShopGoods.FindAll(g => g.shopId == shop);
    /// <summary>After which round other goods lie there.</summary>
    string RoundOf(string shop) => Stock(shop).Select(g => g.cycleId).Distinct().Where(id => Get<Cycles>().EndOf(id) > 0).MinBy(Get<Cycles>().EndOf) ?? "";
    long EndOf(string shop) => Get<Cycles>().EndOf(RoundOf(shop));

    /// <summary>Null for a shop that always has everything.</summary>
    Offer? OfferOf(string id)
    {
        if (Server.Tables.GetCfgShop(id) is not { refreshable: 1 } shop || shop.refreshNum == 0) return null;
        var all = State<OrderedDictionary<string, Offer>>("offers");
        if (!all.TryGetValue(id, out var offer) || Get<Cycles>().HasTurned(RoundOf(id), ref offer.end))
            all[id] = offer = new() { goods = Choose(shop), end = EndOf(id), free = shop.freeCount, paid = shop.refreshNum };
        return offer;
    }

    /// <summary>No trees for whoever has no orchard.</summary>
    List<string> Choose(CfgShop shop)
    {
        string[] stock = [.. Stock(shop.shopId).Where(IsOfUse).Select(g => g.goodsId)];
        Server.Random.Shuffle(stock);
        return [.. stock.OrderByDescending(id => taught.Any(t => t.Goods == id && !Get<Lessons>().IsDone(t.Lesson))).Take(shop.goodsNum)];
    }

    IEnumerable<CfgShopGoods> GoodsOf(string shop) => OfferOf(shop) is { } offer ? Stock(shop).Where(g => offer.goods.Contains(g.goodsId)) : Stock(shop);

    /// <summary>It lies in the shop today, and the shop is the one that the player has come to.</summary>
    bool IsOffered(CfgShopGoods goods) =>
        IsFound(goods.shopId) && OfferOf(goods.shopId)?.goods.Contains(goods.goodsId) != false && Get<Bargains>().IsOn(goods)
        && (Server.Tables.GetCfgShop(goods.shopId) is not { group: not "" } shop || Server.Tables.GetCfgShowGroupCurrent(shop.group, Get<Switches>().IsOpen) == shop);

    /// <summary>Those on the maps have to be found on a journey.</summary>
    bool IsFound(string shop) => !Server.Tables._cfgExploreMaps.Exists(m => m.shopId == shop) || Get<Switches>().IsOpen(Opens.Shop, shop);

    [Request("SHOP_REFRESH_GOODS_LIST")]
    void Refresh(SHOP_REFRESH_GOODS_LIST_Data d)
    {
        var offer = OfferOf(d.shopId);
        Demand(offer != null, $"{d.shopId} has no other goods");
        Demand(!IsFull(d.shopId), $"the shelves of {d.shopId} are full");
        if (d.way == ShopRefreshEnum.FREE) Demand(offer.free-- > 0, "nothing is free any more");
        else
        {
            Demand(offer.paid > 0, "no new goods today");
            Get<Purse>().Pay(Server.Tables.GetCfgShop(d.shopId)!.RefreshCost(offer.paid--));
        }
        Restock(d.shopId, offer);
    }

    /// <summary>An advert takes the place of the ticket, where one is the price.</summary>
    [Advert(CfgAd.NewGoods)]
    void RefreshForAdvert(ADVERT_REWARD_Data d, CfgAd ad)
    {
        var offer = OfferOf(d.shopId);
        Demand(offer != null && Server.Tables.GetCfgShop(d.shopId)!.RefreshCost(offer.paid).ContainsKey(Ticket), $"{d.shopId} does not change for adverts");
        Demand(!IsFull(d.shopId), $"the shelves of {d.shopId} are full");
        Restock(d.shopId, offer);
    }

    /// <summary>Everything that it has lies there already, and nothing of it was bought.</summary>
    bool IsFull(string shop) => Stock(shop) is var stock && stock.Count <= Server.Tables.GetCfgShop(shop)!.goodsNum && stock.TrueForAll(g => NumOf(g) == 0);

    void Restock(string shop, Offer offer)
    {
        offer.goods = Choose(Server.Tables.GetCfgShop(shop)!);
        foreach (var goods in Stock(shop))
            if (All.TryGetValue(goods.goodsId, out var bought) && bought.end != 0) All.Remove(goods.goodsId);
        List(new() { shopId = shop });
    }
}
