using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>On or off: <c>new Toggle(Music.On) { OnChange = OnMusic }</c>.</summary>
public sealed class Toggle : Control
{
    readonly Running place;

    public Toggle(bool on = false)
    {
        place = new(this, Changed, 0.12f);
        On = on;
        Tapped = Switch;
    }

    /// <summary>Setting it calls nobody.</summary>
    public bool On { get; set { field = value; place.Goal = value ? 1 : 0; } }
    public Action<bool>? OnChange;

    void Switch()
    {
        On = !On;
        OnChange?.Invoke(On);
    }

    protected override Vector2 Natural => new(116, 60);
    protected override float TouchMargin => 12;
    protected override void Draw(SKCanvas canvas, float alpha) => place.Seen();

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        float part = (float)place.Now, cy = r.MidY;
        if (!Usable) { Ink.Fill(c, r, 30, Pal.Sand.Base); Ink.Disc(c, On ? r.Right - 30 : 30, cy, 25, Pal.Sand.Dark); return; }
        Ink.Fill(c, r, 30, Pal.Mix(Pal.Sand.Dark, Pal.Leaf.Base, part));
        Ink.Rim(c, r, 30, Pal.Ink);
        float x = 30 + (r.Width - 60) * part, wide = 6 * Sunk;
        var knob = new SKRect(x - 28 - wide * part, cy - 28, x + 28 + wide * (1 - part), cy + 28);
        Ink.Fill(c, knob, 28, Pal.Ink);
        Ink.Fill(c, knob.Grown(-3), 25, Pal.Cream.Light);
        if (part > 0.5f) Ink.Stroke(c, $"M{x - 9} {cy}L{x - 2} {cy + 8}L{x + 10} {cy - 8}", Pal.Leaf.Dark.WithAlpha((byte)(255 * (part * 2 - 1))), 5);
    }
}

/// <summary>A value from 0 to 1, or whole <see cref="Steps"/>.</summary>
public sealed class Slider : Control
{
    public Slider(double value = 0) => (Value, Tapped) = (value, static () => { });

    /// <summary>Setting it calls nobody.</summary>
    public double Value { get; set => Show(ref field, Math.Clamp(Steps > 0 ? Math.Round(value * Steps) / Steps : value, 0, 1)); }
    /// <summary>0 has no steps.</summary>
    public int Steps;
    public Action<double>? OnChange;

    protected override Vector2 Natural => new(0, 64);
    protected override float TouchMargin => 10;

    void Pull(Touch touch)
    {
        if (Matrix3x2.Invert(ToScreen, out var back)) Choose((Vector2.Transform(touch.Position, back).X - 28) / (Width - 56));
    }

    void Choose(double value)
    {
        if (!Usable) return;
        double before = Value;
        Value = value;
        if (Value != before) OnChange?.Invoke(Value);
    }

    protected override bool OnKey(Key key, KeyMods mods)
    {
        if (!HasKeys || key is not (Key.Left or Key.Right)) return base.OnKey(key, mods);
        Choose(Value + (key == Key.Left ? -1 : 1) * (Steps > 0 ? 1.0 / Steps : 0.05));
        return true;
    }

    protected override void OnTouchDown(Touch touch) { base.OnTouchDown(touch); Pull(touch); }
    protected override void OnTouchDragBegin(Touch touch) => Pull(touch);
    protected override void OnTouchDragMove(Touch touch) => Pull(touch);

    protected override void Paint(SKCanvas c)
    {
        float x = 28 + (Width - 56) * (float)Value, cy = Height / 2;
        Ink.Bar(c, new(0, cy - 10, Width, cy + 10), x / Width, Usable ? Pal.Honey : Pal.Sand);
        Ink.Plate(c, Ink.Around(x, cy + 2, 56, 60), 26, Usable ? Pal.Cream : Pal.Sand, Sunk);
    }
}

/// <summary>How many: minus, number, plus. Held down it goes on by itself. <c>new Stepper(1, 99) { OnChange = OnAmount }</c></summary>
public sealed class Stepper : Part
{
    readonly Round minus, plus;

    public Stepper(int least = 1, int most = 99, Tone? tone = null)
    {
        (Least, Most, Value) = (least, most, least);
        Add(minus = new Round(Sign.Minus, () => Step(-1), tone ?? Pal.Honey) { Name = "less", Repeats = true }.Pin(Place.Left));
        Add(plus = new Round(Sign.Plus, () => Step(1), tone ?? Pal.Honey) { Name = "more", Repeats = true }.Pin(Place.Right));
        Ends();
    }

    public int Least { get; set { field = value; Value = Value; } }
    public int Most { get; set { field = value; Value = Value; } }

    /// <summary>Setting it calls nobody.</summary>
    public int Value { get; set { Show(ref field, Math.Clamp(value, Least, Math.Max(Least, Most))); Ends(); } }
    public Action<int>? OnChange;

    void Step(int by)
    {
        int before = Value;
        Value += by;
        if (Value != before) OnChange?.Invoke(Value);
    }

    void Ends()
    {
        minus?.Enabled = Value > Least;
        plus?.Enabled = Value < Most;
    }

    public override string Says => $"{Value}";
    protected override Vector2 Natural => new(320, 88);

    protected override void Paint(SKCanvas c)
    {
        float side = Height;
        minus.Sized(side, side);
        plus.Sized(side, side);
        Ink.Fill(c, new(side / 2, 6, Width - side / 2, side - 6), 12, Pal.Sand.Light);
        Ink.Text(c, Numbers.Of(Value), Width / 2, side / 2, 40, Pal.Ink, true, SKTextAlign.Center);
    }
}
