using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A short message over everything, which goes by itself: <c>Toast.Show("收到房租 320", "M1")</c>.</summary>
public sealed class Toast : Part
{
    const float Widest = 900, Least = 76, Side = 40;

    readonly Label words;
    readonly bool pictured;

    public Toast(string text, string icon = "")
    {
        (Says, pictured) = (text, icon != "");
        TakesTouch = false;
        Add(words = new(Ink.OnDark(text), Ink.Body, true) { Colour = Pal.Cream.Light, Wrap = true });
        if (pictured) Add(new Picture(Ink.Icon(icon)).Pin(Place.Left, 20).Sized(48, 48));
    }

    /// <param name="stay">Seconds until it leaves.</param>
    public static void Show(string text, string icon = "", float stay = Messages.Usual) => App.Current.Single<Messages>().Add(text, icon, stay);

    public override string Says { get; }
    protected override float Spill => Ink.Reach(8);

    float Left => pictured ? 84 : Side;

    protected override Vector2 Natural
    {
        get
        {
            float wide = Math.Min(Widest, MathF.Ceiling(words.Preferred.X) + 1);
            return new(wide + Left + Side, Math.Max(Least, words.HeightFor(wide) + 32));
        }
    }

    protected override void Paint(SKCanvas c)
    {
        words.Box(Left, 0, Width - Left - Side, Height);
        Ink.Shadow(c, Rect, Least / 2, 8);
        Ink.Fill(c, Rect, Least / 2, Pal.Ink);
    }
}

/// <summary>
/// Several messages stand below each other, each in the first gap that is large enough. When there is none, those on the screen leave as soon as they have been read.
/// </summary>
sealed class Messages : Node
{
    public const float Usual = 3;
    const float Read = 1, Top = 150, Lowest = 580, Gap = 16;

    sealed class Shown(Toast toast, float stay)
    {
        public readonly Toast Toast = toast;
        public readonly float Stay = stay;
        public float Y;
        public double Since;
        public bool Leaves;
    }

    /// <summary>From the top down.</summary>
    readonly List<Shown> now = [];
    readonly Queue<Shown> next = [];

    public void Add(string text, string icon, float stay)
    {
        if (Parent == null) App.Current.Root.Add(this);
        // Somebody who taps the same thing again and again is told once.
        if (text == "" || now.Exists(m => m.Toast.Says == text && !m.Leaves) || next.Any(m => m.Toast.Says == text)) return;
        next.Enqueue(new(new Toast(text, icon), stay));
        Fill();
    }

    void Fill()
    {
        while (next.TryPeek(out var message))
        {
            float high = message.Toast.Height;
            message.Y = Top;
            foreach (var above in now)
            {
                if (message.Y + high + Gap <= above.Y) break;
                message.Y = above.Y + above.Toast.Height + Gap;
            }
            if (now.Count > 0 && message.Y + high > Lowest) return;
            now.Insert(now.TakeWhile(m => m.Y < message.Y).Count(), next.Dequeue());
            Come(message);
        }
    }

    static void Come(Shown message)
    {
        message.Since = App.Current.Clock.Unscaled;
        var toast = message.Toast;
        App.Current.Canvas(CanvasLayer.Network).Add(toast.Pin(Place.Top, 0, message.Y));
        Motion.FadeIn(toast, 0.18f).Unscaled();
        if (Motion.Less) return;
        toast.Position.Y = message.Y - 60;
        toast.MoveToY(message.Y, 0.18f, Ease.OutCubic).Unscaled();
    }

    protected override void Tick()
    {
        if (now.Count == 0) return;
        double time = App.Current.Clock.Unscaled;
        foreach (var message in now)
        {
            if (message.Leaves || time - message.Since < (next.Count > 0 ? Read : message.Stay)) continue;
            message.Leaves = true;
            Motion.FadeOut(message.Toast, 0.2f).Unscaled().Then(message.Toast.Destroy);
        }
        // Some may have been swept away with all panels.
        if (now.RemoveAll(static m => !m.Toast.Exists) > 0) Fill();
    }
}
