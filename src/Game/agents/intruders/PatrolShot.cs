using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>An arrow with a soft tip on its way through the scene.</summary>
sealed class PatrolShot : Visual
{
    const float Speed = 50, Longest = 0.5f;

    public PatrolShot(Vector2 from, Vector2 to)
    {
        Name = "shot";
        var way = to - from;
        (Position, Order, Turn) = (from, 1, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        this.MoveTo(to, Math.Clamp(way.Length() / Speed, 0.12f, Longest), Ease.Linear).Then(Destroy);
    }

    public override SKRect Bounds => new(-64, -14, 14, 14);

    protected override void Draw(SKCanvas canvas)
    {
        Ink.Fill(canvas, new(-56, -3, 0, 3), 3, Pal.Honey.Dark);
        Ink.Disc(canvas, 0, 0, 12, Pal.Ink);
        Ink.Disc(canvas, 0, 0, 9, Pal.Coral.Base);
    }
}
