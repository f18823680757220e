using System.Numerics;

namespace Lamplight.Engine;

/// <summary>Leads a node along cubic curves. Points that lie close together are measured once, so that it neither hurries nor lags in the bends.</summary>
sealed class Way(object target, Channel channel, (Vector2 End, Vector2 Leaving, Vector2 Arriving)[] curves, float seconds, Ease ease) : Tween(target, channel.Kind)
{
    const int Pieces = 24;

    Vector2[] points = [];
    float[] lengths = [];

    private protected override double Length => seconds;

    private protected override void Begin()
    {
        points = new Vector2[curves.Length * Pieces + 1];
        lengths = new float[points.Length];
        var start = channel.Read(Target!);
        points[0] = new(start.X, start.Y);
        for (int i = 1; i < points.Length; i++)
        {
            var (end, leaving, arriving) = curves[(i - 1) / Pieces];
            var from = points[(i - 1) / Pieces * Pieces];
            float t = ((i - 1) % Pieces + 1f) / Pieces, left = 1 - t;
            points[i] = left * left * left * from + 3 * left * left * t * leaving + 3 * left * t * t * arriving + t * t * t * end;
            lengths[i] = lengths[i - 1] + Vector2.Distance(points[i - 1], points[i]);
        }
    }

    private protected override void Show(double at, int pass)
    {
        float way = ease.At(seconds <= 0 ? 1 : Math.Min(1, (float)(at / seconds))) * lengths[^1];
        int i = Math.Clamp(Array.BinarySearch(lengths, way) is var found && found < 0 ? ~found : found, 1, Math.Max(1, points.Length - 1));
        if (points.Length < 2) return;
        float piece = lengths[i] - lengths[i - 1];
        var place = Vector2.Lerp(points[i - 1], points[i], piece <= 0 ? 1 : (way - lengths[i - 1]) / piece);
        if (LoopKind == LoopKind.Onwards) place += pass * (points[^1] - points[0]);
        channel.Write(Target!, new(place, 0, 0));
    }
}
