using Lamplight.Game;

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
}
