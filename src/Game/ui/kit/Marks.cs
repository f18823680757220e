using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A red dot at the corner of a thing; with a text it is a badge: 3, 99+, 新.</summary>
public sealed class Badge : Part
{
    /// <summary>On coral small characters run together.</summary>
    static readonly SKColor deep = SKColor.Parse("BC5338");

    public Badge(string text = "") => Text = text;

    public string Text { get; set => Show(ref field, value); }
    /// <summary>Nothing waits: no badge. Otherwise their number.</summary>
    public int Count { set { Active = value > 0; Text = Numbers.InBadge(value); } }

    protected override Vector2 Natural => Text == "" ? new(28, 28) : new(Math.Max(44, Ink.Width(Text, Ink.Note, true) + 20), 44);

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        Ink.Fill(c, r, r.Height / 2, Pal.Cream.Light);
        r = r.Grown(Text == "" ? -4 : -3);
        Ink.Fill(c, r, r.Height / 2, Text == "" ? Pal.Coral.Dark : deep);
        Ink.Text(c, Text, r.MidX, r.MidY, Ink.Note, Pal.Cream.Light, true, SKTextAlign.Center);
    }
}

/// <summary>A property to read, hence without outline.</summary>
public sealed class Tag(string text, Tone? tone = null) : Part
{
    public string Text { get; set => Show(ref field, value); } = text;
    public Tone Tone { get; set => Show(ref field, value); } = tone ?? Pal.Honey;

    public override string Says => Text;
    protected override Vector2 Natural => new(Ink.Width(Text, Ink.Note, true) + 32, 48);

    protected override void Paint(SKCanvas c)
    {
        Ink.Fill(c, Rect, 14, Tone.Light);
        Ink.Text(c, Text, Width / 2, Height / 2, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
    }
}

/// <summary>A small cloth flag that hangs over the left edge of a thing: 七折, 使用中.</summary>
public sealed class Flag(string text, Tone? tone = null) : Part
{
    public string Text { get; set => Show(ref field, value); } = text;
    public Tone Tone { get; set => Show(ref field, value); } = tone ?? Pal.Leaf;

    public override string Says => Text;
    protected override Vector2 Natural => new(Ink.Width(Text, Ink.Note, true) + 40, 42);
    protected override void Paint(SKCanvas c) => Ink.Flag(c, 0, Height / 2, Text, Tone);
}

/// <summary>A rubber stamp, slightly turned: over for now, nothing to press.</summary>
public sealed class Stamp(string text) : Part
{
    public string Text { get; set => Show(ref field, value); } = text;

    public override string Says => Text;
    protected override Vector2 Natural => new(Ink.Width(Text, Ink.Strong, true) + 36, 62);
    protected override float Spill => 20;

    protected override void Paint(SKCanvas c) => Ink.Stamp(c, Width / 2, Height / 2, Text);
}

/// <summary>Done, or picked from several.</summary>
public sealed class Tick : Part
{
    protected override Vector2 Natural => new(50, 50);
    protected override void Paint(SKCanvas c) => Ink.Tick(c, Width / 2, Height / 2);
}

/// <summary>Stars or hearts: <c>new Rating(3)</c>, <c>new Rating(3.5, sign: "heart")</c>.</summary>
public sealed class Rating : Element
{
    readonly Picture[] signs;
    readonly string sign;

    /// <param name="sign">"star" or "heart".</param>
    public Rating(double value = 0, int all = 5, float size = 36, string sign = "star")
    {
        this.sign = sign;
        signs = [.. Enumerable.Range(0, all).Select(i => new Picture().Box(i * size * 0.94f, 0, size, size))];
        foreach (var one in signs) Add(one);
        SizeDelta = new(size * (0.94f * (all - 1) + 1), size);
        Value = value;
    }

    public double Value
    {
        get;
        set
        {
            field = value;
            for (int i = 0; i < signs.Length; i++) signs[i].Source = $"signs/{sign}-{(value >= i + 1 ? "full" : value >= i + 0.5 ? "half" : "empty")}";
        }
    }

    /// <summary>The next one glimmers: it is within reach.</summary>
    public bool Beckons
    {
        set
        {
            next?.DestroyNow();
            next = null;
            if (!value || Value >= signs.Length) return;
            signs[(int)Value].Add(next = new Picture($"signs/{sign}-full") { Alpha = 0.15f }.Fill());
            if (!Motion.Less) next.FadeTo(0.85f, 0.75f, Ease.InOutCubic).Loop(-1, LoopKind.BackAndForth);
        }
    }
    Picture? next;

    /// <summary>The last one has just been won, and springs into its place.</summary>
    public void Win()
    {
        if (Motion.Less || Value < 1) return;
        var won = signs[(int)Value - 1];
        won.PivotTo(Place.Centre);
        won.Scale = default;
        won.ScaleTo(1, 0.75f, Ease.OutElastic).After(0.25f);
    }
}

/// <summary>How many pages there are, and which one is to be seen.</summary>
public sealed class Dots : Part
{
    const float Wide = 32;

    public int Count { get; set => Show(ref field, value); }
    public int On { get; set => Show(ref field, value); }
    /// <summary>The player wants to see that one.</summary>
    public Action<int>? OnSelect;

    protected override Vector2 Natural => new(Math.Max(1, Count) * Wide, 24);
    protected override float TouchMargin => 20;
    protected override bool Covers(Vector2 point) => OnSelect != null && base.Covers(point);

    protected override void OnTouchClick(Touch touch)
    {
        if (Matrix3x2.Invert(ToScreen, out var back)) OnSelect!(Math.Clamp((int)(Vector2.Transform(touch.Position, back).X / Wide), 0, Count - 1));
    }

    protected override void Paint(SKCanvas c)
    {
        for (int i = 0; i < Count; i++) Ink.Disc(c, (i + 0.5f) * Wide, 12, i == On ? 10 : 7, i == On ? Pal.Honey.Dark : Pal.Sand.Dark);
    }
}
