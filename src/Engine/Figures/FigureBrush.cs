using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Draws all pieces of a figure in one call.</summary>
static class FigureBrush
{
    /// <summary>Corners on the screen and in the image, and the two triangles of each piece.</summary>
    sealed class Quads
    {
        public readonly SKPoint[] Places, Parts;
        public readonly ushort[] Corners;

        public Quads(int count)
        {
            Places = new SKPoint[count * 4];
            Parts = new SKPoint[count * 4];
            Corners = new ushort[count * 6];
            for (int i = 0; i < count; i++)
                for (int k = 0; k < 6; k++) Corners[i * 6 + k] = (ushort)(i * 4 + (k < 3 ? k : k == 3 ? 0 : k - 2));
        }
    }

    /// <summary>The drawing library takes whole arrays only, so there is one set for each eighth piece more.</summary>
    const int Step = 8;
    [ThreadStatic] static Quads?[]? ready;
    [ThreadStatic] static Dictionary<SKColor, SKColorFilter>? tints;

    public static void Draw(SKCanvas canvas, FigureSheet sheet, FigurePose pose, SKColor colour, float alpha)
    {
        int pieces = 0;
        for (int i = 0; i < sheet.Cells.Length; i++)
            if (pose.Shows(i) && !sheet.Cells[i].From.IsEmpty) pieces++;
        if (pieces == 0) return;
        int size = (pieces + Step - 1) / Step;
        ready ??= new Quads?[64];
        var quads = ready[size] ??= new Quads(size * Step);
        int at = 0;
        for (int i = 0; i < sheet.Cells.Length; i++)
        {
            ref var cell = ref sheet.Cells[i];
            if (!pose.Shows(i) || cell.From.IsEmpty) continue;
            ref var place = ref pose.Places[pose.BoneOf(i)];
            Corner(quads, at++, cell.To.Left, cell.To.Top, cell.From.Left, cell.From.Top, place);
            Corner(quads, at++, cell.To.Right, cell.To.Top, cell.From.Right, cell.From.Top, place);
            Corner(quads, at++, cell.To.Right, cell.To.Bottom, cell.From.Right, cell.From.Bottom, place);
            Corner(quads, at++, cell.To.Left, cell.To.Bottom, cell.From.Left, cell.From.Bottom, place);
        }
        Array.Clear(quads.Places, at, quads.Places.Length - at);
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, quads.Places, quads.Parts, null, quads.Corners);
        var paint = sheet.Paint;
        paint.Color = SKColors.White.WithAlpha((byte)(alpha * colour.Alpha));
        paint.ColorFilter = Tint(colour);
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, paint);
    }

    static void Corner(Quads quads, int i, float x, float y, float u, float v, in Matrix3x2 place)
    {
        quads.Places[i] = new(x * place.M11 + y * place.M21 + place.M31, x * place.M12 + y * place.M22 + place.M32);
        quads.Parts[i] = new(u, v);
    }

    static SKColorFilter? Tint(SKColor colour)
    {
        colour = colour.WithAlpha(255);
        if (colour == SKColors.White) return null;
        tints ??= [];
        if (!tints.TryGetValue(colour, out var tint)) tints[colour] = tint = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
        return tint;
    }
}
