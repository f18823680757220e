using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

/// <summary>Wave shapes as tables that hold only the harmonics that the pitch leaves room for.</summary>
static class Wave
{
    const int Size = 2048;
    static readonly System.Collections.Concurrent.ConcurrentDictionary<string, float[]> tables = [];
    public static readonly double[] Buzz = Enumerable.Range(1, 40).Select(n => Math.Pow(n, -0.75)).ToArray();
    public static readonly float[] Sine = Make([1], 1);

    public static float[] Table(double[] harmonics, double hertz)
    {
        if (harmonics.Length < 2) return Sine;
        int most = Math.Clamp((int)(12000 / hertz), 1, harmonics.Length);
        if (most > 12) most = most / 4 * 4;
        return tables.GetOrAdd(most + ":" + string.Join(' ', harmonics), _ => Make(harmonics, most));
    }

    static float[] Make(double[] harmonics, int most)
    {
        var table = new float[Size + 1];
        for (int n = 1; n <= most; n++) for (int i = 0; i <= Size; i++) table[i] += (float)(harmonics[n - 1] * Math.Sin(Math.Tau * n * i / Size));
        float top = table.Max(Math.Abs);
        for (int i = 0; i <= Size; i++) table[i] /= top;
        return table;
    }

    public static float Read(float[] table, double phase)
    {
        double x = phase * Size; int i = (int)x; float rest = (float)(x - i); i &= Size - 1;
        return table[i] + rest * (table[i + 1] - table[i]);
    }
}

/// <summary>A filter with a low, a band and a high way out.</summary>
struct Filter
{
    double one, two, a1, a2, a3, damp;

    public void Tune(double hertz, double q)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(hertz, 20, 18000) / Clip.Rate);
        damp = 1 / q; a1 = 1 / (1 + g * (g + damp)); a2 = g * a1; a3 = g * a2;
    }

    (double Band, double Low) Run(double x)
    {
        double v3 = x - two, v1 = a1 * one + a2 * v3, v2 = two + a2 * one + a3 * v3;
        one = 2 * v1 - one; two = 2 * v2 - two;
        return (v1, v2);
    }

    public double Low(double x) => Run(x).Low;
    public double Band(double x) => damp * Run(x).Band;
    public double High(double x) { var (b, l) = Run(x); return x - damp * b - l; }
}

/// <summary>A value, or a line through [second, value, second, value, …].</summary>
sealed class Line
{
    readonly double[] points;
    public Line(JsonNode? node) => points = node is JsonArray a ? a.Select(x => x!.GetValue<double>()).ToArray() : node != null ? [0, node.GetValue<double>()] : [];
    public bool Empty => points.Length == 0;
    public double Most => Empty ? 0 : points.Where((_, i) => i % 2 == 1).Max();

    public double At(double t)
    {
        if (points.Length == 0) return 0;
        if (t <= points[0]) return points[1];
        for (int i = 2; i < points.Length; i += 2)
            if (t < points[i]) { double x = (t - points[i - 2]) / (points[i] - points[i - 2]); x = x * x * (3 - 2 * x); return points[i - 1] + (points[i + 1] - points[i - 1]) * x; }
        return points[^1];
    }
}

/// <summary>Chance that falls the same way at every rendering.</summary>
sealed class Dice(uint seed)
{
    uint state = seed * 2654435761u + 1013904223u | 1;
    public double Next() { state ^= state << 13; state ^= state >> 17; state ^= state << 5; return state / 4294967296.0; }
    public double Around(double width) => (Next() * 2 - 1) * width;
}
