using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Colours multiplied into each other, dot by dot: on the processor many times quicker than by way of a canvas.</summary>
public static unsafe class Multiplied
{
    /// <param name="by">Opaque, as is what it is multiplied into.</param>
    public static void Into(SKPixmap pixels, SKImage by, int x, int y)
    {
        using var light = by.PeekPixels();
        int left = Math.Max(0, x), right = Math.Min(pixels.Width, x + light.Width);
        if (left >= right) return;
        bool swapped = pixels.ColorType != light.ColorType;
        for (int row = Math.Max(0, y); row < Math.Min(pixels.Height, y + light.Height); row++)
            Row((byte*)pixels.GetPixels(left, row), (byte*)light.GetPixels(left - x, row - y), (right - left) * 4, swapped);
    }

    static void Row(byte* to, byte* by, int length, bool swapped)
    {
        int i = 0;
        if (!swapped)
            for (; i <= length - Vector256<byte>.Count; i += Vector256<byte>.Count)
            {
                var (a, b) = (Vector256.Load(to + i), Vector256.Load(by + i));
                Vector256.Narrow(Part(Vector256.WidenLower(a), Vector256.WidenLower(b)), Part(Vector256.WidenUpper(a), Vector256.WidenUpper(b))).Store(to + i);
            }
        // The other order of red and blue.
        for (; i < length; i++) to[i] = (byte)((to[i] * by[swapped && i % 2 == 0 ? i ^ 2 : i] + 127) / 255);
    }

    /// <summary>The product divided by 255, rounded.</summary>
    static Vector256<ushort> Part(Vector256<ushort> a, Vector256<ushort> b)
    {
        var product = a * b + Vector256.Create((ushort)128);
        return (product + (product >>> 8)) >>> 8;
    }
}
