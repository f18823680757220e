using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A node of the scene that can be seen. It paints in pixels of its picture, y down, around its own point.</summary>
public abstract class Visual : Node
{
    /// <summary>What has more is drawn later, whatever its depth. Set only to override.</summary>
    public int Order;
    /// <summary>Multiplied into the picture.</summary>
    public SKColor Colour = SKColors.White;

    /// <summary>What the picture covers, in its own pixels; empty while nothing is drawn.</summary>
    public abstract SKRect Bounds { get; }
    protected abstract void Draw(SKCanvas canvas);

    internal void Paint(SKCanvas canvas)
    {
        int whole = canvas.SaveCount;
        try { Draw(canvas); }
        catch (Exception e) { Log.Error(e); }
        canvas.RestoreToCount(whole);
    }

    internal SKRect Reach(in Matrix3x2 place)
    {
        var b = Bounds;
        if (b.IsEmpty) return SKRect.Empty;
        Span<Vector2> corners = [new(b.Left, -b.Top), new(b.Right, -b.Top), new(b.Left, -b.Bottom), new(b.Right, -b.Bottom)];
        var reach = new SKRect(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (var corner in corners)
        {
            var at = Vector2.Transform(corner / World.Unit, place);
            reach = new(Math.Min(reach.Left, at.X), Math.Min(reach.Top, at.Y), Math.Max(reach.Right, at.X), Math.Max(reach.Bottom, at.Y));
        }
        return reach;
    }
}
