namespace Lamplight.Rules;

public enum ChessColor { Black = -1, None, White }

/// <summary>Five in a row on 15 by 15 points. A board is a grid by column and row.</summary>
public static class FiveSon
{
    public const int Size = 15, Cells = Size * Size;
    const int Five = 5;

    /// <summary>The four lines through a point.</summary>
    public static readonly (int X, int Y)[] Lines = [(0, 1), (1, 0), (1, 1), (-1, 1)];

    public static ChessColor Other(this ChessColor color) => (ChessColor)(-(int)color);

    public static bool IsOn(int x, int y) => x is >= 0 and < Size && y is >= 0 and < Size;

    /// <summary>The colour of the stone at this point if it stands in a row of five or more.</summary>
    public static ChessColor WinnerAt(ChessColor[,] board, int x, int y) => RowAt(board, x, y).Count > 0 ? board[x, y] : ChessColor.None;

    /// <summary>The stones of the row that this one has made; none without five.</summary>
    public static List<(int X, int Y)> RowAt(ChessColor[,] board, int x, int y)
    {
        if (!IsOn(x, y) || board[x, y] == ChessColor.None) return [];
        foreach (var (dx, dy) in Lines)
        {
            int back = 0, on = 0;
            while (Same(-back - 1)) back++;
            while (Same(on + 1)) on++;
            if (back + 1 + on >= Five) return [.. Enumerable.Range(-back, back + 1 + on).Select(k => (x + k * dx, y + k * dy))];

            bool Same(int k) => IsOn(x + k * dx, y + k * dy) && board[x + k * dx, y + k * dy] == board[x, y];
        }
        return [];
    }
}
