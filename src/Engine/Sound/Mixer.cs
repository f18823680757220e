namespace Lamplight.Engine;

/// <summary>Sums what plays. The game adds tracks from its thread while the mix goes on in another: each place is filled by the one and emptied by the other.</summary>
sealed class Mixer
{
    public const int Rate = 48000;
    /// <summary>Frames that are mixed at a time.</summary>
    public const int Block = 480;
    /// <summary>Frames over which peaks are looked for, a thousandth of a second, and how loud they may be.</summary>
    const int Piece = Rate / 1000;
    const float Ceiling = 0.89f;
    /// <summary>After a peak the mix needs up to half a second for its old loudness.</summary>
    const float Rise = Piece / (Rate * 0.5f);

    readonly SoundTrack?[] places = new SoundTrack?[128];
    float[] held = new float[2 * Piece], next = new float[2 * Piece];
    float gain = 1, heldGain = 1;

    // Loudness that the game wishes.
    public volatile float Effects = 1, Music = 1;
    public volatile bool Muted;

    public void Add(SoundTrack track)
    {
        for (int i = 0; i < places.Length; i++)
        {
            if (Volatile.Read(ref places[i]) != null) continue;
            Volatile.Write(ref places[i], track);
            return;
        }
        track.Ended = true;
    }

    /// <summary>Lets time pass without a sound.</summary>
    public void Skip(double frames)
    {
        for (int i = 0; i < places.Length; i++)
            if (Volatile.Read(ref places[i]) is { } track && !track.Skip(frames)) End(i);
    }

    /// <summary>The next frames, left and right by turns, in whole milliseconds.</summary>
    public void Mix(Span<float> mix)
    {
        if (mix.Length % (2 * Piece) != 0) throw new ArgumentException($"{mix.Length / 2} frames are no whole milliseconds");
        mix.Clear();
        for (int at = 0; at < mix.Length; at += 2 * Block)
        {
            var block = mix.Slice(at, Math.Min(2 * Block, mix.Length - at));
            for (int i = 0; i < places.Length; i++)
                if (Volatile.Read(ref places[i]) is { } track && !track.Mix(block, (Muted ? 0 : track.IsMusic ? Music : Effects) / 32768)) End(i);
            Limit(block);
        }
    }

    void End(int place)
    {
        places[place]!.Ended = true;
        Volatile.Write(ref places[place], null);
    }

    /// <summary>Many sounds at once make one another softer instead of breaking. The mix waits for a millisecond, so that this begins before the peak.</summary>
    void Limit(Span<float> mix)
    {
        for (int at = 0; at < mix.Length; at += 2 * Piece)
        {
            var piece = mix.Slice(at, 2 * Piece);
            float peak = 0;
            foreach (float x in piece) peak = Math.Max(peak, Math.Abs(x));
            float nextGain = peak > Ceiling ? Ceiling / peak : 1, goal = Math.Min(Math.Min(heldGain, nextGain), gain + Rise), step = (goal - gain) / Piece;
            piece.CopyTo(next);
            for (int i = 0; i < piece.Length; i += 2)
            {
                gain += step;
                piece[i] = held[i] * gain;
                piece[i + 1] = held[i + 1] * gain;
            }
            (gain, heldGain) = (goal, nextGain);
            (held, next) = (next, held);
        }
    }
}
