using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Shows how far a list is; only to be seen, and only where there is more than fits. Columns put one beside their lists.</summary>
public sealed class ScrollBar(Scroll of) : Element
{
    readonly SKPaint paint = new() { IsAntialias = true };

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        float far = of.Furthest.Y;
        if (far <= 0) return;
        float share = Math.Max(0.06f, Height / (Height + far)), start = Math.Clamp(of.Offset.Y / far, 0, 1) * (1 - share);
        Bar(canvas, 0, 1, Pal.Sand.Base, alpha);
        Bar(canvas, start, share, Pal.Sand.Dark, alpha);
    }

    void Bar(SKCanvas canvas, float start, float share, SKColor colour, float alpha)
    {
        paint.Color = colour.WithAlpha((byte)(255 * alpha));
        canvas.DrawRoundRect(SKRect.Create(0, Height * start, Width, Height * share), Width / 2, Width / 2, paint);
    }
}
