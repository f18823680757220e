using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// A round button with a picture, or with a sign of lines: <c>new Round("signs/map", OnMap) { Word = "地图" }</c>,
/// <c>new Round(Sign.Next, OnNext)</c>. Its word stands below it.
/// </summary>
public sealed class Round : Control
{
    readonly Picture? picture;

    public Round(string icon, Action? tapped = null, Tone? tone = null)
    {
        (Tapped, Tone) = (tapped, tone ?? Pal.Cream);
        Add(picture = new Picture(icon));
    }

    public Round(Sign sign, Action? tapped = null, Tone? tone = null) => (Sign, Tapped, Tone, Hasty) = (sign, tapped, tone ?? Pal.Cream, sign == Sign.Back || sign == Sign.Next);

    /// <summary>The way back, in the upper left of a page. Where the house is seen beside, put it into a <see cref="FullWindow"/>: it hangs in the corner of the window then.</summary>
    public static Round ToLeave(Action left, bool floats = false) => new Round(Sign.Back, left) { Name = "back", Sound = "back", Floats = floats, Hasty = false }.At(28, 34);

    /// <summary>For whoever does not want to see a story to its end.</summary>
    public static Round ToSkip(Action? tapped) => new Round("signs/skip", tapped) { Word = "跳过", Floats = true }.Pin(Place.TopRight, -34, 34);

    public Tone Tone { get; set => Show(ref field, value); }
    public Sign? Sign { get; set => Show(ref field, value); }
    /// <summary>Hangs over the house with a shadow.</summary>
    public bool Floats { get; init; }
    /// <summary>It leafs round and round through so many. Of two the second of two quick touches would bring back the first.</summary>
    public int Circle { set => (Active, Hasty) = (value > 1, value > 2); }
    /// <summary>Only the sign, without a body.</summary>
    public bool Bare { get; init; }
    /// <summary>What the player most likely wants: Enter presses it.</summary>
    public bool IsMain { get; init; }
    public string Word { get; set => Show(ref field, value); } = "";
    public string Icon { get => picture?.Source ?? ""; set => picture?.Source = value; }

    public override string Says => Word;
    protected override Vector2 Natural => new(84, 84);
    protected override float Corner => Height / 2;
    protected override bool Leads => IsMain;
    protected override float Reach => Math.Max(Floats ? Ink.Reach(8) : base.Reach, Word == "" ? 0 : Math.Max(48, (Ink.Width(Word, Ink.Note, true) - Width) / 2 + 8));

    protected override bool Covers(Vector2 point)
    {
        // Small ones are easier to hit than they look.
        float reach = Math.Max(Width / 2, 42);
        return Reacts && (Vector2.DistanceSquared(point, Size / 2) <= reach * reach || Word != "" && point.X >= 0 && point.X < Width && point.Y >= Height / 2 && point.Y < Height + 40);
    }

    protected override void Paint(SKCanvas c)
    {
        float radius = Corner;
        var r = Lift(c, radius);
        if (Floats && Risen == 0) Ink.Shadow(c, r, radius, 8);
        if (Bare) { }
        else if (Usable) Ink.Plate(c, r, radius, Tone, Sunk);
        else Ink.Fill(c, r, radius, Pal.Sand.Base);
        if (Sign != null) Ink.Sign(c, Sign.Path, Face(Bare ? 0.02f : 0.24f), Usable ? Pal.Ink : Pal.Sand.Dark);
        if (Word != "") Ink.Rimmed(c, Word, Width / 2, Height + 22, Ink.Note, Usable ? Pal.Ink : Pal.Muted);
    }

    SKRect Face(float inset)
    {
        var box = Rect.Grown(-Width * inset);
        box.Offset(0, Shift);
        return box;
    }

    protected override void Follow()
    {
        if (picture == null) return;
        var box = Face(0.16f);
        picture.Box(box.Left, box.Top, box.Width, box.Height);
        picture.Grey = !Usable;
    }
}

/// <summary>Signs of thick round lines in a box of 100 x 100.</summary>
public sealed record Sign(string Path)
{
    public static readonly Sign
        Close = new("M28 28L72 72M72 28L28 72"), Back = new("M60 20L30 50L60 80"), Next = new("M40 20L70 50L40 80"),
        Up = new("M20 62L50 32L80 62"), Down = new("M20 38L50 68L80 38"), Plus = new("M20 50H80M50 20V80"), Minus = new("M20 50H80");
}
