using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A knob on its base, led by a finger.</summary>
public sealed class SGDollRocker : Element
{
    const float Reach = 110, Full = 55;
    static readonly Vector2 middle = new(140);

    readonly Picture _rect = new Picture("games/claw/knob").Around(Place.Centre).At(middle.X, middle.Y);

    public SGDollRocker()
    {
        var _container = new Picture("games/claw/knob-base");
        (Size, TakesTouch) = (_container.Size, true);
        Add(_container);
        Add(_rect);
    }

    /// <summary>How far it is drawn, 2 at most; y down.</summary>
    public Vector2 Way { get; private set; }

    protected override void OnTouchDown(Touch touch) => Follow(touch);
    protected override void OnTouchDragMove(Touch touch) => Follow(touch);
    protected override void OnTouchUp(Touch touch) => Draw(default);
    protected override void OnDeactivated() => Draw(default);

    void Follow(Touch touch)
    {
        if (Matrix3x2.Invert(ToScreen, out var back)) Draw(Vector2.Transform(touch.Position, back) - middle);
    }

    void Draw(Vector2 to)
    {
        float far = to.Length();
        if (far > Reach) to *= Reach / far;
        _rect.Position = middle + to;
        Way = to / Full;
    }
}
