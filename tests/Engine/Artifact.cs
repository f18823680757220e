using SkiaSharp;

namespace Lamplight.Tests.Engine;

/// <summary>Pictures that tests leave to be looked at.</summary>
public static class Artifact
{
    static readonly Lock writing = new();
    // Packed lightly: a fifth of all the tests' work was squeezing pictures.
    static readonly SKPngEncoderOptions quick = new(SKPngEncoderFilterFlags.Sub, 1);

    public static void Save(string name, int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(SKColors.Magenta);     // must not be seen
        draw(surface.Canvas);
        using var image = surface.Snapshot();
        Save(name, image);
    }

    public static void Save(string name, SKImage image)
    {
        var file = Path.Combine(Folders.Artifacts, name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var raster = image.ToRasterImage(true);
        using var pixels = raster.PeekPixels();
        using var data = pixels.WithAlphaType(SKAlphaType.Opaque).Encode(quick)!;
        // Several tests may leave a picture of the same name.
        lock (writing)
        {
            using var stream = File.Create(file);
            data.SaveTo(stream);
        }
    }
}
