using System.Numerics;

namespace Lamplight.Engine;

/// <summary>A window on something larger: it follows the finger, runs on and springs back at the ends.</summary>
public class Scroll : Element
{
    /// <summary>Share of its speed that it keeps after a second.</summary>
    const float Glide = 0.05f;
    /// <summary>How quickly it springs back, and how quickly the wheel gets where it wants.</summary>
    const float Spring = 14, WheelSpring = 18;
    const float Notch = 140;

    readonly Element content;
    Vector2 speed, offset, told = new(float.NaN);
    Vector2? goal;
    Scroll? passedTo;
    bool held;

    public Scroll(bool horizontal = false, bool vertical = true)
    {
        (Horizontal, Vertical) = (horizontal, vertical);
        Clips = true;
        base.Add(content = new Element());
    }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; }
    /// <summary>It may be pulled over its ends and springs back.</summary>
    public bool Elastic { get; set; } = true;
    /// <summary>What is looked at. Give it the size of all that lies in it.</summary>
    public Element Content => content;
    public event Action? Scrolled;

    /// <summary>Things to look at go into the contents.</summary>
    public new void Add(Node child) => content.Add(child);

    /// <summary>Lengths a second; 0 stops it.</summary>
    public Vector2 Velocity { get => speed; set { speed = value; goal = null; } }

    /// <summary>How far the contents are moved: 0, 0 shows their beginning.</summary>
    public Vector2 Offset { get => offset; set { goal = null; speed = default; Move(Limit(value)); } }

    /// <summary>The furthest that it goes.</summary>
    public Vector2 Furthest
    {
        get
        {
            var room = content.Size - Size;
            return new(Horizontal ? Math.Max(0, room.X) : 0, Vertical ? Math.Max(0, room.Y) : 0);
        }
    }

    /// <summary>From 0 (left) to 1, and from 1 (top) to 0.</summary>
    public Vector2 Share
    {
        get { var far = Furthest; return new(far.X > 0 ? offset.X / far.X : 0, far.Y > 0 ? 1 - offset.Y / far.Y : 1); }
        set => Offset = new Vector2(value.X, 1 - value.Y) * Furthest;
    }

    /// <summary>Glides there.</summary>
    public void GlideTo(Vector2 offset) { speed = default; goal = Limit(offset); }

    Vector2 Limit(Vector2 v) => Vector2.Clamp(v, default, Furthest);

    void Move(Vector2 to)
    {
        offset = to;
        content.Position = -to;
        if (to == told) return;
        told = to;
        OnScroll();
        Scrolled?.Invoke();
    }

    protected virtual void OnScroll() { }

    protected override void OnTouchDragBegin(Touch touch)
    {
        bool across = MathF.Abs(touch.Position.X - touch.Start.X) > MathF.Abs(touch.Position.Y - touch.Start.Y);
        passedTo = (across ? Horizontal : Vertical) ? null : Parent?.Above<Scroll>();
        if (passedTo != null) { passedTo.OnTouchDragBegin(touch); return; }
        held = true;
        goal = null;
        speed = default;
        Drag(touch);
    }

    protected override void OnTouchDragMove(Touch touch)
    {
        if (passedTo != null) passedTo.OnTouchDragMove(touch); else Drag(touch);
    }

    protected override void OnTouchDragEnd(Touch touch)
    {
        if (passedTo != null) passedTo.OnTouchDragEnd(touch);
        passedTo = null;
        held = false;
    }

    void Drag(Touch touch)
    {
        var way = -touch.Delta * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        var next = offset + way;
        var limit = Limit(next);
        if (!Elastic) { Move(limit); pulled += way; return; }
        // The further it is pulled over the end, the less it gives.
        var over = next - limit;
        Move(limit + new Vector2(Give(offset.X - Limit(offset).X, over.X, way.X), Give(offset.Y - Limit(offset).Y, over.Y, way.Y)));
        pulled += way;
    }

    Vector2 pulled;

    static float Give(float before, float over, float way) =>
        over == 0 ? 0 : Math.Sign(over) != Math.Sign(way) ? over : before + (over - before) / (1 + MathF.Abs(before) / 60);

    protected override void OnTouchScroll(Touch touch)
    {
        var turn = touch.Wheel;
        // A plain wheel moves a list that lies on its side, too.
        if (Horizontal && !Vertical && turn.X == 0) turn = new(-turn.Y, 0);
        var from = goal ?? offset;
        var to = Limit(from + new Vector2(turn.X, -turn.Y) * Notch);
        if (to == from && Parent?.Above<Scroll>() is { } outer) { outer.OnTouchScroll(touch); return; }
        speed = default;
        goal = to;
    }

    protected override void Tick()
    {
        float seconds = App.Current.Clock.UnscaledDelta;
        if (seconds <= 0) return;
        Catch();
        if (held)
        {
            // The way of the last moments decides how far it will fly.
            speed = Vector2.Lerp(speed, pulled / seconds, Math.Min(1, seconds * 18));
            pulled = default;
            return;
        }
        pulled = default;
        if (goal is { } wanted)
        {
            var next = Vector2.Lerp(offset, wanted, 1 - MathF.Exp(-WheelSpring * seconds));
            if (Vector2.DistanceSquared(next, wanted) < 0.25f) { next = wanted; goal = null; }
            Move(next);
            return;
        }
        var limit = Limit(offset);
        if (limit != offset)
        {
            speed *= MathF.Exp(-Spring * seconds);
            var back = Vector2.Lerp(offset + speed * seconds, limit, 1 - MathF.Exp(-Spring * seconds));
            Move(Vector2.DistanceSquared(back, limit) < 0.25f && speed.LengthSquared() < 100 ? limit : back);
            return;
        }
        if (speed.LengthSquared() < 25) { speed = default; return; }
        var flown = offset + speed * seconds;
        Move(Elastic ? flown : Limit(flown));
        speed *= MathF.Pow(Glide, seconds);
        if (!Elastic && Limit(flown) != flown) speed = default;
    }

    /// <summary>A finger on a flying list stops it, and does not tap what lies there.</summary>
    void Catch()
    {
        if (speed == default && goal == null || !App.Current.Input.WentDown) return;
        foreach (var touch in App.Current.Input.Touches)
            if (touch.Phase == TouchPhase.Began && touch.Dragged == this) { if (speed.LengthSquared() > 40000) touch.Dragging = true; Velocity = default; }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        (held, passedTo, goal, speed) = (false, null, null, default);
        Move(Limit(offset));
    }
}
