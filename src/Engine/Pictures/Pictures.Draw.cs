using SkiaSharp;

namespace Lamplight.Engine;

partial class Pictures
{
    static readonly SKSamplingOptions sharp = new(SKFilterMode.Nearest);
    static readonly SKColorFilter grey = SKColorFilter.CreateColorMatrix(
    [
        0.27f, 0.52f, 0.11f, 0, 0.05f,
        0.25f, 0.50f, 0.10f, 0, 0.05f,
        0.23f, 0.47f, 0.10f, 0, 0.05f,
        0, 0, 0, 0.75f, 0,
    ]);

    readonly Dictionary<SKColor, SKColorFilter> tints = [];
    readonly SKPaint brush = new();

    /// <summary>Draws a picture into a rectangle, as sharp as it can be. False while there is no image of it.</summary>
    public bool Draw(SKCanvas canvas, string name, SKRect at, SKPaint? paint = null)
    {
        if (For(canvas, name, at) is not { } print) return false;
        Draw(canvas, print, at, paint);
        return true;
    }

    /// <summary>The image for a rectangle of a canvas.</summary>
    /// <param name="of">What shows it.</param>
    internal Print? For(SKCanvas canvas, string name, SKRect at, Node? of = null)
    {
        var (sx, sy) = Scales(canvas);
        return Find(name, at.Width * sx * Detail, at.Height * sy * Detail, of: of);
    }

    internal static (float X, float Y) Scales(SKCanvas canvas)
    {
        var m = canvas.TotalMatrix;
        return m.SkewX == 0 && m.SkewY == 0
            ? (MathF.Abs(m.ScaleX), MathF.Abs(m.ScaleY))
            : (MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY), MathF.Sqrt(m.ScaleY * m.ScaleY + m.SkewX * m.SkewX));
    }

    /// <param name="gliding">The picture moves slowly: it may lie between pixels, or it would go in steps.</param>
    internal void Draw(SKCanvas canvas, Print print, SKRect at, SKPaint? paint, bool gliding = false)
    {
        var image = print.Image!;
        var m = canvas.TotalMatrix;
        if (!gliding && m.SkewX == 0 && m.SkewY == 0 && m.ScaleY > 0)
        {
            var to = m.MapRect(at);
            if (to.Width <= print.Width && to.Width > print.Width - 1.02f && to.Height <= print.Height && to.Height > print.Height - 1.02f)
            {
                bool mirrored = m.ScaleX < 0;
                // Halves go up, always, also when they come out a little less: of pictures that touch none may leave a line free.
                float x = MathF.Floor(to.Left + 0.52f), y = MathF.Floor(to.Top + 0.52f);
                canvas.Save();
                canvas.SetMatrix(new SKMatrix(mirrored ? -1 : 1, 0, mirrored ? x + print.Width : x, 0, 1, y, 0, 0, 1));
                canvas.DrawImage(image, print.Part.Left, print.Part.Top, sharp, paint);
                canvas.Restore();
                return;
            }
        }
        if (image.Width != print.Width || image.Height != print.Height)
        {
            float x = at.Width / print.Width, y = at.Height / print.Height;
            at = SKRect.Create(at.Left + print.Part.Left * x, at.Top + print.Part.Top * y, image.Width * x, image.Height * y);
        }
        canvas.DrawImage(image, at, Smooth, paint);
    }

    /// <summary>
    /// A paint that multiplies a colour into a picture; null when that changes nothing. It holds until the next call.
    /// </summary>
    public SKPaint? Brush(SKColor colour, float alpha = 1, bool faded = false, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        byte shown = (byte)MathF.Round(colour.Alpha * Math.Clamp(alpha, 0, 1));
        var tint = colour.WithAlpha(255);
        if (shown == 255 && tint == SKColors.White && !faded && blend == SKBlendMode.SrcOver) return null;
        brush.Color = SKColors.White.WithAlpha(shown);
        brush.BlendMode = blend;
        brush.ColorFilter = faded ? grey : tint == SKColors.White ? null : TintOf(tint);
        return brush;
    }

    SKColorFilter TintOf(SKColor colour)
    {
        if (tints.TryGetValue(colour, out var filter)) return filter;
        if (tints.Count > 200) tints.Clear();
        return tints[colour] = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
    }

    /// <summary>Two colours multiplied.</summary>
    internal static SKColor Multiply(SKColor a, SKColor b) =>
        b == SKColors.White ? a : new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));
}
