using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Closes round the finger that rests on a thing; when it is full, the thing is in the hand.</summary>
sealed class HoldRing : Visual
{
    const float Radius = 62;

    static readonly SKPaint back = new() { Color = Pal.Ink.WithAlpha(110), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 20 };
    static readonly SKPaint front = new() { Color = Pal.Honey.Base, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 12, StrokeCap = SKStrokeCap.Round };

    /// <summary>From 0 to 1.</summary>
    public float Share;

    public HoldRing() => (Name, Order, Layer) = ("hold", 1, RenderLayer.NightVisible);

    public override SKRect Bounds => new(-Radius - 12, -Radius - 12, Radius + 12, Radius + 12);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawCircle(0, 0, Radius, back);
        canvas.DrawArc(new(-Radius, -Radius, Radius, Radius), -90, 360 * Share, false, front);
    }
}
