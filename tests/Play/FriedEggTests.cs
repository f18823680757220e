using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class FriedEggTests
{
    [Fact]
    public void Eggs_are_tossed_when_the_marker_is_in_the_zone()
    {
        using var player = new Player();
        var game = player.Game<SGFriedEggManager>();
        player.Wait(3.6f);
        player.Picture("friedegg");
        // Neither a touch of the help nor the second of two that close it tosses the egg.
        player.Tap("help");
        player.TapAt(new(540, 1200));
        var close = player.Middle("close");
        for (int i = 0; i < 2; i++) player.TapAt(close);
        Assert.True(game.IsReady);
        int tosses = 0;
        for (int frame = 0; frame < 30 * 45; frame++)
        {
            if (game.IsReady && (game.Distance < 15 || tosses == 3))
            {
                player.TapAt(new(540, 1200));
                if (tosses is 0 or 3) { player.Wait(0.5f); player.Picture($"friedegg-{tosses}"); }
                tosses++;
            }
            player.Step();
        }
        Assert.True(tosses > 10);
        player.Wait(90);
        player.Picture("friedegg-over");
        player.NoErrors();
    }
}
