using System.Numerics;

namespace Lamplight.Engine;

/// <summary>A value from 0 to 1 that follows the finger.</summary>
public class SliderBase : Pressable
{
    /// <summary>Tells of every change, also of those from code.</summary>
    public float Value
    {
        get;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (field == value) return;
            field = value;
            OnValue(value);
            Changed?.Invoke(value);
        }
    }

    public Action<float>? Changed { get; set; }
    /// <summary>How far an arrow key moves it.</summary>
    public float KeyStep { get; set; } = 0.05f;

    protected virtual void OnValue(float value) { }

    /// <summary>The value that a point of the own rectangle stands for.</summary>
    protected virtual float ValueAt(Vector2 point) => Width > 0 ? point.X / Width : 0;

    void Follow(Touch touch)
    {
        if (Enabled && Matrix3x2.Invert(ToScreen, out var back)) Value = ValueAt(Vector2.Transform(touch.Position, back));
    }

    protected override void OnTouchDown(Touch touch) { base.OnTouchDown(touch); Follow(touch); }
    protected override void OnTouchDragBegin(Touch touch) => Follow(touch);
    protected override void OnTouchDragMove(Touch touch) => Follow(touch);

    protected override bool OnKey(Key key, KeyMods mods)
    {
        if (State != PressState.Focused || key is not (Key.Left or Key.Right)) return base.OnKey(key, mods);
        Value += key == Key.Left ? -KeyStep : KeyStep;
        return true;
    }
}
