using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>For a moment all is white. It ends with the panel that it lies over.</summary>
public sealed class Flash : FullWindow
{
    readonly SKPaint paint = new();

    public Flash() => (TakesTouch, Active) = (true, false);

    protected override void OnDeactivated()
    {
        this.KillTweens();
        Active = false;
    }

    public void Begin(float seconds, Action then) => Go(0, 1, seconds, Ease.InCubic, then);
    public void End(float seconds) => Go(1, 0, seconds, Ease.OutCubic, null);

    /// <summary>All is white until <see cref="End"/>.</summary>
    public void Burn()
    {
        this.KillTweens();
        (Active, Alpha) = (true, 1);
    }

    void Go(float from, float to, float seconds, Ease ease, Action? then)
    {
        this.KillTweens();
        (Active, Alpha) = (true, from);
        this.FadeTo(to, seconds, ease).Then(() =>
        {
            Active = false;
            then?.Invoke();
        });
    }

    protected override bool Opaque => true;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        // In a page at the side it begins where the page begins.
        canvas.DrawRect(-View.Seen.Width, 0, 3 * View.Seen.Width, Height, paint);
    }
}
