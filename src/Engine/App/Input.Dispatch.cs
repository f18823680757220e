using System.Numerics;

namespace Lamplight.Engine;

partial class Input
{
    /// <summary>The element that has the keyboard.</summary>
    public Element? Focus
    {
        get => focus is { IsActive: true } ? focus : null;
        set
        {
            if (focus == value) return;
            var before = focus;
            focus = value;
            before?.Tell(Touched.FocusLost, null);
            value?.Tell(Touched.FocusGained, null);
        }
    }
    Element? focus;

    /// <summary>Where whoever goes with the keys was when something opened over it, the last at the end.</summary>
    internal List<Element> Left { get; } = [];

    void OnDown(App app, Vector2 at, int id)
    {
        if (Find(id) is { IsDown: true } untold) OnLost(app, untold);
        touches.RemoveAll(t => t.Id == id);
        var touch = new Touch(id) { IsDown = true, IsNew = true, Start = at, Position = at, Came = looked, Told = now };
        if (id == 0) (touch.Over, touch.Seeks, mouse) = (mouse.Over, mouse.Seeks, touch);
        touches.Add(touch);
        WentDown = true;
        app.Called(Node.Hook.Arrive).Run(static n => n.RunArrive());
        var hit = app.HitTest(at);
        touch.OverUi = hit != null;
        touch.Dragged = hit?.Handler(Touched.Drag);
        touch.Tapped = touch.Met = hit == null ? app.World.TapAt(at) : null;
        touch.EndsWriting = Focus is TextField { HasWritten: true };
        // What came of the first tap may have taken the keyboard: the second only gives it to a field.
        var next = hit?.Handler(Touched.Keys);
        if (next is TextField || hit == null || !IsSecond(hit, touch)) Focus = next;
        Left.Clear();
        if (Scroll.Catch(hit)) return;
        touch.Pressed = hit?.Handler(Touched.Down | Touched.Up | Touched.Click);
        // A button only shows that it is touched.
        if (hit?.Handler(Touched.Down) is { } went && (went is Pressable || Means(went, touch))) went.Tell(Touched.Down, touch);
    }

    void OnMove(App app, Vector2 at, int id)
    {
        if (Find(id) is not { } touch) return;
        touch.Seeks = true;
        // What it has let go does not follow it.
        if (!touch.IsDown) { touch.Position = at; return; }
        touch.Go(at, now);
        if (!touch.Dragging && Vector2.Distance(at, touch.Start) > DragFrom)
        {
            touch.Dragging = true;
            touch.Dragged?.Tell(Touched.DragBegin, touch);
        }
        else if (touch.Dragging) touch.Dragged?.Tell(Touched.Drag, touch);
    }

    void OnUp(App app, Vector2 at, int id)
    {
        if (Find(id) is not { IsDown: true } touch) return;
        touch.Go(at, now);
        touch.IsDown = false;
        WentUp = true;
        var hit = app.HitTest(at);
        // The one that was pressed hears of the end, wherever the pointer is by now.
        touch.Pressed?.Tell(Touched.Up, touch);
        // A finger is gone before anything comes of it; a mouse stays.
        if (touch.Id != 0) Leave(touch);
        if (IsClick(app, touch, hit) && touch.Pressed?.Handler(Touched.Click) is { } clicked && Means(clicked, touch))
        {
            (last, awaited) = ((clicked, at, looked), 0);
            clicked.Tell(Touched.Click, touch);
        }
        if (touch.Dragging) touch.Dragged?.Tell(Touched.DragEnd, touch);
        if (hit == null && touch.Tapped is { IsActive: true } tapped && Vector2.Distance(at, touch.Start) <= DragFrom && Means(tapped, touch))
        {
            (last, awaited) = ((tapped, at, looked), 0);
            tapped.Tap();
        }
        (touch.Pressed, touch.Dragged, touch.Tapped) = (null, null, null);
        lifted = looked;
    }

    /// <summary>Whether a touch that ends over something has clicked what it has come down on.</summary>
    static bool IsClick(App app, Touch touch, Element? hit)
    {
        // A finger may stroke a button where there is nothing to be pulled.
        if (touch.Dragging) return touch.Pressed is Pressable && !touch.Pulls && IsOn(hit);
        // Who slips over an edge means what he has come down on; so does who presses a sign over somebody who walks on.
        return IsOn(hit) || IsOn(app.HitTest(touch.Start)) || touch.Pressed?.Above<Board>() != null && hit?.Above<Canvas>() == null;

        bool IsOn(Element? at) => at?.Handler(Touched.Down | Touched.Up | Touched.Click) == touch.Pressed;
    }

    /// <summary>It presses nothing, and what it has drawn along is let go where it was taken.</summary>
    void OnLost(App app, Touch touch)
    {
        (touch.Tapped, touch.Position, touch.Lost) = (null, touch.Start, true);
        touch.LetGo();
        OnUp(app, touch.Start, touch.Id);
    }

    void OnWheel(App app, Vector2 at, Vector2 notches)
    {
        mouse.Position = at;
        mouse.Wheel = notches;
        if (app.HitTest(at)?.Handler(Touched.Scroll) is { } list) list.Tell(Touched.Scroll, mouse);
        else Spun += notches;
        mouse.Wheel = default;
    }

    void OnKey(App app, Key key, KeyMods mods, bool again)
    {
        if (!again) pressed.Add(key);
        held.Add(key);
        taken.Remove(key);
        if (key is not (Key.Enter or Key.Space)) (keyed, struck) = ((null, double.NegativeInfinity), double.NegativeInfinity);
        if (Focus?.Pressed(key, mods) == true) { taken.Add(key); return; }
        if (key == Key.Escape && !again) app.GoBack();
        if (key == Key.Enter && !again) app.Agree();
        if (key == Key.Space && !again) app.Listen();
        if (key == Key.Tab) Pressable.Walk(app, mods.HasFlag(KeyMods.Shift) ? -1 : 1);
        if (key is Key.Up or Key.Down) Scroll.Read(app, key == Key.Up ? -1 : 1);
    }

    /// <summary>What lies under the mouse has moved on.</summary>
    internal void Seek() => mouse.Seeks = true;

    void Hover(App app, Touch touch)
    {
        if (!touch.Seeks) return;
        touch.Seeks = false;
        var hit = app.HitTest(touch.Position);
        if (touch == mouse && !touch.IsDown) (below, moved) = (hit, true);
        var over = hit?.Handler(Touched.Enter);
        if (over == touch.Over) return;
        Leave(touch);
        touch.Over = over;
        over?.Tell(Touched.Enter, touch);
    }

    Element? below;
    bool moved;
    Cursor cursor;

    /// <summary>What the mouse looks like over the thing below it.</summary>
    public Cursor Cursor
    {
        get
        {
            if (!moved) return cursor;
            moved = false;
            if (below == null) return cursor = App.Current.World.TapAt(mouse.Position) != null ? Cursor.Hand : Cursor.Arrow;
            var at = below;
            while (at is { Cursor: Cursor.Arrow }) at = at.Parent as Element;
            return cursor = at?.Cursor ?? Cursor.Arrow;
        }
    }

    static void Leave(Touch touch)
    {
        var left = touch.Over;
        touch.Over = null;
        left?.Tell(Touched.Exit, touch);
    }

    Touch? Find(int id) => id == 0 ? mouse : touches.Find(t => t.Id == id);
}
