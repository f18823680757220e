using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The pieces of a dressed figure side by side in one image, so that the whole figure is one call to the graphics card.</summary>
sealed class FigureSheet(FigureLook look, FigureData figure, float pixels, bool[] wanted) : IDisposable
{
    /// <summary>Room around the picture for what sticks out of it: a hat, a fishing rod.</summary>
    const float Margin = 160;
    /// <summary>Clear pixels around each piece; they make its edges smooth when it is turned.</summary>
    const int Gap = 1;

    /// <summary>A piece: its place in the image, and in the picture of the figure.</summary>
    public readonly record struct Cell(SKRect From, SKRect To);

    SKImage? image;
    public SKPaint Paint { get; } = new();
    public Cell[] Cells { get; } = new Cell[wanted.Length];
    public float Pixels => pixels;
    public bool[] Wanted => wanted;
    public FigureLook Look => look;
    public volatile bool Ready;
    public int Seen;
    public long Bytes => image == null ? 0 : 4L * image.Width * image.Height;

    public bool Has(bool[] pieces)
    {
        for (int i = 0; i < pieces.Length; i++)
            if (pieces[i] && !wanted[i]) return false;
        return true;
    }

    /// <summary>Paints the pieces. Runs on any thread.</summary>
    public void Make()
    {
        int width = (int)((figure.Width + 2 * Margin) * pixels), height = (int)((figure.Height + 2 * Margin) * pixels);
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        using var pixmap = surface.PeekPixels();
        var cut = new List<(int Piece, SKRectI Part, uint[] Dots)>();
        for (int i = 0; i < wanted.Length; i++)
        {
            if (!wanted[i]) continue;
            canvas.Clear();
            canvas.Save();
            canvas.Scale(pixels);
            canvas.Translate(Margin, Margin);
            SvgPainter.Draw(canvas, $"<svg xmlns=\"http://www.w3.org/2000/svg\">{look.Source(i)}</svg>");
            canvas.Restore();
            var dots = MemoryMarshal.Cast<byte, uint>(pixmap.GetPixelSpan());
            var part = Filled(dots, width, height);
            if (part.IsEmpty) continue;
            var copy = new uint[part.Width * part.Height];
            for (int y = 0; y < part.Height; y++) dots.Slice((part.Top + y) * width + part.Left, part.Width).CopyTo(copy.AsSpan(y * part.Width));
            cut.Add((i, part, copy));
        }
        Pack(cut);
        Ready = true;
    }

    static SKRectI Filled(ReadOnlySpan<uint> dots, int width, int height)
    {
        int top = 0, bottom = height, left = width, right = 0;
        while (top < height && dots.Slice(top * width, width).IndexOfAnyExcept(0u) < 0) top++;
        if (top == height) return SKRectI.Empty;
        while (dots.Slice((bottom - 1) * width, width).IndexOfAnyExcept(0u) < 0) bottom--;
        for (int y = top; y < bottom; y++)
        {
            var row = dots.Slice(y * width, width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
        }
        return new(left, top, right, bottom);
    }

    void Pack(List<(int Piece, SKRectI Part, uint[] Dots)> cut)
    {
        cut.Sort((a, b) => b.Part.Height - a.Part.Height);
        int area = cut.Sum(c => (c.Part.Width + 2 * Gap) * (c.Part.Height + 2 * Gap));
        int width = Math.Max((int)MathF.Sqrt(area * 1.1f), cut.Select(c => c.Part.Width + 2 * Gap).DefaultIfEmpty(1).Max());
        int x = 0, y = 0, row = 0;
        var places = new SKPointI[cut.Count];
        for (int i = 0; i < cut.Count; i++)
        {
            var (_, part, _) = cut[i];
            if (x + part.Width + 2 * Gap > width) { x = 0; y += row; row = 0; }
            places[i] = new(x + Gap, y + Gap);
            x += part.Width + 2 * Gap;
            row = Math.Max(row, part.Height + 2 * Gap);
        }
        int height = Math.Max(1, y + row);
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var data = SKData.Create(info.BytesSize64);
        var sheet = MemoryMarshal.Cast<byte, uint>(data.Span);
        Write(sheet, 0, sheet.Length).Clear();
        for (int i = 0; i < cut.Count; i++)
        {
            var (piece, part, dots) = cut[i];
            var at = places[i];
            for (int line = 0; line < part.Height; line++) dots.AsSpan(line * part.Width, part.Width).CopyTo(Write(sheet, (at.Y + line) * width + at.X, part.Width));
            var from = SKRect.Create(at.X - Gap, at.Y - Gap, part.Width + 2 * Gap, part.Height + 2 * Gap);
            var to = new SKRect((part.Left - Gap) / pixels - Margin, (part.Top - Gap) / pixels - Margin, (part.Right + Gap) / pixels - Margin, (part.Bottom + Gap) / pixels - Margin);
            Cells[piece] = new(from, to);
        }
        image = SKImage.FromPixels(info, data);
        Paint.Shader = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Pictures.Smooth);
    }

    static Span<uint> Write(ReadOnlySpan<uint> sheet, int start, int length) =>
        MemoryMarshal.CreateSpan(ref MemoryMarshal.GetReference(sheet.Slice(start, length)), length);

    public void Dispose()
    {
        Paint.Dispose();
        image?.Dispose();
    }
}
