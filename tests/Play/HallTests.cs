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
        player.Wait(0.5f);
        player.Picture("loading");
        player.NoErrors();
    }

    [Fact]
    public void A_clerk_knows_all_the_gossip()
    {
        using var player = new Player();
        player.Tap("clerk");
        player.Wait(0.5f);
        player.Tap("住了这里你就不想走~");
        player.Wait(0.5f);
        player.See("听来的闲话");
        player.Picture("clerk");
        player.Drag(new(540, 1500), new(540, 800), 0.1f);
        player.Wait(1);
        player.Tap("close");
        player.Wait(0.5f);
        player.SeeNot("听来的闲话");
        player.NoErrors();
    }
}
