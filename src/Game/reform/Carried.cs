using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A piece that the player carries over the grid: it jumps from square to square, and its marks say where it fits.</summary>
public sealed class Carried : Node
{
    readonly Site site;
    readonly CfgAreaFacility kind;
    readonly Func<GameMapTile, bool> isFree;
    readonly Sprite picture;
    readonly SquareMarks free, marks = new(SquareMarks.Kind.Piece);

    GameMap map => site.Map!;
    public string Id => kind.Id;

    public Carried(Site site, CfgAreaFacility kind, TileType type)
    {
        (this.site, this.kind) = (site, kind);
        var (from, end) = site.Columns;
        isFree = tile => tile._x >= from && tile._x < end && tile.IsFree(type);
        Add(free = new(type == TileType.Wall ? SquareMarks.Kind.Wall : SquareMarks.Kind.Ground));
        Add(picture = new Sprite(kind.iconRes) { Order = 1, Shadow = type == TileType.Place ? -1 : 0 });
        Add(marks);
        // It stays bright when it is carried by night; what is free lies on the ground, behind everything that stands.
        SetLayer(RenderLayer.NightVisible);
        free.Layer = RenderLayer.Normal;
        free.Depth = 49;
        ShowFree();
    }

    /// <summary>The square on which it would stand.</summary>
    public Square At
    {
        get;
        set
        {
            field = value;
            Stand();
            ShowMarks();
        }
    }

    public bool Mirrored { get => picture.Flip; set { picture.Flip = value; Stand(); } }

    void Stand() => picture.Position = FootOf(map.Data, kind, At, Mirrored);

    /// <summary>So many of its squares are taken or lie beside the ground.</summary>
    public int Taken { get; private set; }

    public bool HangsOrLies => kind.tag is 1 or 2;
    public string Picture => picture.Picture;
    public Vector2 Foot => picture.Position;
    /// <summary>Of the picture, in units of the world.</summary>
    public Vector2 Size => picture.FullSize / World.Unit;

    /// <summary>Where the middle of the lower edge of a piece lies.</summary>
    public static Vector2 FootOf(MapData map, CfgAreaFacility kind, Square at, bool mirrored = false)
    {
        var foot = GameMap.GetMapPosition(map, at) - new Vector2(0, map.factor / 2);
        return kind.offset is [var x, var y] ? foot + new Vector2(mirrored ? -(float)x : (float)x, (float)y) / 100 : foot;
    }

    /// <summary>Somebody has built nearby.</summary>
    public void Recheck()
    {
        ShowFree();
        ShowMarks();
    }

    /// <summary>The closest square where it fits; null when there is none within reach.</summary>
    /// <param name="suits">Asked about the point where it would stand.</param>
    public Square? Closest(Square wanted, Func<Vector2, bool> suits, int reach = 48)
    {
        for (int range = 0; range <= reach; range++)
            foreach (var square in range == 0 ? [wanted] : GameMap.Around(wanted, range))
                if (Count(square) == 0 && suits(FootOf(map.Data, kind, square))) return square;
        return null;
    }

    int Count(Square at) => kind.disableArea.Count(c => !(map[(at.Row + c[1], at.Column + c[0])] is { } tile && isFree(tile)));

    void ShowFree() => free.Show(map, map.Tiles.Cast<GameMapTile>().Where(isFree).Select(tile => new Square(tile._y, tile._x)), []);

    void ShowMarks()
    {
        var squares = kind.disableArea.Select(c => new Square(At.Row + c[1], At.Column + c[0])).ToLookup(at => map[at] is { } tile && isFree(tile));
        Taken = squares[false].Count();
        marks.Show(map, squares[true], squares[false]);
    }
}
