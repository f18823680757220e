using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A ring spreads from every touch: it has been noticed, whatever comes of it.</summary>
sealed class Ripples : Element
{
    const float Lasts = 0.35f, From = 16, To = 64;

    readonly List<(Vector2 At, double Born)> rings = [];
    readonly SKPaint paint = new() { Style = SKPaintStyle.Stroke, IsAntialias = true };

    public Ripples()
    {
        this.Fill();
        TakesTouch = false;
    }

    protected override void Tick()
    {
        double now = App.Current.Clock.Unscaled;
        for (int i = rings.Count - 1; i >= 0; i--)
            if (now - rings[i].Born > Lasts) rings.RemoveAt(i);
        var input = App.Current.Input;
        if (!input.WentDown || !UIManager.ClickEffectOn || Motion.Less) return;
        foreach (var touch in input.Touches)
            if (touch.IsNew) rings.Add((touch.Start, now));
        ToFront();
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        foreach (var (at, born) in rings)
        {
            float age = (float)(App.Current.Clock.Unscaled - born) / Lasts, spread = Ease.OutCubic.At(Math.Min(1, age));
            paint.Color = Pal.Cream.Light.WithAlpha((byte)(220 * Math.Max(0, 1 - age)));
            paint.StrokeWidth = 10 * (1 - spread) + 2;
            canvas.DrawCircle(at.X, at.Y, From + (To - From) * spread, paint);
        }
    }
}
