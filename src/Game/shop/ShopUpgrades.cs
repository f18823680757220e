using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The shops of the town grow: with each level more goods lie there.</summary>
public static class ShopUpgrades
{
    /// <param name="group">"Sseed" or "Sgift".</param>
    public static Upgrade? Grow(string group) => ConfigManager.Instance.GetCfgShowGroupCurrent(group) is not { nextId: not "" } shop ? null :
        new(group == "Sseed" ? "种子店升级" : "礼物店升级", group == "Sseed" ? "areas/stall-seed" : "areas/stall-gift", done => GameManager.network.ShopUpgrade(shop.shopId, done))
        {
            Desc = "解锁更多商品",
            AptLevel = shop.needAptLv,
            Cost = shop.costMap,
        };
}

partial class NetworkManager
{
    public void ShopUpgrade(string shopId, Action? done = null) => Request("SHOP_UPGRADE", new SHOP_UPGRADE_Data { shopId = shopId }, done);
}
