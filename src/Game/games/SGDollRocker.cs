using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A knob on its base, led by a finger.</summary>
public sealed class SGDollRocker : Element
{
    const float Full = 55;
    static readonly Vector2 middle = new(140);

    readonly float reach;
    Touch? finger;
    readonly Picture _rect = new Picture("games/claw/knob").Around(Place.Centre).At(middle.X, middle.Y);

    /// <param name="reach">How far it can be drawn.</param>
    public SGDollRocker(float reach)
    {
        this.reach = reach;
        var _container = new Picture("games/claw/knob-base");
        (Size, TakesTouch) = (_container.Size, true);
        Add(_container);
        Add(_rect);
    }

    /// <summary>How far it is drawn, y down; 1 is the ordinary speed of what it leads.</summary>
    public Vector2 Way { get; private set; }

    protected override void OnTouchDown(Touch touch) => finger ??= touch;
    protected override void OnTouchUp(Touch touch) { if (touch == finger) finger = null; }
    protected override void OnDeactivated() => finger = null;

    protected override void Tick()
    {
        var to = finger != null && Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(finger.Position, back) - middle : default;
        float far = to.Length();
        if (far > reach) to *= reach / far;
        _rect.Position = middle + to;
        Way = to / Full;
    }
}
