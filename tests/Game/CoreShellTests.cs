using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class CoreShellTests
{
    sealed class Walker(Action step) : AgentData(GameManager.game) { public override void ProceedAction(int ticks) => step(); }

    static void Leave(Player player) { foreach (var what in new[] { "设置", "回到门口", "回去" }) player.Tap(what); }

    [Fact]
    public void The_house_keeps_time_through_an_hour_of_uneven_frames()
    {
        using var player = new Player();
        int steps = 0;
        _ = new Walker(() => steps++);
        GameManager.game.FinishTutorial(EnumTutorial.Rest);
        player.Wait(0.1f);
        int first = GameManager.game._time.TotalSeconds;
        double began = player.App.Clock.Real, worst = 0;
        for (int frame = 0; ; frame++)
        {
            player.Step(frame % 500 == 0 ? 0.45f : 0.06f + frame % 5 * 0.01f);
            double passed = player.App.Clock.Real - began;
            if (passed > 3600) break;
            worst = Math.Max(worst, Math.Abs(passed - (GameManager.game._time.TotalSeconds - first)));
        }
        Assert.InRange(worst, 0, 2);
        Assert.InRange(steps, 3 * 3590, 3 * 3601);
    }

    [Fact]
    public void However_few_pictures_a_second_a_computer_draws_people_walk_at_their_pace_and_nobody_hurries()
    {
        using var player = new Player();
        int steps = 0;
        _ = new Walker(() => steps++);
        player.Wait(1);
        foreach (int pictures in new[] { 60, 12, 9, 5, 3 })
        {
            steps = 0;
            for (int i = 0, before = 0; i < 20 * pictures; i++, before = steps)
            {
                player.Step(1f / pictures);
                Assert.InRange(steps - before, 0, 1);
            }
            Assert.InRange(steps, 59, 61);
        }
        foreach (float hitch in new[] { 0.5f, 3, 180 })
        {
            steps = 0;
            player.Step(hitch);
            player.Wait(1);
            Assert.InRange(steps, 3, 4);
        }
    }

    [Fact]
    public void When_the_computer_has_slept_no_hour_counts_twice()
    {
        using var player = new Player();
        player.Wait(1);
        // He wakes it in the night.
        player.Step(3.75f * 60 * 60);
        player.Wait(1);
        player.SeeNot("天亮了");
        player.Wait(2);
        int told = TimeData.FromMs(GameManager.game._serverGameTimestamp).TotalSeconds;
        Assert.InRange(GameManager.game._time.TotalSeconds, told - 2, told + 2);
    }

    [Fact]
    public void Who_fails_is_logged_once_and_stops_nobody()
    {
        using var player = new Player();
        int steps = 0;
        var agents = GameManager.game._agents;
        Walker once = null!;
        int before = agents.Count;
        _ = new Walker(() => steps++);
        _ = new Walker(() => throw new InvalidOperationException("on purpose"));
        once = new Walker(() => agents.Remove(once));
        _ = new Walker(() => steps++);
        player.Wait(10.1f);
        Assert.InRange(steps, 60, 62);
        Assert.Equal(before + 3, agents.Count);
        Assert.Equal(["InvalidOperationException: on purpose"], player.Errors);
    }

    [Fact]
    public void Nothing_happens_in_the_house_while_nobody_looks()
    {
        using var player = new Player();
        int steps = 0;
        _ = new Walker(() => steps++);
        GameManager.game.FinishTutorial(EnumTutorial.Rest);
        player.Wait(0.5f);
        steps = 0;
        int before = GameManager.game._time.TotalSeconds;
        player.App.SetFocus(false);
        player.Wait(10.3f);
        Assert.Equal(0, steps);
        player.App.SetFocus(true);
        player.Wait(0.2f);
        Assert.InRange(GameManager.game._time.TotalSeconds - before, 10, 11);
        Assert.Equal(0, steps);
        player.Wait(2);
        Assert.InRange(steps, 3, 6);
    }

    [Fact]
    public void Who_minimises_the_window_is_told_what_gets_ready_meanwhile()
    {
        using var player = new Player();
        GameManager.network.PlantAddSeed(GameManager.game._plantData.Find("ST1", 1)!, "SD1003");
        player.Wait(0.5f);
        double ripe = GameManager.game._plantData.NextRipe;
        Assert.True(ripe > 0);
        player.App.SetFocus(false);
        var told = player.App.Reminders.Single(r => r.Text == "花园里有东西熟了");
        Assert.Equal(ripe, (told.At - player.App.Clock.UtcNow).TotalSeconds, 1d);
        player.App.SetFocus(true);
        Assert.Empty(player.App.Reminders);
        player.Tap("设置");
        player.Picture("settings");
        var remind = UISetting.Shown!.All<Lamplight.Game.Ui.Toggle>().Last().ScreenRect;
        player.TapAt(new(remind.MidX, remind.MidY));
        player.App.SetFocus(false);
        Assert.Empty(player.App.Reminders);
        player.NoErrors();
    }

    [Fact]
    public void During_a_visit_the_friends_house_lives_and_nothing_is_kept()
    {
        using var player = new Player();
        int home = 0, there = 0;
        _ = new Walker(() => home++);
        int late = GameManager.game._time.TotalSeconds;
        GameManager.Instance._visitGame = new GameData { _nickName = "邻居" };
        Assert.Equal(late, GameManager.game._time.TotalSeconds);
        _ = new Walker(() => there++);
        GameManager.Instance.LoadVisit();
        home = 0;
        player.Wait(2.1f);
        GameManager.storage.AddSeenRecipe("PR1");
        player.Wait(0.1f);
        Assert.Equal(("邻居", 0, 6), (GameManager.game._nickName, home, there));
        Assert.InRange(GameManager.game._time.TotalSeconds - late, 2, 3);
        Assert.Equal(GameManager.selfGame._serverTimestamp, GameManager.game._serverTimestamp, 3000d);
        Assert.True(GameSaveLoad.Load().RecipeNew("PR1"));

        GameManager.Instance.EndVisit(EnumArea.Visit);
        player.Wait(1.1f);
        Assert.Equal((3, 6), (home, there));
        Assert.False(GameSaveLoad.Load().RecipeNew("PR1"));
    }

    [Fact]
    public void A_second_account_finds_nothing_of_the_first()
    {
        using var player = new Player();
        var first = GameSaveLoad.UUID;
        int told = 0;
        EventController.Register(EnumEvent.OnMoneyChange, () => told++);
        player.App.Clock.Call(player.App, () => told++, 5);
        GameManager.selfGame._purse["M901"] = 7;
        GameManager.selfGame._nickName = "前一位";
        GameManager.storage.AddSeenRecipe("PR1");
        GameManager.network.Request("INFO_GET_SELF_DETAIL", done: () => told++);
        told = 0;

        GameManager.Instance.EndGame();
        Credentials.Set("account", new string('7', 32));
        player.Wait(0.1f);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the second house");
        player.Wait(6);
        Assert.NotEqual(first, GameSaveLoad.UUID);
        Assert.Equal((0, 0, true), (told, GameManager.game.GetCurrency("M901"), GameManager.storage.RecipeNew("PR1")));
        Assert.NotEqual("前一位", GameManager.game._nickName);
        player.NoErrors();
    }

    [Fact]
    public void With_a_house_that_begins_anew_all_is_new_again()
    {
        using var player = new Player();
        GameManager.storage.AddSeenRecipe("PR1");
        Leave(player);
        foreach (var _ in new[] { "way", "answer" }) player.Tap("重新开始");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the new house");
        Assert.True(GameManager.storage.RecipeNew("PR1"));
        Assert.True(GameSaveLoad.Load().RecipeNew("PR1"));
    }

    [Fact]
    public void Who_is_sent_back_to_the_door_while_he_sows_or_furnishes_finds_one_main_panel()
    {
        using var player = new Player();
        player.Tap("装修");
        player.Again();
        player.CloseAll();
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(0.5f);
        player.Touch(GameRenderManager.Instance.CurrentArea!.All<GardenGround>().First(bed => bed.IsFree).Parent!);
        Assert.NotNull(UIGarden.Shown);
        player.Again();
        Assert.Single(player.App.Canvas(CanvasLayer.Normal).All<UIApartment>(inactive: true));
        player.NoErrors();
    }

    [Fact]
    public void Who_comes_back_reads_the_news_and_is_welcomed_then()
    {
        using var player = new Player();
        player.App.Settings.Set("update_text_id", "");
        Leave(player);
        player.WaitHours(0.3f);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        player.Wait(1);
        Assert.Null(UIOfflineReward.Shown);
        player.Tap("进去看看");
        player.Wait(1);
        Assert.NotNull(UIOfflineReward.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_goes_on_from_the_news_is_welcomed_when_he_looks_round_again()
    {
        using var player = new Player();
        Leave(player);
        player.WaitHours(0.3f);
        player.App.Settings.Set(GameSaveLoad.Own("popup_minute"), 0);
        player.Tap("door");
        player.Until(() => UILoginPopup.Shown != null, 5, "the news");
        StaticData.DoJump(114);
        player.Wait(2);
        Assert.Equal((null, null), (UILoginPopup.Shown, UIOfflineReward.Shown));
        player.Press(Key.Escape);
        player.Wait(2);
        Assert.NotNull(UIOfflineReward.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_comes_back_hears_what_the_house_has_earned_without_him()
    {
        using var player = new Player();
        Leave(player);
        player.WaitHours(0.3f);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        player.Wait(1);
        player.See("欢迎回来");
        Assert.True(GameManager.game.Apartment._roomRent > 0);
        player.Picture("offline-reward");
        player.Tap("去看看");
        Assert.Equal(EnumArea.Floor, GameRenderManager.Instance.CurrentAreaType);
        Assert.Equal(0, GameManager.game._offlineBanana);
        player.NoErrors();
    }

    [Fact]
    public void A_lost_connection_is_found_again_and_the_house_goes_on()
    {
        using var player = new Player();
        GameManager.storage.AddSeenRecipe("PR1");
        int again = 0;
        EventController.Register(EnumEvent.OnNetworkReconnectDone, () => again++);
        player.CutLine();
        player.Wait(3);
        Assert.Equal(1, again);
        Assert.True(GameManager.network.LoginDone);
        Assert.False(GameManager.storage.RecipeNew("PR1"));
        player.NoErrors();
    }

    [Fact]
    public void A_broken_table_stops_the_start_and_is_named()
    {
        var errors = new List<string>();
        using var app = new App(new AppOptions(Folders.Fresh(), Folders.Fresh()));
        app.Logged += e => errors.Add(e.Message);
        GameManager.Start(new GameOptions(Dial: _ => throw new InvalidOperationException("must not be called")));
        for (int i = 0; i < 10; i++) app.Step(0.1f);
        Assert.Contains(errors, e => e.StartsWith("Fail to load client/"));
        Assert.Contains("配置表解析异常，请更新游戏版本。", app.Canvas(CanvasLayer.Message).All<Element>().Select(e => e.Says));
        using var picture = app.Picture(1080, 1920);
        Artifact.Save("message-box", picture);
    }
}
