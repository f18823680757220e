using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Something that stands on a cell and may bar it.</summary>
public sealed class AStarUnit
{
    public bool isPassable;
}

/// <summary>A cell, and what the present search knows of it.</summary>
public sealed class AStarNode(int x, int y)
{
    public readonly int nodeX = x, nodeY = y;
    public readonly List<AStarUnit> units = [];
    public AStarNode? parentNode;
    public int f, g;
    /// <summary>Below the number of the present search: not seen by it. The number itself: open. One more: done.</summary>
    internal int searchPathCheckNum;

    public bool walkable => units.TrueForAll(u => u.isPassable);

    /// <summary>False where the way is barred already, or for who stands there.</summary>
    public bool AddUnit(AStarUnit unit)
    {
        if (!walkable || units.Contains(unit)) return false;
        units.Add(unit);
        return true;
    }

    public bool RemoveUnit(AStarUnit unit) => units.Remove(unit);
}

/// <summary>Finds ways over a plain grid by A*. The house has its own finder; this one is for trying things out.</summary>
/// <param name="isFourWay">Nobody goes across corners.</param>
public sealed class AStarUtils(int numCols, int numRows, bool isFourWay)
{
    public const int STRAIGHT_COST = 10, DIAG_COST = 14;

    readonly AStarNode[] nodes = [.. from x in Enumerable.Range(0, numCols) from y in Enumerable.Range(0, numRows) select new AStarNode(x, y)];
    readonly PriorityQueue<AStarNode, int> open = new();
    int searchPathCheckNum;

    /// <summary>Guesses what is still to go from one cell to another.</summary>
    public Func<int, int, int, int, int> iAStarHeuristic { get; init; } = Manhattan;

    public AStarNode? GetNode(int x, int y) => x >= 0 && y >= 0 && x < numCols && y < numRows ? nodes[x * numRows + y] : null;

    public static int Manhattan(int x1, int y1, int x2, int y2) => STRAIGHT_COST * (Math.Abs(x1 - x2) + Math.Abs(y1 - y2));

    public static int Diagonal(int x1, int y1, int x2, int y2)
    {
        int dx = Math.Abs(x1 - x2), dy = Math.Abs(y1 - y2);
        return DIAG_COST * Math.Min(dx, dy) + STRAIGHT_COST * Math.Abs(dx - dy);
    }

    public IEnumerable<AStarNode> GetAdjacentNodes(AStarNode node)
    {
        for (int x = node.nodeX - 1; x <= node.nodeX + 1; x++)
            for (int y = node.nodeY - 1; y <= node.nodeY + 1; y++)
                if (GetNode(x, y) is { } next && next != node && (!isFourWay || x == node.nodeX || y == node.nodeY)) yield return next;
    }

    /// <summary>From the end back to the start, both included; null when there is no way.</summary>
    public List<AStarNode>? FindPath(AStarNode start, AStarNode end)
    {
        int number = searchPathCheckNum += 2;
        open.Clear();
        (start.g, start.f, start.parentNode, start.searchPathCheckNum) = (0, Estimate(start), null, number + 1);
        for (var current = start; current != end;)
        {
            foreach (var next in GetAdjacentNodes(current))
            {
                int g = current.g + (next.nodeX == current.nodeX || next.nodeY == current.nodeY ? STRAIGHT_COST : DIAG_COST);
                bool seen = next.searchPathCheckNum >= number;
                if (!next.walkable || seen && next.g <= g) continue;
                (next.g, next.f, next.parentNode) = (g, g + Estimate(next), current);
                if (seen && next.searchPathCheckNum > number) continue;
                next.searchPathCheckNum = number;
                open.Enqueue(next, next.f);
            }
            // Whoever was found again on a shorter way lies there twice.
            do
            {
                if (open.TryDequeue(out current!, out _)) continue;
                Log.Error($"路径不可达：({start.nodeX},{start.nodeY})====>({end.nodeX},{end.nodeY})");
                return null;
            }
            while (current.searchPathCheckNum > number);
            current.searchPathCheckNum = number + 1;
        }
        var path = new List<AStarNode>();
        for (var at = end; at != null; at = at == start ? null : at.parentNode) path.Add(at);
        return path;

        int Estimate(AStarNode node) => iAStarHeuristic(node.nodeX, node.nodeY, end.nodeX, end.nodeY);
    }

    /// <summary>The cells that are guessed to be no further away than that, and all on the way to them.</summary>
    public List<AStarNode> WalkableRange(AStarNode start, int costLimit)
    {
        int reach = costLimit / STRAIGHT_COST;
        return
        [
            .. nodes.Where(n => n.walkable && Math.Abs(n.nodeX - start.nodeX) <= reach && Math.Abs(n.nodeY - start.nodeY) <= reach
                    && iAStarHeuristic(start.nodeX, start.nodeY, n.nodeX, n.nodeY) <= costLimit)
                .SelectMany(n => FindPath(start, n) ?? []).Distinct(),
        ];
    }
}
