using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Pieces, colours and build that a set of skins adds up to.</summary>
sealed class FigureLook(FigureData figure, bool[] shown, FigureInk ink, Build?[] build, float scale)
{
    FigurePose? standing;
    float breadth;

    public bool[] Shown => shown;
    public FigureInk Ink => ink;
    public Build?[] Build => build;
    public float Scale => scale;

    FigurePose Standing
    {
        get
        {
            if (standing != null) return standing;
            standing = new FigurePose(figure);
            standing.Settle(this);
            return standing;
        }
    }

    /// <summary>Half the width near the ground.</summary>
    public float Breadth => breadth > 0 ? breadth : breadth = Standing.Breadth();

    public SKRect Above(Vector2 point) => Standing.Above(point);

    /// <summary>The part of the standing figure that a portrait shows.</summary>
    public SKRect Frame(Crop crop)
    {
        if (crop == Crop.Drawn) return new(-figure.Width / 2, -figure.Ground, figure.Width / 2, figure.Height - figure.Ground);
        var whole = Standing.Bounds();
        // The small ones stay smaller than the others.
        whole.Union(figure.Dress(["default"]).Standing.Bounds());
        if (crop == Crop.Whole || figure.BoneAt("eyes") is not { } eyes || figure.MarkAt("qipao") is not { } top) return whole;
        // Bubbles hang right over the head, so it reaches as far below the eyes as that mark lies above them.
        var (middle, crown) = (Standing.At(eyes), Standing.At(top));
        float half = (middle.Y - crown.Y) * 1.1f, x = (middle.X + 3 * crown.X) / 4;
        // Cats and beans are not much more than a head.
        return middle.Y + half * 1.5f > whole.Bottom ? whole : new(x - half * 1.2f, middle.Y - half, x + half * 1.2f, middle.Y + half * 1.4f);
    }
}
