using System.Buffers;
using System.Text;

namespace Lamplight.Game;

/// <summary>Among Chinese characters stand Chinese marks, whatever keyboard a text was written on.</summary>
static class Marks
{
    const string Western = ",!?:;“”", Chinese = "，！？：；「」", Dots = "...";

    static readonly SearchValues<char> all = SearchValues.Create(Western + '.');

    public static string Write(string text)
    {
        int at = text.AsSpan().IndexOfAny(all);
        if (at < 0) return text;
        var written = new StringBuilder(text, 0, at, text.Length + 1);
        for (; at < text.Length; at++)
        {
            int mark = Western.IndexOf(text[at]);
            bool follows = written.Length > 0 && IsWide(written[^1]);
            if (text.AsSpan(at).StartsWith(Dots) && (follows || at + Dots.Length < text.Length && IsWide(text[at + Dots.Length])))
            {
                written.Append("……");
                while (at + 1 < text.Length && text[at + 1] == '.') at++;
            }
            else if (mark < 0 || !follows && text[at] is not ('“' or '”') || IsFace(text.AsSpan(at))) written.Append(text[at]);
            else
            {
                written.Append(Chinese[mark]);
                // It is as wide as a mark and a space.
                if (at + 1 < text.Length && text[at + 1] == ' ') at++;
            }
        }
        return written.ToString();
    }

    /// <summary>Somebody smiles or is sad; a bracket that opens something is no mouth.</summary>
    static bool IsFace(ReadOnlySpan<char> text) => text is [':' or ';', ')', ..] or [':' or ';', '-', ')' or '(', ..] or [':' or ';', '('] or [':' or ';', '(', ' ', ..];

    static bool IsWide(char c) => c >= '\u2e80';
}
