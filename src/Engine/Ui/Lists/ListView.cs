using System.Numerics;

namespace Lamplight.Engine;

/// <summary>
/// Any number of rows, of which only those in sight exist. A cell is used again for other rows: all that it shows must be set in <see cref="OnFill"/>.
/// <code>
/// _list = new ListView&lt;ListRow&gt; { OnFill = Fill, OnTap = OnRowClick };
/// _list.Reload(people.Count);
/// </code>
/// With <c>sideways</c> the rows stand side by side and the list is pushed to the left.
/// </summary>
public class ListView<T> : Scroll where T : Element
{
    readonly int columns;
    readonly bool sideways;
    readonly Func<T> make;
    readonly Dictionary<int, (T Cell, int Filled)> shown = [];
    readonly Stack<T> spare = [];
    readonly List<int> gone = [];
    /// <summary>Never shown: it tells how large an empty cell is.</summary>
    T? model;
    float[]? tops;
    Vector2 cell, laidFor;
    float column;
    int count, version;
    bool laying;

    public ListView(int columns = 1, Func<T>? make = null, bool sideways = false) : base(horizontal: sideways, vertical: !sideways) =>
        (this.columns, this.make, this.sideways) = (columns, make ?? Activator.CreateInstance<T>, sideways);

    /// <summary>Shows a row in a cell.</summary>
    public Action<T, int> OnFill { get; init; } = (_, _) => { };
    public Action<T>? OnTap { get; init; }
    public float Gap { get; init; } = 16;
    /// <summary>Free room around all rows.</summary>
    public float Padding { get; init; } = 8;
    /// <summary>Height of a cell where they differ, sideways its width; without it all are as an empty one.</summary>
    public Func<int, float>? HeightOf { get; init; }
    public int Count => count;

    /// <summary>The row that a cell stands for now, or -1.</summary>
    public int IndexOf(T cell)
    {
        foreach (var (index, one) in shown)
            if (one.Cell == cell) return index;
        return -1;
    }

    /// <summary>The cell of a row, null while it is out of sight.</summary>
    public T? CellOf(int index) => shown.GetValueOrDefault(index).Cell;

    /// <summary>There are so many rows now, perhaps other ones.</summary>
    public void Reload(int count)
    {
        (this.count, laidFor) = (count, default);
        Refresh();
    }

    /// <summary>The same rows show something else.</summary>
    public void Refresh()
    {
        version++;
        Lay();
    }

    /// <param name="centred">In the middle of what is seen, not at its start.</param>
    public void ScrollTo(int index, bool glide = false, bool centred = false)
    {
        if (laidFor != Size || laidFor == default) Measure();
        int row = index / columns;
        var to = Turned(new(0, centred ? (Top(row) + Top(row + 1) - Gap - Turned(Size).Y) / 2 : Top(row) - Padding));
        if (glide) GlideTo(to); else Offset = to;
    }

    // ---- places ---------------------------------------------------------------------------------

    // All places are counted as in a list that runs down.
    Vector2 Turned(Vector2 v) => sideways ? new(v.Y, v.X) : v;

    int Rows => (count + columns - 1) / columns;

    void Measure()
    {
        if (model == null && count > 0)
        {
            Content.Add(model = make());
            model.Active = false;
        }
        float across = Turned(Size).X;
        column = (across - 2 * Padding - Gap * (columns - 1)) / columns;
        if (model != null)
        {
            var own = model.SizeDelta;
            float wide = (columns > 1 || sideways) && Turned(model.Size).X is > 0 and var set ? set : column;
            model.SizeDelta = Turned(Turned(own) with { X = wide });
            cell = new(wide, Turned(model.Size).Y);
            model.SizeDelta = own;
        }
        tops = null;
        if (HeightOf != null)
        {
            tops = new float[Rows + 1];
            for (int i = 0; i < count; i++) tops[i / columns + 1] = Math.Max(tops[i / columns + 1], HeightOf(i));
            for (int i = 0; i < Rows; i++) tops[i + 1] += tops[i] + Gap;
        }
        Content.Size = Turned(new(across, count == 0 ? 0 : Top(Rows) - Gap + Padding));
    }

    float Top(int row) => Padding + (tops != null ? tops[Math.Clamp(row, 0, tops.Length - 1)] : row * (cell.Y + Gap));

    int RowAt(float y)
    {
        if (tops == null) return cell.Y + Gap > 0 ? (int)((y - Padding) / (cell.Y + Gap)) : 0;
        int at = Array.BinarySearch(tops, y - Padding);
        return at >= 0 ? at : ~at - 1;
    }

    void Put(T one, int index)
    {
        one.Size = Turned(new(cell.X, HeightOf?.Invoke(index) ?? cell.Y));
        one.Position = Turned(new(Padding + index % columns * (column + Gap) + (column - cell.X) / 2, Top(index / columns))) + one.Pivot * one.Size;
    }

    // ---- cells ----------------------------------------------------------------------------------

    T Make()
    {
        var made = make();
        Content.Add(made);
        if (OnTap == null) return made;
        var tapped = () => OnTap(made);
        if (made is Pressable pressable) pressable.Tapped = tapped;
        else
        {
            var ground = new Pressable { Tapped = tapped }.Fill();
            made.Add(ground);
            ground.ToBack();
        }
        return made;
    }

    protected override void OnScroll() => Lay();

    void Lay()
    {
        // Filling a cell may move or reload the list; that is done before the next picture.
        if (laying) { laidFor = default; return; }
        // Without a size there is nothing to be seen yet.
        if (Size is not { X: > 0, Y: > 0 }) return;
        laying = true;
        try
        {
            bool moved = laidFor != Size;
            if (moved)
            {
                laidFor = Size;
                Measure();
                Tighten();
            }
            Fill(moved);
        }
        finally { laying = false; }
    }

    void Fill(bool moved)
    {
        float from = Turned(Offset).Y;
        int first = Math.Max(0, RowAt(from)) * columns, last = Math.Min(count - 1, (RowAt(from + Turned(Size).Y) + 2) * columns - 1);
        gone.Clear();
        foreach (int index in shown.Keys)
            if (index < first || index > last) gone.Add(index);
        foreach (int index in gone)
        {
            spare.Push(shown[index].Cell);
            shown.Remove(index);
        }
        for (int i = first; i <= last; i++)
        {
            bool kept = shown.TryGetValue(i, out var one);
            if (!kept) one = (spare.TryPop(out var free) ? free : Make(), -1);
            if (!kept || moved) Put(one.Cell, i);
            if (one.Filled == version) continue;
            shown[i] = (one.Cell, version);
            one.Cell.Active = true;
            try { OnFill(one.Cell, i); }
            catch (Exception e) { Log.Error(e); }
        }
        foreach (var unused in spare) unused.Active = false;
    }

    protected override void LateTick()
    {
        if (laidFor != Size) Lay();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        laidFor = default;
    }
}

/// <summary>Cells side by side in rows.</summary>
public class GridView<T>(int columns, Func<T>? make = null) : ListView<T>(columns, make) where T : Element;
