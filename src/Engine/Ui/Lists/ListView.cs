using System.Numerics;

namespace Lamplight.Engine;

/// <summary>What can be pressed, so that a list can tell of it.</summary>
public interface IPressable { Action? Tapped { get; set; } }

/// <summary>
/// Any number of rows, of which only those in sight exist. A cell is used again for other rows: all that it shows must be set in <see cref="OnFill"/>.
/// <code>
/// _list = new ListView&lt;ListRow&gt; { OnFill = Fill, OnTap = OnRowClick };
/// _list.Reload(people.Count);
/// </code>
/// </summary>
public class ListView<T> : Scroll where T : Element
{
    readonly int columns;
    readonly Func<T> make;
    readonly Dictionary<int, T> shown = [];
    readonly Stack<T> spare = [];
    readonly List<int> gone = [];
    float[]? tops;
    Vector2 cell;
    int count;

    public ListView(int columns = 1, Func<T>? make = null) => (this.columns, this.make) = (columns, make ?? Activator.CreateInstance<T>);

    /// <summary>Shows a row in a cell.</summary>
    public Action<T, int> OnFill { get; init; } = (_, _) => { };
    public Action<T>? OnTap { get; init; }
    public float Gap { get; init; } = 16;
    /// <summary>Free room around all rows.</summary>
    public float Padding { get; init; } = 8;
    /// <summary>Height of a row where they differ; without it all are as high as the first cell.</summary>
    public Func<int, float>? HeightOf { get; init; }
    public int Count => count;

    /// <summary>The row that a cell stands for now, or -1.</summary>
    public int IndexOf(T cell)
    {
        foreach (var (index, one) in shown)
            if (one == cell) return index;
        return -1;
    }

    /// <summary>The cell of a row, null while it is out of sight.</summary>
    public T? CellOf(int index) => shown.GetValueOrDefault(index);

    /// <summary>There are so many rows now, perhaps other ones.</summary>
    public void Reload(int count)
    {
        this.count = count;
        Release(_ => true);
        Measure();
        Offset = Offset;
        Lay();
    }

    /// <summary>The same rows show something else.</summary>
    public void Refresh()
    {
        foreach (var (index, one) in shown) OnFill(one, index);
    }

    public void ScrollTo(int index, bool glide = false)
    {
        var to = new Vector2(0, Top(index / columns) - Padding);
        if (glide) GlideTo(to); else Offset = to;
    }

    void Measure()
    {
        var width = Width - 2 * Padding;
        var model = spare.Count > 0 ? spare.Peek() : null;
        if (model == null && count > 0) spare.Push(model = Make());
        cell = new((width - Gap * (columns - 1)) / columns, model?.Height ?? 0);
        int rows = (count + columns - 1) / columns;
        tops = null;
        if (HeightOf != null)
        {
            tops = new float[rows + 1];
            for (int i = 0; i < rows; i++) tops[i + 1] = tops[i] + HeightOf(i) + Gap;
        }
        Content.Size = new(Width, rows == 0 ? 0 : Top(rows) - Gap + Padding);
    }

    float Top(int row) => Padding + (tops != null ? tops[Math.Clamp(row, 0, tops.Length - 1)] : row * (cell.Y + Gap));

    int RowAt(float y)
    {
        if (tops == null) return cell.Y + Gap > 0 ? (int)((y - Padding) / (cell.Y + Gap)) : 0;
        int at = Array.BinarySearch(tops, y - Padding);
        return at >= 0 ? at : ~at - 1;
    }

    T Make()
    {
        var made = make();
        made.Active = false;
        Content.Add(made);
        if (OnTap != null && made is IPressable pressable) pressable.Tapped = () => OnTap(made);
        return made;
    }

    void Release(Predicate<int> which)
    {
        gone.Clear();
        foreach (var index in shown.Keys)
            if (which(index)) gone.Add(index);
        foreach (int index in gone) { spare.Push(shown[index]); shown.Remove(index); }
    }

    protected override void OnScroll() => Lay();

    void Lay()
    {
        if (laidFor != Size && count > 0)
        {
            Release(_ => true);
            Measure();
        }
        laidFor = Size;
        int first = Math.Max(0, RowAt(Offset.Y)) * columns, last = Math.Min(count - 1, (RowAt(Offset.Y + Height) + 1) * columns - 1);
        Release(index => index < first || index > last);
        for (int i = first; i <= last; i++)
        {
            if (shown.ContainsKey(i)) continue;
            var one = spare.Count > 0 ? spare.Pop() : Make();
            shown[i] = one;
            one.At(Padding + i % columns * (cell.X + Gap), Top(i / columns));
            one.Size = new(columns == 1 || one.Width <= 0 ? cell.X : one.Width, HeightOf?.Invoke(i) ?? cell.Y);
            if (columns > 1) one.Position.X += (cell.X - one.Width) / 2;
            one.Active = true;
            OnFill(one, i);
        }
        foreach (var unused in spare) unused.Active = false;
    }

    Vector2 laidFor;

    protected override void LateTick()
    {
        if (laidFor != Size) Lay();
    }
}

/// <summary>Cells side by side in rows.</summary>
public class GridView<T>(int columns, Func<T>? make = null) : ListView<T>(columns, make) where T : Element;
