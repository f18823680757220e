using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>What somebody says in a panel. The tail points to the speaker, who stands on the left or right.</summary>
public sealed class Speech : Part
{
    readonly string name;
    readonly bool left;
    readonly Label words = new("", Ink.Body) { Wrap = true, Align = Place.TopLeft };

    public Speech(string text, string name = "", bool left = true)
    {
        (this.name, this.left) = (name, left);
        Add(words);
        Text = text;
    }

    public string Text { get => words.Text; set { words.Text = value; Changed(); } }
    public float FontSize { set { words.FontSize = value; Changed(); } }
    /// <summary>Only so many characters are said yet.</summary>
    public int Characters { set => words.Characters = value; }
    /// <summary>Colours of the name and of what it stands on, as the tables have them: red, green, blue, alpha. Nothing for 0.</summary>
    public uint Plate, NameColour;

    float Head => name == "" ? 24 : 60;

    protected override Vector2 Natural
    {
        get
        {
            float wide = Given.X > 0 ? Given.X : Math.Min(620, Math.Max(words.Preferred.X, Ink.Width(name, Ink.Note, true)) + 57);
            return new(wide, Math.Max(100, Head + words.HeightFor(wide - 56) + 24));
        }
    }

    protected override float Spill => 38;

    protected override void Paint(SKCanvas c)
    {
        const float k = 32;
        float w = Width, h = Height, y = h - Math.Min(62, h / 2);
        words.Box(28, Head, w - 56, h - Head - 16);
        string shape = $"M{k} 0H{w - k}A{k} {k} 0 0 1 {w} {k}V{h - k}A{k} {k} 0 0 1 {w - k} {h}H{k}A{k} {k} 0 0 1 0 {h - k}" +
                       $"V{Math.Min(y + 20, h - k)}Q-14 {y + 20} -34 {y + 8}Q-14 {y + 2} 0 {Math.Max(y - 18, k)}V{k}A{k} {k} 0 0 1 {k} 0Z";
        Ink.Shadow(c, Rect, k, 8);
        c.Save();
        if (!left) c.Scale(-1, 1, w / 2, 0);
        Ink.Shape(c, shape, Pal.Cream.Light);
        Ink.Stroke(c, shape, Pal.Ink);
        c.Restore();
        if (Plate != 0) Ink.Fill(c, new(18, 9, 38 + Ink.Width(name, Ink.Note, true), 51), 21, Pal.Of(Plate));
        Ink.Text(c, name, 28, Plate != 0 ? 30 : 38, Ink.Note, NameColour != 0 ? Pal.Of(NameColour) : Pal.Muted, true);
    }
}

/// <summary>What somebody or something in the house wants, over his head; the tip is at the middle of the lower edge.</summary>
public sealed class Wish : Control
{
    readonly Picture picture = new Picture().Pin(Place.Top, 0, 15).Sized(46, 46);

    public Wish(string picture, Action? tapped = null) : base(shrinks: true)
    {
        (this.picture.Source, Tapped) = (picture, tapped);
        Stage.Add(this.picture);
    }

    public string Icon { get => picture.Source; set => picture.Source = value; }

    /// <summary>A picture of the bubble itself, in place of the round one.</summary>
    public string Ground
    {
        get;
        init
        {
            field = value;
            if (value == "") return;
            var cloud = new Picture(value).Pin(Place.Top, 0, -6).Sized(96, 96);
            Stage.Add(cloud);
            cloud.ToBack();
        }
    } = "";

    /// <summary>Somebody's portrait, in place of the picture.</summary>
    public Avatar? Portrait
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            if (value != null) Stage.Add(value.Box(0, 0, 76, 76));
        }
    }

    /// <summary>Something that moves, in place of the picture.</summary>
    public FigureView? Figure { get; init { field = value; if (value != null) Stage.Add(value.Pin(Place.Top, 0, 9).Sized(58, 58)); } }

    /// <summary>What it belongs to stands to the right of it, not below.</summary>
    public bool Sideways { get; init { field = value; if (value) picture.Pin(Place.Left, 15); } }

    protected override Vector2 Natural => Sideways ? new(86, 76) : new(76, 86);

    protected override void Paint(SKCanvas c)
    {
        if (Ground != "") return;
        float x = 38, y = 86;
        if (Sideways) c.RotateDegrees(-90, 38, 38);
        Ink.Shape(c, $"M{x - 14} {y - 18}L{x} {y}L{x + 14} {y - 18}Z", Pal.Ink);
        Ink.Disc(c, x, y - 48, 38, Pal.Ink);
        Ink.Disc(c, x, y - 48, 35, Pal.Cream.Base);
        Ink.Shape(c, $"M{x - 10} {y - 18}L{x} {y - 5}L{x + 10} {y - 18}Z", Pal.Cream.Base);
    }
}
