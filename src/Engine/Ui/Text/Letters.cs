using System.Text;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// The type in one size and weight. Some Chinese fonts have no digits, Latin letters and marks but those that are as wide as a character:
/// these stand for the missing ones then, set closer.
/// </summary>
public sealed class Letters(SKFont font)
{
    const string Marks = "“”‘’–—…·×¥→♀♂♥", Wide = "＂＂＇＇ーー・・ｘ￥＞女男心";
    /// <summary>Beside a letter, and the least width of digits, so that those that run stand still, and of others, in sizes.</summary>
    const float Air = 0.05f, Digit = 0.56f, Other = 0.25f;

    readonly bool whole = font.ContainsGlyphs("0Aa%…");

    /// <summary>One for each character that is seen.</summary>
    public float[] Widths(ReadOnlySpan<char> text) => whole ? font.GetGlyphWidths(text) : Place(text).Widths;

    public float Width(string text) => whole ? font.MeasureText(text) : Place(text).Widths.Sum();

    public SKTextBlob? Set(ReadOnlySpan<char> text)
    {
        if (whole || text.IsEmpty) return SKTextBlob.Create(text, font);
        var (glyphs, widths, places) = Place(text);
        float x = 0;
        for (int i = 0; i < glyphs.Length; x += widths[i++]) places[i] += x;
        using var builder = new SKTextBlobBuilder();
        builder.AddHorizontalRun(glyphs, font, places, 0);
        return builder.Build();
    }

    public void Draw(SKCanvas canvas, string text, float x, float y, SKTextAlign align, SKPaint paint)
    {
        if (whole) canvas.DrawText(text, x, y, align, font, paint);
        else if (Set(text) is { } blob)
            using (blob) canvas.DrawText(blob, x - Width(text) * (int)align / 2, y, paint);
    }

    (ushort[] Glyphs, float[] Widths, float[] Places) Place(ReadOnlySpan<char> text)
    {
        var signs = text.ToString();
        var glyphs = font.GetGlyphs(signs);
        var places = new float[glyphs.Length];
        int at = 0;
        foreach (var sign in signs.EnumerateRunes())
        {
            if (glyphs[at] == 0 && WideOf(sign.Value) is var wide and not 0) (glyphs[at], places[at]) = (font.GetGlyph(wide), (Rune.IsDigit(sign) ? Digit : Other) * font.Size);
            at++;
        }
        var widths = font.GetGlyphWidths(glyphs, out var boxes);
        for (int i = 0; i < glyphs.Length; i++)
        {
            if (places[i] == 0) continue;
            widths[i] = Math.Max(places[i], boxes[i].Width + 2 * Air * font.Size);
            places[i] = (widths[i] - boxes[i].Width) / 2 - boxes[i].Left;
        }
        return (glyphs, widths, places);
    }

    static int WideOf(int sign) => sign is > ' ' and <= '~' ? sign + '０' - '0' : Marks.IndexOf((char)sign) is >= 0 and var i ? Wide[i] : 0;
}
