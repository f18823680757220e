using System.Numerics;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

public sealed class BoardGameTests
{
    static T Start<T>(Player player, string res, SGWish? wish = null) where T : SGGame
    {
        var game = Assert.IsType<T>(GameManager.PlaySmallGame(res, wish));
        player.Wait(0.5f);
        return game;
    }

    static SGWish Wish => new("a wish", "L004", ConfigManager.Instance.GetCfgLodgerGame("LY03")!);

    /// <summary>The flag, and the stone.</summary>
    static void Put(Player player, int x, int y)
    {
        for (int i = 0; i < 2; i++) player.TapAt(new Vector2(10, 435) + GomokuBoard.At(x, y));
    }

    static GomokuBoard Board(Player player) => player.App.Canvas(Lamplight.Engine.CanvasLayer.Message).First<GomokuBoard>()!;

    [Fact]
    public void A_lodger_plays_five_in_a_row()
    {
        using var player = new Player();
        Start<SGFiveSonWithLease>(player, "GomokuLodger", Wish);
        player.Picture("gomoku-first");
        var board = Board(player);
        player.Until(() => board.Open, 5, "the player's turn");
        for (int i = 0; i < 4; i++)
        {
            player.Until(() => board.Open, 5, "the player's turn");
            var at = SGFiveSonAI.GetPoint(board.Points, ChessColor.White, ChessColor.Black, true, new(1))!.Value;
            player.TapAt(new Vector2(10, 435) + GomokuBoard.At(at.x, at.y));
            if (i == 2) { player.Wait(0.4f); player.Picture("gomoku"); }
            player.TapAt(new Vector2(10, 435) + GomokuBoard.At(at.x, at.y));
        }
        player.Wait(0.3f);
        player.Picture("gomoku-turn");
        player.NoErrors();
    }

    [Fact]
    public void Aeroplane_chess_is_played_against_three()
    {
        using var player = new Player();
        Start<SGFlightChess>(player, "FlightChess");
        player.Picture("flightchess-first");
        player.Tap("dice-0");
        player.Wait(20);
        player.Picture("flightchess");
        player.NoErrors();
    }
}
