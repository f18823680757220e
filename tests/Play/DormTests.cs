using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class DormTests
{
    [Fact]
    public void Clerks_get_beds_build_and_tidy_up()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(1);
        player.Picture("dorm-house");
        player.Tap("CH001");
        player.Picture("dorm-beds");
        player.Tap("玩耍");
        player.Tap("陪它玩");
        player.Picture("dorm-rest");
        player.Tap("close");
        var first = GameManager.selfGame._dorms["CH001"].clerks.Keys.First();
        // He lives there already.
        GameManager.network.DormMoveIn(first, "CH001");
        player.Step();
        Assert.Contains(first, GameManager.selfGame._dorms["CH001"].clerks.Keys);
        player.Tap("搬走");
        Assert.DoesNotContain(first, GameManager.selfGame._dorms["CH001"].clerks.Keys);
        player.Picture("dorm-moved-out");
        player.Press(Key.Escape);
        player.Tap("slide");
        player.Picture("dorm-plan");
        player.Tap(GameManager.selfGame.Apartment._clerks.Values.Where(c => c.IsFree && c._sp > 0).OrderByDescending(c => c.Power).First().Name);
        player.Tap("开工");
        player.Tap("开工");
        Assert.Equal(1, GameManager.selfGame.DormBuild("slide")!.bs);
        player.Wait(25);
        GameRenderManager.Instance.ResetCamera(15);
        player.Wait(0.5f);
        player.Picture("dorm-site");
        Assert.Contains(GameManager.selfGame.Apartment._clerks.Values, c => c is { state: AgentData.State.Build, Arriving: true });
        player.WaitHours((GameManager.selfGame.DormBuild("slide")!.ems - GameManager.selfGame._serverTimestamp) / 3_600_000f + 0.01f);
        player.CloseAll();
        player.Picture("dorm-ready");
        player.Tap("slide");
        player.Picture("dorm-built");
        Assert.Equal((0, 1), (GameManager.selfGame.DormBuild("slide")!.bs, GameManager.selfGame.DormBuild("slide")!.lv));
        player.Tap("真不错");
        Assert.NotEmpty(GameManager.selfGame._dorms["CH001"].shit);
        player.Tap("litter");
        Assert.Empty(GameManager.selfGame._dorms["CH001"].shit);
        player.Picture("dorm-clean");
        player.NoErrors();
    }

    [Fact]
    public void Who_is_renamed_let_go_or_lost_is_so_in_the_dorm_too()
    {
        using var player = new Player();
        var house = GameManager.selfGame.Apartment;
        string[] sleepers = [.. GameManager.selfGame._dorms["CH001"].clerks.Keys];
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.5f);
        player.Tap("CH001");
        player.Tap("搬走");
        player.See("不住这间的");
        player.Tap("详情");
        player.Tap("clerkName");
        player.Press(Key.End);
        player.Type("花卷");
        player.Press(Key.Enter);
        while (UIClerkDetail.Shown!.Clerk != sleepers[0]) player.Tap("clerkRight");
        for (int taps = 0; taps < 2; taps++) player.Tap("解雇");
        player.Wait(0.5f);
        player.Press(Key.Escape);
        Assert.Null(house.ClerkGet(sleepers[0]));
        player.SeeNot("不住这间的");
        player.See("花卷");
        player.Own(me => me.Send("CLERK_LOST_TIME", new CLERK_LOST_TIME_Data { gid = sleepers[1], lt = 1 }));
        player.Wait(0.5f);
        player.See("走丢了");
        player.NoErrors();
    }

    [Fact]
    public void Who_has_rested_while_the_plan_lies_open_can_build()
    {
        using var player = new Player(developer: true);
        var clerk = GameManager.selfGame.Apartment._clerks.Values.MaxBy(c => c.Power)!;
        GameManager.network.TestEval(TestCommand.SubClerkSp, clerk.gID, 1000);
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.5f);
        player.Tap("slide");
        GameManager.network.TestEval(TestCommand.AddClerkSp, clerk.gID, 10);
        player.Wait(0.3f);
        foreach (var button in new[] { clerk.Name, "开工", "开工" }) player.Tap(button);
        Assert.Equal([clerk.gID], GameManager.selfGame.DormBuild("slide")!.cids);
        player.NoErrors();
    }

    [Fact]
    public void Whoever_plays_where_the_others_begin_to_build_makes_room()
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        AgentClerkData? Swings() => game.Apartment._clerks.Values.FirstOrDefault(c => c._actionPoint?.data.name == "swing");
        game.SetDormBuild(new() { dormId = "CH001", bt = "swing", lv = 1 });
        for (int i = 0; i < 4000 && Swings() == null; i++) player.Step(0.33f);
        var first = Swings()!;
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        GameRenderManager.Instance.ResetCamera(GameRenderManager.Instance.CurrentArea!["swing"]!.Position.X);
        player.Wait(0.5f);
        foreach (var button in new[] { "swing", game.Apartment._clerks.Values.Where(c => c.IsFree && c._sp > 0 && c != first).MaxBy(c => c.Power)!.Name, "开工", "开工" }) player.Tap(button);
        Assert.Equal((1, null), (game.DormBuild("swing")!.bs, Swings()));
        player.NoErrors();
    }

    [Theory]
    [InlineData("tub")]
    [InlineData("toilet")]
    public void Whoever_sits_in_the_finest_things_is_seen(string what)
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        game.SetDormBuild(new() { dormId = "CH001", bt = what, lv = 3 });
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        var thing = GameRenderManager.Instance.CurrentArea![what]!;
        GameRenderManager.Instance.ResetCamera(thing.Position.X);
        AgentClerkData? User() => game.Apartment._clerks.Values.FirstOrDefault(c => c is { Arriving: true, _actionPoint: { } point } && point.data.name == what);
        player.Until(() => User() != null, 1000, "somebody who uses it");
        player.Wait(2);
        player.Picture("dorm-in-" + what);
        // Behind its front, before all the rest.
        Assert.InRange(People.Find(User()!)!.WorldDepth, thing.Look!.Children.OfType<Sprite>().Min(s => s.WorldDepth), thing.Look.WorldDepth);
        player.NoErrors();
    }

    [Fact]
    public void Clerks_live_in_their_house()
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        player.Own(me =>
        {
            foreach (var thing in new[] { "CI1001", "CI1003", "CI2001" }) me.Get<Lamplight.Server.Bag>().Add(thing, 1);
        });
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        game.SetDormBuild(new() { dormId = "CH001", bt = "tub", lv = 2 });
        game.SetDormBuild(new() { dormId = "CH001", bt = "swing", lv = 1 });
        player.Wait(60);
        GameRenderManager.Instance.ResetCamera(6);
        player.Wait(0.5f);
        player.Picture("dorm-life");
        var poses = new HashSet<string>();
        for (int i = 0; i < 4000 && poses.Count < 3; i++)
        {
            player.Step(0.33f);
            foreach (var clerk in game.Apartment._clerks.Values.Where(c => c is { state: AgentData.State.Rest, Arriving: true, _actionPoint: not null })) poses.Add(clerk._actionPoint!.data.name);
        }
        Assert.Superset(new HashSet<string> { "CH001", "tub", "swing" }, poses);
        Assert.DoesNotContain("slide", poses);

        bool Eats() => People.All.Any(f => f.Children.OfType<Node>().Any(n => n.Children.OfType<Figure>().Any(s => s is { Name: "eating", Active: true })));
        foreach (var clerk in game.Apartment._clerks.Values) clerk.SetClerkSp(5);
        player.Until(Eats, 200, "somebody who is hungry");
        player.Picture("dorm-eats");
        game._dorms["CH001"].foodNum = 0;
        player.Wait(0.5f);
        Assert.False(Eats());

        // However hungry somebody is, he answers a touch.
        AgentRender? Idler() => People.All.FirstOrDefault(f => f is { IsInSight: true, _data: AgentClerkData { IsHint: AgentData.HintType.LowSp, _actionPoint: null } } && IsFree(f));
        bool IsFree(AgentRender figure)
        {
            var at = player.App.World.Camera.ToScreen(figure.Position + new System.Numerics.Vector2(0, 0.7f));
            return player.App.HitTest(at) == null && player.App.World.TapAt(at)?.Parent == figure;
        }
        player.Until(() => Idler() != null, 200, "somebody hungry without anything to do");
        var idler = Idler()!;
        player.Touch(idler._data);
        Assert.True(idler.IsSpeaking);

        player.CloseAll();
        GameRenderManager.Instance.ResetCamera(6);
        player.Wait(0.5f);
        player.Tap("CH001");
        player.Tap("玩具");
        player.Picture("dorm-toys");
        foreach (var (tab, thing, at) in new[] { ("玩具", "CI1003", new System.Numerics.Vector2(6, -2)), ("小床", "CI2001", new(9, -3)) })
        {
            player.Tap(tab);
            player.Drag(player.Middle(ConfigManager.Instance.GetCfgProp(thing)!.Name), player.App.World.Camera.ToScreen(at));
            player.Wait(0.5f);
        }
        player.Wait(0.5f);
        player.Picture("dorm-toys-placed");
        Assert.Equal(["CI1003", "CI2001"], game._dorms["CH001"].items.Values.Select(i => i.itemId).Order());
        player.NoErrors();
    }

    [Fact]
    public void A_toy_lies_where_it_is_let_go_also_beside_the_paper_and_at_the_far_end()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Bag>().Add("CI1003", 5));
        player.Resize(1280, 720);
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.5f);
        foreach (var button in new[] { "CH001", "玩具" }) player.Tap(button);
        // Two in one corner lie side by side.
        (float LetGo, float Lies)[] places = [(0, 0), (18, 18), (24, 24), (-5, -4), (-5, -3)];
        foreach (var (x, _) in places)
        {
            player.Drag(player.Middle(ConfigManager.Instance.GetCfgProp("CI1003")!.Name), player.App.World.Camera.ToScreen(new(x, -5)));
            player.Wait(0.5f);
        }
        player.Picture("dorm-toys-wide");
        Assert.Equal(places.Select(p => p.Lies), GameRenderManager.Instance.CurrentArea!.All<Sprite>().Where(s => s.Name == "CI1003").Select(s => MathF.Round(s.Position.X)));
        player.NoErrors();
    }

    [Fact]
    public void Each_room_is_built_higher_by_its_own_sign()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S2", "A115")));
        player.Wait(1);
        player.CloseAll();
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(1);
        GameRenderManager.Instance.ResetCamera(18);
        player.Wait(0.5f);
        player.Tap("level-up-CH002");
        player.Tap("加盖");
        player.Wait(0.5f);
        Assert.Equal((1, 2), (GameManager.selfGame._dorms["CH001"].lv, GameManager.selfGame._dorms["CH002"].lv));
        player.NoErrors();
    }

    [Fact]
    public void In_a_full_room_two_change_places()
    {
        using var player = new Player();
        player.Own(me => me.Get<Lamplight.Server.Switches>().Unlock(("S2", "A115"), ("S1", "M0012")));
        player.Wait(2);
        player.Own(me => me.Get<Lamplight.Server.Clerks>().Join(player.Server.Tables.GetCfgClerk("C001")!));
        player.Wait(0.5f);
        player.Press(Key.Escape);
        var rooms = GameManager.selfGame._dorms;
        // Somebody may have opened the third room before the second.
        rooms.Remove("CH002", out var second);
        rooms["CH002"] = second!;
        var (first, newcomer) = (rooms["CH001"].clerks.Keys.First(), Assert.Single(rooms["CH002"].clerks.Keys));
        GameRenderManager.Instance.ShowArea(EnumArea.CatHouse);
        player.Wait(0.5f);
        player.Tap("CH001");
        player.Tap(GameManager.selfGame.Apartment.ClerkGet(newcomer)!.Name);
        player.Tap("换一换");
        player.Picture("dorm-swapped");
        Assert.Contains(newcomer, rooms["CH001"].clerks.Keys);
        Assert.Equal([first], rooms["CH002"].clerks.Keys);
        player.Tap("天台窝 1/6");
        player.Tap("搬走");
        Assert.Empty(rooms["CH002"].clerks);
        player.NoErrors();
    }
}
