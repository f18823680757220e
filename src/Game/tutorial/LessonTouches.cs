using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Where the controls are that lessons point at and press. When a panel changes, this is the line to mend.
/// </summary>
public static class LessonTouches
{
    /// <summary>As <see cref="LessonSight"/> finds them; {0} is what follows the name.</summary>
    static readonly Dictionary<string, string> controls = new()
    {
        // the house
        ["OnMessageConfirmClick"] = "MessageBox.OnClickConfirm",
        ["OnRewardConfirmClick"] = "Reward.OnConfirmClick",
        ["OnAreaUnlockConfirm"] = "AreaUnlock.OnConfirmClick",
        ["OnFacilityReformSelect"] = "Reform.AF4006",
        ["OnFacilityReformConfirm"] = "Reform.OnFinishClick",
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
        ["WardrobeSelect"] = "Wardrobe.LA101441",
        ["LodgerGiftSelect"] = "SendBox.OnGiftTabClick",
        ["DoLodgerWishGift"] = "WishDetail.OnOkClick",
        ["OnSickConfirmClick"] = "SickConfirm.OnOkClick",
        ["OnActivityStartClick"] = "ActivitySelect.OnStartClick",
        // kitchen
        ["CookSelect"] = "CookBook.make-{0}",
        ["CookMake"] = "CookBook.OnMakeClick",
        ["CookServeFood"] = "CookServe.row#0",
        ["OnCookServerConfirm"] = "CookServeSelect.OnStartClick",
        ["CookSellSelect"] = "FoodSell.row#0",
        ["CookSellConfirm"] = "FoodSell.coin",
        // clerks and journeys
        ["OnTeamDepartureClerkDetailTab"] = "ClerkDetail.Tab#{0}",
        ["OnClerkDetailTrainConfirm"] = "ClerkTrainDetail.OnTrainClick",
        ["OnClerkComposeConfirm"] = "ClerkComposeConfirm.OnConfirmClick",
        ["OnTeamDepartureTabClick"] = "TeamDeparture.Tab#{0}",
        ["OnTeamDepartureClerkSelect"] = "TeamDeparture.row#{0}",
        ["OnTeamDepartureGoClick"] = "TeamDeparture.OnStartClick",
        ["OnTeamDepartureConfirmClick"] = "MessageBox.OnClickConfirm",
        ["ExploreRewards"] = "ExploreMapAreaDetail.OnBagClick",
        ["ExploreBack"] = "ExploreMapAreaDetail.OnBackClick",
        ["OnExploreReportTabClick"] = "ExploreReport.Tab#{0}",
        ["OnExploreBattleStart"] = "ExploreBattleStart.OnStartClick",
        // shops
        ["StoreGoodsSelect"] = "StoreGift.StoreItem#{0}",
        ["SmallGameStoreClick"] = "StorePlayGround.StoreItem#0",
        ["OnCanStoreOne"] = "StoreCan.OnOneClick",
        ["OnCanStoreTen"] = "StoreCan.OnTenClick",
        ["OnZhanlingTabClick"] = "GodZhanling.Tab#{0}",
        ["OnFriendTabClick"] = "Friends.Tab#{0}",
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
        if (LessonSight.Find(PlaceOf(string.Join(' ', words))) is { } control) LessonSight.Touch(control);
        return true;
    }

    public static void OpenBallMenu(bool open) => ResetBallMenu(open);
    public static void ResetBallMenu(bool open)
    {
        if (UIManager.GetActiveUI(UIType.Apartment) is not UIApartment panel) return;
        if (open) panel.OnMenuOpenClick(); else panel.OnMenuCloseClick();
    }

    /// <summary>A place of the map that is open: its car, or a team for it.</summary>
    public static void ExploreArea(int index)
    {
        if (ConfigManager.Instance._cfgExploreMapsAvaliable[0].area.ElementAtOrDefault(index) is not { } area) return;
        if (GameManager.selfGame._exploreData.GetAreaCars(area) is [var car, ..]) UIExploreReport.Show(car.carId); else UITeamDeparture.Show(area);
    }

    public static void OnTeamDeparturePropClick(string item) => (UIManager.GetActiveUI(UIType.TeamDeparture) as UITeamDeparture)?.SelectItem(item);

    /// <summary>The piece in the hand goes where the lesson wants it.</summary>
    public static void OnFacilityReformResetPos() => (UIManager.GetActiveUI(UIType.Reform) as UIReform)?.ResetPosition(new(18.25f, -2.75f));
}
