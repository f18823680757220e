using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// Figures where no graphics card draws. A canvas fills two small triangles for each of their pieces, line by line, and that took most of a frame.
/// Here each figure is put together in an image of its own, by all cores at once, and the frame only copies that.
/// </summary>
public sealed unsafe class FigurePress : IDisposable
{
    /// <param name="From">Its part of the sheet.</param>
    /// <param name="Back">From a dot of the figure's image to one of the sheet.</param>
    readonly record struct Piece(SKRect From, Matrix3x2 Back, int Top, int Bottom);

    /// <param name="Row">Dots in a row of the sheet.</param>
    readonly record struct Print(nint Pixels, int Width, int Height, nint Sheet, int Row, int First, int Pieces);

    const int Block = 1 << 20;
    /// <summary>Smaller ones can't be seen: animations hide things by letting them shrink.</summary>
    const float Smallest = 1e-4f;

    /// <summary>What the left and the right one of two dots give to a place between them, in 256ths, for each of their colours.</summary>
    static readonly Vector128<ushort>[] shares =
        [.. Enumerable.Range(0, 256).Select(i => Vector128.Create(Vector64.Create((ushort)(256 - i)), Vector64.Create((ushort)i)))];

    readonly List<(nint At, int Bytes)> blocks = [];
    readonly List<Print> prints = [];
    Piece[] pieces = new Piece[1024];
    SKCanvas? canvas;
    int block, used, count;

    /// <summary>Images that have to be filled before the frame is painted.</summary>
    public int Count => prints.Count;
    /// <summary>Memory that is kept for them.</summary>
    public long Bytes => blocks.Sum(static b => (long)b.Bytes);

    /// <summary>The frame is noted down on this canvas from now on.</summary>
    public SKCanvas Follow(SKCanvas next) => canvas = next;
    public bool Serves(SKCanvas other) => other == canvas;

    /// <summary>The last frame has been painted.</summary>
    public void Clear()
    {
        prints.Clear();
        // What a fuller frame has needed goes bit by bit.
        if (blocks.Count > block + 1) Free(blocks.Count - 1);
        (block, used, count) = (0, 0, 0);
    }

    internal void Draw(FigureSheet sheet, FigurePose pose, bool[] shown, SKPaint? paint)
    {
        var m = canvas!.TotalMatrix;
        var view = new Matrix3x2(m.ScaleX, m.SkewY, m.SkewX, m.ScaleY, m.TransX, m.TransY);
        int first = count;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = 0; i < shown.Length; i++)
        {
            ref var cell = ref sheet.Cells[i];
            if (!shown[i] || cell.From.IsEmpty) continue;
            var (from, to) = (cell.From, cell.To);
            float size = to.Width / from.Width;
            var place = new Matrix3x2(size, 0, 0, size, to.Left - from.Left * size, to.Top - from.Top * size) * pose.PlaceOf(i) * view;
            if (MathF.Abs(place.GetDeterminant()) < Smallest) continue;
            Matrix3x2.Invert(place, out var back);
            var middle = Vector2.Transform(new(from.MidX, from.MidY), place);
            var half = new Vector2(MathF.Abs(place.M11) * from.Width + MathF.Abs(place.M21) * from.Height, MathF.Abs(place.M12) * from.Width + MathF.Abs(place.M22) * from.Height) / 2;
            (low, high) = (Vector2.Min(low, middle - half), Vector2.Max(high, middle + half));
            if (count == pieces.Length) Array.Resize(ref pieces, count * 2);
            pieces[count++] = new(from, back, (int)MathF.Floor(middle.Y - half.Y), (int)MathF.Ceiling(middle.Y + half.Y));
        }
        var seen = canvas.DeviceClipBounds;
        int left = Math.Max(seen.Left, (int)MathF.Floor(low.X)), right = Math.Min(seen.Right, (int)MathF.Ceiling(high.X));
        int top = Math.Max(seen.Top, (int)MathF.Floor(low.Y)), bottom = Math.Min(seen.Bottom, (int)MathF.Ceiling(high.Y));
        if (left >= right || top >= bottom) { count = first; return; }

        var middleOfFirst = Matrix3x2.CreateTranslation(left + 0.5f, top + 0.5f);
        foreach (ref var piece in pieces.AsSpan(first..count))
            piece = new(piece.From, middleOfFirst * piece.Back, Math.Max(0, piece.Top - top), Math.Min(bottom, piece.Bottom) - top);
        var info = new SKImageInfo(right - left, bottom - top, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        nint pixels = Room(info.BytesSize);
        prints.Add(new(pixels, info.Width, info.Height, sheet.Pixels, sheet.Row, first, count - first));
        using var image = SKImage.FromPixels(info, pixels, info.RowBytes);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(image, left, top, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        canvas.Restore();
    }

    nint Room(int bytes)
    {
        for (; block < blocks.Count && used + bytes > blocks[block].Bytes; used = 0)
            // Else each frame of a growing figure would leave a block that is too small for the next.
            if (used > 0) block++; else Free(block);
        if (block == blocks.Count)
        {
            int size = (bytes + Block - 1) / Block * Block;
            blocks.Add(((nint)NativeMemory.Alloc((nuint)size), size));
        }
        used += bytes;
        return blocks[block].At + used - bytes;
    }

    void Free(int index)
    {
        NativeMemory.Free((void*)blocks[index].At);
        blocks.RemoveAt(index);
    }

    /// <summary>Puts a figure together. Runs on any thread.</summary>
    public void Fill(int index)
    {
        var print = prints[index];
        var pixels = (uint*)print.Pixels;
        new Span<uint>(pixels, print.Width * print.Height).Clear();
        foreach (ref var piece in pieces.AsSpan(print.First, print.Pieces))
        {
            var (from, back) = (piece.From, piece.Back);
            long du = Fixed(back.M11), dv = Fixed(back.M12);
            for (int y = piece.Top; y < piece.Bottom; y++)
            {
                long u = Fixed(back.M21 * y + back.M31 - 0.5f), v = Fixed(back.M22 * y + back.M32 - 0.5f);
                int x = 0, end = print.Width;
                Narrow(u, du, from.Left, from.Right, ref x, ref end);
                Narrow(v, dv, from.Top, from.Bottom, ref x, ref end);
                if (x < end) Blend(pixels + y * print.Width + x, end - x, (uint*)print.Sheet, print.Row, (int)(u + du * x), (int)du, (int)(v + dv * x), (int)dv);
            }
        }
    }

    /// <summary>Leaves the dots of a line that are mixed from within a piece. Exact, since beyond it the sheet may end.</summary>
    static void Narrow(long value, long step, float from, float to, ref int x, ref int end)
    {
        // The next dot of the sheet is needed, too.
        double least = from * 65536d - value, most = (to - 1) * 65536d - 1 - value;
        if (step == 0)
        {
            if (least > 0 || most < 0) end = 0;
            return;
        }
        if (step < 0) (least, most) = (most, least);
        x = (int)Math.Max(x, Math.Ceiling(least / step));
        end = (int)Math.Min(end, Math.Floor(most / step) + 1);
    }

    /// <summary>In 65536ths.</summary>
    static long Fixed(float value) => (long)MathF.Round(value * 65536);

    /// <summary>Lays dots of a sheet over a line, each mixed from the four round its place. Places are 65536ths.</summary>
    static void Blend(uint* to, int length, uint* sheet, int row, int u, int du, int v, int dv)
    {
        for (var end = to + length; to < end; to++, u += du, v += dv)
        {
            var at = sheet + (v >> 16) * row + (u >> 16);
            ulong above = *(ulong*)at, below = *(ulong*)(at + row);
            if ((above | below) == 0) continue;
            ushort down = (ushort)((v >> 8) & 255);
            var both = ((Wide(above) * (ushort)(256 - down) + Wide(below) * down) >>> 8) * shares[(u >> 8) & 255];
            var colour = (both + Vector128.Shuffle(both.AsUInt64(), Vector128.Create(1ul, 0)).AsUInt16()) >>> 8;
            int through = 255 - colour.GetElement(3);
            if (through > 0)
            {
                // Divided by 255, rounded.
                var under = Wide(*to) * (ushort)through + Vector128.Create((ushort)128);
                colour += (under + (under >>> 8)) >>> 8;
            }
            *to = Vector128.Narrow(colour, colour).AsUInt32().ToScalar();
        }
    }

    static Vector128<ushort> Wide(ulong colours) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(colours).AsByte());

    public void Dispose()
    {
        foreach (var (at, _) in blocks) NativeMemory.Free((void*)at);
        blocks.Clear();
    }
}
