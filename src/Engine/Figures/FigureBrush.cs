/*
 * Paints the visible pieces of a posed figure as one textured mesh, and also its shadow and the
 * layer for fading it. Draw lets Arrange fill the arrays with four corners for each piece, adds a
 * tint if there is one, and hands them to the native Skia library. The arrays stay between calls
 * and are replaced only when a figure has more pieces than they hold, so just the first part of
 * them belongs to the current figure.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Draws all pieces of a figure in one call.</summary>
sealed unsafe partial class FigureBrush : IDisposable
{
    static readonly SKColor ground = SKColor.Parse("443327");

    SKPoint[] places = [], parts = [];
    uint[] colours = [];
    ushort[] corners = [];
    readonly SKPaint veil = new(), shadow = new() { IsAntialias = true };

    public void Shade(SKCanvas canvas, SKRect place, byte alpha)
    {
        // At full alpha the shadow gets 56 of 255; at alpha 128 it gets 28.
        shadow.Color = ground.WithAlpha((byte)(alpha * 56 / 255));
        canvas.DrawOval(place, shadow);
    }

    /// <summary>Pieces lie over each other: fading each by itself would show the arm behind the body. Ends with a Restore.</summary>
    public void Veil(SKCanvas canvas, SKRect reach, byte alpha)
    {
        veil.Color = SKColors.White.WithAlpha(alpha);
        canvas.SaveLayer(reach, veil);
    }

    public void Draw(SKCanvas canvas, FigureSheet sheet, FigurePose pose, bool[] shown, SKColor colour)
    {
        int count = Arrange(sheet, pose, shown);
        if (count == 0) return;
        // The alpha of the colour is dropped here, so it does not fade the pieces. Opaque white
        // equals uint.MaxValue and would change nothing, so then no colours are passed at all.
        uint tint = (uint)colour.WithAlpha(255);
        if (tint != uint.MaxValue) Array.Fill(colours, tint, 0, count * 4);
        fixed (SKPoint* to = places, from = parts)
        fixed (uint* tints = colours)
        fixed (ushort* order = corners)
        {
            var mesh = MakeVertices(SKVertexMode.Triangles, count * 4, to, from, tint == uint.MaxValue ? null : tints, count * 6, order);
            DrawVertices(canvas.Handle, mesh, SKBlendMode.Modulate, sheet.Paint.Handle);
            // The mesh is a bare native handle that no finalizer looks after; without this each
            // call would leak one.
            ReleaseVertices(mesh);
        }
    }

    /// <summary>Corners on the screen and in the image.</summary>
    int Arrange(FigureSheet sheet, FigurePose pose, bool[] shown)
    {
        // Room is made for all pieces, not only the shown ones, so showing more of them later
        // needs no new arrays.
        if (places.Length < shown.Length * 4) Grow(shown.Length);
        int at = 0;
        for (int i = 0; i < shown.Length; i++)
        {
            if (!shown[i]) continue;
            ref var cell = ref sheet.Cells[i];
            if (cell.From.IsEmpty) continue;
            ref var place = ref pose.PlaceOf(i);
            // The corners go round from the top left: 0, 1, 2, 3. The indices made in Grow rely on
            // this order.
            Corner(at++, cell.To.Left, cell.To.Top, cell.From.Left, cell.From.Top, place);
            Corner(at++, cell.To.Right, cell.To.Top, cell.From.Right, cell.From.Top, place);
            Corner(at++, cell.To.Right, cell.To.Bottom, cell.From.Right, cell.From.Bottom, place);
            Corner(at++, cell.To.Left, cell.To.Bottom, cell.From.Left, cell.From.Bottom, place);
        }
        return at / 4;
    }

    void Corner(int i, float x, float y, float u, float v, in Matrix3x2 place)
    {
        places[i] = new(x * place.M11 + y * place.M21 + place.M31, x * place.M12 + y * place.M22 + place.M32);
        parts[i] = new(u, v);
    }

    /// <summary>
    /// Old contents are not carried over, so this has to run before any corner is written.
    /// </summary>
    void Grow(int pieces)
    {
        places = new SKPoint[pieces * 4];
        parts = new SKPoint[pieces * 4];
        colours = new uint[pieces * 4];
        corners = new ushort[pieces * 6];
        // Two triangles for each piece: 0, 1, 2 and 0, 2, 3 for the first, 4, 5, 6 and 4, 6, 7 for
        // the second. They depend on the piece count alone, so they are filled only here.
        for (int i = 0; i < pieces; i++)
            for (int k = 0; k < 6; k++) corners[i * 6 + k] = (ushort)(i * 4 + (k < 3 ? k : k == 3 ? 0 : k - 2));
    }

    public void Dispose()
    {
        veil.Dispose();
        shadow.Dispose();
    }

    // The wrapper of the drawing library makes an object for every call, and that is every figure in every frame.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(SKVertexMode mode, int count, SKPoint* places, SKPoint* parts, uint* colours, int cornerCount, ushort* corners);
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, SKBlendMode mode, nint paint);
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void ReleaseVertices(nint vertices);
}
