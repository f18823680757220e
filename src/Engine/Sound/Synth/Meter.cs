namespace Lamplight.Engine.Synth;

public static class Meter
{
    /// <summary>Loudness as the ear weighs it (LUFS) of the loudest three seconds, or of the whole sound when it is shorter; music is taken as a whole.</summary>
    public static double Loudness(Clip c)
    {
        int hop = Clip.Rate / 20, blocks = (c.Length + hop - 1) / hop;
        var power = new double[blocks];
        Ear left = default, right = default;
        for (int block = 0; block < blocks; block++)
        {
            int from = block * hop, until = Math.Min(from + hop, c.Length);
            power[block] = left.Hear(c.Left[from..until]) + right.Hear(c.Right[from..until]);
        }
        double top = power.Max();
        if (top <= 0) return -120;
        if (c.Loops)
        {
            var loud = power.Where(p => p > top * 0.001).ToArray();
            return -0.691 + 10 * Math.Log10(loud.Sum() / (loud.Length * hop));
        }
        int first = Array.FindIndex(power, p => p > top * 0.01), last = Array.FindLastIndex(power, p => p > top * 0.01);
        int window = Math.Clamp(last - first + 1, 5, 60);   // a quarter of a second to three seconds
        double best = 0, sum = 0;
        for (int i = 0; i < blocks; i++) { sum += power[i] - (i >= window ? power[i - window] : 0); best = Math.Max(best, sum); }
        return -0.691 + 10 * Math.Log10(best / (window * hop));
    }

    /// <summary>A shelf above 1.7 kHz, then a high-pass at 38 Hz, for 44.1 kHz.</summary>
    struct Ear
    {
        double x1, x2, y1, y2, z1, z2;
        public double Hear(Span<float> sound)
        {
            double power = 0;
            var ear = this;
            foreach (float x in sound)
            {
                double y = 1.5308412 * x - 2.6509799 * ear.x1 + 1.1690790 * ear.x2 + 1.6636551 * ear.y1 - 0.7125954 * ear.y2;
                double z = y - 2 * ear.y1 + ear.y2 + 1.9891696 * ear.z1 - 0.9891990 * ear.z2;
                (ear.x2, ear.x1, ear.y2, ear.y1, ear.z2, ear.z1) = (ear.x1, x, ear.y1, y, ear.z1, z);
                power += z * z;
            }
            this = ear;
            return power;
        }
    }

    public static float Peak(Clip c)
    {
        float top = 0;
        foreach (float x in c.Left) top = Math.Max(top, Math.Abs(x));
        foreach (float x in c.Right) top = Math.Max(top, Math.Abs(x));
        return top;
    }

    /// <summary>The share of the power between two frequencies, in decibels below the whole.</summary>
    public static double Share(Clip c, double from, double to)
    {
        double part = 0, all = 0;
        var a = new Filter(); a.Tune(from, 0.7); var b = new Filter(); b.Tune(from, 0.7);
        var d = new Filter(); d.Tune(to, 0.7); var e = new Filter(); e.Tune(to, 0.7);
        for (int i = 0; i < c.Length; i++)
        {
            double x = c.Left[i] + c.Right[i], y = x;
            if (from > 0) y = b.High(a.High(y));
            y = e.Low(d.Low(y));
            all += x * x; part += y * y;
        }
        return 10 * Math.Log10(Math.Max(part, 1e-12) / Math.Max(all, 1e-12));
    }
}
