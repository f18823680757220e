using System.Numerics;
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

/// <summary>Over the head of somebody who was looked for.</summary>
sealed class SelectArrow : Visual
{
    const float AboveHint = 0.6f;
    const string Arrow = "M-15 -86H15V-46H36L0 0L-36 -46H-15Z";

    public SelectArrow(AgentRender figure)
    {
        Order = 1;
        Position = figure.PointOf("qipao") + new Vector2(0, figure.First<AgentHint>() is { IsShown: true } ? AboveHint : 0);
        this.MoveTo(Position.X, Position.Y + 0.25f, 0.3f, Ease.InOutSine).Loop(kind: LoopKind.BackAndForth);
    }

    public override SKRect Bounds => new(-42, -92, 42, 8);

    protected override void Draw(SKCanvas canvas)
    {
        Ink.Shape(canvas, Arrow, Pal.Honey.Base);
        Ink.Stroke(canvas, Arrow, Pal.Ink);
    }
}
