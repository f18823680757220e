using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>How much there is, and paler what would come to it.</summary>
sealed class GrowthBar : Part
{
    static readonly Tone pale = new(Pal.Leaf.Base, Pal.Leaf.Light, Pal.Mint.Light);
    (float Now, float Then, Tone Tone) shown;

    public void Set(float now, float then, Tone tone) => Show(ref shown, (now, then, tone));

    protected override void Paint(SKCanvas c)
    {
        var (now, then, tone) = shown;
        Ink.Bar(c, Rect, then, then > now ? pale : tone);
        if (now <= 0 || then <= now) return;
        float wide = Math.Max(Height, Width * Math.Min(1, now));
        Ink.Fill(c, new(0, 0, wide, Height), Height / 2, tone.Dark);
        Ink.Fill(c, new(0, 0, wide, Height - 4), Height / 2, tone.Base);
    }
}
