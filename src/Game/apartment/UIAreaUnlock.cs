using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks before a part of the house is opened: what it takes, and what of that the player has.</summary>
public sealed class UIAreaUnlock : UpgradePanel<UIAreaUnlock, string>
{
    /// <summary>New places come with a lesson.</summary>
    static readonly Dictionary<string, EnumTutorial> lessons = new()
    {
        [Opens.Camp] = EnumTutorial.Explore,
        [Opens.Harbour] = EnumTutorial.CatBoat,
        [Opens.Fair] = EnumTutorial.Playground,
        [Opens.Station] = EnumTutorial.Visit,
        [Opens.CatHouse] = EnumTutorial.CatHouse,
        [Opens.Garden] = EnumTutorial.Plant,
        [Opens.Kitchen] = EnumTutorial.Food,
        [Opens.FurnitureBench] = EnumTutorial.Furniture,
        [Opens.Fishing] = EnumTutorial.Fish,
        [Opens.WishTree] = EnumTutorial.WishTree,
        [Opens.Orchard] = EnumTutorial.Tree,
    };

    /// <summary>Places that the player has to stand in to see what has opened.</summary>
    static readonly Dictionary<string, (EnumArea Area, float X)> places = new()
    {
        [Opens.Garden] = (EnumArea.Hall, 0),
        [Opens.Workshop] = (EnumArea.Workshop, 0),
        [Opens.Kitchen] = (EnumArea.Hall, 0),
        [Opens.FurnitureBench] = (EnumArea.Workshop, 0),
        [Opens.Roof] = (EnumArea.Roof, 17.4f),
        ["A102"] = (EnumArea.WorldMap, 10.9f),
        ["A104"] = (EnumArea.WorldMap, 2.95f),
        ["A103"] = (EnumArea.Library, 0),
        ["A105"] = (EnumArea.Joy, 0),
        ["A107"] = (EnumArea.Gym, 0),
        ["A205"] = (EnumArea.StationCar, 0),
        ["A1001"] = (EnumArea.CatTent, 0),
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
        if (goods.rewardId.Split(',') is not [_, var opened, ..])
        {
            if (GameRenderManager.Instance.CurrentAreaType == EnumArea.Floor) RoomUpgrades.GoUp(goods);
            done?.Invoke();
            return;
        }
        EventController.Invoke(EnumEvent.OnTutorialAreaUnlockSkel, opened);
        if (places.TryGetValue(opened, out var place))
        {
            UIManager.Hide(UIType.Map);
            UIManager.Hide(UIType.FuncUnlock);
            GameRenderManager.Instance.ShowArea(place.Area);
            if (place.X > 0) GameRenderManager.Instance.ResetCamera(place.X);
        }
        // It may lead there. The lesson comes last: it needs the player where it begins.
        done?.Invoke();
        if (lessons.TryGetValue(opened, out var lesson)) GameManager.game.StartTutorial(lesson, 1);
    });
}
