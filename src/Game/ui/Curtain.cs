using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A clerk draws the curtain from the place to which the player has gone, or that looks different now. Nobody has to wait: touches go through it.</summary>
sealed class Curtain : FullWindow
{
    /// <summary>Before a place that looks different now, and on the way to another one.</summary>
    const float Time = 1, Quick = 0.42f;
    const float Longest = 3, Fold = 90, Clerk = 260;

    readonly SKPaint paint = new();
    readonly float time;

    Curtain(float time)
    {
        this.time = time;
        TakesTouch = false;
        var clerk = new FigureView("clerk", "C002") { Flip = true }.Sized(Clerk, Clerk).Pin(Place.BottomLeft, -Clerk + 40, -420);
        clerk.Player?.Play(0, "zhengchang/xingzou");
        Add(clerk);
    }

    /// <param name="patient">It stays closed, though not for long, until what is behind it has been drawn.</param>
    /// <param name="onward">The player has gone to another place.</param>
    public static void Open(bool patient = false, bool onward = false)
    {
        foreach (var layer in new[] { CanvasLayer.Normal, CanvasLayer.Message }) App.Current.Canvas(layer).First<Curtain>()?.Destroy();
        var curtain = new Curtain(onward ? Quick : Time);
        App.Current.Canvas(onward ? CanvasLayer.Message : CanvasLayer.Normal).Add(curtain);
        // Whoever tries one suit after the other goes on choosing meanwhile.
        if (!onward) curtain.ToBack();
        if (patient) curtain.Run(curtain.Wait());
        else curtain.Draw();
    }

    IEnumerator<Wait?> Wait()
    {
        double end = App.Current.Clock.Now + Longest;
        // What is missing is asked for when it is to be seen.
        for (int frame = 0; frame < 3; frame++) yield return null;
        yield return Engine.Wait.Until(() => App.Current.Pictures.Pending == 0 || App.Current.Clock.Now >= end);
        Draw();
    }

    void Draw() => (Motion.Less ? Motion.FadeOut(this, 0) : this.MoveToX(View.Seen.Width + Clerk, time, Ease.InOutCubic)).Then(Destroy);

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
