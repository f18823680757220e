using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A short message over everything: <c>Toast.Show("收到房租 320", "icons/M1")</c>. There is one at a time.</summary>
public sealed class Toast : Part
{
    readonly string text;
    readonly bool pictured;

    public Toast(string text, string icon = "")
    {
        (this.text, pictured) = (text, icon != "");
        TakesTouch = false;
        if (pictured) Add(new Picture(Ink.Icon(icon)).Box(20, 14, 48, 48));
    }

    public static void Show(string text, string icon = "") => App.Current.Single<Messages>().Add(text, icon);

    public override string Says => text;
    protected override Vector2 Natural => new(Ink.Width(text, Ink.Body, true) + (pictured ? 124 : 80), 76);
    protected override float Spill => Ink.Reach(8);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 38, 8);
        Ink.Fill(c, Rect, 38, Pal.Ink);
        Ink.Text(c, text, pictured ? 84 : 40, Height / 2, Ink.Body, Pal.Cream.Light, true);
    }
}

/// <summary>Lets messages come one after the other; while others wait, each stays only as long as it takes to read.</summary>
sealed class Messages : Node
{
    const float Stay = 2.4f, Least = 0.8f, Top = 150;

    readonly Queue<Toast> next = [];
    Toast? now;
    double since;
    bool leaves;

    public void Add(string text, string icon)
    {
        if (Parent == null) App.Current.Root.Add(this);
        // Somebody who taps the same thing again and again is told once.
        if (text == "" || now?.Says == text && !leaves || next.Any(t => t.Says == text)) return;
        next.Enqueue(new Toast(text, icon));
        if (now == null) Come();
    }

    void Come()
    {
        leaves = false;
        if (!next.TryDequeue(out now)) return;
        since = App.Current.Clock.Unscaled;
        App.Current.Canvas(CanvasLayer.Message).Add(now.Pin(Place.Top, 0, Top));
        Motion.FadeIn(now, 0.18f).Unscaled();
        if (Motion.Less) return;
        now.Position.Y = Top - 60;
        now.MoveToY(Top, 0.18f, Ease.OutCubic).Unscaled();
    }

    protected override void Tick()
    {
        // It was swept away with all panels.
        if (now is { Exists: false }) Come();
        if (now == null || leaves || App.Current.Clock.Unscaled - since < (next.Count > 0 ? Least : Stay)) return;
        leaves = true;
        Motion.FadeOut(now, 0.2f).Unscaled().Then(() => { now.Destroy(); Come(); });
    }
}
