using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks before a part of the house is opened: what it takes, and what of that the player has.</summary>
public sealed class UIAreaUnlock : UpgradePanel<UIAreaUnlock, string>
{
    /// <summary>New places come with a lesson.</summary>
    static readonly Dictionary<string, EnumTutorial> lessons = new()
    {
        ["A12"] = EnumTutorial.Explore,
        ["A13"] = EnumTutorial.CatBoat,
        ["A15"] = EnumTutorial.Playground,
        ["A17"] = EnumTutorial.Visit,
        ["A112"] = EnumTutorial.CatHouse,
        ["A113"] = EnumTutorial.Plant,
        ["A116"] = EnumTutorial.Food,
        ["A1142"] = EnumTutorial.Furniture,
        ["M0004"] = EnumTutorial.Fish,
        ["M0007"] = EnumTutorial.WishTree,
        ["M0015"] = EnumTutorial.Tree,
    };

    /// <summary>Places that the player has to stand in to see what has opened.</summary>
    static readonly Dictionary<string, (EnumArea Area, float X)> places = new()
    {
        ["A113"] = (EnumArea.Hall, 0),
        ["A114"] = (EnumArea.Workshop, 0),
        ["A116"] = (EnumArea.Hall, 0),
        ["A1142"] = (EnumArea.Workshop, 0),
        ["A115"] = (EnumArea.Roof, 17.4f),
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
