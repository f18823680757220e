using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>One picture: where it comes from, its own size, and the images that were made of it.</summary>
sealed class Art
{
    public static readonly Art None = new();

    /// <summary>Points of a picture that is no drawing: four bytes each while it is opened, however small the file.</summary>
    const float Most = 1 << 24;

    readonly string? path;
    readonly byte[]? file;
    readonly Dye? dye;

    public string Name { get; } = "";
    public SKSize Size { get; }
    public List<Print> Prints { get; } = [];
    /// <summary>No longer known by its name; images that still arrive are thrown away.</summary>
    public bool Gone;

    Art() { }

    public Art(string name, string path, Dye? dye)
    {
        (Name, this.path, this.dye) = (name, path, dye);
        Size = path.EndsWith(".svg") ? SvgSize(HeadOf(path)) : Bounds(SKBitmap.DecodeBounds(path));
    }

    public Art(string name, byte[] file, Dye? dye)
    {
        (Name, this.file, this.dye) = (name, file, dye);
        Size = IsSvg(file) ? SvgSize(Encoding.UTF8.GetString(file.AsSpan(0, Math.Min(file.Length, 1024)))) : Bounds(SKBitmap.DecodeBounds(file));
    }

    static SKSize Bounds(SKImageInfo info) => new(info.Width, info.Height);
    static bool IsSvg(byte[] file) => file.Length > 4 && file[0] == '<';

    static string HeadOf(string path)
    {
        using var stream = File.OpenRead(path);
        var head = new byte[1024];
        return Encoding.UTF8.GetString(head, 0, stream.ReadAtLeast(head, head.Length, false));
    }

    static SKSize SvgSize(string head)
    {
        int from = head.IndexOf("<svg", StringComparison.Ordinal);
        int to = from < 0 ? -1 : head.IndexOf('>', from);
        if (to < 0) return SKSize.Empty;
        var tag = head.AsSpan(from, to - from);
        return new(Number(tag, " width=\""), Number(tag, " height=\""));
    }

    static float Number(ReadOnlySpan<char> tag, string name)
    {
        int at = tag.IndexOf(name);
        if (at < 0) return 0;
        var value = tag[(at + name.Length)..];
        value = value[..value.IndexOf('"')];
        if (value.EndsWith("px")) value = value[..^2];
        return float.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>The image of a size, made or not.</summary>
    public Print Sized(float width, float height, bool whole)
    {
        // Edges are rounded up: two pictures that touch must not show a gap between them.
        int w = Math.Max(1, (int)MathF.Ceiling(width - 0.02f)), h = Math.Max(1, (int)MathF.Ceiling(height - 0.02f));
        int longest = Math.Max(w, h);
        if (longest > Print.Longest) (w, h) = (Math.Max(1, (int)((long)w * Print.Longest / longest)), Math.Max(1, (int)((long)h * Print.Longest / longest)));
        // Only large pictures are worth trimming.
        whole |= Size.Width * Size.Height < 512 * 512;
        for (int i = Prints.Count - 1; i >= 0; i--)
        {
            var known = Prints[i];
            if (known.Width == w && known.Height == h && (!whole || known.IsFull)) return known;
        }
        // Sizes that an animation only passed through.
        if (Prints.Count > 8) Prints.RemoveAll(static p => p is { Image: null, Ordered: false, Broken: false });
        var print = new Print(this, w, h, whole);
        Prints.Add(print);
        return print;
    }

    /// <summary>The image whose size is nearest to another one, rather too large than too small.</summary>
    public Print? Nearest(Print to)
    {
        Print? best = null;
        float least = float.MaxValue;
        foreach (var print in Prints)
        {
            if (print.Image == null || (to.Whole && !print.IsFull)) continue;
            float ratio = (float)print.Width / to.Width, off = ratio >= 1 ? ratio : 2 / ratio;
            if (off < least) (best, least) = (print, off);
        }
        return best;
    }

    /// <summary>Draws the picture so that it fills width and height. Runs on any thread.</summary>
    public void Draw(SKCanvas canvas, int width, int height)
    {
        var bytes = file ?? File.ReadAllBytes(path!);
        if (IsSvg(bytes))
        {
            var text = Encoding.UTF8.GetString(bytes);
            foreach (var (from, to) in dye?.Colours ?? []) text = text.Replace(from, to, StringComparison.OrdinalIgnoreCase);
            canvas.Scale(width / Size.Width, height / Size.Height);
            canvas.ClipRect(new(0, 0, Size.Width, Size.Height));
            // The picture may show a part of its drawing.
            canvas.Save();
            SvgPainter.Draw(canvas, text);
            canvas.Restore();
            if (dye?.Shade is not { } tones) return;
            using var shade = SKShader.CreateLinearGradient(default, new(0, Size.Height), tones, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shade, BlendMode = SKBlendMode.Modulate };
            canvas.DrawRect(0, 0, Size.Width, Size.Height, paint);
            return;
        }
        if (Size.Width * Size.Height > Most) throw new FormatException($"{Size.Width} x {Size.Height} points are too many");
        using var image = SKImage.FromEncodedData(bytes) ?? throw new FormatException("unknown kind of picture");
        var sampling = width < image.Width ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear) : new SKSamplingOptions(SKCubicResampler.Mitchell);
        canvas.DrawImage(image, new SKRect(0, 0, width, height), sampling);
    }
}

/// <summary>Other colours for a picture, and the light in which it lies.</summary>
sealed record Dye((string From, string To)[] Colours, SKColor[]? Shade);

/// <summary>An image of one size.</summary>
sealed class Print(Art of, int width, int height, bool whole)
{
    /// <summary>Longer edges than this no graphics card is sure to take.</summary>
    public const int Longest = 8192;

    public readonly Art Of = of;
    public readonly int Width = width, Height = height;
    /// <summary>Not trimmed, although there may be nothing but air round it.</summary>
    public readonly bool Whole = whole;

    public SKImage? Image;
    /// <summary>What a worker has made, until the game takes it between two frames.</summary>
    public SKImage? Made;
    /// <summary>Where the image lies in the full size.</summary>
    public SKRectI Part;
    public bool IsFull => Whole || (Image != null && Image.Width == Width && Image.Height == Height);
    public string? Error;

    public bool Ordered;
    public bool Broken => Error != null;
    /// <summary>The last frame that asked for it, and the first of the frames without a break.</summary>
    public volatile int Seen = -1000;
    public int Since = -1000;
    public long Bytes => (long)Part.Width * Part.Height * 4;
}
