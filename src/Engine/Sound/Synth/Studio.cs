using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>Reads recipes and scores and turns them into clips. One studio serves any number of threads.</summary>
public sealed class Studio(string instrumentsFile)
{
    readonly JsonObject instruments = ScoreText.Read(instrumentsFile);

    /// <summary>Changes with everything besides the score that changes the sound: the instruments and this very code.</summary>
    public string Key => field ??= typeof(Studio).Module.ModuleVersionId + instruments.ToJsonString();

    /// <summary>A recipe or score, whole also when it only changes another one.</summary>
    public static JsonObject Read(string file)
    {
        var text = ScoreText.Read(file);
        return text.ContainsKey("from") ? ScoreText.Merge(ScoreText.Read(Path.Combine(Path.GetDirectoryName(file)!, text.Str("from", "") + ".json")), text) : text;
    }

    /// <summary>A recipe gives one clip for each of its turns, a score gives one. Each lasts until the next one is asked for.</summary>
    public IEnumerable<Clip> Render(JsonObject text) => text.ContainsKey("form") ? new Score(text, this).Render() : Recipe.Render(text, this);

    /// <summary>How long a piece of music is, without playing it.</summary>
    public int Frames(JsonObject score) => new Score(score, this).Frames;

    /// <summary>Where notes rub against one another.</summary>
    public List<string> Clashes(JsonObject score) => new Score(score, this).Clashes();

    /// <summary>The voice of a layer or part: its own fields over those of the instrument named by "like".</summary>
    internal Voice Voice(JsonObject own) => new(Resolve(own));

    public JsonObject Resolve(JsonObject own)
    {
        string like = own.Str("like", "");
        if (like == "") return own;
        return ScoreText.Merge(Resolve(instruments[like] as JsonObject ?? throw new FormatException($"no instrument \"{like}\"")), own);
    }
}

/// <summary>Sound in the making, dry and as the room gives it back, with what is to be known for its measurement.</summary>
public sealed class Clip(int length, bool loops) : IDisposable
{
    public const int Rate = 44100;

    readonly Samples<float> samples = new(4 * length);

    public Span<float> Left => Side(0);
    public Span<float> Right => Side(1);
    internal Span<float> WetLeft => Side(2);
    internal Span<float> WetRight => Side(3);

    public int Length { get; internal set; } = length;
    public double Level { get; internal set; }
    public bool Loops => loops;

    Span<float> Side(int side) => samples.All.Slice(side * (samples.All.Length / 4), Length);

    public void Dispose() => samples.Dispose();
}
