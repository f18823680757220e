using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Areas that the player still has to open: each is sold once, from some level of the house on.</summary>
public static class Unlocks
{
    /// <summary>What opens an area; null when nobody sells it.</summary>
    public static CfgShopGoods? GoodsOf(EnumArea area) => GoodsOf(ConfigManager.Instance.GetCfgAreaID(area));
    public static CfgShopGoods? GoodsOf(string switchId) => ConfigManager.Instance.GetCfgSwitchByUnlockId(switchId) is { } row ? ConfigManager.Instance.GetCfgShopGoodsByReward(row.id) : null;

    public static bool IsClosed(EnumArea area) => !GameManager.game.Apartment.IsAreaUnlocked(area) && GoodsOf(area) != null;

    /// <summary>All but the price is there.</summary>
    public static bool IsWithinReach(CfgShopGoods goods) => GameManager.game.AptLv >= goods.aptLevel && goods.RequireAvaliable;

    /// <summary>What the player still lacks for it.</summary>
    public static string Missing(CfgShopGoods goods) => GameManager.game.AptLv < goods.aptLevel ? $"需要公寓等级达到{goods.aptLevel}" : goods.reqStr;
    /// <summary>The same in a word.</summary>
    public static string Lock(CfgShopGoods goods) => GameManager.game.AptLv < goods.aptLevel ? $"{goods.aptLevel}级" : "未开放";

    /// <summary>What of the price the player does not have; null when he has it all.</summary>
    public static string? Unpaid(CfgShopGoods goods) => goods.needCurrencyMap.Where(c => GameManager.game.GetCurrency(c.Key) < c.Value)
        .Select(c => $"{ConfigManager.Instance.GetCfgProp(c.Key)?.Name}还差{Numbers.Of(c.Value - GameManager.game.GetCurrency(c.Key))}").FirstOrDefault();

    /// <summary>What would open an area, and cannot be had yet; null when it is open, or only has to be paid.</summary>
    public static CfgShopGoods? Ahead(EnumArea area) => IsClosed(area) && GoodsOf(area) is { } goods && !IsWithinReach(goods) ? goods : null;

    /// <summary>The jump with which the level that offers something leads there.</summary>
    public static int? WayTo(string switchId)
    {
        var level = ConfigManager.Instance._cfgApartmentLevel.Find(l => l.unlock.Contains(switchId));
        return level?.jump.ElementAtOrDefault(level.unlock.IndexOf(switchId));
    }

    /// <summary>Somebody stands before a closed door: he is told what is missing, or asked for the price.</summary>
    public static void Ask(EnumArea area)
    {
        // Nobody sells the market: it opens with the first can, which comes after the first journey.
        if (area != EnumArea.Supermarket || !GameManager.SelfSave) Ask(GoodsOf(area));
        else if (GameManager.game.IsTutorialDone(EnumTutorial.Explore)) StaticData.DoJump(Jumps.ToCans);
        else UIManager.Refuse("请先解锁探险营地");
    }

    /// <param name="goods">What opens it.</param>
    /// <param name="at">A thing of the scene that says what is missing.</param>
    public static void Ask(CfgShopGoods? goods, Node? at = null)
    {
        if (!GameManager.SelfSave || goods == null) UIManager.Refuse("这里还没有开放");
        // Who only has to grow into it sees already what it takes.
        else if (goods.RequireAvaliable) UIAreaUnlock.Show(goods.goodsId);
        else
        {
            if (at != null) UIManager.ShowUnlockHint(at, goods.reqStr); else UIManager.Refuse(goods.reqStr);
            // Whoever was led here has found it.
            EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
        }
    }
}
