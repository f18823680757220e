/*
 * Runs the deeds that lesson steps call by name, as text handed to LessonDeeds.Do, and checks the
 * panels, lodgers and lesson progress that come of them. Opening deeds are paired with the deeds
 * that close them again. For deeds that wait, the returned bool matters: false holds the step,
 * true lets it go on. The later tests run deeds inside a real lesson, where the deed finds its
 * lodger through the current step, and finally end all lessons at once.
 */
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

/// <summary>What the steps of the lessons call by name.</summary>
public sealed class LessonDeedTests
{
    /// <summary>
    /// Wraps a single deed in a list. The text holds the name, then a space and its argument where
    /// it takes one, as in "DelayNext 1".
    /// </summary>
    static bool Do(string deed) => LessonDeeds.Do([deed]);
    static UIBase? Panel(UIType type) => UIManager.GetActiveUI(type);

    [Fact]
    public void Lessons_open_and_close_the_panels_that_they_name()
    {
        using var player = new Player();
        // Each pair is a deed and the UIType it must show, split at any blank or line break.
        // "OpenUIMap=Map" runs "OpenUIMap true", expects the Map panel, then runs "OpenUIMap
        // false" and expects it gone. A type name that does not exist makes Enum.Parse throw.
        foreach (string pair in """
            OpenUILease=LeaseInformation OpenUIMap=Map OpenUIAchive=Level OpenUIAchiveReal=Archive OpenUILodgerManage=LodgerManage OpenUICookBook=CookBook
            OpenUITeamDeparture=TeamDeparture OpenUIExploreMapArea=ExploreMapAreaDetail OpenUIExploreMapDetail=ExploreMapDetail OpenUIExploreStore=ExploreStore
            OpenUISendBox=SendBox OpenUIClerkCompose=ClerkCompose OpenUIStoreSeed=StoreSeed OpenUIStoreCan=StoreCan
            OpenUIGiftStore=StoreGift OpenUIPlayGround=StorePlayGround OpenUIGodStore=GodZhanling OpenUICookServe=CookServe OpenUICookServeRecipe=CookServeRecipe
            OpenUICookSelect=CookServeSelect OpenUIGetFood=GetFood OpenUIFacilityCompose=ComposeFacility OpenUIFurniture=ComposeFurniture OpenUIClothCompose=ComposeCloth
            OpenUIWish=LodgerWish OpenUIColloction=CollectionBook OpenUIColloctionExplore=CollectionAdventure OpenUIGuide=Guide
            OpenUICatLost=ExploreLost OpenUIFriend=Friends OpenUIGodStatue=GodStatue OpenUIFuncUnlock=FuncUnlock OpenUIActivityState=ActivityState
            OpenUIJxwArea=JxwArea OpenUICatBoat=CatBoat OpenUIClerkItem=ClerkPlay OpenUIReform=Reform
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var (deed, type) = (pair.Split('=')[0], Enum.Parse<UIType>(pair.Split('=')[1]));
            Do(deed + " true");
            Assert.True(Panel(type) != null, deed);
            player.Wait(0.3f);
            // Errors are looked at in each round and not only at the end, so that the message
            // names the deed that caused them.
            Assert.True(player.Errors.Count == 0, $"{deed}: {string.Join("; ", player.Errors)}");
            Do(deed + " false");
            player.Wait(0.5f);
            Assert.True(Panel(type) == null, deed);
        }
        // Here a panel is closed by a different deed from the one that opened it, or by HideUI
        // with a number. The rows run in order: ExitToGarden comes before the garden panels, so
        // these open with the view already there.
        foreach (var (deed, type, end) in new[]
        {
            ("OpenUIRoomLodger 37", UIType.LodgerDetailNew, "HideUI 40"), ("OpenUILodgerDetail 37", UIType.LodgerDetail, "CloseUILodgerDetail"), ("ShowNewLodger L004", UIType.NewLodger, "OnNewLodgerClose"),
            ("OpenUIExploreMap 0", UIType.ExploreMap, "HideUI 514"), ("OpenUIExploreMapDetail", UIType.ExploreMapDetail, "HideExploreMapCollect"), ("ShowUIExploreStore S201", UIType.ExploreStore, "OpenUIExploreStore false"),
            ("OpenUIWorldFrag F1", UIType.WorldFrag, "HideUIWorldFrag"), ("OnActivitySelect true", UIType.ActivitySelectTwo, "OnActivityHide true"), ("OpenSmallGame 1", UIType.SmallGameList, "HideSmallGame"),
            ("ShowLodgerGift", UIType.GiftBox, "HideLodgerGift"), ("LodgerClothSend L037", UIType.SendBox, "OpenUISendBox false"), ("StoreGoodsShow S021,G021011", UIType.StoreConfirm, "HideStoreConfirm"),
            ("OnCatboatCompose", UIType.ClerkCompose, "OpenUIClerkCompose false"), ("ExitToGarden", UIType.Apartment, "ExitToGarden"),
            ("OpenUIGarden", UIType.Garden, "OnGardenUIClose"), ("OpenUIGardenShifeiDetail", UIType.GardenShifeiDetail, "HideUIGardenShifei"), ("OpenUIGardenHarvest", UIType.GardenHarvest, "HideUI 162"),
        })
        {
            Do(deed);
            player.Wait(0.5f);
            Assert.True(Panel(type) != null, deed);
            Assert.True(player.Errors.Count == 0, $"{deed}: {string.Join("; ", player.Errors)}");
            Do(end);
            player.Wait(0.5f);
            // The apartment panel is exempt, because its row only checks that it is shown after
            // the way to the garden, not that anything closes it.
            Assert.True(type == UIType.Apartment || Panel(type) == null, end);
        }
        // Without a car there is nothing to tell.
        Do("OpenUIExploreReport true");
        Assert.Null(Panel(UIType.ExploreReport));
        player.NoErrors();
    }

    [Fact]
    public void A_step_that_waits_goes_on_as_soon_as_the_time_has_come()
    {
        using var player = new Player();
        var game = GameManager.selfGame;

        // A car on its way, and what it meets there.
        Assert.False(Do("CheckExploreCar"));
        var car = game._exploreData._carrierMap["Car101"] = new() { carId = "Car101" };
        Assert.True(Do("CheckExploreCar"));
        string fight = ConfigManager.Instance._cfgExploreEvents.First(e => e.eventType == TripEvent.Fight).id;
        car.events.Add(new() { eventId = fight, isSuccess = -1 });
        // A fight whose isSuccess is -1 holds the step. Adding a second one with 1 lets it go on,
        // although the first is still in the list.
        Assert.False(Do("OnExploreReportBattleCheck"));
        car.events.Add(new() { eventId = fight, isSuccess = 1 });
        Assert.True(Do("OnExploreReportBattleCheck"));
        game._exploreData._carrierMap.Clear();

        // Somebody with a story stands still for it.
        var teller = game.Apartment.GetAllLiveInLodgers().First();
        // Ends whatever story the lodger may already have, so that the first check starts from a
        // known state.
        teller.EndStory();
        Assert.False(Do("CheckLodgerStory " + teller.template));
        teller.TakeStory("a story", proceed: false);
        Assert.True(Do("CheckLodgerStory " + teller.template));
        Assert.True(teller.Arriving);

        // A wish is read when one has ripened, not before.
        game._wishTreeData.Clear();
        // The wish ends 60,000 after the server's timestamp, so the deed must refuse. Setting ems
        // to 0 puts the end in the past, and the same call succeeds.
        game._wishTreeData.Add(new() { pos = 1, ems = game._serverTimestamp + 60_000 });
        Assert.False(Do("DoWishTreeCollect 1"));
        game._wishTreeData[0].ems = 0;
        Assert.True(Do("DoWishTreeCollect 1"));

        Assert.False(Do("CheckAreaUnlock M0015"));
        Assert.False(Do("InvokeEvent Nobody"));
        // An unknown event is reported as an error besides returning false. That error is
        // expected, which is why this test does not close with NoErrors.
        Assert.Equal("Missing Event Enum : Nobody", player.Errors[^1]);
    }

    [Fact]
    public void Deeds_know_whom_their_step_is_about()
    {
        using var player = new Player();
        // Marks every lesson before Mission as done, so Mission is the next one open.
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Mission - 1));
        GameManager.selfGame.StartTutorial(EnumTutorial.Mission, 1);
        // Taps through the opening steps until the third is reached, but eight times at most, so
        // that a lesson that hangs fails at the check below instead of looping on.
        for (int i = 0; i < 8 && GameManager.selfGame.tutorialID < 3; i++) { player.Wait(0.2f); player.TapAt(new(540, 700)); }
        Assert.Equal((32, 3), (GameManager.selfGame.tutorialStep, GameManager.selfGame.tutorialID));
        // No lodger is named here. The deed must find number 37 from the current step, as must
        // ShowLodgerInfo further down.
        Do("ResetAgentState");
        Assert.True(GameManager.game.Apartment.LodgerGet(37)!.Arriving);
        // A panel that closes may leave the view elsewhere.
        player.Wait(1);
        // Pushes the view away on purpose. While the step is about her, it has to come back to
        // within 5 units of the lodger without being asked.
        GameRenderManager.Instance.ResetCamera(20);
        player.Wait(0.5f);
        Assert.InRange(People.Find(GameManager.game.Apartment.LodgerGet(37)!)!.Position.X - App.Current.World.Camera.Position.X, -5, 5);
        Do("ShowLodgerInfo");
        player.Wait(0.5f);
        player.See("温小满");
        Assert.NotNull(Panel(UIType.LodgerDetail));
        Do("CloseUILodgerDetail");
        Do("DelayNext 1");
        player.Wait(0.5f);
        Assert.Equal(3, GameManager.selfGame.tutorialID);
        // 0.5 and 0.7 make 1.2, just past the delay of 1. The step must still be the third after
        // the first wait and have moved on after the second.
        player.Wait(0.7f);
        Assert.NotEqual(3, GameManager.selfGame.tutorialID);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_wants_no_lessons_stands_in_his_hall()
    {
        using var player = new Player(empty: true, lessons: true);
        player.Until(() => UIManager.InTutorial, 5, "the first lesson");
        Do("FinishAllTutorial");
        player.Wait(1);
        Assert.False(UIManager.InTutorial);
        Assert.True(GameManager.selfGame.IsTutorialDone(EnumTutorial.Visit));
        Assert.NotNull(Panel(UIType.Apartment));
        // Ending the lessons has to outlast a restart, so the state is checked again after it.
        player.Again();
        Assert.False(UIManager.InTutorial);
        player.NoErrors();
    }
}
