using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>An offer or event beside the house: sign, name, and the time that is left.</summary>
public sealed class Medal : Control
{
    readonly Picture picture;
    readonly string name;
    DateTime end;
    string time = "";

    public Medal(string icon, string name, Action? tapped = null)
    {
        (this.name, Tapped) = (name, tapped);
        Stage.Add(picture = new Picture(icon));
    }

    public string Icon { get => picture.Source; set => picture.Source = value; }
    /// <summary>Seconds that are left; it counts by itself.</summary>
    public double Left { get => (end - App.Current.Clock.UtcNow).TotalSeconds; set { end = App.Current.Clock.UtcNow.AddSeconds(value); Read(); } }

    public override string Says => name;
    protected override Vector2 Natural => new(100, 104);
    protected override float Reach => 130;

    protected override void Tick() { if (end != default) Read(); }
    void Read() => Show(ref time, Numbers.Left(Left));

    protected override void Paint(SKCanvas c)
    {
        var r = Lift(c, 50);
        if (Risen == 0) Ink.Shadow(c, r, 50, 6);
        Ink.Plate(c, r, 50, Pal.Cream, Sunk);
        Ink.Rimmed(c, name, Width / 2, Height + 22, Ink.Note, Pal.Ink);
        if (time != "") Ink.Rimmed(c, time, Width / 2, Height + 56, Ink.Note, Numbers.IsLast(Left) ? Pal.Brick.Dark : Pal.Muted);
    }

    protected override void Follow() => picture.Box(Width / 2 - 33, Height / 2 - 33 + Shift, 66, 66);
}

/// <summary>A way to a panel: sign and word on a card that others share.</summary>
public sealed class Entry : Control
{
    readonly Picture picture;

    public Entry(string icon, string text, Action? tapped = null) : base(shrinks: true)
    {
        (Text, Tapped) = (text, tapped);
        Stage.Add(picture = new Picture(icon));
    }

    public string Text { get; }
    public string Icon { get => picture.Source; set => picture.Source = value; }

    public override string Says => Text;
    protected override Vector2 Natural => new(112, 112);
    protected override Vector2 BadgeAt => new(-20, 6);

    protected override void Paint(SKCanvas c) => Ink.Fitted(c, Text, Width / 2, Height - 22, Ink.Note, Width, Usable ? Pal.Ink : Pal.Muted, true, SKTextAlign.Center);

    protected override void Follow()
    {
        float side = Height - 44;
        picture.Box((Width - side) / 2, 2, side, side);
        picture.Grey = !Usable;
    }
}

/// <summary>
/// Entries on a paper card, below each other or side by side; the arrow at its foot folds it to the first ones.
/// <code>new Rail(folds: 1) { new Entry("signs/shop", "商城", OnShop), … }</code>
/// </summary>
public sealed class Rail : Element
{
    readonly Round? arrow;
    readonly bool across;
    readonly int folds;
    bool folded;

    /// <param name="folds">So many stay when it is folded; 0 has no arrow.</param>
    public Rail(int folds = 0, bool across = false)
    {
        (this.folds, this.across) = (folds, across);
        base.Add(new Paper().Fill());
        if (folds > 0) base.Add(arrow = new Round(Sign.Up, () => Folded = !Folded) { Bare = true, Name = "fold" }.Sized(48, 48).Pin(Place.Bottom, 0, -4));
    }

    public bool Folded
    {
        get => folded;
        set { folded = value; Arrange(); }
    }

    public new void Add(Node entry)
    {
        base.Add(entry);
        Arrange();
    }

    /// <summary>To be called when an entry was shown or hidden.</summary>
    public void Arrange()
    {
        int seen = 0, number = 0;
        float step = across ? 146 : 112;
        foreach (var child in Children)
        {
            if (child is not Entry entry) continue;
            bool hidden = folded && number++ >= folds;
            entry.Alpha = hidden ? 0 : 1;
            entry.Touchable = !hidden;
            if (hidden || !entry.Active) continue;
            if (across) entry.Box(18 + step * seen, 16, 116, 120);
            else entry.Box(0, 12 + step * seen, 112, 112);
            seen++;
        }
        Size = across ? new(seen * step + 20, 146) : new(112, seen * step + (arrow == null ? 24 : 56));
        arrow?.Sign = folded ? Sign.Down : Sign.Up;
    }

    sealed class Paper : Part
    {
        protected override float Spill => Ink.Reach(6);
        protected override void Paint(SKCanvas c) => Ink.Paper(c, Rect, 30);
    }
}

/// <summary>The clock of the house: one turn is one day, two thirds light and one third dark.</summary>
public sealed class DayDial : Part
{
    /// <summary>How much of the day is over, from 0 at dawn to 1.</summary>
    public float Time { get; set { if (MathF.Abs(value - field) > 0.002f) { field = value; Repaint(); } } }

    protected override Vector2 Natural => new(88);

    protected override void Paint(SKCanvas c)
    {
        float r = Width / 2;
        Ink.Disc(c, r, r, r, Pal.Ink);
        Ink.Disc(c, r, r, r - 3, Pal.Honey.Light);
        using (var night = new SKPaint { Color = Pal.Dusk.Base, IsAntialias = true }) c.DrawArc(Rect.Grown(-3), 30, 120, true, night);
        Ink.Disc(c, r + 7, 2 * r - 18, 8, Pal.Cream.Base);
        Ink.Disc(c, r + 11, 2 * r - 21, 7, Pal.Dusk.Base);
        for (int i = 0; i < 12; i++)
        {
            float a = i * MathF.PI / 6;
            Ink.Disc(c, r + MathF.Sin(a) * (r - 10), r - MathF.Cos(a) * (r - 10), i % 3 == 0 ? 3 : 1.8f, i is >= 4 and <= 8 ? Pal.Dusk.Light : Pal.Honey.Dark);
        }
        // Dawn stands at the right end of the dark third seen clockwise, at eight o'clock.
        c.Save();
        c.RotateDegrees(240 + Time * 360, r, r);
        Ink.Stroke(c, $"M{r} {r + 8}V16", Pal.Ink, 7);
        c.Restore();
        Ink.Disc(c, r, r, 8, Pal.Ink);
        Ink.Disc(c, r, r, 4, Pal.Coral.Base);
    }
}

/// <summary>Digits on small cards, as on a flip calendar.</summary>
public sealed class Flip(int number = 1) : Part
{
    public int Number { get; set => Show(ref field, value); } = number;

    public override string Says => $"{Number}";
    protected override Vector2 Natural => new($"{Number}".Length * 48 - 4, 60);

    protected override void Paint(SKCanvas c)
    {
        var digits = $"{Number}";
        for (int i = 0; i < digits.Length; i++)
        {
            var r = Ink.Box(i * 48, 0, 44, Height);
            Ink.Fill(c, r, 10, Pal.Sand.Base);
            Ink.Fill(c, new(r.Left, r.MidY - 1, r.Right, r.MidY + 1), 0, Pal.Sand.Dark);
            Ink.Text(c, digits[i..(i + 1)], r.MidX, r.MidY, 40, Pal.Ink, true, SKTextAlign.Center);
        }
    }
}
