using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;

namespace Lamplight.Tests.Play;

public sealed class WaysTests
{
    [Fact]
    public void Every_way_of_the_main_panel_leads_somewhere_and_back()
    {
        using var player = new Player();
        var entries = UIManager.GetActiveUI(UIType.Apartment)!.All<Entry>().Select(e => e.Text).ToList();
        Assert.True(entries.Count > 15, string.Join(" ", entries));
        foreach (var entry in entries)
        {
            player.Tap(entry);
            player.Wait(0.6f);
            Assert.True(UIManager.GetActiveUINum(CanvasLayer.Top) > 0, $"{entry} leads nowhere");
            for (int i = 0; i < 4 && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0; i++)
            {
                player.Press(Key.Escape);
                player.Wait(0.6f);
            }
            Assert.True(UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) == 0, $"there is no way back from {entry}");
            Assert.NotNull(UIManager.GetActiveUI(UIType.Apartment));
        }
        player.NoErrors();
    }

    [Fact]
    public void From_a_room_the_player_comes_to_what_its_lodger_owns()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetLodgerRoom(4)!);
        foreach (var (way, panel) in new[] { ("衣柜", UIType.Wardrobe), ("收藏", UIType.LodgerCollection) })
        {
            player.Wait(0.6f);
            player.Tap(way);
            player.Wait(0.6f);
            Assert.NotNull(UIManager.GetActiveUI(panel));
            player.Press(Key.Escape);
            player.Wait(0.6f);
            Assert.Null(UIManager.GetActiveUI(panel));
        }
        player.NoErrors();
    }
}
