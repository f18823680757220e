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
            .. Tables._cfgShops.Where(s => IsReached(s) && Tables.GetCfgShopGoodsList(s.shopId).Exists(g => g.itemMap.ContainsKey(item) && !g.IsRmd && IsInUse(g.needCurrencyMap)))
                .DistinctBy(s => s.group == "" ? s.shopId : s.group).Select(s => UIMall.Has(s.shopId) ? "商城" : s.Name),
            .. Tables._cfgDraw.Where(d => d.itemMap.ContainsKey(item) || Tables.GetCfgClerk(d.clerk)?.needItem == item)
                .Select(d => Tables.GetCfgDrawPool(d.pool)).Where(p => p != null && IsInUse(p.costMap)).Select(p => p!.name),
        ];
        places = [.. places.Where(p => p != "").Distinct()];
        return places.Length == 0 ? "" : $"从这里来：{string.Join("、", places.Take(Most))}";
    }

    /// <summary>False for a shop that has grown out of this level, and where nobody can go and look.</summary>
    static bool IsReached(CfgShop shop) => shop.shopId is not ("S041" or SHOP_GOODS_BOUGHT_NUM_Handler.Offers) && !(Tables.GetCfgShowGroupCurrent(shop.group)?.groupIndex > shop.groupIndex);

    /// <summary>A festival takes its money along.</summary>
    static bool IsInUse(OrderedDictionary<string, int> price) =>
        Tables._cfgOperateActivity.TrueForAll(f => !price.ContainsKey(f.currency) || GameManager.selfGame._operate.IsActivityAvaliable(f.id));

    /// <summary>A car is out where it can be found.</summary>
    public static bool IsComing(string item) => GameManager.selfGame._exploreData._carrierMap.Values.Any(c => !c.IsOver && Tables.GetCfgExploreArea(c.mapInfo.areaId)?.material.Contains(item) == true);

    /// <summary>Where a car can fetch more of it now, or as far as the way there is open.</summary>
    public static CfgExploreArea? OnTheWay(string item)
    {
        if (!GameManager.SelfSave || UIManager.InTutorial || !GameManager.game.IsTutorialDone(EnumTutorial.Explore)) return null;
        var areas = Tables._cfgExploreAreas;
        return areas.Find(a => a.IsOpen && a.material.Contains(item)) ?? areas.Take(areas.FindIndex(a => a.material.Contains(item))).LastOrDefault(a => a.IsOpen);
    }
}
