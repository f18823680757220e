using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Finds ways over the cells of a grid. It always goes on from the cell that seems closest to the goal, and of several from the one found first,
/// so that the same house has the same ways. What it needs to remember it keeps for the next search.
/// </summary>
public sealed class PathFinder
{
    static readonly (int row, int column)[] sides = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <summary>Cells found by their distance from the goal: the first and the last of each, chained by <see cref="next"/>.</summary>
    int[] first = [], last = [], next = [], father = [], found = [];
    int search;

    /// <summary>The way from a cell to another, told backwards: from the cell before the goal to the start. Empty when there is none, or nothing to go.</summary>
    /// <param name="checkPassable">False lets him climb over furniture.</param>
    /// <param name="west">The first column that he may enter.</param>
    /// <param name="east">The one behind the last.</param>
    public List<Cell> FindPath(GameMapTile[,] tiles, Cell from, Cell to, bool checkPassable, int west = 0, int east = int.MaxValue)
    {
        var way = new List<Cell>();
        int height = tiles.GetLength(0), width = tiles.GetLength(1);
        // A cell that can't be entered would be looked for everywhere, in vain. One with furniture is good enough as an end:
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
                int cell = r * width + c;
                if (found[cell] == search || cell != goal && !IsOpen(tiles[r, c], checkPassable)) continue;
                found[cell] = search;
                father[cell] = at;
                if (cell == goal) return Tell(way, start, at, width);
                Add(cell, Distance((r, c), to), ref closest);
            }
        }
    }

    static bool IsOpen(GameMapTile tile, bool checkPassable) => tile.passable || !checkPassable && tile.placed;

    /// <summary>How far two cells seem to be apart. Every other row counts as moved by half a cell, which lets slanting ways look natural.</summary>
    public static int Distance(Cell one, Cell other)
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

    void Add(int cell, int distance, ref int closest)
    {
        if (first[distance] < 0) first[distance] = cell;
        else next[last[distance]] = cell;
        last[distance] = cell;
        next[cell] = -1;
        closest = Math.Min(closest, distance);
    }

    /// <summary>The cell to go on from, -1 when none is left.</summary>
    int Take(ref int closest)
    {
        while (closest < first.Length && first[closest] < 0) closest++;
        if (closest >= first.Length) return -1;
        int cell = first[closest];
        first[closest] = next[cell];
        return cell;
    }

    List<Cell> Tell(List<Cell> way, int start, int at, int width)
    {
        for (; ; at = father[at])
        {
            way.Add((at / width, at % width));
            if (at == start) return way;
        }
    }
}
