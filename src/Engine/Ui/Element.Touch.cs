using System.Collections.Concurrent;
using System.Numerics;

namespace Lamplight.Engine;

[Flags]
enum Touched
{
    Down = 1, Up = 2, Click = 4, Enter = 8, Exit = 16, DragBegin = 32, Drag = 64, DragEnd = 128, Scroll = 256, Keys = 512, FocusGained = 1024, FocusLost = 2048,
}

partial class Element
{
    // Whoever overrides one of these hooks gets the touches of that kind; the rest goes on to the parents.
    protected virtual void OnTouchDown(Touch touch) { }
    /// <summary>Comes to the pressed element also when the pointer has left it.</summary>
    protected virtual void OnTouchUp(Touch touch) { }
    /// <summary>Pressed and released on this element, without a drag.</summary>
    protected virtual void OnTouchClick(Touch touch) { }
    protected virtual void OnTouchEnter(Touch touch) { }
    protected virtual void OnTouchExit(Touch touch) { }
    protected virtual void OnTouchDragBegin(Touch touch) { }
    protected virtual void OnTouchDragMove(Touch touch) { }
    protected virtual void OnTouchDragEnd(Touch touch) { }
    protected virtual void OnTouchScroll(Touch touch) { }

    /// <summary>Whether the second tap of a double tap is meant for this.</summary>
    /// <param name="both">It has had the first one, too.</param>
    protected internal virtual bool TakesSecond(bool both) => true;
    /// <summary>It spends something, or does what can't be undone: whoever taps or presses a key on and on does not mean it when it has just come.</summary>
    public bool Costs { get; set; }

    /// <summary>Overridden by what can have the keyboard; true when the key was used.</summary>
    protected virtual bool OnKey(Key key, KeyMods mods) => false;
    /// <summary>Who goes from one thing to the next with the keys stops here.</summary>
    protected internal virtual bool TakesKeys => false;
    protected virtual void OnText(string text) { }
    protected virtual void OnComposition(string text, int caret) { }
    protected virtual void OnFocusGained() { }
    protected virtual void OnFocusLost() { }

    /// <summary>Null: only what reacts to touches stops them. True stops them without reacting, false lets them through to what lies behind.</summary>
    public bool? TakesTouch;
    /// <summary>False: neither this element nor what hangs on it reacts to anything, touches go through.</summary>
    public bool Touchable = true;

    /// <summary>How the mouse looks over it; an arrow leaves that to what it lies on.</summary>
    protected internal virtual Cursor Cursor => Cursor.Arrow;

    /// <summary>Larger than the rectangle where a small part must be easy to hit.</summary>
    protected virtual float TouchMargin => 0;
    /// <summary>The own form, for round or pierced elements. What stops all touches of the view stops them beside it, too.</summary>
    protected virtual bool Covers(Vector2 point)
    {
        var s = Size;
        if (TakesTouch == true && s.X >= View.Width && s.Y >= View.Height) return true;
        float m = TouchMargin;
        return point.X >= -m && point.Y >= -m && point.X < s.X + m && point.Y < s.Y + m;
    }

    /// <summary>The front element under a point that stops touches.</summary>
    internal Element? Hit(Vector2 above)
    {
        if (!Active || !Touchable || !Matrix3x2.Invert(Local, out var back)) return null;
        var point = Vector2.Transform(above, back);
        var inside = Covers(point);
        if (Clips && !inside) return null;
        for (int i = Children.Count - 1; i >= 0; i--)
            if (Children[i] is Element child && child.Hit(point) is { } hit) return hit;
        return inside && (TakesTouch ?? Kinds != 0) ? this : null;
    }

    /// <summary>This element or the nearest one above that reacts to a kind of touch.</summary>
    internal Element? Handler(Touched kind)
    {
        for (var at = this; at != null; at = at.Parent as Element)
            if ((at.Kinds & kind) != 0) return at;
        return null;
    }

    internal void Tell(Touched what, Touch? touch)
    {
        if (!IsActive && what is not (Touched.Up or Touched.Exit or Touched.DragEnd or Touched.FocusLost)) return;
        try
        {
            switch (what)
            {
                case Touched.Down: OnTouchDown(touch!); break;
                case Touched.Up: OnTouchUp(touch!); break;
                case Touched.Click: OnTouchClick(touch!); break;
                case Touched.Enter: OnTouchEnter(touch!); break;
                case Touched.Exit: OnTouchExit(touch!); break;
                case Touched.DragBegin: OnTouchDragBegin(touch!); break;
                case Touched.Drag: OnTouchDragMove(touch!); break;
                case Touched.DragEnd: OnTouchDragEnd(touch!); break;
                case Touched.Scroll: OnTouchScroll(touch!); break;
                case Touched.FocusGained: OnFocusGained(); break;
                case Touched.FocusLost: OnFocusLost(); break;
            }
        }
        catch (Exception e) { Log.Error(e); }
    }

    internal void Typed(string text) => OnText(text);
    internal void Composed(string text, int caret) => OnComposition(text, caret);
    internal bool Pressed(Key key, KeyMods mods) => OnKey(key, mods);

    static readonly ConcurrentDictionary<Type, Touched> kinds = new();

    Touched Kinds => kinds.GetOrAdd(GetType(), static t =>
    {
        Touched all = 0;
        foreach (var (hook, kind) in new[]
                 {
                     (nameof(OnTouchDown), Touched.Down), (nameof(OnTouchUp), Touched.Up), (nameof(OnTouchClick), Touched.Click),
                     (nameof(OnTouchEnter), Touched.Enter), (nameof(OnTouchExit), Touched.Enter), (nameof(OnTouchDragBegin), Touched.Drag),
                     (nameof(OnTouchDragMove), Touched.Drag), (nameof(OnTouchDragEnd), Touched.Drag), (nameof(OnTouchScroll), Touched.Scroll),
                     (nameof(OnKey), Touched.Keys),
                 })
            if (Overrides(t, hook, typeof(Element))) all |= kind;
        return all;
    });
}

partial class App
{
    /// <summary>The front element under a point of the view that stops touches: panels from the top one down, then signs in the scene.</summary>
    public Element? HitTest(Vector2 at)
    {
        for (int i = canvases.Length - 1; i >= 0; i--)
            if (canvases[i].Hit(at) is { } hit) return hit;
        return World.HitBoards(at);
    }
}
