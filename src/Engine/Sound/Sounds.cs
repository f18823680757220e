namespace Lamplight.Engine;

/// <summary>The game's effects and music: renders them from their scores and mixes what plays.</summary>
public sealed class Sounds : IDisposable
{
    readonly SoundShelf shelf;
    readonly Mixer mixer = new();
    readonly SoundCard? card;
    readonly List<SoundSource> playing = [];
    readonly HashSet<string> reported = [];
    SoundSource? music, former;
    float fade;

    /// <param name="card">Plays on the sound card; without it time is told by <see cref="Update"/> alone, and every sound is there at once.</param>
    public Sounds(string folder, string data, bool card)
    {
        shelf = new SoundShelf(folder, Path.Combine(data, "sound"), card);
        if (card) this.card = SoundCard.Find(mixer);
    }

    /// <summary>0 to 1.</summary>
    public float EffectVolume { get => mixer.Effects; set => mixer.Effects = Math.Clamp(value, 0, 1); }
    public float MusicVolume { get => mixer.Music; set => mixer.Music = Math.Clamp(value, 0, 1); }
    /// <summary>Everything plays on unheard, as while the window is minimised.</summary>
    public bool Muted { get => mixer.Muted; set => mixer.Muted = value; }

    public IEnumerable<string> Names => shelf.Names;
    /// <summary>What sounds now, in the order in which it began first.</summary>
    public SoundSource[] Playing => [.. playing.Where(s => s.IsPlaying)];

    /// <summary>A folder whose sounds go before the known ones.</summary>
    public void AddFolder(string folder) => shelf.AddFolder(folder);

    /// <summary>A sound by its name or by the path that tables use; null, and one line in the log, when there is none.</summary>
    public SoundSource? Source(string name)
    {
        if (shelf.Find(name) is { } entry) return new SoundSource(this, entry);
        Report(name, $"there is no sound {name}");
        return null;
    }

    internal void Report(string name, string message) { if (reported.Add(name)) Log.Warning(message); }

    public SoundSource? Play(string name, float volume = 1)
    {
        var source = Source(name);
        if (source == null) return null;
        source.Volume = volume;
        return source.Play();
    }

    /// <summary>Goes over from the present music into another piece; an empty name ends it. The old piece is heard until the new one has been rendered.</summary>
    public SoundSource? Music(string name, float fade = 1.5f)
    {
        bool Plays(SoundSource? piece) => piece is { IsPlaying: true } && shelf.Find(name)?.Name == piece.Name;
        if (Plays(music)) return music;
        if (music is { Waiting: true }) music.Stop();
        else former = music;
        if (Plays(former))
        {
            (music, former) = (former, null);
            return music;
        }
        (music, this.fade) = (name == "" ? null : Source(name), fade);
        if (music != null)
        {
            (music.Loop, music.Volume) = (true, 0);
            music.Play().FadeTo(1, fade);
        }
        GoOver();
        return music;
    }

    void GoOver()
    {
        if (former == null || music is { Waiting: true }) return;
        former.Stop(fade);
        former = null;
    }

    /// <summary>Has a sound rendered before it is needed. True when it is there.</summary>
    public bool Prepare(string name)
    {
        if (shelf.Find(name) is not { } entry) return false;
        if (!entry.Ready) shelf.Order(entry, now: false);
        return entry.Ready;
    }

    internal void Start(SoundSource source, SoundShelf.Entry entry)
    {
        shelf.Order(entry, now: true);
        if (!playing.Contains(source)) playing.Add(source);
        if (source.Begin(0) is { } track) mixer.Add(track);
    }

    internal void Update(float seconds)
    {
        for (int i = 0; i < playing.Count; i++)
            if (playing[i].Begin(seconds) is { } track) mixer.Add(track);
        GoOver();
        bool heard = card?.Takes() ?? false;
        if (!heard) mixer.Skip(seconds * (double)Mixer.Rate);
        foreach (var source in playing) source.Follow(seconds, heard ? card!.Delay : 0);
        playing.RemoveAll(static s => !s.IsPlaying);
    }

    /// <summary>The next samples of all that plays, left and right by turns at 48 kHz, in whole milliseconds, for whoever records a game without a card.</summary>
    public void Mix(Span<float> mix) => mixer.Mix(mix);

    public void Dispose()
    {
        card?.Dispose();
        shelf.Dispose();
    }
}
