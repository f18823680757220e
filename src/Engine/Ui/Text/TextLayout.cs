using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A text set into lines: measured once, drawn often.</summary>
public sealed partial class TextLayout : IDisposable
{
    /// <summary>From one line to the next, in sizes.</summary>
    public const float Step = 1.45f;

    readonly record struct Row(int Start, int End, float X, float Y, float High, bool Cut);

    readonly RunStyle[] styles;
    /// <summary>Where each character begins if all stood in one line.</summary>
    readonly float[] places;
    readonly List<Row> rows = [];
    readonly float size;
    readonly bool plain;
    readonly int age = Fonts.Age;

    /// <summary>What is shown, without the tags.</summary>
    public string Text { get; }
    public float Width { get; private set; }
    public float Height { get; private set; }
    /// <summary>From the top of the first character to the foot of the last: less than <see cref="Height"/>, which has air above and below.</summary>
    public float InkHeight { get; private set; }
    public int Lines => rows.Count;
    /// <summary>The player has chosen another script since.</summary>
    public bool Outdated => age != Fonts.Age;

    /// <param name="width">Where lines break; 0 never breaks but at "\n".</param>
    /// <param name="align">0 left, 0.5 middle, 1 right; counted in <paramref name="width"/>, or in the longest line.</param>
    /// <param name="plain">Shows tags as they are written, and keeps the lines as they fall: for text that is being written.</param>
    /// <param name="room">What does not fit in here ends with "…"; a side of 0 has no limit.</param>
    /// <param name="shrink">Multiplied into all sizes, also those of tags.</param>
    public TextLayout(string source, float size, bool bold = false, float width = 0, float align = 0, float step = Step, bool plain = false, SKSize room = default, float shrink = 1)
    {
        (this.size, this.plain) = (size * shrink, plain);
        var basis = new RunStyle(null, bold, this.size);
        source = Clean(plain ? source : Fonts.Spell(source));
        (Text, styles) = plain ? RichText.Plain(source, basis) : RichText.Parse(source, basis, shrink);
        places = Measure();
        var lines = Break(width);
        foreach (var (start, end) in lines) Width = Math.Max(Width, Reach(start, end));
        float wide = width > 0 ? width : room.Width > 0 ? Math.Min(Width, room.Width) : Width, y = 0;
        for (int i = 0; i < lines.Count; i++)
        {
            var (start, end) = lines[i];
            float high = start == end ? this.size : 0;
            for (int at = start; at < end; at++) high = Math.Max(high, styles[at].Size);
            if (room.Height > 0 && i > 0 && y + high * (step + 1) / 2 > room.Height + 0.5f)
            {
                rows[^1] = Shorten(rows[^1], wide, align, room.Width > 0 ? room.Width : wide);
                break;
            }
            var row = new Row(start, end, (wide - Reach(start, end)) * align - Hang(start, end, width, align), y, high * step, false);
            rows.Add(room.Width > 0 && Reach(start, end) > room.Width + 0.5f ? Shorten(row, wide, align, room.Width) : row);
            y += high * step;
            InkHeight = y - high * (step - 1);
        }
        Height = y;
        if (room.Width > 0) Width = Math.Min(Width, room.Width);
    }

    /// <summary>One half of a character would make the whole line vanish, returns and tabs would be boxes.</summary>
    static string Clean(string text)
    {
        if (text.Contains('\r')) text = text.ReplaceLineEndings("\n");
        text = text.Replace('\t', ' ');
        for (int i = 0; i < text.Length; i++)
        {
            if (!char.IsSurrogate(text[i])) continue;
            if (i + 1 < text.Length && char.IsSurrogatePair(text[i], text[i + 1])) i++;
            else text = text.Remove(i, 1).Insert(i, "?");
        }
        return text;
    }

    float[] Measure()
    {
        var all = new float[Text.Length + 1];
        for (int i = 0; i < Text.Length;)
        {
            int start = i, glyph = 0;
            while (i < Text.Length && styles[i].Bold == styles[start].Bold && styles[i].Size == styles[start].Size) i++;
            var widths = Fonts.Of(styles[start].Size, styles[start].Bold).Widths(Text.AsSpan(start, i - start));
            for (int at = start; at < i; at++)
            {
                float wide = char.IsLowSurrogate(Text[at]) ? 0 : widths[glyph++];
                all[at + 1] = all[at] + (Text[at] == '\n' ? 0 : wide);
            }
        }
        return all;
    }

    /// <summary>Width of some characters, without the spaces at their end.</summary>
    float Reach(int start, int end)
    {
        while (end > start && Text[end - 1] == ' ') end--;
        return places[end] - places[start];
    }

    /// <summary>An opening bracket is half empty; without the shift the lines of a paragraph look indented.</summary>
    float Hang(int start, int end, float width, float align) =>
        width > 0 && align == 0 && !plain && start < end && HalfEmpty.Contains(Text[start]) ? (places[start + 1] - places[start]) / 2 : 0;

    Row Shorten(Row row, float wide, float align, float room)
    {
        int end = row.End;
        float dots = 0;
        for (; end > row.Start; end--)
        {
            if (end < Text.Length && char.IsLowSurrogate(Text[end])) continue;
            dots = Fonts.Of(styles[end - 1].Size, styles[end - 1].Bold).Width("…");
            if (Reach(row.Start, end) + dots <= room + 0.5f) break;
        }
        while (end > row.Start && Text[end - 1] == ' ') end--;
        return row with { End = end, X = (wide - Reach(row.Start, end) - dots) * align, Cut = true };
    }

    // ---- places of characters --------------------------------------------------------------------

    /// <param name="before">Where a line ends by itself, its end and the start of the next are the same place in the text; true means the end.</param>
    int LineOf(int index, bool before = false)
    {
        int line = rows.Count - 1;
        while (line > 0 && index < rows[line].Start) line--;
        return before && line > 0 && index == rows[line].Start && rows[line - 1].End == index ? line - 1 : line;
    }

    /// <summary>The middle of the left edge of a character.</summary>
    public Vector2 PlaceOf(int index, bool before = false)
    {
        var row = rows[LineOf(index, before)];
        return new(row.X + places[Math.Clamp(index, row.Start, Text.Length)] - places[row.Start], row.Y + row.High / 2);
    }

    /// <summary>The gap between characters that lies nearest to a point.</summary>
    /// <param name="end">True at the end of the line, which may be the start of the next one, too.</param>
    public int IndexAt(Vector2 point, out bool end)
    {
        int line = 0;
        while (line < rows.Count - 1 && point.Y >= rows[line + 1].Y) line++;
        var row = rows[line];
        float x = point.X - row.X + places[row.Start];
        int at = row.Start;
        while (at < row.End)
        {
            int next = Math.Min(row.End, at + StringInfo.GetNextTextElementLength(Text.AsSpan(at)));
            if (x < (places[at] + places[next]) / 2) break;
            at = next;
        }
        end = at == row.End;
        return at;
    }

    /// <summary>First and last place of the line in which a character stands.</summary>
    public (int Start, int End) LineAround(int index, bool before = false)
    {
        var row = rows[LineOf(index, before)];
        return (row.Start, row.End);
    }

    /// <summary>What some characters cover, a rectangle a line.</summary>
    public IEnumerable<SKRect> RectsOf(int from, int to)
    {
        for (int i = LineOf(from); i < rows.Count && rows[i].Start < to; i++)
        {
            var row = rows[i];
            int start = Math.Max(from, row.Start), end = Math.Max(start, Math.Min(to, row.End));
            yield return new(row.X + places[start] - places[row.Start], row.Y, row.X + places[end] - places[row.Start], row.Y + row.High);
        }
    }
}
