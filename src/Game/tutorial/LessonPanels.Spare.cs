using Lamplight.Rules;

namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonPanels
{
    public static void ShowNewLodger(string lodger) => Toggle(UIType.NewLodger, true, Tables.GetCfgLodger(lodger)?.id);
    public static void ShowLodgerWishDetail() => Toggle(UIType.WishDetail, true, GameManager.selfGame._wishTasks.Find(wish => wish.lid == Pupil)?.Key);

    public static void OpenUISendBox(bool open) => Toggle(UIType.SendBox, open, House.GetAllLiveInLodgers().FirstOrDefault() is { } lodger ? new UISendBox.Errand(lodger.template) : null);
    public static void ShowLodgerGift() => Toggle(UIType.GiftBox, true, new UISendBox.Errand("L004"));

    /// <summary>Of the dishes for guests.</summary>
    static string? Dish => Tables._cfgFoods.Find(food => food.foodType == 2)?.foodId;

    public static void OpenUICookSelect(bool open) => Toggle(UIType.CookServeSelect, open, Dish);
    public static void OpenUIGetFood(bool open) => Toggle(UIType.GetFood, open, Dish is { } dish ? (dish, new List<string>()) : null);
    public static void OpenUIGarden() => UIGarden.Show(PlantData.Beds);
    public static void OpenUIGardenHarvest() => UIGardenHarvest.Show(PlantData.Beds);

    public static void OpenUIGardenShifei() => Toggle(UIType.GardenShifei, true, FirstBed is { } bed ? (bed.Kind, (int?)bed.Pos) : null);
    public static void OpenUIGardenShifeiDetail() => Toggle(UIType.GardenShifeiDetail, true, FirstBed is { } bed ? (bed.Kind, bed.Pos, CfgFertilizer.Precious) : null);
    static GardenGround? FirstBed => (GameRenderManager.Instance.CurrentArea as AreaGarden)?.Grounds.Find(ground => ground.Kind == PlantData.Beds);
    static CarrierInfo? Car => GameManager.selfGame._exploreData._carrierMap.Values.FirstOrDefault();

    public static void OpenUITeamDeparture(bool open) => Toggle(UIType.TeamDeparture, open, Map(0)?.area[0]);
    public static void OpenUIExploreReport(bool open) => Toggle(UIType.ExploreReport, open, Car?.carId);
    public static void OpenUIExploreMapArea(bool open) => Toggle(UIType.ExploreMapAreaDetail, open, Car?.mapInfo.areaId ?? Map(0)?.area[0]);
    public static void OpenUIExploreMapDetail() { if (Map(0) is { } map) UIExploreMapDetail.Show((map.id, 0)); }
    public static void ShowExploreMapCollect() => UIExploreMapDetail.Show(("M01", 0));
    public static void ShowExploreCatInfo() => Toggle(UIType.ExploreReportDetail, true, GameManager.selfGame._exploreData.GetCarByID("Car001")?.carId);
    public static void OpenUIWorldFrag(string _) => UIWorldFrag.Show();

    public static void OpenUIHelp(string id) => UIDescription.Show(id);
    public static void ShowDormBuild(string dorm) => UIDormBuild.Show(dorm);
    public static void ShowUIExploreStore(string shop) => UIExploreStore.Show(shop);

    /// <summary>The fluff that new clerks are made of.</summary>
    public static void OnCatboatCompose() => UIClerkCompose.ShowFluff();

    public static void StoreGiftGoodsShow(string goods) => UIStoreConfirm.Show(goods);
    public static void OnSmallGameStoreSelect() => UIStoreConfirm.Show("G101016");

    public static void CookSend() => Give(Pupil, clothes: false);

    public static void LodgerClothSend(string lodger) => Give(lodger, clothes: true);
}
