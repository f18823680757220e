using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A window on something larger: it follows the finger, runs on and springs back at the ends.</summary>
public class Scroll : Element
{
    /// <summary>Share of its speed that it keeps after a second.</summary>
    const float Glide = 0.05f;
    /// <summary>How quickly it springs back, and how quickly the wheel gets where it wants.</summary>
    const float Spring = 14, WheelSpring = 18;
    const float Notch = 140, Larger = 0.25f;
    /// <summary>Round a part that has the keyboard.</summary>
    const float Rim = 12;
    /// <summary>Faster than this a finger means to stop it, not to tap.</summary>
    const float Flying = 200;
    /// <summary>So far a finger has to pull for the next page.</summary>
    const float Turns = 50;

    Vector2 speed, offset, told = new(float.NaN), turned, seen, from;
    Vector2? goal;
    bool held;

    public Scroll(bool horizontal = false, bool vertical = true)
    {
        (Horizontal, Vertical) = (horizontal, vertical);
        Clips = true;
        base.Add(Content = new Element());
    }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; }
    /// <summary>What is looked at. Give it the size of all that lies in it.</summary>
    public Element Content { get; }

    /// <summary>Things to look at go into the contents.</summary>
    public new void Add(Node child) => Content.Add(child);

    /// <summary>Lengths a second; 0 stops it.</summary>
    public Vector2 Velocity { get => speed; set { speed = value; goal = null; } }

    /// <summary>How far the contents are moved: 0, 0 shows their beginning.</summary>
    public Vector2 Offset { get => offset; set { goal = null; speed = default; Move(Limit(value)); } }

    /// <summary>The furthest that it goes.</summary>
    public Vector2 Furthest
    {
        get
        {
            var room = Content.Size * Content.Scale - Size;
            return new(Horizontal ? Math.Max(0, room.X) : 0, Vertical ? Math.Max(0, room.Y) : 0);
        }
    }

    /// <summary>The wheel makes the contents up to so many times larger, in place of moving them; 0 doesn't.</summary>
    public float Zoom { get; init; }

    /// <summary>Length of a page: let go, it comes to rest at a whole one. 0 rests anywhere.</summary>
    public float PageLength { get; init; }

    /// <summary>The page that is seen or comes into sight. Setting it glides there.</summary>
    public int Page
    {
        get => PageAt(goal ?? offset);
        set => GlideTo(new Vector2(Horizontal ? 1 : 0, Horizontal ? 0 : 1) * value * PageLength);
    }

    int PageAt(Vector2 at) => (int)MathF.Round((Horizontal ? at.X : at.Y) / PageLength);

    /// <summary>Glides there.</summary>
    public void GlideTo(Vector2 offset) { speed = default; goal = Limit(offset); }

    Vector2 Limit(Vector2 v) => Vector2.Clamp(v, default, Furthest);

    /// <summary>The contents or the window have become smaller: no empty end stays in sight.</summary>
    protected void Tighten()
    {
        if (!held && Limit(offset) is var inside && inside != offset) Move(inside);
    }

    void Move(Vector2 to)
    {
        offset = to;
        Content.Position = -to;
        if (to == told) return;
        // A list that opens below a resting mouse is not pointed at.
        if (!float.IsNaN(told.X)) App.Current.Input.Seek();
        told = to;
        OnScroll();
    }

    protected virtual void OnScroll() { }

    // ---- touch ----------------------------------------------------------------------------------

    protected override void OnTouchDragBegin(Touch touch)
    {
        var way = Vector2.Abs(touch.Position - touch.Start);
        var far = Furthest;
        if ((way.X > way.Y ? far.X : far.Y) <= 0 && Parent?.Above<Scroll>() is { } outer)
        {
            touch.Dragged = outer;
            outer.OnTouchDragBegin(touch);
            return;
        }
        if (far != default) touch.LetGo();
        (held, from, goal, speed) = (true, offset, null, default);
        Drag(touch);
    }

    protected override void OnTouchDragMove(Touch touch) => Drag(touch);

    protected override void OnTouchDragEnd(Touch touch)
    {
        // Another finger may still have it.
        held = App.Current.Input.Touches.Any(other => other is { IsDown: true, Dragging: true } && other.Dragged == this);
        if (held) return;
        if (PageLength > 0)
        {
            float way = Horizontal ? touch.Start.X - touch.Position.X : touch.Start.Y - touch.Position.Y;
            Page = PageAt(from) + (MathF.Abs(way) < Turns ? 0 : Math.Sign(way));
        }
        else speed = Inside(touch.Speed);
    }

    /// <summary>Along a strip goes only a finger that hardly rises: what lies in it is mostly pulled out.</summary>
    const float Flat = 2;

    /// <summary>Something that lies in it has got a drag. One that means the list is taken over.</summary>
    public bool Takes(Touch touch)
    {
        var way = Vector2.Abs(touch.Position - touch.Start);
        if ((way.X > way.Y * (Horizontal ? Flat : 1) ? Furthest.X : Furthest.Y) <= 0) return false;
        touch.Dragged = this;
        OnTouchDragBegin(touch);
        return true;
    }

    void Drag(Touch touch)
    {
        var way = Inside(touch.Delta);
        var next = offset + way;
        var limit = Limit(next);
        var (before, over) = (offset - Limit(offset), next - limit);
        Move(limit + new Vector2(Give(before.X, over.X, way.X), Give(before.Y, over.Y, way.Y)));
    }

    /// <summary>What a finger's way is for the contents: in a window that is shown smaller it covers more of them.</summary>
    Vector2 Inside(Vector2 way)
    {
        var far = Furthest;
        return Matrix3x2.Invert(ToScreen, out var back) ? -Vector2.TransformNormal(way, back) * new Vector2(far.X > 0 ? 1 : 0, far.Y > 0 ? 1 : 0) : default;
    }

    /// <summary>The further it is pulled over the end, the less it gives.</summary>
    static float Give(float before, float over, float way) =>
        over == 0 ? 0 : Math.Sign(over) != Math.Sign(way) ? over : before + (over - before) / (1 + MathF.Abs(before) / 60);

    protected override void OnTouchScroll(Touch touch)
    {
        var turn = touch.Wheel;
        if (Zoom > 0) { Enlarge(touch.Position, turn.Y); return; }
        // A plain wheel moves a list that lies on its side, too.
        if (Horizontal && !Vertical && turn.X == 0) turn = new(-turn.Y, 0);
        if (PageLength > 0)
        {
            // A touchpad tells of each notch in many small parts.
            turned += turn;
            turn = new(MathF.Round(turned.X), MathF.Round(turned.Y));
            turned -= turn;
            if (turn == default) return;
        }
        var start = goal ?? Limit(offset);
        var to = Limit(start + new Vector2(turn.X, -turn.Y) * (PageLength > 0 ? PageLength : Notch));
        if (to == start && Parent?.Above<Scroll>() is { } outer) { outer.OnTouchScroll(touch); return; }
        if (!held) (speed, goal) = (default, to);
    }

    /// <summary>What lies under the mouse stays there.</summary>
    void Enlarge(Vector2 mouse, float notches)
    {
        if (!Matrix3x2.Invert(ToScreen, out var back)) return;
        var at = Vector2.Transform(mouse, back);
        float before = Content.Scale.X, now = Math.Clamp(before + notches * Larger, 1, Zoom);
        Content.Scale = new(now);
        Offset = (offset + at) * (now / before) - at;
    }

    /// <summary>The wheel was turned over something that belongs to it.</summary>
    public void Roll(Touch touch) => OnTouchScroll(touch);

    // ---- keyboard -------------------------------------------------------------------------------

    internal bool Holds(Node? inner)
    {
        for (; inner != null; inner = inner.Parent)
            if (inner == this) return true;
        return false;
    }

    internal bool Runs(Vector2 way) => Vector2.Dot(Furthest, Vector2.Abs(way)) > 0;

    /// <summary>A little further, and how far that was.</summary>
    internal Vector2 Pass(Vector2 way)
    {
        var before = Content.ScreenRect;
        Offset = (goal ?? offset) + way * (PageLength > 0 ? PageLength : Notch);
        var now = Content.ScreenRect;
        return new(before.Left - now.Left, before.Top - now.Top);
    }

    /// <summary>The edge cuts nothing of a part.</summary>
    internal void Uncover(Element part)
    {
        SKRect own = part.ScreenRect, all = ScreenRect;
        own.Inflate(Rim, Rim);
        Vector2 before = new(Math.Min(0, own.Left - all.Left), Math.Min(0, own.Top - all.Top)), behind = new(Math.Max(0, own.Right - all.Right), Math.Max(0, own.Bottom - all.Bottom));
        if (PageLength == 0 && before + behind != default) GlideTo(offset + before + behind);
    }

    /// <summary>Where nothing is chosen the arrow keys move the largest list in sight.</summary>
    internal static void Read(App app, int way)
    {
        var list = Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Scroll>())
            .Where(s => s.Runs(Vector2.UnitY) && s.ScreenRect is var r && s.Holds(app.HitTest(new(r.MidX, r.MidY)))).MaxBy(s => s.Height);
        list?.GlideTo((list.goal ?? list.offset) + new Vector2(0, way * (list.PageLength > 0 ? list.PageLength : Notch)));
    }

    // ---- movement -------------------------------------------------------------------------------

    protected override void Tick()
    {
        float seconds = App.Current.Clock.UnscaledDelta;
        if (seconds <= 0 || held) return;
        if (goal is { } wanted)
        {
            var next = Vector2.Lerp(offset, wanted, 1 - MathF.Exp(-WheelSpring * seconds));
            if (Vector2.DistanceSquared(next, wanted) < 0.25f) { next = wanted; goal = null; }
            Move(next);
            return;
        }
        var far = Furthest;
        if (speed == default && Limit(offset) == offset) return;
        (float x, speed.X) = Fly(offset.X, speed.X, far.X, seconds);
        (float y, speed.Y) = Fly(offset.Y, speed.Y, far.Y, seconds);
        Move(new(x, y));
    }

    (float At, float Speed) Fly(float at, float speed, float far, float seconds)
    {
        float limit = Math.Clamp(at, 0, far);
        if (limit == at)
        {
            if (MathF.Abs(speed) < 15) return (at, 0);
            float way = Vectors.Glide(speed, Glide, seconds);
            limit = Math.Clamp(at + way, 0, far);
            speed *= MathF.Pow(Glide, seconds);
            if (limit == at + way) return (limit, speed);
            if (far == 0) return (limit, 0);
            // Beyond the end it is held back, also for the rest of a long frame.
            seconds *= 1 - (limit - at) / way;
            at = limit;
        }
        float left = MathF.Exp(-Spring * seconds);
        at = limit + (at - limit + speed * seconds) * left;
        speed *= left;
        return MathF.Abs(at - limit) < 0.5f && MathF.Abs(speed) < 10 ? (limit, 0) : (at, speed);
    }

    /// <summary>A finger on a flying list stops it, and does not press what lies there. A page that turns goes on.</summary>
    /// <returns>One was on its way.</returns>
    internal static bool Catch(Element? under)
    {
        bool flew = false;
        for (Node? at = under; at != null; at = at.Parent)
        {
            if (at is not Scroll { PageLength: 0 } list) continue;
            flew |= list.speed.LengthSquared() > Flying * Flying;
            list.Velocity = default;
        }
        return flew;
    }

    protected override void LateTick()
    {
        if (seen == Size) return;
        seen = Size;
        Tighten();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        (held, goal, speed, turned) = (false, null, default, default);
        // Who comes back begins at the beginning.
        offset = Content.Position = default;
        Content.Scale = Vector2.One;
        told = new(float.NaN);
    }
}
