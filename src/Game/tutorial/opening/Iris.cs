using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Night with a round hole, which closes over one scene and opens over the next.</summary>
sealed class Iris : Element
{
    /// <summary>As wide as a wide window, so that it doesn't darken at a blow.</summary>
    public static float Open => MathF.Max(1500, View.Seen.Width);

    readonly SKPaint paint = new() { IsAntialias = true };

    /// <summary>Middle and width of the hole.</summary>
    public Vector2 Middle;
    public float Hole = Open;

    public Iris()
    {
        this.Fill();
        TakesTouch = false;
    }

    public Tween To(float hole, float seconds) => Tween.Number(this, Hole, hole, seconds, now => Hole = now, Ease.InOutQuad);

    protected override float Spill => View.Seen.Width;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = Pal.Cocoa.Dark.WithAlpha((byte)(255 * alpha));
        canvas.Save();
        if (Hole > 0)
        {
            using var hole = new SKPathBuilder();
            hole.AddCircle(Middle.X, Middle.Y, Hole / 2);
            using var path = hole.Detach();
            canvas.ClipPath(path, SKClipOperation.Difference, true);
        }
        canvas.DrawRect(View.Seen, paint);
        canvas.Restore();
    }
}
