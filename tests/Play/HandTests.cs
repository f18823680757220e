using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

/// <summary>The hand that shows the way to a task.</summary>
public sealed class HandTests : IDisposable
{
    readonly Player player = new();

    public HandTests()
    {
        foreach (var kind in new[] { AchiveType.DailyTask, AchiveType.Achive }) GameManager.network.AchvGetInfo(kind);
        player.Wait(0.5f);
    }

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    Board? Hand => player.App.World.First<Hand>()?.Above<Board>();

    /// <summary>Touches 前往 of a task.</summary>
    void Go(string task)
    {
        TaskWayTests.Follow(player, ConfigManager.Instance.GetCfgAchive(task)!);
        player.Wait(0.5f);
    }

    void Count(Deed deed, int times = 1)
    {
        player.Own(me => me.Get<Tasks>().Count(deed, times));
        player.Wait(1);
    }

    /// <summary>Guests eat without the player's doing.</summary>
    [Theory, InlineData("TK02036", Deed.Litter, false), InlineData("TK02061", Deed.Harvest, false), InlineData("TK07013", Deed.Meals, true)]
    public void It_stays_whatever_else_is_done_and_goes_with_its_own_task(string task, Deed own, bool stays)
    {
        Go(task);
        Assert.NotNull(Hand);
        player.SeeNot("装修");
        foreach (var other in new[] { Deed.Intruders, Deed.Rents, Deed.Gifts, Deed.Fights }) Count(other, 1000);
        Assert.NotNull(Hand);
        Count(own);
        Assert.Equal(stays, Hand != null);
        Count(own, 100_000);
        player.Wait(0.5f);
        Assert.Null(Hand);
        player.See("装修");
    }

    /// <summary>Nothing lies below the menu that he has to find.</summary>
    [Fact]
    public void Whoever_leaves_the_panel_to_which_a_task_has_led_has_his_menu()
    {
        Go("TK07005");
        Assert.NotNull(UIStoreCan.Shown?.First<Hand>());
        player.CloseAll();
        player.See("装修");
    }

    [Fact]
    public void It_goes_with_a_task_of_yesterday()
    {
        Today("TK06010");
        Go("TK06010");
        Assert.NotNull(Hand);
        Today("TK06001");
        player.Step();
        Assert.Null(Hand);

        void Today(string task) => GameManager.network.CustomMessageHandle($$$$"""{"event":"ACHV_INFO","data":{"achvType":"6","achvMap":{"{{{{task}}}}":0}}}""");
    }

    [Fact]
    public void It_does_not_stay_where_the_player_looks_for_something_else()
    {
        player.Own(me => me.Get<Intruders>().Let("BN201"));
        player.Wait(0.2f);
        Go("TK06010");
        Assert.NotNull(Hand);
        var place = GameRenderManager.Instance.CurrentArea;
        Go("TK07020");
        Assert.Same(place, GameRenderManager.Instance.CurrentArea);
        Assert.Null(Hand);
    }

    [Fact]
    public void It_follows_somebody_over_a_broken_line_and_until_he_leaves()
    {
        Go("TK06001");
        var who = Hand!.Above<AgentRender>()!._data.template;
        player.CutLine();
        player.Until(() => GameManager.network.LoginDone, 5, "the server");
        player.Wait(1);
        var figure = Hand!.Above<AgentRender>()!;
        Assert.Equal((who, GameManager.selfGame), (figure._data.template, figure._data.game));
        GameManager.network.LeaseLeaveFromRoom(who);
        player.Until(() => !figure.Exists, 120, "his going");
        player.Wait(0.5f);
        Assert.Null(Hand);
        player.See("装修");
    }
}
