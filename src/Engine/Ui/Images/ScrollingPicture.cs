using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A landscape that passes by on a panel without end; the picture joins with itself and is as high as the element.</summary>
public class ScrollingPicture(string source = "") : Element
{
    public string Source = source;
    public SKColor Colour = SKColors.White;
    /// <summary>Units a second, to the right.</summary>
    public float Speed;
    public float Shift;

    protected override void Animate(float seconds) => Shift += Speed * seconds;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        var pictures = App.Current.Pictures;
        pictures.DrawRow(canvas, Source, Rect, Shift, pictures.Brush(Colour, alpha));
    }
}
