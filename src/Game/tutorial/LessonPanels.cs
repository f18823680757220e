using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Panels that a lesson opens and closes for the player.</summary>
public static partial class LessonPanels
{
    const string Pupil = "L037";

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>"OpenUILease true" opens the panel, "OpenUILease false" closes it.</summary>
    static readonly Dictionary<string, UIType> toggles = new()
    {
        ["OpenUILease"] = UIType.LeaseInformation,
        ["OpenUIMap"] = UIType.Map,
        ["OpenUIAchive"] = UIType.Level,
        ["OpenUIAchiveReal"] = UIType.Archive,
        ["OpenUIReform"] = UIType.Reform,
        ["OpenUILodgerManage"] = UIType.LodgerManage,
        ["OpenUICookBook"] = UIType.CookBook,
        ["OpenUIExploreMapDetail"] = UIType.ExploreMapDetail,
        ["OpenUIExploreStore"] = UIType.ExploreStore,
        ["OpenUIClerkItem"] = UIType.ClerkPlay,
        ["OpenUIClerkCompose"] = UIType.ClerkCompose,
        ["OpenUIStoreSeed"] = UIType.StoreSeed,
        ["OpenUIStoreStatue"] = UIType.GodStatueStore,
        ["OpenUIStoreCan"] = UIType.StoreCan,
        ["OpenUIGiftStore"] = UIType.StoreGift,
        ["OpenUIPlayGround"] = UIType.StorePlayGround,
        ["OpenUIGodStore"] = UIType.GodZhanling,
        ["OpenUICookServe"] = UIType.CookServe,
        ["OpenUICookServeRecipe"] = UIType.CookServeRecipe,
        ["OpenUIFacilityCompose"] = UIType.ComposeFacility,
        ["OpenUIFurniture"] = UIType.ComposeFurniture,
        ["OpenUIClothCompose"] = UIType.ComposeCloth,
        ["OpenUIWish"] = UIType.LodgerWish,
        ["OpenUIWishTree"] = UIType.WishingTree,
        ["OpenUIColloction"] = UIType.CollectionBook,
        ["OpenUIColloctionExplore"] = UIType.CollectionAdventure,
        ["OpenUIGuide"] = UIType.Guide,
        ["OpenUICatLost"] = UIType.ExploreLost,
        ["OpenUIFriend"] = UIType.Friends,
        ["OpenUIGodStatue"] = UIType.GodStatue,
        ["OpenUIFuncUnlock"] = UIType.FuncUnlock,
        ["OpenUIActivityState"] = UIType.ActivityState,
        ["OpenUIJxwArea"] = UIType.JxwArea,
    };

    /// <summary>Closes them, in this order.</summary>
    static readonly Dictionary<string, UIType[]> closers = new()
    {
        ["CloseUILodgerDetail"] = [UIType.LodgerDetail],
        ["HideUIWorldFrag"] = [UIType.WorldFrag],
        ["HideUIGetItem"] = [UIType.GetItem, UIType.UnlockCollect],
        ["OnNewLodgerClose"] = [UIType.NewLodger],
        ["OnNewClerkClose"] = [UIType.NewClerk],
        ["OnClerkDetailTrainClose"] = [UIType.ClerkTrainDetail],
        ["ExploreBattleHide"] = [UIType.ExploreBattle],
        ["HideExploreMapCollect"] = [UIType.ExploreMapDetail],
        ["HideExploreResult"] = [UIType.ExploreResult],
        ["HideExploreRewards"] = [UIType.ExploreRewards],
        ["HideExploreBossResult"] = [UIType.ExploreBossResult],
        ["HideExploreCatInfo"] = [UIType.ExploreReportDetail],
        ["OnFurnitureComposeDetailClose"] = [UIType.ComposeFurnitureDetail],
        ["OnFacilityComposeDetailClose"] = [UIType.ComposeFacilityDetail],
        ["WardrobeClose"] = [UIType.Wardrobe],
        ["OnGardenUIClose"] = [UIType.Garden],
        ["HideStoreConfirm"] = [UIType.StoreConfirm],
        ["StoreGiftGoodsHide"] = [UIType.StoreConfirm],
        ["HideSmallGame"] = [UIType.SmallGameList],
        ["HideLodgerGift"] = [UIType.GiftBox],
        ["CloseLodgerWishResult"] = [UIType.LodgerWishResult],
    };

    /// <summary>"OpenUIGiftStore true" opens the gift shop.</summary>
    internal static UIType? OpenedBy(string deed) => deed.Split(' ') is [var name, "true"] && toggles.TryGetValue(name, out var panel) ? panel : null;

    public static bool Knows(string deed) => toggles.ContainsKey(deed) || closers.ContainsKey(deed);

    internal static bool Do(string[] words)
    {
        if (toggles.TryGetValue(words[0], out var panel)) Toggle(panel, bool.Parse(words[1]));
        else if (closers.TryGetValue(words[0], out var all)) foreach (var one in all) UIManager.Hide(one);
        else return false;
        return true;
    }

    static void Toggle(UIType panel, bool open) { if (open) UIManager.Show(panel, CanvasLayer.Top); else UIManager.Hide(panel); }

    /// <param name="what">What the panel is about. When there is none, it stays closed.</param>
    static void Toggle(UIType panel, bool open, object? what)
    {
        if (!open) UIManager.Hide(panel);
        else if (what != null) UIManager.Show(panel, CanvasLayer.Top, what);
    }

    /// <summary>Any panel, by name or number; what nobody has built stays away.</summary>
    public static void OpenUI(string panel)
    {
        if (Enum.TryParse<UIType>(panel, out var type) && UIManager.Has(type)) UIManager.Show(type, type == UIType.SetUserName ? CanvasLayer.Network : CanvasLayer.Top);
    }

    public static void HideUI(string panel) { if (Enum.TryParse<UIType>(panel, out var type)) UIManager.Hide(type); }

    /// <summary>Whoever is led on board has his ticket.</summary>
    public static void OpenUICatBoat(bool open)
    {
        var boat = GameManager.selfGame.catBoat;
        if (open && boat is { IsAppear: true, _payed: false }) GameManager.network.BoatEnter();
        if (!open && GameRenderManager.Instance.CurrentAreaType == EnumArea.Hall) LessonScene.OnExitArrowClick();
        Toggle(UIType.CatBoat, open);
    }

    // ---- lodgers ----------------------------------------------------------------------------------

    public static void OpenUIRoomLodger(int lodger) => Toggle(UIType.LodgerDetailNew, true, Tables.GetCfgLodger(lodger)?.id);
    public static void OpenUILodgerDetail(int lodger) => Toggle(UIType.LodgerDetail, true, Tables.GetCfgLodger(lodger)?.id);
    public static void OpenWardrobe(string lodger) { if (House.LodgerGet(lodger, true) != null) UIWardrobe.Show(lodger); }

    /// <summary>Somebody gets a present; he walks on afterwards.</summary>
    public static void LodgerGiftSend(string lodger) { if (LessonChecks.CheckIsIn(lodger)) Give(lodger, clothes: false, UISendBox.GiftCatergry.Gift); }

    static void Give(string id, bool clothes, UISendBox.GiftCatergry kind = default)
    {
        if (GameManager.selfGame.Apartment.LodgerGet(id, true) is { } lodger) UISendBox.Show(new(id, clothes ? Clothing.All : null, kind));
    }

    public static void OnActivitySelect(bool second) => Toggle(second ? UIType.ActivitySelectTwo : UIType.ActivitySelect, true);
    public static void OnActivityHide(bool second) => Toggle(second ? UIType.ActivitySelectTwo : UIType.ActivitySelect, false);

    // ---- kitchen and garden -----------------------------------------------------------------------

    /// <summary>From now on the plants grow before the player's eyes.</summary>
    public static void HideUIGardenShifei()
    {
        UIGardenShifeiDetail.Dismiss();
        UIGardenShifei.Dismiss();
        LessonScene.SetGardenTutorial(false);
    }

    // ---- journeys ---------------------------------------------------------------------------------

    static CfgExploreMap? Map(int index) => Tables._cfgExploreMapsAvaliable.ElementAtOrDefault(index);

    public static void OpenUIExploreMap(int index) => Toggle(UIType.ExploreMap, true, Map(index)?.id);

    /// <summary>The first fight on the way.</summary>
    public static void OnExploreBattleClick()
    {
        if (LessonChecks.CheckExploreMet()) UIExploreBattleStart.Show(("Car101", "EYD001"));
    }

    // ---- places and shops -------------------------------------------------------------------------

    public static void OnAreaUnlockShow(string opens) { if (Tables.GetCfgShopGoodsByReward(opens) is { } goods) UIAreaUnlock.Show(goods.goodsId); }
    /// <summary>The furniture bench, at its second page.</summary>
    public static void OpenCabinets() => UIComposeFurniture.Show(2);
    public static void OpenSmallGame(int tab) => UISmallGameList.Show((tab, null));

    /// <param name="what">Shop and goods: "S201,G201009".</param>
    public static void StoreGoodsShow(string what)
    {
        if (what.Split(',') is [_, var goods]) UIStoreConfirm.Show(goods);
        else Log.Error("invalid goods text : " + what);
    }

    public static void OnGiftStoreGoodsClick() => UIStoreConfirm.Show(CfgShopGoods.LessonGift);
}
