using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A clerk draws the curtain from the place to which the player has gone, or that looks different now. Nobody has to wait: touches go through it.</summary>
sealed class Curtain : FullWindow
{
    const float Time = 0.42f, Fold = 90, Clerk = 260;

    readonly SKPaint paint = new();

    Curtain()
    {
        TakesTouch = false;
        var clerk = new FigureView("clerk", "C002") { Flip = true }.Sized(Clerk, Clerk).Pin(Place.BottomLeft, -Clerk + 40, -420);
        clerk.Player?.Play(0, "zhengchang/xingzou");
        Add(clerk);
    }

    public static void Open()
    {
        var canvas = App.Current.Canvas(CanvasLayer.Message);
        canvas.First<Curtain>()?.Destroy();
        var curtain = new Curtain();
        canvas.Add(curtain);
        var drawn = Motion.Less ? Motion.FadeOut(curtain, 0) : curtain.MoveToX(View.Seen.Width + Clerk, Time, Ease.InOutQuad);
        drawn.Then(curtain.Destroy);
    }

    protected override float Spill => Clerk;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = Pal.Rose.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(Rect, paint);
        for (float x = 0; x < Width; x += Fold)
        {
            paint.Color = Pal.Rose.Dark.WithAlpha((byte)(150 * alpha));
            canvas.DrawRect(x, 0, Fold * 0.3f, Height, paint);
            paint.Color = Pal.Rose.Light.WithAlpha((byte)(70 * alpha));
            canvas.DrawRect(x + Fold * 0.6f, 0, Fold * 0.14f, Height, paint);
        }
        paint.Color = Pal.Honey.Base.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(0, 0, 16, Height, paint);
    }
}
