using System.Numerics;

namespace Lamplight.Engine;

/// <summary>What can be pressed, so that a list can tell of it.</summary>
public interface IPressable { Action? Tapped { get; set; } }

public enum PressState { Normal, Hover, Pressed, Focused, Disabled }

/// <summary>
/// Anything that acts when it is touched. It shows nothing itself: put pictures on it, or draw the states in a class of your own.
/// <code>new Pressable { new Picture("arcade/bell") }.Box(80, 1500, 200, 200).Named("bell")</code>
/// </summary>
public class Pressable : Element, IPressable
{
    const float RepeatAfter = 0.4f, RepeatEvery = 0.08f;

    bool down, over, left, chosen, repeated;
    Touch? finger;

    public Action? Tapped { get; set; }
    /// <summary>Touched although it is disabled: the moment to say why.</summary>
    public Action? Refused { get; set; }
    /// <summary>Both come for disabled ones, too; the end comes before the tap.</summary>
    public Action? WentDown { get; set; }
    public Action? WentUp { get; set; }

    /// <summary>Held down it acts again and again.</summary>
    public bool Repeats { get; set; }

    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show();
        }
    } = true;

    public PressState State { get; private set; }

    /// <summary>The moment to change the look.</summary>
    protected virtual void OnState(PressState state) { }

    protected virtual void OnTap() => Tapped?.Invoke();

    /// <summary>What a finger does, from code.</summary>
    public void Press()
    {
        if (Enabled) OnTap(); else Refused?.Invoke();
    }

    void Show()
    {
        var now = !Enabled ? PressState.Disabled : down && !left ? PressState.Pressed : over ? PressState.Hover : chosen ? PressState.Focused : PressState.Normal;
        if (now == State) return;
        State = now;
        OnState(now);
    }

    // ---- touch ----------------------------------------------------------------------------------

    protected override void OnTouchDown(Touch touch)
    {
        (finger, down, left, repeated, chosen) = (touch, true, false, false, false);
        Show();
        if (Repeats) Repeat(Again, RepeatAfter, RepeatEvery);
        WentDown?.Invoke();
    }

    protected override void OnTouchUp(Touch touch)
    {
        down = false;
        StopRepeating(Again);
        Show();
        WentUp?.Invoke();
    }

    protected override void OnTouchClick(Touch touch)
    {
        if (!repeated) Press();
    }

    protected override void OnTouchEnter(Touch touch) { (over, left) = (true, false); Show(); }
    protected override void OnTouchExit(Touch touch) { (over, left) = (false, true); Show(); }

    void Again()
    {
        if (!Enabled) StopRepeating(Again);
        else if (IsUnder(finger!.Position)) { repeated = true; OnTap(); }
    }

    /// <summary>A finger that slides away quickly was never seen to enter, so it cannot be seen to leave.</summary>
    bool IsUnder(Vector2 point) => Matrix3x2.Invert(ToScreen, out var back) && Covers(Vector2.Transform(point, back));

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopRepeating(Again);
        if (chosen) App.Current.Input.Focus = null;
        (down, over, left, chosen) = (false, false, false, false);
        Show();
    }

    // ---- keyboard -------------------------------------------------------------------------------

    // A touch gives the keyboard, too, but then the keys still belong to the game: space must not press the last button again.
    protected override void OnFocusGained() { chosen = !App.Current.Input.WentDown; Show(); }
    protected override void OnFocusLost() { chosen = false; Show(); }

    protected override bool OnKey(Key key, KeyMods mods)
    {
        if (!chosen) return false;
        if (key is not (Key.Enter or Key.Space)) return false;
        Press();
        return true;
    }

    /// <summary>Gives the keyboard to the next one that a finger could touch, in the order of reading.</summary>
    internal static void Walk(App app, int way)
    {
        var all = Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Pressable>())
            .Where(p => p.Enabled && p.Middle is var at && View.Rect.Contains(at.X, at.Y) && app.HitTest(at) == p)
            .OrderBy(p => MathF.Round(p.Middle.Y / 40)).ThenBy(p => p.Middle.X).ToList();
        if (all.Count == 0) return;
        int now = app.Input.Focus is Pressable { chosen: true } focused ? all.IndexOf(focused) : way > 0 ? -1 : 0;
        app.Input.Focus = null;
        app.Input.Focus = all[(now + way + all.Count) % all.Count];
    }

    Vector2 Middle { get { var r = ScreenRect; return new(r.MidX, r.MidY); } }
}
