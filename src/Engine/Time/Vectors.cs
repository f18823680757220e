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
}
