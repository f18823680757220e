using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Plain shapes. An outline says "you can touch this"; what is only read has none.</summary>
public static partial class Ink
{
    public const float Outline = 3;
    /// <summary>The darker edge below everything that can be pressed.</summary>
    public const float Lip = 8;

    public static SKRect Box(float x, float y, float width, float height) => SKRect.Create(x, y, width, height);
    public static SKRect Around(float cx, float cy, float width, float height) => SKRect.Create(cx - width / 2, cy - height / 2, width, height);
    public static SKRect Grown(this SKRect r, float by) { r.Inflate(by, by); return r; }

    /// <summary>Name of a picture; for an id ("M1") that of its icon.</summary>
    public static string Icon(string id) => id == "" || id.Contains('/') ? id : "icons/" + id;

    public static void Fill(SKCanvas c, SKRect r, float radius, SKColor colour)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        c.DrawRoundRect(r, radius, radius, paint);
    }

    public static void Rim(SKCanvas c, SKRect r, float radius, SKColor colour, float width = Outline)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width };
        c.DrawRoundRect(r, radius, radius, paint);
    }

    public static void Disc(SKCanvas c, float cx, float cy, float radius, SKColor colour)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        c.DrawCircle(cx, cy, radius, paint);
    }

    /// <summary>A line along a path written as in SVG.</summary>
    public static void Stroke(SKCanvas c, string path, SKColor colour, float width = Outline, params float[] dash)
    {
        using var gaps = dash.Length > 0 ? SKPathEffect.CreateDash(dash, 0) : null;
        using var paint = new SKPaint
        {
            Color = colour,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            PathEffect = gaps,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var shape = SKPath.ParseSvgPathData(path);
        c.DrawPath(shape, paint);
    }

    public static void Shape(SKCanvas c, string path, SKColor colour)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        using var shape = SKPath.ParseSvgPathData(path);
        c.DrawPath(shape, paint);
    }

    /// <summary>So far a shadow reaches over its thing.</summary>
    public static float Reach(float drop) => MathF.Ceiling(drop * 3.4f);

    public static void Shadow(SKCanvas c, SKRect r, float radius, float drop, float strength = 1)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, drop * 0.8f);
        using var paint = new SKPaint { Color = Pal.Ink.WithAlpha((byte)(60 * strength)), IsAntialias = true, MaskFilter = blur };
        r.Offset(0, drop);
        c.DrawRoundRect(r, radius, radius, paint);
    }

    /// <summary>A sign of thick round lines, given in a box of 100 x 100.</summary>
    public static void Sign(SKCanvas c, string path, SKRect box, SKColor colour, float width = 15)
    {
        c.Save();
        c.Translate(box.Left, box.Top);
        c.Scale(box.Width / 100, box.Height / 100);
        Stroke(c, path, colour, width);
        c.Restore();
    }

    /// <summary>The body of everything that can be pressed: face, light edge, darker lip, outline.</summary>
    /// <param name="press">From 0, at rest, to 1, when the top has sunk and the lip is gone.</param>
    public static void Plate(SKCanvas c, SKRect r, float radius, Tone tone, float press = 0)
    {
        r.Top += (Lip - 2) * press;
        Fill(c, r, radius, tone.Dark);
        var face = new SKRect(r.Left, r.Top, r.Right, r.Bottom - Lip * (1 - press));
        Fill(c, face, radius, Pal.Mix(tone.Light, tone.Dark, press));
        face.Top += 4 + press;
        Fill(c, face, radius, tone.Base);
        Rim(c, r, radius, Pal.Ink);
    }

    /// <summary>A floating card over the house, light enough to leave it in sight.</summary>
    public static void Card(SKCanvas c, SKRect r, float radius)
    {
        Shadow(c, r, radius, 6);
        Fill(c, r, radius, Pal.Cream.Base);
        Rim(c, r, radius, Pal.Ink);
    }

    /// <summary>Paper that only carries things: no outline.</summary>
    public static void Paper(SKCanvas c, SKRect r, float radius)
    {
        Shadow(c, r, radius, 6);
        Fill(c, r, radius, Pal.Sand.Dark);
        Fill(c, new(r.Left, r.Top, r.Right, r.Bottom - 5), radius, Pal.Cream.Base);
    }

    /// <summary>What cannot be pressed now: flat, with a pale rim.</summary>
    public static void Dead(SKCanvas c, SKRect r, float radius)
    {
        Fill(c, r, radius, Pal.Sand.Base);
        Rim(c, r, radius, Pal.Sand.Dark);
    }

    /// <summary>A track, filled from the left.</summary>
    public static void Bar(SKCanvas c, SKRect r, float value, Tone tone)
    {
        float k = r.Height / 2;
        Fill(c, r, k, Pal.Sand.Dark);
        Fill(c, new(r.Left, r.Top + 3, r.Right, r.Bottom), k, Pal.Sand.Base);
        if (value <= 0) return;
        // Never shorter than its own height, or the round ends would collapse.
        var full = Box(r.Left, r.Top, Math.Max(r.Height, r.Width * Math.Min(1, value)), r.Height);
        Fill(c, full, k, tone.Dark);
        full.Bottom -= 4;
        Fill(c, full, k, tone.Base);
        if (full.Width > r.Height * 1.6f)
            Stroke(c, $"M{full.Left + k} {r.Top + r.Height * 0.3f}H{full.Right - k}", tone.Light, r.Height * 0.14f);
    }

    /// <summary>The honey ring round what is chosen or has the keyboard.</summary>
    public static void Ring(SKCanvas c, SKRect r, float radius)
    {
        Fill(c, r.Grown(7), radius + 7, Pal.Ink);
        Fill(c, r.Grown(4.5f), radius + 5, Pal.Honey.Base);
    }

    public static void Padlock(SKCanvas c, float cx, float cy, SKColor colour, float scale = 1)
    {
        c.Save();
        c.Translate(cx, cy);
        c.Scale(scale);
        Stroke(c, "M-10 -2V-9A10 10 0 0 1 10 -9V-2", colour, 6);
        Fill(c, Around(0, 7, 36, 27), 7, colour);
        c.Restore();
    }

    public static void Tick(SKCanvas c, float cx, float cy)
    {
        Disc(c, cx, cy, 25, Pal.Ink);
        Disc(c, cx, cy, 22, Pal.Leaf.Base);
        Stroke(c, $"M{cx - 10} {cy}L{cx - 2} {cy + 8}L{cx + 10} {cy - 8}", Pal.Cream.Light, 6);
    }

    /// <summary>A rubber stamp, slightly turned.</summary>
    public static void Stamp(SKCanvas c, float cx, float cy, string word)
    {
        c.Save();
        c.RotateDegrees(-10, cx, cy);
        var r = Around(cx, cy, Width(word, Strong, true) + 36, 62);
        Fill(c, r, 14, Pal.Cream.Light);
        Rim(c, r, 14, Pal.Brick.Dark, 4);
        Text(c, word, cx, cy, Strong, Pal.Brick.Dark, true, SKTextAlign.Center);
        c.Restore();
    }

    /// <summary>A word on a small board, as places have it.</summary>
    public static void Board(SKCanvas c, string word, float cx, float cy, float size, SKColor ground)
    {
        var r = Around(cx, cy, Width(word, size, true) + 40, 52);
        Fill(c, r, 20, ground);
        Rim(c, r, 20, Pal.Ink);
        Text(c, word, cx, cy, size, Pal.Ink, true, SKTextAlign.Center);
    }

    /// <summary>A small cloth flag from its left end.</summary>
    public static void Flag(SKCanvas c, float x, float cy, string word, Tone tone)
    {
        float w = Width(word, Note, true) + 30;
        Shape(c, $"M{x} {cy - 21}H{x + w + 10}L{x + w} {cy}L{x + w + 10} {cy + 21}H{x}Z", tone.Base);
        Text(c, word, x + w / 2, cy, Note, Pal.Ink, true, SKTextAlign.Center);
    }
}
