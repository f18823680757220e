using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>How a picture lies in its box.</summary>
public enum Fit
{
    /// <summary>Whole, in the middle, with its own proportions.</summary>
    Inside,
    /// <summary>Covers the box with its own proportions; what is too much is cut off.</summary>
    Cover,
    /// <summary>Exactly as large as the box.</summary>
    Stretch,
    /// <summary>In its own size, in the middle.</summary>
    Own,
}

/// <summary>
/// A picture on a panel: <c>new Picture("icons/M1").Box(x, y, 96, 96)</c>. Without a size it is as large as its file says.
/// Touches go through it unless <see cref="Element.TakesTouch"/> is set.
/// </summary>
public class Picture(string source = "") : Element
{
    /// <summary>Name of the picture; may change at any time.</summary>
    public string Source = source;
    /// <summary>An image that is shown instead, such as a photo; whoever made it keeps it.</summary>
    public SKImage? Image;
    public Fit Fit;
    /// <summary>Multiplied into the picture.</summary>
    public SKColor Colour = SKColors.White;
    /// <summary>The grey look of what cannot be used now.</summary>
    public bool Grey;
    public bool Flip;
    /// <summary>Screen for light, which makes brighter what it falls on.</summary>
    public SKBlendMode Blend = SKBlendMode.SrcOver;

    /// <summary>How far it has come out, 0 to 1: who needs it late sees it fade in.</summary>
    public float Appeared { get; private set; } = 1;

    /// <summary>What it shows while its source is still being made, too.</summary>
    public string Shown => arrival.Shown ?? Source;

    Arrival arrival;
    Shrunk? shrunk;
    bool sized;

    SKSize Own => Image != null ? new(Image.Width, Image.Height) : Source == "" ? SKSize.Empty : App.Current.Pictures.SizeOf(Source);

    public override Vector2 Size
    {
        get => sized || SizeDelta != default || AnchorMin != AnchorMax ? base.Size : new(Own.Width, Own.Height);
        set { base.Size = value; sized = true; }
    }

    /// <summary>Where the picture lies in the own rectangle.</summary>
    public SKRect Drawn
    {
        get
        {
            var (box, own) = (Size, Own);
            if (own.IsEmpty || Fit == Fit.Stretch) return new(0, 0, box.X, box.Y);
            float x = box.X / own.Width, y = box.Y / own.Height;
            float scale = Fit switch { Fit.Inside => Math.Min(x, y), Fit.Cover => Math.Max(x, y), _ => 1 };
            return SKRect.Create((box.X - own.Width * scale) / 2, (box.Y - own.Height * scale) / 2, own.Width * scale, own.Height * scale);
        }
    }

    protected override float Spill => Fit == Fit.Own ? Math.Max(0, Math.Max(-Drawn.Left, -Drawn.Top)) : 0;

    protected override void OnDeactivated() => shrunk?.Drop();

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if ((Source == "" && Image == null) || Colour.Alpha == 0) return;
        var at = Drawn;
        if (at.IsEmpty) return;
        bool saved = Flip || Fit == Fit.Cover;
        if (saved) canvas.Save();
        if (Fit == Fit.Cover)
        {
            // Halves go up, as where the picture itself is put on whole pixels: of two that touch none leaves a line free.
            var box = Rect;
            box.Offset(0.02f / App.Current.PixelScale, 0);
            canvas.ClipRect(box);
        }
        if (Flip) { canvas.Translate(at.Left + at.Right, 0); canvas.Scale(-1, 1); }
        Show(canvas, at, alpha);
        if (saved) canvas.Restore();
    }

    void Show(SKCanvas canvas, SKRect at, float alpha)
    {
        var app = App.Current;
        var pictures = app.Pictures;
        if (Image != null)
        {
            var brush = pictures.Brush(Colour, alpha, Grey);
            if ((shrunk ??= new()).Find(canvas, Image, at) is { } small) pictures.Draw(canvas, small, at, brush);
            else canvas.DrawImage(Image, at, Shrunk.Reduced, brush);
        }
        else
        {
            var print = arrival.Find(canvas, Source, at, this, false, out var come);
            Appeared = print == null ? 0 : come;
            if (print != null) pictures.Draw(canvas, print, at, pictures.Brush(Colour, alpha * come, Grey, Blend));
        }
    }
}
