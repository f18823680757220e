using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Darkens all but one thing. Touches reach only that one: <c>new Mask { Target = button }</c>.</summary>
public sealed class Mask : Element
{
    readonly SKPaint veil = new() { Color = Pal.Veil };
    readonly SKPaint rim = new() { Color = Pal.Honey.Base, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 8 };

    public Mask()
    {
        this.Fill();
        TakesTouch = true;
    }

    /// <summary>The hole follows this element, with some room round it; without one all is dark.</summary>
    public Element? Target;
    /// <summary>Of the hole; more than half its size makes it round.</summary>
    public float Radius = 40;
    /// <summary>A touch beside the hole.</summary>
    public Action? Missed;

    /// <summary>The hole in own coordinates.</summary>
    SKRect Open
    {
        get
        {
            if (Target is not { Exists: true }) return SKRect.Empty;
            var at = Target.ScreenRect.Grown(8);
            var own = ScreenRect;
            at.Offset(-own.Left, -own.Top);
            return at;
        }
    }

    protected override bool Covers(Vector2 point) => base.Covers(point) && !Open.Contains(point.X, point.Y);
    protected override void OnTouchClick(Touch touch) => Missed?.Invoke();

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        var at = Open;
        veil.Color = Pal.Veil.WithAlpha((byte)(Pal.Veil.Alpha * alpha));
        if (at.IsEmpty) { canvas.DrawRect(Rect, veil); return; }
        canvas.Save();
        using (var open = new SKRoundRect(at, Math.Min(Radius, at.Width / 2), Math.Min(Radius, at.Height / 2))) canvas.ClipRoundRect(open, SKClipOperation.Difference, true);
        canvas.DrawRect(Rect, veil);
        canvas.Restore();
        rim.Color = Pal.Honey.Base.WithAlpha((byte)(255 * alpha));
        at = at.Grown(3);
        canvas.DrawRoundRect(at, Math.Min(Radius + 3, at.Width / 2), Math.Min(Radius + 3, at.Height / 2), rim);
    }
}

/// <summary>Points at a thing and sways towards it and back; its finger tip is the upper left corner of the element.</summary>
public sealed class Hand : Part
{
    const string Shape = "M-13 12A13 13 0 0 1 13 12V54Q22 46 32 52Q44 46 52 56Q66 54 68 70V98Q66 126 40 130H10Q-8 128 -18 108L-38 76Q-44 62 -30 58Q-22 58 -13 70Z";
    const string Cuff = "M-6 122H54V158Q24 170 -6 158Z";

    Vector2 rest;

    public Hand() => TakesTouch = false;

    protected override Vector2 Natural => new(130, 170);
    protected override float Spill => 30;

    protected override void OnActivated()
    {
        rest = Position;
        if (!Motion.Less) Tween.Number(this, 0, 1, 0.45f, v => Position = rest + new Vector2(6.5f, 14.5f) * v, Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        this.KillTweens();
        Position = rest;
    }

    protected override void Paint(SKCanvas c)
    {
        c.RotateDegrees(-24);
        Ink.Shape(c, Cuff, Pal.Coral.Base);
        Ink.Stroke(c, Cuff, Pal.Ink, 4);
        Ink.Shape(c, Shape, Pal.Cream.Light);
        Ink.Stroke(c, Shape, Pal.Ink, 4);
        Ink.Stroke(c, "M13 56V78M34 56V78M53 60V80", Pal.Ink, 4);
    }
}
