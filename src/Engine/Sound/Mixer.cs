namespace Lamplight.Engine;

/// <summary>Sums what plays. The game adds tracks from its thread while the mix goes on in another: each place is filled by the one and emptied by the other.</summary>
sealed class Mixer
{
    public const int Rate = 48000;
    /// <summary>Frames that are mixed at a time.</summary>
    public const int Block = 480;
    /// <summary>Frames over which peaks are looked for, and how loud they may be.</summary>
    const int Piece = 48;
    const float Ceiling = 0.89f;
    /// <summary>After a peak the mix needs up to half a second for its old loudness.</summary>
    const float Rise = Piece / (Rate * 0.5f);

    readonly Track?[] places = new Track?[128];
    float gain = 1;

    // Loudness that the game wishes.
    public volatile float Effects = 1, Music = 1;
    public volatile bool Muted;

    public void Add(Track track)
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

    /// <summary>The next frames, left and right by turns.</summary>
    public void Mix(Span<float> mix)
    {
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

    /// <summary>Many sounds at once make one another softer instead of breaking.</summary>
    void Limit(Span<float> mix)
    {
        for (int at = 0; at < mix.Length; at += 2 * Piece)
        {
            float peak = 0;
            // The next piece too: the way down begins before the peak.
            foreach (float x in mix.Slice(at, Math.Min(4 * Piece, mix.Length - at))) peak = Math.Max(peak, Math.Abs(x));
            var piece = mix.Slice(at, Math.Min(2 * Piece, mix.Length - at));
            float goal = Math.Min(peak > Ceiling ? Ceiling / peak : 1, gain + Rise), step = (goal - gain) / (piece.Length / 2);
            if (gain == 1 && step == 0) continue;
            for (int i = 0; i < piece.Length; i += 2)
            {
                gain += step;
                piece[i] = Math.Clamp(piece[i] * gain, -1, 1);
                piece[i + 1] = Math.Clamp(piece[i + 1] * gain, -1, 1);
            }
            gain = goal;
        }
    }
}
