using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Purse = Lamplight.Server.Purse;

namespace Lamplight.Tests.Play;

public sealed partial class LessonTests : Lessons
{
    [Fact]
    public void Each_lesson_of_the_tables_is_played_here() =>
        Assert.Empty(ConfigManager.Init(Lamplight.Tests.Engine.Folders.Content)._cfgTutorials.Select(row => row.tutorial).Except(LessonsOf(parts)).Select(lesson => (EnumTutorial)lesson));

    /// <summary>He has opened the place with his last bananas, and has cooked whatever there was.</summary>
    [Theory, InlineData(1, "G999001"), InlineData(2, "G999002"), InlineData(3, "G999009")]
    public void Who_has_nothing_left_is_taught_all_the_same(int part, string place)
    {
        using var player = At(part);
        var lost = Lost(player);
        player.Own(me =>
        {
            me.Get<Purse>().Pay("M1", me.Get<Purse>()["M1"]);
            foreach (var food in new[] { "MT301", "MT302", "MT303", "MT304" }) me.Get<Lamplight.Server.Bag>().Take(food, me.Get<Lamplight.Server.Bag>()[food]);
        });
        Open(player, place);
        player.Wait(0.6f);
        Assert.NotEmpty(Play(player));
        Assert.Empty(lost);
        player.NoErrors();
    }

    /// <summary>The shopkeepers come some time after their places were opened, and the purse may be empty again.</summary>
    [Theory, InlineData(EnumTutorial.SeedStore), InlineData(EnumTutorial.Gift)]
    public void Who_has_nothing_left_still_buys_what_a_shopkeeper_shows_him(EnumTutorial lesson)
    {
        using var player = At(2);
        var lost = Lost(player);
        player.Own(me => me.Get<Purse>().Pay("M1", me.Get<Purse>()["M1"]));
        Begin(lesson);
        Assert.NotEmpty(Play(player));
        Assert.Empty(lost);
        Assert.True(GameManager.selfGame.IsTutorialDone(lesson));
        player.NoErrors();
    }

    [Fact]
    public void The_first_morning_is_learned_by_doing()
    {
        using var player = At(0);
        var lost = Lost(player);
        var steps = Play(player);
        Assert.Empty(lost);
        Assert.Equal(LessonsOf([parts[0]]), steps.Select(s => s.Chapter).Distinct());
        Assert.Equal((5, 9), steps[^1]);
        // They have seen a night pass.
        player.Wait(0.5f);
        Assert.Equal(1, GameManager.game._time.TotalDays);
        Assert.All(House.GetAllLiveInLodgers(), lodger => Assert.Equal(1, lodger.LiveInDays));
        // Whoever had to stand somewhere for them goes about again.
        var (pupil, at) = (House.LodgerGet("L037")!, House.LodgerGet("L037")!._positionCurrent);
        player.Until(() => pupil._positionCurrent != at, 120, "her way");
        Assert.DoesNotContain(House._lodgers.Values, lodger => lodger is { state: AgentData.State.NewCome, _checked: true });
        player.NoErrors();
    }

    [Fact]
    public void Who_is_to_look_round_does_not_end_up_in_the_lift()
    {
        using var player = new Player(empty: true, lessons: true);
        FollowUntil(player, () => Step.Id >= 5);
        player.Wait(0.5f);
        player.Drag(new(300, 1000), new(520, 1000));
        player.Tap("lift");
        player.Wait(1);
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        Assert.Equal(5, Step.Id);
    }

    [Fact]
    public void The_post_and_a_first_wish_bring_their_lessons()
    {
        using var player = new Player();
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Purpose - 1) + "01" + "0");
        GameRenderManager.Instance.CurrentArea!.Refresh();
        Assert.NotNull(AgentNPCData.Find(GameManager.selfGame, "NPC0078"));
        var lodger = GameManager.selfGame.Apartment.GetAllLiveInLodgers().First(l => l is { _areaCurrent: EnumArea.Hall, Arriving: true });
        lodger.purposeData = new();
        GameRenderManager.Instance.ProceedTutorial();
        Assert.Equal((int)EnumTutorial.Purpose, Step.Chapter);
    }

    /// <summary>In the hall he has learned to pull a piece out of the drawer.</summary>
    [Fact]
    public void The_first_wardrobe_can_be_pulled_into_her_room()
    {
        using var player = new Player();
        var lost = Lost(player);
        Knows(EnumTutorial.Furniture);
        Begin(EnumTutorial.Furniture);
        FollowUntil(player, () => Step.Id == 12);
        player.Wait(1);
        player.Drag(Middle(Panel!.First<LessonSpot>()!), new(540, 1100));
        player.Until(() => Step.Id != 12, 2, "the end of the step");
        Play(player);
        Assert.True(LessonChecks.CheckHers("RF200105"));
        Assert.Empty(lost);
        player.NoErrors();
    }

    /// <summary>A house in which only these are still to be learned.</summary>
    static void Knows(params EnumTutorial[] notYet)
    {
        GameManager.selfGame.ResetTutorial(string.Concat(Enumerable.Range(1, (int)EnumTutorial.Visit).Select(i => notYet.Contains((EnumTutorial)i) ? '0' : '1')));
        GameManager.network.TuToSeTDaTa(GameManager.selfGame.GetTutorialStr());
    }

    [Fact]
    public void A_new_place_is_explained_though_the_line_has_broken_on_the_way_there()
    {
        using var player = new Player { IsFar = true };
        Knows(EnumTutorial.WishTree);
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(0.5f);
        player.CutLine();
        player.Until(() => UIManager.InTutorial, 5, "the lesson");
    }

    [Fact]
    public void Whoever_is_in_the_midst_of_a_game_is_taught_afterwards()
    {
        using var player = new Player();
        Knows(EnumTutorial.WishTree);
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Game<SGFlipCardManager>();
        player.Wait(2);
        Assert.False(UIManager.InTutorial);
        GameManager.EndSmallGame();
        player.Until(() => UIManager.InTutorial, 2, "the lesson");
    }

    [Fact]
    public void What_was_opened_during_a_lesson_is_explained_right_after_it()
    {
        using var player = new Player();
        Knows(EnumTutorial.BaseFinish, EnumTutorial.Fish);
        Begin(EnumTutorial.BaseFinish, EnumArea.Station);
        GameManager.selfGame.StartTutorial(EnumTutorial.Fish, 1);
        player.Wait(0.5f);
        player.Tap("跳过这课");
        player.Tap("跳过");
        player.Wait(1);
        player.Press(Key.Escape);
        player.Wait(1);
        Assert.Equal((int)EnumTutorial.Fish, Step.Chapter);
    }

    [Fact]
    public void An_invitation_to_a_game_waits_until_the_lesson_is_over()
    {
        using var player = new Player();
        Knows(EnumTutorial.Story);
        GameManager.storage.AddInvite(new() { gameId = "GAME302", fid = "N0001", fnm = "邻居", ims = GameManager.selfGame._serverTimestamp + 60_000 });
        player.Wait(1.5f);
        player.See("邀你一起");
        Begin(EnumTutorial.Story);
        player.Wait(0.1f);
        player.SeeNot("邀你一起");
        player.Tap("跳过这课");
        player.Tap("跳过");
        player.Wait(1);
        player.See("邀你一起");
        player.NoErrors();
    }

    [Fact]
    public void After_a_lesson_the_player_has_his_peace_for_some_minutes()
    {
        using var player = new Player();
        Knows(EnumTutorial.CatHouse, EnumTutorial.Mission);
        Begin(EnumTutorial.CatHouse, EnumArea.CatHouse);
        player.Wait(0.5f);
        player.Tap("跳过这课");
        player.Tap("跳过");
        Assert.True(GameManager.selfGame.IsTutorialDone(EnumTutorial.CatHouse));
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(60);
        Assert.Null(Panel);
        // Who is not here yet is not pointed at.
        Assert.False(StaticData.DoJump(20, "NPC0099"));
        player.Wait(200);
        GameRenderManager.Instance.ShowArea(EnumArea.Hall, reset: true);
        player.Wait(3);
        Assert.Equal((int)EnumTutorial.Mission, Step.Chapter);
        player.NoErrors();
    }

    [Theory, InlineData(217, EnumTutorial.Can), InlineData(215, EnumTutorial.Explore)]
    public void Whoever_follows_a_task_to_its_thing_is_taught_at_once(int way, EnumTutorial lesson)
    {
        using var player = new Player();
        Knows(lesson);
        player.App.Settings.Set(GameSaveLoad.Own("LessonOver"), int.MaxValue);
        SetOut(player, ConfigManager.Instance._cfgAchives.First(task => ConfigManager.Instance.GetCfgAchiveStat(task.stat)?.jump == way));
        player.Wait(0.5f);
        Assert.Equal((int)lesson, Step.Chapter);
        Assert.NotNull(Panel);
    }

    [Theory]
    [InlineData(false, "自然"), InlineData(false, "套装"), InlineData(false, "AF4006", "完成"), InlineData(true, "AF4006", "完成")]
    public void Who_touches_other_things_in_the_first_drawer_still_learns_to_place_the_piano(bool wide, params string[] touches)
    {
        using var player = At(0);
        if (wide) player.Resize(1600, 900);
        var lost = Lost(player);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Facility, 4));
        player.Wait(1);
        foreach (var what in touches)
        {
            var thing = player.App.Canvas(CanvasLayer.Top).All<Pressable>().Last(p => p.Says == what || p is Cell cell && cell.Id == what);
            player.TapAt(Middle(thing));
            player.Wait(0.3f);
        }
        if (touches.Contains("完成")) player.Until(() => House.HaveFacility("AF4006"), 3, "the piano");
        Play(player);
        Assert.Empty(lost);
        Assert.True(House.HaveFacility("AF4006"));
    }

    [Fact]
    public void Whoever_reads_on_with_the_keys_answers_with_them_too()
    {
        using var player = At(0);
        FollowUntil(player, () => player.Texts().Contains("先弹一首听听"));
        player.Press(Key.Enter);
        player.Wait(0.5f);
        player.Press(Key.Enter);
        player.Until(() => !player.Texts().Contains("先弹一首听听"), 3, "the answer");
    }

    [Fact]
    public void The_keys_place_the_piano_too()
    {
        using var player = At(0);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Facility, 4));
        player.Wait(1);
        player.Press(Key.Enter);
        player.Wait(1);
        player.Press(Key.Enter);
        player.Until(() => House.HaveFacility("AF4006"), 3, "the piano");
    }

    [Fact]
    public void The_keys_carry_a_present_to_where_the_hand_shows()
    {
        using var player = At(2);
        Begin(EnumTutorial.Gift);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Gift, 7));
        player.Wait(1);
        player.Press(Key.Enter);
        player.Until(() => Step.Id > 7, 3, "his thanks");
    }

    [Fact]
    public void The_first_lodger_is_seen_on_her_way_to_the_piano()
    {
        using var player = At(0);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Facility, 7));
        player.Wait(1.5f);
        // Impatience changes nothing.
        player.TapAt(new(540, 1000));
        for (; Step.Id == 7; player.Wait(1)) Assert.True(People.Find(House.LodgerGet("L037")!)!.IsInSight);
    }

    [Fact]
    public void What_the_first_lodger_says_at_a_piano_far_to_the_left_is_not_under_the_way_out()
    {
        const string words = "虽然我记不住乐谱，不过还是能弹出些旋律的…";
        using var player = At(0);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Facility, 6));
        // There the view ends, and she stands beside its middle.
        GameManager.network.BuildFacilityChangePos(EnumArea.Hall, House.GetFacilities(EnumArea.Hall).Single(f => f.id == "AF4006").pos, "41,19,1,4");
        player.Until(() => player.Texts().Contains(words), 15, "the piano");
        player.Wait(1);
        player.Picture("lesson-piano-left");
        Assert.False(GameRenderManager.Instance.CurrentArea!.All<Label>().Single(label => label.Says == words).ScreenRect.IntersectsWith(Panel!.All<Button>().Single(b => b.Text == "跳过引导").ScreenRect));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_is_hurried_to_open_the_first_can(bool withKeys)
    {
        using var player = At(1);
        Begin(EnumTutorial.Can);
        FollowUntil(player, () => Step.Id >= 4);
        player.Wait(30);
        Assert.Equal(4, Step.Id);
        if (withKeys) player.Press(Key.Enter);
        else player.Tap("can");
        player.Until(() => Step.Id > 4, 8, "the clerk");
    }

    [Fact]
    public void One_drag_that_feeds_all_beds_does_not_end_the_garden_lesson()
    {
        using var player = At(2);
        var lost = Lost(player);
        Knows(EnumTutorial.Plant);
        Open(player, "G999003");
        player.Wait(0.6f);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Plant, 8));
        player.Wait(1);
        player.Picture("lesson-feeding");
        Assert.Equal(2, UIGardenShifei.Shown!.All<Cell>().Count(c => c.Id.StartsWith("SG")));
        Carry(player, Middle(Panel!.First<LessonSpot>()!), player.Middle("ground-0"), player.Middle("ground-1"));
        Play(player);
        Assert.Empty(lost);
    }

    [Fact]
    public void Five_quick_strokes_are_enough_for_the_boat()
    {
        using var player = At(3);
        Begin(EnumTutorial.CatBoat, EnumArea.WorldMap);
        FollowUntil(player, () => Step.Id == 3);
        player.Wait(1);
        for (int i = 0; i < 5; i++) player.TapAt(player.Middle("boat"));
        Assert.NotEqual(3, Step.Id);
        player.NoErrors();
    }

    [Fact]
    public void The_lesson_at_the_benches_finds_its_recipe_wherever_the_bench_was_left()
    {
        using var player = At(3);
        var lost = Lost(player);
        Open(player, "G999004");
        Open(player, "G999005");
        player.Own(me => { foreach (var wood in new[] { "MT101", "MT103", "MT104" }) me.Get<Lamplight.Server.Bag>().Add(wood, 20); });
        player.Tap("facilities");
        player.Tap(ConfigManager.Instance._cfgFacilityBase.Find(piece => piece.tag == 3)!.tagName);
        Open(player, "G999006");
        player.Wait(0.6f);
        FollowUntil(player, () => Panel == null || Step.Id > 4);
        Assert.Empty(lost);
        player.NoErrors();
    }

    [Fact]
    public void Who_presses_too_often_on_a_bench_makes_one_thing()
    {
        using var player = new Player();
        Knows(EnumTutorial.Cloth);
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Bag>().Add("MT104", 20);
            me.Get<Lamplight.Server.Bag>().Take("LA101441", me.Get<Lamplight.Server.Bag>()["LA101441"]);
        });
        Begin(EnumTutorial.Cloth);
        FollowUntil(player, () => Step.Id >= 2);
        player.Wait(1);
        player.TapAt(Middle(Panel!.First<LessonSpot>()!));
        player.Wait(1);
        var make = Middle(Panel!.First<LessonSpot>()!);
        int wool = GameManager.selfGame._bag.GetPropAmount("MT104");
        player.Press(Key.Enter);
        for (int i = 0; i < 4; i++)
        {
            player.TapAt(make);
            player.App.Input.KeyDown(Key.Enter);
        }
        player.Wait(2);
        Assert.Equal(wool - 3, GameManager.selfGame._bag.GetPropAmount("MT104"));
    }

    [Fact]
    public void A_lesson_gives_way_to_what_the_player_opens_and_takes_it_for_done_if_that_was_its_step()
    {
        using var player = At(2);
        Begin(EnumTutorial.Gift);
        FollowUntil(player, () => Step.Id >= 3);
        player.Wait(2);
        UICollectionBook.Show();
        player.Wait(1);
        player.Press(Key.Escape);
        player.Wait(1);
        Assert.Null(UICollectionBook.Shown);
        UIStoreGift.Show();
        player.Wait(1);
        Assert.Equal(4, Step.Id);
        player.Press(Key.Escape);
        player.Wait(1);
        Assert.NotNull(UIStoreGift.Shown);
    }

    [Fact]
    public void Who_gets_a_watchman_because_of_a_boar_is_not_told_that_it_has_gone()
    {
        using var player = new Player();
        var lost = Lost(player);
        Knows(EnumTutorial.Patrol);
        player.Own(me => me.Get<Lamplight.Server.Intruders>().Let("BN201"));
        Begin(EnumTutorial.Patrol);
        Assert.Equal([1, 4], Play(player).Select(step => step.Id));
        Assert.True(Assert.Single(House._mischief).IsHere);
        Assert.Empty(lost);
    }

    [Fact]
    public void A_real_boar_that_comes_into_the_lesson_of_the_watchman_neither_ends_it_nor_goes_with_it()
    {
        using var player = new Player();
        var lost = Lost(player);
        Knows(EnumTutorial.Patrol);
        Begin(EnumTutorial.Patrol);
        FollowUntil(player, () => Step.Id == 2);
        player.Wait(1);
        var plays = Assert.Single(House._mischief);
        player.Own(me => me.Get<Lamplight.Server.Intruders>().Let("BN201"));
        player.Wait(0.2f);
        var real = House._mischief.First(boar => boar != plays);
        int bears = real.Total;
        Assert.Equal([2, 3, 4], Play(player).Select(step => step.Id));
        Assert.Empty(lost);
        Assert.Equal((true, bears), (real.IsHere, real.Total));
        player.Until(() => House._mischief.SequenceEqual([real]), 60, "the way out of the other");
        player.NoErrors();
    }

    [Fact]
    public void A_boar_that_is_to_be_touched_does_not_stay_under_the_ways_at_the_edge()
    {
        using var player = new Player();
        Knows(EnumTutorial.Patrol);
        Begin(EnumTutorial.Patrol);
        FollowUntil(player, () => Step.Id == 2);
        player.Wait(1);
        var boar = Panel!.First<LessonSpot>()!;
        GameRenderManager.Instance.ResetCamera(boar.ScreenRect.MidX / 105 + player.App.World.Camera.Position.X - 0.5f);
        player.Wait(0.1f);
        Assert.InRange(boar.ScreenRect.MidX, 140, 940);
    }

    [Fact]
    public void A_lesson_whose_thing_is_gone_for_good_ends()
    {
        using var player = new Player();
        GameManager.selfGame.ResetTutorial(new string('1', 40).Remove((int)EnumTutorial.CatHouse - 1, 1).Insert((int)EnumTutorial.CatHouse - 1, "0"));
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("CI1001", 1));
        player.Wait(0.5f);
        Begin(EnumTutorial.CatHouse, EnumArea.CatHouse);
        for (int moments = 0; Panel is { } panel; moments++)
        {
            Assert.True(moments < 500, Stuck(player));
            if (Step.Id == 9) GameRenderManager.Instance.CurrentArea!["rug"]?.Active = false;
            Follow(player, panel);
        }
        Assert.True(GameManager.selfGame.IsTutorialDone(EnumTutorial.CatHouse));
        player.NoErrors();
    }
}
