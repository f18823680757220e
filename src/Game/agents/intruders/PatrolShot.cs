using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>An arrow with a soft tip: on its way through the scene, or on a thief, who carries up to three along.</summary>
sealed class PatrolShot : Visual
{
    const float Speed = 50, Longest = 0.5f;

    static readonly (Vector2 At, float Turn)[] stuck = [(new(-0.32f, 1.15f), -20), (new(0.3f, 1.4f), 200), (new(-0.1f, 0.8f), -50)];

    PatrolShot(Vector2 at, float turn) => (Position, Order, Turn) = (at, 1, turn);

    /// <summary>Flies from a point of the scene at somebody.</summary>
    public static void Fly(Vector2 from, AgentRender target)
    {
        var to = target.Position + Vector2.UnitY;
        var way = to - from;
        var shot = new PatrolShot(from, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI) { Name = "shot" };
        target.Parent!.Add(shot);
        shot.MoveTo(to, Math.Clamp(way.Length() / Speed, 0.12f, Longest), Ease.Linear).Then(() =>
        {
            shot.Destroy();
            if (target is { Exists: true, _data: AgentThiefData } && target.Children.OfType<PatrolShot>().Count() is var arrows && arrows < stuck.Length)
                target.Add(new PatrolShot(stuck[arrows].At, stuck[arrows].Turn));
        });
    }

    public override SKRect Bounds => new(-64, -14, 14, 14);

    protected override void Draw(SKCanvas canvas)
    {
        Ink.Fill(canvas, new(-56, -3, 0, 3), 3, Pal.Honey.Dark);
        Ink.Disc(canvas, 0, 0, 12, Pal.Ink);
        Ink.Disc(canvas, 0, 0, 9, Pal.Coral.Base);
    }
}
