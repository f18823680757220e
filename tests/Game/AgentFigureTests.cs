using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class AgentFigureTests : IDisposable
{
    readonly Player player = new();
    /// <summary>Somebody who wants nothing of the player goes where he is sent.</summary>
    readonly AgentLodgerData lodger = GameManager.game.Apartment.GetAllLiveInLodgers().First(l => l.purposeData == null);

    static GameMap Hall => GameManager.map.GetMap(EnumArea.Hall)!;

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    /// <summary>Lets him walk from one place in the hall to another.</summary>
    AgentRender Walk(Square from, Square to)
    {
        lodger.SetState(AgentData.State.Emotion);
        (lodger._areaCurrent, lodger._positionCurrent, lodger.RoomCurrent) = (EnumArea.Hall, from, 0);
        (lodger._areaTo, lodger._positionTo) = (lodger._areaCurrent, lodger._positionCurrent);
        lodger._stateMachine.RefreshPath();
        player.Wait(8);
        (lodger._areaTo, lodger._positionTo) = (EnumArea.Hall, to);
        lodger._stateMachine.RefreshPath();
        return People.Find(lodger)!;
    }

    [Fact]
    public void A_walk_is_even_and_ends_on_its_cell()
    {
        var figure = Walk((9, 60), (12, 90));
        var body = figure.First<Figure>()!;
        var before = figure.Position;
        var speeds = new List<float>();
        for (int i = 0; i < 60 * 13; i++)
        {
            player.Step(1 / 60f);
            speeds.Add(Vector2.Distance(figure.Position, before) * 60);
            before = figure.Position;
            if (i == 200) Assert.Equal((true, "jichu/xingzou"), (body.Flip, body.Player!.Current(0)!.Name));
        }
        Assert.Equal(Hall.GetPositionByMapTile((12, 90)), figure.Position);
        var walk = speeds[30..600];
        Assert.True(walk.Min() > 0.9f && walk.Max() < 1.6f, $"{walk.Min()} to {walk.Max()} units a second");
        Assert.Equal("jichu/zhanzi", body.Player!.Current(0)!.Name);
    }

    [Fact]
    public void Who_leaves_the_hall_leaves_the_picture()
    {
        var figure = Walk((10, 100), (10, 98));
        lodger.lodgerAction = new() { id = "test", group = "Group17", duration = [100] };
        lodger.SetState(AgentData.State.Normal);
        player.Wait(25);
        Assert.Equal((EnumArea.Garden, false), (lodger._areaCurrent, figure.Exists));
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(0.1f);
        Assert.NotNull(People.Find(lodger));
    }

    [Fact]
    public void Who_is_taken_along_from_the_midst_of_his_way_does_not_rush_to_its_end()
    {
        var figure = Walk((9, 60), (12, 90));
        player.Wait(3);
        var last = figure.Position;
        lodger.SetState(AgentData.State.Out, finalState: true);
        player.Wait(0.2f);
        Assert.False(figure.Exists);
        Assert.True(Vector2.Distance(last, figure.Position) < 0.5f, $"from {last} to {figure.Position}");
    }

    [Fact]
    public void Who_sleeps_lies_on_his_bed_and_can_be_touched_there()
    {
        lodger.lodgerAction = new() { id = "test", targetPos = [1, 1], animation = "jichu/shuijiao", duration = [1000] };
        lodger.SetState(AgentData.State.Normal);
        for (int i = 0; !lodger.Arriving; i++) { Assert.True(i < 2000); lodger.ProceedAction(1); }
        GameRenderManager.Instance.ShowRoom(lodger.Room!);
        player.Wait(1);
        var figure = People.Find(lodger)!;
        GameRenderManager.Instance.ResetCamera(figure.Position.X);
        player.Step();
        var bed = GameRenderManager.Instance.CurrentArea!.Facilities.First(f => f.Data == lodger._actionFacility);
        Assert.True(figure.Depth < bed.Depth);
        // The sign of sleep hangs over his head.
        var head = figure.TopViewPosition - new Vector2(0, 0.5f);
        Assert.Same(figure, player.App.World.TapAt(player.App.World.Camera.ToScreen(head))?.Parent);
    }

    [Fact]
    public void Who_uses_a_thing_is_before_it_but_behind_what_stands_in_front()
    {
        foreach (var other in GameManager.game.Apartment._lodgers.Values.Where(l => l != lodger)) other.SetState(AgentData.State.Out, finalState: true);
        lodger.lodgerAction = new() { id = "test", targetPos = [2, 1012], duration = [1000] };
        lodger.SetState(AgentData.State.Normal);
        for (int i = 0; !lodger.Arriving; i++) { Assert.True(i < 2000); lodger.ProceedAction(1); }
        player.Wait(2);
        var piano = GameRenderManager.Instance.CurrentArea!.Facilities.First(f => f.Data == lodger._actionFacility);
        const float Row = 0.5f;
        Assert.InRange(People.Find(lodger)!.Depth, piano.Depth - Row, piano.Depth - 0.01f);
    }

    [Fact]
    public void Everybody_is_there_once_when_the_line_was_lost_and_found()
    {
        player.CutLine();
        player.Wait(10);
        var here = GameManager.game._agents.Where(a => a._areaCurrent == EnumArea.Hall).Select(a => a.UniqueID).Order().ToList();
        var shown = GameRenderManager.Instance.CurrentArea!.All<AgentRender>().ToList();
        Assert.NotSame(lodger, GameManager.game.Apartment.LodgerGet(lodger.templateID));
        Assert.All(shown, f => Assert.Same(GameManager.game, f._data.game));
        Assert.Empty(here.Except(shown.Select(f => f._data.UniqueID)));
        Assert.Equal(shown.Count, shown.DistinctBy(f => f._data.UniqueID).Count());
    }

    [Fact]
    public void A_word_takes_the_place_of_the_one_before()
    {
        var figure = Walk((9, 70), (9, 70));
        GameRenderManager.Instance.ResetCamera(figure.Position.X);
        Assert.True(UIAgentBubblePool.ShowBubble(lodger, "哎呀呀", 3));
        Assert.True(UIAgentBubblePool.ShowBubble(lodger, "走啦走啦", 1));
        player.Wait(0.3f);
        player.SeeNot("哎呀呀");
        player.See("走啦走啦");
        player.Wait(1.2f);
        player.SeeNot("走啦走啦");
        var away = GameManager.game._agents.First(a => a._areaCurrent != EnumArea.Hall);
        Assert.False(UIAgentBubblePool.ShowBubble(away, "三", 1));
    }

    [Fact]
    public void A_wish_is_heard_by_a_touch()
    {
        var figure = Walk((9, 70), (9, 70));
        GameRenderManager.Instance.ResetCamera(figure.Position.X);
        var wish = ConfigManager.Instance._cfgLodgerPurpose.First(p => p.words != "");
        lodger.StartPurpose(new() { key = "test", aid = wish.id, id1 = lodger.template });
        lodger.SetState(AgentData.State.Normal);
        lodger.ProceedState(new());
        Assert.Equal(AgentData.State.Purpose, lodger.state);
        for (int i = 0; !lodger.Arriving; i++) { Assert.True(i < 200); player.Wait(0.5f); }
        Assert.Equal(AgentData.HintType.Purpose, lodger.IsHint);
        player.Wait(2);
        player.Touch(lodger);
        player.Wait(0.5f);
        Assert.NotNull(UIDialog.Shown);
    }

    [Fact]
    public void Who_is_touched_has_something_to_say()
    {
        var figure = Walk((9, 70), (9, 70));
        GameRenderManager.Instance.ResetCamera(figure.Position.X);
        player.Step();
        player.TapAt(player.App.World.Camera.ToScreen(figure.Position + new Vector2(0, 1.6f)));
        player.Wait(0.3f);
        Assert.True(figure.IsSpeaking || UILodgerBubble.Shown != null);
    }
}
