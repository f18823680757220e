using Lamplight.Rules;

namespace Lamplight.Game;

// What each shop offers, as last told.
partial class ShopData
{
    readonly Dictionary<string, SHOPData> _shops = [];

    /// <summary>Null when the shop was never asked.</summary>
    public List<GoodsData>? GetShopGoods(string shop) => _shops.GetValueOrDefault(shop)?.goods;
    public GoodsData? GetShopGoods(string shop, string goods) => GetShopGoods(shop)?.Find(g => g.goodsId == goods);
    public int GetShopFreeCount(string shop) => _shops.GetValueOrDefault(shop)?.freeCount ?? 0;
    public int GetShopRefreshCount(string shop) => _shops.GetValueOrDefault(shop)?.refreshRemain ?? 0;

    /// <summary>It has more goods than places for them.</summary>
    public static bool Changes(string shop) => ConfigManager.Instance.GetCfgShopGoodsList(shop).Count > ConfigManager.Instance.GetCfgShop(shop)!.goodsNum;
    /// <summary>Everything that it has lies there already: to restock it would change nothing.</summary>
    public bool IsFull(string shop) => !Changes(shop) && GetShopGoods(shop)?.TrueForAll(g => g.num == 0) == true;

    /// <summary>Whether the offer is still the one that the shop has.</summary>
    public bool IsShopValid(string shop) => _shops.TryGetValue(shop, out var s) && (s.resetTime < 1 || ClockOf(s) is { } now && now < s.resetTime);

    /// <summary>When there will be other goods; empty for a shop that keeps no time.</summary>
    /// <param name="festive">It closes with its festival.</param>
    public string RefreshText(string shop, bool festive = false) =>
        _shops.TryGetValue(shop, out var s) && ClockOf(s) is { } now ? $"{Durations.SecondsToString((s.resetTime - now) / 1000f)} {(festive && IsLastDay(shop) ? "后收摊" : "后刷新")}" : "";

    /// <summary>What the festival's money buys is not sold any longer than until then.</summary>
    public bool IsLastDay(string shop) => _shops.TryGetValue(shop, out var s) && s.goods.Exists(g => g.ems > 0) && !s.goods.Exists(g => g.ems > s.resetTime);

    static long? ClockOf(SHOPData shop) => shop.timeMode switch
    {
        1 => GameManager.game._serverTimestamp,
        2 => GameManager.game._serverGameTimestamp,
        _ => null,
    };

    public void Refresh(SHOPData shop)
    {
        _shops[shop.shopId] = shop;
        EventController.Invoke(EnumEvent.OnShopRefresh, shop.shopId);
    }

    public void RefreshShopItem(SHOP_GOODS_BOUGHT_NUM_Data d)
    {
        if (!_shops.TryGetValue(d.shopId, out var shop)) _shops[d.shopId] = shop = new() { shopId = d.shopId, resetTime = 1 };
        var goods = shop.goods.Find(g => g.goodsId == d.goodsId);
        if (goods == null) shop.goods.Add(goods = new() { goodsId = d.goodsId });
        (goods.num, goods.na, goods.bms, goods.ems) = (d.num, d.na, d.bms, d.ems);
        if (GetTriggerGoods(d.goodsId) is { } offer) offer.na = d.na;
        EventController.Invoke(EnumEvent.OnShopRefresh, d.shopId);
    }
}

public sealed class SHOP_GOODS_LIST_Handler : NetworkHandler<SHOPData>
{
    protected override void Handle(SHOPData d) => GameManager.selfGame._shop.Refresh(d);
}

public sealed class SHOP_GOODS_BOUGHT_NUM_Handler : NetworkHandler<SHOP_GOODS_BOUGHT_NUM_Data>
{
    const string DailyGift = "G905001";

    protected override void Handle(SHOP_GOODS_BOUGHT_NUM_Data d)
    {
        GameManager.selfGame._shop.RefreshShopItem(d);
        if (d.shopId == CfgShopGoods.Offers) EventController.Invoke(EnumEvent.OnRefreshTrigger);
        if (d.goodsId == DailyGift) EventController.Invoke(EnumEvent.OnRedChange);
    }
}

partial class NetworkManager
{
    public void GetShopGoodsList(string shopId, Action? ended = null) => Request("SHOP_GET_GOODS_LIST", new SHOP_GET_GOODS_LIST_Data { shopId = shopId }, ended: ended, lasts: true);
    public void RefReshShopGoodsList(string shopId, ShopRefreshEnum way, Action? done = null) =>
        Request("SHOP_REFRESH_GOODS_LIST", new SHOP_REFRESH_GOODS_LIST_Data { shopId = shopId, way = way }, done);
    public void ShopBuyGoodSList(OrderedDictionary<string, int> buyMap, Action? done = null) => Request("SHOP_BUY_GOODS_LIST", new SHOP_BUY_GOODS_LIST_Data { buyMap = buyMap }, done);
    public void ShopBuyGoodS(string goodsId, int buyNum, Action? done = null) =>
        Request("SHOP_BUY_GOODS", new SHOP_BUY_GOODS_Data { goodsId = goodsId, buyNum = buyNum }, done);
}
