using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>An element made of shapes. They are painted when something has changed and kept as an image until then.</summary>
public abstract class Painted : Element
{
    SKImage? image;
    Vector2 paintedSize;
    float paintedScale, paintedSpill;
    int paintedAge;

    /// <summary>Paints the whole look in own coordinates, at most <see cref="Element.Spill"/> over the edge.</summary>
    protected abstract void Paint(SKCanvas canvas);

    /// <summary>To be called when what <see cref="Paint"/> shows has changed.</summary>
    public void Repaint() => paintedScale = 0;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        var size = Size;
        float scale = App.Current.PixelScale;
        if (size.X <= 0 || size.Y <= 0) return;
        if (image == null || paintedScale != scale || paintedSize != size || paintedAge != Fonts.Age) Make(size, scale);
        var m = canvas.TotalMatrix;
        var at = new SKPoint(-paintedSpill, -paintedSpill);
        using var paint = alpha < 1 ? new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)) } : null;
        if (m.SkewX == 0 && m.SkewY == 0 && MathF.Abs(m.ScaleX - scale) < 0.001f && MathF.Abs(m.ScaleY - scale) < 0.001f)
        {
            // On whole pixels the picture stays as sharp as it was painted.
            var corner = m.MapPoint(at);
            canvas.Save();
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(corner.X), MathF.Round(corner.Y)));
            canvas.DrawImage(image!, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);
            canvas.Restore();
        }
        else canvas.DrawImage(image!, SKRect.Create(at.X, at.Y, image!.Width / scale, image.Height / scale), Pictures.Smooth, paint);
    }

    void Make(Vector2 size, float scale)
    {
        float spill = Spill;
        var info = new SKImageInfo((int)MathF.Ceiling((size.X + 2 * spill) * scale), (int)MathF.Ceiling((size.Y + 2 * spill) * scale), SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(spill, spill);
        Paint(surface.Canvas);
        image?.Dispose();
        image = surface.Snapshot();
        (paintedSize, paintedScale, paintedSpill, paintedAge) = (size, scale, spill, Fonts.Age);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        image?.Dispose();
        image = null;
    }
}
