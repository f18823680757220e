using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

public enum PressState { Normal, Hover, Pressed, Focused, Disabled }

/// <summary>
/// Anything that acts when it is touched. It shows nothing itself: put pictures on it, or draw the states in a class of your own.
/// <code>new Pressable { new Picture("signs/bell") }.Box(80, 1500, 200, 200).Named("bell")</code>
/// </summary>
public class Pressable : Element
{
    const float RepeatAfter = 0.4f, HeldAfter = 0.5f;
    static readonly (Key Key, Vector2 Way)[] arrows = [(Key.Left, new(-1, 0)), (Key.Right, new(1, 0)), (Key.Up, new(0, -1)), (Key.Down, new(0, 1))];

    bool down, over, left, chosen, repeated, waits;
    double since;
    Touch? finger;

    public Action? Tapped { get; set; }
    /// <summary>Touched although it is disabled: the moment to say why.</summary>
    public Action? Refused { get; set; }
    /// <summary>Both come for disabled ones, too; the end comes before the tap.</summary>
    public Action? WentDown { get; set; }
    public Action? WentUp { get; set; }

    /// <summary>Held down it acts again and again, slowly at first, so that nobody gets more than he wanted.</summary>
    public bool Repeats { get; set; }
    /// <summary>Each of many quick touches counts, as where one leafs on; otherwise a double tap acts once, and undoes nothing.</summary>
    public bool Hasty { get; set; }
    protected internal override bool TakesSecond(bool both) => !both || Repeats || Hasty;
    /// <summary>A finger stays on it for half a second. No tap follows.</summary>
    public Action? Held { get; set; }

    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Renew();
        }
    } = true;

    /// <summary>False: touches are refused.</summary>
    public virtual bool Usable => Enabled;
    protected internal override Cursor Cursor => Tapped != null ? Cursor.Hand : Cursor.Arrow;
    protected internal override bool TakesKeys => Usable;

    public PressState State { get; private set; }
    /// <summary>It has been reached with the keyboard, and keys press it.</summary>
    protected bool HasKeys => chosen;

    /// <summary>The moment to change the look.</summary>
    protected virtual void OnState(PressState state) { }

    /// <summary>How the game shows what has been reached with the keyboard, round a rectangle.</summary>
    public static Action<SKCanvas, SKRect>? Ring { get; set; }

    protected override void DrawOver(SKCanvas canvas, float alpha) { if (chosen) Ring?.Invoke(canvas, new(0, 0, Width, Height)); }

    protected virtual void OnTap() => Tapped?.Invoke();

    protected virtual void OnRefused() => Refused?.Invoke();

    /// <summary>What a finger does, from code.</summary>
    public void Tap() => Act(Usable ? OnTap : OnRefused);

    /// <summary>What a key does, where a finger could. Some people press it twice, and mean as much as those who tap twice.</summary>
    public void Press()
    {
        if (!InReach(App.Current, this) || !App.Current.Input.Means(this, TakesSecond(both: true))) return;
        // A finger that lies on it does not press it again.
        finger?.LetGo();
        Tap();
    }

    void Act(Action what)
    {
        var input = App.Current.Input;
        var before = input.Acting;
        input.Acting = this;
        try { what(); }
        finally { input.Acting = before; }
    }

    /// <summary>To be called when <see cref="Usable"/> may have changed.</summary>
    protected void Renew()
    {
        var now = !Usable ? PressState.Disabled : down && !left ? PressState.Pressed : over ? PressState.Hover : chosen ? PressState.Focused : PressState.Normal;
        if (now == State) return;
        State = now;
        OnState(now);
    }

    // ---- touch ----------------------------------------------------------------------------------

    protected override void OnTouchDown(Touch touch)
    {
        var clock = App.Current.Clock;
        // It may have come early in a long frame.
        float ago = (float)(clock.Unscaled - touch.Came);
        (finger, down, left, repeated, chosen, since) = (touch, true, false, false, false, clock.Now - ago);
        Renew();
        if (Repeats) Call(Again, RepeatAfter - ago);
        if (waits = Held != null && Usable) Call(Hold, HeldAfter - ago);
        WentDown?.Invoke();
    }

    protected override void OnTouchUp(Touch touch)
    {
        if (waits && !touch.Lost && App.Current.Input.Looked - touch.Came >= HeldAfter) Hold();
        down = false;
        App.Current.Clock.Cancel(this, Again);
        App.Current.Clock.Cancel(this, Hold);
        Renew();
        WentUp?.Invoke();
    }

    protected override void OnTouchClick(Touch touch)
    {
        if (!repeated) Tap();
    }

    protected override void OnTouchEnter(Touch touch) { (over, left) = (true, false); Renew(); }
    protected override void OnTouchExit(Touch touch)
    {
        // Who comes back has not stayed.
        (over, left, waits) = (false, true, false);
        App.Current.Clock.Cancel(this, Hold);
        Renew();
    }

    void Hold()
    {
        waits = false;
        if (!down || !Usable || finger!.Pulls || !IsUnder(finger.Position)) return;
        repeated = true;
        Act(Held!);
    }

    void Again()
    {
        // Who pulls at a list does not press what lies in it.
        if (!Usable || finger!.Pulls) return;
        if (IsUnder(finger.Position))
        {
            repeated = true;
            Act(OnTap);
        }
        if (down) Call(Again, (App.Current.Clock.Moment - since - RepeatAfter + 0.01) switch { < 1 => 0.2f, < 2 => 0.1f, < 3 => 0.05f, _ => 0.02f });
    }

    /// <summary>A finger that slides away quickly was never seen to enter, so it cannot be seen to leave.</summary>
    bool IsUnder(Vector2 point) => Matrix3x2.Invert(ToScreen, out var back) && Covers(Vector2.Transform(point, back));

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        App.Current.Clock.Cancel(this, Again);
        if (chosen) App.Current.Input.Focus = null;
        (down, over, left, chosen) = (false, false, false, false);
        Renew();
    }

    // ---- keyboard -------------------------------------------------------------------------------

    // A touch gives the keyboard, too, but then the keys still belong to the game: space must not press the last button again.
    protected override void OnFocusGained() { chosen = !App.Current.Input.WentDown; Renew(); }
    protected override void OnFocusLost() { chosen = false; Renew(); }

    protected override bool OnKey(Key key, KeyMods mods)
    {
        // What has opened over it hears the keys first.
        if (!chosen || !InReach(App.Current, this)) return false;
        if (key is Key.Enter or Key.Space)
        {
            // Kept down it does what a finger does that stays.
            if (Repeats || App.Current.Input.Pressed(key)) Press();
            return true;
        }
        int arrow = Array.FindIndex(arrows, a => a.Key == key);
        if (arrow < 0) return false;
        Go(this, arrows[arrow].Way);
        return true;
    }

    /// <summary>To the nearest one in a direction. Out of a list it leads only where that ends.</summary>
    internal static void Go(Element from, Vector2 way)
    {
        var at = Middle(from);
        var list = from.Above<Scroll>();
        while (list != null && !list.Runs(way)) list = list.Parent?.Above<Scroll>();
        var next = Nearest(at, way);
        while (list?.Holds(next) == false && list.Pass(way) is var passed && passed != default)
        {
            at -= passed;
            next = Nearest(at, way);
        }
        if (next != null) Choose(App.Current, next);
    }

    /// <summary>What lies aside counts as further away.</summary>
    static Element? Nearest(Vector2 from, Vector2 way)
    {
        Element? next = null;
        var best = float.MaxValue;
        foreach (var other in Reachable(App.Current))
        {
            var step = Middle(other) - from;
            float ahead = Vector2.Dot(step, way), aside = (step - way * ahead).Length();
            if (ahead < 8 || ahead + 3 * aside >= best) continue;
            (next, best) = (other, ahead + 3 * aside);
        }
        return next;
    }

    /// <summary>What is seen and a finger could touch now, in the order of reading.</summary>
    static List<Element> Reachable(App app) =>
        [.. Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Element>())
            .Where(e => e.TakesKeys && e.Alpha > 0 && InReach(app, e))
            .OrderBy(e => MathF.Round(Middle(e).Y / 40)).ThenBy(e => Middle(e).X)];

    /// <summary>Gives the keyboard to the next one. Whoever comes back from a panel goes on where he has left.</summary>
    internal static void Walk(App app, int way)
    {
        var all = Reachable(app);
        if (all.Count == 0) return;
        int now = app.Input.Focus is Pressable { chosen: true } or TextField ? all.IndexOf(app.Input.Focus) : -1;
        if (now < 0 && app.Input.Left.FindLast(all.Contains) is { } before) Choose(app, before);
        else Choose(app, all[now < 0 && way < 0 ? ^1 : (now + way + all.Count) % all.Count]);
    }

    static void Choose(App app, Element next)
    {
        var input = app.Input;
        input.Left.RemoveAll(e => e == next || !e.Exists);
        if (input.Focus is Pressable { chosen: true } before && !InReach(app, before)) input.Left.Add(before);
        input.Focus = null;
        input.Focus = next;
        (next as TextField)?.Reach();
        for (var list = next.Above<Scroll>(); list != null; list = list.Parent?.Above<Scroll>()) list.Uncover(next);
    }

    /// <summary>Beside the middle of a thing, before which something else may stand.</summary>
    static readonly Vector2[] sides = [new(0.5f, 0.2f), new(0.5f, 0.8f), new(0.2f, 0.5f), new(0.8f, 0.5f)];

    /// <summary>Nothing lies over all of it. What is cut by the edge of a list has to be seen by half.</summary>
    internal static bool InReach(App app, Element element)
    {
        var r = element.ScreenRect;
        return Hits(new(0.5f)) || element.Above<Scroll>() == null && Array.Exists(sides, Hits);

        bool Hits(Vector2 part) => new Vector2(r.Left + r.Width * part.X, r.Top + r.Height * part.Y) is var at && View.Seen.Contains(at.X, at.Y) && app.HitTest(at)?.Handler(Touched.Down | Touched.Up | Touched.Click) == element;
    }

    static Vector2 Middle(Element element)
    {
        var r = element.ScreenRect;
        return new(r.MidX, r.MidY);
    }
}
