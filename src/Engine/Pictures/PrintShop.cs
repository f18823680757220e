using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The workers that make images.</summary>
sealed class PrintShop : IDisposable
{
    readonly List<Print> waiting = [];
    readonly ConcurrentQueue<Print> done = new();
    readonly List<Thread> workers = [];
    int working;
    bool closed;

    public int Pending { get { lock (waiting) return waiting.Count + working + done.Count; } }

    public void Open()
    {
        for (int i = Math.Clamp(Environment.ProcessorCount - 1, 1, 3); i > 0; i--)
        {
            var worker = new Thread(Work) { IsBackground = true, Name = "pictures", Priority = ThreadPriority.BelowNormal };
            workers.Add(worker);
            worker.Start();
        }
    }

    public void Add(Print print)
    {
        lock (waiting)
        {
            waiting.Add(print);
            Monitor.Pulse(waiting);
        }
    }

    /// <summary>The next finished image.</summary>
    public Print? Take() => done.TryDequeue(out var print) ? print : null;

    void Work()
    {
        while (Next() is { } print)
        {
            Make(print);
            lock (waiting) { working--; done.Enqueue(print); }
        }
    }

    Print? Next()
    {
        lock (waiting)
        {
            while (!closed && waiting.Count == 0) Monitor.Wait(waiting);
            if (closed) return null;
            // What is being looked at goes first, of that what was asked for first.
            int best = 0;
            for (int i = 1; i < waiting.Count; i++)
                if (waiting[i].Seen > waiting[best].Seen + 1) best = i;
            var print = waiting[best];
            waiting.RemoveAt(best);
            working++;
            return print;
        }
    }

    public static void Make(Print print)
    {
        try
        {
            var info = new SKImageInfo(print.Width, print.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
            var data = SKData.Create(info.BytesSize64);
            using (var surface = SKSurface.Create(info, data.Data, info.RowBytes))
            {
                surface.Canvas.Clear();
                print.Of.Draw(surface.Canvas, print.Width, print.Height);
            }
            Finish(print, info, data);
        }
        catch (Exception e) { print.Error = e.Message; }
    }

    static void Finish(Print print, SKImageInfo info, SKData data)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(data.Span);
        // Without alpha a backdrop costs half the time to draw.
        bool opaque = IsOpaque(pixels);
        print.Part = opaque || print.Whole ? info.Rect : Inked(pixels, info.Width, info.Height);
        var part = print.Part;
        if (part.Width * part.Height > info.Width * info.Height * 3L / 4)
        {
            print.Part = info.Rect;
            print.Made = SKImage.FromPixels(info.WithAlphaType(opaque ? SKAlphaType.Opaque : SKAlphaType.Premul), data, info.RowBytes);
            data.Dispose();
            return;
        }
        print.Made = SKImage.FromPixelCopy(info.WithSize(part.Width, part.Height), data.Data + part.Top * info.RowBytes + part.Left * 4, info.RowBytes);
        data.Dispose();
    }

    /// <summary>Shapes that meet between two pixels leave a line through which a little of what lies behind is seen. In a picture without other holes it is closed.</summary>
    static bool IsOpaque(Span<uint> pixels)
    {
        int open = 0;
        foreach (uint pixel in pixels)
            if (pixel < 0xFF000000 && (pixel < 0x80000000 || ++open > pixels.Length / 100)) return false;
        if (open == 0) return true;
        foreach (ref uint pixel in pixels)
            if (pixel < 0xFF000000) pixel = 0xFF000000 | Whole(pixel, 16) | Whole(pixel, 8) | Whole(pixel, 0);
        return true;

        static uint Whole(uint pixel, int at) => Math.Min(255, (pixel >> at & 255) * 255 / (pixel >> 24)) << at;
    }

    /// <summary>The part that is not empty.</summary>
    static SKRectI Inked(ReadOnlySpan<uint> pixels, int width, int height)
    {
        int left = width, top = height, right = 0, bottom = 0;
        for (int y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * width, width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        return right == 0 ? new(0, 0, 1, 1) : new(left, top, right, bottom);
    }

    public void Dispose()
    {
        lock (waiting) { closed = true; waiting.Clear(); Monitor.PulseAll(waiting); }
        foreach (var worker in workers) worker.Join(1000);
        while (done.TryDequeue(out var print)) print.Made?.Dispose();
    }
}
