using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A whole picture with round corners, as it lies on paper: <c>new Print("guide/page-1-1").Sized(828, 560)</c>.</summary>
public sealed class Print : Element
{
    readonly Picture picture = new Picture { Fit = Fit.Cover }.Fill();

    public Print(string source = "")
    {
        picture.Source = source;
        Add(picture);
    }

    public string Source { get => picture.Source; set => picture.Source = value; }
    public float Radius { get; init; } = 24;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        using var edge = new SKRoundRect(Rect, Radius);
        canvas.ClipRoundRect(edge, antialias: true);
    }
}
