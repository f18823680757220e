using Lamplight.Rules;

namespace Lamplight.Tests.Rules;

public sealed class FiveSonTests
{
    readonly ChessColor[,] board = new ChessColor[15, 15];

    /// <summary>Sets a row of points, X black and O white; P is where the stone shall go.</summary>
    (int X, int Y) Set(string row, int x = 4, int y = 7, int dx = 1, int dy = 0)
    {
        var to = (0, 0);
        foreach (char c in row.Replace(" ", ""))
        {
            if (c == 'P') to = (x, y);
            else board[x, y] = c switch { 'X' => ChessColor.Black, 'O' => ChessColor.White, _ => ChessColor.None };
            (x, y) = (x + dx, y + dy);
        }
        return to;
    }

    [Theory]
    [InlineData("XXXXX", 0, 0, 1, 0, true)]
    [InlineData("XXXXX", 14, 10, 0, 1, true)]
    [InlineData("XXXXXX", 9, 9, 1, 1, true)]
    [InlineData("XXXXX", 4, 0, -1, 1, true)]
    [InlineData("XXXX", 0, 0, 1, 0, false)]
    [InlineData("XXXOXX", 0, 0, 0, 1, false)]
    public void Five_in_a_line_win(string row, int x, int y, int dx, int dy, bool wins)
    {
        Set(row, x, y, dx, dy);
        Assert.Equal(wins ? ChessColor.Black : ChessColor.None, FiveSon.WinnerAt(board, x + 2 * dx, y + 2 * dy));
    }

    [Theory]
    [InlineData(". X X P X X .", 100, 100)]
    [InlineData(". X . P X .", 20, 50)]
    [InlineData(". P . X X X .", 0, 60)]
    [InlineData(". X X . X P .", 20, 60)]
    [InlineData(". X X P . X .", 50, 60)]
    [InlineData(". X X P X .", 90, 90)]
    [InlineData(". X P X O", 30, 30)]
    [InlineData(". O P X X X .", 60, 60)]
    public void A_point_is_rated_by_the_rows_it_makes(string row, int simple, int full)
    {
        var (x, y) = Set(row);
        Assert.Equal((simple, full), (Rate(false), Rate(true)));
        int Rate(bool pro) => SGFiveSonAI.GetScoreAtPoint(board, ChessColor.Black, x, y, pro);
    }

    [Theory]
    [InlineData(". P X X X O", "O O O O P", false, "own five before the other's four")]
    [InlineData("O X X X X P", "O O O P .", true, "the other's five before own four")]
    public void The_greater_danger_decides(string black, string white, bool atBlack, string why)
    {
        var (one, other) = (Set(black, 4, 3), Set(white, 0, 10));
        for (int seed = 0; seed < 20; seed++)
            Assert.True(SGFiveSonAI.GetPoint(board, ChessColor.White, ChessColor.Black, seed % 2 == 0, new(seed)) is { } p && (p.x, p.y) == (atBlack ? one : other), why);
    }

    [Fact]
    public void Where_nothing_is_worth_a_stone_a_free_point_is_found()
    {
        Assert.Equal(new(7, 7), SGFiveSonAI.GetPoint(board, ChessColor.White, ChessColor.Black, false, new(1)));
        for (int x = 0; x < 15; x++) for (int y = 0; y < 15; y++) board[x, y] = (x + y / 2) % 2 == 0 ? ChessColor.Black : ChessColor.White;
        board[9, 2] = ChessColor.None;
        Assert.Equal(new(9, 2), SGFiveSonAI.RequestMove(board, ChessColor.White, 5, new(1)));
        board[9, 2] = ChessColor.White;
        Assert.Null(SGFiveSonAI.RequestMove(board, ChessColor.White, 5, new(1)));
    }

    [Theory]
    [InlineData(0, 11, 0, 0.2045)]
    [InlineData(1, 44, 0, 0.45)]
    [InlineData(5, 15, 0, 0.0227)]
    [InlineData(8, 18, 0.5556, 0)]
    [InlineData(8, 80, 0, 0.1)]
    [InlineData(20, 20, 1, 0)]
    [InlineData(10, 80, 0.75, 0)]
    public void The_difficulty_decides_how_well_the_other_plays(int difficulty, int stones, double careful, double slips)
    {
        var (careless, slipping) = SGFiveSonAI.Weakness(difficulty, stones);
        Assert.Equal((careful, slips), (Math.Round(1 - careless, 4), Math.Round(slipping, 4)));
    }

    [Fact]
    public void A_good_player_beats_a_weak_one()
    {
        int won = 0;
        for (int seed = 0; seed < 10; seed++) if (Play(new(seed)) == ChessColor.White) won++;
        Assert.InRange(won, 8, 10);

        static ChessColor Play(Random random)
        {
            var board = new ChessColor[15, 15];
            for (var turn = ChessColor.Black; ; turn = turn.Other())
            {
                if (SGFiveSonAI.RequestMove(board, turn, turn == ChessColor.White ? 10 : 1, random) is not { } at) return ChessColor.None;
                Assert.Equal(ChessColor.None, board[at.x, at.y]);
                board[at.x, at.y] = turn;
                if (FiveSon.WinnerAt(board, at.x, at.y) != ChessColor.None) return turn;
            }
        }
    }
}
