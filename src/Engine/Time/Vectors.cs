using System.Numerics;

namespace Lamplight.Engine;

public static class Vectors
{
    /// <summary>Nearer to the goal by at most one step, never past it.</summary>
    public static float Towards(float from, float to, float step) => MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    public static Vector2 Towards(Vector2 from, Vector2 to, float step)
    {
        float left = Vector2.Distance(from, to);
        return left <= step || left == 0 ? to : from + (to - from) * (step / left);
    }

    /// <summary>How far something glides in some seconds that keeps a share of its speed in each.</summary>
    public static float Glide(float speed, float keeps, float seconds) => speed * (MathF.Pow(keeps, seconds) - 1) / MathF.Log(keeps);

    /// <summary>Between two arrows: the direction turns evenly, the length grows evenly.</summary>
    public static Vector2 Slerp(Vector2 from, Vector2 to, float part)
    {
        float a = from.Length(), b = to.Length();
        if (a == 0 || b == 0) return Vector2.Lerp(from, to, part);
        float start = MathF.Atan2(from.Y, from.X), way = MathF.IEEERemainder(MathF.Atan2(to.Y, to.X) - start, 2 * MathF.PI);
        var (sin, cos) = MathF.SinCos(start + way * part);
        return new Vector2(cos, sin) * (a + (b - a) * part);
    }
}
