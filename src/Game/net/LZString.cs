using System.Text;

namespace Lamplight.Game;

/// <summary>Reads texts that were packed with LZ-String into characters of 15 bits each.</summary>
public static class LZString
{
    const int BitsPerCharacter = 15;
    /// <summary>Packed characters begin here, so that none is a control character.</summary>
    const int First = 32;
    /// <summary>Characters of the longest text: packed, each of its words may be as long as all before together.</summary>
    const int Longest = 16 << 20;
    const int Character8 = 0, Character16 = 1, End = 2;

    /// <summary>Null when the text was not packed so.</summary>
    public static string? Decompress(string packed)
    {
        if (packed.Length == 0) return null;
        var bits = new Bits(packed);
        List<string> words = ["", "", ""];
        int width = 2, room = 4;

        string? Fresh(int kind) => kind switch
        {
            Character8 => ((char)bits.Take(8)).ToString(),
            Character16 => ((char)bits.Take(16)).ToString(),
            _ => null,
        };
        // Writer and reader count words alike and widen their codes at the same moment.
        void Grow() { if (--room == 0) { room = 1 << width; width++; } }

        var before = Fresh(bits.Take(2));
        if (before == null) return "";
        words.Add(before);
        width = 3;
        var text = new StringBuilder(before);
        while (!bits.AtEnd)
        {
            int code = bits.Take(width);
            if (code == End) return text.ToString();
            if (Fresh(code) is { } fresh)
            {
                code = words.Count;
                words.Add(fresh);
                Grow();
            }
            var word = code < words.Count ? words[code] : code == words.Count ? before + before[0] : null;
            if (word == null || text.Length + word.Length > Longest) return null;
            text.Append(word);
            words.Add(before + word[0]);
            Grow();
            before = word;
        }
        return null;
    }

    /// <summary>The packed bits, lowest bit of a number first.</summary>
    struct Bits(string packed)
    {
        int at;

        public readonly bool AtEnd => at >= packed.Length * BitsPerCharacter;

        public int Take(int count)
        {
            int value = 0;
            for (int i = 0; i < count && !AtEnd; i++, at++)
                if (((packed[at / BitsPerCharacter] - First) >> (BitsPerCharacter - 1 - at % BitsPerCharacter) & 1) != 0) value |= 1 << i;
            return value;
        }
    }
}
