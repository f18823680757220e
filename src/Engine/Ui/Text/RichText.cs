using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>How a run of characters looks where a tag has changed it.</summary>
readonly record struct RunStyle(SKColor? Colour, bool Bold, float Size);

/// <summary>Takes the tags out of a text: &lt;color=red&gt;, &lt;color=#RRGGBB&gt;, &lt;b&gt;, &lt;size=30&gt;. What is no tag stays as it is written.</summary>
static class RichText
{
    const int LongestTag = 40;

    static readonly Dictionary<string, SKColor> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["red"] = SKColor.Parse("A85842"),
        ["green"] = SKColor.Parse("567B49"),
        ["blue"] = SKColor.Parse("526389"),
        ["cyan"] = SKColor.Parse("6CAEC5"),
        ["yellow"] = SKColor.Parse("DFA246"),
        ["orange"] = SKColor.Parse("D86F51"),
        ["pink"] = SKColor.Parse("CF8585"),
        ["purple"] = SKColor.Parse("6E5090"),
        ["brown"] = SKColor.Parse("5B4636"),
        ["white"] = SKColors.White,
        ["black"] = SKColor.Parse("443327"),
        ["grey"] = SKColor.Parse("78634E"),
        ["gray"] = SKColor.Parse("78634E"),
    };

    /// <param name="shrink">Multiplied into the sizes that tags name.</param>
    public static (string Text, RunStyle[] Styles) Parse(string source, RunStyle basis, float shrink = 1)
    {
        if (!source.Contains('<')) return Plain(source, basis);
        var text = new StringBuilder(source.Length);
        var styles = new List<RunStyle>(source.Length);
        var open = new List<(string Tag, RunStyle Before)>();
        var style = basis;
        for (int i = 0; i < source.Length; i++)
        {
            int length = source[i] == '<' ? source.AsSpan(i + 1, Math.Min(LongestTag, source.Length - i - 1)).IndexOf('>') : -1;
            if (length > 0 && Tag(source.Substring(i + 1, length))) { i += length + 1; continue; }
            text.Append(source[i]);
            styles.Add(style);
        }
        return (text.ToString(), [.. styles]);

        bool Tag(string tag)
        {
            var part = tag.ToLowerInvariant().Split('=', 2);
            if (part[0] is "/color" or "/b" or "/size")
            {
                int at = open.FindLastIndex(o => o.Tag == part[0][1..]);
                if (at < 0) return true;
                style = open[at].Before;
                open.RemoveRange(at, open.Count - at);
                return true;
            }
            RunStyle? changed = (part[0], part.Length) switch
            {
                ("b", 1) => style with { Bold = true },
                ("size", 2) => style with { Size = Size(part[1]) is { } size ? size * shrink : style.Size },
                ("color", 2) => style with { Colour = Colour(part[1].Trim('"')) ?? style.Colour },
                _ => null,
            };
            if (changed is not { } next) return false;
            open.Add((part[0], style));
            style = next;
            return true;
        }
    }

    public static (string Text, RunStyle[] Styles) Plain(string text, RunStyle basis)
    {
        var all = new RunStyle[text.Length];
        Array.Fill(all, basis);
        return (text, all);
    }

    static float? Size(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float size) && size is > 0 and < 1000 ? size : null;

    /// <summary>A name, or red, green, blue and perhaps alpha in hexadecimal digits.</summary>
    static SKColor? Colour(string text)
    {
        if (names.TryGetValue(text, out var named)) return named;
        if (!text.StartsWith('#') || !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint n)) return null;
        return text.Length switch
        {
            7 => new((byte)(n >> 16), (byte)(n >> 8), (byte)n),
            9 => new((byte)(n >> 24), (byte)(n >> 16), (byte)(n >> 8), (byte)n),
            _ => null,
        };
    }
}
