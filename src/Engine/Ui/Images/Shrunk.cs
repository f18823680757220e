using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A photo that is shown smaller than it is: made once for its frame, and not in every picture anew.</summary>
sealed class Shrunk
{
    /// <summary>A large photo in a small frame would lose every other line.</summary>
    public static readonly SKSamplingOptions Reduced = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    SKImage? photo;
    Print? print;

    /// <summary>Null while it has another size in each frame, and where nothing has to be shrunk.</summary>
    public Print? Find(SKCanvas canvas, SKImage photo, SKRect at)
    {
        var (x, y) = Pictures.Scales(canvas);
        int width = (int)MathF.Ceiling(at.Width * x - 0.02f), height = (int)MathF.Ceiling(at.Height * y - 0.02f);
        if (width < 1 || height < 1 || width >= photo.Width) return null;
        if (this.photo != photo || print?.Width != width || print.Height != height)
        {
            Drop();
            (this.photo, print) = (photo, new Print(Art.None, width, height, whole: true) { Part = new(0, 0, width, height) });
            return null;
        }
        if (print.Image == null)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height));
            surface.Canvas.DrawImage(photo, new SKRect(0, 0, width, height), Reduced);
            print.Image = surface.Snapshot();
        }
        return print;
    }

    public void Drop()
    {
        print?.Image?.Dispose();
        (photo, print) = (null, null);
    }
}
