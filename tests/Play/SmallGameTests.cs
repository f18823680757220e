using Lamplight.Engine;
using Lamplight.Game;

namespace Lamplight.Tests.Play;

public sealed class SmallGameTests
{
    [Fact]
    public void Memory_cards_are_played_to_the_end_and_paid()
    {
        using var player = new Player();
        var game = player.Game<SGFlipCardManager>();
        player.Wait(0.5f);
        player.Picture("flipcard-count");
        player.Wait(3);
        int gold = GameManager.selfGame.CoinGold;
        var (one, other) = (game.Cards[0], game.Cards.First(c => c.Animal != game.Cards[0].Animal));
        one.Tap();
        other.Tap();
        player.Wait(1.5f);
        Assert.False(one.IsInFront || one.IsOver);
        for (int found = 0; found < 9; found++)
        {
            foreach (var card in game.Cards.Where(c => !c.IsOver).GroupBy(c => c.Animal).First()) card.Tap();
            player.Wait(0.7f);
            if (found == 5) player.Picture("flipcard");
        }
        player.Wait(1.5f);
        player.Picture("flipcard-result");
        player.See("游戏胜利");
        Assert.Equal(gold + 5, GameManager.selfGame.CoinGold);
        player.Tap("收好，回去");
        Assert.False(GameManager.Instance.smallGaming);
        player.NoErrors();
    }

    [Fact]
    public void The_help_stops_time_and_a_game_that_ends_meanwhile_lets_it_go_on()
    {
        using var player = new Player();
        var game = player.Game<SGFlipCardManager>("LY04");
        player.Wait(4);
        player.Tap("help");
        player.Picture("flipcard-help");
        Assert.Equal(0, player.App.Clock.Scale);
        GameManager.EndSmallGame();
        Assert.Equal(1, player.App.Clock.Scale);
        player.NoErrors();
    }
}
