using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Pieces of a figure side by side in one image, so that the whole figure is one call to the graphics card.</summary>
sealed class FigureSheet(FigureInk ink, FigureData figure, float pixels, bool[] pieces) : IDisposable
{
    /// <summary>Clear pixels around each piece; they make its edges smooth when it is turned.</summary>
    const int Gap = 1;

    /// <summary>A piece: its place in the image, and in the picture of the figure.</summary>
    public readonly record struct Cell(SKRect From, SKRect To);

    SKImage? image;

    public FigureInk Ink => ink;
    public bool[] Pieces => pieces;
    public Cell[] Cells { get; } = new Cell[pieces.Length];
    public SKPaint Paint { get; } = new();
    public long Bytes { get; private set; }
    /// <summary>The first dot of the image, and dots in a row.</summary>
    public nint Pixels { get; private set; }
    public int Row { get; private set; }
    /// <summary>Painted, and not yet thrown away.</summary>
    public volatile bool Ready;
    /// <summary>The last frame in which it was drawn.</summary>
    public int Seen;

    /// <summary>Pixels of the image for one of the picture.</summary>
    public bool Fits(float wanted) => pixels > wanted * 0.95f && pixels < wanted * 1.15f;
    /// <summary>Too large looks better than too small.</summary>
    public float Distance(float wanted) => pixels >= wanted * 0.95f ? pixels / wanted : 2 * wanted / pixels;

    /// <summary>Paints the pieces. Runs on any thread.</summary>
    public void Make()
    {
        var parts = new List<(int Piece, SKRectI Part)>();
        for (int i = 0; i < pieces.Length; i++)
            if (pieces[i] && figure.Pieces[i].Box is { IsEmpty: false } box)
                parts.Add((i, new((int)MathF.Floor(box.Left * pixels) - Gap, (int)MathF.Floor(box.Top * pixels) - Gap,
                    (int)MathF.Ceiling(box.Right * pixels) + Gap, (int)MathF.Ceiling(box.Bottom * pixels) + Gap)));
        var (info, places) = Pack(parts);
        var data = SKData.Create(info.BytesSize64);
        using (var surface = SKSurface.Create(info, data.Data, info.RowBytes))
        {
            var canvas = surface.Canvas;
            canvas.Clear();
            for (int i = 0; i < parts.Count; i++)
            {
                var (piece, part) = parts[i];
                var from = SKRect.Create(places[i].X, places[i].Y, part.Width, part.Height);
                canvas.Save();
                canvas.ClipRect(new(from.Left + Gap, from.Top + Gap, from.Right - Gap, from.Bottom - Gap));
                canvas.Translate(from.Left - part.Left, from.Top - part.Top);
                canvas.Scale(pixels);
                SvgPainter.Draw(canvas, ink.Source(piece));
                canvas.Restore();
                Cells[piece] = new(from, new(part.Left / pixels, part.Top / pixels, part.Right / pixels, part.Bottom / pixels));
            }
        }
        image = SKImage.FromPixels(info, data);
        Paint.Shader = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Pictures.Smooth);
        (Pixels, Row, Bytes) = (data.Data, info.Width, info.BytesSize64);
        Ready = true;
    }

    /// <summary>Row after row, the highest pieces first.</summary>
    static (SKImageInfo, SKPointI[]) Pack(List<(int Piece, SKRectI Part)> parts)
    {
        parts.Sort((a, b) => b.Part.Height - a.Part.Height);
        int width = 1, area = 0;
        foreach (var (_, part) in parts) { area += part.Width * part.Height; width = Math.Max(width, part.Width); }
        width = Math.Max(width, (int)MathF.Sqrt(area * 1.1f));
        int x = 0, y = 0, row = 0;
        var places = new SKPointI[parts.Count];
        for (int i = 0; i < places.Length; i++)
        {
            var part = parts[i].Part;
            if (x + part.Width > width) { x = 0; y += row; row = 0; }
            places[i] = new(x, y);
            x += part.Width;
            row = Math.Max(row, part.Height);
        }
        return (new(width, Math.Max(1, y + row), SKImageInfo.PlatformColorType, SKAlphaType.Premul), places);
    }

    public void Dispose()
    {
        Ready = false;
        Paint.Dispose();
        image?.Dispose();
    }
}
