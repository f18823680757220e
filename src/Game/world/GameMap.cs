using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The grid of an area or of one room as it is now, with everything that stands there. Row 0 lies nearest to the player.</summary>
public sealed class GameMap(MapData data)
{
    /// <summary>How far around a square a free one is looked for.</summary>
    const int Reach = 15;

    public MapData Data { get; } = data;
    public GameMapTile[,] Tiles { get; } = data.EmptyTiles();

    public int Height => Tiles.GetLength(0);
    public int Width => Tiles.GetLength(1);

    public GameMapTile? this[Square at] => Tiles.At(at.Row, at.Column);
    public bool IsPassable(Square at) => this[at]?.passable == true;
    /// <summary>There is a floor, whatever stands on it.</summary>
    public bool HasFloor(Square at) => this[at] is { passable: true } or { placed: true };
    /// <summary>A piece of furniture leaves a way along its front, even through another piece: good enough to pass, but not to stay.</summary>
    public bool CanStand(Square at) => this[at] is { passable: true, placed: false };

    // ---- squares and the world --------------------------------------------------------------------

    /// <summary>The middle of a square, which need not lie on the grid. The tenth and eleventh columns meet at 0, whatever the width.</summary>
    public static Vector2 GetMapPosition(MapData data, Square at) =>
        new((at.Column - 9.5f) * data.factor, (at.Row - (data.tiles.GetLength(0) - 1) / 2f) * data.factor);

    public Vector2 GetPositionByMapTile(Square at) => GetMapPosition(Data, at);

    /// <summary>The square under a point of the world; beside the grid the closest one.</summary>
    public Square GetMapTileByPosition(Vector2 at)
    {
        // A point on the line between two squares belongs to the lower one.
        int column = (int)MathF.Ceiling(at.X / Data.factor + 10) - 1, row = (int)MathF.Ceiling(at.Y / Data.factor + Height / 2f) - 1;
        return (Math.Clamp(row, 0, Height - 1), Math.Clamp(column, 0, Width - 1));
    }

    // ---- ways out ---------------------------------------------------------------------------------

    /// <summary>Where somebody who stands there can go from here; NONE when no exit is within the range.</summary>
    public EnumArea GetTileAccess(Square at, int range) =>
        Data.accesses.Find(a => Math.Abs(a.x - at.Row) <= range && Math.Abs(a.y - at.Column) <= range)?.area ?? EnumArea.NONE;

    public Access? GetTargetAccess(EnumArea area) => Data.accesses.Find(a => a.area == area);

    // ---- free squares -----------------------------------------------------------------------------

    /// <summary>The closest square where somebody can stand, at a distance or beyond it; null when there is none near.</summary>
    /// <param name="west">The first column that will do.</param>
    /// <param name="east">The one behind the last.</param>
    public Square? GetNearestTile(Square at, int from = 0, int west = 0, int east = int.MaxValue)
    {
        if (from == 0 && Fits(at)) return at;
        for (int range = Math.Max(1, from); range <= Reach; range++)
            foreach (var square in Around(at, range))
                if (Fits(square)) return square;
        return null;

        bool Fits(Square square) => square.Column >= west && square.Column < east && CanStand(square);
    }

    /// <summary>The border of a square, once around from the left.</summary>
    public static IEnumerable<Square> Around(Square at, int range)
    {
        var (row, column) = at;
        for (int k = 0; k < range; k++) yield return (row + k, column - range);
        for (int k = -range; k <= range; k++) yield return (row + range, column + k);
        for (int k = range - 1; k > -range; k--) yield return (row + k, column + range);
        for (int k = range; k >= -range; k--) yield return (row - range, column + k);
        for (int k = 1 - range; k < 0; k++) yield return (row + k, column - range);
    }

    /// <summary>Any square where somebody can stand, between two columns; null when there is none.</summary>
    public Square? GetPassablePosition(Random random, int from = 0, int end = int.MaxValue)
    {
        end = Math.Min(end, Width);
        int free = 0, wanted = -1;
        // Counted first, then looked for: a list of all would be thrown away each time.
        for (int round = 0; round < 2; round++)
        {
            for (int row = 0; row < Height; row++)
                for (int column = from; column < end; column++)
                    if (CanStand((row, column)) && free++ == wanted) return (row, column);
            if (free == 0) return null;
            (wanted, free) = (random.Next(free), 0);
        }
        return null;
    }
}
