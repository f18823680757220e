namespace Lamplight.Game;

/// <summary>
/// The traditional forms of simplified Chinese, for the texts that stand in the code. They are learnt from the language tables, which have
/// thousands of texts in both: some characters have several forms, and their neighbours tell which one is meant.
/// </summary>
sealed class Script
{
    const int MostKept = 5000;

    readonly Dictionary<char, Dictionary<char, float>> forms = [];
    /// <summary>By the character and the one before it, or the one behind it.</summary>
    readonly Dictionary<(char, char), Dictionary<char, float>> after = [], before = [];
    readonly Dictionary<string, string> written = [];

    /// <param name="texts">Both forms of each, character for character.</param>
    public Script(IReadOnlyCollection<(string Simplified, string Traditional)> texts)
    {
        foreach (var (from, to) in texts)
            for (int i = 0; i < from.Length; i++) Count(forms, from[i], to[i]);
        foreach (var all in forms.Values) Share(all);
        // Where the tables have another word, its characters are no forms: they belong to others.
        var owners = forms.SelectMany(f => f.Value.Select(form => (From: f.Key, To: form.Key, Part: form.Value))).GroupBy(f => f.To).ToDictionary(g => g.Key, g => g.MaxBy(f => f.Part).From);
        foreach (var (from, all) in forms)
            foreach (char other in all.Keys.Where(to => to != from && owners[to] != from).ToArray()) all.Remove(other);
        foreach (var (from, to) in texts)
        {
            Learn(from, to);
            Learn(to, to);
        }
        foreach (var all in after.Values.Concat(before.Values)) Share(all);
    }

    void Learn(string from, string to)
    {
        for (int i = 0; i < from.Length; i++)
        {
            if (forms.GetValueOrDefault(from[i]) is not { Count: > 1 } known || !known.ContainsKey(to[i])) continue;
            if (i > 0) Count(after, (from[i - 1], from[i]), to[i]);
            if (i + 1 < from.Length) Count(before, (from[i], from[i + 1]), to[i]);
        }
    }

    static void Count<TKey>(Dictionary<TKey, Dictionary<char, float>> all, TKey key, char form) where TKey : notnull
    {
        if (!all.TryGetValue(key, out var known)) all[key] = known = [];
        known[form] = known.GetValueOrDefault(form) + 1;
    }

    static void Share(Dictionary<char, float> all)
    {
        float sum = all.Values.Sum();
        foreach (char form in all.Keys.ToArray()) all[form] /= sum;
    }

    public string Write(string text)
    {
        if (written.TryGetValue(text, out var known)) return known;
        // Clocks and prices come and go.
        if (written.Count >= MostKept) written.Clear();
        return written[text] = string.Create(text.Length, text, (all, source) => { for (int i = 0; i < all.Length; i++) all[i] = Form(source, i); });
    }

    char Form(string text, int i)
    {
        if (forms.GetValueOrDefault(text[i]) is not { Count: > 0 } known) return text[i];
        if (known.Count == 1) return known.First().Key;
        var left = i > 0 ? after.GetValueOrDefault((text[i - 1], text[i])) : null;
        var right = i + 1 < text.Length ? before.GetValueOrDefault((text[i], text[i + 1])) : null;
        // What the tables have most often decides only where the neighbours do not.
        return known.MaxBy(form => (left?.GetValueOrDefault(form.Key) ?? 0) + (right?.GetValueOrDefault(form.Key) ?? 0) + form.Value / 100).Key;
    }
}
