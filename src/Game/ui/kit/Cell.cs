using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Grade of a thing, written on its cell and seen by the colour of its frame.</summary>
public enum Quality { N, R, SR, SSR, UR }

/// <summary>
/// A place for a thing: picture, grade, how many. Without a picture it is empty.
/// <code>Cell.Of("M1", 24); new Cell("signs/key", Quality.SSR) { Tapped = OnTap, Selected = true }</code>
/// </summary>
public partial class Cell : Control
{
    readonly Picture picture = new();
    readonly Marks marks;
    Picture? mark;
    string amount = "";
    const float Small = 150;

    public Cell() : base(shrinks: true)
    {
        Stage.Add(picture);
        Stage.Add(marks = new Marks(this).Fill());
    }

    public Cell(string picture, Quality quality = Quality.N, long count = 0) : this() => (Picture, Quality, Count) = (picture, quality, count);

    public static Tone ToneOf(Quality quality) => quality switch
    {
        Quality.N => Pal.Sand,
        Quality.R => Pal.Sky,
        Quality.SR => Pal.Plum,
        Quality.SSR => Pal.Honey,
        _ => Pal.Coral,
    };

    public string Picture { get => picture.Source; set { if (picture.Source != value) { picture.Source = value; Changed(); } } }
    public Quality Quality { get; set => Show(ref field, value); }
    /// <summary>0 writes nothing.</summary>
    public long Count { set => Amount = value == 0 ? "" : Numbers.InCell(value); }
    /// <summary>What stands in the corner where it is more than a number: "2/8".</summary>
    public string Amount { get => amount; set => Show(ref amount, value); }

    /// <summary>The honey ring.</summary>
    public bool Selected { get; set => Show(ref field, value); }
    /// <summary>One of several that are picked.</summary>
    public bool Picked { get; set => Show(ref field, value); }
    public bool Locked { get; set => Show(ref field, value); }
    /// <summary>It is only offered: the player does not have it yet.</summary>
    public bool Pale { set => picture.Alpha = value ? 0.5f : 1; }
    public bool New { set => Badge = value ? "新" : null; }
    /// <summary>A word on a flag at the lower left: 使用中, 七折.</summary>
    public string Flag { get; set => Show(ref field, value); } = "";
    public Tone FlagTone { get; set => Show(ref field, value); } = Pal.Leaf;
    /// <summary>A word on a stamp over the pale picture: 售罄.</summary>
    public string Stamp { get; set => Show(ref field, value); } = "";

    /// <summary>A small sign at the lower left, for what it is used.</summary>
    public string Mark
    {
        get => mark?.Source ?? "";
        set
        {
            if (Mark == value) return;
            if (mark == null) Stage.Add(mark = new Picture());
            mark.Source = value;
            Changed();
        }
    }

    public override string Says => Tip?.Title ?? amount;

    protected override float Corner => Width * 0.16f;

    protected override Vector2 Natural => Given == default ? new(172) : new(Math.Max(Given.X, Given.Y));
    protected override float Reach => Selected ? 9 : 2;

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        float k = Corner;
        if (Selected) Ink.Ring(c, r, k);
        if (Picture == "")
        {
            Ink.Fill(c, r, k, Pal.Sand.Light);
            Ink.Rim(c, r, k, Pal.Sand.Dark);
            return;
        }
        // The sweets of the winter festival lie on a night of their own.
        var tone = Id == UIChristmas.Currency ? Pal.Dusk : ToneOf(Quality);
        // Only the two highest grades wear their full colour, so that they lead.
        Ink.Fill(c, r, k, Quality is >= Quality.SSR or Quality.N ? tone.Base : Pal.Mix(tone.Base, tone.Light, 0.5f));
        r = r.Grown(-9);
        Ink.Fill(c, r, k - 7, Quality == Quality.N ? Pal.Cream.Light : Pal.Mix(tone.Light, Pal.Cream.Light, 0.5f));
        if (Quality == Quality.UR) Ink.Rim(c, r, k - 7, Pal.Honey.Base, 5);
    }

    protected override void Follow()
    {
        float pad = Width * 0.12f;
        picture.Box(pad, pad, Width - 2 * pad, Height - 2 * pad);
        float side = Width * 0.23f;
        mark?.Box(Width * 0.17f - side / 2, Height - Width * 0.17f - side / 2, side, side);
        marks?.Repaint();
    }

    /// <summary>What lies over the picture.</summary>
    sealed class Marks(Cell of) : Painted
    {
        protected override float Spill => 18;

        protected override void Paint(SKCanvas c)
        {
            var r = Rect;
            if (of.Picture == "")
            {
                if (of.Locked) Ink.Padlock(c, r.MidX, r.MidY, Pal.Sand.Dark);
                return;
            }
            if (of.Stamp != "") Ink.Fill(c, r.Grown(-9), of.Corner - 7, Pal.Cream.Base.WithAlpha(180));
            Ink.Rim(c, r, of.Corner, Pal.Ink);
            if (of.Quality != Quality.N) Grade(c, of.Quality);
            if (of.Stamp != "") Ink.Stamp(c, r.MidX, r.MidY, of.Stamp);
            else if (of.Flag != "")
            {
                Ink.Flag(c, r.Left - 6, r.Bottom - 32, of.Flag, of.FlagTone);
                // A short number has room beside it.
                if (of.amount != "" && !of.amount.Contains('/') && Ink.Width(of.amount, Ink.Body, true) < r.Width - Ink.Width(of.Flag, Ink.Note, true) - 54)
                    Ink.Rimmed(c, of.amount, r.Right - 16, r.Bottom - 27, Ink.Body, Pal.Ink, SKTextAlign.Right);
            }
            else if (of.amount.Contains('/'))
            {
                // Longer than a number it needs a ground of its own.
                var pill = Ink.Around(r.MidX, r.Bottom - 26, Math.Min(r.Width - 18, Ink.Width(of.amount, Ink.Note, true) + 20), 36);
                Ink.Fill(c, pill, 14, Pal.Cream.Light);
                Ink.Text(c, of.amount, pill.MidX, pill.MidY, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
            }
            else if (of.amount != "" && r.Width < Small)
            {
                // There it would lie on the picture itself.
                float size = Ink.Fit(of.amount, Ink.Body, r.Width - 28, true).Size, wide = Ink.Width(of.amount, size, true) + 16;
                Ink.Fill(c, new(Math.Max(r.Left + 10, r.Right - 10 - wide), r.Bottom - 44, r.Right - 10, r.Bottom - 10), 12, Pal.Cream.Light.WithAlpha(225));
                Ink.Text(c, of.amount, r.Right - 18, r.Bottom - 27, size, Pal.Ink, true, SKTextAlign.Right);
            }
            else if (of.amount != "") Ink.Rimmed(c, of.amount, r.Right - 16, r.Bottom - 27, Ink.Fit(of.amount, Ink.Body, r.Width - 28, true).Size, Pal.Ink, SKTextAlign.Right);
            if (of.Mark != "")
            {
                var ground = Ink.Around(r.Left + r.Width * 0.17f, r.Bottom - r.Width * 0.17f, r.Width * 0.32f, r.Width * 0.32f);
                Ink.Fill(c, ground, ground.Width / 2, Pal.Cream.Light);
                Ink.Rim(c, ground, ground.Width / 2, Pal.Ink, 3);
            }
            if (of.Locked) Ink.Padlock(c, r.Left + 32, r.Bottom - 34, Pal.Ink);
            if (of.Picked) Ink.Tick(c, r.Right - 10, r.Top + 10);
        }
    }

    /// <summary>The letters of the grade on a small tab in the upper left corner.</summary>
    internal static void Grade(SKCanvas c, Quality quality)
    {
        var r = Ink.Box(0, 0, Ink.Width($"{quality}", Ink.Note, true) + 24, 38);
        Ink.Fill(c, r, 14, ToneOf(quality).Base);
        Ink.Rim(c, r, 14, Pal.Ink);
        Ink.Text(c, $"{quality}", r.MidX, r.MidY, Ink.Note, quality == Quality.SR ? Pal.Cream.Light : Pal.Ink, true, SKTextAlign.Center);
    }
}
