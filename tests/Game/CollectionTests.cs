using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class CollectionTests
{
    [Fact]
    public void The_handbook_shows_who_was_met()
    {
        using var player = new Player();
        player.Tap("收藏");
        player.Picture("handbook");
        player.Tap("毛球");
        player.Picture("handbook-clerks");
        player.Tap("close");
        player.Tap("住客");
        player.Wait(0.5f);
        player.Picture("handbook-lodgers");
        player.Tap("罗大碗");
        player.Picture("handbook-lodger");
        player.NoErrors();
    }
}
