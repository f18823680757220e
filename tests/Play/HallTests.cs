using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class HallTests
{
    [Fact]
    public void A_player_logs_in_and_sees_the_hall()
    {
        using var player = new Player();
        Assert.Equal(12860, GameManager.game.Money);
        player.Picture("hall");
        player.NoErrors();
    }

    [Fact]
    public void The_door_stands_at_the_beginning()
    {
        using var player = new Player(enter: false);
        player.Wait(0.5f);
        player.Picture("start");
        player.Tap("door");
        player.Picture("loading");
        player.NoErrors();
    }

    /// <summary>The way back lies where the way out did.</summary>
    [Fact]
    public void Who_taps_everything_twice_gets_out_of_the_house()
    {
        using var player = new Player();
        var way = player.App.Canvas(CanvasLayer.Normal).First<ExitArrow>()!.First<Round>()!.ScreenRect;
        for (int i = 0; i < 2; i++) player.TapAt(new(way.MidX, way.MidY));
        player.Wait(1);
        Assert.Equal(EnumArea.WorldMap, GameRenderManager.Instance.CurrentAreaType);
    }
}
