using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;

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
        PlayCards(player, game);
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

    /// <summary>Whoever wins gets thanks, whoever leaves early does not; either way the wish has been answered.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lodger_asks_for_a_game_and_hears_how_it_ended(bool wins)
    {
        using var player = new Player();
        var network = GameManager.network;
        network.Request("MISSION_GET_OPTIONS", new LodgerRequestData { lodgerId = "L031" });
        player.Wait(0.5f);
        network.Request("MISSION_CHOOSE_OPTION", new MISSION_CHOOSE_OPTION_Data { lodgerId = "L031", group = GameManager.game._lodgerMissionOption!.opts[0].group });
        player.Wait(0.5f);
        GameManager.game.Apartment.LodgerGet("L031")!.ProceedPurpose();
        for (int i = 0; i < 10 && !GameManager.Instance.smallGaming; i++)
        {
            player.Wait(0.5f);
            player.TapAt(new(270, 800));
        }
        var game = Assert.IsType<SGFlipCardManager>(GameManager.Instance._smallGame);
        player.Wait(3.5f);
        player.See("目标 9");
        if (wins) PlayCards(player, game);
        else player.Tap("exit");
        player.Wait(wins ? 2 : 0);
        player.Tap(wins ? "收好，回去" : "确定");
        player.Wait(0.5f);
        Assert.False(GameManager.Instance.smallGaming);
        Assert.Empty(GameManager.selfGame._missionData);
        Assert.Equal(wins, UIManager.GetActiveUI(UIType.Reward) != null);
        player.NoErrors();
    }

    static void PlayCards(Player player, SGFlipCardManager game)
    {
        for (int found = 0; found < 9; found++)
        {
            foreach (var card in game.Cards.Where(c => !c.IsOver).GroupBy(c => c.Animal).First()) card.Tap();
            player.Wait(0.7f);
            if (found == 5) player.Picture("flipcard");
        }
    }
}
