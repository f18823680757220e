using SkiaSharp;

namespace Lamplight.Engine;

partial class App
{
    static readonly SKColor dusk = SKColor.Parse("2B3148");

    /// <summary>Pixels of the window for one unit of the view.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>Where the view lies in the window, in pixels.</summary>
    public SKRect ViewRect { get; private set; } = View.Rect;

    /// <summary>Says how large the window is. The view keeps its form and lies in the middle.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = Math.Min(width / View.Width, height / View.Height);
        float w = View.Width * PixelScale, h = View.Height * PixelScale;
        ViewRect = SKRect.Create(MathF.Round((width - w) / 2), MathF.Round((height - h) / 2), w, h);
        Pictures.Sharpness = PixelScale;
    }

    /// <summary>Hides all that lies behind its layer, which is not drawn meanwhile.</summary>
    public Element? Cover { get; set; }

    public void Draw(SKCanvas canvas)
    {
        var before = running;
        running = this;
        canvas.Clear(dusk);
        canvas.Save();
        canvas.ClipRect(ViewRect);
        canvas.Translate(ViewRect.Left, ViewRect.Top);
        canvas.Scale(PixelScale);
        var from = Cover is { IsActive: true, Alpha: 1 } cover ? cover.Above<Canvas>()?.Order : null;
        if (from == null) World.Draw(canvas, World.Camera, View.Rect);
        foreach (var layer in canvases)
            if (layer.IsActive && !(layer.Order < from)) layer.Render(canvas, 1);
        canvas.Restore();
        running = before;
    }

    /// <summary>The present frame as a picture of its own.</summary>
    public SKImage Picture(int width, int height)
    {
        var (scale, rect) = (PixelScale, ViewRect);
        Resize(width, height);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        Draw(surface.Canvas);
        (PixelScale, ViewRect, Pictures.Sharpness) = (scale, rect, scale);
        return surface.Snapshot();
    }

    /// <summary>A part of the view without any panel.</summary>
    /// <param name="scale">Pixels for one unit of the view.</param>
    public SKImage Picture(SKRect part, float scale)
    {
        var (usual, sharpness) = (PixelScale, Pictures.Sharpness);
        PixelScale = Pictures.Sharpness = scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)(part.Width * scale), (int)(part.Height * scale)));
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-part.Left, -part.Top);
        World.Draw(surface.Canvas, World.Camera, View.Rect);
        (PixelScale, Pictures.Sharpness) = (usual, sharpness);
        return surface.Snapshot();
    }

    /// <summary>An element by itself, which need not be shown anywhere. While its pictures are still being made they are missing here too.</summary>
    public SKImage Picture(Element what)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)what.Width, (int)what.Height));
        what.RenderHere(surface.Canvas, 1);
        return surface.Snapshot();
    }
}
