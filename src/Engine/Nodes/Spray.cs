using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A range from which every particle takes its own value.</summary>
public readonly record struct Between(float Low, float High)
{
    public static implicit operator Between(float always) => new(always, always);
    public static implicit operator Between((float Low, float High) range) => new(range.Low, range.High);
    internal float Pick(Random random) => Low + (High - Low) * random.NextSingle();
}

/// <summary>
/// What an emitter throws out: <c>new Spray("icons/M1") { Rate = 20, Life = (1, 2) }</c>.
/// Lengths are pixels with y down, angles degrees: 0 flies right, 90 down.
/// </summary>
public sealed record Spray(string Picture)
{
    /// <summary>Particles a second.</summary>
    public float Rate = 10;
    /// <summary>No more than this many at a time.</summary>
    public int Most = 500;
    /// <summary>Seconds.</summary>
    public Between Life = 1;
    /// <summary>Stops by itself after so many seconds; 0 goes on.</summary>
    public float Duration;
    /// <summary>So many seconds have passed already when it is shown: rain fills the sky at once.</summary>
    public float Ahead;

    /// <summary>They start anywhere in a box of this size around the emitter.</summary>
    public Vector2 Box;

    public Between Speed = 100;
    public Between Direction = (0, 360);
    /// <summary>Pixels to both sides, like a falling leaf.</summary>
    public float Sway;

    /// <summary>1 is the picture's own size.</summary>
    public Between Size = 1;
    public Between Turn;
    public Between Spin;
    /// <summary>Each particle takes one.</summary>
    public SKColor[] Colours = [SKColors.White];
    /// <summary>Parts of the life in which it appears and vanishes.</summary>
    public float FadeIn = 0.1f, FadeOut = 0.3f;
}
