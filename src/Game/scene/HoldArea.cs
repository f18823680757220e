using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A box of the scene that can be tapped, and does something else when the finger stays on it.</summary>
public sealed class HoldArea : TapArea
{
    public Action? Held;
}

/// <summary>Watches whether a finger stays on a thing of the scene.</summary>
sealed class Holding : Node
{
    const float Long = 0.5f;
    /// <summary>A mere tap shows no ring. Near the sides of the view the thing would slip out of it.</summary>
    const float Tap = 0.12f, Side = 30;
    /// <summary>Whoever lets go later than that has thought better of it: it was no tap either.</summary>
    const float Late = 0.25f;
    /// <summary>A finger that slides so far sideways wants to move the view.</summary>
    const float Slip = 20;

    HoldArea? under;
    Vector2 start;
    float time;
    HoldRing? ring;

    static bool MayCarry => GameManager.SelfSave && !UIManager.InTutorial;

    protected override void Tick()
    {
        Watch();
        if (under != null && time > Tap && MayCarry)
        {
            if (ring == null) Add(ring = new HoldRing { Position = App.Current.World.Camera.ToWorld(start) });
            ring.Share = (time - Tap) / (Long - Tap);
        }
        else
        {
            ring?.Destroy();
            ring = null;
        }
    }

    void Watch()
    {
        var app = App.Current;
        if (app.Input.Touches.Count == 0 || app.Input.Touches.Where(t => !t.OverUi).ToList() is not [var touch]) { under = null; return; }
        if (touch.IsNew) (under, start, time) = (app.World.TapAt(touch.Start, nearest: true) as HoldArea, touch.Start, 0);
        if (under is not { IsActive: true, Held: not null }) { under = null; return; }
        if (!touch.IsDown || start.X < View.Seen.Left + Side || start.X > View.Seen.Right - Side || MathF.Abs(touch.Position.X - start.X) >= Slip) { under = null; return; }
        // It may have come at the very end of the frame.
        if (!touch.IsNew) time += app.Clock.Delta;
        bool stays = time + app.Clock.Delta / 2 >= Long;
        if (MayCarry && (stays || time > Late && touch.Tapped == under)) touch.Tapped = null;
        if (!stays) return;
        var held = under.Held;
        under = null;
        App.Guard(held);
    }
}
