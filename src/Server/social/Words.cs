using System.Globalization;
using System.Text;

namespace Lamplight.Server;

/// <summary>Looks through what players write for others to read. Words that nobody may use stand in "server/words.txt".</summary>
sealed class Words(string content)
{
    /// <summary>Letters by their kind that draw nothing.</summary>
    static readonly HashSet<int> blank = [0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0];
    /// <summary>Joins several signs into one picture.</summary>
    const int Joiner = 0x200D;

    readonly string[] forbidden = [.. File.ReadLines(Path.Combine(content, "server", "words.txt")).Select(Plain).Where(word => word != "")];

    /// <summary>Refuses the request when others should not read this, and lets the player know.</summary>
    /// <param name="asWritten">Shown so by all clients. Elsewhere labels would take "&lt;" for a mark of their own.</param>
    public void Demand(string text, bool asWritten = false) { if (!Fits(text, asWritten)) throw new WrongWords(text); }

    bool Fits(string text, bool asWritten)
    {
        if (!asWritten && text.Contains('<') || text.EnumerateRunes().Any(r => r.Value != Joiner && Rune.GetUnicodeCategory(r) is UnicodeCategory.Control or UnicodeCategory.Format)) return false;
        var plain = Plain(text);
        return text.EnumerateRunes().Any(IsSeen) && !forbidden.Any(plain.Contains);
    }

    static bool IsSeen(Rune r) => !blank.Contains(r.Value) && (Rune.IsLetterOrDigit(r) || Rune.IsPunctuation(r) || Rune.IsSymbol(r));

    /// <summary>Without all that somebody may put between the letters of a word, and with wide letters as narrow ones.</summary>
    static string Plain(string text) => string.Concat(text.Select(c => c is >= '！' and <= '～' ? (char)(c - '！' + '!') : c).Where(char.IsLetterOrDigit)).ToLowerInvariant();
}

/// <summary>The player shall write something else.</summary>
sealed class WrongWords(string text) : Refusal("not for everybody to read") { public string Text => text; }
