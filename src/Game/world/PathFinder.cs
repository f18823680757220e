using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Finds ways over the squares of a grid. It always goes on from the square that seems closest to the goal, and of several from the one found first,
/// so that the same house has the same ways. What it needs to remember it keeps for the next search.
/// </summary>
public sealed class PathFinder
{
    static readonly (int row, int column)[] sides = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <summary>Squares found by their distance from the goal: the first and the last of each, chained by <see cref="next"/>.</summary>
    int[] first = [], last = [], next = [], father = [], found = [];
    int search;

    /// <summary>The way from a square to another, told backwards: from the square before the goal to the start. Empty when there is none, or nothing to go.</summary>
    /// <param name="checkPassable">False lets him climb over furniture.</param>
    /// <param name="west">The first column that he may enter.</param>
    /// <param name="east">The one behind the last.</param>
    public List<Square> FindPath(GameMapTile[,] tiles, Square from, Square to, bool checkPassable, int west = 0, int east = int.MaxValue)
    {
        var way = new List<Square>();
        int height = tiles.GetLength(0), width = tiles.GetLength(1);
        // A square that can't be entered would be looked for everywhere, in vain. One with furniture is good enough as an end:
        // whoever sits there gets up and need not climb over all the rest.
        if (from == to || tiles.At(from.Row, from.Column) == null || tiles.At(to.Row, to.Column) is not { } target || !IsOpen(target, false)) return way;
        Prepare(height, width);
        int start = from.Row * width + from.Column, goal = to.Row * width + to.Column, closest = int.MaxValue;
        found[start] = search;
        for (int at = start; ; at = Take(ref closest))
        {
            if (at < 0) return way;
            var (row, column) = (at / width, at % width);
            foreach (var (up, right) in sides)
            {
                int r = row + up, c = column + right;
                if ((uint)r >= (uint)height || (uint)c >= (uint)width || c < west || c >= east) continue;
                int square = r * width + c;
                if (found[square] == search || square != goal && !IsOpen(tiles[r, c], checkPassable)) continue;
                found[square] = search;
                father[square] = at;
                if (square == goal) return Tell(way, start, at, width);
                Add(square, Distance((r, c), to), ref closest);
            }
        }
    }

    static bool IsOpen(GameMapTile tile, bool checkPassable) => tile.passable || !checkPassable && tile.placed;

    /// <summary>How far two squares seem to be apart. Every other row counts as moved by half a square, which lets slanting ways look natural.</summary>
    public static int Distance(Square one, Square other)
    {
        int up = 10 * (one.Row - other.Row), right = 10 * (other.Column - one.Column) + 5 * (other.Row % 2) - 5 * (one.Row % 2);
        return (int)MathF.Sqrt(up * up + right * right);
    }

    void Prepare(int height, int width)
    {
        if (found.Length < height * width)
        {
            (next, father, found) = (new int[height * width], new int[height * width], new int[height * width]);
            search = 0;
        }
        search++;
        int farthest = Distance(default, (height, width)) + 1;
        if (first.Length < farthest) (first, last) = (new int[farthest], new int[farthest]);
        Array.Fill(first, -1);
    }

    void Add(int square, int distance, ref int closest)
    {
        if (first[distance] < 0) first[distance] = square;
        else next[last[distance]] = square;
        last[distance] = square;
        next[square] = -1;
        closest = Math.Min(closest, distance);
    }

    /// <summary>The square to go on from, -1 when none is left.</summary>
    int Take(ref int closest)
    {
        while (closest < first.Length && first[closest] < 0) closest++;
        if (closest >= first.Length) return -1;
        int square = first[closest];
        first[closest] = next[square];
        return square;
    }

    List<Square> Tell(List<Square> way, int start, int at, int width)
    {
        for (; ; at = father[at])
        {
            way.Add((at / width, at % width));
            if (at == start) return way;
        }
    }
}
