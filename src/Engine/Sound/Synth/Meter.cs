namespace Lamplight.Engine.Synth;

public static class Meter
{
    /// <summary>Loudness as the ear weighs it (LUFS) of the loudest three seconds, or of the whole sound when it is shorter; music is taken as a whole.</summary>
    public static double Loudness(Clip c)
    {
        int hop = Clip.Rate / 20, blocks = (c.Length + hop - 1) / hop;
        var power = new double[blocks];
        Ear left = default, right = default;
        for (int block = 0, i = 0; block < blocks; block++)
        {
            double heard = 0;
            for (int end = Math.Min(i + hop, c.Length); i < end; i++)
            {
                double l = left.Hear(c.Left[i]), r = right.Hear(c.Right[i]);
                heard += l * l + r * r;
            }
            power[block] = heard;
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
        public double Hear(double x)
        {
            double y = 1.5308412 * x - 2.6509799 * x1 + 1.1690790 * x2 + 1.6636551 * y1 - 0.7125954 * y2;
            double z = y - 2 * y1 + y2 + 1.9891696 * z1 - 0.9891990 * z2;
            x2 = x1; x1 = x; y2 = y1; y1 = y; z2 = z1; z1 = z;
            return z;
        }
    }

    public static float Peak(Clip c)
    {
        float top = 0;
        for (int i = 0; i < c.Length; i++) top = Math.Max(top, Math.Max(Math.Abs(c.Left[i]), Math.Abs(c.Right[i])));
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
