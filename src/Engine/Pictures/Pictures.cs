using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>The SVG pictures of the game as images of the size in which they are shown.</summary>
#pragma warning disable CS9113
public sealed class Pictures(string folder, bool live) : IDisposable
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.None);

    /// <summary>Pixels of the window for one pixel of a picture.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>Own size of a picture, known at once; empty when there is none of that name.</summary>
    public SKSize SizeOf(string name) => SKSize.Empty;

    /// <summary>The picture ("icons/M1"), or null while it is being made.</summary>
    public SKImage? Get(string name) => null;

    internal void Update() { }
    public void Dispose() { }
}
