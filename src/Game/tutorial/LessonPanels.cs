using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Panels that a lesson opens and closes for the player.</summary>
public static class LessonPanels
{
    /// <summary>"OpenUILease true" opens the panel, "OpenUILease false" closes it.</summary>
    static readonly Dictionary<string, UIType> toggles = new()
    {
        ["OpenUILease"] = UIType.LeaseInformation,
        ["OpenUIMap"] = UIType.Map,
        ["OpenUIAchive"] = UIType.Level,
        ["OpenUIReform"] = UIType.Reform,
        ["OpenUILodgerManage"] = UIType.LodgerManage,
        ["OpenUICookBook"] = UIType.CookBook,
        ["OpenUIExploreStore"] = UIType.ExploreStore,
        ["OpenUIClerkCompose"] = UIType.ClerkCompose,
        ["OpenUIStoreSeed"] = UIType.StoreSeed,
        ["OpenUIStoreStatue"] = UIType.GodStatueStore,
        ["OpenUIStoreCan"] = UIType.StoreCan,
        ["OpenUIGiftStore"] = UIType.StoreGift,
        ["OpenUIPlayGround"] = UIType.StorePlayGround,
        ["OpenUIGodStore"] = UIType.GodZhanling,
        ["OpenUICookServe"] = UIType.CookServe,
        ["OpenUICookServeRecipe"] = UIType.CookServeRecipe,
        ["OpenUIWorldFrag"] = UIType.WorldFrag,
        ["OpenUICookSelect"] = UIType.CookServeSelect,
        ["OpenUIFacilityCompose"] = UIType.ComposeFacility,
        ["OpenUIFurniture"] = UIType.ComposeFurniture,
        ["OpenUIClothCompose"] = UIType.ComposeCloth,
        ["OpenUIWish"] = UIType.LodgerWish,
        ["OpenUIWishTree"] = UIType.WishingTree,
        ["OpenUIColloction"] = UIType.CollectionBook,
        ["OpenUIGuide"] = UIType.Guide,
        ["OpenUICatLost"] = UIType.ExploreLost,
        ["OpenUIFriend"] = UIType.Friends,
        ["OpenUIGodStatue"] = UIType.GodStatue,
        ["OpenUIFuncUnlock"] = UIType.FuncUnlock,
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
        ["HideExploreBossResult"] = [UIType.ExploreBossResult],
        ["WardrobeClose"] = [UIType.Wardrobe],
        ["OnGardenUIClose"] = [UIType.Garden],
        ["HideUIGardenShifei"] = [UIType.GardenShifei],
        ["HideStoreConfirm"] = [UIType.StoreConfirm],
        ["StoreGiftGoodsHide"] = [UIType.StoreConfirm],
        ["HideSmallGame"] = [UIType.SmallGameList],
        ["CloseLodgerWishResult"] = [UIType.LodgerWishResult],
    };

    public static bool Knows(string deed) => toggles.ContainsKey(deed) || closers.ContainsKey(deed);

    internal static bool Do(string[] words)
    {
        if (toggles.TryGetValue(words[0], out var panel)) Toggle(panel, bool.Parse(words[1]));
        else if (closers.TryGetValue(words[0], out var all)) foreach (var one in all) UIManager.Hide(one);
        else return false;
        return true;
    }

    static void Toggle(UIType panel, bool open) { if (open) UIManager.Show(panel, CanvasLayer.Top); else UIManager.Hide(panel); }

    /// <summary>By its number; what nobody has built stays away.</summary>
    public static void OpenUI(int panel)
    {
        if (UIManager.Has((UIType)panel)) UIManager.Show((UIType)panel, panel == (int)UIType.SetUserName ? CanvasLayer.Network : CanvasLayer.Top);
    }

    public static void HideUI(int panel) => UIManager.Hide((UIType)panel);

    /// <summary>The boat takes its fare only once.</summary>
    public static void OpenUICatBoat(bool open)
    {
        if (!open && GameRenderManager.Instance.CurrentAreaType == EnumArea.Hall) LessonScene.OnExitArrowClick();
        Toggle(UIType.CatBoat, open);
    }

    public static void OpenUILodgerDetail(string lodger) => UILodgerDetail.Show(lodger);
    public static void OpenUIExploreMap(int index) { if (ConfigManager.Instance._cfgExploreMapsAvaliable.ElementAtOrDefault(index) is { } map) UIExploreMap.Show(map.id); }
    public static void ShowUIExploreStore(string shop) => UIExploreStore.Open(shop);
    public static void OpenUIHelp(string id) => UIDescription.Show(id);
    public static void OnAreaUnlockShow(string opens) { if (ConfigManager.Instance.GetCfgShopGoodsByReward(opens) is { } goods) UIAreaUnlock.Show(goods.goodsId); }
    public static void ShowDormBuild(string dorm) => UIDormBuild.Show(dorm);
    public static void OnActivitySelect(bool _) => UIManager.Show(UIType.ActivitySelect, CanvasLayer.Top);
    public static void OnActivityHide(bool _) => UIManager.Hide(UIType.ActivitySelect);
    public static void OpenUIGarden() => UIManager.Show(UIType.Garden, CanvasLayer.Top, PlantData.Beds);
    public static void OpenUIGardenHarvest() => UIManager.Show(UIType.GardenHarvest, CanvasLayer.Top, PlantData.Beds);
    public static void CookSend() => Give("L037", clothes: false);
    public static void OnSmallGameStoreSelect() => UIStoreConfirm.Show("G101016");
    public static void OnCatboatCompose() => UIManager.Show(UIType.ClerkCompose, CanvasLayer.Top);
    public static void OpenSmallGame(int _) => UIManager.Show(UIType.SmallGameList, CanvasLayer.Top);

    /// <summary>The furniture bench, at its second page.</summary>
    public static void OpenCabinets() => UIManager.Show(UIType.ComposeFurniture, CanvasLayer.Top, 2);
    public static void OpenWardrobe(string lodger) { if (GameManager.game.Apartment.LodgerGet(lodger, true) != null) UIWardrobe.Show(lodger); }

    /// <summary>Somebody gets a present; he walks on afterwards.</summary>
    public static void LodgerGiftSend(string lodger) => Give(lodger, clothes: false, UISendBox.GiftCatergry.Gift);
    public static void LodgerClothSend(string lodger) => Give(lodger, clothes: true);

    static void Give(string id, bool clothes, UISendBox.GiftCatergry kind = default)
    {
        if (GameManager.selfGame.Apartment.LodgerGet(id, true) is { } lodger) UIManager.Show(UIType.SendBox, CanvasLayer.Top, id, (Action)lodger._stateMachine.MoveResume, clothes, (int)kind);
    }

    /// <summary>The first fight on the way.</summary>
    public static void OnExploreBattleClick()
    {
        if (LessonChecks.CheckExploreCar()) UIExploreBattleStart.Show(("Car101", "EYD001"));
    }

    /// <param name="what">Shop and goods: "S201,G201009".</param>
    public static void StoreGoodsShow(string what)
    {
        if (what.Split(',') is [_, var goods]) UIStoreConfirm.Show(goods);
        else Log.Error("invalid goods text : " + what);
    }

    public static void StoreGiftGoodsShow(string goods) => UIStoreConfirm.Show(goods);
    public static void OnGiftStoreGoodsClick() => UIStoreConfirm.Show("G021011");
}
