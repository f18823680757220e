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
    /// <summary>Only so many characters are said yet.</summary>
    public int Characters { set => words.Characters = value; }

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
        Ink.Text(c, name, 28, 38, Ink.Note, Pal.Muted, true);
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

    protected override Vector2 Natural => new(76, 86);

    protected override void Paint(SKCanvas c)
    {
        float x = Width / 2, y = Height;
        Ink.Shape(c, $"M{x - 14} {y - 18}L{x} {y}L{x + 14} {y - 18}Z", Pal.Ink);
        Ink.Disc(c, x, y - 48, 38, Pal.Ink);
        Ink.Disc(c, x, y - 48, 35, Pal.Cream.Base);
        Ink.Shape(c, $"M{x - 10} {y - 18}L{x} {y - 5}L{x + 10} {y - 18}Z", Pal.Cream.Base);
    }
}

/// <summary>
/// Says more about a thing, over or under it. Controls show the one of their <see cref="Control.Tip"/> when the mouse rests on them;
/// others call <see cref="Show"/>. There is one at a time, and a touch anywhere takes it away.
/// </summary>
public sealed class Tooltip : Part
{
    const float Widest = 560;

    sealed class Shown { public Tooltip? Now; }

    readonly string title;
    readonly Label words;
    Element? of;

    public Tooltip(string title, string text = "")
    {
        this.title = title;
        TakesTouch = false;
        Add(words = new(text, Ink.Note) { Colour = Pal.Cream.Base, Wrap = true, Align = Place.TopLeft });
    }

    /// <summary>Where its tip is, from the left edge.</summary>
    public float Tip { get; set => Show(ref field, value); } = 80;
    /// <summary>The tip points down to what lies below.</summary>
    public bool IsAbove { get; set => Show(ref field, value); } = true;

    public static void Show(Element of, string title, string text = "")
    {
        Hide();
        var tip = new Tooltip(title, text) { of = of };
        var at = of.ScreenRect;
        tip.IsAbove = at.Top > tip.Height + 150;
        tip.Position = new(Math.Clamp(at.MidX - tip.Width / 2, 24, View.Width - 24 - tip.Width), tip.IsAbove ? at.Top - tip.Height - 26 : at.Bottom + 26);
        tip.Tip = Math.Clamp(at.MidX - tip.Position.X, 40, tip.Width - 40);
        App.Current.Single<Shown>().Now = tip;
        App.Current.Canvas(CanvasLayer.Message).Add(tip);
        Motion.FadeIn(tip, 0.12f);
    }

    public static void Hide()
    {
        var shown = App.Current.Single<Shown>();
        if (shown.Now is { Exists: true } tip) tip.Destroy();
        shown.Now = null;
    }

    public override string Says => title;

    float Head => title == "" ? 20 : 64;

    protected override Vector2 Natural
    {
        get
        {
            float wide = Given.X > 0 ? Given.X : MathF.Ceiling(Math.Min(Widest, Math.Max(Ink.Width(words.Text, Ink.Note) + 1, Ink.Width(title, Ink.Body, true)) + 52));
            return new(wide, Head + (words.Text == "" ? 0 : words.HeightFor(wide - 52)) + 20);
        }
    }

    protected override float Spill => Ink.Reach(8);

    protected override void Paint(SKCanvas c)
    {
        words.Box(26, Head, Width - 52, Height - Head);
        Ink.Shadow(c, Rect, 22, 8);
        Ink.Fill(c, Rect, 22, Pal.Ink);
        float edge = IsAbove ? Height - 2 : 2, end = IsAbove ? Height + 20 : -20;
        Ink.Shape(c, $"M{Tip - 18} {edge}H{Tip + 18}L{Tip} {end}Z", Pal.Ink);
        Ink.Text(c, title, 26, 40, Ink.Body, Pal.Honey.Base, true);
    }

    protected override void Tick() { if (of != null && (App.Current.Input.WentDown || !of.IsActive)) Hide(); }
}
