using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>Everything that can be moved: <c>panel.MoveTo(0, 300, 0.26f, Ease.OutBack).Then(Close)</c>.</summary>
public static class Tweens
{
    static Channel Of<T>(Tweened kind, Func<T, Vector4> read, Action<T, Vector4> write) where T : class => new(kind, o => read((T)o), (o, v) => write((T)o, v));
    static Vector4 V(Vector2 v) => new(v, 0, 0);
    static Vector4 V(float x, float y = 0) => new(x, y, 0, 0);
    static Vector2 Flat(Vector4 v) => new(v.X, v.Y);

    static readonly Channel
        position = Of<Node>(Tweened.Position, n => V(n.Position), (n, v) => n.Position = Flat(v)),
        x = Of<Node>(Tweened.Position, n => V(n.Position.X), (n, v) => n.Position.X = v.X),
        y = Of<Node>(Tweened.Position, n => V(n.Position.Y), (n, v) => n.Position.Y = v.X),
        worldPosition = Of<Node>(Tweened.Position, n => V(n.WorldPosition), (n, v) => n.WorldPosition = Flat(v)),
        turn = Of<Node>(Tweened.Turn, n => V(n.Turn), (n, v) => n.Turn = v.X),
        scale = Of<Node>(Tweened.Scale, n => V(n.Scale), (n, v) => n.Scale = Flat(v)),
        scaleY = Of<Node>(Tweened.Scale, n => V(0, n.Scale.Y), (n, v) => n.Scale.Y = v.Y),
        elementAlpha = Of<Element>(Tweened.Alpha, e => V(e.Alpha), (e, v) => e.Alpha = Math.Clamp(v.X, 0, 1)),
        visualAlpha = Of<Visual>(Tweened.Alpha, n => V(n.Colour.Alpha / 255f), (n, v) => n.Colour = n.Colour.WithAlpha(Part(v.X))),
        colour = Of<Visual>(Tweened.Colour, n => Parts(n.Colour), (n, v) => n.Colour = Colour(v));

    static byte Part(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    internal static Vector4 Parts(SKColor c) => new Vector4(c.Red, c.Green, c.Blue, c.Alpha) / 255;
    internal static SKColor Colour(Vector4 v) => new(Part(v.X), Part(v.Y), Part(v.Z), Part(v.W));

    // ---- place ------------------------------------------------------------------------------

    public static Tween MoveTo(this Node node, float x, float y, float seconds, Ease ease = default) => new Change(node, position, V(x, y), seconds, ease);
    public static Tween MoveTo(this Node node, Vector2 to, float seconds, Ease ease = default) => new Change(node, position, V(to), seconds, ease);
    public static Tween MoveToX(this Node node, float to, float seconds, Ease ease = default) => new Change(node, x, V(to), seconds, ease);
    public static Tween MoveToY(this Node node, float to, float seconds, Ease ease = default) => new Change(node, y, V(to), seconds, ease);
    public static Tween MoveBy(this Node node, float x, float y, float seconds, Ease ease = default) => new Change(node, position, V(x, y), seconds, ease, by: true);
    public static Tween WorldMoveTo(this Node node, Vector2 to, float seconds, Ease ease = default) => new Change(node, worldPosition, V(to), seconds, ease);
    public static Tween WorldMoveTo(this Node node, float x, float y, float seconds, Ease ease = default) => node.WorldMoveTo(new(x, y), seconds, ease);

    /// <summary>
    /// Along curves, always at the same speed. Each curve leads from the end of the one before to its own end;
    /// <c>Leaving</c> pulls it at its start, <c>Arriving</c> at its end.
    /// </summary>
    public static Tween PathTo(this Node node, float seconds, Ease ease, params (Vector2 End, Vector2 Leaving, Vector2 Arriving)[] curves) => new Way(node, position, curves, seconds, ease);

    // ---- form -------------------------------------------------------------------------------

    public static Tween ScaleTo(this Node node, float to, float seconds, Ease ease = default) => new Change(node, scale, V(to, to), seconds, ease);
    public static Tween ScaleTo(this Node node, float x, float y, float seconds, Ease ease = default) => new Change(node, scale, V(x, y), seconds, ease);
    public static Tween ScaleToY(this Node node, float to, float seconds, Ease ease = default) => new Change(node, scaleY, V(0, to), seconds, ease);

    /// <summary>To and fro from now on, as in the wind; upright while it stands still.</summary>
    public static void Sway(this Node node, float degrees, float seconds)
    {
        node.Turn = -degrees;
        node.TurnTo(degrees, seconds, Ease.InOutSine).Idle(begun: 0.5f);
    }

    /// <summary>To an angle, the short way round.</summary>
    public static Tween TurnTo(this Node node, float degrees, float seconds, Ease ease = default) => new Change(node, turn, V(degrees), seconds, ease, turns: true);
    /// <summary>To an angle through all that lies between, also several times round.</summary>
    public static Tween SpinTo(this Node node, float degrees, float seconds, Ease ease = default) => new Change(node, turn, V(degrees), seconds, ease);
    public static Tween TurnBy(this Node node, float degrees, float seconds, Ease ease = default) => new Change(node, turn, V(degrees), seconds, ease, by: true);

    // ---- look -------------------------------------------------------------------------------

    public static Tween FadeTo(this Element element, float alpha, float seconds, Ease ease = default) => new Change(element, elementAlpha, V(alpha), seconds, ease);
    public static Tween FadeTo(this Visual visual, float alpha, float seconds, Ease ease = default) => new Change(visual, visualAlpha, V(alpha), seconds, ease);
    public static Tween ColourTo(this Visual visual, SKColor to, float seconds, Ease ease = default) => new Change(visual, colour, Parts(to), seconds, ease);

    // ---- knocks -----------------------------------------------------------------------------

    /// <summary>A knock that swings out. <paramref name="vibrato"/> is the number of swings in a second, <paramref name="elasticity"/> how far it swings to the other side.</summary>
    public static Tween PunchPosition(this Node node, float x, float y, float seconds, int vibrato = 10, float elasticity = 1) =>
        new Wobble(node, position, seconds, Wobble.Punch(V(x, y), seconds, vibrato, elasticity));
    public static Tween PunchScale(this Node node, float by, float seconds, int vibrato = 10, float elasticity = 1) =>
        new Wobble(node, scale, seconds, Wobble.Punch(V(by, by), seconds, vibrato, elasticity));

    /// <summary>Trembles to all sides, less and less.</summary>
    public static Tween ShakePosition(this Node node, float x, float y, float seconds, int vibrato = 10) => new Wobble(node, position, seconds, Wobble.Shake(V(x, y), seconds, vibrato));
    public static Tween ShakeTurn(this Node node, float degrees, float seconds, int vibrato = 10) => new Wobble(node, turn, seconds, Wobble.Shake(V(degrees), seconds, vibrato));

    // ---- end --------------------------------------------------------------------------------

    /// <summary>Stops what moves the target; with kinds only these: a fade may go on while the moves end.</summary>
    public static void KillTweens(this object target, Tweened kinds = Tweened.All) => App.Current.Clock.KillTweens(target, kinds);
    /// <summary>Brings what moves the target to its end at once.</summary>
    public static void FinishTweens(this object target, Tweened kinds = Tweened.All) => App.Current.Clock.KillTweens(target, kinds, finish: true);
    /// <summary>Brings what moves below a node to its end at once, and what follows from that. What goes on for ever does so.</summary>
    public static void FinishTweensWithin(this Node top) => App.Current.Clock.FinishTweensWithin(top);

    // ---- options ----------------------------------------------------------------------------

    /// <summary>Called when it has ended by itself.</summary>
    public static T Then<T>(this T tween, Action done) where T : Tween { tween.Completed += done; return tween; }
    public static T After<T>(this T tween, float delay) where T : Tween { tween.Delay = delay; return tween; }
    /// <summary>-1 goes on for ever.</summary>
    public static T Loop<T>(this T tween, int times = -1, LoopKind kind = LoopKind.Restart) where T : Tween { tween.SetLoops(times, kind); return tween; }
    /// <summary>Goes on for ever as part of the scenery, and stands still for players who want less movement.</summary>
    /// <param name="begun">How much of the first pass is over already.</param>
    public static T Idle<T>(this T tween, LoopKind kind = LoopKind.BackAndForth, float begun = 0) where T : Tween { tween.Idle(kind, begun); return tween; }
    /// <summary>Goes on while the game stands still.</summary>
    public static T Unscaled<T>(this T tween) where T : Tween { tween.Unscaled = true; return tween; }
}
