using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>For a moment all is white.</summary>
public sealed class Flash : Element
{
    readonly SKPaint paint = new();

    public Flash() => this.Fill().TakesTouch = true;

    public void Begin(float seconds, Action then) => Go(0, 1, seconds, Ease.InCubic, then);
    public void End(float seconds) => Go(1, 0, seconds, Ease.OutCubic, null);

    /// <summary>All is white until <see cref="End"/>, and nothing behind it is drawn.</summary>
    public void Burn()
    {
        this.KillTweens();
        (Active, Alpha) = (true, 1);
        App.Current.Cover = this;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (App.Current.Cover == this) App.Current.Cover = null;
    }

    void Go(float from, float to, float seconds, Ease ease, Action? then)
    {
        this.KillTweens();
        if (App.Current.Cover == this) App.Current.Cover = null;
        (Active, Alpha) = (true, from);
        this.FadeTo(to, seconds, ease).Then(() =>
        {
            Active = false;
            then?.Invoke();
        });
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        canvas.DrawRect(Rect, paint);
    }
}
