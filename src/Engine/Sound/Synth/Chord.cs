namespace Lamplight.Engine.Synth;

/// <summary>A numbered chord: 1, 6m, 57, 4M7, 2m7, 5s (fourth instead of third), 7d, 1/3 (third in the bass).</summary>
sealed record Chord(double End, int Root, int Bass, int[] Tones)
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11];

    public static List<Chord> Parse(string text, double beats)
    {
        var list = new List<Chord>();
        double at = 0;
        foreach (var bar in text.Split('|'))
        {
            var tokens = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach (var token in tokens)
            {
                at += beats / tokens.Length;
                if (token == ".") { list[^1] = list[^1] with { End = at }; continue; }
                var halves = token.Split('/');
                int sharp = 0, i = 0;
                while (halves[0][i] is '#' or 'b') sharp += halves[0][i++] == '#' ? 1 : -1;
                int root = Major[halves[0][i] - '1'] + sharp;
                int[] tones = halves[0][(i + 1)..] switch
                {
                    "" => [0, 4, 7],
                    "m" => [0, 3, 7],
                    "7" => [0, 4, 7, 10],
                    "m7" => [0, 3, 7, 10],
                    "M7" => [0, 4, 7, 11],
                    "6" => [0, 4, 7, 9],
                    "m6" => [0, 3, 7, 9],
                    "s" => [0, 5, 7],
                    "s2" => [0, 2, 7],
                    "7s" => [0, 5, 7, 10],
                    "d" => [0, 3, 6],
                    "d7" => [0, 3, 6, 9],
                    "9" => [4, 7, 10, 14],
                    "a" => [0, 2, 4, 7],
                    "ma" => [0, 2, 3, 7],
                    _ => throw new FormatException("chord " + token)
                };
                int bass = root;
                if (halves.Length > 1) { sharp = 0; foreach (char c in halves[1]) if (c == '#') sharp++; else if (c == 'b') sharp--; else bass = Major[c - '1'] + sharp; }
                list.Add(new Chord(at, root, bass, tones));
            }
        }
        return list;
    }

    /// <summary>The distance from the bass note up to the chord tone that lies nearest to the wished one.</summary>
    public int Above(int wish) => Tones.Select(t => (t + Root - Bass + 24) % 12).Where(t => t != 0).OrderBy(t => Math.Abs(t - wish)).First();

    /// <summary>The chord in close position with the shortest way from where the hand lay before.</summary>
    public int[] Hand(int tonic, int around, int voices, int[]? last)
    {
        var tones = Tones.Length > voices ? Tones.Where(t => t != 0).ToArray() : Tones;   // the bass has the root
        int[]? best = null; double least = double.MaxValue;
        var classes = tones.Select(t => (tonic + Root + t) % 12).Distinct().ToHashSet();
        for (int low = around - 9; low <= around + 3; low++)
        {
            if (!classes.Contains(low % 12)) continue;
            var hand = new List<int>();
            for (int key = low; hand.Count < Math.Min(voices, classes.Count); key++) if (classes.Contains(key % 12)) hand.Add(key);
            double way = Math.Abs(hand.Average() - around) * 0.4;
            if (last != null) for (int i = 0; i < Math.Min(hand.Count, last.Length); i++) way += Math.Abs(hand[i] - last[i]);
            if (way < least) { least = way; best = hand.ToArray(); }
        }
        return best!;
    }
}
