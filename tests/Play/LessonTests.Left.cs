using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

// Who leaves a lesson, for good or for a while.
partial class LessonTests
{
    [Fact]
    public void While_the_way_out_is_not_to_be_seen_nobody_touches_it()
    {
        using var player = new Player(empty: true, lessons: true);
        player.Wait(1);
        player.TapAt(Middle(Panel!.All<Button>().Single(b => b.Text == "跳过这课")));
        Assert.Null(UIMessageBox.Shown);
    }

    [Fact]
    public void After_a_restart_the_lesson_of_the_fair_goes_on_behind_the_game_that_was_thought_out()
    {
        using var player = new Player();
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Playground - 1));
        GameManager.network.TuToSeTDaTa(GameManager.selfGame.GetTutorialStr());
        Begin(EnumTutorial.Playground, EnumArea.WorldMap);
        FollowUntil(player, () => Step.Id >= 4);
        player.Wait(1);
        player.Again();
        Assert.Equal(((int)EnumTutorial.Playground, 4), Step);
        Assert.Equal(EnumArea.Playground, GameRenderManager.Instance.CurrentAreaType);
        player.Picture("lesson-fair-again");
        player.NoErrors();
    }

    [Fact]
    public void After_a_restart_the_barrier_that_was_dug_away_is_gone()
    {
        using var player = new Player();
        static AreaLock Barrier() => GameRenderManager.Instance.CurrentArea!.All<AreaLock>(inactive: true).Single();
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S1", Opens.Orchard)));
        Knows(EnumTutorial.Tree);
        Begin(EnumTutorial.Tree);
        Assert.True(Barrier().Active);
        player.Until(() => !Barrier().Active, 6, "a free way");
        player.Again();
        Assert.Equal(((int)EnumTutorial.Tree, 1, false), (Step.Chapter, Step.Id, Barrier().Active));
        // In another house he sees it again.
        GameManager.Instance.EndGame();
        player.Wait(0.5f);
        player.Tap("重新开始");
        player.Tap("重新开始");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the new house");
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S1", Opens.Orchard)));
        Knows(EnumTutorial.Tree);
        Begin(EnumTutorial.Tree);
        Assert.True(Barrier().Active);
    }

    [Fact]
    public void Who_comes_back_goes_on_with_his_lesson_before_he_reads_the_news()
    {
        using var player = new Player();
        Knows(EnumTutorial.CatHouse);
        Begin(EnumTutorial.CatHouse);
        player.App.Settings.Set("update_text_id", "");
        player.Again();
        Assert.Equal((true, null), (UIManager.InTutorial, UIUpdateText.Shown));
        player.Tap("跳过这课");
        player.Tap("跳过");
        player.Wait(0.5f);
        Assert.NotNull(UIUpdateText.Shown);
    }

    [Theory]
    [InlineData(EnumTutorial.Rest, "跳过引导")]
    [InlineData(EnumTutorial.CatHouse, "跳过这课")]
    public void Who_has_got_his_room_in_a_lesson_moves_in_when_it_is_left(EnumTutorial lesson, string pass)
    {
        using var player = new Player();
        Knows(lesson);
        Begin(lesson);
        var guest = House.LodgerIn("L005")!;
        guest._checked = true;
        player.Wait(0.5f);
        player.Tap(pass);
        player.Tap("跳过");
        Assert.Equal(AgentData.State.Normal, guest.state);
        // The menu has made room for the lesson.
        player.Wait(0.5f);
        player.See("装修");
    }

    [Fact]
    public void Who_leaves_the_lesson_of_the_kitchen_leaves_nobody_at_the_counter_and_no_panel_open()
    {
        using var player = At(2);
        Open(player, "G999002");
        player.Wait(0.6f);
        FollowUntil(player, () => Step.Id >= 9);
        Assert.Equal((true, true), (AgentNPCData.Find(GameManager.selfGame, "NPC0006") != null, UIFoodSell.Shown != null));
        player.Wait(0.5f);
        player.Tap("跳过引导");
        player.Tap("跳过");
        player.Wait(0.5f);
        Assert.Equal((false, false), (AgentNPCData.Find(GameManager.selfGame, "NPC0006") != null, UIFoodSell.Shown != null));
    }

    [Fact]
    public void The_way_out_of_a_lesson_hides_nobody_who_fights()
    {
        using var player = At(1);
        player.Resize(1600, 900);
        Open(player, "G999001");
        player.Until(() => Panel != null, 5, "the lesson");
        FollowUntil(player, () => UIExploreBattle.Shown != null);
        player.Wait(1);
        player.Picture("lesson-fight");
        var wayOut = Panel!.All<Button>().Single(b => b.Text.StartsWith("跳过")).ScreenRect;
        Assert.DoesNotContain(UIExploreBattle.Shown!.All<Avatar>(), face => face.ScreenRect.IntersectsWith(wayOut));
    }

    [Theory, InlineData(5), InlineData(8)]
    public void Who_left_after_sowing_or_feeding_one_of_two_beds_is_shown_the_other(int step)
    {
        using var player = At(2);
        var lost = Lost(player);
        Knows(EnumTutorial.Plant);
        Open(player, "G999003");
        player.Wait(0.6f);
        FollowUntil(player, () => Step == ((int)EnumTutorial.Plant, step));
        player.Wait(1);
        Carry(player, Middle(Panel!.First<LessonSpot>()!), player.Middle("ground-0"));
        player.Again();
        Play(player);
        Assert.Empty(lost);
        Assert.True(GameManager.selfGame.IsTutorialDone(EnumTutorial.Plant));
    }

    [Theory]
    [InlineData(EnumTutorial.Cloth, 5, 5), InlineData(EnumTutorial.Cloth, 7, 6)]
    [InlineData(EnumTutorial.Food, 6, 5), InlineData(EnumTutorial.Gift, 7, 6), InlineData(EnumTutorial.Gift, 9, 8)]
    public void Who_left_after_making_buying_or_giving_something_does_not_do_it_again(EnumTutorial lesson, int leaves, int goesOn)
    {
        using var player = new Player();
        Knows(lesson);
        player.Own(me =>
        {
            me.Get<Lamplight.Server.Bag>().Add("MT104", 20);
            me.Get<Lamplight.Server.Bag>().Take("LA101441", me.Get<Lamplight.Server.Bag>()["LA101441"]);
        });
        Begin(lesson);
        FollowUntil(player, () => Step.Id >= leaves);
        player.Again();
        Assert.Equal(((int)lesson, goesOn), Step);
    }

    [Fact]
    public void Who_has_no_cloth_left_gets_some_for_the_lesson_at_its_bench()
    {
        using var player = new Player();
        var lost = Lost(player);
        player.Own(me => { foreach (var thing in new[] { "MT104", "LA101441" }) me.Get<Lamplight.Server.Bag>().Take(thing, GameManager.selfGame._bag.GetPropAmount(thing)); });
        Knows(EnumTutorial.Cloth);
        player.Wait(1);
        Begin(EnumTutorial.Cloth);
        player.Wait(0.5f);
        Assert.Contains(((int)EnumTutorial.Cloth, 6), Play(player));
        Assert.Empty(lost);
    }

    [Theory, InlineData(EnumTutorial.Furniture), InlineData(EnumTutorial.Cloth)]
    public void Who_has_nothing_left_to_make_a_present_from_is_not_thanked_for_it(EnumTutorial lesson)
    {
        using var player = new Player();
        var lost = Lost(player);
        Knows(lesson);
        // What the lesson brings is there by now, and is used up.
        player.Wait(1);
        player.Own(me => { foreach (var thing in new[] { "MT101", "MT103", "MT104", "RF200105", "LA101441" }) me.Get<Lamplight.Server.Bag>().Take(thing, GameManager.selfGame._bag.GetPropAmount(thing)); });
        Begin(lesson);
        player.Wait(0.5f);
        Assert.DoesNotContain(Play(player), step => ConfigManager.Instance.GetCfgTutorial(step.Chapter, step.Id)!.roleID == "L037");
        Assert.Empty(lost);
        player.NoErrors();
    }

    [Fact]
    public void The_clothes_bench_does_not_stay_open_behind_the_lesson_of_who_has_slippers_already()
    {
        using var player = new Player();
        Knows(EnumTutorial.Cloth);
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("LA101441", 1));
        GameRenderManager.Instance.ShowArea(EnumArea.Workshop);
        player.Wait(1);
        player.Tap("clothes");
        FollowUntil(player, () => Step.Id >= 6);
        Assert.Null(UIManager.GetActiveUI(UIType.ComposeCloth));
    }

    [Theory, InlineData(4, true), InlineData(9, false)]
    public void Whose_line_breaks_as_he_cooks_or_sells_his_only_snack_hears_how_the_lesson_ends(int step, bool sells)
    {
        using var player = new Player();
        var lost = Lost(player);
        Knows(EnumTutorial.Food);
        player.Own(me => { foreach (var dish in GameManager.selfGame._bag.GetTypeProps(PropType.LodgerSnack)) me.Get<Lamplight.Server.Bag>().Take(dish.itemType, dish.itemNum); });
        Begin(EnumTutorial.Food);
        FollowUntil(player, () => Step.Id == step);
        player.Wait(1);
        player.CutLine(() => Follow(player, Panel!));
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(1);
        var steps = Play(player);
        Assert.Equal((sells, true), (steps.Contains(((int)EnumTutorial.Food, 9)), steps.Contains(((int)EnumTutorial.Food, 12))));
        Assert.Empty(lost);
    }

    [Theory]
    [InlineData(EnumTutorial.Gift, "L004", true), InlineData(EnumTutorial.Gift, "L004", false)]
    [InlineData(EnumTutorial.Mission, "L037", false), InlineData(EnumTutorial.Furniture, "L037", false), InlineData(EnumTutorial.Cloth, "L037", false), InlineData(EnumTutorial.WishTree, "L037", false)]
    [InlineData(EnumTutorial.Food, "L004", false), InlineData(EnumTutorial.BaseFinish, "L037", false)]
    public void A_lesson_does_without_a_lodger_who_is_out_or_has_moved_out(EnumTutorial lesson, string who, bool comesBack)
    {
        using var player = new Player();
        var lost = Lost(player);
        if (!comesBack) GameManager.network.LeaseLeaveFromRoom(who);
        player.Until(() => comesBack || House.LodgerGet(who) == null, 60, "an empty room");
        if (comesBack) House.LodgerGet(who)!.SetState(AgentData.State.Activity, true);
        Knows(lesson == EnumTutorial.WishTree ? [lesson, EnumTutorial.WishRoom, EnumTutorial.Wish] : [lesson]);
        player.Own(me => { foreach (var thing in new[] { "MT101", "MT102", "MT103", "MT104" }) me.Get<Lamplight.Server.Bag>().Add(thing, 20); });
        Begin(lesson);
        player.Wait(0.5f);
        var rows = Play(player).Select(step => ConfigManager.Instance.GetCfgTutorial(step.Chapter, step.Id)!);
        Assert.DoesNotContain(rows, row => row.roleID == who);
        Assert.Empty(lost);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_enough_of_a_lesson_at_a_neighbours_finds_the_way_home()
    {
        using var player = new Player();
        Knows(EnumTutorial.Visit);
        Begin(EnumTutorial.Visit);
        FollowUntil(player, () => Step.Id >= 5);
        player.Wait(0.5f);
        player.Tap("跳过这课");
        player.Tap("跳过");
        player.Wait(1);
        player.Tap("回家");
        player.Until(() => GameManager.SelfSave, 5, "home");
        player.NoErrors();
    }
}
