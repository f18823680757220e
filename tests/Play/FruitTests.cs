using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;

namespace Lamplight.Tests.Play;

public sealed class FruitTests
{
    [Fact]
    public void Fruit_is_caught_bombs_stun_and_the_time_decides()
    {
        using var player = new Player();
        var game = player.Game<SGBananaManager>("LY07");
        player.Wait(4);
        for (int kind = 0; kind < SGBananaDropItem.Kinds; kind++) game.Drop(kind, kind == SGBananaDropItem.Bomb ? 540 : 380 + kind * 50);
        player.Wait(2);
        player.Picture("fruitcatch");
        player.Wait(2.8f);
        player.Picture("fruitcatch-stunned");
        // What is caught at the same moment can be read.
        var gains = game.All<Element>().Where(e => e.Says.StartsWith('+')).Select(e => e.ScreenRect.Grown(-12)).ToList();
        Assert.True(gains.Count > 2);
        Assert.All(gains, a => Assert.Single(gains, a.IntersectsWith));
        // It runs after the finger, also beside the stage, and stays in the picture.
        player.Resize(1600, 900);
        player.Fingers.Down(new(-300, 500));
        player.Wait(3);
        player.Picture("fruitcatch-runs");
        player.Fingers.Up(new(-300, 500));
        Assert.InRange(game.All<Picture>().First(p => p.Source.Contains("catcher")).ScreenRect.MidX, -10, 500);
        player.Resize(1080, 1920);
        player.Wait(60);
        player.Picture("fruitcatch-over");
        player.See("游戏失败");
        player.Tap("回去");

        // Who stands in the hall with a basket always wants to play.
        player.Tap("fruit");
        player.Wait(3.5f);
        game = Assert.IsType<SGBananaManager>(GameManager.Instance._smallGame);
        player.Tap("exit");
        Assert.Equal(0, player.App.Clock.Scale);
        player.Tap("继续玩");

        Catch(player, game);
        player.Wait(0.5f);
        player.See("游戏胜利");
        player.NoErrors();
    }

    /// <summary>Runs after what comes to the basket next, and leaves the bombs, until the time is over.</summary>
    internal static void Catch(Player player, SGBananaManager game)
    {
        const float Basket = 1450;
        player.Fingers.Down(new(540, 900));
        for (int frame = 0; UISmallGameResult.Shown == null && frame < 70 * 30; frame++)
        {
            var next = game.All<SGBananaDropItem>().Where(i => i is { Active: true, Kind: not SGBananaDropItem.Bomb, Position.Y: < Basket }).MaxBy(i => i.Position.Y);
            if (next != null) player.Fingers.Move(new(Math.Clamp(next.Position.X, 30, 1050), 900));
            if (frame == 600) player.Picture($"fruitcatch-{frame}");
            player.Step();
        }
    }

    [Fact]
    public void Of_two_fingers_the_one_that_stays_leads()
    {
        using var player = new Player();
        var who = player.Game<SGBananaManager>("LY07").All<Picture>().First(p => p.Source.Contains("catcher"));
        player.Wait(4);
        player.Fingers.Down(new(300, 900), id: 1);
        player.Step();
        player.Fingers.Down(new(900, 900), id: 2);
        player.Wait(1);
        float right = who.ScreenRect.MidX;
        player.Fingers.Up(new(900, 900), id: 2);
        player.Wait(1.5f);
        Assert.True(who.ScreenRect.MidX < right - 100, $"he runs on, from {right} to {who.ScreenRect.MidX}");
        player.NoErrors();
    }
}
