using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>How much of something there is, from 0 to 1. It runs to a new value.</summary>
public class Bar : Part
{
    const float LossStays = 0.5f;

    readonly Running value;
    float lost;
    Tween? losing;
    int upper;

    public Bar(double value = 0, Tone? tone = null)
    {
        this.value = new(this, Run);
        (Value, Tone) = (value, tone ?? Pal.Leaf);
    }

    public double Value
    {
        get => value.Goal;
        set
        {
            float before = (float)this.value.Now;
            this.value.Goal = double.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0;
            if (Lags) Lose(before);
        }
    }

    /// <summary>What has just been lost stays in sight for a moment.</summary>
    public bool Lags { get; init; }
    /// <summary>What is reached of what is needed.</summary>
    public void Set(double have, double need) => Value = need > 0 ? have / need : 1;
    public Tone Tone { get; set => Show(ref field, value); }

    /// <summary>For much life: colours of bars that lie over each other and empty one by one, the uppermost first.</summary>
    public IReadOnlyList<Tone> Layers { get; init { field = value; upper = Upper; } } = [];
    /// <summary>One of them has been used up.</summary>
    public Action? OnLayer;

    protected override Vector2 Natural => new(0, 24);

    /// <summary>The one that is emptying now. Nothing is left when the lowest has been used up.</summary>
    int Upper => Math.Clamp((int)((1 - value.Now) * Layers.Count + 1e-6), 0, Math.Max(0, Layers.Count - 1));

    void Run()
    {
        Repaint();
        for (; upper < Upper; upper++) OnLayer?.Invoke();
        upper = Upper;
    }

    void Lose(float before)
    {
        losing?.Kill();
        lost = Math.Max(lost, before);
        losing = Tween.Number(this, lost, (float)Value, 0.4f, v => { lost = v; Repaint(); }).After(LossStays);
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        value.Seen();
        base.Draw(canvas, alpha);
    }

    protected virtual SKRect Track => Rect;

    protected override void Paint(SKCanvas c)
    {
        float now = (float)value.Now;
        if (Layers.Count > 0)
        {
            int below = Layers.Count - 1 - Upper;
            Ink.Bar(c, Track, Math.Min(1, below), Layers[^Math.Max(1, below)]);
            PaintFull(c, now * Layers.Count - below, Layers[Upper]);
            return;
        }
        if (lost <= now) { Ink.Bar(c, Track, now, Tone); return; }
        Ink.Bar(c, Track, lost, new(Tone.Light, Tone.Light, Pal.Cream.Light));
        PaintFull(c, now, Tone);
    }

    void PaintFull(SKCanvas c, float part, Tone tone)
    {
        if (part > 0) Ink.Fill(c, new(Track.Left, Track.Top, Track.Left + Math.Max(Track.Height, Track.Width * part), Track.Bottom), Track.Height / 2, tone.Base);
    }
}

/// <summary>Badge with the level, bar, and what is reached of what is needed.</summary>
public sealed class Level : Part
{
    readonly Running have;
    int level;
    string name = "";
    double need = 1;

    public Level() => have = new(this, Repaint);
    public Level(int level, long have, long need) : this() => Set(level, have, need);

    /// <param name="name">Instead of the number of the level.</param>
    public void Set(int level, long have, long need, string? name = null)
    {
        (this.level, this.need, this.name) = (level, Math.Max(1, need), name ?? $"第 {level} 级");
        this.have.Goal = have;
        Repaint();
    }

    public override string Says => $"{level}";
    protected override Vector2 Natural => new(0, 96);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        have.Seen();
        base.Draw(canvas, alpha);
    }

    protected override void Paint(SKCanvas c)
    {
        float cy = Height / 2, x = 116;
        Ink.Disc(c, 48, cy, 48, Pal.Ink);
        Ink.Disc(c, 48, cy, 45, Pal.Honey.Base);
        Ink.Disc(c, 48, cy, 36, Pal.Honey.Light);
        Ink.Text(c, $"{level}", 48, cy, 40, Pal.Ink, true, SKTextAlign.Center);
        Ink.Text(c, name, x, cy - 22, Ink.Body, Pal.Ink, true);
        Ink.Text(c, Numbers.Part((long)have.Now, (long)need), Width, cy - 22, Ink.Note, Pal.Muted, true, SKTextAlign.Right);
        Ink.Bar(c, new(x, cy + 10, Width, cy + 36), (float)(have.Now / need), Pal.Leaf);
    }
}

/// <summary>What somebody needs: sign, name, bar and number. Below a quarter it is urgent, below a half low.</summary>
public sealed class Need : Part
{
    readonly string name;
    readonly Running value;

    public Need(string icon, string name, double value = 0)
    {
        this.name = name;
        this.value = new(this, Repaint);
        Add(new Picture(icon).Pin(Place.Left).Sized(48, 48));
        Value = value;
    }

    /// <summary>From 0 to 1.</summary>
    public double Value { get => value.Goal; set => this.value.Goal = Math.Clamp(value, 0, 1); }

    public static Tone ToneOf(double value) => value < 0.25 ? Pal.Brick : value < 0.5 ? Pal.Honey : Pal.Leaf;

    public override string Says => name;
    protected override Vector2 Natural => new(0, 48);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        value.Seen();
        base.Draw(canvas, alpha);
    }

    protected override void Paint(SKCanvas c)
    {
        float cy = Height / 2, now = (float)value.Now, from = Math.Max(152, 76 + Math.Min(92, Ink.Width(name, Ink.Body)));
        Ink.Fitted(c, name, 62, cy, Ink.Body, 92, Pal.Ink);
        Ink.Bar(c, new(from, cy - 13, Width - 64, cy + 13), now, ToneOf(now));
        Ink.Text(c, $"{now * 100:0}", Width, cy, Ink.Body, now < 0.25 ? Pal.Brick.Dark : Pal.Ink, true, SKTextAlign.Right);
    }
}

/// <summary>Life, with a heart before the bar.</summary>
public sealed class Health : Bar
{
    public Health(double value = 1) : base(value, Pal.Coral)
    {
        Lags = true;
        Add(new Picture("signs/heart-full").Pin(Place.Left).Sized(56, 56));
    }

    protected override Vector2 Natural => new(0, 56);
    protected override SKRect Track => new(26, Height / 2 - 13, Width, Height / 2 + 13);
    protected override float Spill => 4;

    protected override void Paint(SKCanvas c)
    {
        // Often it hangs over wood that is as brown as its track.
        Ink.Fill(c, Track.Grown(4), Track.Height / 2 + 4, Pal.Cream.Light);
        base.Paint(c);
    }
}

/// <summary>Counted in beans: one bean is one errand. The last one may be only partly there.</summary>
public sealed class Stamina(double left = 0, int all = 6) : Part
{
    const float Gap = 8;

    public double Left { get; set => Show(ref field, value); } = left;
    public int All { get; set => Show(ref field, value); } = all;
    /// <summary>So much of it will be used up.</summary>
    public double Cost { get; set => Show(ref field, value); }

    protected override Vector2 Natural => new(All * 62 - Gap, 24);

    protected override void Paint(SKCanvas c)
    {
        float w = (Width - Gap * (All - 1)) / All;
        double left = Math.Clamp(Left, 0, All), keeps = Math.Max(0, left - Cost);
        for (int i = 0; i < All; i++)
        {
            var bean = Ink.Box(i * (w + Gap), 0, w, Height);
            Ink.Bar(c, bean, 0, Pal.Sky);
            Fill(c, bean, 0, keeps - i, Pal.Sky);
            Fill(c, bean, keeps - i, left - i, Pal.Coral);
        }
    }

    static void Fill(SKCanvas c, SKRect bean, double from, double to, Tone tone)
    {
        float start = (float)Math.Clamp(from, 0, 1), end = (float)Math.Clamp(to, 0, 1);
        if (end <= start) return;
        c.Save();
        c.ClipRect(new(bean.Left + bean.Width * start, bean.Top, bean.Left + bean.Width * end, bean.Bottom));
        Ink.Bar(c, bean, 1, tone);
        c.Restore();
    }
}

/// <summary>Eight beads, the largest one running round: something is on its way. When that takes long it hurries.</summary>
public sealed class Spinner : Part
{
    const float Lap = 2, Patience = 5, Hurries = 12;
    float age, laps;
    int step;

    protected override Vector2 Natural => new(96, 96);

    protected override void OnActivated() => (age, laps) = (0, 0);

    protected override void Tick()
    {
        float seconds = App.Current.Clock.UnscaledDelta;
        age += seconds;
        // In the end it is three times as quick.
        laps += seconds / Lap * (1 + 2 * Math.Clamp((age - Patience) / Hurries, 0, 1));
        int now = (int)(laps * 8) % 8;
        if (now == step) return;
        step = now;
        Repaint();
    }

    protected override void Paint(SKCanvas c)
    {
        float r = Width * 0.39f;
        for (int i = 0; i < 8; i++)
        {
            float a = i * MathF.PI / 4;
            int age = (step - i + 8) % 8;
            Ink.Disc(c, Width / 2 + r * MathF.Sin(a), Height / 2 - r * MathF.Cos(a), r * (0.27f - age * 0.022f), age < 3 ? Pal.Honey.Dark : Pal.Honey.Light);
        }
    }
}
