using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Darkens all but one thing. Touches reach only that one: <c>new Mask { Target = button }</c>.</summary>
public sealed class Mask : FullWindow
{
    readonly SKPaint veil = new() { Color = Pal.Veil };
    readonly SKPaint rim = new() { Color = Pal.Honey.Base, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 8 };

    public Mask() => TakesTouch = true;

    /// <summary>The hole follows this element, with some room round it; without one all is dark.</summary>
    public Element? Target;
    /// <summary>Light falls only on these, where much more has to be free for the finger.</summary>
    public IReadOnlyList<Element> Lit = [];
    const float Corner = 0.15f;

    /// <summary>Of the hole; more than half its size makes it round.</summary>
    public float Radius = 40;
    /// <summary>How dark the rest becomes. With 0 there is nothing to be seen of it, and yet it keeps touches away.</summary>
    public float Strength = 1;
    /// <summary>A touch beside the hole.</summary>
    public Action? Missed;

    bool IsRound(SKRect at) => Radius >= Math.Max(at.Width, at.Height) / 2;

    /// <summary>The hole in own coordinates.</summary>
    SKRect Open => HoleOf(Target);

    SKRect HoleOf(Element? what)
    {
        if (what is not { Exists: true }) return SKRect.Empty;
        var at = what.ScreenRect.Grown(8);
        var own = ScreenRect;
        at.Offset(-own.Left, -own.Top);
        // The corners of what it is about are in it, too.
        if (IsRound(at)) at.Inflate(at.Width * Corner, at.Height * Corner);
        return at;
    }

    protected override bool Covers(Vector2 point) => base.Covers(point) && !IsOpen(point, Open);

    bool IsOpen(Vector2 point, SKRect at) => at.Contains(point.X, point.Y)
        && (!IsRound(at) || new Vector2((point.X - at.MidX) / at.Width, (point.Y - at.MidY) / at.Height).Length() < 0.5f);

    protected override void OnTouchClick(Touch touch) => Missed?.Invoke();

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (Strength == 0) return;
        veil.Color = Pal.Veil.WithAlpha((byte)(Pal.Veil.Alpha * alpha * Strength));
        rim.Color = Pal.Honey.Base.WithAlpha((byte)(255 * alpha));
        SKRect[] holes = [.. (Lit.Count > 0 ? Lit.Select(HoleOf) : [Open]).Where(at => !at.IsEmpty)];
        canvas.Save();
        foreach (var at in holes)
        {
            using var open = new SKRoundRect(at, Math.Min(Radius, at.Width / 2), Math.Min(Radius, at.Height / 2));
            canvas.ClipRoundRect(open, SKClipOperation.Difference, true);
        }
        canvas.DrawRect(Rect, veil);
        canvas.Restore();
        foreach (var at in holes.Select(hole => hole.Grown(3))) canvas.DrawRoundRect(at, Math.Min(Radius + 3, at.Width / 2), Math.Min(Radius + 3, at.Height / 2), rim);
    }
}

/// <summary>
/// Touches the lower edge of a thing, from above where there is no room below: <c>new Hand { Target = button }</c>.
/// In the scene it has no target: its finger tip is where it stands.
/// </summary>
public sealed class Hand : Element
{
    const float Reach = 190, Carries = 1.8f, Wide = 1.4f, Large = 260, Beside = 110;

    readonly Fingers fingers = new();
    readonly Picture load = new Picture { Colour = SKColors.White.WithAlpha(128) }.Around(Place.Centre).Box(-36, -33, 130, 130);

    public Element? Target;
    /// <summary>What the target says while it is meant: a cell of a list may come to show something else. Null where it is always meant.</summary>
    public string? Meant;
    /// <summary>What it carries the target over, again and again.</summary>
    public IReadOnlyList<Element> Way { get; set { field = value; Move = value.Count == 0 ? "daiji" : "tuo"; } } = [];
    /// <summary>What it does all the time: "daiji" taps, "tuo" carries, "anzhu" stays there, "hua-zuo" and "hua-you" pull to the left and right.</summary>
    public string Move { get; set { field = value; fingers.Play(value); } } = "daiji";
    /// <summary>It flies in, so that nobody overlooks it.</summary>
    public void Come() => fingers.Play("daiji2", Move);
    /// <summary>The picture of what it carries.</summary>
    public string Load { get => load.Source; set => load.Source = value; }
    float carried;

    public Hand()
    {
        TakesTouch = false;
        Add(load);
        Add(fingers);
    }

    /// <summary>It follows what scrolls, and waits for what can't be seen.</summary>
    protected override void LateTick()
    {
        if (Target == null || Parent is not Element panel) return;
        if (!Target.Exists) { Destroy(); return; }
        var at = Target.ScreenRect;
        Alpha = Target.IsActive && InSight(at) && (Meant ?? Target.Says) == Target.Says ? 1 : 0;
        bool above = at.Bottom + Reach > View.Seen.Bottom;
        // The word on a button stays readable, and the price of goods.
        bool button = at.Width > at.Height * Wide;
        float inside = button ? 4 : Math.Min(16, at.Height / 4), aside = button ? at.Width * 0.34f : at.Width > Large ? Beside : 0;
        Matrix3x2.Invert(panel.ToScreen, out var own);
        var tip = new Vector2(at.MidX + aside, above ? at.Top + inside : at.Bottom - inside);
        if (Way.Count > 0)
        {
            carried = (carried + App.Current.Clock.Delta / Carries / (1 + Way.Count)) % 1;
            (above, tip) = (false, Along(at, Math.Clamp(carried * 1.5f - 0.2f, 0, 1) * Way.Count));
        }
        Position = Vector2.Transform(tip, own);
        Turn = above ? 180 : 0;
    }

    Vector2 Along(SKRect from, float steps)
    {
        int step = Math.Min((int)steps, Way.Count - 1);
        var (a, b) = (step == 0 ? from : Way[step - 1].ScreenRect, Way[step].ScreenRect);
        return Vector2.Lerp(new(a.MidX, a.MidY), new(b.MidX, b.MidY), Ease.InOutSine.At(steps - step));
    }

    bool InSight(SKRect at)
    {
        for (var above = Target!.Parent as Element; above != null; above = above.Parent as Element)
            if (above.Clips && !above.ScreenRect.Contains(at.MidX, at.MidY)) return false;
        return true;
    }

    sealed class Fingers : Element
    {
        readonly FigurePlayer? hand = App.Current.Figures.Get("hint-hand") is { } figure ? new FigurePlayer(figure) : null;

        public Fingers() => Play("daiji");

        public void Play(string move, string then = "")
        {
            hand?.Play(0, move, loop: then == "");
            if (then != "") hand?.Queue(0, then);
        }

        protected override float Spill => Reach;
        protected override void Animate(float seconds) { if (!Motion.Less) hand?.Advance(seconds); }
        protected override void Draw(SKCanvas canvas, float alpha) => hand?.Draw(canvas, alpha);
    }
}
