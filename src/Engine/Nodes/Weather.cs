using System.Numerics;

namespace Lamplight.Engine;

/// <summary>
/// What falls from the sky, for a window or a whole place of a size in pixels. The emitter stands in the middle of its upper edge:
/// <c>new Particles(Weather.Snow(1080, 800))</c>.
/// </summary>
public static class Weather
{
    public static Spray Rain(float width, float height) => Fall("particles/drop", width, height, 1500) with
    {
        Rate = width * 0.12f,
        Direction = 97,
        Turn = 7,
        Size = (0.6f, 1.1f),
        FadeOut = 0.05f,
    };

    public static Spray Snow(float width, float height) => Fall("particles/flake", width, height, 110) with
    {
        Rate = width * 0.012f,
        Direction = (84, 96),
        Size = (0.3f, 1),
        Sway = 24,
    };

    public static Spray Petals(float width, float height) => Fall("particles/petal", width, height, 150) with
    {
        Rate = width * 0.006f,
        Direction = (90, 115),
        Size = (0.5f, 1),
        Sway = 40,
        Turn = (0, 360),
        Spin = (-120, 120),
    };

    /// <summary>Everything falls at one speed, so that it ends at the lower edge.</summary>
    static Spray Fall(string picture, float width, float height, float speed) =>
        new(picture) { Box = new Vector2(width, 0), Speed = speed, Life = height / speed, Ahead = height / speed };
}
