using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>
/// Lays out its parts one after the other. What was placed by hand (<c>.At</c>, <c>.Pin</c>, <c>.Fill</c>) stays there.
/// What has no length of its own takes the room that is left. It follows every change of the parts before the next picture;
/// <see cref="Arrange"/> does so at once.
/// </summary>
public abstract class Flow(float gap, float padding = 0) : Element
{
    sealed class Slot
    {
        public bool Free;
        public Vector2 Given, Set;
    }

    readonly Dictionary<Element, Slot> slots = [];
    Vector2 content;

    protected float Gap => gap;

    public override Vector2 Size
    {
        get
        {
            var given = base.Size;
            return new(given.X > 0 ? given.X : content.X, given.Y > 0 ? given.Y : content.Y);
        }
        set => base.Size = value;
    }

    /// <summary>Places the parts and tells how much room they took.</summary>
    /// <param name="room">What there is; 0 for as much as they need.</param>
    protected abstract Vector2 Lay(List<Element> parts, Vector2 room);

    public void Arrange()
    {
        if (Parent is Flow above) above.Arrange();
        else Arrange(base.Size);
    }

    void Arrange(Vector2 room, bool tight = false)
    {
        Tight = tight;
        var parts = Parts();
        var edge = new Vector2(padding);
        content = Lay(parts, Vector2.Max(default, room - 2 * edge)) + 2 * edge;
        if (padding != 0)
            foreach (var part in parts) part.Position += edge;
    }

    List<Element> Parts()
    {
        var parts = new List<Element>();
        foreach (var child in Children)
            if (child is Element { Active: true } part && !SlotOf(part).Free) parts.Add(part);
        return parts;
    }

    /// <summary>A row in which nothing is to be seen takes no room.</summary>
    protected bool IsBare(Element part) => part is Row row && row.Parts().TrueForAll(p => p is Space) && slots[part].Given.Y == 0;

    Slot SlotOf(Element part)
    {
        if (slots.TryGetValue(part, out var slot))
        {
            if (part.SizeDelta != slot.Set) slot.Given = slot.Set = part.SizeDelta;
            return slot;
        }
        if (slots.Count > 2 * Children.Count + 8)
            foreach (var gone in slots.Keys.Where(p => p.Parent != this).ToList()) slots.Remove(gone);
        return slots[part] = new Slot
        {
            Free = part.Position != default || part.AnchorMin != default || part.AnchorMax != default,
            Given = part.SizeDelta,
            Set = part.SizeDelta,
        };
    }

    /// <summary>Gives a part a width or height, or back its own with 0, and reads the size that it then has.</summary>
    /// <param name="tight">That is less width than its texts want.</param>
    protected Vector2 Fit(Element part, float width, float height, bool tight = false)
    {
        var slot = slots[part];
        part.SizeDelta = slot.Set = new(width > 0 ? width : slot.Given.X, height > 0 ? height : slot.Given.Y);
        if (part is Flow flow) flow.Arrange(part.SizeDelta, tight);
        if (part is Label { Wrap: true } text && width > 0 && slot.Given.Y == 0 && height == 0) part.SizeDelta = slot.Set = new(width, text.HeightFor(width));
        return part.Size;
    }

    /// <summary>It was given less width than its texts want.</summary>
    protected bool Tight { get; private set; }

    /// <summary>True when a text of one line is in it, which can do with less than it wants.</summary>
    protected bool Yields(Element part) => SlotOf(part).Given.X == 0 && (part is Label { Wrap: false } || part is Flow flow && flow.Parts().Exists(flow.Yields));

    /// <summary>A long name becomes smaller, and at last ends with "…", before it pushes a button out of the window.</summary>
    protected Vector2 Squeeze(Element part, float width)
    {
        if (part is Label text) (text.Least, text.Cuts) = (text.Least > 0 ? text.Least : Math.Min(text.FontSize, Ink.Note), true);
        return Fit(part, Math.Max(1, width), 0, tight: true);
    }

    /// <summary>True when a part wants the width that is left.</summary>
    protected bool Stretches(Element part) => slots[part].Given.X == 0 && part switch
    {
        Picture => false,
        Label text => text.Wrap,
        Flow flow => flow.Wide,
        _ => Fit(part, 0, 0).X == 0,
    };

    /// <summary>True when some part inside makes use of any width.</summary>
    protected virtual bool Wide => Parts().Exists(Stretches);

    protected override void OnActivated()
    {
        // What is gone only for this moment is back before the first picture, as if nothing had changed.
        seen = 0;
        if (Parent is not Flow) Arrange(base.Size);
    }

    protected override void LateTick()
    {
        if (Parent is not Flow && Moved()) Arrange(base.Size);
    }

    long seen;

    /// <summary>True once after a part has changed its size or come or gone.</summary>
    internal bool Moved()
    {
        long now = Look();
        if (now == seen) return false;
        seen = now;
        return true;
    }

    long Look()
    {
        long sum = HashCode.Combine(base.Size, Children.Count);
        foreach (var child in Children)
        {
            // A new part of the same size has to be placed, too.
            sum = sum * 31 + child.GetHashCode();
            if (child is Element { Active: true } part)
                sum = sum * 31 + (part is Flow flow ? flow.Look() : part is Label text && (text.Wrap || text.Cuts) ? HashCode.Combine(text.Text, text.SizeDelta) : part.Size.GetHashCode());
            else sum = sum * 31 + 7;
        }
        return sum;
    }
}

/// <summary>
/// Parts below each other. Several without a height of their own lie over each other in what is left: a list, and what stands there when it is empty.
/// A list gets its bar beside it; as the last part it goes on to the edge of the paper, so that a row that is cut shows that there are more.
/// </summary>
public class Column(float gap = 16, float padding = 0) : Flow(gap, padding)
{
    /// <summary>The free room around the rows of a list, in which their rings and badges lie.</summary>
    const float Rim = 8;

    readonly Dictionary<Scroll, ScrollBar> bars = [];

    Foot? foot;

    /// <summary>How high the field below the last row is.</summary>
    internal float Blank => foot?.Blank ?? 0;
    /// <summary>So much of the room below a list at the end may use.</summary>
    internal float Below;
    /// <summary>Some part takes all the height that there is.</summary>
    public bool Fills { get; private set; }

    protected override Vector2 Lay(List<Element> parts, Vector2 room)
    {
        float width = room.X, high = 0;
        foot = parts.Find(p => p is Foot) as Foot;
        if (foot != null) parts.Remove(foot);
        parts.RemoveAll(IsBare);
        var sizes = new Vector2[parts.Count];
        if (width == 0)
            foreach (var part in parts) width = Math.Max(width, Fit(part, 0, 0).X);
        int fillers = 0;
        for (int i = 0; i < parts.Count; i++)
        {
            sizes[i] = Fit(parts[i], Stretches(parts[i]) ? width : 0, 0);
            if (Tight && sizes[i].X > width + 1 && Yields(parts[i])) sizes[i] = Squeeze(parts[i], width);
            if (sizes[i].Y == 0) fillers++;
            high += sizes[i].Y + (sizes[i].Y > 0 || fillers == 1 ? Gap : 0);
        }
        high -= Gap;
        Fills = fillers > 0;
        var filling = new List<Element>();
        float rest = Math.Max(0, room.Y - high), y = 0, filled = -1;
        for (int i = 0; i < parts.Count; i++)
        {
            var part = parts[i];
            float at = y;
            bool own = sizes[i].Y > 0;
            if (own) y += sizes[i].Y + Gap;
            else
            {
                if (filled < 0) { filled = y; y += rest + Gap; }
                at = filled;
                filling.Add(part);
                sizes[i] = Fit(part, sizes[i].X, part is Empty && foot != null ? Foot.Above(rest) : rest);
            }
            part.Position = new Vector2((width - sizes[i].X) * part.Pivot.X, at) + part.Pivot * sizes[i];
            if (part is not Scroll { Vertical: true, Zoom: 0 } list) continue;
            if (own) Mark(list, at, width, sizes[i].Y);
            else if (rest > 0) Lay(list, at, width, rest + (i == parts.Count - 1 ? Below : 0));
        }
        foreach (var (list, bar) in bars) bar.Active = parts.Contains(list);
        bool ends = filled < 0 || filled + rest > room.Y - 1;
        if (room.Y > 0) foot?.Stand(width, filled < 0 ? y : filled, ends ? room.Y + Below : filled + rest + Gap - 16, filling);
        return new(width, room.Y > 0 && fillers > 0 ? room.Y : Math.Max(0, high));
    }

    void Lay(Scroll list, float y, float width, float height)
    {
        Fit(list, width + 2 * Rim, height + 2 * Rim);
        list.Position = new(-Rim, y - Rim);
        Mark(list, y, width, height);
    }

    void Mark(Scroll list, float y, float width, float height)
    {
        if (!bars.TryGetValue(list, out var bar)) { bars[list] = bar = new ScrollBar(list).At(width + 10, y); Add(bar); }
        bar.Box(width + 10, y, 8, height);
    }
}

/// <summary>Parts side by side, centred on one line. Those without a width of their own share what is left.</summary>
/// <param name="equal">All get the same width.</param>
/// <param name="wrap">Goes on in a further line when there is no more room. Its lines lie in the middle if it is <see cref="Sides.Centred"/>.</param>
public class Row(float gap = 16, bool equal = false, bool wrap = false, float padding = 0) : Flow(gap, padding)
{
    /// <summary>So much too long may a row be: it ends in the margin of its paper.</summary>
    const float Margin = 24;

    protected override bool Wide => equal || wrap || base.Wide;

    protected override Vector2 Lay(List<Element> parts, Vector2 room)
    {
        if (parts.Count == 0) return new(room.X, 0);
        var sizes = new Vector2[parts.Count];
        float used = Gap * (parts.Count - 1), high = 0;
        int sharing = 0;
        var shares = new bool[parts.Count];
        for (int i = 0; i < parts.Count; i++)
        {
            shares[i] = room.X > 0 && !wrap && (equal || Stretches(parts[i]));
            if (shares[i]) sharing++;
            else used += (sizes[i] = Fit(parts[i], 0, 0)).X;
        }
        float over = used - room.X;
        if (room.X > 0 && !wrap && over > Margin)
        {
            int longest = Enumerable.Range(0, parts.Count).MaxBy(i => !shares[i] && Yields(parts[i]) ? sizes[i].X : 0);
            if (sizes[longest].X > 1.5f * over && Yields(parts[longest])) used += -sizes[longest].X + (sizes[longest] = Squeeze(parts[longest], sizes[longest].X - over)).X;
        }
        float share = sharing == 0 ? 0 : Math.Max(0, (room.X - used) / sharing);
        for (int i = 0; i < parts.Count; i++)
        {
            if (shares[i]) sizes[i] = Fit(parts[i], share, 0);
            high = Math.Max(high, sizes[i].Y);
        }
        if (room.Y > 0) high = room.Y;
        float x = 0, y = 0, widest = 0;
        int first = 0;
        for (int i = 0; i < parts.Count; i++)
        {
            if (sizes[i].Y == 0) sizes[i] = Fit(parts[i], sizes[i].X, high);
            if (wrap && x > 0 && room.X > 0 && x + sizes[i].X > room.X + 0.5f) { EndLine(i); (first, x) = (i, 0); y += high + Gap; }
            parts[i].Position = new Vector2(x, y + (high - sizes[i].Y) / 2) + parts[i].Pivot * sizes[i];
            x += sizes[i].X + Gap;
            widest = Math.Max(widest, x - Gap);
        }
        EndLine(parts.Count);
        return new(room.X > 0 ? room.X : widest, y + high);

        void EndLine(int end)
        {
            float free = room.X - (x - Gap);
            if (!wrap || free <= 0) return;
            foreach (var part in parts[first..end]) part.Position.X += free * Pivot.X;
        }
    }
}

/// <summary>Empty room in a row or column; without a length it pushes the others apart.</summary>
public sealed class Space(float length = 0) : Element
{
    public override Vector2 Size { get => new(Math.Max(length, SizeDelta.X), Math.Max(length, SizeDelta.Y)); set => base.Size = value; }
}

public static class Sides
{
    /// <summary>Stands in the middle of a column.</summary>
    public static T Centred<T>(this T part) where T : Element { part.Pivot = Place.Centre; return part; }
    public static T ToRight<T>(this T part) where T : Element { part.Pivot = new(1, part.Pivot.Y); return part; }
}
