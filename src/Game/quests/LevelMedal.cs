using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The level of the house on a round of honey.</summary>
public sealed class LevelMedal : Part
{
    public required int Level { get; init; }

    protected override void Paint(SKCanvas c) => Paint(c, Width / 2, Level);

    /// <summary>In the upper left corner.</summary>
    public static void Paint(SKCanvas c, float half, int level)
    {
        Ink.Disc(c, half, half, half, Pal.Ink);
        Ink.Disc(c, half, half, half - 3, Pal.Honey.Base);
        Ink.Disc(c, half, half, half * 0.76f, Pal.Honey.Light);
        Ink.Text(c, $"{level}", half, half, half * Ink.Big / 62, Pal.Ink, true, SKTextAlign.Center);
    }
}
