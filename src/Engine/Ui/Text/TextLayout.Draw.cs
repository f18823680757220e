using SkiaSharp;

namespace Lamplight.Engine;

partial class TextLayout
{
    readonly record struct Run(SKTextBlob? Blob, float X, float Y, SKColor? Colour, int Start, int End);

    [ThreadStatic] static SKPaint? brush;

    List<Run>? runs;
    /// <summary>The run that a typewriter is in the middle of.</summary>
    Run begun;

    /// <summary>Width of one plain line.</summary>
    public static float WidthOf(string text, float size, bool bold = false) => Fonts.Of(size, bold).Width(Fonts.Spell(text));

    /// <summary>Draws one plain line whose characters stand centred on a height.</summary>
    public static void Line(SKCanvas canvas, string text, float x, float middle, float size, SKColor colour, bool bold = false, SKTextAlign align = SKTextAlign.Left)
    {
        brush ??= new SKPaint { IsAntialias = true };
        brush.Color = colour;
        Fonts.Of(size, bold).Draw(canvas, Fonts.Spell(text), x, middle + Fonts.Middle * size, align, brush);
    }

    /// <summary>Draws the text from its upper left corner.</summary>
    /// <param name="characters">So many are shown, counted without tags; all keep their places.</param>
    /// <param name="tags">False paints all of it in the one colour, as a rim needs.</param>
    public void Draw(SKCanvas canvas, float x, float y, SKPaint paint, int characters = int.MaxValue, bool tags = true)
    {
        runs ??= Set();
        var basis = paint.Color;
        for (int i = 0; i < runs.Count && runs[i].Start < characters; i++)
        {
            var run = runs[i].End > characters ? Part(runs[i], characters) : runs[i];
            if (run.Blob == null || run.Colour is { Alpha: 0 }) continue;
            if (tags && run.Colour is { } own) paint.Color = own.WithAlpha((byte)(own.Alpha * basis.Alpha / 255));
            canvas.DrawText(run.Blob, x + run.X, y + run.Y, paint);
            paint.Color = basis;
        }
    }

    List<Run> Set()
    {
        var all = new List<Run>();
        foreach (var row in rows)
        {
            float x = row.X;
            for (int i = row.Start; i < row.End;)
            {
                int start = i;
                while (i < row.End && styles[i] == styles[start]) i++;
                all.Add(Make(Text.AsSpan(start, i - start), x, row, start, i));
                x += places[i] - places[start];
            }
            if (row.Cut) all.Add(Make("…", x, row, Math.Max(row.Start, row.End - 1), row.End));
        }
        return all;
    }

    Run Make(ReadOnlySpan<char> text, float x, Row row, int start, int end)
    {
        var style = styles[start];
        return new(Fonts.Of(style.Size, style.Bold).Set(text), x, row.Y + row.High / 2 + Fonts.Middle * style.Size, style.Colour, start, end);
    }

    Run Part(Run whole, int characters)
    {
        if (begun.Start == whole.Start && begun.End == characters && begun.Blob != null) return begun;
        begun.Blob?.Dispose();
        int end = char.IsLowSurrogate(Text[characters]) ? characters - 1 : characters;
        var style = styles[whole.Start];
        return begun = whole with { Blob = Fonts.Of(style.Size, style.Bold).Set(Text.AsSpan(whole.Start, end - whole.Start)), End = characters };
    }

    public void Dispose()
    {
        foreach (var run in runs ?? []) run.Blob?.Dispose();
        begun.Blob?.Dispose();
        (runs, begun) = (null, default);
    }
}
