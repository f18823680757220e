using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A landscape that passes by without end: the picture joins with itself, <see cref="Sprite.Size"/> is the part that shows.</summary>
public class ScrollingSprite(string picture = "") : Sprite(picture)
{
    /// <summary>Pixels a second, to the right.</summary>
    public float Speed;
    public float Shift;

    protected override void Animate(float seconds) => Shift += Speed * seconds;

    protected override void Draw(SKCanvas canvas)
    {
        var pictures = App.Current.Pictures;
        pictures.DrawRow(canvas, Picture, Bounds, Shift, pictures.Brush(Pictures.Multiply(Colour, Tint), 1, false, Blend));
    }
}
