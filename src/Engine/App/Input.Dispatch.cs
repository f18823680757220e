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

    void OnDown(App app, Vector2 at, int id)
    {
        var touch = Find(id, at);
        if (touches.Contains(touch)) OnLost(app, touch);     // nobody has told of its end
        (touch.Phase, touch.IsNew, touch.Start, touch.Position, touch.Delta, touch.Moved, touch.Dragging, touch.Lost) = (TouchPhase.Began, true, at, at, default, default, false, false);
        if (!touches.Contains(touch)) touches.Add(touch);
        WentDown = true;
        var hit = app.HitTest(at);
        touch.OverUi = hit != null;
        touch.Pressed = hit?.Handler(Touched.Down | Touched.Up | Touched.Click);
        touch.Dragged = hit?.Handler(Touched.Drag);
        touch.Tapped = hit == null ? app.World.TapAt(at) : null;
        Focus = hit?.Handler(Touched.Keys);
        hit?.Handler(Touched.Down)?.Tell(Touched.Down, touch);
    }

    void OnMove(App app, Vector2 at, int id)
    {
        var touch = Find(id, at);
        touch.Delta = at - touch.Position;
        touch.Moved += touch.Delta;
        touch.Position = at;
        if (!touches.Contains(touch)) { Hover(app, touch); return; }
        touch.Phase = TouchPhase.Moved;
        if (!touch.Dragging && Vector2.Distance(at, touch.Start) > DragFrom)
        {
            touch.Dragging = true;
            touch.Dragged?.Tell(Touched.DragBegin, touch);
        }
        else if (touch.Dragging) touch.Dragged?.Tell(Touched.Drag, touch);
        Hover(app, touch);
    }

    void OnUp(App app, Vector2 at, int id)
    {
        var touch = touches.Find(t => t.Id == id && t.Phase != TouchPhase.Ended);
        if (touch == null) return;
        touch.Delta = at - touch.Position;
        touch.Moved += touch.Delta;
        touch.Position = at;
        touch.Phase = TouchPhase.Ended;
        WentUp = true;
        var hit = app.HitTest(at);
        // The one that was pressed hears of the end, wherever the pointer is by now.
        touch.Pressed?.Tell(Touched.Up, touch);
        // A finger may slip on a button, or stroke it, where there is nothing to be pulled.
        bool taps = !touch.Dragging || touch.Pressed is Pressable { Held: null } && !Follows(touch.Dragged);
        if (taps && touch.Pressed != null && hit?.Handler(Touched.Down | Touched.Up | Touched.Click) == touch.Pressed
            && touch.Pressed.Handler(Touched.Click) is { } clicked)
        {
            if (!IsSecond(clicked, at) || clicked.TakesSecond(clicked == last.On))
            {
                (last, awaited) = ((clicked, at, looked), 0);
                clicked.Tell(Touched.Click, touch);
            }
        }
        if (touch.Dragging) touch.Dragged?.Tell(Touched.DragEnd, touch);
        if (touch.Tapped is { IsActive: true } tapped && Vector2.Distance(at, touch.Start) < TapArea.Tolerance && hit == null && (!IsSecond(tapped, at) || tapped == last.On && !tapped.Once))
        {
            (last, awaited) = ((tapped, at, looked), 0);
            tapped.Tap();
        }
        (touch.Pressed, touch.Dragged, touch.Tapped, touch.Dragging) = (null, null, null, false);
        lifted = looked;
        if (touch.Id != 0) Leave(touch);
    }

    /// <summary>Something goes along with the finger. A list that is all in sight does not.</summary>
    static bool Follows(Element? dragged)
    {
        for (; dragged != null; dragged = (dragged.Parent as Element)?.Handler(Touched.Drag))
            if (dragged is not Scroll { Furthest: { X: <= 0, Y: <= 0 } }) return true;
        return false;
    }

    /// <summary>It presses nothing, and what it has drawn along is let go where it was taken.</summary>
    void OnLost(App app, Touch touch)
    {
        (touch.Tapped, touch.Position, touch.Lost) = (null, touch.Start, true);
        touch.LetGo();
        OnUp(app, touch.Start, touch.Id);
    }

    internal const float Double = 0.5f;
    const float Near = 30, Glance = 0.1f;
    /// <summary>Whoever still taps on after so long has read what it costs, and means it. So far his finger strays meanwhile.</summary>
    const float Read = 1, Strays = 100;
    /// <summary>How long there has been something to see: while a place is being made ready the picture stands still.</summary>
    double looked;
    /// <summary>How long since the last tap the server was asked, and nothing new was to be seen.</summary>
    double awaited;
    /// <summary>The last tap that was heard.</summary>
    (Node? On, Vector2 At, double Time) last;
    /// <summary>When the last finger left, whatever came of it.</summary>
    double lifted;

    /// <summary>Some people tap everything twice. What has come under the finger in between, they have not seen yet; what they press again they know.</summary>
    bool IsSecond(Node on, Vector2 at)
    {
        bool known = on == last.On, spends = !known && on is Element { Costs: true };
        double seen = looked - last.Time - (known ? 0 : awaited);
        return seen < (spends && looked - lifted < Double ? Read : Double) && Vector2.Distance(at, last.At) < (spends ? Strays : Near);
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
        if (Focus?.Pressed(key, mods) == true) { taken.Add(key); return; }
        if (key == Key.Escape && !again) app.GoBack();
        if (key == Key.Enter && !again) app.Agree();
        if (key == Key.Space && !again) app.Listen();
        if (key == Key.Tab) Pressable.Walk(app, mods.HasFlag(KeyMods.Shift) ? -1 : 1);
    }

    void Hover(App app, Touch touch)
    {
        var hit = app.HitTest(touch.Position);
        if (touch == mouse && !touches.Contains(touch)) (below, moved) = (hit, true);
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
            // Asked once a frame, however often it has moved.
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

    Touch Find(int id, Vector2 at) => id == 0 ? mouse : touches.Find(t => t.Id == id) ?? new Touch(id) { Position = at };
}
