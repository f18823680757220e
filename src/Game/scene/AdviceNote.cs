using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What the porter advises, pinned to the wall for a while.</summary>
sealed class AdviceNote : Part
{
    const float Stays = 10, Slant = -2;

    readonly Label words = new("", Ink.Note) { Wrap = true, Align = Place.Centre };

    public AdviceNote()
    {
        (TakesTouch, Active, Turn) = (false, false, Slant);
        Add(words.Box(16, 30, 208, 178));
    }

    public override string Says => words.Text;
    protected override Vector2 Natural => new(240, 220);
    protected override float Spill => Ink.Reach(4);

    public void Show(string advice)
    {
        words.Text = GameTexts.ToColoredString(advice);
        Active = true;
        Motion.PopIn(this);
        Call(() => Motion.FadeOut(this, 0.4f).Then(() => Active = false), Stays);
    }

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 8, 4);
        Ink.Fill(c, Rect, 8, Pal.Honey.Light);
        Ink.Rim(c, Rect, 8, Pal.Ink);
        Ink.Disc(c, Width / 2, 12, 12, Pal.Ink);
        Ink.Disc(c, Width / 2, 12, 8, Pal.Coral.Base);
    }
}
