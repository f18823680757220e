using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A thread between two nodes of the scene that follows them.</summary>
public sealed class Line(Node from, Node to) : Visual
{
    readonly SKPaint paint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };

    public float Thickness = 3;
    /// <summary>So many pixels its middle hangs down.</summary>
    public float Sag;

    (SKPoint A, SKPoint B) Ends
    {
        get
        {
            if (!Matrix3x2.Invert(ToWorld, out var back)) return default;
            var a = Vector2.Transform(from.WorldPosition, back) * World.Unit;
            var b = Vector2.Transform(to.WorldPosition, back) * World.Unit;
            return (new(a.X, -a.Y), new(b.X, -b.Y));
        }
    }

    public override SKRect Bounds
    {
        get
        {
            if (!from.Exists || !to.Exists) return SKRect.Empty;
            var (a, b) = Ends;
            var reach = new SKRect(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y) + Sag);
            reach.Inflate(Thickness, Thickness);
            return reach;
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        var (a, b) = Ends;
        (paint.Color, paint.StrokeWidth) = (Colour, Thickness);
        if (Sag == 0) { canvas.DrawLine(a, b, paint); return; }
        using var curve = new SKPathBuilder();
        curve.MoveTo(a);
        // The curve passes half way between its own middle and this point.
        curve.QuadTo(new((a.X + b.X) / 2, (a.Y + b.Y) / 2 + Sag * 2), b);
        using var path = curve.Detach();
        canvas.DrawPath(path, paint);
    }
}
