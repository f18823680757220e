using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What somebody in the scene says. The tip is at the middle of the lower edge, unless the bubble has to stand aside.</summary>
sealed class HeadBubble : Control
{
    const float Widest = 400, Side = 26, Tail = 20, Round = 26, Beyond = 28, Longest = 44;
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
            var room = words.SizeFor(Math.Min(Widest, Ink.Width(words.Text, Ink.Body, true) + 2));
            return new(Math.Max(room.X + 2 + 2 * Side, 2 * Root), Math.Max(72, room.Y + 32) + Tail + Stem);
        }
    }

    protected override float Reach => Beyond + 2;

    protected override void Paint(SKCanvas c)
    {
        float x = Math.Clamp(Width / 2 + Aside + Bend, Root, Width - Root), far = Tail + Stem;
        // Who stands at the edge of the screen is pointed at as well.
        float to = Math.Clamp(Math.Clamp(Width / 2 + Aside, x - far, x + far), -Beyond, Width + Beyond);
        var r = Ink.Box(0, 0, Width, Height - far);
        words.Box(Side, 0, Width - 2 * Side, r.Height);
        // A long one would look like a needle: dots lead on from a short one.
        float part = Math.Min(1, Longest / far);
        var end = On(part);
        string tip = $"M{x - 14} {r.Bottom - 2}L{end.X} {end.Y}L{x + 14} {r.Bottom - 2}Z";
        Ink.Shadow(c, r, Round, 5);
        Ink.Shape(c, tip, Pal.Cream.Light);
        Ink.Stroke(c, tip, Pal.Ink);
        Ink.Fill(c, r, Round, Pal.Cream.Light);
        Ink.Rim(c, r, Round, Pal.Ink);
        Ink.Shape(c, $"M{x - 11} {r.Bottom - 4}V{r.Bottom + 2}H{x + 11}V{r.Bottom - 4}Z", Pal.Cream.Light);
        if (part == 1) return;
        Dot(On(part + (1 - part) * 0.45f), 10);
        Dot(On(part + (1 - part) * 0.9f), 7);

        // Down first and then aside: it may have to pass a face.
        Vector2 On(float t) => new(x + (to - x) * (part == 1 ? t : t * t), r.Bottom + far * t);

        void Dot(Vector2 at, float size)
        {
            Ink.Disc(c, at.X, at.Y, size, Pal.Ink);
            Ink.Disc(c, at.X, at.Y, size - 3, Pal.Cream.Light);
        }
    }
}
