using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A glass in which something rises, with a wave on it.</summary>
sealed class StatueGauge : Element
{
    /// <summary>Where the wave lies just below the rim of the empty glass, and how far it rises until the glass is full.</summary>
    const float Bottom = 326, High = 315, Wave = 120;

    readonly Element liquid;
    readonly Label gain = new Label("", Ink.Strong, true) { Align = Place.Centre, Active = false };

    public StatueGauge(string wave, string sign, SKColor colour)
    {
        var surface = new Picture(wave).Box(-Wave, 0, 240, 60);
        liquid = new Element { surface, new Body(colour).Box(0, 56, 120, 400) }.Box(0, Bottom, 120, 400);
        Add(new Picture("events/gauge-back").Fill());
        Add(new Glass { liquid }.Fill());
        Add(new Picture("events/gauge-frame").Fill());
        Add(new Picture(sign).Box(0, -116, 120, 120));
        Add(gain.Box(-20, 100, 160, 60));
        surface.MoveToX(0, 1.2f, Ease.Linear).Idle(LoopKind.Restart);
    }

    /// <param name="part">From 0 to 1.</param>
    /// <param name="gained">What has just come; it is written above and fades.</param>
    public void Show(float part, int gained)
    {
        float y = Bottom - High * Math.Clamp(part, 0, 1);
        liquid.KillTweens();
        if (gained <= 0) { liquid.Position.Y = y; return; }
        liquid.MoveToY(y, 1);
        gain.Text = $"+{gained}";
        (gain.Active, gain.Alpha, gain.Position.Y) = (true, 1, 100);
        gain.KillTweens();
        gain.MoveToY(20, 3);
        gain.FadeTo(0, 3, Ease.InSine).Then(() => gain.Active = false);
    }

    sealed class Glass : Element
    {
        static readonly SKPath inside = SKPath.ParseSvgPathData("M20 44Q20 10 60 10Q100 10 100 44V316Q100 350 60 350Q20 350 20 316Z");
        protected override void Draw(SKCanvas canvas, float alpha) => canvas.ClipPath(inside, antialias: true);
    }

    sealed class Body(SKColor colour) : Part
    {
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 0, colour);
    }
}
