using System.Globalization;

namespace Lamplight.Engine;

partial class TextLayout
{
    const string NeverFirst = "，。！？、；：）》」』”’…%·~";
    /// <summary>Besides marks also what counts or points at the next word.</summary>
    const string NeverLast = HalfEmpty + "¥一两几每这那不";
    const string HalfEmpty = "（《「『“‘";
    const string Pauses = "，。！？；：、…";
    /// <summary>So many characters after a pause go to the next line together with the rest of their word.</summary>
    const int Few = 2;
    const int LongestName = 6;

    List<(int Start, int End)> Break(float width)
    {
        var lines = new List<(int, int)>();
        for (int start = 0; ;)
        {
            int end = Text.IndexOf('\n', start);
            lines.AddRange(Paragraph(start, end < 0 ? Text.Length : end, width));
            if (end < 0) return lines;
            start = end + 1;
        }
    }

    List<(int Start, int End)> Paragraph(int start, int end, float width)
    {
        var (lines, tore) = Break(start, end, width);
        if (plain || lines.Count == 1) return lines;
        // Narrower while the last line is a lonely scrap, or if more lines end at a pause then; no further line is needed.
        for (float w = width - size; w > size * 4 && (IsScrap(lines, width) || w > width * 0.7f); w -= size)
        {
            var (closer, tears) = Break(start, end, w);
            if (closer.Count > lines.Count || tears && !tore) break;
            if (IsScrap(lines, width) || !IsScrap(closer, width) && PausesOf(closer) > PausesOf(lines)) lines = closer;
        }
        EndAtPauses(lines, end, width);
        return lines;
    }

    /// <summary>A sentence of its own may be shorter.</summary>
    bool IsScrap(List<(int Start, int End)> lines, float width) => Reach(lines[^1].Start, lines[^1].End) < width * (Pauses.Contains(Text[lines[^2].End - 1]) ? 0.2f : 0.35f);

    int PausesOf(List<(int Start, int End)> lines) => lines.SkipLast(1).Count(line => Pauses.Contains(Text[line.End - 1]));

    /// <summary>At least no short coloured word is torn. No line is added for it.</summary>
    void EndAtPauses(List<(int Start, int End)> lines, int end, float width)
    {
        for (int i = 0; i < lines.Count - 1; i++)
        {
            var (from, to) = lines[i];
            int pause = to;
            while (pause > from && to - pause <= Few && !Pauses.Contains(Text[pause - 1])) pause--;
            if (pause == to) continue;
            if (pause == from || to - pause > Few || NeverFirst.Contains(Text[pause])) pause = StartOfName(to);
            if (pause <= from || pause == to || NeverFirst.Contains(Text[pause]) || NeverLast.Contains(Text[pause - 1])) continue;
            var (rest, tears) = Break(pause, end, width);
            if (tears || rest.Count != lines.Count - i - 1) continue;
            lines[i] = (from, pause);
            lines.RemoveRange(i + 1, rest.Count);
            lines.AddRange(rest);
        }
    }

    /// <summary>Where the coloured word begins in whose middle a line would end; the place itself if there is none.</summary>
    int StartOfName(int at)
    {
        if (styles[at].Colour is not { } colour) return at;
        int start = at, end = at;
        while (start > 0 && styles[start - 1].Colour == colour) start--;
        while (end < Text.Length && styles[end].Colour == colour) end++;
        return end - start <= LongestName ? start : at;
    }

    /// <summary>Breaks between any two Chinese characters, but keeps words, punctuation and "加 30" together.</summary>
    (List<(int Start, int End)> Lines, bool Tore) Break(int start, int end, float width)
    {
        var lines = new List<(int, int)>();
        bool tore = false;
        // A text that was measured breaks at its own width as it did then.
        width += 0.1f;
        for (int at = start; width > 0.1f && at < end;)
        {
            int next = Piece(at, end);
            if (Reach(start, next) > width)
            {
                if (at > start) { lines.Add((start, at)); start = at; }
                // What is longer than a line has to be torn.
                while (Reach(start, next) > width && Before(next) is var shorter && shorter > start) { next = shorter; tore = true; }
            }
            at = next;
        }
        lines.Add((start, end));
        return (lines, tore);
    }

    int Before(int at) => at - (at > 1 && char.IsLowSurrogate(Text[at - 1]) ? 2 : 1);

    int Piece(int at, int end)
    {
        do at += StringInfo.GetNextTextElementLength(Text.AsSpan(at));
        while (at < end &&
               (NeverFirst.Contains(Text[at]) || NeverLast.Contains(Text[at - 1]) || Text[at] == ' ' ||
                (Text[at - 1] == ' ' && char.IsDigit(Text[at])) || (IsWord(Text[at - 1]) && IsWord(Text[at]))));
        return at;
    }

    static bool IsWord(char c) => c is > ' ' and < '\u2000';
}
