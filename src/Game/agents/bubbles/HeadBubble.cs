using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What somebody in the scene says. The tip is at the middle of the lower edge, unless the bubble has to stand aside.</summary>
sealed class HeadBubble : Control
{
    const float Widest = 400, Side = 26, Tail = 20, Round = 26, Beyond = 28;
    /// <summary>From the edge of the paper to the middle of its stem.</summary>
    internal const float Root = 44;

    readonly Label words = new("", Ink.Body, bold: true) { Wrap = true };

    public HeadBubble(string text, Action? tapped) : base(shrinks: true)
    {
        (words.Text, Tapped) = (text, tapped);
        Stage.Add(words);
    }

    /// <summary>How far the tip lies beside the middle, and how much longer it is than usual.</summary>
    public float Aside { get; set => Show(ref field, MathF.Round(value)); }
    public float Stem { get; set => Show(ref field, MathF.Round(value)); }
    /// <summary>So far beside the tip the stem begins, to go round a face.</summary>
    public float Bend { get; set => Show(ref field, MathF.Round(value)); }
    /// <summary>The paper without its tip.</summary>
    public Vector2 Paper => new(Width, Height - Tail - Stem);

    protected override Vector2 Natural
    {
        get
        {
            float wide = Math.Min(Widest, Ink.Width(words.Text, Ink.Body, true) + 2);
            return new(Math.Max(wide + 2 * Side, 2 * Root), Math.Max(72, words.HeightFor(wide) + 32) + Tail + Stem);
        }
    }

    protected override float Reach => Beyond + 2;

    protected override void Paint(SKCanvas c)
    {
        float x = Math.Clamp(Width / 2 + Aside + Bend, Root, Width - Root), y = Height, aslant = Tail + Stem;
        // Who stands at the edge of the screen is pointed at as well.
        float to = Math.Clamp(Math.Clamp(Width / 2 + Aside, x - aslant, x + aslant), -Beyond, Width + Beyond);
        var r = Ink.Box(0, 0, Width, Height - Tail - Stem);
        words.Box(Side, 0, Width - 2 * Side, r.Height);
        // A long one would look like a needle.
        float half = Bend == 0 ? 14 + Math.Min(14, Stem / 12) : 14;
        string tip = Bend == 0 ? $"M{x - half} {r.Bottom - 2}L{to - 2} {y}L{x + half} {r.Bottom - 2}Z"
            : $"M{x - 14} {r.Bottom - 2}C{x - 10} {y - 30} {x - 6} {y - 6} {to - 2} {y}C{x + 8} {y - 20} {x + 10} {y - 40} {x + 14} {r.Bottom - 2}Z";
        Ink.Shadow(c, r, Round, 5);
        Ink.Shape(c, tip, Pal.Cream.Light);
        Ink.Stroke(c, tip, Pal.Ink);
        Ink.Fill(c, r, Round, Pal.Cream.Light);
        Ink.Rim(c, r, Round, Pal.Ink);
        Ink.Shape(c, $"M{x - half + 3} {r.Bottom - 4}V{r.Bottom + 2}H{x + half - 3}V{r.Bottom - 4}Z", Pal.Cream.Light);
    }
}
