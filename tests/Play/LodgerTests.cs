using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class LodgerTests
{
    static ApartmentData House => GameManager.game.Apartment;

    [Fact]
    public void Who_is_seen_at_his_habit_is_known_for_it_whatever_has_brought_him_there()
    {
        using var player = new Player(empty: true);
        var pianist = House.LodgerGet("L037")!;
        Assert.False(GameManager.game._switchData.IsTargetSwitchUnlocked("TD03701"));
        pianist.ReleaseTutorial();
        (pianist.lodgerAction, pianist.lodgerActionAnim) = (new() { id = "test" }, "jichu/tanqin");
        pianist._actionFacility = new ApartmentDataFacilityData("AF4006", "9,60", EnumArea.Hall, 1);
        pianist.Seen();
        player.Wait(0.3f);
        Assert.True(GameManager.game._switchData.IsTargetSwitchUnlocked("TD03701"));
    }

    [Fact]
    public void Who_is_in_company_says_that_he_has_no_time()
    {
        using var player = new Player();
        var busy = House.GetAllLiveInLodgers().First(l => l.state == AgentData.State.Normal);
        busy.SetState(AgentData.State.Multi);
        Assert.True(busy.Locate());
        player.Wait(1);
        player.Touch(busy);
        player.Wait(2);
        player.See("我现在有些事情要忙，等下再说吧");
        player.Picture("lodger-busy");
        player.TapAt(new(540, 700));
        player.Wait(0.5f);
        Assert.Null(UIDialog.Shown);
        player.NoErrors();
    }

    [Fact]
    public void The_sign_over_somebody_tells_what_ails_him_now()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        Assert.True(cook.Locate());
        foreach (var ailment in new[] { "BF201", "BF101" })
        {
            cook.ResetStatusState(new() { [ailment] = new() { id = ailment } });
            player.Until(() => People.Find(cook)?.First<Wish>()?.Icon == "icons/" + ailment, 5, ailment);
        }
    }

    [Fact]
    public void What_somebody_says_before_a_stutter_can_be_read_to_the_end_after_it()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        Assert.True(cook.Locate());
        player.Wait(1);
        cook.AddCustomBubble("汤在炉子上。", 1, 3);
        cook.AddCustomBubble("盖子先别揭。", 4, 3);
        player.Step(3);
        player.Until(() => player.Texts().Contains("汤在炉子上。"), 2, "the first line");
        player.Wait(2);
        player.See("汤在炉子上。");
        player.Until(() => player.Texts().Contains("盖子先别揭。"), 2, "the second line");
    }

    [Fact]
    public void Who_feels_better_does_not_complain_any_more()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        var complaints = ConfigManager.Instance.GetCfgStateBuff("BF101")!.talkMap.SelectMany(ConfigManager.Instance.GetBubbleText).ToHashSet();
        bool Complains() => player.Texts().Exists(complaints.Contains);
        Assert.True(cook.Locate());
        cook.ResetStatusState(new() { ["BF101"] = new() { id = "BF101" } });
        player.Until(Complains, 60, "a complaint");
        cook.ResetStatusState(null);
        player.Until(() => !Complains(), 6, "the end of it");
        for (int i = 0; i < 30; i++)
        {
            player.Wait(1);
            Assert.False(Complains());
        }
    }

    [Fact]
    public void Somebody_asks_for_a_room_and_becomes_a_lodger()
    {
        using var player = new Player();
        int lodgers = House.GetAllLiveInLodgers().Count();
        // It takes some minutes until the clerk has found somebody.
        player.Step(420);
        player.Wait(1);
        player.Tap("lease-npc");
        player.Wait(1);
        player.Picture("lease");
        var row = House.GetCandidates()[0];
        player.Tap("邀请" + row.Name);
        player.SeeNot("随身带着");
        Assert.Equal(AgentData.State.NewCome, House.LodgerGet(row.ID)!.state);

        // A task for lodgers leads to him, though nobody else asks for a room.
        Assert.Empty(House.GetCandidates());
        StaticData.DoJump(201);
        player.Wait(1);
        player.Picture("lease-waiting");
        player.Tap("办理入住");
        player.Wait(1);
        player.See($"搬进 {House.GetLodgerRoom(row.ID)!.Number} 室");
        player.Picture("new-lodger");
        player.Tap("收下见面礼");
        player.Picture("new-lodger-thanks");
        player.Wait(1.5f);
        var (gift, purse) = (row.checkInGiveCurMap.Keys.Single(), UINewLodger.Shown!.First<Lamplight.Game.Ui.Purse>()!);
        Assert.Equal((gift, GameManager.game.GetCurrency(gift)), (purse.Currency, purse.Amount));
        player.See(House.GetUnitRent(House.GetLodgerRoom(row.ID)!).ToString());
        player.Tap("欢迎回家");
        Assert.Equal(lodgers + 1, House.GetAllLiveInLodgers().Count());

        // The next one can have the room of somebody who is still on his way out.
        Assert.Equal(ApartmentData.Vacancy.ToBuild, House.GetVacancy());
        SendAway(player, "L001");
        Assert.Equal(ApartmentData.Vacancy.Free, House.GetVacancy());
        player.NoErrors();
    }

    /// <summary>The player asks him to move out.</summary>
    static void SendAway(Player player, string lodger)
    {
        GameRenderManager.Instance.ShowRoom(House.GetLodgerRoom(lodger)!);
        player.Wait(0.5f);
        for (int i = 0; i < 2; i++) player.Tap("退租");
        player.Wait(0.5f);
    }

    [Fact]
    public void Whoever_comes_back_brings_no_second_present()
    {
        using var player = new Player();
        for (int time = 1; time <= 2; time++)
        {
            SendAway(player, "L002");
            player.Until(() => House.LodgerGet("L002") == null, 120, "his way out");
            // After some minutes he asks again.
            player.Until(() => { player.Step(10); return House.GetCandidates().Exists(l => l.id == "L002"); }, 60, "his return");
            GameRenderManager.Instance.ShowArea(EnumArea.Hall);
            player.Wait(0.5f);
            player.Tap("lease-npc");
            player.Tap("邀请" + ConfigManager.Instance.GetCfgLodger("L002")!.Name);
            player.Tap("lease-npc");
            player.Tap("办理入住");
            player.Wait(0.5f);
            player.CutLine();
            player.Until(() => GameManager.network.LoginDone, 5, "the server");
            player.Wait(0.5f);
            player.Tap(time == 1 ? "收下见面礼" : "欢迎回家");
            player.CloseAll();
        }
        player.NoErrors();
    }

    [Fact]
    public void Somebody_given_as_a_present_introduces_himself()
    {
        using var player = new Player();
        player.Own(me => me.Get<Gifts>().Give("RD60007", RewardReason.SIGN_TOTAL));
        player.Wait(1);
        player.See("有人想来住");
        player.Picture("lease-met");
        player.Tap("知道了");
        player.Tap("收下");
        player.See("搬来以后，就能穿上这件时装");
        Assert.Contains("L047", House._lodgerSpecialInfo);
        player.NoErrors();
    }

    [Fact]
    public void Who_has_packed_is_asked_to_stay_or_let_go()
    {
        using var player = new Player();
        var lodger = House.LodgerGet("L001")!;
        void GivesNotice()
        {
            GameManager.network.CustomMessageHandle("""{"event":"LEASE_LEAVING_ADD_LODGER","data":{"lodgerId":"L001"}}""");
            player.Until(() => lodger.Arriving, 60, "his waiting");
            player.Wait(0.5f);
        }
        GivesNotice();
        player.Picture("lodger-leaves");
        void Answer(string words, string meanwhile = "")
        {
            player.Touch(lodger);
            for (int i = 0; !player.Texts().Contains(words); i++) { Assert.True(i < 20); player.Wait(0.5f); player.TapAt(new(270, 800)); }
            if (meanwhile != "") GameManager.network.CustomMessageHandle(meanwhile);
            player.Tap(words);
        }
        Answer("先别走，看看我带了什么");
        player.See("拖到钟守正身上");
        player.Press(Key.Escape);
        // Something has made him think better of it.
        Answer("一路平安", """{"event":"LEASE_LEAVINGS","data":{"leavings":[]}}""");
        player.Wait(1);
        Assert.True(lodger._checked);
        GivesNotice();
        Answer("一路平安");
        player.Wait(1);
        player.Picture("lodger-goes");
        Assert.Equal(AgentData.State.Leave, lodger.state);
        player.Touch(lodger);
        player.Wait(0.3f);
        player.See("我走啦");
        player.NoErrors();
    }

    [Fact]
    public void Who_goes_on_a_trip_is_seen_off_and_welcomed()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Lodgers>().Find("L004")!.ts = (int)AgentData.TravelStateEnum.WAIT_START;
            me.Send("LODGER_TRAVEL_STATE", new LODGER_TRAVEL_STATE_Data { lodgerId = "L004", ts = (int)AgentData.TravelStateEnum.WAIT_START });
        });
        var cook = House.LodgerGet("L004")!;
        Touch();
        player.See("那我出门走走");
        player.Picture("trip-begins");
        player.Until(() => cook._areaCurrent == EnumArea.Outside, 60, "his departure");
        player.WaitHours(0.2f);
        Assert.Equal(AgentData.TravelStateEnum.BACK, cook.TravelState);

        cook._positionCurrent = (10, 95);
        cook.SetState(AgentData.State.Travel);
        cook.Locate();
        player.Wait(0.5f);
        player.Touch(cook);
        player.Wait(2);
        player.See("我刚到家");
        player.TapAt(new(540, 700));
        Touch();
        player.See("收下");
        Assert.Equal(AgentData.State.Normal, cook.state);
        player.NoErrors();

        void Touch()
        {
            player.Until(() => cook is { Arriving: true, _areaCurrent: EnumArea.Hall }, 120, "his waiting");
            cook.Locate();
            player.Wait(1);
            player.TapAt(App.Current.World.Camera.ToScreen(People.Find(cook)!.TopViewPosition + new Vector2(0, 0.3f)));
            player.Wait(0.6f);
        }
    }

    [Fact]
    public void The_list_leads_to_everybody_and_a_touch_to_what_can_be_done()
    {
        using var player = new Player();
        player.Tap("住客");
        player.See("住客档案");
        player.Tap("all");
        player.Picture("lodgers");
        var cook = House.LodgerGet("L004")!;
        // Whoever is full does not feel ill.
        cook.ResetStatusState(new() { ["BF103"] = new() { id = "BF103" } });
        var card = player.App.Canvas(CanvasLayer.Top).All<LodgerCard>().First(card => card.Lodger == cook);
        var before = card.First<FigureView>()!.Player;
        House.Dress(cook.template, new() { ["5"] = "LS00401" });
        player.Wait(1.1f);
        Assert.NotSame(before, card.First<FigureView>()!.Player);
        var locate = card.First<Round>()!.ScreenRect;
        player.TapAt(new(locate.MidX, locate.MidY));
        player.Wait(0.5f);
        player.SeeNot("住客名单");
        player.Touch(cook);
        player.Wait(0.4f);
        player.Picture("lodger-menu");
        foreach (var word in new[] { "衣服", "送礼", "档案" }) player.See(word);
        player.Tap("聊天");
        player.SeeNot("档案");
        player.Picture("lodger-topics");
        player.Tap(GameManager.game._lodgerMissionOption!.opts[0].option);
        player.Wait(1);
        player.Picture("lodger-talks");
        player.Answer("改天吧");

        // The next time he has nothing special to say, but likes to talk.
        cook.Locate();
        player.Wait(0.5f);
        player.Touch(cook);
        player.Wait(0.4f);
        player.Tap("聊天");
        player.Wait(1);
        player.Picture("lodger-chats");
        Assert.NotNull(UIDialog.Shown);
        player.Answer("改天吧");
        Assert.False(cook._stateMachine.movePause);
        player.NoErrors();
    }

    [Fact]
    public void The_menu_round_a_lodger_follows_how_he_is()
    {
        using var player = new Player();
        var cook = House.LodgerGet("L004")!;
        void Feels(string states) => GameManager.network.CustomMessageHandle("""{"event":"LODGER_STATE_ALL","data":{"lodgerId":"L004","states":""" + states + "}}");
        cook.Locate();
        player.Wait(0.5f);
        player.Touch(cook);
        player.See("衣服");
        Feels("""{"BF301":{"id":"BF301","val":3,"maxVal":5}}""");
        player.SeeNot("衣服");
        player.Tap("送礼");
        player.See("3/5");
        Feels("{}");
        player.Press(Key.Escape);
        player.Wait(0.5f);
        Assert.False(cook._stateMachine.movePause);
        player.NoErrors();
    }

    [Fact]
    public void The_menu_round_a_lodger_goes_when_the_player_turns_to_something_else()
    {
        using var player = new Player();
        player.Wait(1);
        var lodger = House.GetAllLiveInLodgers().First(l => l is { _areaCurrent: EnumArea.Hall, IsFreeHint: true, IsHint: AgentData.HintType.None });
        foreach (var turns in new Action[] { () => player.Tap("拍照"), () => player.Hold(Key.Right, 1.5f) })
        {
            lodger.Locate();
            player.Wait(0.5f);
            var figure = People.Find(lodger)!;
            // He has looked for him.
            figure.ShowSelect(2, arrow: true);
            player.Touch(lodger);
            player.Wait(2.1f);
            player.See("衣服");
            Assert.Contains(figure.Children, part => part.GetType().Name == "SelectRing");
            turns();
            player.SeeNot("衣服");
            player.CloseAll();
        }
        player.NoErrors();
    }

    [Fact]
    public void Who_has_been_looked_for_is_meant_also_on_his_way_past_a_door()
    {
        using var player = new Player();
        player.Tap("住客");
        player.Tap("all");
        LodgerCard? card = null;
        AgentRender? passes = null;
        player.Until(() => (card = UILodgerManage.Shown!.All<LodgerCard>().FirstOrDefault(c => c is { IsActive: true, Lodger: { _areaCurrent: EnumArea.Floor, IsFreeHint: true } })) != null && card.Lodger!.Locate()
            && (passes = People.Find(card.Lodger!)) is { } figure && Touched() is { } other && other.Parent != figure, 300, "somebody before a door");
        player.TapAt(InView.MiddleOf(card!.First<Round>()!));
        player.Wait(0.2f);
        Assert.Same(passes, Touched()?.Parent);

        TapArea? Touched() => player.App.World.TapAt(player.App.World.Camera.ToScreen(passes!.Position + Vector2.UnitY));
    }

    [Fact]
    public void Who_lies_ill_is_looked_in_on_by_his_best_friend()
    {
        using var player = new Player(developer: true);
        var ill = House.LodgerGet("L004")!;
        GameManager.network.TestEval(TestCommand.SetLodgerBuff, ill.template, "BF301");
        player.Wait(0.5f);
        GameManager.game._time.AddMinute(StaticData.DAY_TIME / 2 - 1 - GameManager.game._time.Minute);
        GameRenderManager.Instance.ShowRoom(ill.Room!);
        player.Until(() => player.Texts().Contains("好点了吗？你躺着，我就看一眼~"), 300, "a friend");
        player.Picture("lodger-looked-in-on");
        player.NoErrors();
    }
}
