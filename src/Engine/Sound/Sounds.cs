using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>The game's effects and music: renders them from their scores and mixes what plays.</summary>
public sealed class Sounds : IDisposable
{
    readonly SoundShelf shelf;
    readonly SoundCard? card;
    readonly Lock playing = new();
    readonly List<SoundSource> sources = [];
    readonly HashSet<string> missing = [];
    SoundSource? music;
    double rest;

    public Sounds(string folder, string data, bool card)
    {
        shelf = new SoundShelf(folder, Path.Combine(data, "sound"), card);
        if (card) this.card = SoundCard.Open(Mix);
    }

    /// <summary>0 to 1.</summary>
    public float EffectVolume { get; set; } = 1;
    public float MusicVolume { get; set; } = 1;
    public bool Muted { get; set; }
    public IEnumerable<string> Names => shelf.Names;

    /// <summary>A sound by its name or by the path that tables use; null, and one line in the log, when there is none.</summary>
    public SoundSource? Source(string name)
    {
        if (shelf.Find(name) is { } entry) return new SoundSource(this, entry, entry.IsMusic);
        if (missing.Add(name)) Log.Warning($"there is no sound {name}");
        return null;
    }

    public SoundSource? Play(string name, float volume = 1)
    {
        var source = Source(name);
        if (source == null) return null;
        source.Volume = volume;
        return source.Play();
    }

    /// <summary>Goes over from the present music into another piece; an empty name ends it.</summary>
    public void Music(string name, float fade = 1.5f)
    {
        if (music is { IsPlaying: true } && music.Name == name) return;
        music?.Stop(fade);
        music = name == "" ? null : Source(name);
        if (music == null) return;
        music.Loop = true;
        music.Volume = 0;
        music.Play().FadeTo(1, fade);
    }

    /// <summary>Has a sound ready before it is needed.</summary>
    public void Prepare(string name) { if (shelf.Find(name) is { } entry) shelf.Order(entry); }

    internal void Start(SoundSource source)
    {
        if (shelf.Find(source.Name) is { } entry) shelf.Order(entry);
        lock (playing) { if (!sources.Contains(source)) sources.Add(source); }
    }

    float Loudness(SoundSource source) => Muted ? 0 : source.IsMusic ? MusicVolume : EffectVolume;

    /// <summary>Without a sound card time alone moves what plays.</summary>
    internal void Update(float seconds)
    {
        if (card != null) return;
        rest += seconds * Clip.Rate;
        int frames = (int)rest;
        rest -= frames;
        lock (playing) Run([], frames);
    }

    void Run(Span<float> mix, int frames)
    {
        for (int i = sources.Count - 1; i >= 0; i--)
        {
            if (sources[i].Run(mix, frames, Loudness(sources[i]))) continue;
            sources[i].End();
            sources.RemoveAt(i);
        }
    }

    /// <summary>The next samples of all that plays, left and right by turns; called by the card, or by whoever records.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        lock (playing) Run(mix, mix.Length / 2);
        // Many sounds at once press against a soft ceiling instead of breaking.
        for (int i = 0; i < mix.Length; i++)
        {
            float x = mix[i] / 32767, a = MathF.Abs(x);
            mix[i] = a < 0.7f ? x : MathF.Sign(x) * (0.7f + 0.29f * MathF.Tanh((a - 0.7f) / 0.29f));
        }
    }

    public void Dispose()
    {
        card?.Dispose();
        shelf.Dispose();
    }
}
