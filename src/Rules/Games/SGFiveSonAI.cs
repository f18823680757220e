namespace Lamplight.Rules;

/// <summary>Plays five in a row: rates each free point by the rows a stone would make there, for both colours.</summary>
public static class SGFiveSonAI
{
    const int Reach = 4, HighestDifficulty = 10;
    /// <summary>Room for the number of lines, four at most.</summary>
    const int Bits = 3;

    public readonly record struct Point(int x, int y)
    {
        public override string ToString() => $"({x},{y})";
    }

    public readonly record struct PointScore(int x, int y, int score);

    /// <summary>What stands in a line. CH is open at one end, HUO at both; a row closed at both ends is worth no more than a single stone.</summary>
    enum Row { SINGLE, CH_2, HUO_2, CH_3, HUO_3, CH_4, HUO_4, CHENG_5 }

    /// <summary>What a stone of this colour is worth at a free point, 0 to 100.</summary>
    /// <param name="pro">Sees rows with a gap too.</param>
    public static int GetScoreAtPoint(ChessColor[,] board, ChessColor c, int row, int column, bool pro)
    {
        int rows = 0;
        foreach (var (dx, dy) in FiveSon.Lines) rows += 1 << Bits * (int)new Line(board, c, row, column, dx, dy).Rate(pro);
        int Count(Row row) => rows >> Bits * (int)row & (1 << Bits) - 1;

        if (Count(Row.CHENG_5) > 0) return 100;
        if (Count(Row.HUO_4) > 0 || Count(Row.CH_4) > 1 || Count(Row.CH_4) > 0 && Count(Row.HUO_3) > 0) return 90;
        if (Count(Row.HUO_3) > 1) return 80;
        if (Count(Row.CH_3) > 0 && Count(Row.HUO_3) > 0) return 70;
        if (Count(Row.CH_4) > 0) return 60;
        if (Count(Row.HUO_3) > 0) return 50;
        if (Count(Row.HUO_2) > 1) return 40;
        if (Count(Row.CH_3) > 0) return 30;
        if (Count(Row.HUO_2) > 0) return 20;
        return Count(Row.CH_2) > 0 ? 10 : 0;
    }

    /// <summary>A line through a point on which a stone is thought to stand. Places count from that point.</summary>
    readonly struct Line(ChessColor[,] board, ChessColor c, int x, int y, int dx, int dy)
    {
        bool Has(int k) => FiveSon.IsOn(x + k * dx, y + k * dy);
        ChessColor At(int k) => k == 0 ? c : board[x + k * dx, y + k * dy];

        public Row Rate(bool pro)
        {
            var (low, lowOpen, before) = Scan(-1, pro);
            var (high, highOpen, after) = Scan(1, pro);
            if (!pro) return Kind(before + 1 + after, lowOpen, highOpen);

            var best = Row.SINGLE;
            for (int s = low; s <= 0; s++)
            {
                int count = 0;
                for (int k = s; k <= Math.Min(s + Reach, high); k++) if (At(k) == c) count++;
                bool whole = s + Reach <= high;
                if (whole) (lowOpen, highOpen) = (At(s) != c, At(s + Reach) != c);
                // Own stones at both ends of five points with a gap between them: one more closes it.
                bool broken = whole && !lowOpen && !highOpen && count is 3 or 4;
                var row = Kind(count, lowOpen || broken, highOpen);
                if (row > best) best = row;
            }
            return best;
        }

        /// <summary>Looks to one side: the last own stone there, whether the row is open, and how many own stones were met.</summary>
        (int End, bool Open, int Count) Scan(int side, bool pro)
        {
            var (end, open, count) = (0, false, 0);
            for (int k = 1; k <= Reach && Has(k * side); k++)
            {
                var stone = At(k * side);
                if (stone == c)
                {
                    (end, count) = (k * side, count + 1);
                    if (k == Reach || !Has((k + 1) * side)) open = false;
                }
                else if (stone == ChessColor.None)
                {
                    open = true;
                    if (!pro) break;
                }
                else
                {
                    if (At((k - 1) * side) == c) open = false;
                    break;
                }
            }
            return (end, open, count);
        }

        static Row Kind(int count, bool low, bool high) =>
            count >= 5 ? Row.CHENG_5
            : count < 2 || !low && !high ? Row.SINGLE
            : (Row)(2 * count - (low && high ? 2 : 3));
    }

    /// <summary>The best point for a colour: its own best, unless the other's best is worth more. Null on a full board.</summary>
    public static Point? GetPoint(ChessColor[,] board, ChessColor c, ChessColor cc, bool pro, Random random)
    {
        var attack = Rate(board, c, pro, random);
        if (attack.Count == 0) return null;
        var defence = Rate(board, cc, pro, random);
        var best = defence.Max(p => p.score) > attack.Max(p => p.score) ? defence : attack;
        int score = best.Max(p => p.score);
        var equal = best.FindAll(p => p.score == score);
        return pro || score == 0 ? GetClosePoint(board, equal) : new(equal[0].x, equal[0].y);
    }

    /// <summary>All free points, in an order that differs each time: of equal ones the first is played.</summary>
    static List<PointScore> Rate(ChessColor[,] board, ChessColor c, bool pro, Random random)
    {
        var list = new List<PointScore>(FiveSon.Cells);
        bool up = random.NextSingle() > 0.5f;
        for (int i = 0; i < FiveSon.Size; i++)
        {
            int x = up ? i : FiveSon.Size - 1 - i;
            bool down = random.NextSingle() > 0.5f;
            for (int j = 0; j < FiveSon.Size; j++)
            {
                int y = down ? j : FiveSon.Size - 1 - j;
                if (board[x, y] == ChessColor.None) list.Add(new(x, y, GetScoreAtPoint(board, c, x, y, pro)));
            }
        }
        return list;
    }

    /// <summary>The point next to the middle of all stones; on an empty board to that of the board.</summary>
    public static Point GetClosePoint(ChessColor[,] board, List<PointScore> list)
    {
        var (x, y, count) = (0.0, 0.0, 0);
        for (int i = 0; i < FiveSon.Size; i++)
            for (int j = 0; j < FiveSon.Size; j++)
                if (board[i, j] != ChessColor.None) (x, y, count) = (x + i, y + j, count + 1);
        (x, y) = count > 0 ? (x / count, y / count) : (FiveSon.Size / 2, FiveSon.Size / 2);
        var close = list.MinBy(p => (p.x - x) * (p.x - x) + (p.y - y) * (p.y - y));
        return new(close.x, close.y);
    }

    /// <summary>A move of somebody who plays as well as his difficulty, 1 to 10, says; null on a full board.</summary>
    public static Point? RequestMove(ChessColor[,] board, ChessColor color, int difficulty, Random random)
    {
        int stones = board.Cast<ChessColor>().Count(c => c != ChessColor.None);
        if (stones == 0) return new(FiveSon.Size / 2 + random.Next(-2, 2), FiveSon.Size / 2 + random.Next(-2, 2));

        var (careless, slips) = Weakness(difficulty, stones);
        float r = random.NextSingle();
        var best = GetPoint(board, color, color.Other(), r > careless, random);
        if (best is not { } point || r >= slips) return best;

        List<Point> near = [];
        for (int x = point.x - 1; x <= point.x + 1; x++)
            for (int y = point.y - 1; y <= point.y + 1; y++)
                if (FiveSon.IsOn(x, y) && board[x, y] == ChessColor.None) near.Add(new(x, y));
        return random.Pick(near);
    }

    /// <summary>How often somebody overlooks rows with a gap, and how often his paw slips. Both grow as the board fills.</summary>
    public static (float Careless, float Slips) Weakness(int difficulty, int stones)
    {
        int d = Math.Clamp(difficulty, 1, HighestDifficulty);
        float full = Math.Clamp((stones - (d + 10)) / (3f * d + 30), 0, 1), from = 3 * full + 5.5f;
        return (Lerp(1, 0.25f * full, (d - from) / (HighestDifficulty - from)), Lerp(0.25f * full + 0.25f, 0, d / (4.5f * full + 5.5f)));
    }

    static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
}
