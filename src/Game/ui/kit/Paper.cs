using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A card of paper that hangs over the house. What lies on it is placed by hand.</summary>
public sealed class Paper : Part
{
    public Paper() => TakesTouch = true;

    public float Radius { get; init; } = 36;

    protected override float Spill => Ink.Reach(6);
    protected override void Paint(SKCanvas c) => Ink.Paper(c, Rect, Radius);
}
