using System.Numerics;

namespace Lamplight.Engine;

/// <summary>
/// Equal cells in rows: <c>new Grid(5) { cells }</c>. A side without a length of its own follows the contents and can be read at once;
/// the cells take their places before the next picture, or with <see cref="Arrange"/>.
/// </summary>
/// <param name="columns">0 takes as many as fit into the width.</param>
public class Grid(int columns = 0, float gap = 16, float padding = 0) : Element
{
    (int, int, Vector2, Vector2) laid;

    public int Columns
    {
        get
        {
            if (columns > 0) return columns;
            float room = base.Size.X - 2 * padding, step = CellSize.X + gap;
            return room > 0 && step > 0 ? Math.Max(1, (int)((room + gap + 0.5f) / step)) : Math.Max(1, Count);
        }
        set => columns = value;
    }

    public int Rows => (Count + Columns - 1) / Columns;

    /// <summary>Where the rows lie if the grid is wider than they: 0 left, 0.5 in the middle. A last row that is not full begins with the others.</summary>
    public float Align { get; set; }

    /// <summary>Without it, all cells are as large as the first one.</summary>
    public Vector2 Cell { get; set; }

    Vector2 CellSize => Cell != default ? Cell : First()?.Size ?? default;

    int Count
    {
        get
        {
            int count = 0;
            for (int i = 0; i < Children.Count; i++)
                if (Children[i] is Element { Active: true }) count++;
            return count;
        }
    }

    Element? First()
    {
        for (int i = 0; i < Children.Count; i++)
            if (Children[i] is Element { Active: true } cell) return cell;
        return null;
    }

    Vector2 Needed
    {
        get
        {
            var cell = CellSize;
            int rows = Rows, wide = Math.Min(Columns, Count);
            return new Vector2(2 * padding) + new Vector2(wide * (cell.X + gap) - (wide > 0 ? gap : 0), rows * (cell.Y + gap) - (rows > 0 ? gap : 0));
        }
    }

    public override Vector2 Size
    {
        get
        {
            var given = base.Size;
            if (given is { X: > 0, Y: > 0 }) return given;
            var needed = Needed;
            return new(given.X > 0 ? given.X : needed.X, given.Y > 0 ? given.Y : needed.Y);
        }
        set => base.Size = value;
    }

    public void Arrange()
    {
        var cell = CellSize;
        int across = Columns, at = 0;
        laid = (Count, across, cell, Size);
        float left = padding + (Size.X - Needed.X) * Align;
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Element { Active: true } child) continue;
            if (Cell != default) child.Size = cell;
            child.Position = new Vector2(left + at % across * (cell.X + gap), padding + at / across * (cell.Y + gap)) + child.Pivot * child.Size;
            at++;
        }
    }

    protected override void OnActivated() => Arrange();

    protected override void LateTick()
    {
        if (laid != (Count, Columns, CellSize, Size)) Arrange();
    }
}
