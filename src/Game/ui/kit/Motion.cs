using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>How panels come and go, also while the game behind them stands still. With "less movement" they only fade.</summary>
public static class Motion
{
    const float Fade = 0.12f;
    /// <summary>Seconds until the last of many things has its turn.</summary>
    const float Patience = 0.3f;

    public static bool Less
    {
        get => App.Current.Calm;
        set => App.Current.Calm = value;
    }

    /// <summary>Shoots 3 % over the mark.</summary>
    public static readonly Ease Settle = Ease.OutBackBy(0.9f);

    public static Tween FadeIn(Element what, float seconds)
    {
        what.KillTweens();
        what.Alpha = 0;
        return what.FadeTo(1, Less ? Fade : seconds, Ease.Linear).Unscaled();
    }

    public static Tween FadeOut(Element what, float seconds)
    {
        what.KillTweens();
        return what.FadeTo(0, Less ? Fade : seconds, Ease.Linear).Unscaled();
    }

    /// <summary>How long one of several things waits that come one after the other: the more there are, the closer they follow.</summary>
    /// <param name="apart">Seconds from one to the next while they are few.</param>
    public static float InTurn(int index, int count, float apart) => index * Math.Min(apart, Patience / count);

    /// <summary>The cells of a list that are in sight come one after the other.</summary>
    /// <inheritdoc cref="InTurn" path="/param"/>
    public static void ComeIn<T>(ListView<T> list, float apart, float seconds) where T : Element
    {
        if (Less) return;
        int seen = 0;
        while (list.CellOf(seen) != null) seen++;
        for (int i = 0; i < seen; i++) FadeIn(list.CellOf(i)!, seconds).After(InTurn(i, seen, apart));
    }

    /// <summary>One frame of the way to a place that may change meanwhile.</summary>
    public static float Nearer(float at, float to) => Less || Math.Abs(to - at) < 1 ? to : at + (to - at) * (1 - MathF.Exp(-16 * App.Current.Clock.UnscaledDelta));

    /// <summary>Grows into place from the middle.</summary>
    public static Tween PopIn(Element what, float seconds = 0.22f, float from = 0.92f)
    {
        var fade = FadeIn(what, seconds * 0.6f);
        what.Scale = new(Less ? 1 : from);
        return Less ? fade : what.ScaleTo(1, seconds, Settle).Unscaled();
    }

    public static Tween PopOut(Element what, float seconds = 0.14f)
    {
        var fade = FadeOut(what, seconds);
        if (!Less) what.ScaleTo(0.96f, seconds, Ease.InQuad).Unscaled();
        return fade;
    }
}
