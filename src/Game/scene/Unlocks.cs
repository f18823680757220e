using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Areas that the player still has to open: each is sold once, from some level of the house on.</summary>
public static class Unlocks
{
    /// <summary>What opens an area; null when nobody sells it.</summary>
    public static CfgShopGoods? GoodsOf(EnumArea area) => ConfigManager.Instance.GetCfgShopGoodsByReward("S2," + ConfigManager.Instance.GetCfgAreaID(area));

    public static bool IsClosed(EnumArea area) => !GameManager.game.Apartment.IsAreaUnlocked(area) && GoodsOf(area) != null;

    /// <summary>All but the price is there.</summary>
    public static bool IsWithinReach(CfgShopGoods goods)
    {
        var game = GameManager.game;
        return game.AptLv >= goods.aptLevel && goods.unlockReq.All(game._switchData.IsTargetSwitchUnlocked) && goods.tutorial.All(game.IsTutorialDone);
    }

    /// <summary>Somebody stands before a closed door: he is told what is missing, or asked for the price.</summary>
    public static void Ask(EnumArea area)
    {
        var goods = GoodsOf(area);
        if (!GameManager.SelfSave || goods == null) UIManager.ShowHint("这里还没有开放");
        else if (!IsWithinReach(goods)) UIManager.ShowHint(goods.reqStr);
        else if (UIManager.Show(UIType.AreaUnlock, CanvasLayer.Top, goods) == null) UIManager.ShowHint($"{StaticData.GetAreaNameStr(area)}还没有开放");
    }
}
