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
        // Who taps everything twice has his circle, too.
        for (int i = 0; i < 2; i++) player.TapAt(new(100, 1700));
        player.See($"{game.Differences.Count() + 1}");
        player.Picture("spotdiff");
        player.Wait(0.5f);
        // The same spot again takes the circle away.
        player.TapAt(new(100, 1700));
        player.Tap("check");
        player.Picture("spotdiff-checked");
        // Who has found all and cannot wait has found it all the same.
        player.Tap("exit");
        player.See("游戏胜利");
        player.NoErrors();
    }

    [Fact]
    public void Who_asks_has_a_thing_of_his_own_in_the_room()
    {
        using var player = new Player();
        for (int room = 0; room < 4; room++)
        {
            GameManager.PlaySmallGame("CheckScene", new("", room % 2 == 0 ? "L018" : "L021", player.Server.Tables.GetCfgLodgerGame("LY11")!));
            player.Wait(4);
            player.Picture($"spotdiff-{room}");
            SmallGameTests.Leave(player);
            player.Wait(0.5f);
        }
        player.NoErrors();
    }

    [Fact]
    public void A_banana_in_the_lake_brings_somebody_who_grants_a_wish()
    {
        using var player = new Player();
        player.Game<SGMakeVow>("LY10");
        player.Wait(4);
        player.Picture("vow-throw");
        player.Wait(5);
        player.Picture("vow");
        player.Tap("box-2");
        player.Wait(2.5f);
        Assert.False(GameManager.Instance.smallGaming);
        // A wish that is granted is no game that is lost.
        Assert.DoesNotContain(player.Texts(), words => words.StartsWith("这次没成"));
        player.NoErrors();
    }
}
