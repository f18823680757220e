using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>How long something in the scene still takes. It fills meanwhile.</summary>
sealed class TimeSign : Part
{
    (double Left, float Share) shown;

    public TimeSign() => TakesTouch = false;

    /// <param name="left">Seconds.</param>
    /// <param name="share">How much of the time has passed, 0 to 1.</param>
    public void Set(double left, double share) => Show(ref shown, (left, (float)share));

    public override string Says => Numbers.Left(shown.Left);
    protected override Vector2 Natural => new(Ink.Width(Says, Ink.Strong, true) + 48, 64);

    protected override void Paint(SKCanvas c)
    {
        using var shape = new SKRoundRect(Rect, 32);
        c.Save();
        c.ClipRoundRect(shape, antialias: true);
        Ink.Fill(c, Rect, 0, Pal.Sand.Base);
        Ink.Fill(c, new(0, 0, Width * shown.Share, Height), 0, Pal.Honey.Base);
        c.Restore();
        Ink.Rim(c, Rect, 32, Pal.Ink);
        Ink.Text(c, Says, Width / 2, Height / 2, Ink.Strong, Pal.Ink, true, SKTextAlign.Center);
    }
}
