using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>A short message over everything, which goes by itself: <c>Toast.Show("收到房租 320", "M1")</c>.</summary>
public sealed class Toast : Part
{
    const float Widest = 800, Least = 68, Side = 36;

    readonly Label words;
    readonly string icon;
    bool pictured => icon != "";

    /// <summary>Seconds until it leaves.</summary>
    internal float Stay { get; init; }
    internal string? Of { get; init; }
    /// <summary>News that lets all others go first; an answer to what the player has just touched.</summary>
    internal bool Waits, Answers;

    public Toast(string text, string icon = "")
    {
        (Says, this.icon) = (text, icon);
        TakesTouch = false;
        Add(words = new(Ink.OnDark(text), Ink.Body, true) { Colour = Pal.Cream.Light, Wrap = true });
        if (pictured) Add(new Picture(Ink.Icon(icon)).Pin(Place.Left, 20).Sized(44, 44));
    }

    /// <param name="stay">Seconds until it leaves.</param>
    /// <param name="waits">News that lets every answer to a touch go first.</param>
    /// <param name="of">Who or what it tells of: of that only the latest is told.</param>
    public static void Show(string text, string icon = "", float stay = Messages.Usual, bool waits = false, string? of = null) => App.Current.Single<Messages>().Add(text, icon, stay, waits, of);

    /// <summary>The player has left the house: its news is told there, or not at all.</summary>
    public static void DropNews() => App.Current.Single<Messages>().DropNews();

    public override string Says { get; }
    internal Toast Again() => new(Says, icon) { Stay = Stay, Waits = Waits, Of = Of };
    /// <summary>How long it takes to notice and read it: a Chinese character is as wide as it is high.</summary>
    internal float Reading => ReadingOf(words.Preferred.X / Ink.Body);
    internal static float ReadingOf(float letters) => 0.6f + 0.12f * letters;
    protected override float Spill => Ink.Reach(8);

    float Left => pictured ? 80 : Side;

    protected override Vector2 Natural
    {
        get
        {
            float wide = Math.Min(Widest, MathF.Ceiling(words.Preferred.X) + 1);
            return new(wide + Left + Side, Math.Max(Least, words.HeightFor(wide) + 24));
        }
    }

    protected override void Paint(SKCanvas c)
    {
        words.Box(Left, 0, Width - Left - Side, Height);
        Ink.Shadow(c, Rect, Least / 2, 8);
        Ink.Fill(c, Rect, Least / 2, Pal.Ink);
    }
}

/// <summary>One message at a time, where it covers neither money nor headings. While others wait it leaves as soon as it has been read.</summary>
sealed class Messages : Node
{
    public const float Usual = 3;
    const float Highest = 12;
    /// <summary>Whoever has left a panel open for a day is told the last of what has happened in the house.</summary>
    const int MostNews = 3;
    /// <summary>Over the sign of the house where the purses leave room for it, otherwise below.</summary>
    static float InTheHouse => View.Seen.Width > 1.5f * View.Width ? 160 : 352;

    readonly List<Toast> next = [];
    Toast? now;
    float middle, y;
    double since;
    bool leaves, pulled;

    public void Add(string text, string icon, float stay, bool waits, string? of)
    {
        if (Parent == null) App.Current.Root.Add(this);
        if (of != null) next.RemoveAll(m => m.Of == of);
        if (text == "" || next.Exists(m => m.Says == text)) return;
        // Somebody who taps the same thing again and again is told once, but has the time to read it.
        if (now is { Exists: true } && now.Says == text && !leaves)
        {
            since = Math.Max(since, App.Current.Clock.Unscaled + now.Reading - Math.Max(now.Reading, now.Stay));
            return;
        }
        var toast = new Toast(text, icon) { Stay = stay, Waits = waits, Of = of, Answers = !waits && App.Current.Input.Asks };
        int before = waits ? -1 : next.FindIndex(m => m.Waits || toast.Answers && !m.Answers);
        next.Insert(before < 0 ? next.Count : before, toast);
        if (next.Count(m => m.Waits) > MostNews) next.Remove(next.First(m => m.Waits));
        // Nobody waits for an answer until some news has been read. That comes once more.
        if (toast.Answers && now is { Exists: true, Answers: false } && !leaves)
        {
            if (Shown < now.Reading) next.Insert(next.IndexOf(toast) + 1, now.Again());
            Leave();
        }
        Come();
    }

    double Shown => App.Current.Clock.Unscaled - since;

    public void DropNews() => next.RemoveAll(m => m.Waits);

    void Come()
    {
        if (now is { Exists: true } || next.Count == 0 || IsGreat) return;
        now = next[0];
        next.RemoveAt(0);
        (since, leaves, (middle, y)) = (App.Current.Clock.Unscaled, false, Free(now.Height));
        App.Current.Canvas(CanvasLayer.Network).Add(now.Pin(Place.Top, middle - View.Width / 2, y));
        Motion.FadeIn(now, 0.18f).Unscaled();
        if (Motion.Less) return;
        now.Position.Y = y - 60;
        now.MoveToY(y, 0.18f, Ease.OutCubic).Unscaled();
    }

    /// <summary>A great moment is not to be talked into.</summary>
    static bool IsGreat => new[] { CanvasLayer.Top, CanvasLayer.Message }.Any(layer => App.Current.Canvas(layer).All<Element>().Any(part => part is Reward or MomentGround));

    /// <summary>The place that the frontmost panel leaves free.</summary>
    static (float Middle, float Y) Free(float high)
    {
        for (var layer = CanvasLayer.Message; layer >= CanvasLayer.Normal; layer--)
        {
            var panels = App.Current.Canvas(layer).Children;
            for (int i = panels.Count - 1; i >= 0; i--)
                if (panels[i].Active && (panels[i] as INoticeBoard ?? panels[i].First<INoticeBoard>()) is { } panel) return (panel.Middle, Math.Max(Highest, panel.MessageAt(high)));
        }
        return (View.Width / 2, InTheHouse);
    }

    protected override void OnWindowChange() => pulled = true;

    protected override void Tick()
    {
        if (now is not { Exists: true }) { now = null; Come(); return; }
        if (leaves) return;
        if (Shown >= (next.Count > 0 ? now.Reading : Math.Max(now.Reading, now.Stay))) Leave();
        else if ((pulled || App.Current.Clock.Each(0.16f)) && Free(now.Height) is var free && free != (middle, y))
        {
            (middle, y) = free;
            now.MoveTo(middle - View.Width / 2, y, pulled ? 0 : 0.18f, Ease.OutCubic).Unscaled();
        }
        pulled = false;
    }

    void Leave()
    {
        leaves = true;
        Motion.FadeOut(now!, 0.2f).Unscaled().Then(now!.Destroy);
    }
}
