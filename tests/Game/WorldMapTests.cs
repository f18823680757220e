using System.Numerics;
using Lamplight.Game;
using Lamplight.Rules;

namespace Lamplight.Tests.Game;

public sealed class WorldMapTests
{
    static readonly Random chance = new(7);

    /// <summary>A drawing of a grid, its last line being row 0: '.' free, 'o' furniture, '#' wall.</summary>
    static GameMapTile[,] Grid(params string[] lines)
    {
        var tiles = new GameMapTile[lines.Length, lines[0].Length];
        for (int row = 0; row < lines.Length; row++)
            for (int column = 0; column < lines[0].Length; column++)
            {
                char what = lines[^(row + 1)][column];
                tiles[row, column] = new(row, column, what == '.' ? 1 : 0) { placed = what == 'o' };
            }
        return tiles;
    }

    [Theory]
    [InlineData(0, 0, 1, 0, 11)]
    [InlineData(1, 0, 0, 0, 11)]
    [InlineData(0, 0, 0, 1, 10)]
    [InlineData(0, 0, 2, 3, 36)]
    public void Distance_leans_every_other_row(int row1, int column1, int row2, int column2, int distance) =>
        Assert.Equal(distance, PathFinder.Distance((row1, column1), (row2, column2)));

    [Fact]
    public void A_way_is_told_backwards_without_its_goal()
    {
        var open = Grid("...", "...", "...");
        Assert.Equal([(0, 1), (0, 0)], new PathFinder().FindPath(open, (0, 0), (0, 2), true));
        Assert.Empty(new PathFinder().FindPath(open, (0, 0), (0, 0), true));
        Assert.Empty(new PathFinder().FindPath(open, (0, 0), (0, 3), true));
    }

    [Fact]
    public void Ways_are_those_of_the_plain_search()
    {
        var finder = new PathFinder();
        int found = 0;
        for (int i = 0; i < 400; i++)
        {
            int height = chance.Next(1, 30), width = chance.Next(1, 40), walls = chance.Next(5);
            var tiles = Grid([.. Enumerable.Range(0, height).Select(_ => string.Concat(Enumerable.Range(0, width).Select(_ => chance.Next(10) >= walls ? '.' : chance.Next(2) == 0 ? 'o' : '#')))]);
            Square from = (chance.Next(height), chance.Next(width)), to = (chance.Next(height), chance.Next(width));
            if (!tiles[to.Row, to.Column].passable) continue;
            bool checkPassable = chance.Next(2) == 0;
            var way = finder.FindPath(tiles, from, to, checkPassable);
            Assert.Equal(PlainSearch(tiles, from, to, checkPassable), way);
            found += way.Count > 0 ? 1 : 0;
        }
        Assert.True(found > 100);
    }

    /// <summary>Two plain lists; always on from the closest square, of several from the first in the list.</summary>
    static List<Square> PlainSearch(GameMapTile[,] tiles, Square from, Square to, bool checkPassable)
    {
        var fathers = new Dictionary<Square, Square>();
        var (open, closed) = (new List<Square>(), new List<Square>());
        for (var at = from; ; at = open.MinBy(c => PathFinder.Distance(c, to)))
        {
            closed.Add(at);
            open.Remove(at);
            foreach (Square next in new Square[] { (at.Row + 1, at.Column), (at.Row - 1, at.Column), (at.Row, at.Column + 1), (at.Row, at.Column - 1) })
            {
                if (tiles.At(next.Row, next.Column) is not { } tile || !tile.passable && (checkPassable || !tile.placed) || closed.Contains(next)) continue;
                fathers.TryAdd(next, at);
                if (!open.Contains(next)) open.Add(next);
                if (next != to) continue;
                var way = new List<Square>();
                for (var c = next; c != from; way.Add(c = fathers[c])) { }
                return way;
            }
            if (open.Count == 0) return [];
        }
    }

    [Fact]
    public void Cells_and_points_of_the_world_belong_together()
    {
        var map = new GameMap(new MapData { factor = 1, tiles = new int[7, 20] });
        Assert.Equal(new Vector2(-9.5f, -3), map.GetPositionByMapTile((0, 0)));
        Assert.Equal(new Vector2(9.5f, 3), map.GetPositionByMapTile((6, 19)));
        Assert.Equal((3, 3), map.GetMapTileByPosition(new(-6, 0)));
        Assert.Equal((0, 0), map.GetMapTileByPosition(new(-50, -50)));
        Assert.Equal((6, 19), map.GetMapTileByPosition(new(50, 50)));
        for (int row = 0; row < 7; row++)
            for (int column = 0; column < 20; column++) Assert.Equal((row, column), map.GetMapTileByPosition(map.GetPositionByMapTile((row, column))));
    }

    [Fact]
    public void The_closest_free_cell_is_looked_for_in_rings()
    {
        Assert.Equal([(5, 4), (6, 4), (6, 5), (6, 6), (5, 6), (4, 6), (4, 5), (4, 4)], GameMap.Around((5, 5), 1));
        Assert.Equal(40, GameMap.Around((5, 5), 5).Distinct().Count());
        var map = new GameMap(new MapData { factor = 1, tiles = new int[40, 40] });
        Assert.Null(map.GetNearestTile((5, 5)));
        map.Tiles[20, 5].passable = true;
        Assert.Equal((20, 5), map.GetNearestTile((5, 5)));
        Assert.Null(map.GetNearestTile((4, 5)));
        Assert.Equal((20, 5), map.GetNearestTile((20, 5)));
        Assert.Null(map.GetNearestTile((20, 5), from: 1));
    }
}
