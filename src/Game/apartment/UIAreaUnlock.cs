using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks before a part of the house is opened: what it takes, and what of that the player has.</summary>
public sealed class UIAreaUnlock : UpgradePanel<UIAreaUnlock, string>
{
    /// <summary>What opens within a place comes with a lesson as new places do.</summary>
    static readonly Dictionary<string, EnumTutorial> lessons = new()
    {
        [Opens.FurnitureBench] = EnumTutorial.Furniture,
        [Opens.WishTree] = EnumTutorial.WishTree,
        [Opens.Orchard] = EnumTutorial.Tree,
    };

    /// <summary>By the goods that open it.</summary>
    protected override (Upgrade, Action?) Offered => (Of(ConfigManager.Instance.GetCfgShopGoods(What)!), null);

    public static Upgrade Of(CfgShopGoods goods) => new(goods.Name, goods.rsrc, done => ProceedUnlock(goods, done))
    {
        Desc = goods.Desc,
        AptLevel = goods.aptLevel,
        Cost = goods.needCurrencyMap,
        Act = "开放",
        Obstacle = () => goods.RequireAvaliable ? null : goods.reqStr,
    };

    /// <summary>Buys it. What it has opened is shown, and explained.</summary>
    /// <param name="done">Called when it is open.</param>
    public static void ProceedUnlock(CfgShopGoods goods, Action? done = null) => GameManager.network.ShopBuyGoodS(goods.goodsId, 1, () =>
    {
        // Who has chosen it from a list or the map is led there.
        bool away = UIMap.Shown != null || UIFuncUnlock.Shown != null;
        if (goods.rewardId.Split(',') is not [_, var opened, ..])
        {
            // It may lead to the rooms.
            done?.Invoke();
            if (away || GameRenderManager.Instance.CurrentAreaType == EnumArea.Floor) RoomUpgrades.GoUp(goods);
            CloseLists();
            return;
        }
        EventController.Invoke(EnumEvent.OnTutorialAreaUnlockSkel, opened);
        var place = AreaScene.Read(ConfigManager.Instance.GetCfgAreaEnum(opened));
        if (Enum.TryParse<EnumArea>(place?.seenFrom, out var area))
        {
            // The panel from which he has come would lie over it.
            UIManager.Leave(() =>
            {
                CloseLists();
                GameRenderManager.Instance.ShowArea(area);
                if (place!.seenAt > 0) GameRenderManager.Instance.ResetCamera(place.seenAt);
                return true;
            });
        }
        else if (away && Unlocks.WayTo(opened) is { } way)
        {
            CloseLists();
            StaticData.DoJump(way);
        }
        // It may lead there. The lesson comes last: it needs the player where it begins.
        done?.Invoke();
        if (lessons.TryGetValue(opened, out var lesson) || Enum.TryParse(place?.lesson, out lesson)) GameManager.game.StartTutorial(lesson, 1);
    });

    static void CloseLists()
    {
        UIMap.Dismiss();
        UIFuncUnlock.Dismiss();
    }
}
