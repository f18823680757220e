using System.Text;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// The type in one size and weight. Some Chinese fonts have no digits, Latin letters and marks but those that are as wide as a character:
/// these stand for the missing ones then, set closer. What players write besides, like little faces, comes from other fonts.
/// </summary>
/// <param name="others">Fonts for what this one lacks, the best first.</param>
public sealed class Letters(SKFont font, Lazy<SKTypeface[]>? others = null)
{
    const string Marks = "“”‘’–—…·×¥→♀♂♥", Wide = "＂＂＇＇ーー・・ｘ￥＞女男心";
    /// <summary>Beside a letter, and the least width of digits, so that those that run stand still, and of others, in sizes.</summary>
    const float Air = 0.05f, Digit = 0.56f, Other = 0.25f;

    readonly bool whole = font.ContainsGlyphs("0Aa%…");
    SKFont[] Rest => field ??= [.. (others?.Value ?? []).Select(face => new SKFont(face, font.Size)
    {
        Subpixel = true,
        Edging = font.Edging,
        Hinting = font.Hinting,
        Embolden = font.Embolden || font.Typeface.FontWeight >= 600,
    })];

    /// <summary>One for each character that is seen.</summary>
    public float[] Widths(ReadOnlySpan<char> text) => IsPlain(text) ? font.GetGlyphWidths(text) : Place(text).Widths;

    public float Width(string text) => IsPlain(text) ? font.MeasureText(text) : Place(text).Widths.Sum();

    public SKTextBlob? Set(ReadOnlySpan<char> text)
    {
        if (IsPlain(text) || text.IsEmpty) return SKTextBlob.Create(text, font);
        var (glyphs, widths, places, fonts) = Place(text);
        float x = 0;
        for (int i = 0; i < glyphs.Length; x += widths[i++]) places[i] += x;
        using var builder = new SKTextBlobBuilder();
        for (int i = 0, start = 0; i < glyphs.Length; start = i)
        {
            while (i < glyphs.Length && fonts[i] == fonts[start]) i++;
            builder.AddHorizontalRun(glyphs.AsSpan(start..i), fonts[start], places.AsSpan(start..i), 0);
        }
        return builder.Build();
    }

    public void Draw(SKCanvas canvas, string text, float x, float y, SKTextAlign align, SKPaint paint)
    {
        if (IsPlain(text)) canvas.DrawText(text, x, y, align, font, paint);
        else if (Set(text) is { } blob)
            using (blob) canvas.DrawText(blob, x - Width(text) * (int)align / 2, y, paint);
    }

    /// <summary>A font that has letters at all has these: nearly everything is written with them.</summary>
    bool IsPlain(ReadOnlySpan<char> text)
    {
        if (!whole) return false;
        foreach (char c in text)
            if (c is not (< '\u0100' or >= '\u2010' and <= '\u2027' or >= '\u3000' and <= '\u9FA5' or >= '\uFF00' and <= '\uFF5E')) return false;
        return true;
    }

    /// <summary>Joins the signs around it, or gives the one before it a colour: without a glyph for all of them together there is nothing to see.</summary>
    static bool IsUnseen(int sign) => sign is >= 0x200B and <= 0x200F or 0x20E3 or 0x2060 or >= 0xFE00 and <= 0xFE0F or >= 0x1F3FB and <= 0x1F3FF or >= 0xE0000 and <= 0xE01EF;

    (ushort[] Glyphs, float[] Widths, float[] Places, SKFont[] Fonts) Place(ReadOnlySpan<char> text)
    {
        // A text that is being cut may end with half a sign, which would leave no glyphs at all.
        var signs = string.Concat(text.ToString().EnumerateRunes());
        var glyphs = font.GetGlyphs(signs);
        var (places, fonts) = (new float[glyphs.Length], new SKFont[glyphs.Length]);
        Array.Fill(fonts, font);
        int at = 0;
        foreach (var sign in signs.EnumerateRunes())
        {
            if (IsUnseen(sign.Value)) places[at] = -1;
            else if (glyphs[at] == 0)
            {
                if (WideOf(sign.Value) is var wide and not 0) (glyphs[at], places[at]) = (font.GetGlyph(wide), (Rune.IsDigit(sign) ? Digit : Other) * font.Size);
                else if (Array.Find(Rest, other => other.ContainsGlyph(sign.Value)) is { } other) (glyphs[at], fonts[at]) = (other.GetGlyph(sign.Value), other);
            }
            at++;
        }
        var widths = font.GetGlyphWidths(glyphs, out var boxes);
        for (int i = 0; i < glyphs.Length; i++)
        {
            if (fonts[i] != font) widths[i] = fonts[i].GetGlyphWidths([glyphs[i]])[0];
            if (places[i] < 0) (glyphs[i], widths[i], places[i]) = (font.GetGlyph(' '), 0, 0);
            if (places[i] == 0) continue;
            widths[i] = Math.Max(places[i], boxes[i].Width + 2 * Air * font.Size);
            places[i] = (widths[i] - boxes[i].Width) / 2 - boxes[i].Left;
        }
        return (glyphs, widths, places, fonts);
    }

    static int WideOf(int sign) => sign is > ' ' and <= '~' ? sign + '０' - '0' : Marks.IndexOf((char)sign) is >= 0 and var i ? Wide[i] : 0;
}
