using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// Panels without a mouse: Tab puts the honey ring round a control, Tab and the arrows move it on, Enter or space presses.
/// A touch takes the ring away, so that keys belong to the games again.
/// </summary>
sealed class Keyboard : Node
{
    static readonly (Key Key, Vector2 Way)[] arrows = [(Key.Left, new(-1, 0)), (Key.Right, new(1, 0)), (Key.Up, new(0, -1)), (Key.Down, new(0, 1))];

    Control? at;

    public static void Watch()
    {
        var keyboard = App.Current.Single<Keyboard>();
        if (keyboard.Parent == null) App.Current.Root.Add(keyboard);
    }

    public static bool IsAt(Control control) => App.Current.Single<Keyboard>().at == control;

    protected override void Tick()
    {
        var input = App.Current.Input;
        if (at is { IsActive: false } || input.WentDown) at = null;
        if (input.Pressed(Key.Tab)) Next();
        if (at == null || input.Focus != null) return;
        foreach (var (key, way) in arrows)
            if (input.Pressed(key)) Go(way);
        if (input.Pressed(Key.Enter) || input.Pressed(Key.Space)) at.Tap();
    }

    void Next()
    {
        App.Current.Input.Focus = null;
        var all = Reachable();
        at = all.Count == 0 ? null : all[(all.IndexOf(at!) + 1) % all.Count];
    }

    /// <summary>To the nearest control in a direction; what lies aside counts as further away.</summary>
    void Go(Vector2 way)
    {
        var from = Middle(at!);
        var best = float.MaxValue;
        foreach (var control in Reachable())
        {
            var step = Middle(control) - from;
            float ahead = Vector2.Dot(step, way), aside = (step - way * ahead).Length();
            if (ahead < 8 || ahead + 3 * aside >= best) continue;
            (at, best) = (control, ahead + 3 * aside);
        }
    }

    /// <summary>What a finger could touch now, in the order of reading.</summary>
    static List<Control> Reachable()
    {
        var app = App.Current;
        return [.. Enum.GetValues<CanvasLayer>().SelectMany(layer => app.Canvas(layer).All<Control>())
            .Where(c => c.Tapped != null && View.Rect.Contains(Middle(c).X, Middle(c).Y) && app.HitTest(Middle(c)) == c)
            .OrderBy(c => MathF.Round(Middle(c).Y / 40)).ThenBy(c => Middle(c).X)];
    }

    static Vector2 Middle(Control control) => new(control.ScreenRect.MidX, control.ScreenRect.MidY);

    /// <summary>The ring round the control that has the keyboard.</summary>
    public static void Draw(SKCanvas canvas, SKRect r, float radius)
    {
        Ink.Rim(canvas, r.Grown(7), radius + 7, Pal.Ink, 2.5f);
        Ink.Rim(canvas, r.Grown(4), radius + 4, Pal.Honey.Base, 5);
    }
}
