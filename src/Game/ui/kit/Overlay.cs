using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>Something that lies over the house on a veil. It comes and goes by itself, and Escape closes it.</summary>
public abstract class Overlay : Element, IEntrance
{
    Tween? coming;

    protected Overlay()
    {
        this.Fill();
        Add(Veil = new Veil());
    }

    protected Veil Veil { get; }
    /// <summary>What stands on the veil and moves.</summary>
    protected abstract Element Front { get; }

    /// <summary>False where an answer is needed.</summary>
    public virtual bool Closes { get; set; } = true;
    /// <summary>In place of closing the panel.</summary>
    public Action? OnClose;

    public void Close()
    {
        if (OnClose != null) OnClose();
        else if (Above<UIBase>() is { } panel) panel.Close();
        else Leave(Destroy);
    }

    protected virtual Tween Come() => Motion.PopIn(Front);
    protected virtual Tween Go() => Motion.PopOut(Front);

    /// <summary>Other contents come in the place of the first.</summary>
    protected void ComeAgain()
    {
        // Whoever has closed it meanwhile does not wait for them.
        if (!Touchable) return;
        coming = Come();
        // It lies in front now, so the keys mean it first.
        Deaf();
        Hear();
    }

    void Hear()
    {
        App.Current.Back += GoBack;
        App.Current.Agreed += Agree;
    }

    void Deaf()
    {
        App.Current.Back -= GoBack;
        App.Current.Agreed -= Agree;
    }

    protected override void OnActivated()
    {
        Touchable = true;
        Motion.FadeIn(Veil, 0.18f);
        coming = Come();
        Hear();
    }

    protected override void OnDeactivated() => Deaf();

    /// <summary>Enter presses the one honey button, unless a page lies over it. Who presses it twice has not seen yet what has come in between.</summary>
    bool Agree()
    {
        if (Touchable && coming is not { Running: true }) Control.PressMain(this);
        return true;
    }

    protected virtual bool GoBack()
    {
        if (Closes && Touchable) GoAway();
        return true;
    }

    /// <summary>By the key, or by a touch beside it. Where a button closes it, that one is pressed, and heard.</summary>
    protected virtual void GoAway() => Close();

    // Nobody waits for a panel: a touch while it comes ends the movement.
    protected override void Arrive()
    {
        if (coming is not { Running: true }) return;
        Front.FinishTweens();
        Veil.FinishTweens();
    }

    // Above the ribbon, which looks over the upper edge; the middle stands still while it grows.
    public virtual float MessageAt(float high) => Front.ScreenRect.MidY - Front.Height / 2 - 44 - high;

    public float Middle => Front.ScreenRect.MidX;

    /// <summary>A game that is played by touches and has it on itself hears nothing of those.</summary>
    protected override void OnTouchDown(Touch touch) { }

    public void Leave(Action done)
    {
        Touchable = false;
        Motion.FadeOut(Veil, 0.14f);
        Go().Then(done);
    }
}

/// <summary>Dims what lies behind and keeps touches from it.</summary>
public sealed class Veil : FullWindow
{
    internal const float Settles = 0.5f;

    readonly SKPaint paint = new();
    double since;
    public Action? Tapped;

    public Veil() => TakesTouch = true;

    protected override void OnActivated() => since = App.Current.Clock.Unscaled;

    /// <summary>Some touch was meant for what had lain there before.</summary>
    public void Tap() { if (App.Current.Clock.Unscaled - since > Settles) Tapped?.Invoke(); }

    protected override void OnTouchClick(Touch touch) { if (!touch.EndsWriting) Tap(); }
    protected override bool TakesSecond(bool both) => false;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        paint.Color = Pal.Veil.WithAlpha((byte)(Pal.Veil.Alpha * alpha));
        // On a page that stands at the side it reaches over the house, too.
        canvas.DrawRect(-View.Seen.Width, 0, 3 * View.Seen.Width, Height, paint);
    }
}

/// <summary>Keeps touches away while something runs that the player only watches. Hidden at first, and again when its panel goes.</summary>
public sealed class Cover : Element
{
    public Cover()
    {
        this.Fill();
        (TakesTouch, Active) = (true, false);
    }

    protected override void OnDeactivated() => Active = false;
}
