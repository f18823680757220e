using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Button = Lamplight.Game.Ui.Button;
using Hand = Lamplight.Game.Ui.Hand;

namespace Lamplight.Tests.Play;

public sealed class JourneyTests
{
    /// <summary>Goes from the maps in the camp to the first place, and on.</summary>
    internal static void Choose(Player player, params string[] buttons)
    {
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        foreach (var button in (string[])["maps", "打嗝谷", "竹哨坡", .. buttons]) player.Tap(button);
    }

    /// <summary>Clerks who could go, the strongest first, as the list has them.</summary>
    internal static List<AgentClerkData> Rested => [.. GameManager.game.Apartment._clerks.Values.Where(c => c.IsFree && c._sp > 0).OrderByDescending(c => c.Power)];

    /// <summary>Sends them to the first place, and is with them at once.</summary>
    internal static void SendOut(Player player, params IEnumerable<AgentClerkData> team)
    {
        Choose(player);
        SendOn(player, team);
    }

    /// <summary>The place lies open.</summary>
    static void SendOn(Player player, IEnumerable<AgentClerkData> team)
    {
        player.Tap("派一辆车");
        foreach (var clerk in team) player.Tap(clerk.Name);
        player.Tap("出发");
        player.Tap("出发");
        // One alone leaves a seat empty.
        if (player.Texts().Contains("发车")) player.Tap("发车");
        player.Press(Key.Escape);
    }

    /// <summary>Reads what the team has met, and unloads its car.</summary>
    static void Unload(Player player)
    {
        player.Tap("奇遇");
        player.Tap("收获");
        while (player.Texts().Contains("卸货回家")) player.Tap("卸货回家");
        player.Wait(1);
    }

    [Fact]
    public void A_team_is_sent_out_watched_and_unloaded()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(1);
        player.Picture("journey-camp");
        player.Tap("maps");
        player.Picture("journey-maps");
        player.Tap("打嗝谷");
        player.Picture("journey-map");
        player.Tap("竹哨坡");
        player.Picture("journey-place");
        player.Tap("派一辆车");
        foreach (var clerk in Rested.Take(2)) player.Tap(clerk.Name);
        player.Wait(0.6f);
        player.Picture("journey-departure");
        player.Tap("出发");
        player.Picture("journey-leaving");
        player.Tap("出发");
        player.Wait(5);
        player.Picture("journey-report-early");
        player.Wait(170);
        player.Picture("journey-report");
        player.Tap("战斗");
        player.Picture("journey-fights");
        player.Tap("迎战");
        player.Picture("journey-versus");
        player.Tap("比一比");
        var compared = player.Texts();
        string life = compared[compared.IndexOf("HP值") - 1];
        player.Tap("知道了");
        player.Tap("迎战");
        var aside = UIExploreBattle.Shown!.All<Written>().Single();
        Assert.False(aside.Done);
        player.TapAt(new(270, 500));
        Assert.True(aside.Done);
        // Escape doesn't reach the page below.
        player.Press(Key.Escape);
        Assert.NotNull(UIExploreReport.Shown);
        player.Picture("journey-fight-aside");
        player.Until(() => UIDialog.Shown != null, 10, "the talk");
        player.Wait(0.5f);
        player.Picture("journey-fight-talk");
        Assert.Equal(["半截", "打嗝石头"], UIDialog.Shown!.All<UIAgentInfo>().OrderBy(who => who.WorldPosition.X).Select(who => who.Who!.Name));
        for (int i = 0; i < 12 && UIDialog.Shown != null; i++) { player.TapAt(new(540, 1500)); player.Wait(0.5f); }
        // It begins with the life that was told.
        player.See($"{life}/{life}");
        player.Wait(1.2f);
        player.Picture("journey-fight");
        player.Until(() => UIDialog.Shown != null || UIExploreBossResult.Shown != null, 60, "the end of the fight");
        for (int i = 0; i < 12 && UIExploreBossResult.Shown == null; i++) { player.TapAt(new(540, 1500)); player.Wait(0.5f); }
        player.Wait(0.6f);
        player.Picture("journey-won");
        player.CutLine(() => player.Tap("知道了"));
        player.Wait(2.5f);
        player.Picture("journey-new-place");
        player.See("新的地方");
        player.Tap("知道了");
        // Otherwise it opens first.
        player.Tap("奇遇");
        player.Tap("收获");
        player.Wait(1);
        player.Picture("journey-home");
        // A little dog may have brought a chest.
        if (player.Texts().Contains("卸货回家")) player.Tap("卸货回家");
        player.Wait(1);
        Assert.Empty(GameManager.selfGame._exploreData._carrierMap);
        player.CloseAll();
        player.Picture("journey-camp-again");
        player.Touch(player.App.World.First<CarFigure>()!.Parent!);
        player.Wait(0.5f);
        player.Picture("journey-garage");
        player.Own(me => me.Get<Purse>().Add("M1", 100000));
        int Built() => GameManager.selfGame._exploreData.GetCarData("Car101") is { } car ? car.terLv + car.spdLv + car.icapLv : 0;
        int before = Built();
        player.Tap("改造");
        // Nobody has read the next price yet.
        player.Tap("改造");
        player.Wait(1);
        Assert.Equal(before + 1, Built());
        player.Picture("journey-garage-better");
        player.NoErrors();
    }

    /// <summary>The only car is away, and the player waits for it where he sends it out.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_has_no_car_left_sees_when_one_is_back_and_unloads_it_there(bool cut)
    {
        using var player = new Player();
        player.Resize(540, 960);
        var team = Rested;
        SendOut(player, team[0]);
        // The raft is no car.
        GameManager.network.RaftStart(team[1].gID);
        player.Press(Key.Escape);
        player.Tap("派一辆车");
        player.Picture("journey-no-car");
        string Go() => UITeamDeparture.Shown!.All<Button>().Last().Text;
        Assert.EndsWith("后有车", Go());
        player.Tap(Go());
        player.See("车都出门了，老三轮最先回来");
        Assert.Null(UIExploreReport.Shown);
        if (cut) player.CutLine();
        player.Until(() => Go() == "去卸货", 200, "the car");
        player.Tap("去卸货");
        player.Wait(1);
        Unload(player);
        player.CloseAll();
        Choose(player, "派一辆车");
        player.Tap("出发");
        // Other news may be read first.
        player.Until(() => player.Texts().Contains("需要派遣毛球上车"), 10, "the reason");
        player.Tap(team[2].Name);
        player.Tap("出发");
        Assert.NotNull(UITeamDepartureConfirm.Shown);
    }

    [Fact]
    public void Whoever_stands_in_the_camp_sees_a_car_leave_and_come_home_with_stories()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M8", 1));
        player.Resize(1600, 900);
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(1);
        int Cars() => player.App.World.All<CarFigure>().Count();
        Assert.Equal(1, Cars());
        // Whoever comes from his bag has the camp in sight beside the page.
        UIExploreMapAreaDetail.Show("M0101");
        SendOn(player, Rested.Take(2));
        Assert.Equal(1, Cars());
        player.Picture("journey-leaves");
        player.Wait(3);
        Assert.Equal(0, Cars());
        player.CloseAll();
        player.Picture("journey-away");
        player.Wait(100);
        player.Picture("journey-away-calls");
        player.Tap("away");
        player.See("见闻");
        foreach (var button in new[] { "地图", "召回", "马上回来" }) player.Tap(button);
        player.Picture("journey-comes");
        player.Wait(3);
        player.CloseAll();
        player.Resize(1080, 1920);
        // A task is about a fight: the way to it ends where it waits.
        TaskWayTests.Follow(player, 216);
        player.Wait(1);
        player.Picture("journey-led");
        Assert.Single(UIExploreReport.Shown!.All<Hand>());
        player.CloseAll();
        player.Tap("chest");
        player.Tap("故事");
        player.Picture("journey-letter");
        player.Tap("从头读");
        player.See("1/8");
        player.Press(Key.Escape);
        player.Tap("迎战");
        player.Tap("迎战");
        player.Until(() => UIDialog.Shown != null, 10, "the talk");
        for (int i = 0; i < 600 && UIExploreBossResult.Shown == null; i++) { if (UIDialog.Shown != null) player.TapAt(new(540, 1500)); player.Wait(0.1f); }
        player.Tap("知道了");
        player.Wait(2.5f);
        player.Tap("知道了");
        player.Tap("地图");
        player.Picture("journey-found");
        player.Tap("故事");
        player.Picture("journey-place-story");
        player.See("打嗝谷 · 竹哨坡");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_goes_to_a_car_that_is_home_finds_the_maps_behind_its_report()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Add("M8", 1));
        SendOut(player, Rested[0]);
        player.Wait(60);
        foreach (var button in new[] { "地图", "召回", "马上回来" }) player.Tap(button);
        player.CloseAll();
        player.Tap("返回");
        player.Until(() => Calls.Now.Any(c => c.Area == EnumArea.Station), 60, "the car");
        player.Tap("地图");
        player.TapAt(Lamplight.Game.Ui.InView.MiddleOf(UIMap.Shown!.All<MapPlace>().Single(place => place.Area == EnumArea.Station).First<Lamplight.Game.Ui.Wish>()!));
        player.Wait(0.6f);
        player.Picture("journey-called");
        player.See("见闻");
        player.Press(Key.Escape);
        player.Wait(0.6f);
        player.See("打嗝谷");
        player.Picture("journey-called-maps");
        player.NoErrors();
    }

    [Fact]
    public void What_was_found_while_the_player_was_away_is_marked()
    {
        using var player = new Player();
        SendOut(player, Rested[0]);
        GameManager.Instance.EndGame();
        player.Wait(200);
        player.Tap("door");
        player.Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        player.Wait(0.5f);
        Assert.True(GameManager.storage.IsExploreEventTrigger("Car101"));
    }

    [Fact]
    public void Whom_a_team_has_met_comes_before_what_it_has_found()
    {
        using var player = new Player();
        CfgReward Met(string lodger) => new() { rewardType = "T11", item = lodger, count = 1 };
        player.Own(me =>
        {
            me.Get<Gifts>().Give([Met("L027"), Met("L006"), Gifts.Thing("MT101", 3)], RewardReason.ADV_END);
            me.Get<Gifts>().Give([Gifts.Thing("MT112", 2)], RewardReason.ADV_GET);
        });
        foreach (var (seen, button) in new[] { ("沙旋钮", "知道了"), ("席拥拥", "知道了"), ("旧木条", "收下"), ("额外挖到的", "收下") })
        {
            player.Wait(0.5f);
            player.See(seen);
            player.Tap(button);
        }
        player.NoErrors();
    }

    [Fact]
    public void A_new_place_is_shown_when_the_finds_have_been_taken()
    {
        using var player = new Player();
        GameManager.selfGame._exploreData._areaUnlock = "M0102";
        UIManager.ShowReward("MT101", 3);
        Assert.True(UIExploreUnlock.Tell());
        player.Wait(0.6f);
        player.SeeNot("新的地方");
        player.Tap("收下");
        player.Wait(0.6f);
        player.See("新的地方");
    }

    [Fact]
    public void A_new_place_is_shown_also_when_the_finds_are_fetched_on_the_way()
    {
        using var player = new Player();
        SendOut(player, Rested[0]);
        player.Until(() => GameManager.selfGame._exploreData.GetCarByID("Car101")?.totalRewards.T2.Count > 0, 200, "the first find");
        GameManager.selfGame._exploreData._areaUnlock = "M0102";
        player.Tap("地图");
        player.Tap("战利品");
        player.Tap("先捎回来");
        player.Tap("收下");
        player.Wait(0.6f);
        player.See("新的地方");
    }

    [Fact]
    public void In_a_wide_window_all_that_belongs_to_a_page_lies_on_it()
    {
        using var player = new Player();
        player.Resize(1280, 720);
        GameRenderManager.Instance.ShowArea(EnumArea.StationCar);
        player.Wait(0.5f);
        foreach (var button in new[] { "wheels", "老三轮", "改造" }) player.Tap(button);
        player.Picture("journey-garage-wide");
        Assert.Equal(View.Seen.Right - View.Width / 2, UIExploreCarUpgrade.Shown!.All<FigureView>().Single().ScreenRect.MidX, 5);
        player.CloseAll();
        SendOut(player, Rested.Take(2));
        player.Until(() => GameManager.selfGame._exploreData.GetCarByID("Car101")!.bosses.Count > 0, 300, "somebody in the way");
        foreach (var button in new[] { "战斗", "迎战", "比一比" }) player.Tap(button);
        player.Picture("journey-compared-wide");
        Assert.Equal(View.Width / 2, UIExploreBattleStart.Shown!.All<Lamplight.Game.Ui.Ribbon>().Single().ScreenRect.MidX, 5);
    }

    /// <summary>The car comes home while the server hears nothing of him.</summary>
    [Fact]
    public void Who_fetches_the_finds_on_the_way_too_late_gives_up_nothing_else()
    {
        using var player = new Player();
        SendOut(player, Rested[0]);
        CarrierInfo? Car() => GameManager.selfGame._exploreData.GetCarByID("Car101");
        player.Until(() => Car()!.mapInfo.Timer < 4, 300, "the end of the way");
        player.Tap("地图");
        player.Tap("战利品");
        player.Until(() => Car()!.mapInfo.Timer < 0.4f, 5, "the camp");
        player.CutLine(() => { player.Tap("先捎回来"); player.Wait(0.5f); });
        player.Until(() => player.Texts().Contains("收下"), 10, "the finds");
        Assert.Single(Car()!.bosses);
        player.NoErrors();
    }

    [Fact]
    public void A_short_fight_leaves_no_way_to_skip_the_beginning_of_the_next()
    {
        using var player = new Player();
        var fight = new ExploreFight([.. GameManager.game.Apartment._clerks.Keys.Take(1)], "M01", "FM0101", [], true, []);
        UIExploreBattle.Show(fight);
        Watch(UIType.ExploreBossResult);
        player.Wait(1.5f);
        UIExploreBattle.Show(fight);
        Watch(UIType.StoryDialog);

        void Watch(UIType until)
        {
            for (int i = 0; i < 300 && UIManager.GetActiveUI(until) == null; i++)
            {
                if (UIDialog.Shown != null) player.TapAt(new(540, 1500));
                else player.SeeNot("跳过");
                player.Wait(0.05f);
            }
            Assert.NotNull(UIManager.GetActiveUI(until));
        }
    }

    [Fact]
    public void A_fight_waits_while_the_player_is_at_a_friends_game()
    {
        using var player = new Player();
        var round = new ADV_FIGHT_Data { t = "FM0101", ih = 200, th = 92, s = [new() { s = [new() { d = 92, r = FightResult.NORMAL }] }] };
        UIExploreBattle.Show(new([.. GameManager.game.Apartment._clerks.Keys.Take(2)], "M0101", "FM0101", [round], true, []));
        player.Game<SGFlightChess>();
        player.Wait(15);
        Assert.Null(UIDialog.Shown);
        SmallGameTests.Leave(player);
        for (int i = 0; i < 400 && !player.Texts().Contains("毛球胜利了"); i++)
        {
            if (UIDialog.Shown != null) player.TapAt(new(540, 1500));
            player.Wait(0.1f);
        }
        player.See("毛球胜利了");
        // Whoever is led away from it hears no more of it.
        UIExploreBattle.Dismiss();
        player.Wait(3);
        Assert.Null(UIDialog.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Who_strikes_while_the_window_is_pulled_narrow_comes_back_to_his_team()
    {
        using var player = new Player();
        player.Resize(1280, 720);
        var round = new ADV_FIGHT_Data { t = "FM0101", ih = 200, th = 92, s = [new() { s = [new() { d = 92, r = FightResult.NORMAL }] }] };
        UIExploreBattle.Show(new([.. GameManager.game.Apartment._clerks.Keys.Take(4)], "M0101", "FM0101", [round, round], true, []));
        var team = UIExploreBattle.Shown!.First<TravelStage>()!.Team;
        for (int i = 0; i < 900 && Gaps().Distinct().Count() == 1; i++)
        {
            if (UIDialog.Shown != null) player.TapAt(new(540, 1500));
            player.Step();
        }
        Assert.NotEqual(1, Gaps().Distinct().Count());
        player.Resize(450, 1000);
        player.Wait(1);
        Assert.Single(Gaps().Distinct());
        player.NoErrors();

        IEnumerable<float> Gaps() => team.Zip(team.Skip(1), (one, next) => MathF.Round(next.Position.X - one.Position.X));
    }

    [Fact]
    public void Escape_closes_the_page_that_the_player_sees_also_when_it_was_open_behind()
    {
        using var player = new Player();
        SendOut(player, Rested[0]);
        player.Tap("地图");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.Equal((true, false), (UIExploreReport.Shown != null, UIExploreMapAreaDetail.Shown != null));
    }

    [Theory, InlineData(30, "毛球被打嗝石头打败了"), InlineData(20, "回合用尽，打嗝石头跑路了")]
    public void A_lost_fight_says_whether_the_team_was_beaten_or_time_was_up(int hit, string said)
    {
        using var player = new Player();
        var last = new ADV_FIGHT_Data { i = "FM0101", ih = 92, th = 30, s = [new() { s = [new() { d = hit, r = FightResult.NORMAL }] }] };
        UIExploreBattle.Show(new([.. GameManager.game.Apartment._clerks.Keys.Take(2)], "M0101", "FM0101", [last], false, []));
        for (int i = 0; i < 400 && !player.Texts().Contains(said); i++)
        {
            if (UIDialog.Shown != null) player.TapAt(new(540, 1500));
            player.Wait(0.1f);
        }
        player.See(said);
        player.Picture($"journey-lost-{hit}");
    }

    [Fact]
    public void A_new_car_drives_on_as_soon_as_nothing_hides_it()
    {
        using var player = new Player();
        UIExploreCarGet.Show("Car103");
        UIManager.ShowReward("MT101", 3);
        player.Wait(12);
        Assert.NotNull(UIExploreCarGet.Shown);
        player.Tap("收下");
        player.Until(() => UIExploreCarGet.Shown == null, 8, "the camp");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_looked_at_one_car_finds_the_others_again()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.StationCar);
        player.Wait(0.5f);
        player.Tap("wheels");
        foreach (var (car, panel) in new[] { ("老三轮", UIType.ExploreCarUpgrade), ("送奶车", UIType.ExploreStore) })
        {
            player.Tap(car);
            Assert.NotNull(UIManager.GetActiveUI(panel));
            // Among all that is for sale the car is pointed at.
            if (panel == UIType.ExploreStore) Assert.Single(UIExploreStore.Shown!.All<Hand>());
            player.Press(Key.Escape);
            player.See(car);
        }
        // When he has bought one, it stands beside the first.
        player.Tap("老三轮");
        player.Own(me => me.Get<Gifts>().Give([new CfgReward { rewardType = CfgReward.Car, item = "Car102" }], RewardReason.NULL));
        // Who taps everything twice sees it, too.
        var next = player.Middle("carRight");
        for (int i = 0; i < 2; i++) player.TapAt(next);
        Assert.Contains(UIExploreCarUpgrade.Shown!.All<Element>(), part => part.Says == "送奶车");
    }

    [Fact]
    public void Who_has_every_car_is_not_told_to_wait_for_more()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Purse>().Add(Purse.Experience, 1_000_000);
            me.Get<Gifts>().Give([.. new[] { "Car102", "Car103", "Car104" }.Select(car => new CfgReward { rewardType = CfgReward.Car, item = car })], RewardReason.NULL);
        });
        player.Wait(1);
        player.CloseAll();
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("leader");
        player.Tap("车");
        player.See("香蕉特快");
    }

    [Fact]
    public void Who_does_not_watch_his_team_drive_off_or_fly_home_is_with_it_at_once()
    {
        using var player = new Player();
        SendOut(player, Rested.Take(2));
        Assert.NotNull(UIExploreReport.Shown);
        player.Tap("地图");
        player.Tap("召回");
        player.Tap("10 马上回来");
        player.Press(Key.Escape);
        Assert.NotNull(UIExploreReport.Shown);
        Assert.NotNull(UIExploreMapAreaDetail.Shown);
        Unload(player);
        player.CloseAll();
        Choose(player, "派一辆车");
        player.Wait(3);
        Assert.NotNull(UITeamDeparture.Shown);
        player.NoErrors();
    }

    [Fact]
    public void A_team_is_called_home_by_road_or_at_once()
    {
        using var player = new Player();
        player.Own(me => me.Get<Purse>().Pay("M8", me.Get<Purse>()["M8"]));
        SendOut(player, Rested[0]);
        player.Wait(5);
        player.Press(Key.Escape);
        player.Tap("看见闻");
        player.Tap("队员");
        // Somebody who is fed while the list lies open does not keep his old numbers there.
        var card = UIExploreReportDetail.Shown!.First<ClerkCard>()!;
        var before = string.Concat(card.All<Label>().Select(l => l.Text));
        player.Own(me => me.Get<Bag>().Add("YL003", 1));
        player.Tap(card.Clerk!.Name);
        player.Tap("more");
        player.Tap("升级");
        player.Press(Key.Escape);
        Assert.NotEqual(before, string.Concat(card.All<Label>().Select(l => l.Text)));
        player.CloseAll();
        Choose(player);
        player.Tap("召回");
        player.Picture("journey-recall");
        player.Tap("原路返回");
        Assert.Equal(ADV_OUT_Data.Recalled, GameManager.selfGame._exploreData.GetCarByID("Car101")!.status);
        player.Tap("马上回来");
        player.Picture("journey-recall-diamonds");
        player.Tap("10 马上回来");
        player.Picture("journey-recall-flight");
        player.Wait(4);
        player.Picture("journey-recalled");
        Assert.True(GameManager.selfGame._exploreData.GetCarByID("Car101")!.IsOver);
        player.See("收获");
        player.NoErrors();
    }

    [Fact]
    public void Every_team_of_a_place_can_be_reached()
    {
        using var player = new Player();
        string[] cars = ["Car101", "Car102", "Car103", "Car104"];
        player.Own(me =>
        {
            me.Get<Gifts>().Give([.. cars.Where(car => !GameManager.selfGame._exploreData.IsCarUnlocked(car)).Select(car => new CfgReward { rewardType = "T16", item = car })], RewardReason.NULL);
        });
        player.Wait(1);
        var clerks = Rested;
        foreach (var (i, car) in cars.Index()) GameManager.network.AdvCarOut("M0101", car, [clerks[i].gID], []);
        player.Wait(1);
        Choose(player);
        // The last one lies out of sight.
        var first = player.Middle(clerks[0].Name + "小队");
        player.Drag(first + new System.Numerics.Vector2(600, 0), first);
        player.Wait(0.5f);
        player.Tap(clerks[3].Name + "小队");
        player.Picture("journey-four");
        player.Tap("召回");
        player.Tap("原路返回");
        Assert.Equal([ADV_OUT_Data.Out, ADV_OUT_Data.Out, ADV_OUT_Data.Out, ADV_OUT_Data.Recalled], cars.Select(car => GameManager.selfGame._exploreData.GetCarByID(car)!.status));
        player.NoErrors();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_drifts_away_on_the_raft_and_three_meet_who_roams_about(bool fought)
    {
        using var player = new Player();
        player.Wait(1.5f);
        player.Own(me => me.Get<Roamers>().Come("EYG001"));
        var free = Rested;
        GameRenderManager.Instance.ShowArea(EnumArea.Station);
        player.Wait(0.5f);
        player.Tap("maps");
        player.Tap("木筏");
        player.Tap(free[3].Name);
        player.Picture("journey-raft");
        player.Tap("出发");
        player.Wait(3);
        player.See("还没有动静");
        player.Press(Key.Escape);
        player.Tap("小队");
        player.Picture("journey-teams");
        player.See($"{free[3].Name}小队");
        player.Tap("team");
        player.See("还没有动静");
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        player.See("在外面的小队");
        player.Press(Key.Escape);
        player.Tap("打嗝谷");
        player.Picture("journey-map-roamer");
        player.Tap("穿雨衣的蘑菇");
        foreach (var clerk in free.Take(3)) player.Tap(clerk.Name);
        player.Picture("journey-roamer");
        player.CutLine();
        player.Wait(6);
        if (fought) player.LoseAnswer(() => player.Tap("去会会他")); else player.CutLine(() => player.Tap("去会会他"));
        player.Until(() => UIExploreBattle.Shown != null, 10, "the fight");
        player.Picture("journey-roamer-fight");
        player.See($"{free[0].Name}小队");
        player.Until(() => UIExploreBossResult.Shown != null, 90, "the end of the fight");
        player.Wait(1);
        player.Picture("journey-roamer-beaten");
        player.See("打赢了");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_taps_a_clerk_twice_has_chosen_him_for_the_team()
    {
        using var player = new Player();
        UITeamDeparture.Show(ConfigManager.Instance._cfgExploreAreas[0].id);
        player.Tap("毛球");
        var card = UITeamDeparture.Shown!.First<ClerkCard>()!;
        var at = Lamplight.Game.Ui.InView.MiddleOf(card);
        player.TapAt(at);
        player.TapAt(at);
        Assert.True(card.Selected);
        player.Wait(0.5f);
        player.TapAt(at);
        Assert.False(card.Selected);
        player.NoErrors();
    }
}
