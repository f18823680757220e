using Lamplight.Engine;
using Lamplight.Game;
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
        var account = player.Server.Find(GameSaveLoad.UUID)!;
        player.Server.Work("a story", () => account.Get<Lamplight.Server.Stories>().Begin(ConfigManager.Instance.GetLodgerStoryProperty(story)!));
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
        player.Tap("跳过");
        player.Wait(1);
        player.Picture("story-unlock");
        player.See("钟守正的故事增加了");
        player.Tap("收下");
        player.Wait(0.5f);
        UIManager.Show(UIType.LodgerDetail, CanvasLayer.Top, 1);
        player.Wait(0.5f);
        player.Tap("故事");
        player.Wait(0.5f);
        player.Picture("story-book");
        player.Tap("慢半拍·上");
        player.Wait(0.6f);
        Assert.NotNull(UIManager.GetActiveUI(UIType.Conversation));
    }
}
