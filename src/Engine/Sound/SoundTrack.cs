using Lamplight.Engine.Synth;

namespace Lamplight.Engine;

/// <summary>
/// One playing of a clip. The game leaves its wishes here, the mixer what has come of them: neither ever waits for the other.
/// </summary>
sealed class SoundTrack(bool music, float level)
{
    /// <summary>Frames of the mix over which silence becomes full loudness; anything quicker would click.</summary>
    const float Ramp = Mixer.Rate / 50;
    const double Pace = Clip.Rate / (double)Mixer.Rate;

    public sealed record Fade(float To, float Seconds);

    // What the game wishes.
    public volatile Fade? Wish;
    public volatile float Pan, Pitch = 1;
    public volatile bool Loop, Paused, Stopping;

    // What the mixer has done.
    public volatile bool Ended;
    double position;

    // What only the mixer knows.
    SoundClip clip = null!;
    Fade? fade;
    float from, left, right;
    double delay, faded;
    bool begun;

    public bool IsMusic => music;
    /// <summary>Seconds of the clip that are mixed; a loop begins again at 0.</summary>
    public double Played => Volatile.Read(ref position) / Clip.Rate;

    /// <summary>Has to be called before the mixer gets it.</summary>
    public void Load(SoundClip clip, float delay) => (this.clip, this.delay) = (clip, delay * Mixer.Rate);

    /// <summary>Lets time pass without a sound. False when nothing is left.</summary>
    public bool Skip(double frames)
    {
        if (Paused) return !Stopping;
        if (!Wait(ref frames)) return !Stopping;
        Lead(frames);
        return Move(position + frames * Pace * Pitch) && !(Stopping && level == 0);
    }

    /// <summary>Adds the next frames to a mix. False when nothing is left.</summary>
    public bool Mix(Span<float> mix, float loudness)
    {
        if (Paused && left == 0 && right == 0) return !Stopping;
        double frames = mix.Length / 2;
        if (!Wait(ref frames)) return !Stopping;
        mix = mix[^(2 * (int)Math.Ceiling(frames))..];
        if (!Paused) Lead(frames);

        float goal = Paused ? 0 : level * loudness, toLeft = goal * Math.Min(1, 1 - Pan), toRight = goal * Math.Min(1, 1 + Pan);
        if (!begun) (left, right, begun) = (toLeft, toRight, true);
        int count = mix.Length / 2;
        float most = count / Ramp, stepLeft = Math.Clamp(toLeft - left, -most, most) / count, stepRight = Math.Clamp(toRight - right, -most, most) / count;
        double at = Add(mix, stepLeft, stepRight);
        // Sums of small steps miss their goal by a hair, and silence has to be silent.
        if (Math.Abs(toLeft - left) < 1e-5f) left = toLeft;
        if (Math.Abs(toRight - right) < 1e-5f) right = toRight;
        return Move(at) && !(Stopping && level == 0 && left == 0 && right == 0);
    }

    /// <summary>False while the beginning is still ahead; otherwise takes off the frames before it.</summary>
    bool Wait(ref double frames)
    {
        double wait = Math.Min(delay, frames);
        delay -= wait;
        frames -= wait;
        return frames > 0;
    }

    void Lead(double frames)
    {
        if (Wish is { } wish && wish != fade) (fade, from, faded) = (wish, level, 0);
        if (fade == null || level == fade.To) return;
        faded += frames / Mixer.Rate;
        double way = faded >= fade.Seconds ? 1 : Math.Sin(faded / fade.Seconds * Math.PI / 2);
        // Power goes evenly, so that two pieces cross without a dip between them.
        level = way == 1 ? fade.To : (float)Math.Sqrt(from * from + (fade.To * fade.To - from * from) * way * way);
    }

    bool Move(double to)
    {
        bool over = to >= clip.Frames;
        Volatile.Write(ref position, !over ? to : Loop ? to % clip.Frames : clip.Frames);
        return !over || Loop;
    }

    /// <summary>The curve through four frames gives the sound between them.</summary>
    double Add(Span<float> mix, float stepLeft, float stepRight)
    {
        var samples = clip.Samples;
        double at = position, step = Pace * Pitch;
        float l = left, r = right;
        for (int i = 0; i + 1 < mix.Length; i += 2, at += step)
        {
            if (at >= clip.Frames)
            {
                if (!Loop) break;
                at %= clip.Frames;
            }
            int frame = (int)at;
            float t = (float)(at - frame), t2 = t * t, t3 = t2 * t;
            float a = -0.5f * t3 + t2 - 0.5f * t, b = 1.5f * t3 - 2.5f * t2 + 1, c = -1.5f * t3 + 2 * t2 + 0.5f * t, d = 0.5f * (t3 - t2);
            var s = samples.Slice(2 * frame, 8);
            l += stepLeft;
            r += stepRight;
            mix[i] += (a * s[0] + b * s[2] + c * s[4] + d * s[6]) * l;
            mix[i + 1] += (a * s[1] + b * s[3] + c * s[5] + d * s[7]) * r;
        }
        (left, right) = (l, r);
        return at;
    }
}
