using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// What is heard: the music of the hour, or that of a panel or game which has taken it over, and effects. Rapid repeats of an effect do not pile up.
/// </summary>
public sealed class AudioManager
{
    /// <summary>How often one effect sounds at once, and for how long a fresh one is not stopped.</summary>
    const int Most = 3;
    const float Fresh = 0.15f;
    /// <summary>How often a record is heard, seconds of silence at its end, and how long before that the next one is fetched.</summary>
    const int Rounds = 2;
    const float Rest = 0.15f, Ahead = 30;
    static readonly string[] days = ["bgm-day-1", "bgm-day-2", "bgm-day-3"], nights = ["bgm-night", "bgm-evening"];

    readonly Dictionary<string, List<SoundSource>> effects = [];
    SoundSource? record;
    bool custom, turns;
    string place = "";
    /// <summary>The last small sound, when it began, and when any other has begun.</summary>
    SoundSource? small;
    double touched = double.NegativeInfinity, answered = double.NegativeInfinity;
    /// <summary>For whom the music is softer, and how soft.</summary>
    readonly Dictionary<Node, float> hushed = [];

    static AudioManager Instance => App.Current.Single<AudioManager>();
    static Sounds Sounds => App.Current.Sounds;

    public AudioManager() => (Sounds.MusicVolume, Sounds.EffectVolume) = (GameSaveLoad.MusicVolume, GameSaveLoad.AudioEffectVolume);

    // ---- loudness ---------------------------------------------------------------------------------

    public static float PlayMusicVolume
    {
        get => GameSaveLoad.MusicVolume;
        set { GameSaveLoad.MusicVolume = value; SetMusic(); }
    }

    public static float PlaySoundVolume
    {
        get => GameSaveLoad.AudioEffectVolume;
        set => Sounds.EffectVolume = GameSaveLoad.AudioEffectVolume = value;
    }

    /// <summary>Makes the music softer for as long as somebody is there, as under an advert. The player's setting stays.</summary>
    public static void Hush(Node during, float share)
    {
        Instance.hushed[during] = share;
        SetMusic();
        during.AtEnd(() => { Instance.hushed.Remove(during); SetMusic(); });
    }

    static void SetMusic() => Sounds.MusicVolume = GameSaveLoad.MusicVolume * Instance.hushed.Values.Append(1).Min();

    // ---- music ------------------------------------------------------------------------------------

    /// <summary>The music of the hour; in the open, by day, that of season and weather.</summary>
    public static void PlayBGM()
    {
        Instance.custom = false;
        Instance.turns = GameManager.game._time.IsNight || GameRenderManager.Instance.CurrentArea?.IsOpen != true;
        if (Instance.turns) PutOn(1.5f);
        else Sounds.Music(Sky.Now(GameManager.game).Music);
    }

    static void PutOn(float fade)
    {
        // Whoever comes back from other music would hear the same beginning each time.
        if (Instance.record is { IsPlaying: false } or { IsLeaving: true }) Step();
        Instance.record = Sounds.Music(Record(), fade);
    }

    static string Record(int next = 0)
    {
        var records = GameManager.game._time.IsNight ? nights : days;
        return records[(App.Current.Settings.Get("BGM", 0) + next) % records.Length];
    }

    /// <summary>Nobody wants to hear one record for the forty minutes of a day: at its end the next one is put on.</summary>
    public static void TurnRecord()
    {
        if (Instance is not { custom: false, turns: true, record: { Length: > 0 } record } || record.Heard < (Rounds - 1) * record.Length) return;
        float left = record.Length - record.Played;
        // While the next one is not there, this one is heard once more, and to its end.
        if (left > Ahead || !Sounds.Prepare(Record(next: 1)) || left > Rest) return;
        Step();
        PutOn(Rest);
    }

    /// <summary>Takes the music over until <see cref="ResetBGM"/>.</summary>
    public static void PlayCustomBGM(AudioNameEnum id) => PlayCustomBGM(NameOf(id));

    public static void PlayCustomBGM(string path)
    {
        Instance.custom = true;
        Sounds.Music(path);
    }

    /// <summary>The music of a panel, for as long as it is open; also after a game to which a friend has called the player meanwhile.</summary>
    public static void PlayWith(UIBase panel, string path)
    {
        PlayCustomBGM(path);
        panel.Listen(EnumEvent.OnSmallGameEnd, () => PlayCustomBGM(path));
        panel.AtEnd(ResetBGM);
    }

    public static void ResetBGM()
    {
        if (Instance.place != "") PlayCustomBGM(Instance.place);
        else if (Instance.custom) PlayBGM();
    }

    /// <summary>The music of the place on the screen, which comes back after that of a panel or game; empty where that of the hour is heard.</summary>
    public static void PlayPlaceBGM(string path)
    {
        Instance.place = path;
        if (path != "") PlayCustomBGM(path);
        else PlayBGM();
    }

    /// <summary>Hour or weather has changed. Whoever has taken the music over keeps it.</summary>
    public static void FollowClock() { if (!Instance.custom) PlayBGM(); }

    /// <summary>The next record, also where the music of the season is heard.</summary>
    public static void ChangeBGM()
    {
        Step();
        if (Instance.custom) return;
        Instance.turns = true;
        Instance.record = Sounds.Music(Record());
    }

    static void Step() => App.Current.Settings.Set("BGM", (App.Current.Settings.Get("BGM", 0) + 1) % (days.Length * nights.Length));

    // ---- effects ----------------------------------------------------------------------------------

    /// <summary>The sound of a button, or another small one. What else begins at the same touch says more, and is heard alone.</summary>
    public static void PlaySmall(string path)
    {
        double now = App.Current.Clock.Unscaled;
        if (Instance.answered == now) return;
        Instance.GiveWay(now);
        (Instance.small, Instance.touched) = (Begin(path), now);
    }

    /// <summary>A panel has come or gone. If the player has just done that by a touch or by Escape, and nothing tells of it yet, it is heard as with a button.</summary>
    public static void PlayPanel(bool comes)
    {
        var input = App.Current.Input;
        if ((input.WentUp || input.Pressed(Key.Escape)) && Instance.touched != App.Current.Clock.Unscaled) PlaySmall(comes ? "click" : "back");
    }

    void GiveWay(double now)
    {
        if (now - touched < Fresh) small?.Stop();
        small = null;
    }

    public static void PlayAudioEffect(AudioNameEnum id, bool isLoop = false, float delayTime = 0, float defaultVolume = 1) =>
        PlayCustomAudioEffect(NameOf(id), isLoop, delayTime, defaultVolume);

    /// <param name="path">Name of the sound, or the path that a table has for it.</param>
    public static void PlayCustomAudioEffect(string path, bool isLoop = false, float delayTime = 0, float defaultVolume = 1)
    {
        if (!isLoop && delayTime == 0) Instance.GiveWay(Instance.answered = App.Current.Clock.Unscaled);
        Begin(path, isLoop, delayTime, defaultVolume);
    }

    static SoundSource? Begin(string path, bool isLoop = false, float delayTime = 0, float defaultVolume = 1)
    {
        if (!Instance.effects.TryGetValue(path, out var sources)) Instance.effects[path] = sources = [];
        int playing = sources.FindIndex(s => !s.IsPlaying || s.IsLeaving);
        if (playing < 0) playing = sources.Count;
        SoundSource source;
        if (playing < sources.Count) source = sources[playing];
        else if (playing == Most) source = sources[0].Played >= sources[1].Played ? sources[0] : sources[1];
        else if (Sounds.Source(path) is { } another) sources.Add(source = another);
        else return null;
        source.Loop = isLoop;
        source.Volume = defaultVolume / Math.Max(1, playing);
        return source.PlayAfter(delayTime);
    }

    public static void StopAudioEffect(AudioNameEnum id) => StopCustomAudioEffect(NameOf(id));

    /// <param name="force">Also what has only just begun.</param>
    public static void StopCustomAudioEffect(string path, bool force = false)
    {
        foreach (var source in Instance.effects.GetValueOrDefault(path, []))
            if (force || source.Played > Fresh) source.Stop(0.1f);
    }

    /// <summary>Silence, also for what was to come.</summary>
    public static void StopAll()
    {
        foreach (var path in Instance.effects.Keys) StopCustomAudioEffect(path, force: true);
    }

    /// <summary>The player looks at something else: what sounds there is no longer heard.</summary>
    public static void OnSceneChange()
    {
        foreach (var path in Instance.effects.Keys) StopCustomAudioEffect(path);
    }

    /// <summary>The scores are called as the ids.</summary>
    static string NameOf(AudioNameEnum id) => id.ToString().Replace('_', '-');
}
