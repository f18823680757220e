using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// A finger pulls the view along the place; let go, it glides on for a while.
partial class GameRenderManager
{
    /// <summary>The view runs ahead of the finger by this much.</summary>
    const float Lead = 1.4f;
    /// <summary>Share of its speed that the view keeps after a second without a finger.</summary>
    const float Glide = 0.004f;
    /// <summary>Share of a finger's speed that it goes on with.</summary>
    const float Swing = 0.86f;

    float speed;
    (float From, float To) range;
    /// <summary>What a page at the side had taken when the range was found.</summary>
    float claimed;

    /// <summary>False while a finger does something else than moving the view.</summary>
    public bool _areaDrag = true;
    /// <summary>What begins on a panel does not move the view.</summary>
    internal bool _checkDragUI = true;

    static Camera Camera => App.Current.World.Camera;

    void FindRange()
    {
        claimed = App.Current.Claimed;
        if (CurrentArea != null) range = CurrentArea.CameraRange(part => Enum.TryParse<EnumArea>(part, out var area) && !GameManager.game.Apartment.IsAreaUnlocked(area));
    }

    /// <summary>How near the view can come to a point.</summary>
    public float Near(float x) => Math.Clamp(x, range.From, range.To);

    public void ResetCamera() => ResetCamera(CurrentArea?.Start ?? 0);

    public void ResetCamera(float x)
    {
        (speed, companion, Aim) = (0, null, x);
        Camera.Position = Rest;
    }

    /// <summary>What the player looks at. Where the window is so wide that the place ends, the view can't go there, but it comes back to it.</summary>
    public float Aim { get; private set; }

    /// <summary>Where the view lies when nothing brings it closer.</summary>
    public Vector2 Rest => new(Near(Aim), (CurrentArea?.ViewHeight ?? 0) - sunk);

    protected override void OnWindowChange() => Reframe();

    void Reframe()
    {
        FindRange();
        Camera.Position.X = Near(Aim);
    }

    /// <summary>The view lies lower by so much, to make room for what covers the foot of the window.</summary>
    internal float Sinks;
    float sunk;

    void Sink(float seconds)
    {
        if (sunk == Sinks) return;
        float way = Sinks - sunk, step = Ui.Motion.Less || MathF.Abs(way) < 0.01f ? way : way * (1 - MathF.Pow(0.86f, seconds * 60));
        Camera.Position.Y -= step;
        sunk = step == way ? Sinks : sunk + step;
    }

    /// <summary>Shows somebody, and goes along with him until the player moves the view or touches anything.</summary>
    public void GoAlong(AgentData who, float x)
    {
        ResetCamera(x);
        companion = who;
    }

    /// <summary>He may go so far from the middle, and is caught up with at this speed.</summary>
    const float Leash = 1.6f, Pace = 2.5f;
    AgentData? companion;

    void Accompany(float seconds)
    {
        if (People.Find(companion!) is not { } figure) { companion = null; return; }
        float away = figure.Feet.X - Camera.Position.X, missing = MathF.Abs(away) - Leash;
        if (missing > 0) OnAreaMove(MathF.Sign(away) * Math.Min(missing, Pace * seconds));
    }

    /// <summary>Moves the view and returns how far it really went.</summary>
    public float OnAreaMove(float delta)
    {
        float before = Camera.Position.X;
        Camera.Position.X = Near(before + delta);
        float moved = Camera.Position.X - before;
        if (moved != 0) Aim = Camera.Position.X;
        return moved;
    }

    /// <summary>Units in a second while an arrow key is down, and what a notch of the wheel adds.</summary>
    const float Stride = 14, Notch = 14;

    static bool IsCovered(Vector2 at) => App.Current.HitTest(at) is { } hit && hit.Above<Canvas>() != null && !IsBeside(hit, at);

    /// <summary>The house beside a page can be looked at as always.</summary>
    static bool IsBeside(Element? hit, Vector2 at) => hit?.Above<Page>()?.LeavesFree(at) == true;

    /// <summary>Arrow keys and the wheel move the view, too, unless a panel lies over it.</summary>
    void Push(float seconds)
    {
        var input = App.Current.Input;
        float keys = (input.IsLeft(Key.Right) ? 1 : 0) - (input.IsLeft(Key.Left) ? 1 : 0), wheel = input.Spun.X - input.Spun.Y;
        if (keys == 0 && wheel == 0 || !_areaDrag || _checkDragUI && IsCovered(new(Math.Min(View.Rect.MidX, View.Seen.Right - App.Current.Claimed - 1), View.Rect.MidY))) return;
        companion = null;
        speed = keys != 0 ? speed + (keys * Stride - speed) * Math.Min(1, 8 * seconds) : speed + wheel * Notch;
    }

    /// <summary>The finger that the view follows, whatever others do meanwhile.</summary>
    Touch? Leading()
    {
        Touch? rests = null;
        foreach (var touch in App.Current.Input.Touches)
        {
            if (_checkDragUI && touch.OverUi && !IsBeside(touch.Pressed, touch.Start)) continue;
            if (touch.Dragging) return touch;
            rests ??= touch;
        }
        return rests;
    }

    protected override void LateTick()
    {
        float seconds = App.Current.Clock.Delta;
        if (CurrentArea == null) return;
        if (claimed != App.Current.Claimed) Reframe();
        if (seconds <= 0) return;
        Sink(seconds);
        // Whoever reaches for something wants it to keep still.
        if (App.Current.Input.WentDown && UITutorial.Shown?.Plays != true) companion = null;
        if (_controlMode == ControlMode.Character) { Guide(); return; }
        if (_areaDrag && Leading() is { } touch)
        {
            float wanted = touch.Dragging ? -touch.Moved.X / World.Unit * Lead : 0, moved = OnAreaMove(wanted);
            if (CurrentArea is AreaRoom room) room.Pull(touch, wanted - moved);
            speed = touch.Dragging ? -touch.Speed.X / World.Unit * Swing : 0;
            return;
        }
        Push(seconds);
        if (companion != null) Accompany(seconds);
        if (MathF.Abs(speed) < 0.05f) { speed = 0; return; }
        if (OnAreaMove(Vectors.Glide(speed, Glide, seconds)) == 0) speed = 0;
        speed *= MathF.Pow(Glide, seconds);
    }
}
