using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// What the night leaves of the colours: little far from the lamps, all of it and a touch of honey beside them. It is multiplied into the scene,
/// so faces are lit and no fog lies over them. Light has no edges, so a small picture is enough.
/// </summary>
sealed class LightMap : IDisposable
{
    const int Step = 16;
    static readonly SKColor[] glow = [SKColor.Parse("FFDF9E"), SKColor.Parse("FFE9BE"), SKColor.Parse("90FFE2B0"), SKColor.Parse("00FFDDA6")];
    static readonly float[] fade = [0, 0.16f, 0.55f, 1];

    readonly SKPaint beam = new() { IsAntialias = true, Shader = SKShader.CreateRadialGradient(default, 1, glow, fade, SKShaderTileMode.Clamp) };
    readonly SKPaint paint = new() { BlendMode = SKBlendMode.Modulate };
    SKSurface? surface;
    SKImage? image;
    /// <summary>As large as the window, for a screen that multiplies it in dot by dot while no lamp moves.</summary>
    SKImage? full;
    readonly List<(Vector2 At, Vector2 Reach, byte Strength)> lamps = [], before = [];
    (SKSize Size, SKRect Lit, SKColor Dark) drawn;

    public void Clear() => lamps.Clear();

    public void Add(Light light, in Matrix3x2 place)
    {
        if (light.Radius <= 0) return;
        float scale = MathF.Abs(place.M22) / World.Unit;
        byte strength = light.Colour.Alpha;
        lamps.Add((place.Translation, new(light.Radius * scale), strength));
        if (light.Floor > 0) lamps.Add((place.Translation + new Vector2(0, light.Floor * scale), new Vector2(0.9f, 0.3f) * light.Radius * scale, strength));
    }

    /// <param name="lit">Beyond it no lamp shines.</param>
    /// <param name="screen">Is quicker by itself; a graphics card is not, and would have to be sent the large image.</param>
    /// <returns>The empty canvas for all that comes after, if the screen was darkened.</returns>
    public SKCanvas? Draw(SKCanvas canvas, SKRect target, SKRect lit, SKColor dark, PlainScreen? screen)
    {
        bool moved = image == null || drawn != (target.Size, lit, dark) || !lamps.SequenceEqual(before);
        if (moved) Paint(target, lit, dark);
        if (moved || screen == null)
        {
            canvas.DrawImage(image, target, new SKSamplingOptions(SKFilterMode.Linear), paint);
            return null;
        }
        var pixels = SKRectI.Round(canvas.TotalMatrix.MapRect(target));
        return screen.Darken(Enlarged(pixels.Size), pixels.Location);
    }

    SKImage Enlarged(SKSizeI size)
    {
        if (full?.Width == size.Width && full.Height == size.Height) return full;
        full?.Dispose();
        var info = new SKImageInfo(size.Width, size.Height);
        using var larger = SKSurface.Create(info);
        larger.Canvas.DrawImage(image, info.Rect, new SKSamplingOptions(SKFilterMode.Linear));
        return full = larger.Snapshot();
    }

    void Paint(SKRect target, SKRect lit, SKColor dark)
    {
        if (drawn.Size != target.Size || surface == null)
        {
            surface?.Dispose();
            surface = SKSurface.Create(new SKImageInfo((int)target.Width / Step, (int)target.Height / Step));
        }
        drawn = (target.Size, lit, dark);
        before.Clear();
        before.AddRange(lamps);
        var canvas = surface.Canvas;
        canvas.Clear(dark);
        canvas.Save();
        canvas.ClipRect(new((lit.Left - target.Left) / Step, 0, (lit.Right - target.Left) / Step, target.Height / Step));
        foreach (var (at, reach, strength) in lamps)
        {
            canvas.Save();
            canvas.Scale(1f / Step);
            canvas.Translate(at.X - target.Left, at.Y - target.Top);
            canvas.Scale(reach.X, reach.Y);
            beam.Color = SKColors.White.WithAlpha(strength);
            canvas.DrawCircle(0, 0, 1, beam);
            canvas.Restore();
        }
        canvas.Restore();
        image?.Dispose();
        full?.Dispose();
        (image, full) = (surface.Snapshot(), null);
    }

    public void Dispose()
    {
        image?.Dispose();
        full?.Dispose();
        surface?.Dispose();
        paint.Dispose();
        beam.Dispose();
    }
}
