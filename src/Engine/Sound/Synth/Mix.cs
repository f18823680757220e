using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>Dry sound, the small wooden room, warmth, loudness. Loops are mixed in a ring, so that tails run over the seam.</summary>
sealed class Mix(int length, bool ring) : IDisposable
{
    readonly Clip clip = new(length, ring);

    public void Add(ReadOnlySpan<float> sound, int at, double gain, double pan, double send)
    {
        float l = (float)(gain * Math.Cos((pan + 1) * Math.PI / 4)), r = (float)(gain * Math.Sin((pan + 1) * Math.PI / 4)), s = (float)send;
        at = ring ? (at % length + length) % length : Math.Max(at, 0);
        for (int i = 0; i < sound.Length;)
        {
            int run = Math.Min(sound.Length - i, length - at);
            var part = sound.Slice(i, run);
            Span<float> left = clip.Left.Slice(at, run), right = clip.Right.Slice(at, run), wetLeft = clip.WetLeft.Slice(at, run), wetRight = clip.WetRight.Slice(at, run);
            for (int k = 0; k < part.Length; k++)
            {
                float a = part[k] * l, b = part[k] * r;
                left[k] += a; right[k] += b; wetLeft[k] += a * s; wetRight[k] += b * s;
            }
            i += run; at = 0;
            if (!ring) break;
        }
    }

    public Clip Finish(JsonObject text, double usual)
    {
        Span<float> left = clip.Left, right = clip.Right, wetLeft = clip.WetLeft, wetRight = clip.WetRight;
        double room = text.Num("room", 0.12), level = clip.Level = text.Num("level", usual);
        float warmth = (float)text.Num("warmth", 0.35);
        if (room > 0) new Room(text.Num("space", 0.5)).Run(wetLeft, wetRight, ring);
        // The floor of the mix lies at 55 Hz, the ceiling is a woollen one.
        Tone l = new(text), r = new(text);
        for (int i = ring ? -Math.Min(length, Clip.Rate / 2) : 0; i < length; i++)
        {
            int j = i < 0 ? i + length : i;
            double x = l.Pass(left[j] + room * wetLeft[j]), y = r.Pass(right[j] + room * wetRight[j]);
            if (i >= 0) { left[i] = (float)x; right[i] = (float)y; }
        }
        if (!ring) Cut(clip);
        left = clip.Left;
        right = clip.Right;
        // Gentle saturation at working level, then the written loudness, then a soft limit.
        Scale(clip, Gain.Linear(-16 - Meter.Loudness(clip)));
        for (int i = 0; i < left.Length; i++) { left[i] = Warm(left[i], warmth); right[i] = Warm(right[i], warmth); }
        for (int pass = 0; pass < 3; pass++)
        {
            Scale(clip, Gain.Linear(level - Meter.Loudness(clip)));
            if (Meter.Peak(clip) < 0.8) break;
            for (int i = 0; i < left.Length; i++) { left[i] = Limit(left[i]); right[i] = Limit(right[i]); }
        }
        if (ring) Seam(clip); else Edges(clip);
        return clip;
    }

    public void Dispose() => clip.Dispose();

    struct Tone
    {
        Filter floor, floor2, ceiling;
        public Tone(JsonObject text)
        {
            floor.Tune(text.Num("floor", 55), 0.7); floor2 = floor;
            ceiling.Tune(text.Num("ceiling", 9000), 0.55);
        }
        public double Pass(double x) => ceiling.Low(floor2.High(floor.High(x)));
    }

    /// <summary>Ends the clip where nothing more is to be heard.</summary>
    static void Cut(Clip c)
    {
        float faint = Meter.Peak(c) * 0.003f;
        int end = c.Length;
        while (end > 1 && Math.Abs(c.Left[end - 1]) < faint && Math.Abs(c.Right[end - 1]) < faint) end--;
        c.Length = Math.Min(c.Length, end + 1200);
    }

    static float Warm(float x, float amount) => x / MathF.Sqrt(1 + amount * x * x * 4);
    static float Limit(float x) { float a = Math.Abs(x); return a < 0.55f ? x : Math.Sign(x) * (0.55f + 0.25f * MathF.Tanh((a - 0.55f) / 0.25f)); }
    static void Scale(Clip c, double by)
    {
        float g = (float)by;
        foreach (ref float x in c.Left) x *= g;
        foreach (ref float x in c.Right) x *= g;
    }

    /// <summary>A ring may be cut anywhere: it is cut shortly before the first beat, where both sides pass through silence.</summary>
    static void Seam(Clip c)
    {
        double Sound(int i) => Math.Abs(c.Left[^i]) + Math.Abs(c.Right[^i]);
        int cut = 1;
        for (int i = 2; i < Math.Min(2600, c.Length) && Sound(cut) > 0.002; i++) if (Sound(i) < Sound(cut)) cut = i;
        Turn(c.Left);
        Turn(c.Right);

        void Turn(Span<float> side)
        {
            var end = side[^cut..].ToArray();
            side[..^cut].CopyTo(side[cut..]);
            end.CopyTo(side);
        }
    }

    static void Edges(Clip c)
    {
        int start = Math.Min(40, c.Length / 4), end = Math.Min(1800, c.Length / 4);
        for (int i = 0; i < start; i++) { float g = i / (float)start; c.Left[i] *= g; c.Right[i] *= g; }
        for (int i = 0; i < end; i++) { float g = i / (float)end; c.Left[^(i + 1)] *= g; c.Right[^(i + 1)] *= g; }
    }
}
