namespace Lamplight.Engine;

/// <summary>Something that sounds: an effect, a piece of music. All its changes are led over some hundredths of a second, so that nothing clicks.</summary>
public sealed class SoundSource
{
    /// <summary>An effect that comes later than so many seconds would only puzzle.</summary>
    const float Late = 0.25f;

    readonly Sounds sounds;
    readonly SoundShelf.Entry entry;
    SoundClip? clip;
    SoundTrack? track;
    float volume = 1, pan, pitch = 1, delay;
    bool loop, paused;
    int rounds, frame;

    internal SoundSource(Sounds sounds, SoundShelf.Entry entry) => (this.sounds, this.entry) = (sounds, entry);

    /// <summary>For its sound to be rendered.</summary>
    internal bool Waiting
    {
        get;
        private set
        {
            if (field != value) entry.Waiting += value ? 1 : -1;
            field = value;
        }
    }

    public string Name => entry.Name;
    public bool IsMusic => entry.IsMusic;

    public bool Loop
    {
        get => loop;
        set { loop = value; track?.Loop = value; }
    }

    /// <summary>0 to 1; while it fades, where it fades to.</summary>
    public float Volume { get => volume; set => FadeTo(value, 0); }

    /// <summary>-1 left to 1 right.</summary>
    public float Pan
    {
        get => pan;
        set { pan = Math.Clamp(value, -1, 1); track?.Pan = pan; }
    }

    /// <summary>Speed and height of the sound: 2 is an octave up.</summary>
    public float Pitch
    {
        get => pitch;
        set { pitch = Math.Clamp(value, 0.1f, 4); track?.Pitch = pitch; }
    }

    /// <summary>From the order to play until the end, also while it waits or is paused.</summary>
    public bool IsPlaying => Waiting || track is { Ended: false };
    public bool Paused => paused && IsPlaying;
    /// <summary>It only fades away.</summary>
    public bool IsLeaving => track is { Stopping: true };
    /// <summary>Seconds of the clip that have been heard; a loop begins again at 0.</summary>
    public float Played { get; private set; }
    /// <summary>The same with all rounds of the loop that are over.</summary>
    public float Heard => rounds * Length + Played;
    /// <summary>Seconds of the clip; 0 until it has been rendered.</summary>
    public float Length => clip?.Seconds ?? 0;

    /// <summary>Plays from the beginning.</summary>
    public SoundSource Play() => PlayAfter(0);

    public SoundSource PlayAfter(float seconds)
    {
        Stop();
        (delay, paused, Waiting, Played, rounds, frame) = (Math.Max(seconds, 0), false, true, 0, 0, App.Current.Clock.Frame);
        track = new SoundTrack(IsMusic, volume) { Loop = loop, Pan = pan, Pitch = pitch };
        sounds.Start(this, entry);
        return this;
    }

    /// <summary>The track, as soon as its sound has been rendered.</summary>
    internal SoundTrack? Begin(float passed)
    {
        if (!Waiting || track == null) return null;
        // What has passed of the frame that asked for it was before that.
        if (!paused && frame != App.Current.Clock.Frame) delay -= passed;
        clip = entry.Take();
        if (entry.Error != null) sounds.Report(Name, $"{Name} cannot be played: {entry.Error}");
        Waiting = clip == null && entry.Error == null && (IsMusic || loop || delay > -Late);
        if (clip == null)
        {
            if (!Waiting) track = null;
            return null;
        }
        track.Load(clip, Math.Max(delay, 0));
        return track;
    }

    /// <summary>The mixer works ahead and by blocks: what is heard follows the time of the frames, and the mixer only in the long run.</summary>
    internal void Follow(float passed, double ahead)
    {
        if (Waiting || track == null) return;
        float before = Played;
        double mixed = track.Played - ahead * pitch, heard = Played + (Paused ? 0 : passed * pitch);
        // The mixer has begun the loop anew, the ear has not.
        if (mixed < 0 && Played > Length / 2) mixed += Length;
        Played = (float)Math.Max(0, ahead == 0 || Math.Abs(mixed - heard) > 0.05 ? mixed : heard + (mixed - heard) * 0.05);
        if (Played < before - Length / 2) rounds++;
    }

    public void Pause() => Halt(true);
    public void Resume() => Halt(false);

    void Halt(bool still)
    {
        paused = still;
        track?.Paused = still;
    }

    public void Stop(float fade = 0)
    {
        if (track == null) return;
        track.Wish = new SoundTrack.Fade(0, fade);
        track.Stopping = true;
        if (fade > 0 && !Waiting) return;
        // The rest of it is the mixer's affair.
        track = null;
        Waiting = false;
    }

    public void FadeTo(float volume, float seconds)
    {
        this.volume = Math.Clamp(volume, 0, 1);
        if (track is { Stopping: false }) track.Wish = new SoundTrack.Fade(this.volume, seconds);
    }
}
