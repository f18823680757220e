using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// <see cref="Raised"/>: with a lip, as buttons. <see cref="Flat"/>: white, for things in rows. <see cref="Floating"/>: over the house, with a shadow.
/// </summary>
public enum Body { Raised, Flat, Floating }

/// <summary>
/// A card that can be pressed, with anything on it: goods in a shop, a lodger, an offer. What lies on it moves with it.
/// <code>new Plate(OnTap) { new Cell("icons/M1").At(40, 20), new Label("香蕉").At(60, 210) }.Sized(328, 356)</code>
/// </summary>
public class Plate : Control
{
    readonly Element face = new Element().Fill();

    public Plate() => base.Add(face);
    public Plate(Action? tapped) : this() => Tapped = tapped;

    public new void Add(Node part) => face.Add(part);

    public Tone Tone { get; set => Show(ref field, value); } = Pal.Cream;
    public Body Body { get; init; }
    public float Radius { get; init; } = 30;
    /// <summary>The honey ring.</summary>
    public bool Selected { get; set => Show(ref field, value); }

    protected override float Reach => Math.Max(base.Reach, Body == Body.Floating ? Ink.Reach(6) : 9);

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, Radius);
        PaintBody(c, r);
        // Inside, so that the rings of neighbours never touch.
        if (Selected) Ink.Rim(c, r.Grown(-6), Radius - 6, Pal.Honey.Base, 9);
    }

    void PaintBody(SKCanvas c, SKRect r)
    {
        if (!Usable) { Ink.Dead(c, r, Radius); return; }
        if (Body == Body.Raised) { Ink.Plate(c, r, Radius, Tone, Sunk); return; }
        if (Body == Body.Floating && Risen == 0) Ink.Shadow(c, r, Radius, 6);
        Ink.Fill(c, r, Radius, Pal.Mix(Body == Body.Flat ? Tone.Light : Tone.Base, Pal.Sand.Light, Sunk));
        Ink.Rim(c, r, Radius, Pal.Ink);
    }

    protected override void Follow() => face.Position.Y = Body != Body.Raised ? -4 * Risen : Usable ? Shift + 3 : 0;
}

/// <summary>A plate with a picture and a word below it: <c>new Tile("signs/notice", "公告", OnNotice)</c>.</summary>
public sealed class Tile : Plate
{
    readonly Picture picture = new();
    readonly Label label;

    public Tile(string icon, string text, Action? tapped = null) : base(tapped)
    {
        picture.Source = icon;
        Add(picture);
        Add(label = new Label(text, Ink.Body, true) { Align = Place.Centre });
    }

    public string Icon { get => picture.Source; set => picture.Source = value; }
    public string Text { get => label.Text; set => label.Text = value; }

    protected override Vector2 Natural => new(0, 180);

    protected override void Follow()
    {
        base.Follow();
        // Picture and word stand in the middle as one.
        float side = Math.Min(Math.Max(76, Height - 124), Height - 80), top = (Height - side - 54) / 2 - 2;
        picture.Box((Width - side) / 2, top, side, side);
        picture.Grey = !Usable;
        label.Box(0, top + side + 14, Width, 40);
        label.Colour = Usable ? Pal.Ink : Pal.Muted;
    }
}
