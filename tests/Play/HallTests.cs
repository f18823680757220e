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
}
