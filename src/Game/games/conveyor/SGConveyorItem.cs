using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A dish on the belt: in at the upper left, round the bend, out at the lower left.</summary>
public sealed class SGConveyorItem : Picture
{
    const int Looks = 8;
    static readonly Vector2 bend = new(668, 908);
    static readonly (Vector2 At, float Way)[] path = Measure();

    float way, speed;

    public SGConveyorItem() => this.Around(Place.Centre).Active = false;

    /// <param name="wait">Seconds before it comes.</param>
    /// <param name="seconds">How long it is on the belt.</param>
    public void Begin(float wait, float seconds)
    {
        Source = $"games/conveyor/dish-{GameManager.random.Next(Looks) + 1}";
        speed = path[^1].Way / seconds;
        way = -wait * speed;
        Active = true;
        Proceed(0);
    }

    public void Proceed(float seconds)
    {
        way += speed * seconds;
        if (way >= path[^1].Way) { Active = false; return; }
        int i = 1;
        while (path[i].Way < way) i++;
        var (from, to) = (path[i - 1], path[i]);
        Position = Vector2.Lerp(from.At, to.At, (way - from.Way) / (to.Way - from.Way));
        Turn = Position.X <= bend.X ? Position.Y < 960 ? 0 : 180 : MathF.Atan2(Position.X - bend.X, bend.Y - Position.Y) * 180 / MathF.PI;
    }

    /// <summary>Points of the belt's middle line, with their distance from the beginning.</summary>
    static (Vector2, float)[] Measure()
    {
        const int Steps = 40;
        Vector2 start = new(-110, 606), upper = new(638, 606), lower = new(638, 1314), outward = new(1030, 648), back = new(1030, 1272);
        List<(Vector2 At, float Way)> points = [(start, 0)];
        for (int i = 0; i <= Steps; i++)
        {
            float t = i / (float)Steps, s = 1 - t;
            Go(s * s * s * upper + 3 * s * s * t * outward + 3 * s * t * t * back + t * t * t * lower);
        }
        Go(new(-110, 1314));
        return [.. points];

        void Go(Vector2 to) => points.Add((to, points[^1].Way + Vector2.Distance(points[^1].At, to)));
    }
}
