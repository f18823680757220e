using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A figure that stands in the scene. Figures look to the left; <see cref="Flip"/> turns them round.</summary>
public sealed class Figure : Visual
{
    static readonly SKPaint ground = new() { Color = SKColor.Parse("443327").WithAlpha(56), IsAntialias = true };

    /// <summary>Null when there is no such figure: then nothing is seen, and nothing breaks.</summary>
    public FigurePlayer? Player { get; }
    public bool Flip;
    /// <summary>Half the width of the shadow on the ground, 0 for none.</summary>
    public float Shadow = 58;

    public Figure(string name, params string[] skins)
    {
        Name = name;
        if (App.Current.Figures.Get(name) is { } data) Player = new FigurePlayer(data, skins);
    }

    public override SKRect Bounds => Player?.Bounds ?? SKRect.Empty;

    protected override void Animate(float seconds) => Player?.Advance(seconds);

    protected override void Draw(SKCanvas canvas)
    {
        if (Player == null) return;
        if (Shadow > 0) canvas.DrawOval(0, 0, Shadow, Shadow * 0.22f, ground);
        if (Flip) canvas.Scale(-1, 1);
        Player.Colour = Colour;
        Player.Draw(canvas);
    }

    /// <summary>A mark or bone as a point around this node, in units of the world.</summary>
    public Vector2? PointOf(string mark)
    {
        if (Player?.Mark(mark) is not var (at, _)) return null;
        return new Vector2(Flip ? -at.X : at.X, -at.Y) / World.Unit;
    }
}

/// <summary>Keeps its children on a mark or bone of the figure that it hangs on.</summary>
public sealed class Follow(string mark) : Node
{
    protected override void LateTick()
    {
        if (Parent is Figure figure && figure.PointOf(mark) is { } at) Position = at;
    }
}
