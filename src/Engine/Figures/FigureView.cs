using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

public enum Crop
{
    /// <summary>From head to foot, standing on the lower edge.</summary>
    Whole,
    /// <summary>Head and shoulders.</summary>
    Bust,
    /// <summary>All of the picture in which it was drawn, however little of it the figure fills.</summary>
    Drawn,
}

/// <summary>A figure in a panel, fitted into the rectangle: <c>new FigureView("lodger", "L004") { Crop = Crop.Bust }</c>.</summary>
public sealed class FigureView : Element
{
    SKRect frame;
    FigureLook? framed;
    Crop crop;

    /// <summary>Null when there is no such figure.</summary>
    public FigurePlayer? Player { get; private set; }
    public Crop Crop { get => crop; set { crop = value; framed = null; } }
    public bool Flip, Shadow;
    public SKColor Colour = SKColors.White;

    public FigureView() { }
    public FigureView(string name, params string[] skins) => Show(name, skins);

    /// <summary>Becomes somebody else. Who listened to the old player has to listen to the new one.</summary>
    public void Show(string name, params string[] skins) => Player = App.Current.Figures.Get(name) is { } data ? new FigurePlayer(data, skins) : null;

    protected override void Animate(float seconds) => Player?.Advance(seconds);

    /// <summary>The point on the ground in own coordinates, and the size of a figure's pixel.</summary>
    (Vector2 At, float Scale) Fit(FigurePlayer player)
    {
        if (framed != player.Look) (framed, frame) = (player.Look, player.Look.Frame(crop));
        var size = Size;
        float scale = Math.Min(size.X / frame.Width, size.Y / frame.Height), side = Flip ? -scale : scale;
        return crop == Crop.Whole
            ? (new(size.X / 2 - frame.MidX * side, size.Y - frame.Bottom * scale), scale)
            : (new(size.X / 2 - frame.MidX * side, size.Y / 2 - frame.MidY * scale), scale);
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (Player == null) return;
        var (at, scale) = Fit(Player);
        if (scale <= 0) return;
        canvas.Save();
        // Hats and tufts may look over the upper edge.
        if (crop == Crop.Bust) canvas.ClipRect(new(0, -Height / 4, Width, Height));
        canvas.Translate(at.X, at.Y);
        canvas.Scale(Flip ? -scale : scale, scale);
        if (Shadow && Player.Look.Breadth + 4 is var wide) App.Current.Figures.Brush.Shade(canvas, new(-wide, -wide * 0.22f, wide, 0), (byte)(255 * alpha));
        if (Player.Prepare(canvas)) Player.Paint(canvas, Colour, alpha);
        canvas.Restore();
    }

    /// <summary>A mark or bone in own coordinates.</summary>
    public Vector2? Mark(string name)
    {
        if (Player?.Mark(name) is not { } point) return null;
        var (at, scale) = Fit(Player);
        return at + new Vector2(Flip ? -point.X : point.X, point.Y) * scale;
    }
}
