using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A text set into lines: measured once, drawn often.</summary>
public sealed class TextLayout : IDisposable
{
    const string NeverFirst = "，。！？、；：）》」』”’…%·~";
    const string NeverLast = "（《「『“‘¥";
    /// <summary>From one line to the next, in sizes.</summary>
    public const float Step = 1.45f;

    readonly record struct Run(SKTextBlob Blob, float X, float Y, SKColor? Colour, int Start);

    readonly List<Run> runs = [];
    readonly List<Range> lines;
    readonly float size, step;
    readonly bool bold;

    public string Text { get; }
    public float Width { get; private set; }
    public float Height { get; private set; }
    public int Lines { get; private set; }

    /// <param name="width">Where lines break; 0 never breaks but at "\n".</param>
    /// <param name="align">0 left, 0.5 middle, 1 right; counted in <paramref name="width"/>, or in the longest line.</param>
    /// <param name="plain">Shows tags as they are written, and keeps the lines as they fall: for text that is being written.</param>
    public TextLayout(string source, float size, bool bold = false, float width = 0, float align = 0, float step = Step, bool plain = false)
    {
        (this.size, this.bold, this.step) = (size, bold, step);
        (Text, var styles) = RichText.Parse(source, new RunStyle(null, bold, size), plain);
        lines = Break(styles, width);
        // Narrower while the last line is a lonely scrap and no further line is needed.
        for (float w = width - size; !plain && width > 0 && lines.Count > 1 && w > size * 4 && Measure(styles, lines[^1]) < width * 0.35f; w -= size)
        {
            var closer = Break(styles, w);
            if (closer.Count > lines.Count) break;
            lines = closer;
        }
        Lines = lines.Count;
        foreach (var line in lines) Width = Math.Max(Width, Measure(styles, line));
        float room = width > 0 ? width : Width, y = 0;
        foreach (var line in lines)
        {
            float high = line.Start.Equals(line.End) ? size : 0;
            for (int i = line.Start.Value; i < line.End.Value; i++) high = Math.Max(high, styles[i].Size);
            // An opening bracket is half empty; without the shift its line looks indented.
            float hang = align == 0 && !plain && line.Start.Value < line.End.Value && NeverLast.Contains(Text[line.Start.Value]) ? size / 2 : 0;
            Set(styles, line, (room - Measure(styles, line)) * align - hang, y + high * step / 2);
            y += high * step;
        }
        Height = y;
    }

    /// <summary>Width of one plain line.</summary>
    public static float WidthOf(string text, float size, bool bold = false) => Fonts.Of(size, bold).MeasureText(text);

    /// <summary>Draws one plain line whose characters stand centred on a height.</summary>
    public static void Line(SKCanvas canvas, string text, float x, float middle, float size, SKColor colour, bool bold = false, SKTextAlign align = SKTextAlign.Left)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        canvas.DrawText(text, x, middle + Fonts.Middle * size, align, Fonts.Of(size, bold), paint);
    }

    /// <summary>Draws the text from its upper left corner.</summary>
    public void Draw(SKCanvas canvas, float x, float y, SKPaint paint, int characters = int.MaxValue)
    {
        var basis = paint.Color;
        foreach (var run in runs)
        {
            if (run.Start >= characters) break;
            if (run.Colour is { } own) paint.Color = own.WithAlpha((byte)(own.Alpha * basis.Alpha / 255));
            canvas.DrawText(run.Blob, x + run.X, y + run.Y, paint);
            paint.Color = basis;
        }
    }

    // ---- places of characters, for text of one style --------------------------------------------

    int LineOf(int index)
    {
        int line = lines.Count - 1;
        while (line > 0 && index < lines[line].Start.Value) line--;
        return line;
    }

    /// <summary>The middle of the left edge of a character.</summary>
    public System.Numerics.Vector2 PlaceOf(int index)
    {
        int line = LineOf(index), start = lines[line].Start.Value;
        return new(Fonts.Of(size, bold).MeasureText(Text.AsSpan(start, Math.Clamp(index, start, Text.Length) - start)), (line + 0.5f) * size * step);
    }

    public int IndexAt(System.Numerics.Vector2 point)
    {
        var line = lines[Math.Clamp((int)(point.Y / (size * step)), 0, lines.Count - 1)];
        int at = line.Start.Value, end = line.End.Value;
        while (at < end)
        {
            int next = at + (char.IsHighSurrogate(Text[at]) && at + 1 < end ? 2 : 1);
            if (point.X < (PlaceOf(at).X + (next < end ? PlaceOf(next).X : Fonts.Of(size, bold).MeasureText(Text.AsSpan(line.Start.Value, end - line.Start.Value)))) / 2) break;
            at = next;
        }
        return at;
    }

    /// <summary>What some characters cover, a rectangle a line.</summary>
    public IEnumerable<SKRect> RectsOf(int from, int to)
    {
        for (int i = LineOf(from); i < lines.Count && lines[i].Start.Value < to; i++)
        {
            int start = Math.Max(from, lines[i].Start.Value), end = Math.Min(to, lines[i].End.Value), begin = lines[i].Start.Value;
            var font = Fonts.Of(size, bold);
            float left = font.MeasureText(Text.AsSpan(begin, start - begin)), right = font.MeasureText(Text.AsSpan(begin, Math.Max(start, end) - begin));
            yield return new(left, i * size * step, right, (i + 1) * size * step);
        }
    }

    void Set(RunStyle[] styles, Range line, float x, float middle)
    {
        for (int i = line.Start.Value; i < line.End.Value;)
        {
            int start = i;
            while (i < line.End.Value && styles[i] == styles[start]) i++;
            var font = Fonts.Of(styles[start].Size, styles[start].Bold);
            var part = Text[start..i];
            if (SKTextBlob.Create(part, font) is { } blob) runs.Add(new(blob, x, middle + Fonts.Middle * styles[start].Size, styles[start].Colour, start));
            x += font.MeasureText(part);
        }
    }

    float Measure(RunStyle[] styles, Range part)
    {
        float width = 0;
        int end = part.End.Value;
        while (end > part.Start.Value && Text[end - 1] == ' ') end--;
        for (int i = part.Start.Value; i < end;)
        {
            int start = i;
            while (i < end && styles[i] == styles[start]) i++;
            width += Fonts.Of(styles[start].Size, styles[start].Bold).MeasureText(Text.AsSpan(start, i - start));
        }
        return width;
    }

    /// <summary>Breaks between any two Chinese characters, but keeps words, punctuation and "加 30" together.</summary>
    List<Range> Break(RunStyle[] styles, float width)
    {
        var lines = new List<Range>();
        int start = 0, at = 0;
        while (at < Text.Length)
        {
            if (Text[at] == '\n') { lines.Add(start..at); start = ++at; continue; }
            int next = Piece(at);
            if (width > 0 && at > start && Measure(styles, start..next) > width)
            {
                lines.Add(start..at);
                while (at < next && Text[at] == ' ') at++;
                start = at;
            }
            // A word longer than the line has to be cut.
            while (width > 0 && next - start > 1 && at == start && Measure(styles, start..next) > width) next--;
            at = next;
        }
        if (start < Text.Length || Text.Length == 0 || Text[^1] == '\n') lines.Add(start..Text.Length);
        return lines;
    }

    int Piece(int i)
    {
        i++;
        while (i < Text.Length && Text[i] != '\n' &&
               (NeverFirst.Contains(Text[i]) || NeverLast.Contains(Text[i - 1]) || Text[i] == ' ' || char.IsLowSurrogate(Text[i]) ||
                (Text[i - 1] == ' ' && char.IsDigit(Text[i])) || (IsWord(Text[i - 1]) && IsWord(Text[i])))) i++;
        return i;
    }

    static bool IsWord(char c) => c is > ' ' and < '\u2000';

    public void Dispose()
    {
        foreach (var run in runs) run.Blob.Dispose();
    }
}
