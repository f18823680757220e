using System.Text;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>How a run of characters looks where a tag has changed it.</summary>
readonly record struct RunStyle(SKColor? Colour, bool Bold, float Size);

/// <summary>Takes the tags out of a text: &lt;color=red&gt;, &lt;color=#RRGGBB&gt;, &lt;b&gt;, &lt;size=30&gt;. What is no tag stays as it is written.</summary>
static class RichText
{
    static readonly Dictionary<string, SKColor> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["red"] = SKColor.Parse("A85842"),
        ["green"] = SKColor.Parse("6A9F5A"),
        ["blue"] = SKColor.Parse("526389"),
        ["yellow"] = SKColor.Parse("DFA246"),
        ["orange"] = SKColor.Parse("D86F51"),
        ["white"] = SKColors.White,
        ["black"] = SKColor.Parse("443327"),
        ["grey"] = SKColor.Parse("85705C"),
        ["gray"] = SKColor.Parse("85705C"),
    };

    public static (string Text, RunStyle[] Styles) Parse(string source, RunStyle basis, bool plain = false)
    {
        if (plain || !source.Contains('<')) { var all = new RunStyle[source.Length]; Array.Fill(all, basis); return (source, all); }
        var text = new StringBuilder(source.Length);
        var styles = new List<RunStyle>(source.Length);
        var open = new List<(string Tag, RunStyle Before)>();
        var style = basis;
        for (int i = 0; i < source.Length; i++)
        {
            int end = source[i] == '<' ? source.IndexOf('>', i) : -1;
            if (end > 0 && Tag(source[(i + 1)..end])) { i = end; continue; }
            text.Append(source[i]);
            styles.Add(style);
        }
        return (text.ToString(), [.. styles]);

        bool Tag(string tag)
        {
            if (tag.StartsWith('/'))
            {
                int at = open.FindLastIndex(o => o.Tag == tag[1..]);
                if (at < 0) return tag is "/color" or "/b" or "/size";
                style = open[at].Before;
                open.RemoveRange(at, open.Count - at);
                return true;
            }
            var part = tag.Split('=', 2);
            RunStyle? changed = part[0] switch
            {
                "b" => style with { Bold = true },
                "size" when part.Length == 2 && float.TryParse(part[1], out float size) => style with { Size = size },
                "color" when part.Length == 2 && Colour(part[1].Trim('"')) is { } colour => style with { Colour = colour },
                _ => null,
            };
            if (changed is not { } next) return false;
            open.Add((part[0], style));
            style = next;
            return true;
        }
    }

    /// <summary>A name, or red, green, blue and perhaps alpha in hexadecimal digits.</summary>
    static SKColor? Colour(string text)
    {
        if (names.TryGetValue(text, out var named)) return named;
        if (!text.StartsWith('#') || !uint.TryParse(text.AsSpan(1), System.Globalization.NumberStyles.HexNumber, null, out uint n)) return null;
        return text.Length switch
        {
            7 => new((byte)(n >> 16), (byte)(n >> 8), (byte)n),
            9 => new((byte)(n >> 24), (byte)(n >> 16), (byte)(n >> 8), (byte)n),
            _ => null,
        };
    }
}
