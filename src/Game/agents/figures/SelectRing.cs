using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A ring of light on the ground.</summary>
sealed class SelectRing : Visual
{
    static readonly SKPaint face = new() { Color = Pal.Honey.Light.WithAlpha(200), IsAntialias = true };
    static readonly SKPaint rim = new() { Color = Pal.Honey.Dark, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 7 };

    public SelectRing() => Depth = 0.1f;

    public override SKRect Bounds => new(-122, -32, 122, 32);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawOval(0, 0, 118, 28, face);
        canvas.DrawOval(0, 0, 118, 28, rim);
    }
}
