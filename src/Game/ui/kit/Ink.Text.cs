using System.Text.RegularExpressions;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

// Words that belong to the painted face of a part.
partial class Ink
{
    /// <summary>The five sizes of text; nothing is smaller than a note.</summary>
    public const float Body = 30, Strong = 34, Title = 46, Big = 64;
    /// <summary>On a low window it grows, so that it can still be read without leaning forward.</summary>
    public static float Note => Math.Clamp(Readable / App.Current.PixelScale, 26, 28);
    /// <summary>In pixels.</summary>
    const float Readable = 12;

    public static float Width(string text, float size, bool bold = false)
    {
        if (text == "") return 0;
        if (!text.Contains('<')) return TextLayout.WidthOf(text, size, bold);
        using var words = new TextLayout(text, size, bold);
        return words.Width;
    }

    /// <summary>For texts on dark ground, where marked words in red or another deep colour could not be read.</summary>
    public static string OnDark(string text) => Marked().Replace(text, m =>
    {
        var light = m.Groups[1].Value switch { "red" => Pal.Honey.Base, "green" => Pal.Leaf.Light, var other => Pal.Mix(SKColor.Parse(other), Pal.Cream.Light, 0.5f) };
        return $"<color=#{light.ToString()[3..]}>";
    });

    [GeneratedRegex("<color=(red|green|#[0-9a-fA-F]{6})>")]
    private static partial Regex Marked();

    /// <summary>One line whose characters stand centred on cy; it may have tags.</summary>
    public static void Text(SKCanvas c, string text, float x, float cy, float size, SKColor colour, bool bold = false, SKTextAlign align = SKTextAlign.Left)
    {
        if (!text.Contains('<')) { TextLayout.Line(c, text, x, cy, size, colour, bold, align); return; }
        using var words = new TextLayout(text, size, bold);
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        words.Draw(c, x - words.Width * (int)align / 2, cy - words.Height / 2, paint);
    }

    /// <summary>The same as far as there is room: smaller first, but not below a note, then cut.</summary>
    public static void Fitted(SKCanvas c, string text, float x, float cy, float size, float room, SKColor colour, bool bold = false, SKTextAlign align = SKTextAlign.Left)
    {
        (text, size) = Fit(text, size, room, bold);
        Text(c, text, x, cy, size, colour, bold, align);
    }

    /// <summary>What can be written of a text, and how large.</summary>
    public static (string Text, float Size) Fit(string text, float size, float room, bool bold)
    {
        float width = Width(text, size, bold);
        if (width <= room || text == "") return (text, size);
        // A text that would fill the room to the last hair may be a hair wider after all.
        size = Math.Min(size, Math.Max(Note, MathF.Floor(size * room / width - 0.01f)));
        return (text.Contains('<') ? text : Cut(text, size, room, bold), size);
    }

    /// <summary>What is too long ends with "…".</summary>
    public static string Cut(string text, float size, float room, bool bold = false)
    {
        if (Width(text, size, bold) <= room) return text;
        int keep = text.Length - 1;
        while (keep > 1 && Width(text[..keep] + "…", size, bold) > room) keep--;
        if (char.IsHighSurrogate(text[keep - 1])) keep--;
        return text[..keep] + "…";
    }

    /// <summary>A bold line with a pale rim, for words and numbers that stand on pictures.</summary>
    public static void Rimmed(SKCanvas c, string text, float x, float cy, float size, SKColor colour, SKTextAlign align = SKTextAlign.Center, SKColor? rim = null, float width = 0.24f)
    {
        using var paint = new SKPaint { Color = rim ?? Pal.Cream.Light, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = size * width, StrokeJoin = SKStrokeJoin.Round };
        Fonts.Of(size, true).Draw(c, Fonts.Spell(text), x, cy + Fonts.Middle * size, align, paint);
        Text(c, text, x, cy, size, colour, true, align);
    }
}
