using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>What lessons press and do in the panels, also what no lesson needs yet.</summary>
public sealed class LessonTouchTests
{
    const string Car = "Car101", Place = "M0101", Lodger = "L037";

    static ConfigManager Tables => ConfigManager.Instance;
    static GameData Game => GameManager.selfGame;
    static string Dish => Tables._cfgFoods.First(f => f.foodType == 2).foodId;
    static AgentClerkData Clerk => Game.Apartment._clerks.Values.First(c => c.IsFree && c._sp > 0);

    static void Open(UIType panel) => UIManager.Show(panel, CanvasLayer.Top);
    static bool Shows(UIType panel) => UIManager.GetActiveUI(panel) != null;
    static void Do(params string[] deeds) => LessonDeeds.Do(deeds);

    static void Tidy(Player player)
    {
        foreach (var panel in UIManager.GetAllActiveUI().Where(p => p.GetCanvas != CanvasLayer.Normal)) UIManager.Hide(panel._type);
        player.Wait(0.3f);
    }

    /// <summary>How a panel is opened, and what of it lessons press.</summary>
    static readonly (Action Open, string Controls)[] panels =
    [
        (() => UIManager.ShowMessage("?", UIMessageBoxBtnStat.ok_cancel, _ => { }), "OnMessageConfirmClick"),
        (() => UIManager.ShowReward([new("SD3005", 1)]), "OnRewardConfirmClick"),
        (() => Open(UIType.Level), "ApartmentLevelReward 7"),
        (() => LessonPanels.OnAreaUnlockShow("S1,M0012"), "OnAreaUnlockConfirm"),
        (() => { LessonScene.ExitToHall(); Open(UIType.Reform); }, "OnFacilityReformFcTabClick; OnFacilityReformConfirm"),
        (() => UIReformFix.Show(new(EnumArea.Hall, Game.Apartment.GetFacilities(EnumArea.Hall)[0].pos)), "OnReformFixConfirm"),
        (() => Open(UIType.ComposeFurniture), "OnFurnitureComposeMake"),
        (() => Open(UIType.ComposeFacility), "OnFacilityComposeSelect; OnFacilityComposeMake"),
        (() => Open(UIType.ComposeCloth), "ClothComposeSizeTab 1; ClothComposeSelect; ClothComposeMake"),
        (LessonScene.OpenLivingFloor, "OnRoomRentCollect; OnUILivingClose"),
        (() => LessonScene.ExitToLodgerRoom(37), "ExitFromRoom; OnRoomClothClick; OnRoomReformClick"),
        (() => Do("OnRoomReformClick"), "OnRoomReformItemClick 0; OnRoomReformClose"),
        (() => UILodgerDetail.Show(Lodger), "LodgerDetailTab 1; OnLodgerDetailTabClick 3"),
        (() => { UILodgerDetail.Show(Lodger); Do("LodgerDetailTab 1"); }, "LodgerDetailRelationGroup"),
        (() => UIWardrobe.Show(Lodger), "WardrobeSepcial"),
        (() => LessonPanels.LodgerGiftSend(Lodger), "LodgerGiftSelect"),
        (() => UISickConfirm.Show(Lodger), "OnSickConfirmClick"),
        (() => Open(UIType.ActivitySelect), "OnActivityStartClick"),
        (() => Open(UIType.CookBook), "CookSelect F1003; CookExpand; CookMake; CookUnlock F1007"),
        (() => Open(UIType.CookServe), "CookServeFood; OnCookServerMake"),
        (() => UIGetFood.Show((Dish, [])), "CookServeInvit"),
        (() => UICookServeSelect.Show(Dish), "CookServeSelect 2; OnCookServerConfirm"),
        (() => Open(UIType.FoodSell), "CookSellSelect"),
        (() => Open(UIType.ClerkManage), "ShowClerkManageDetail; OnClerkManagerTrain"),
        (() => { Open(UIType.ClerkManage); Do("OnClerkManagerTrain"); }, "OnClerkManagerTrainItem"),
        (() => Open(UIType.ClerkCompose), "OnClerkComposeTabClerkClick; OnClerkComposeFragClick; OnClerkComposeFragItemClick 0"),
        (() => { Open(UIType.ClerkCompose); Do("OnClerkComposeTabClerkClick"); }, "OnClerkComposeClerkClick 0"),
        (() => UIClerkTrainDetail.Show(Clerk.gID), "OnClerkDetailTrainConfirm"),
        (() => UIClerkDetail.Show(Clerk.gID), "OnTeamDepartureClerkDetailTab 1; OnTeamDepartureClerkDetailLv; OnTeamDepartureClerkDetailQuick; OnTeamDepartureClerkDetailQuickUp; OnTeamDepartureClerkDetailLvup"),
        (() => Open(UIType.ClerkPlay), "OnClerkPlayTabClick 1"),
        (() => UITeamDeparture.Show(Place), "OnTeamDepartureTabClick 2; OnTeamDepartureClerkSelect 1; OnTeamDepartureGoClick"),
        (() => UITeamDepartureConfirm.Show(new(Tables.GetCfgExploreArea(Place)!, Car, [Clerk.gID], [], () => { })), "OnTeamDepartureConfirmClick"),
        (() => { GameManager.network.AdvCarOut(Place, Car, [Clerk.gID], []); UIExploreMapAreaDetail.Show(Place); }, "ExploreRewards; ExploreBack; OnExploreBack; OnExploreCallbackQuick; ExploreAreaDrop; ExploreFinish; ExploreResultRewards"),
        (() => UIExploreMapDetail.Show((Tables._cfgExploreMapsAvaliable[0].id, 0)), "ExploreAreaDropTab 1"),
        (() => UIExploreReport.Show(Car), "OnExploreReportTabClick 1"),
        (() => UIExploreBattleStart.Show((Car, "EYD001")), "OnExploreBattleStart"),
        (() => Open(UIType.StoreGift), "StoreGoodsSelect 1"),
        (() => Open(UIType.StorePlayGround), "SmallGameStoreClick 0"),
        (() => Open(UIType.StoreCan), "OnCanStoreOne; OnCanStoreTen"),
        (() => Open(UIType.GodZhanling), "OnZhanlingTabClick 1"),
        (() => Open(UIType.Friends), "OnFriendTabClick 1"),
        (() => Open(UIType.VisitGuest), "VisitToRoof"),
    ];

    [Fact]
    public void Controls_are_where_lessons_look_for_them()
    {
        using var player = new Player();
        var missing = new List<string>();
        foreach (var (open, controls) in panels)
        {
            Tidy(player);
            open();
            player.Wait(0.5f);
            missing.AddRange(controls.Split("; ").Where(control => !LessonDeeds.Knows(control) || !LessonChecks.CheckSees(control)));
        }
        Assert.Empty(missing);
        player.NoErrors();
    }

    [Fact]
    public void Lessons_act_for_the_player()
    {
        using var player = new Player();
        player.Own(me => { me.Get<Purse>().Add("M1", 50_000); me.Get<Bag>().Add("LG1011", 1); });

        UIStoreConfirm.Show("G031001");
        Do("StoreConfirmNum true", "StoreConfirmNum true", "StoreConfirmNum false");
        Assert.Equal(2, UIStoreConfirm.Shown!.First<Lamplight.Game.Ui.Stepper>()!.Value);
        Tidy(player);

        UICookServeSelect.Show(Dish);
        Do("OnCookServerSelect L004", "OnCookServerSelect L037", "OnCookServerSelect L001");
        player.See("已邀请 3/2");
        Tidy(player);

        UIClerkDetail.Show(Clerk.gID);
        Do("OnTeamDepartureClerkDetailDrink");
        player.Wait(0.3f);
        Do("OnTeamDepartureClerkDetailLvup");
        Tidy(player);

        Open(UIType.StoreCan);
        Do("OnCanStoreOpenOne 0");
        player.Wait(3);
        Do("OnCanStoreClick");
        player.Until(() => player.Texts().Contains("收下"), 8, "what was in it");
        player.Picture("lesson-can");
        Do("OnCanStoreOneRepeat");
        Tidy(player);

        Do("ExploreArea 0");
        Assert.True(Shows(UIType.TeamDeparture));
        GameManager.network.AdvCarOut(Place, Car, [Clerk.gID], []);
        Tidy(player);
        Do("ExploreArea 0");
        Assert.True(Shows(UIType.ExploreReport) && !Shows(UIType.TeamDeparture));
        Tidy(player);

        LessonPanels.LodgerGiftSend("L004");
        int gifts = Game._bag.GetTypeProps(PropType.Gift).Sum(p => p.itemNum);
        Do("LodgerGiftSend");
        player.Step();
        Assert.Equal(gifts - 1, Game._bag.GetTypeProps(PropType.Gift).Sum(p => p.itemNum));
        player.NoErrors();
    }

    [Fact]
    public void Nobody_pays_in_a_lesson_for_what_he_has_or_no_longer_needs()
    {
        using var player = new Player();
        player.Own(me => { me.Get<Bag>().Take("ER2001", me.Get<Bag>()["ER2001"]); me.Get<Bag>().Add("ER3002", 1); });
        Game.ResetTutorial("11111011" + new string('1', 32));
        Game.StartTutorial(EnumTutorial.Explore, 5);
        int money = Game.Money;
        UIStoreConfirm.Show("G201009");
        Do("OnStoreConfirmConfirm");
        player.Step();
        Assert.False(Shows(UIType.Reward) || Shows(UIType.StoreConfirm));
        Assert.Equal(money, Game.Money);

        GameManager.network.AdvCarOut(Place, Car, [Clerk.gID], []);
        player.Step();
        money = Game.Money;
        UIStoreConfirm.Show("G201012");
        Do("OnStoreConfirmConfirm");
        player.Wait(0.5f);
        Assert.Equal((true, false, false, money), (Game.IsTutorialDone(EnumTutorial.Explore), UIManager.IsTutorial(EnumTutorial.Explore), Shows(UIType.StoreConfirm), Game.Money));
        player.NoErrors();
    }

    [Fact]
    public void Trees_are_felled_and_plants_wait_for_the_lesson()
    {
        using var player = new Player();
        player.Own(me => { me.Get<Switches>().Unlock(("S1", "M0015")); me.Get<Bag>().Add("SD3005", 1); });
        LessonScene.ExitToGarden();
        player.Wait(0.5f);
        var plants = Game._plantData;
        Plot Tree() => plants.Find(PlantData.Trees, 1)!;
        GameManager.network.PlantAddSeed(Tree(), "SD3005");
        player.Step();
        Assert.True(Tree().IsGrowing);

        var half = new Plot { pst = PlantData.Trees, sid = "SD3005", rms = Game._serverTimestamp + Tables.GetCfgSeed("SD3005")!.DurationMs / 3 };
        Assert.True(half.Stage > 1);
        Do("SetGardenTutorial true");
        Assert.Equal(1, plants.StageOf(half));
        Do("SetGardenTutorial false");
        Assert.Equal(half.Stage, plants.StageOf(half));

        Do("OnGardenTreeFell 0");
        player.Step();
        Assert.Equal("", Tree().sid);
        player.NoErrors();
    }

    [Fact]
    public void The_first_lodger_is_picked_in_the_photo()
    {
        using var player = new Player();
        LessonScene.ExitToHall();
        Open(UIType.PhotographyStudio);
        player.Wait(0.3f);
        var first = Game.Apartment.GetAllLiveInLodgers().MinBy(l => l.templateID)!;
        player.Tap(first.Name);
        player.Tap("背景");
        Assert.False(IsPicked());
        Do("PhotographyStudioLodger");
        player.Step();
        Assert.True(IsPicked());
        player.NoErrors();

        static bool IsPicked() => UIPhotographyStudio.Shown!.Find("mirror", inactive: false) != null;
    }
}
