using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Where a thing comes from, as the tables know it.</summary>
static class ItemSources
{
    /// <summary>More would only be a list.</summary>
    const int Most = 4;

    static ConfigManager Tables => ConfigManager.Instance;

    /// <summary>Empty for what no place keeps ready.</summary>
    public static string Of(string item)
    {
        string[] places =
        [
            .. Tables._cfgSeeds.Where(s => s.product == item).Take(1).Select(_ => "花园"),
            .. Tables.GetCfgFood(item) != null ? ["厨房"] : Array.Empty<string>(),
            .. Tables.GetCfgRecipeByReward(item) != null ? ["工坊"] : Array.Empty<string>(),
            .. Tables._cfgFishAreas.Where(a => a.fishes.Any(depth => Tables.GetAllRewardParts(depth).Exists(p => p.item == item))).Select(a => a.Name),
            .. Tables._cfgExploreAreas.Where(a => a.material.Contains(item)).Select(a => a.Name),
            .. Shops(item),
            .. Tables._cfgDraw.Where(d => d.itemMap.ContainsKey(item) || Tables.GetCfgClerk(d.clerk)?.needItem == item)
                .Select(d => Tables.GetCfgDrawPool(d.pool)).Where(p => p != null && !IsOver(p.costMap)).Select(p => FestivalOf(p!.costMap)?.Name ?? p.name),
        ];
        places = [.. places.Where(p => p != "").Distinct()];
        return places.Length == 0 ? "" : $"从这里来：{string.Join("、", places.Take(Most))}";
    }

    /// <summary>Where a piece of furniture can stand; empty for all else.</summary>
    public static string GoesTo(string item) => Tables.GetCfgFacilityBase(item) is { } hall ? $"放在大厅或天台 · {hall.tagName}"
        : Tables.GetCfgPropRoomFURN(item) is { } room ? $"放在住客的房间里 · {room.catName}" : "";

    /// <summary>The jump to where it is put up.</summary>
    public static int WayToStand(string item) => Tables.GetCfgFacilityBase(item) != null ? 227 : Tables.GetCfgPropRoomFURN(item) != null ? 213 : 0;

    /// <summary>As the player finds them: a shop that grows has one name, and many are shelves of a greater place.</summary>
    static IEnumerable<string> Shops(string item) =>
        Tables._cfgShops.Where(s => s.shopId is not (CfgShopGoods.Basket or CfgShopGoods.Offers) && !(Tables.GetCfgShowGroupCurrent(s.group)?.groupIndex > s.groupIndex))
            .Select(s => (Shop: s, Goods: Tables.GetCfgShopGoodsList(s.shopId).Find(g => g.itemMap.ContainsKey(item) && !g.IsRmd && !IsOver(g.needCurrencyMap))))
            .Where(s => s.Goods != null).DistinctBy(s => s.Shop.group == "" ? s.Shop.shopId : s.Shop.group).Select(s => NameOf(s.Shop, s.Goods!));

    static string NameOf(CfgShop shop, CfgShopGoods goods) => UIMall.Has(shop.shopId) ? "商城"
        : shop.shopId is "S701" or "S901" ? "神灯宝藏"
        : FestivalOf(goods.needCurrencyMap)?.Name ?? shop.Name;

    /// <summary>Whose money it takes.</summary>
    static CfgSocialActivity? FestivalOf(OrderedDictionary<string, int> price) => Tables._cfgSocialActivity.Find(f => price.ContainsKey(f.currency));
    static bool IsOver(OrderedDictionary<string, int> price) => FestivalOf(price) is { } festival && !GameManager.selfGame._operate.IsActivityAvaliable(festival.id);

    /// <summary>A car is out where it can be found.</summary>
    public static bool IsComing(string item) => GameManager.selfGame._exploreData._carrierMap.Values.Any(c => !c.IsOver && Tables.GetCfgExploreArea(c.mapInfo.areaId)?.material.Contains(item) == true);

    static bool Travels => GameManager.SelfSave && !UIManager.InTutorial && GameManager.game.IsTutorialDone(EnumTutorial.Explore);

    /// <summary>The shop of the camp, or a small one on the maps that has been found.</summary>
    public static CfgShop? FoundShop(string item) => !Travels ? null : Tables._cfgExploreMapsAvaliable.Select(m => m.shopId).Prepend(UIExploreStore.Camp)
        .Where(shop => shop != "" && UIExploreStore.IsOpen(shop) && Sells(shop, item)).Select(Tables.GetCfgShop).FirstOrDefault();

    /// <summary>Nobody has to send a car for what stands in the hall in a basket.</summary>
    public static bool IsWithPedlar(string item) => UINPCStore.IsThere && !UIManager.InTutorial && Sells(UINPCStore.Groceries, item);

    /// <summary>Nobody is sent to a shelf that he has emptied today.</summary>
    static bool Sells(string shop, string item) => GameManager.selfGame._shop is var shops && Tables.GetCfgShopGoodsList(shop).Exists(g =>
        g.itemMap.ContainsKey(item) && Unlocks.IsWithinReach(g) && (!shops.IsShopValid(shop) || shops.GetShopGoods(shop, g.goodsId)?.Avaliable == true));

    /// <summary>Where a car can fetch more of it now, or as far as the way there is open.</summary>
    public static CfgExploreArea? OnTheWay(string item)
    {
        if (!Travels) return null;
        var areas = Tables._cfgExploreAreas;
        return areas.Find(a => a.IsOpen && a.material.Contains(item)) ?? areas.Take(areas.FindIndex(a => a.material.Contains(item))).LastOrDefault(a => a.IsOpen);
    }
}
