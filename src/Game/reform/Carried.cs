using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A piece that the player carries over the grid: it jumps from cell to cell, and its marks say where it fits.</summary>
public sealed class Carried : Node
{
    readonly GameMap map;
    readonly CfgAreaFacility kind;
    readonly Func<GameMapTile, bool> isFree;
    readonly Sprite picture;
    readonly CellMarks free = new(), marks = new() { Order = 2 };

    public string Id => kind.Id;

    /// <param name="isOpen">Cells that the player may use at all.</param>
    public Carried(GameMap map, CfgAreaFacility kind, TileType type, Func<GameMapTile, bool> isOpen)
    {
        (this.map, this.kind) = (map, kind);
        isFree = tile => isOpen(tile) && tile.IsFree(type);
        Add(free);
        Add(picture = new Sprite(kind.iconRes) { Order = 1, Shadow = type == TileType.Place ? -1 : 0 });
        Add(marks);
        // It stays bright when it is carried by night; what is free lies on the ground, behind everything that stands.
        SetLayer(RenderLayer.NightVisible);
        free.Layer = RenderLayer.Normal;
        free.Depth = 49;
        ShowFree();
    }

    /// <summary>The cell on which it would stand.</summary>
    public Cell At
    {
        get;
        set
        {
            field = value;
            picture.Position = FootOf(map.Data, kind, value);
            ShowMarks();
        }
    }

    public bool Mirrored { get => picture.Flip; set => picture.Flip = value; }

    /// <summary>So many of its cells are taken or lie beside the ground.</summary>
    public int Taken { get; private set; }

    public Vector2 Foot => picture.Position;
    /// <summary>Of the picture, in units of the world.</summary>
    public Vector2 Size => picture.FullSize / World.Unit;

    /// <summary>Where the middle of the lower edge of a piece lies.</summary>
    public static Vector2 FootOf(MapData map, CfgAreaFacility kind, Cell at)
    {
        var foot = GameMap.GetMapPosition(map, at) - new Vector2(0, map.factor / 2);
        return kind.offset is [var x, var y] ? foot + new Vector2((float)x, (float)y) / 100 : foot;
    }

    /// <summary>Somebody has built nearby.</summary>
    public void Recheck()
    {
        ShowFree();
        ShowMarks();
    }

    /// <summary>The closest cell where it fits, the cell itself when there is none within reach.</summary>
    public Cell Closest(Cell wanted, int reach = 12)
    {
        if (Count(wanted) == 0) return wanted;
        for (int range = 1; range <= reach; range++)
            foreach (var cell in GameMap.Around(wanted, range))
                if (Count(cell) == 0) return cell;
        return wanted;
    }

    int Count(Cell at) => kind.disableArea.Count(c => !(map[(at.Row + c[1], at.Column + c[0])] is { } tile && isFree(tile)));

    void ShowFree() => free.Show(map, map.Tiles.Cast<GameMapTile>().Where(isFree).Select(tile => new Cell(tile._y, tile._x)), []);

    void ShowMarks()
    {
        var cells = kind.disableArea.Select(c => new Cell(At.Row + c[1], At.Column + c[0])).ToLookup(at => map[at] is { } tile && isFree(tile));
        Taken = cells[false].Count();
        marks.Show(map, cells[true], cells[false]);
    }
}
