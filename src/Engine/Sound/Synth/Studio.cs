using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>Reads recipes and scores and turns them into clips. One studio serves any number of threads.</summary>
public sealed class Studio(string instrumentsFile)
{
    readonly JsonObject instruments = ScoreText.Read(instrumentsFile);

    /// <summary>A recipe gives one clip for each of its turns, a score gives one.</summary>
    public List<Clip> Render(string file)
    {
        var text = ScoreText.Read(file);
        if (text.ContainsKey("from"))   // a score or recipe that changes another one
            text = ScoreText.Merge(ScoreText.Read(Path.Combine(Path.GetDirectoryName(file)!, text.Str("from", "") + ".json")), text);
        return text.ContainsKey("form") ? [new Score(text, this).Render()] : Recipe.Render(text, this);
    }

    /// <summary>The voice of a layer or part: its own fields over those of the instrument named by "like".</summary>
    internal Voice Voice(JsonObject own) => new(Resolve(own));

    public JsonObject Resolve(JsonObject own)
    {
        string like = own.Str("like", "");
        if (like == "") return own;
        return ScoreText.Merge(Resolve(instruments[like] as JsonObject ?? throw new FormatException($"no instrument \"{like}\"")), own);
    }
}

/// <summary>Rendered sound with what is to be known for its measurement.</summary>
public sealed class Clip(float[] left, float[] right, double level, bool loops)
{
    public const int Rate = 44100;
    public readonly float[] Left = left, Right = right;
    public readonly double Level = level;
    public readonly bool Loops = loops;
    public List<string> Clashes = [];
    public int Length => Left.Length;
}
