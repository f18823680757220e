using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A figure that stands in the scene. Figures look to the left; <see cref="Flip"/> turns them round.</summary>
public sealed class Figure : Visual
{
    /// <summary>Null when there is no such figure: then nothing is seen, and nothing breaks.</summary>
    public FigurePlayer? Player { get; private set; }
    public bool Flip;
    /// <summary>Half the width of the shadow on the ground. 0 has none, less than 0 fits it to the figure.</summary>
    public float Shadow = -1;

    public Figure(string name, params string[] skins) => Show(name, skins);

    /// <summary>Becomes somebody else. Who listened to the old player has to listen to the new one.</summary>
    public void Show(string name, params string[] skins)
    {
        Name = name;
        Player = App.Current.Figures.Get(name) is { } data ? new FigurePlayer(data, skins) : null;
    }

    public override SKRect Bounds
    {
        get
        {
            if (Player == null) return SKRect.Empty;
            var reach = Player.Reach;
            if (Flip) (reach.Left, reach.Right) = (-reach.Right, -reach.Left);
            if (Shadow != 0) reach.Union(ShadowPlace);
            return reach;
        }
    }

    SKRect ShadowPlace
    {
        get
        {
            float wide = Shadow > 0 ? Shadow : Player!.Look.Breadth + 4, high = Math.Clamp(wide * 0.22f, 6, 24);
            return new(-wide, -high, wide, high);
        }
    }

    protected override void Animate(float seconds) => Player?.Advance(seconds);

    protected override void Draw(SKCanvas canvas)
    {
        if (Player?.Prepare(canvas) != true) return;
        if (Shadow != 0) App.Current.Figures.Brush.Shade(canvas, ShadowPlace, Colour.Alpha);
        if (Flip) canvas.Scale(-1, 1);
        Player.Paint(canvas, Colour, 1);
    }

    /// <summary>A mark or bone as a point around this node, in units of the world.</summary>
    public Vector2? Mark(string name) => Player?.Mark(name) is { } at ? new Vector2(Flip ? -at.X : at.X, -at.Y) / World.Unit : null;
}
