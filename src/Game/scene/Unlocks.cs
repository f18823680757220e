using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Areas that the player still has to open: each is sold once, from some level of the house on.</summary>
public static class Unlocks
{
    /// <summary>What opens an area; null when nobody sells it.</summary>
    public static CfgShopGoods? GoodsOf(EnumArea area) =>
        ConfigManager.Instance.GetCfgSwitchByUnlockId(ConfigManager.Instance.GetCfgAreaID(area)) is { } row ? ConfigManager.Instance.GetCfgShopGoodsByReward(row.id) : null;

    public static bool IsClosed(EnumArea area) => !GameManager.game.Apartment.IsAreaUnlocked(area) && GoodsOf(area) != null;

    /// <summary>All but the price is there.</summary>
    public static bool IsWithinReach(CfgShopGoods goods) => GameManager.game.AptLv >= goods.aptLevel && goods.RequireAvaliable;

    /// <summary>Somebody stands before a closed door: he is told what is missing, or asked for the price.</summary>
    public static void Ask(EnumArea area) => Ask(GoodsOf(area));

    /// <param name="goods">What opens it.</param>
    public static void Ask(CfgShopGoods? goods)
    {
        if (!GameManager.SelfSave || goods == null) UIManager.ShowHint("这里还没有开放");
        else if (!IsWithinReach(goods)) UIManager.ShowHint(GameManager.game.AptLv < goods.aptLevel ? $"公寓等级{goods.aptLevel}以后再来看看" : goods.reqStr);
        else UIAreaUnlock.Show(goods.goodsId);
    }
}
