using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class StoryTests : IDisposable
{
    readonly Player player = new();

    static ApartmentData House => GameManager.game.Apartment;

    public void Dispose()
    {
        player.NoErrors();
        player.Dispose();
    }

    /// <summary>Something happens in the house; the player goes to whom it is about.</summary>
    void Happen(string story)
    {
        player.Own(me => me.Get<Lamplight.Server.Stories>().Begin(ConfigManager.Instance.GetLodgerStoryProperty(story)!));
        player.Until(() => House.IsStoryOccured(story), 1, story);
    }

    void GoTo(AgentData agent)
    {
        player.Until(() => agent is { Arriving: true, IsHint: AgentData.HintType.Story }, 120, agent.Name);
        var room = agent is AgentLodgerData { _areaCurrent: not EnumArea.Hall };
        if (room) ((AgentLodgerData)agent).Locate(); else GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(0.6f);
        if (!room) GameRenderManager.Instance.ResetCamera(People.Find(agent)!.Position.X);
        player.Wait(0.6f);
    }

    void Touch(AgentData agent)
    {
        var at = People.Find(agent)!.TopViewPosition + new System.Numerics.Vector2(0, 0.3f);
        player.TapAt(player.App.World.Camera.ToScreen(at));
        player.Wait(0.8f);
    }

    [Fact]
    public void Lodgers_tell_their_story_and_it_comes_into_the_book()
    {
        Happen("GS00101");
        var clockmaker = House.LodgerGet("L001")!;
        GoTo(clockmaker);
        player.Picture("story-hall");
        Touch(clockmaker);
        player.See("慢半拍·上");
        for (int i = 0; i < 7; i++) player.Press(Key.Escape);
        player.Wait(1);
        player.Picture("story-talk");
        // What has just happened is heard to its end.
        player.SeeNot("跳过");
        while (!player.Texts().Contains("听完了")) player.Press(Key.Escape);
        player.Tap("听完了");
        player.Picture("story-unlock");
        player.See("钟守正的故事增加了");
        player.Tap("收下");
        GiveTests.Choose(player, "L001", "档案");
        player.Tap("故事");
        player.Picture("story-book");
        player.See("一座大钟，一张船票");
        player.Tap("慢半拍·上");
        player.See("跳过");
        for (int i = 0; i < 40; i++) player.TapAt(new(270, 800));
        // All has been said; he may look through it again before he goes.
        player.Drag(new(270, 600), new(270, 850));
        player.TapAt(new(270, 800));
        player.Wait(0.5f);
        player.Picture("story-again");
        Assert.NotNull(UIConversation.Shown);
        player.Tap("听完了");
        Assert.Null(UIConversation.Shown);
        // What he knows he can leave at any time.
        player.Tap("慢半拍·上");
        player.Press(Key.Escape);
        Assert.Null(UIConversation.Shown);
    }

    [Fact]
    public void Whoever_leaves_in_the_midst_of_a_new_story_gets_its_card_when_he_is_back()
    {
        Happen("GS00101");
        GoTo(House.LodgerGet("L001")!);
        Touch(House.LodgerGet("L001")!);
        Assert.NotNull(UIConversation.Shown);
        player.Again();
        player.See("钟守正的故事增加了");
        player.Tap("收下");
        player.Again();
        Assert.Null(UIStoryUnlock.Shown);
    }

    [Fact]
    public void Whoever_has_a_story_to_tell_looks_out_beside_the_map()
    {
        Happen("GS00101");
        player.Until(() => House.LodgerGet("L001")!.TellsStory, 120, "L001");
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1.2f);
        player.Picture("story-calls");
        player.Tap("call");
        player.Wait(0.5f);
        player.Picture("story-calls-map");
        Assert.Contains(UIMap.Shown!.All<MapPlace>(), place => place.First<Wish>()?.Portrait?.Name == "L001");
    }

    [Theory, InlineData("GS00101", "L001", "慢半拍·上"), InlineData("L004,PC012", "L004", "新珍藏")]
    public void A_broken_line_swallows_no_story(string story, string teller, string told)
    {
        Happen(story);
        GoTo(House.LodgerGet(teller)!);
        player.LoseAnswer(() => Touch(House.LodgerGet(teller)!));
        player.Until(() => GameManager.network.LoginDone, 20, "the line");
        player.Wait(1);
        Assert.NotNull(House.GetStoryData(story));
        player.See(told);
    }

    [Fact]
    public void A_keepsake_is_handed_over_and_kept()
    {
        Happen("L004,PC012");
        var cook = House.LodgerGet("L004")!;
        Assert.Equal((false, AgentData.HintType.Story), (cook.Arriving, cook.IsHint));
        GoTo(cook);
        player.Picture("keepsake-hall");
        Touch(cook);
        player.Picture("keepsake-words");
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        player.Picture("keepsake-get");
        Assert.True(GameManager.storage.IsLodgerCollectionOccored("L004"));
        player.Tap("收下");
        GameRenderManager.Instance.ShowRoom(cook.Room!);
        player.Wait(0.5f);
        player.Tap("珍藏");
        player.Wait(0.6f);
        player.Picture("keepsakes");
        player.Tap(Keepsake("L004,PC012"));
        player.Picture("keepsake");
        Assert.False(GameManager.storage.IsLodgerCollectionOccored("L004"));
    }

    static string Keepsake(string story) => ConfigManager.Instance.GetCfgLodgerStory(story)[0].PaperTitle;

    [Fact]
    public void The_postman_waits_with_a_newspaper_and_goes()
    {
        Happen("LL00409");
        player.Until(() => GameManager.game._agents.OfType<AgentNPCData>().Any(), 3, "the postman");
        var postman = GameManager.game._agents.OfType<AgentNPCData>().Single();
        GoTo(postman);
        player.Picture("postman");
        Touch(postman);
        player.Picture("newspaper");
        player.Press(Key.Escape);
        player.Picture("newspaper-read");
        player.Tap("收下");
        player.Until(() => postman.dead, 120, "his way home");
    }

    [Fact]
    public void Who_moves_out_takes_his_stories_along()
    {
        Happen("GS00401");
        Happen("LL00409");
        var listener = House._lodgers.Values.First(l => l is { template: not "L004", _lodgerStory: "GS00401" });
        player.Until(() => GameManager.game._agents.OfType<AgentNPCData>().Any(), 3, "the postman");
        var postman = GameManager.game._agents.OfType<AgentNPCData>().Single();
        GameRenderManager.Instance.ShowRoom(House.LodgerGet("L004")!.Room!);
        player.Wait(0.5f);
        for (int i = 0; i < 2; i++) player.Tap("退租");
        player.Until(() => House.LodgerGet("L004", true) == null, 3, "his goodbye");
        Assert.Equal("", listener._lodgerStory);
        player.Until(() => postman.dead, 120, "his way home");
    }

    [Fact]
    public void Letters_lie_at_the_door_or_come_by_post()
    {
        Happen("LL00201");
        var writer = House.LodgerGet("L002")!;
        Assert.True(writer.NewLetter);
        GameRenderManager.Instance.ShowStorey(writer.Room!.id / 10);
        player.Wait(0.6f);
        GameRenderManager.Instance.ResetCamera(16);
        player.Wait(0.6f);
        player.Picture("letter-door");
        player.Touch(player.App.World.All<Fixture>().Single(thing => thing is { Name: "letter", State: "new" }));
        player.Wait(0.6f);
        player.Picture("letter-lodger");
        player.Press(Key.Escape);
        Assert.False(writer.NewLetter);
        player.Tap("收下");
        Happen("LL00101");
        // It comes by post.
        player.Step(1801);
        player.Until(() => GameManager.game._agents.OfType<AgentNPCData>().Any(), 3, "the postman");
        var postman = GameManager.game._agents.OfType<AgentNPCData>().Single();
        GoTo(postman);
        Touch(postman);
        player.Picture("letter-closed");
        player.Tap("拆信");
        player.Wait(1.2f);
        player.Picture("letter-opens");
        player.Wait(1);
        player.Picture("letter-card");
        player.Tap("next");
        player.See("那张船票借你看三天");
        player.Picture("letter-next");
        player.Tap("card");
        player.See("座位靠窗");
        player.Picture("letter-story-card");
        player.Tap("继续");
        player.See("钟守正的信");
    }

    [Fact]
    public void A_visitor_brings_a_story_of_his_own()
    {
        Happen("GS00702");
        player.Until(() => GameManager.game._agents.OfType<AgentNPCData>().Any(), 3, "the visitor");
        var visitor = GameManager.game._agents.OfType<AgentNPCData>().Single();
        GoTo(visitor);
        player.Picture("visitor");
        Touch(visitor);
        player.See("最后一盏·中");
        player.Until(() => visitor.dead, 120, "his way home");
    }
}
