using Lamplight.Game;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class AStarTests : EngineTest
{
    static string Told(List<AStarNode>? path) => path == null ? "none" : string.Join(" ", path.Select(n => $"{n.nodeX}{n.nodeY}"));

    [Fact]
    public void A_way_goes_round_what_bars_it_and_comes_back_when_that_has_gone()
    {
        var grid = new AStarUtils(3, 3, isFourWay: false);
        var (from, to, middle) = (grid.GetNode(0, 0)!, grid.GetNode(2, 2)!, grid.GetNode(1, 1)!);
        Assert.Equal("22 11 00", Told(grid.FindPath(from, to)));
        var block = new AStarUnit();
        Assert.True(middle.AddUnit(block));
        Assert.False(middle.AddUnit(new() { isPassable = true }));
        Assert.Equal(4, grid.FindPath(from, to)!.Count);
        Assert.Equal("none", Told(grid.FindPath(from, middle)));
        middle.RemoveUnit(block);
        Assert.Equal("22 11 00", Told(grid.FindPath(from, to)));
        Assert.Equal("00", Told(grid.FindPath(from, from)));
        Assert.Equal(5, new AStarUtils(3, 3, isFourWay: true) is var four ? four.FindPath(four.GetNode(0, 0)!, four.GetNode(2, 2)!)!.Count : 0);
    }

    [Fact]
    public void A_guess_says_how_far_one_gets()
    {
        Assert.Equal((70, 52), (AStarUtils.Manhattan(0, 0, 3, 4), AStarUtils.Diagonal(0, 0, 3, 4)));
        var straight = new AStarUtils(5, 5, isFourWay: false);
        Assert.Equal(5, straight.WalkableRange(straight.GetNode(2, 2)!, 10).Count);
        var across = new AStarUtils(5, 5, isFourWay: false) { iAStarHeuristic = AStarUtils.Diagonal };
        Assert.Equal(9, across.WalkableRange(across.GetNode(2, 2)!, 14).Count);
    }

    /// <summary>Against a search that looks everywhere.</summary>
    [Fact]
    public void On_a_large_field_no_way_is_missed()
    {
        var random = new Random(7);
        var grid = new AStarUtils(20, 20, isFourWay: true);
        for (int x = 0; x < 20; x++)
            for (int y = 1; y < 20; y++)
                if (random.Next(3) == 0) grid.GetNode(x, y)!.AddUnit(new());
        var start = grid.GetNode(0, 0)!;
        var far = new Dictionary<AStarNode, int> { [start] = 1 };
        for (var todo = new Queue<AStarNode>([start]); todo.TryDequeue(out var at);)
            foreach (var next in grid.GetAdjacentNodes(at))
                if (next.walkable && far.TryAdd(next, far[at] + 1)) todo.Enqueue(next);
        for (int x = 0; x < 20; x++)
            for (int y = 0; y < 20; y++)
                if (grid.GetNode(x, y) is { walkable: true } end) Assert.Equal(far.GetValueOrDefault(end), grid.FindPath(start, end)?.Count ?? 0);
    }
}
