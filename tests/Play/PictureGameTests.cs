using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class PictureGameTests
{
    [Fact]
    public void What_has_changed_in_a_room_is_marked_and_counted()
    {
        using var player = new Player();
        var game = player.Game<SGCheckScene>();
        player.Wait(4);
        foreach (var diff in game.Differences) player.TapAt(diff.Position);
        player.TapAt(new(100, 1700));
        player.Picture("spotdiff");
        // The same spot again takes the circle away.
        player.TapAt(new(100, 1700));
        player.Tap("check");
        player.Wait(0.5f);
        player.Picture("spotdiff-checked");
        player.Wait(2);
        player.See("游戏胜利");
        player.NoErrors();
    }

    [Fact]
    public void A_banana_in_the_lake_brings_somebody_who_grants_a_wish()
    {
        using var player = new Player();
        player.Game<SGMakeVow>();
        player.Wait(4);
        player.Picture("vow-throw");
        player.Wait(5);
        player.Picture("vow");
        player.Tap("box-2");
        player.Wait(2.5f);
        Assert.False(GameManager.Instance.smallGaming);
        player.NoErrors();
    }
}
