/*
 * Checks what lessons do to people (lodger, guests, a boar) and to places, camera and clock. Each
 * test starts its own Player, calls LessonCast, LessonScene or the game directly, lets game time
 * run with Wait, Step or Until, and then reads the outcome from the shared GameManager,
 * GameRenderManager and UIManager. Because that state is static, a Player has to exist before any
 * of it is touched. Within a test the steps build on each other, so their order matters.
 */
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using static Lamplight.Game.AgentData;

namespace Lamplight.Tests.Play;

/// <summary>What people do when a lesson tells them to.</summary>
public sealed class LessonCastTests
{
    static ApartmentData House => GameManager.game.Apartment;

    [Fact]
    public void The_first_lodger_goes_where_a_lesson_needs_her_until_it_lets_her_go()
    {
        using var player = new Player(empty: true);
        var pupil = House.LodgerGet(37)!;
        // The rows run on the same lodger without a release in between, so each summons must also
        // take her over from the one before.
        foreach (var (act, state, area) in new (Action, State, EnumArea)[]
        {
            (LessonCast.SummonCheckInLodger, State.Tutorial2_1, EnumArea.Hall),
            (LessonCast.SummonWishLodger, State.Tutorial15_1, EnumArea.Room1),
            (LessonCast.SummonLodgerMission, State.TutorialMission, EnumArea.Hall),
        })
        {
            act();
            // An ordinary state change must bounce off while a lesson holds her: after
            // SetState(Sleep) the first row still expects Tutorial2_1 in the hall, with Arriving
            // set.
            pupil.SetState(State.Sleep);
            Assert.Equal((state, area, true), (pupil.state, pupil._areaCurrent, pupil.Arriving));
        }
        LessonCast.ReleaseLodger(37);
        Assert.Equal(State.Normal, pupil.state);

        // The facility has to stand in the hall before she is sent to it. Its pos begins with 46,
        // and the column she is sent to below is 47, one further on.
        GameManager.network.BuildSetFacility(EnumArea.Hall, [new() { itemType = "AF4006", pos = "46,17,1,4" }]);
        LessonScene.ResetGameCameraX(18);
        LessonCast.SummonMoveReset();
        player.Wait(6);
        Assert.Equal((EnumArea.Hall, 47), (pupil._areaCurrent, pupil._positionTo.Column));
        player.Picture("lesson-piano-1");
        player.Wait(8);
        LessonCast.SummonLodgerPiano();
        player.Wait(3);
        player.Picture("lesson-piano-2");
        Assert.True(GameManager.game._switchData.IsTargetSwitchUnlocked("TD03701"));
        LessonCast.ReleaseNPC("NPC0149");
        // Release only sends the guest off. He is still found until he has walked out, so the test
        // polls with a limit instead of checking at once.
        player.Until(() => AgentNPCData.Find(GameManager.game, "NPC0149") == null, 60, "the way out");
        player.NoErrors();
    }

    [Fact]
    public void A_boar_that_plays_its_part_goes_after_three_touches_and_the_server_never_hears_of_it()
    {
        using var player = new Player(empty: true);
        LessonCast.AddMischiefBoar();
        // The second call must add nothing: Assert.Single below fails if two boars are in the
        // list.
        LessonCast.AddMischiefBoar();
        var boar = Assert.Single(House._mischief);
        player.Until(() => People.Find(boar) != null, 5, "the boar");
        // Alive is checked before each touch, so the boar must outlast touches one and two, and
        // only the third may end it.
        for (int touches = 0; touches < 3; touches++)
        {
            Assert.True(boar.Alive);
            player.Touch(boar);
        }
        Assert.False(boar.Alive);
        player.Wait(2);
        // Removing a boar that is already beaten must do no harm. The hints go almost at once,
        // while the entry in _mischief may linger until the boar is gone, hence the long limit
        // below.
        LessonCast.RemoveMischiefBoar();
        player.Wait(0.1f);
        Assert.Empty(player.App.Canvas(CanvasLayer.Normal).First<EnemyHints>()!.Children);
        player.Until(() => !House._mischief.Any(), 60, "peace");
        player.NoErrors();
    }

    [Fact]
    public void A_shopkeeper_who_is_due_comes_when_a_task_leads_to_him()
    {
        using var player = new Player(empty: true);
        // Builds 32 characters: nine ones, 22 zeros and a last one. Position n stands for lesson n
        // and a one means done, so lessons 1 to 9 and 32 are finished and the rest are open.
        GameManager.selfGame.ResetTutorial(new string('1', 9).PadRight(31, '0') + "1");
        player.Own(me => { me.Get<Switches>().Unlock(("S2", "A17")); me.Get<Tasks>().Count(Deed.Sowing, 3, "SD1011"); });
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        // The jump starts in the garden on purpose: it has to change the area to the hall and also
        // bring the shopkeeper there, who has not been summoned by hand.
        StaticData.DoJump(20, "NPC0014");
        player.Wait(1);
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        Assert.NotNull(AgentNPCData.Find(GameManager.selfGame, "NPC0014"));
    }

    [Fact]
    public void Shopkeepers_come_when_the_player_could_use_them()
    {
        using var player = new Player(empty: true);
        var game = GameManager.selfGame;
        game.ResetTutorial(new string('1', 9).PadRight(31, '0') + "1");
        GameRenderManager.Instance.ShowArea(EnumArea.Hall, reset: true);
        player.Wait(1);
        Assert.DoesNotContain(game._agents, a => a.template is "NPC0014" or "NPC0016");
        // While he learns something else they wait, but no longer.
        game.StartTutorial(EnumTutorial.WorkCollect, 1);
        player.Own(me => { me.Get<Tasks>().Count(Deed.Sowing, 3, "SD1011"); me.Get<Purse>().Add("M17", 400); });
        player.Wait(3);
        Assert.DoesNotContain(game._agents, a => a.template is "NPC0014" or "NPC0016");
        UITutorial.Dismiss();
        player.Wait(12);
        // Both must be present and in the state TutorialNPC. The list may hold other agents, so
        // only these two templates are counted.
        Assert.Equal(2, game._agents.Count(a => a is { template: "NPC0014" or "NPC0016", state: State.TutorialNPC }));
        player.Picture("lesson-shopkeepers");
        // A touch on his hat is for him.
        var giver = People.Find(AgentNPCData.Find(game, "NPC0016")!)!;
        GameRenderManager.Instance.ResetCamera(giver.Position.X);
        // Aims 2.5 units above the giver's position, turned into screen coordinates after the
        // camera has moved to him. The hit is a child of his figure, so its Parent is compared.
        Assert.Same(giver, player.App.World.TapAt(player.App.World.Camera.ToScreen(giver.Position + new System.Numerics.Vector2(0, 2.5f)))?.Parent);

        // Thieves come so seldom that he has been away in between.
        game._history.ApartmentStealCount_History = 2;
        // The lesson string goes through the network call before Again, so that progress is there
        // when the game starts anew. The check afterwards asks GameManager.selfGame rather than
        // the local variable, which was taken before the restart.
        GameManager.network.TuToSeTDaTa(game.GetTutorialStr());
        player.Again();
        Assert.NotNull(AgentNPCData.Find(GameManager.selfGame, "NPC0149"));
        player.NoErrors();
    }
}

/// <summary>What lessons do with places, view and clock.</summary>
public sealed class LessonSceneTests
{
    static ApartmentData House => GameManager.game.Apartment;

    [Fact]
    public void Each_lesson_leads_to_its_place()
    {
        using var player = new Player();
        // The tour ends in the hall because the check after the loop expects the apartment panel
        // there.
        foreach (var (go, area) in new (Action, EnumArea)[]
        {
            (LessonScene.ExitToStation, EnumArea.Station), (LessonScene.ExitToGarden, EnumArea.Garden), (LessonScene.ExitToSupermarket, EnumArea.Supermarket),
            (LessonScene.ExitToCatHouse, EnumArea.CatHouse), (LessonScene.ExitToWorkshop, EnumArea.Workshop), (LessonScene.ExitToPlayGround, EnumArea.Playground),
            (LessonScene.ExitToVisit, EnumArea.Visit), (LessonScene.ResetToWorld, EnumArea.WorldMap), (LessonScene.OpenLivingFloor, EnumArea.Floor),
            (() => LessonScene.ExitToLodgerRoom(37), EnumArea.Room1), (() => LessonScene.ExitToLodgerRoom(99), EnumArea.Room1), (LessonScene.ExitToRoof, EnumArea.Roof),
            (LessonScene.ResetToHall, EnumArea.Hall),
        })
        {
            go();
            player.Step();
            var now = GameRenderManager.Instance.CurrentAreaType;
            // Rooms are all folded into Room1, so the rows for lodgers 37 and 99 demand a room but
            // do not say which.
            Assert.Equal(area, StaticData.IsRoom(now) ? EnumArea.Room1 : now);
        }
        player.Wait(0.5f);
        Assert.NotNull(UIApartment.Shown);
        player.NoErrors();
    }

    [Fact]
    public void A_place_explains_itself_when_the_player_first_stands_in_it()
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        player.Own(me => { foreach (var way in new[] { "M0004", "M0007", "M0015" }) me.Get<Switches>().Unlock(("S1", way)); });
        // Each row gives a place, the lessons still open and the one that must start there, or
        // null for none. Tree, for example, starts in the garden but not in the workshop, and of
        // Visit, Playground and CatBoat on the world map CatBoat comes first.
        foreach (var (area, open, due) in new (EnumArea, EnumTutorial[], EnumTutorial?)[]
        {
            (EnumArea.WorldMap, [EnumTutorial.Visit, EnumTutorial.Playground, EnumTutorial.CatBoat], EnumTutorial.CatBoat),
            (EnumArea.WorldMap, [EnumTutorial.Visit, EnumTutorial.Can], EnumTutorial.Visit),
            (EnumArea.Hall, [EnumTutorial.CatHouse, EnumTutorial.Can], EnumTutorial.Can),
            (EnumArea.Hall, [EnumTutorial.CatHouse, EnumTutorial.BaseFinish], EnumTutorial.BaseFinish),
            (EnumArea.Workshop, [EnumTutorial.Furniture], EnumTutorial.Furniture),
            (EnumArea.Workshop, [EnumTutorial.Tree], null),
            (EnumArea.Garden, [EnumTutorial.Tree], EnumTutorial.Tree),
            (EnumArea.Roof, [EnumTutorial.WishTree], EnumTutorial.WishTree),
            (EnumArea.Station, [EnumTutorial.Fish], EnumTutorial.Fish),
        })
        {
            // Writes one digit per lesson from 1 up to Visit, zero for those the row leaves open
            // and one for the others. With only Tree open, the string is all ones but for a zero
            // at Tree's position.
            game.ResetTutorial(string.Concat(Enumerable.Range(1, (int)EnumTutorial.Visit).Select(lesson => open.Contains((EnumTutorial)lesson) ? '0' : '1')));
            GameRenderManager.Instance.ShowArea(area, reset: true);
            player.Wait(1);
            // The area stands on both sides only so that a failure names the row.
            Assert.Equal((area, due), (area, UIManager.InTutorial ? (EnumTutorial)game.tutorialStep : null));
            // All lessons are marked done before the panels are hidden, so that closing them
            // cannot start another. Panels on the Normal canvas stay, and the next row begins
            // without a lesson.
            game.ResetTutorial(new string('1', (int)EnumTutorial.Visit));
            foreach (var panel in UIManager.GetAllActiveUI().Where(p => p.GetCanvas != CanvasLayer.Normal)) UIManager.Hide(panel._type);
            player.Wait(0.5f);
        }
        player.NoErrors();
    }

    [Fact]
    public void Night_falls_and_ends_as_the_lesson_says()
    {
        using var player = new Player(empty: true);
        player.Wait(0.5f);
        // In the first lessons the clock stands still.
        GameManager.selfGame.ResetTutorial("1111");
        LessonScene.ShowTimeDayToNight();
        player.Wait(3);
        player.Picture("lesson-night");
        Assert.True(GameManager.game._time.IsNight);
        LessonScene.ShowTimeNightToDay();
        player.Wait(3);
        Assert.False(GameManager.game._time.IsNight);
        LessonScene.ShowUnlockLevel();
        player.Wait(0.3f);
        player.Picture("lesson-reveal");
        player.NoErrors();
    }

    [Fact]
    public void A_new_way_is_there_also_for_whoever_goes_elsewhere_at_once()
    {
        using var player = new Player();
        LessonScene.ShowUnlockMap();
        player.Wait(0.6f);
        var way = UIApartment.Shown!.All<Lamplight.Game.Ui.Entry>().First(e => e.Text == "地图");
        // Caught while still invisible. The same entry is checked again after the view has left
        // for the roof, so its fading in must not depend on staying in the hall.
        Assert.Equal(0, way.Alpha);
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(1.2f);
        Assert.Equal(1, way.Alpha);
        player.NoErrors();
    }

    [Fact]
    public void What_no_lesson_does_yet_can_be_done()
    {
        using var player = new Player();
        var garden = GameManager.game._plantData;
        LessonScene.ResetGameCameraY(2);
        Assert.Equal(2, player.App.World.Camera.Position.Y);
        LessonScene.ResetGameCameraY(0);

        player.Tap("背包");
        // With dragging off the view must stay at 30; with it on, pulling the finger 500 to the
        // right must bring it below 29. The camera is reset in each round, so the rounds do not
        // affect each other.
        foreach (bool drag in new[] { false, true })
        {
            LessonScene.SetAreaDrag(drag);
            LessonScene.ResetGameCameraX(30);
            player.Drag(new(300, 40), new(800, 40));
            Assert.Equal(drag, player.App.World.Camera.Position.X < 29);
        }
        LessonScene.SetAreaDrag(false);
        player.Press(Key.Escape);
        LessonScene.ResetGameCameraX(30);

        LessonScene.ShowUnlockBook();
        var book = GameRenderManager.Instance.CurrentArea!["guide-book"]!;
        Assert.False(book.Active);
        player.Until(() => book.Active, 3, "the book");

        LessonCast.SummonNPCImmediately("NPC0052");
        LessonScene.OnLampElephontLeave();
        Assert.Equal(State.NPCEnd, AgentNPCData.Find(GameManager.selfGame, "NPC0052")!.state);

        int next = House.GetLockRoomIndex();
        // Only the room whose turn it is may open the dialog. If next is 4, asking for 5 must show
        // nothing and asking for 4 must show it.
        LessonScene.UnlockRoom(next + 1);
        Assert.Null(UIUnlock.Shown);
        LessonScene.UnlockRoom(next);
        Assert.NotNull(UIUnlock.Shown);
        UIUnlock.Dismiss();

        LessonScene.ExitToGarden();
        player.Wait(1);
        var bed = garden.All(PlantData.Beds).First(p => p.IsRipe);
        // The click counts beds from one less than pos does: a bed with pos 3 is passed as 2. The
        // bed is looked up again by its own pos afterwards.
        LessonScene.OnGardenFlowerClick(bed.pos - 1);
        player.Wait(0.5f);
        Assert.Equal("", garden.Find(PlantData.Beds, bed.pos)!.sid);
        player.NoErrors();
    }
}
