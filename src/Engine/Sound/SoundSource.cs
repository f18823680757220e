using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>Something that sounds: an effect, a piece of music. Its changes are led over a few hundredths of a second, so that nothing clicks.</summary>
public sealed class SoundSource
{
    /// <summary>Samples over which a change of loudness is spread.</summary>
    const int Ramp = Clip.Rate / 50;

    readonly Sounds sounds;
    readonly SoundShelf.Entry entry;
    SoundClip? clip;
    float volume = 1, pan, left, right, fadeFrom, fadeTo, fadeLength, fadeAt;
    double position, delay;
    int late;
    bool ending;

    internal SoundSource(Sounds sounds, SoundShelf.Entry entry, bool music) => (this.sounds, this.entry, IsMusic) = (sounds, entry, music);

    public string Name => entry.Name;
    public bool IsMusic { get; }
    public bool Loop { get; set; }
    /// <summary>0 to 1.</summary>
    public float Volume { get => volume; set { volume = Math.Clamp(value, 0, 1); fadeLength = 0; } }
    /// <summary>-1 left to 1 right.</summary>
    public float Pan { get => pan; set => pan = Math.Clamp(value, -1, 1); }
    public bool IsPlaying { get; private set; }
    public bool Paused { get; private set; }
    /// <summary>Seconds of the clip that have been heard.</summary>
    public float Played => (float)(position / Clip.Rate);
    /// <summary>0 until the sound has been rendered.</summary>
    public float Length => clip?.Seconds ?? 0;

    public SoundSource Play()
    {
        (position, delay, late, ending, Paused) = (0, 0, 0, false, false);
        clip = null;
        IsPlaying = true;
        sounds.Start(this);
        return this;
    }

    public SoundSource PlayAfter(float seconds) { Play(); delay = seconds * Clip.Rate; return this; }
    public void Pause() => Paused = true;
    public void Resume() => Paused = false;

    /// <summary>Another source with the same sound and settings.</summary>
    public SoundSource Clone() => new(sounds, entry, IsMusic) { Loop = Loop, volume = volume, pan = pan };

    public void Stop(float fade = 0)
    {
        if (!IsPlaying) return;
        ending = true;
        FadeTo(0, fade);
    }

    public void FadeTo(float volume, float seconds)
    {
        (fadeFrom, fadeTo, fadeLength, fadeAt) = (this.volume, volume, Math.Max(seconds * Clip.Rate, 1), 0);
    }

    /// <summary>Adds the next samples to a mix, or only lets them pass when there is none. False when it has ended.</summary>
    internal bool Run(Span<float> mix, int frames, float loudness)
    {
        if (Paused && left == 0 && right == 0) return true;
        if (clip == null && !entry.Take(out clip))
        {
            // An effect that comes too late would only puzzle.
            late += frames;
            return !entry.Failed && !ending && (IsMusic || Loop || late < Clip.Rate / 4);
        }
        if (clip == null) return false;
        if (delay > 0)
        {
            int wait = (int)Math.Min(frames, delay);
            delay -= wait;
            frames -= wait;
            if (!mix.IsEmpty) mix = mix[(2 * wait)..];
            if (frames == 0) return true;
        }
        if (fadeLength > 0)
        {
            fadeAt = Math.Min(fadeAt + frames, fadeLength);
            volume = fadeFrom + (fadeTo - fadeFrom) * fadeAt / fadeLength;
            if (fadeAt == fadeLength) fadeLength = 0;
        }
        float goal = Paused ? 0 : volume * loudness, toLeft = goal * Math.Min(1, 1 - pan), toRight = goal * Math.Min(1, 1 + pan);
        if (position == 0) (left, right) = (toLeft, toRight);
        var samples = clip.Samples;
        if (mix.IsEmpty) { position += frames; (left, right) = (toLeft, toRight); }
        else
        {
            float stepLeft = (toLeft - left) / Math.Min(Ramp, frames), stepRight = (toRight - right) / Math.Min(Ramp, frames);
            int at = (int)position;
            for (int i = 0; i < frames; i++, at++)
            {
                if (at >= clip.Length) { if (!Loop) break; at = 0; }
                if (i < Ramp) { left += stepLeft; right += stepRight; }
                mix[2 * i] += samples[2 * at] * left;
                mix[2 * i + 1] += samples[2 * at + 1] * right;
            }
            position += frames;
            (left, right) = (toLeft, toRight);
        }
        if (position >= clip.Length)
        {
            if (!Loop) return false;
            position %= clip.Length;
        }
        return !(ending && fadeLength == 0 && volume == 0);
    }

    internal void End()
    {
        IsPlaying = false;
        if (IsMusic) entry.Drop();
    }
}
