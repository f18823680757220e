namespace Lamplight.Rules;

/// <summary>What a square can be free for.</summary>
public enum TileType { Pass, Place, Wall, Ground }

/// <summary>A square of an area as it is now.</summary>
public sealed class GameMapTile(int row, int column, int code)
{
    public readonly int _y = row, _x = column;
    public bool passable = (code & 1) != 0, placeable = (code & 2) != 0, isWall = (code & 4) != 0, isGround = (code & 8) != 0;
    /// <summary>Something stands here.</summary>
    public bool placed;

    public bool IsFree(TileType type) => type switch { TileType.Place => placeable, TileType.Wall => isWall, TileType.Ground => isGround, _ => true };
}

/// <summary>The squares of an area or a room, by row and column, and what is put on them.</summary>
public static class Tiles
{
    public static TileType TypeOf(int tag) => tag switch { 1 => TileType.Ground, 2 => TileType.Wall, _ => TileType.Place };

    extension(MapData map)
    {
        /// <summary>The squares with nothing on them.</summary>
        public GameMapTile[,] EmptyTiles()
        {
            var tiles = new GameMapTile[map.tiles.GetLength(0), map.tiles.GetLength(1)];
            for (int y = 0; y < tiles.GetLength(0); y++)
                for (int x = 0; x < tiles.GetLength(1); x++) tiles[y, x] = new(y, x, map.tiles[y, x]);
            return tiles;
        }
    }

    extension(GameMapTile[,] tiles)
    {
        public GameMapTile? At(int row, int column) =>
            row >= 0 && column >= 0 && row < tiles.GetLength(0) && column < tiles.GetLength(1) ? tiles[row, column] : null;
    }

    extension(CfgAreaFacility facility)
    {
        /// <summary>The squares that it takes at a place, as far as the map goes.</summary>
        public IEnumerable<GameMapTile> Cover(GameMapTile[,] tiles, int column, int row) =>
            facility.disableArea.Select(c => tiles.At(row + c[1], column + c[0])).OfType<GameMapTile>();

        /// <summary>Puts it on its squares, or takes it away and frees them.</summary>
        public void ApplyTile(GameMapTile[,] tiles, int column, int row, CfgReform kind, bool free) =>
            facility.ApplyTile(tiles, column, row, kind.tileType, kind.tag, free);

        public void ApplyTile(GameMapTile[,] tiles, int column, int row, TileType type, int tag, bool free)
        {
            var squares = facility.Cover(tiles, column, row).ToList();
            foreach (var square in squares)
            {
                if (type == TileType.Wall) square.isWall = free;
                else if (type == TileType.Ground) square.isGround = free;
                else if (type == TileType.Place) (square.placeable, square.passable, square.placed) = (free, free, !free);
            }
            if (tag < 3 || squares.Count == 0) return;
            // A way along its front and its left side, so that somebody gets there in a narrow corner too.
            int left = squares.Min(c => c._x) - 1, front = squares.Min(c => c._y) - 1;
            for (int x = left; x <= squares.Max(c => c._x); x++) Open(front, x);
            for (int y = front; y <= squares.Max(c => c._y); y++) Open(y, left);

            void Open(int y, int x) { if (tiles.At(y, x) is { } square) square.passable = true; }
        }
    }
}
