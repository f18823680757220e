using SkiaSharp;

namespace Lamplight.Engine;

partial class App
{
    static readonly SKColor dusk = SKColor.Parse("2B3148");

    /// <summary>Width to height of the widest view, and height to width of the tallest: so far the scenery goes.</summary>
    const float Widest = 2.56f, Tallest = 21 / 9f;

    /// <summary>Pixels of the window for one unit of the view.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>Where the view lies in the window, in pixels.</summary>
    public SKRect ViewRect { get; private set; } = View.Rect;
    /// <summary>What the window shows, in units of the view.</summary>
    public SKRect Seen { get; private set; } = View.Rect;

    /// <summary>Says how large the window is. The view keeps its form and lies in the middle; what is left over shows more of the same.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = Math.Min(width / View.Width, height / View.Height);
        float w = View.Width * PixelScale, h = View.Height * PixelScale;
        ViewRect = SKRect.Create(MathF.Round((width - w) / 2), MathF.Round((height - h) / 2), w, h);
        // Never less than the view, however it is rounded.
        float wide = Math.Clamp(width / PixelScale, View.Width, View.Height * Widest), high = Math.Clamp(height / PixelScale, View.Height, View.Width * Tallest);
        // From the very edge of the window, though the view lies on whole pixels.
        Seen = SKRect.Create(((width - wide * PixelScale) / 2 - ViewRect.Left) / PixelScale, ((height - high * PixelScale) / 2 - ViewRect.Top) / PixelScale, wide, high);
        Pictures.Sharpness = PixelScale;
    }

    /// <summary>So many frames pass until what is hidden is drawn all the same: its pictures must be there when it is seen again.</summary>
    const int Hidden = 50;

    public void Draw(SKCanvas canvas) => Draw(canvas, null);

    internal void Draw(SKCanvas canvas, PlainScreen? screen)
    {
        var before = running;
        running = this;
        canvas.Clear(dusk);
        Fit(canvas);
        var (front, cover) = Cover();
        var (side, page, claimed) = AtSide(front, cover);
        if (Clock.Frame % Hidden == 0)
        {
            if (claimed == 0) front = cover = -1;
            else
            {
                if (cover >= 0) World.Draw(canvas, World.Camera, View.Rect, Seen);
                for (int i = 0; i <= side; i++) canvases[i].Draw(canvas, to: i == side ? page : int.MaxValue);
            }
        }
        if (cover < 0)
        {
            var scene = View.Rect;
            scene.Offset(-claimed / 2, 0);
            // Under the page nothing has to be drawn.
            var open = Seen;
            if (claimed >= View.Width) open.Right -= claimed;
            canvas.Save();
            canvas.ClipRect(open);
            var rest = World.Draw(canvas, World.Camera, scene, open, screen);
            if (rest == null) canvas.Restore();
            else Fit(canvas = rest);
        }
        float left = 1 - claimed / View.Width;
        for (int i = Math.Max(0, front); i < canvases.Length; i++)
            canvases[i].Draw(canvas, i == front ? cover : -1, claimed == 0 || i > side ? 0 : i == side ? page : int.MaxValue, left);
        canvas.Restore();
        running = before;
    }

    /// <summary>From now on the canvas is drawn on in units of the view.</summary>
    void Fit(SKCanvas canvas)
    {
        canvas.Save();
        canvas.Translate(ViewRect.Left, ViewRect.Top);
        canvas.Scale(PixelScale);
        canvas.ClipRect(Seen);
    }

    /// <summary>How much of the window's width a page at the side has taken from the scene.</summary>
    public float Claimed
    {
        get
        {
            var (front, cover) = Cover();
            return cover < 0 ? AtSide(front, cover).Claimed : 0;
        }
    }

    /// <summary>The foremost panel that hides all behind it; -1 without one.</summary>
    (int Layer, int Panel) Cover()
    {
        int front = canvases.Length, cover = -1;
        while (cover < 0 && --front >= 0) cover = canvases[front].Cover;
        return (front, cover);
    }

    /// <summary>A page at the side stands beside the scene, or beside the place that covers it. While the next one comes, the last one still counts.</summary>
    (int Layer, int Panel, float Claimed) AtSide(int front, int cover) =>
        AtSide(front, cover, View.Width) is { Claimed: > 0 } whole ? whole : AtSide(front, cover, 1);

    /// <summary>The foremost page at the side that has claimed so much, in front of what covers the scene.</summary>
    (int Layer, int Panel, float Claimed) AtSide(int front, int cover, float least)
    {
        for (int i = canvases.Length - 1; i >= Math.Max(0, front); i--)
        {
            var (panel, claimed) = canvases[i].AtSide(i == front ? cover : -1, least);
            if (panel >= 0) return (i, panel, claimed);
        }
        return default;
    }

    /// <summary>The present frame as a picture of its own.</summary>
    public SKImage Picture(int width, int height)
    {
        var (scale, rect, seen) = (PixelScale, ViewRect, Seen);
        Resize(width, height);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        Draw(surface.Canvas);
        (PixelScale, ViewRect, Seen, Pictures.Sharpness) = (scale, rect, seen, scale);
        return surface.Snapshot();
    }

    /// <summary>A part of the view without any panel.</summary>
    /// <param name="scale">Pixels for one unit of the view.</param>
    public SKImage Picture(SKRect part, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(part.Width * scale), (int)(part.Height * scale)));
        Draw(surface.Canvas, part, scale);
        return surface.Snapshot();
    }

    /// <summary>Has everything made that <see cref="Picture(SKRect, float)"/> will show, without the work of painting it.</summary>
    public void Prepare(SKRect part, float scale)
    {
        // Figures get images of another size when they are drawn in it twice running: the window lies between two frames.
        for (int i = 0; i < 2; i++)
        {
            using var canvas = new SKNoDrawCanvas((int)(part.Width * scale), (int)(part.Height * scale));
            Draw(canvas, part, scale);
        }
    }

    void Draw(SKCanvas canvas, SKRect part, float scale)
    {
        var (usual, sharpness) = (PixelScale, Pictures.Sharpness);
        PixelScale = Pictures.Sharpness = scale;
        canvas.Scale(scale);
        canvas.Translate(-part.Left, -part.Top);
        World.Draw(canvas, World.Camera, View.Rect, part);
        (PixelScale, Pictures.Sharpness) = (usual, sharpness);
    }

    /// <summary>An element by itself, which need not be shown anywhere. While its pictures are still being made they are missing here too.</summary>
    public SKImage Picture(Element what)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)what.Width, (int)what.Height));
        what.RenderHere(surface.Canvas, 1);
        return surface.Snapshot();
    }
}
