using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

readonly record struct Note(double At, double Length, int Key, double Loud, string Part, bool Written);

/// <summary>Music in numbered notation over numbered chords; parts are written out or follow the chords by a pattern.</summary>
sealed class Score
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11];
    readonly JsonObject text;
    readonly Studio studio;
    readonly double tempo, beats, swing;
    readonly int tonic;
    readonly List<Note> notes = [];
    readonly Dictionary<string, JsonObject> parts = [];
    double length;   // in beats

    public Score(JsonObject text, Studio studio)
    {
        this.text = text; this.studio = studio;
        tempo = text.Num("tempo", 84); beats = text.Num("beats", 4); swing = text.Num("swing", 0);
        tonic = (int)Pitch.Parse(text.Str("key", "C4"));
        foreach (var (name, part) in (JsonObject)text["parts"]!) parts[name] = studio.Resolve((JsonObject)part!);
        var last = new Dictionary<string, int[]>();   // where the hands of each part lay last, for short ways
        foreach (var name in text.Str("form", "").Split(' ', StringSplitOptions.RemoveEmptyEntries)) Section(name, last);
        GiveWay();
    }

    JsonObject SectionText(string name)
    {
        var own = (text["sections"] as JsonObject)?[name] as JsonObject ?? throw new FormatException($"no section \"{name}\"");
        return own.ContainsKey("as") ? ScoreText.Merge(SectionText(own.Str("as", "")), own) : own;
    }

    void Section(string name, Dictionary<string, int[]> last)
    {
        var section = SectionText(name);
        var chords = Chord.Parse(section.Str("chords", "1"), beats);
        double span = chords[^1].End;
        foreach (var (part, setup) in parts)
        {
            string line = section.Str(part, "");
            if (line == "") continue;
            if (line[0] == '@') Follow(part, setup, line[1..], chords, span, last);
            else Write(part, setup, line, span, name);
        }
        length += span;
    }

    /// <summary>Numbered notation: 1 to 7, ' up, , down, _ half, . dotted, - longer, 0 rest, t triplet, ~ grace note.</summary>
    void Write(string part, JsonObject setup, string line, double span, string name)
    {
        int shift = tonic + 12 * (int)setup.Num("octave", 0);
        double at = 0; int bar = 0, first = notes.Count;
        foreach (var barText in line.Split('|'))
        {
            double start = at;
            foreach (var token in barText.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                double lasts = 1;
                foreach (char c in token) lasts *= c switch { '_' => 0.5, '.' => 1.5, 't' => 2 / 3.0, _ => 1 };
                if (token[0] == '-') { if (notes.Count > first) notes[^1] = notes[^1] with { Length = notes[^1].Length + lasts }; }
                else if (token[0] != '0')
                {
                    int key = shift; int sharp = 0;
                    foreach (char c in token)
                        if (c == '#') sharp++;
                        else if (c == 'b') sharp--;
                        else if (c is >= '1' and <= '7') key += Major[c - '1'] + sharp;
                        else if (c == '\'') key += 12; else if (c == ',') key -= 12;
                    if (token.Contains('~')) notes.Add(new(length + at - 0.11, 0.11, key - (Array.IndexOf(Major, (key - tonic + 120) % 12) is 0 or 3 ? 1 : 2), 0.55, part, true));
                    notes.Add(new(length + at, lasts, key, 1, part, true));
                }
                at += lasts;
            }
            bar++;
            if (Math.Abs(at - start - beats) > 0.001) throw new FormatException($"{name}, {part}, bar {bar}: {at - start} beats");
        }
        if (Math.Abs(at - span) > 0.001) throw new FormatException($"{name}, {part}: {at / beats} bars, the chords have {span / beats}");
    }

    /// <summary>
    /// A pattern for each bar: r root, f fifth, t third, o octave, n step to the next root, a to d the notes of the hand,
    /// x X o a middle, loud, soft beat of a drum. What is held over a change of chord is struck again with the new chord.
    /// </summary>
    void Follow(string part, JsonObject setup, string line, List<Chord> chords, double span, Dictionary<string, int[]> last)
    {
        var bars = line.Split('|');
        bool drum = setup.ContainsKey("pitch");
        for (int bar = 0; bar * beats < span - 0.01; bar++)
        {
            var steps = bars[bar % bars.Length].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            double step = beats / steps.Length;
            for (int i = 0; i < steps.Length; i++)
            {
                if (steps[i] is "0" or ".") continue;
                double at = bar * beats + i * step, end = at + step;
                for (int j = i + 1; j < steps.Length && steps[j] == "."; j++) end += step;
                if (drum) notes.Add(new(length + at, end - at, (int)Pitch.Parse(setup.Str("pitch", "")), steps[i] switch { "X" => 1.3, "o" => 0.6, _ => 1 }, part, false));
                else while (at < end - 0.001)
                {
                    int now = chords.FindIndex(c => at < c.End - 0.001);
                    double until = Math.Min(end, chords[now].End);
                    foreach (char c in steps[i])
                        if (Key(c, chords[now], chords[(now + 1) % chords.Count]) is { } key) notes.Add(new(length + at, until - at, key, c is 'r' or >= 'a' and <= 'd' ? 1 : 0.85, part, false));
                    at = until;
                }
            }
        }

        int? Key(char c, Chord chord, Chord next)
        {
            int around = (int)Pitch.Parse(setup.Str("around", "C4"));
            if (c is >= 'a' and <= 'd')
            {
                var hand = last[part] = chord.Hand(tonic, around, (int)setup.Num("voices", 3), last.GetValueOrDefault(part));
                return c - 'a' < hand.Length ? hand[c - 'a'] : null;
            }
            int root = Near(tonic + chord.Bass), goal = Near(tonic + next.Bass), way = root < goal ? -1 : root > goal ? 1 : -1;
            return c switch
            {
                'f' => root + chord.Above(7),
                't' => root + chord.Above(4),
                'o' => root + 12,
                'n' => Major.Contains((goal + way - tonic + 120) % 12) ? goal + way : goal + 2 * way,
                _ => root
            };
            int Near(int key) { while (key < around - 6) key += 12; while (key > around + 5) key -= 12; return key; }
        }
    }

    /// <summary>The hands that follow the chords leave out what would rub against the bass or a written note.</summary>
    void GiveWay()
    {
        bool Hand(Note n) => !n.Written && parts[n.Part].ContainsKey("voices");
        var firm = notes.Where(n => !Hand(n) && n.Length >= 0.5 && !parts[n.Part].ContainsKey("pitch")).ToArray();
        notes.RemoveAll(n => Hand(n) && firm.Any(w =>
            Math.Abs(n.Key - w.Key) % 12 == 1 && Math.Min(n.At + n.Length, w.At + w.Length) - Math.Max(n.At, w.At) >= Math.Min(0.7, n.Length * 0.45)));
    }

    /// <summary>Semitones (also over octaves) that sound together on a strong beat.</summary>
    public List<string> Clashes()
    {
        var found = new List<string>();
        for (double beat = 0; beat < length; beat += beats == 4 ? 2 : beats)
        {
            var keys = notes.Where(n => !parts[n.Part].ContainsKey("pitch") && n.At <= beat + 0.01 && n.At + n.Length > beat + 0.1).ToArray();
            for (int i = 0; i < keys.Length; i++)
                for (int j = 0; j < i; j++)
                    if (Math.Abs(keys[i].Key - keys[j].Key) % 12 == 1)
                        found.Add($"bar {(int)(beat / beats) + 1} beat {beat % beats + 1}: {keys[j].Part} {Pitch.Name(keys[j].Key)} {keys[i].Part} {Pitch.Name(keys[i].Key)}");
        }
        return found;
    }

    double Seconds(double beat)
    {
        double whole = Math.Floor(beat + 1e-9), rest = beat - whole;
        rest = rest < 0.5 ? rest * (1 + swing) : 1 - (1 - rest) * (1 - swing);
        return (whole + rest) * 60 / tempo;
    }

    public int Frames => (int)(length * 60 / tempo * Clip.Rate);

    public IEnumerable<Clip> Render()
    {
        using var mix = new Mix(Frames, true);
        var voices = parts.ToDictionary(p => p.Key, p => studio.Voice(p.Value));
        // Equal notes are rendered once: a note is known by part, key and length in fortieths of a second. Drums have three takes.
        (string, int, int, int) Id(Note n, double seconds) => (n.Part, n.Key, (int)Math.Ceiling(seconds * 40), parts[n.Part].ContainsKey("pitch") ? (int)(n.At * 4) % 3 : 0);
        double Held(Note n) => (Seconds(n.At + n.Length) - Seconds(n.At)) * voices[n.Part].Hold;
        var chance = new Dice(2029);
        double loose = text.Num("loose", 0.009);
        (string, double) before = default; int strum = 0;
        var places = notes.ToLookup(n => Id(n, Held(n)), n =>
        {
            var voice = voices[n.Part];
            strum = before == (n.Part, n.At) ? strum + 1 : 0; before = (n.Part, n.At);
            double onBeat = Math.Abs(n.At - Math.Round(n.At)) < 0.01 ? 0.6 : -0.8;
            double swell = Math.Sin(n.At / (beats * 4) * Math.Tau - 1.2) * 0.9;   // four bars breathe in and out
            double at = Seconds(n.At) + chance.Around(loose) + strum * voice.Strum + 0.012;
            return (At: (int)(at * Clip.Rate), Gain: n.Loud * voice.Gain * Gain.Linear(onBeat + swell + chance.Around(1.2)));
        });
        float[] paper = [];
        foreach (var same in places)
        {
            var (part, key, length, take) = same.Key;
            var sound = voices[part].Render(Pitch.Hertz(key), length / 40.0, (uint)(key * 77 + length + take * 9001), ref paper);
            foreach (var (at, gain) in same) mix.Add(sound, at, gain, voices[part].Pan, voices[part].Send);
        }
        yield return mix.Finish(text, -24);
    }
}
