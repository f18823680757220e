namespace Lamplight.Engine.Synth;

/// <summary>A small room: four walls that hand the sound on to one another, each a little duller than before.</summary>
sealed class Room(double seconds)
{
    static readonly int[] walls = [1237, 1511, 1787, 2053], cloth = [223, 367, 281, 431];

    public void Run(Span<float> left, Span<float> right, bool ring)
    {
        int length = left.Length;
        var lines = walls.Select(w => new double[w]).ToArray();
        var veils = cloth.Select(c => new double[c]).ToArray();
        var keep = walls.Select(w => Math.Pow(10, -3.0 * w / Clip.Rate / seconds)).ToArray();
        double d0 = 0, d1 = 0, d2 = 0, d3 = 0;
        int p0 = 0, p1 = 0, p2 = 0, p3 = 0, q0 = 0, q1 = 0, q2 = 0, q3 = 0;
        double[] l0 = lines[0], l1 = lines[1], l2 = lines[2], l3 = lines[3], v0 = veils[0], v1 = veils[1], v2 = veils[2], v3 = veils[3];
        static double Veil(double[] line, ref int at, double x)
        {
            double y = line[at] - 0.6 * x; line[at] = x + 0.6 * y;
            if (++at == line.Length) at = 0;
            return y;
        }
        for (int i = ring ? -Math.Min(length, (int)(seconds * 1.2 * Clip.Rate)) : 0; i < length; i++)
        {
            int j = i < 0 ? i + length : i;
            double a = Veil(v1, ref q1, Veil(v0, ref q0, left[j])), b = Veil(v3, ref q3, Veil(v2, ref q2, right[j]));
            d0 += 0.42 * (l0[p0] - d0); d1 += 0.42 * (l1[p1] - d1); d2 += 0.42 * (l2[p2] - d2); d3 += 0.42 * (l3[p3] - d3);
            double half = (d0 + d1 + d2 + d3) * 0.5;
            l0[p0] = a + (d0 - half) * keep[0]; l1[p1] = b + (d1 - half) * keep[1]; l2[p2] = a - (d2 - half) * keep[2]; l3[p3] = b - (d3 - half) * keep[3];
            if (++p0 == l0.Length) p0 = 0; if (++p1 == l1.Length) p1 = 0; if (++p2 == l2.Length) p2 = 0; if (++p3 == l3.Length) p3 = 0;
            if (i >= 0) { left[i] = (float)(d0 + d2 * 0.7 + d1 * 0.2); right[i] = (float)(d1 + d3 * 0.7 + d0 * 0.2); }
        }
    }
}
