using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;
using State = Lamplight.Game.AgentData.State;

namespace Lamplight.Tests.Game;

/// <summary>States, step by step.</summary>
public sealed class AgentStateTests : IDisposable
{
    readonly Player player = new();
    readonly AgentLodgerData lodger = House.GetAllLiveInLodgers().First();

    static ApartmentData House => GameManager.game.Apartment;
    static CfgAction Something(string group = "", int seconds = 5) => new() { id = "test", group = group, scenePos = group == "" ? ["A11"] : [], animation = "jichu/kanshu", duration = [seconds] };

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    void Do(CfgAction action)
    {
        lodger.lodgerAction = action;
        lodger.SetState(State.Normal);
    }

    void Arrive()
    {
        for (int i = 0; !lodger.Arriving; i++)
        {
            Assert.True(i < 1000, "he never comes");
            lodger.ProceedAction(1);
        }
    }

    /// <summary>Steps until he begins something else.</summary>
    int Rest()
    {
        var now = lodger._stateMachine.Current;
        int steps = 0;
        for (; lodger._stateMachine.Current == now && steps < 1000; steps++) lodger.ProceedAction(1);
        return steps;
    }

    [Fact]
    public void Time_counts_from_the_arrival()
    {
        Do(Something());
        Arrive();
        // The step in which he came was the first of fifteen.
        Assert.Equal(14, Rest());
        lodger.SetState(State.LoveQuestions);
        Assert.Equal(1000, Rest());
    }

    [Fact]
    public void Who_is_stopped_waits_until_he_may_go_on()
    {
        (lodger._areaCurrent, lodger._positionCurrent) = (EnumArea.Hall, (10, 60));
        Do(Something("Group27"));
        lodger._stateMachine.MovePause();
        var at = lodger.Here;
        for (int i = 0; i < 100; i++) lodger.ProceedAction(1);
        Do(Something("Group24"));
        lodger.ProceedAction(1);
        Assert.Equal(at, lodger.Here);
        // Nobody holds him any longer.
        player.Wait(2);
        Assert.NotEqual(at, lodger.Here);

        lodger._stateMachine.MovePause();
        lodger.SetState(State.CheckOut);
        lodger.ProceedAction(1);
        Assert.False(lodger._stateMachine.movePause);
        Arrive();
        lodger._stateMachine.MovePause();
        Assert.False(lodger._stateMachine.movePause);
    }

    [Fact]
    public void Places_and_things_are_free_again_when_he_leaves_them()
    {
        foreach (var other in House._lodgers.Values.Where(l => l != lodger)) other.SetState(State.Out, finalState: true);
        Do(Something("Group24"));
        var point = lodger._actionPoint!;
        Assert.True(point.IsUsing);
        var piano = House.GetFacilities(EnumArea.Hall).First(f => f.config?.action == 1012);
        Do(new() { id = "test", targetPos = [2, 1012], duration = [5] });
        Assert.Equal((false, true, lodger.template), (point.IsUsing, piano._isUsing, piano._usingAgent));
        House.RemoveFacility(piano);
        Assert.False(piano._isUsing);
        Assert.NotSame(piano, lodger._actionFacility);
    }

    [Fact]
    public void Doors_hear_of_everybody_who_comes_and_goes()
    {
        var told = new List<string>();
        EventController.Register<AreaChange>(EnumEvent.OnAgentAreaWillChange, c => { if (c.Agent == lodger) told.Add("opens " + c.To); });
        EventController.Register<AreaChange>(EnumEvent.OnAgentAreaChange, c => { if (c.Agent == lodger) told.Add(c.From + " " + c.To); });
        (lodger._areaCurrent, lodger._positionCurrent, lodger.RoomCurrent) = (EnumArea.Hall, (10, 100), 0);
        Do(Something("Group17"));
        Arrive();
        Assert.Equal(["opens Garden", "Hall Garden"], told);
    }

    [Fact]
    public void He_goes_to_his_bed_when_he_is_ill_and_leaves_it_when_he_is_well()
    {
        lodger.ResetStatusState(new() { ["BF301"] = new() { id = "BF301", e = GameManager.game._serverTimestamp + 600_000 }, ["BF102"] = new() { id = "BF102" } });
        Assert.Equal(State.SickBed, lodger.state);
        Arrive();
        Assert.Equal((1, lodger.Room!.id, AgentData.HintType.SickBed), (lodger.Furniture!.action, lodger.RoomCurrent, lodger.IsHint));
        Assert.Equal(["BF102", "BF301"], lodger.StatusState);
        lodger.ResetStatusState(null);
        Assert.Equal((State.Normal, AgentData.HintType.None), (lodger.state, lodger.IsHint));
    }

    [Fact]
    public void Errands_end_one_at_a_time_and_give_back_their_place()
    {
        var (schedule, spot) = (lodger.Schedule, new ApartmentSchedulePos(7, EnumArea.Hall, (10, 70), new Lamplight.Engine.Node()));
        schedule._state.AddRange([new(AgentLodgerScheduleData.Kind.Quest, 1), new(AgentLodgerScheduleData.Kind.Buying, 1), new(AgentLodgerScheduleData.Kind.Eating, -1)]);
        var left = Enumerable.Range(0, 4).Select(_ => { schedule.Continue(1); return schedule._state.Count; });
        Assert.Equal([2, 1, 1, 1], left);

        House._scheduleMap.Add(spot);
        Assert.Same(spot, House.GetScheduleMapPosition(lodger, 7));
        spot.Attach(lodger);
        Assert.Null(House.GetScheduleMapPosition(lodger, 7));
        lodger.SetState(State.Normal);
        Assert.Equal((true, lodger.templateID), (spot.IsFree, spot.Lodger));
    }

    [Fact]
    public void Somebody_new_waits_in_the_hall_and_one_who_leaves_is_gone()
    {
        var guest = House.LodgerIn("L047")!;
        player.WaitHours(60 / 3600f);
        Assert.Equal((EnumArea.Hall, true, AgentData.HintType.CheckIn), (guest._areaCurrent, guest.Arriving, guest.IsHint));
        guest.SetState(State.Leave);
        player.WaitHours(120 / 3600f);
        Assert.Null(House.LodgerGet("L047"));
        Assert.DoesNotContain(guest, GameManager.game._agents);
    }

    [Theory]
    [InlineData(State.CheckIn, true)]
    [InlineData(State.Visit, true)]
    [InlineData(State.RoofApp, true)]
    [InlineData(State.Coffee, false)]
    [InlineData(State.RoomTest, false)]
    public void An_errand_leads_somewhere_and_mostly_ends(State errand, bool ends)
    {
        var host = House.GetAllLiveInLodgers().ElementAt(1);
        lodger.visitParam = host.templateID;
        lodger.SetState(errand);
        Arrive();
        var there = errand switch { State.RoofApp => (EnumArea.Roof, 0), State.Coffee => (EnumArea.Coffee, 0), State.Visit => (host.Room!.Area, host.Room.id), _ => (lodger.Room!.Area, lodger.Room.id) };
        Assert.Equal(there, (lodger._areaCurrent, lodger.RoomCurrent));
        for (int i = 0; i < 1900 && lodger.state == errand; i++) lodger.ProceedAction(1);
        Assert.Equal(ends, lodger.state == State.Normal);
    }

    [Fact]
    public void Nobody_chats_alone_on_the_roof_when_the_other_one_is_called_away()
    {
        var other = House.GetAllLiveInLodgers().ElementAt(1);
        lodger.SetRoofAppointment(other.templateID);
        other.SetRoofAppointment(lodger.templateID);
        Arrive();
        lodger.ProceedAction(1);
        Assert.Equal(State.RoofApp, lodger.state);
        other.SetState(State.Treat);
        lodger.ProceedAction(1);
        Assert.Equal(State.Normal, lodger.state);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Some_meet_talk_and_part(int type)
    {
        var row = ConfigManager.Instance._cfgActionsMulti.First(a => a.type == type && a.extro_num == 1 && a.facility == "");
        var guest = House.GetAllLiveInLodgers().ElementAt(1);
        var together = new ApartmentMultiAction(House, row, lodger, [guest]);
        var places = new HashSet<(EnumArea, int)>();
        bool close = false, busy = false;
        var pastime = ConfigManager.Instance.GetCfgAction(lodger.LodgerConfig.base_act)!.animation;
        var heard = new HashSet<string>();
        EventController.Register<AgentData.CustomBubble>(EnumEvent.OnActionMultiTalkDoor, words => heard.Add("from " + words.Agent.template));
        EventController.Register<AgentData.CustomBubble>(EnumEvent.OnActionMultiTalkDoorIn, words => heard.Add("before " + words.Agent.template));
        for (int i = 0; together.Continue(1); i++)
        {
            Assert.True(i < 600, "they never part");
            for (int step = 0; step < 3; step++) { lodger.ProceedAction(1); guest.ProceedAction(1); }
            foreach (var one in new[] { lodger, guest }) one.Proceed(new TimeData(0, 0, 0, 0, 0, 1));
            places.Add((guest._areaCurrent, guest.RoomCurrent));
            busy |= heard.Count == 0 && lodger.Arriving && lodger.RoomCurrent == lodger.Room!.id && lodger.lodgerActionAnim == pastime;
            close |= guest.Arriving && lodger.Arriving && guest._areaCurrent == lodger._areaCurrent && Math.Abs(guest._positionCurrent.Column - lodger._positionCurrent.Column) < 5;
        }
        Assert.True(close);
        // Who expects somebody does not stand about.
        Assert.Equal(type == 1, busy);
        if (type == 1) Assert.Contains((lodger.Room!.Area, lodger.Room.id), places);
        Assert.Equal(type == 1 ? ["before " + guest.template, "from " + lodger.template] : [], heard.Order());
        Assert.Equal((State.Normal, State.Normal), (lodger.state, guest.state));
    }

    [Fact]
    public void Whoever_is_called_away_does_not_go_on_talking_to_himself()
    {
        var row = ConfigManager.Instance._cfgActionsMulti.First(a => a.type == 1);
        var guest = House.GetAllLiveInLodgers().ElementAt(1);
        var together = new ApartmentMultiAction(House, row, lodger, [guest]);
        int heard = 0;
        foreach (var side in new[] { EnumEvent.OnActionMultiTalkDoor, EnumEvent.OnActionMultiTalkDoorIn }) EventController.Register<AgentData.CustomBubble>(side, _ => heard++);
        void Second()
        {
            for (int step = 0; step < 3; step++) { lodger.ProceedAction(1); guest.ProceedAction(1); }
            foreach (var one in new[] { lodger, guest }) one.Proceed(new TimeData(0, 0, 0, 0, 0, 1));
            together.Continue(1);
        }
        for (int i = 0; heard == 0; i++) { Assert.True(i < 300, "nobody says a word"); Second(); }
        foreach (var one in new[] { lodger, guest }) one.SetState(State.Out);
        for (int i = 0; i < 20; i++) Second();
        Assert.Equal(1, heard);
    }

    [Fact]
    public void On_his_way_to_bed_he_has_time_for_a_talk_between_two_moments_for_himself()
    {
        lodger.SetState(State.Sleep);
        var talks = new List<bool>();
        for (int i = 0; i < 3; i++) { talks.Add(lodger.HasTime); lodger._stateMachine.FinishState(); }
        Assert.Equal([false, true, false], talks);
    }

    [Fact]
    public void A_clerk_takes_a_post_over_and_gives_it_back()
    {
        var posts = GameManager.game._work;
        var worker = posts.GetWorkData(WorkType.lease)!;
        var clerk = House._clerks.GetAt(0).Value;
        player.Wait(2);
        Assert.Equal((WorkType.lease, State.Work, State.Rest), (worker._work, worker.state, clerk.state));
        posts.Assign(new() { [WorkType.lease] = clerk.gID });
        player.WaitHours(90 / 3600f);
        Assert.Equal((WorkType.None, true, WorkType.lease, EnumArea.Hall), (worker._work, worker.IsInDorm, clerk._work, clerk._areaCurrent));
        posts.Assign([]);
        Assert.Equal((WorkType.lease, WorkType.None), (worker._work, clerk._work));
    }

    /// <summary>A touch on the builder is for furnishing.</summary>
    [Theory]
    [InlineData(WorkType.clean, AgentData.HintType.ClerkTired)]
    [InlineData(WorkType.build, AgentData.HintType.None)]
    public void A_sign_over_somebody_says_what_a_touch_on_him_does(WorkType post, AgentData.HintType sign)
    {
        var clerk = House._clerks.GetAt(0).Value;
        GameManager.game._work.Assign(new() { [post] = clerk.gID });
        clerk.SetClerkSp(1);
        Assert.Equal(sign, clerk.IsHint);
    }

    [Fact]
    public void The_organiser_asks_round_before_an_outing()
    {
        player.Own(me => me.Get<Lamplight.Server.Purse>().Add("M1", 9000));
        if (GameManager.game._work.GetWorkLevel(WorkType.scheme) == 0) GameManager.network.Request("WORK_UPGRADE", new WORK_UPGRADE_Data { work = "scheme" });
        player.Wait(2);
        var organiser = GameManager.game._work.GetWorkData(WorkType.scheme)!;
        Assert.Equal(State.Work, organiser.state);
        House.ActivityStatus = SchemeStatus.PREPARE;
        var places = new HashSet<Square>();
        for (int i = 0; i < 90; i++) { player.Wait(1); places.Add(organiser._positionTo); }
        Assert.Equal((State.WorkAround, EnumArea.Hall, true), (organiser.state, organiser._areaTo, places.Count > 2));
        organiser.SetClerkSatus(ClerkStatusEnum.LOAF);
        Assert.Contains("活动", organiser.Thought);
        House.ActivityStatus = SchemeStatus.NONE;
        Assert.Contains("被发现了", organiser.Thought);
        organiser.SetClerkSatus(ClerkStatusEnum.IDLE);
        player.Wait(2);
        Assert.Equal(State.Work, organiser.state);
    }

    [Fact]
    public void What_lodgers_enjoy_earns_bananas_and_the_collector_brings_them()
    {
        var posts = GameManager.game._work;
        for (int i = 0; posts._collect == 0; i++)
        {
            Assert.True(i < 20, "nothing collected in twenty minutes");
            player.WaitHours(1 / 60f);
        }
        int bananas = posts._collect, money = GameManager.game.Money;
        GameManager.network.WorkCollectClear();
        player.Step();
        Assert.Equal((0, true), (posts._collect, GameManager.game.Money >= money + bananas));
    }

    [Fact]
    public void An_empty_or_larger_basket_sends_the_collector_on_his_way_again()
    {
        var posts = GameManager.game._work;
        var collector = posts.GetWorkData(WorkType.collect)!;
        void Fill() => player.Own(me => me.Get<Lamplight.Server.Posts>().Gather(int.MaxValue));
        Fill();
        player.WaitHours(100 / 3600f);
        Assert.Equal((true, AgentData.HintType.MonkeyFull), (collector._actionPoint != null, collector.IsHint));
        GameManager.network.WorkCollectClear();
        player.Step();
        Assert.Null(collector._actionPoint);
        Fill();
        player.WaitHours(100 / 3600f);
        Assert.NotNull(collector._actionPoint);
        posts.WorkChange("collect", posts.GetWorkLevel(WorkType.collect) + 1);
        player.WaitHours(10 / 3600f);
        Assert.Null(collector._actionPoint);
    }

    [Fact]
    public void Each_ability_counts_in_whole_points()
    {
        var clerk = House._clerks.GetAt(0).Value;
        var ratios = ConfigManager.Instance._cfgConstant.ceAttrRatio;
        foreach (var attr in ratios.Keys) clerk.SetAbility(attr, 3);
        Assert.Equal(ratios.Values.Sum(r => (int)(r * 3)), clerk.Power);
        (clerk._sp, clerk._spMax) = (9, 10);
        Assert.Equal(3, clerk._staminaLevel);
        clerk._sp = 2;
        Assert.Equal(2, clerk._staminaLevel);
    }

    [Fact]
    public void A_stranger_looks_at_the_fair_and_goes()
    {
        Assert.Null(House.LodgerNPCAdd(House.GetAllLiveInLodgers().First().template));
        var id = ConfigManager.Instance._cfgLodgers.First(l => House.LodgerGet(l.ID) == null).id;
        var guest = House.LodgerNPCAdd(id)!;
        Assert.Same(guest, House.LodgerNPCAdd(id));
        player.Until(() => guest is { Arriving: true, _areaCurrent: EnumArea.Playground }, 55, "his coming");
        GameRenderManager.Instance.ShowArea(EnumArea.Playground);
        player.Wait(1);
        player.Picture("fair-stranger");
        player.Until(() => guest.state == State.NPCSearchEnd, 65, "the end of his visit");
        player.Until(() => guest.dead, 60, "his way home");
        Assert.Null(House._npcLodger);
    }
}
