using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A short message over everything: <c>Toast.Show("收到房租 320", "icons/M1")</c>. There is one at a time; the next one need not wait long.</summary>
public sealed class Toast : Part
{
    const float Stay = 2.4f, Least = 0.8f, Top = 150;

    sealed class Waiting
    {
        public readonly Queue<Toast> Next = [];
        public Toast? Now;
    }

    readonly string text;
    readonly Picture? icon;
    double shown;
    bool leaves;

    Toast(string text, string icon)
    {
        this.text = text;
        TakesTouch = false;
        if (icon != "") Add(this.icon = new Picture(icon).Box(20, 14, 48, 48));
    }

    public static void Show(string text, string icon = "")
    {
        var line = App.Current.Single<Waiting>();
        // Somebody who taps the same thing again and again is told once.
        if (text == "" || line.Now?.text == text && !line.Now.leaves || line.Next.Any(t => t.text == text)) return;
        line.Next.Enqueue(new Toast(text, icon));
        if (line.Now is not { Exists: true }) Come(line);
    }

    static void Come(Waiting line)
    {
        line.Now = null;
        if (!line.Next.TryDequeue(out var next)) return;
        line.Now = next;
        App.Current.Canvas(CanvasLayer.Message).Add(next.Pin(Place.Top, 0, Top));
    }

    public override string Says => text;
    protected override Vector2 Natural => new(Ink.Width(text, Ink.Body, true) + (icon == null ? 80 : 124), 76);
    protected override float Spill => Ink.Reach(8);

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 38, 8);
        Ink.Fill(c, Rect, 38, Pal.Ink);
        Ink.Text(c, text, icon == null ? 40 : 84, Height / 2, Ink.Body, Pal.Cream.Light, true);
    }

    protected override void OnActivated()
    {
        shown = App.Current.Clock.Unscaled;
        Motion.FadeIn(this, 0.18f).Unscaled();
        if (Motion.Less) return;
        Position = new(0, Top - 60);
        this.MoveToY(Top, 0.18f, Ease.OutCubic).Unscaled();
    }

    protected override void Tick()
    {
        var line = App.Current.Single<Waiting>();
        double age = App.Current.Clock.Unscaled - shown;
        if (leaves || age < (line.Next.Count > 0 ? Least : Stay)) return;
        leaves = true;
        Motion.FadeOut(this, 0.2f).Unscaled().Then(() => { DestroyNow(); Come(line); });
    }
}
