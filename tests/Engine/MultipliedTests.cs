using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Engine;

public class MultipliedTests
{
    [Theory]
    [InlineData(SKColorType.Bgra8888, 0, 0)]
    [InlineData(SKColorType.Bgra8888, -5, 7)]
    [InlineData(SKColorType.Rgba8888, 9, -3)]
    public void It_darkens_as_a_canvas_does(SKColorType order, int x, int y)
    {
        var info = new SKImageInfo(61, 40, order, SKAlphaType.Opaque);
        using var light = Painted(new(61, 40, SKColorType.Bgra8888), "FFDF9E", "4A4680").Snapshot();
        using var ours = Painted(info, "2040C0", "F0A010");
        using var theirs = Painted(info, "2040C0", "F0A010");

        using (var pixels = ours.PeekPixels()) Multiplied.Into(pixels, light, x, y);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Modulate };
        theirs.Canvas.DrawImage(light, x, y, new SKSamplingOptions(SKFilterMode.Nearest), paint);

        using SKPixmap mine = ours.PeekPixels(), right = theirs.PeekPixels();
        for (int row = 0; row < info.Height; row++)
            for (int column = 0; column < info.Width; column++)
            {
                var (a, b) = (mine.GetPixelColor(column, row), right.GetPixelColor(column, row));
                Assert.True(Math.Abs(a.Red - b.Red) <= 1 && Math.Abs(a.Green - b.Green) <= 1 && Math.Abs(a.Blue - b.Blue) <= 1 && a.Alpha == 255, $"{column}, {row}: {a} for {b}");
            }
    }

    static SKSurface Painted(SKImageInfo info, string from, string to)
    {
        var surface = SKSurface.Create(info);
        using var shader = SKShader.CreateLinearGradient(default, new(info.Width, info.Height), [SKColor.Parse(from), SKColor.Parse(to)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        return surface;
    }
}
