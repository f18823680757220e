using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Shows how far a list is, only where there is more than fits, and can be pulled. Columns put one beside their lists.</summary>
public sealed class ScrollBar(Scroll of) : Element
{
    /// <summary>So far beside it, towards the list and away from it, a touch still means the bar.</summary>
    const float Near = 8, Beside = 20;

    readonly SKPaint paint = new() { IsAntialias = true };
    /// <summary>Where on the handle the finger is.</summary>
    float? held;

    /// <summary>Of the whole height.</summary>
    float Share => Math.Max(0.06f, Height / (Height + of.Furthest.Y));
    float Start => Math.Clamp(of.Offset.Y / of.Furthest.Y, 0, 1) * (1 - Share);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (of.Furthest.Y <= 0) return;
        Bar(canvas, 0, 1, Pal.Sand.Base, alpha);
        Bar(canvas, Start, Share, held == null ? Pal.Sand.Dark : Pal.Muted, alpha);
    }

    void Bar(SKCanvas canvas, float start, float share, SKColor colour, float alpha)
    {
        paint.Color = colour.WithAlpha((byte)(255 * alpha));
        canvas.DrawRoundRect(SKRect.Create(0, Height * start, Width, Height * share), Width / 2, Width / 2, paint);
    }

    protected override bool Covers(Vector2 point) =>
        of.Furthest.Y > 0 && point.X >= -Near && point.X < Width + Beside && point.Y >= 0 && point.Y < Height;

    /// <summary>The second tap of a double tap did not mean what came in between.</summary>
    protected override bool TakesSecond(bool both) => both;

    protected override void OnTouchDown(Touch touch)
    {
        float at = Along(touch) - Start;
        held = at >= 0 && at <= Share ? at : Share / 2;
        Pull(touch);
    }

    protected override void OnTouchUp(Touch touch) => held = null;
    protected override void OnTouchDragBegin(Touch touch) => Pull(touch);
    protected override void OnTouchDragMove(Touch touch) => Pull(touch);
    protected override void OnTouchDragEnd(Touch touch) => held = null;
    protected override void OnTouchScroll(Touch touch) => of.Roll(touch);

    float Along(Touch touch) => Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(touch.Position, back).Y / Height : 0;

    void Pull(Touch touch)
    {
        if (held is { } grip && Share < 1) of.Offset = of.Offset with { Y = (Along(touch) - grip) / (1 - Share) * of.Furthest.Y };
    }
}
