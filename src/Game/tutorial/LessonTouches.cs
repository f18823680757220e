namespace Lamplight.Game;

/// <summary>
/// Where the controls are that lessons point at and press. When a panel changes, this is the line to mend.
/// </summary>
public static partial class LessonTouches
{
    /// <summary>As <see cref="LessonSight"/> finds them; {0} is what follows the name.</summary>
    static readonly Dictionary<string, string> controls = new()
    {
        // the house
        ["OnMessageConfirmClick"] = "MessageBox.yes",
        ["OnRewardConfirmClick"] = "Reward.收下",
        ["ApartmentLevelReward"] = "Level.{0}级",
        ["OnAreaUnlockConfirm"] = "AreaUnlock.OnConfirmClick",
        ["OnFacilityReformFcTabClick"] = "Reform.Tab#0",
        ["OnFacilityReformSelect"] = "Reform.AF4006",
        ["OnFacilityReformConfirm"] = "Reform.OnFinishClick",
        ["OnReformFixConfirm"] = "ReformFix.OnFixClick",
        ["OnFurnitureComposeSelect"] = "ComposeFurniture.RF200105",
        ["OnFurnitureComposeMake"] = "ComposeFurniture.OnMakeClick",
        ["OnFacilityComposeSelect"] = "ComposeFacility.AF4001",
        ["OnFacilityComposeMake"] = "ComposeFacility.OnMakeClick",
        ["ClothComposeSizeTab"] = "ComposeCloth.Chip#{0}",
        ["ClothComposeSelect"] = "ComposeCloth.LA101441",
        ["ClothComposeMake"] = "ComposeCloth.OnMakeClick",
        // rooms and lodgers
        ["OnRoomRentCollect"] = "LivingRoom.OnRentCollectClick",
        ["OnUILivingClose"] = "LivingRoom.OnBackClick",
        ["ExitFromRoom"] = "LivingRoomBack.OnBackClick",
        ["OnRoomClothClick"] = "LivingRoomBack.ShowCloth",
        ["OnRoomUpgradeClick"] = "LivingRoomBack.ShowUpLevel",
        ["ShowLivingBuff"] = "LivingRoomBack.OnLodgerStateClick",
        ["OnRoomReformClick"] = "LivingRoomBack.ShowBrushPanel",
        ["OnRoomReformItemClick"] = "ReformFurniture.row#{0}",
        ["OnRoomReformSelect"] = "ReformFurniture.RF200105",
        ["OnRoomReformClose"] = "ReformFurniture.OnFinishClick",
        ["OnLeaseInviteClick"] = "LeaseInformation.OnInviteClick",
        ["LodgerDetailTab"] = "LodgerDetail.Tab#{0}",
        ["OnLodgerDetailTabClick"] = "LodgerDetail.Tab#{0}",
        ["LodgerDetailRelationGroup"] = "LodgerDetail.Group#0",
        ["WardrobeSelect"] = "Wardrobe.LA101441",
        ["WardrobeSepcial"] = "Wardrobe.专属",
        ["LodgerGiftSelect"] = "SendBox.礼物",
        ["DoLodgerWishGift"] = "WishDetail.OnOkClick",
        ["OnSickConfirmClick"] = "SickConfirm.OnOkClick",
        ["OnActivityStartClick"] = "ActivitySelect.OnStartClick",
        // kitchen
        ["CookUnlock"] = "CookBook.learn-{0}",
        ["CookExpand"] = "CookBook.谁爱吃",
        ["CookSelect"] = "CookBook.make-{0}",
        ["CookMake"] = "CookBook.OnMakeClick",
        ["CookServeFood"] = "CookServe.row#0",
        ["OnCookServerMake"] = "CookServe.开火",
        ["CookServeInvit"] = "GetFood.去邀请",
        ["CookServeSelect"] = "CookServeSelect.row#{0}",
        ["OnCookServerConfirm"] = "CookServeSelect.OnStartClick",
        ["CookSellSelect"] = "FoodSell.row#0",
        ["CookSellConfirm"] = "FoodSell.coin",
        // clerks and journeys
        ["ShowClerkManageDetail"] = "ClerkManage.ClerkCard#0",
        ["OnClerkManagerTrain"] = "ClerkManage.Tab#1",
        ["OnClerkManagerTrainItem"] = "ClerkManage.FluffCard#0",
        ["OnClerkComposeTabClerkClick"] = "ClerkCompose.Tab#0",
        ["OnClerkComposeFragClick"] = "ClerkCompose.Tab#1",
        ["OnClerkComposeFragItemClick"] = "ClerkCompose.FluffCard#{0}",
        ["OnClerkComposeClerkClick"] = "ClerkCompose.ClerkCard#0",
        ["OnClerkPlayTabClick"] = "ClerkPlay.Chip#{0}",
        ["OnTeamDepartureClerkDetailTab"] = "ClerkDetail.Chip#{0}",
        ["OnTeamDepartureClerkDetailLv"] = "ClerkDetail.Chip#1",
        ["OnTeamDepartureClerkDetailQuick"] = "ClerkDetail.最多",
        ["OnTeamDepartureClerkDetailQuickUp"] = "ClerkDetail.more",
        ["OnTeamDepartureClerkDetailLvup"] = "ClerkDetail.LevelUp",
        ["OnClerkDetailTrainConfirm"] = "ClerkTrainDetail.OnTrainClick",
        ["OnTeamDepartureTabClick"] = "TeamDeparture.Tab#{0}",
        ["OnTeamDepartureClerkSelect"] = "TeamDeparture.row#{0}",
        ["OnTeamDepartureGoClick"] = "TeamDeparture.OnStartClick",
        ["OnTeamDepartureConfirmClick"] = "TeamDepartureConfirm.OnConfirmClick",
        ["ExploreRewards"] = "ExploreMapAreaDetail.OnBagClick",
        ["ExploreBack"] = "ExploreMapAreaDetail.召回",
        ["OnExploreBack"] = "ExploreMapAreaDetail.召回",
        ["OnExploreCallbackQuick"] = "ExploreMapAreaDetail.马上回来",
        ["ExploreAreaDrop"] = "ExploreMapAreaDetail.图鉴",
        ["ExploreAreaDropTab"] = "ExploreMapDetail.Tab#{0}",
        ["ExploreFinish"] = "ExploreMapAreaDetail.OnEventClick",
        ["ExploreResultRewards"] = "ExploreMapAreaDetail.OnBagClick",
        ["OnExploreRewardsGet"] = "ExploreRewards.OnGetClick",
        ["OnExploreCallbackClick"] = "ExploreReport.OnConfirmClick",
        ["OnExploreReportRewardClick"] = "ExploreReport.UIProp#0",
        ["OnExploreReportTabClick"] = "ExploreReport.Tab#{0}",
        ["OnExploreBattleStart"] = "ExploreBattleStart.OnStartClick",
        // shops
        ["StoreGoodsSelect"] = "StoreGift.StoreItem#{0}",
        ["SmallGameStoreClick"] = "StorePlayGround.StoreItem#0",
        ["OnCanStoreOne"] = "StoreCan.OnOneClick",
        ["OnCanStoreOneRepeat"] = "StoreCan.再开一个",
        ["OnCatBoatElephantClick"] = "CatBoat.boat",
        ["ZCustom1"] = "StoreCan.收下",
        ["OnCanStoreTen"] = "StoreCan.OnTenClick",
        ["OnZhanlingTabClick"] = "GodZhanling.Tab#{0}",
        ["OnFriendTabClick"] = "Friends.Tab#{0}",
        ["VisitToRoof"] = "VisitGuest.天台",
    };

    public static IEnumerable<string> Places => controls.Values;
    public static bool Knows(string deed) => controls.ContainsKey(deed);
    /// <summary>A named control, or the thing itself.</summary>
    internal static string PlaceOf(string what)
    {
        var words = what.Split(' ');
        return controls.TryGetValue(words[0], out var place) ? string.Format(place, words.ElementAtOrDefault(1) ?? "0") : what;
    }

    internal static bool Do(string[] words)
    {
        if (!Knows(words[0])) return false;
        Press(string.Join(' ', words));
        return true;
    }

    static void Press(string what) { if (LessonSight.Find(what) is { } control) LessonSight.Touch(control); }

    // ---- the house --------------------------------------------------------------------------------

    public static void OpenBallMenu(bool open) => ResetBallMenu(open);
    public static void ResetBallMenu(bool open)
    {
        if (UIApartment.Shown is not { } panel) return;
        if (open) panel.OnMenuOpenClick(); else panel.OnMenuCloseClick();
    }

    /// <summary>Where no room is free nobody is invited.</summary>
    public static void OnLeaseInviteClick()
    {
        if (GameManager.selfGame.Apartment.GetEmptyRoomNum() > 0) Press("OnLeaseInviteClick"); else UILeaseInformation.Dismiss();
    }

    // ---- kitchen and presents ---------------------------------------------------------------------

    /// <summary>A dish from an earlier try is as good as a new one.</summary>
    public static void CookMake(string food) { if (LessonChecks.CheckInBag(food)) LessonGifts.ShowRewardItem(food); else Press("CookMake"); }

    /// <summary>What lies first on the paper is given away.</summary>
    public static void LodgerGiftSend() => UISendBox.Shown?.GiveFirst();

    // ---- clerks and journeys ----------------------------------------------------------------------

    /// <summary>A place of the open map: its car, or a team for it.</summary>
    public static void ExploreArea(int index)
    {
        if (UIExploreMap.Shown == null) LessonPanels.OpenUIExploreMap(0);
        if (UIExploreMap.Shown?.Areas.ElementAtOrDefault(index) is not { } area) return;
        if (GameManager.selfGame._exploreData.GetAreaCars(area.id) is [var car, ..]) UIExploreReport.Show(car.carId);
        else if (area.IsOpen) UITeamDeparture.Show(area.id);
    }

    /// <param name="item">Its id, or its place on the page.</param>
    public static void OnTeamDeparturePropClick(string item)
    {
        if (int.TryParse(item, out _)) Press("TeamDeparture.row#" + item); else UITeamDeparture.Shown?.SelectItem(item);
    }

    // ---- shops ------------------------------------------------------------------------------------
}
