using System.Numerics;
using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game.Ui;

/// <summary>
/// Says more about a thing, over or under it. Controls show the one of their <see cref="Control.Tip"/> when the mouse rests on them;
/// others call <see cref="Show"/>. There is one at a time, and a touch anywhere takes it away. Those of <see cref="Follow"/> stay for their time.
/// </summary>
public sealed class Tooltip : Part
{
    const float Widest = 560;

    sealed class Shown { public Tooltip? Now; public readonly List<Tooltip> Following = []; }

    readonly string title;
    readonly Label words;
    Node? of;
    /// <summary>Where the thing was when it was explained.</summary>
    Vector2 place;
    bool follows;
    double end;
    readonly double shown = App.Current.Clock.Unscaled;
    /// <summary>A touch has asked for it; it did not come because the mouse rests there.</summary>
    readonly bool asked = App.Current.Input.WentUp;

    public Tooltip(string title, string text = "")
    {
        this.title = title;
        TakesTouch = false;
        Add(words = new(Ink.OnDark(text), Ink.Note) { Colour = Pal.Cream.Base, Wrap = true, Align = Place.TopLeft });
    }

    /// <summary>Where its tip is, from the left edge.</summary>
    public float Tip { get; set => Show(ref field, value); } = 80;
    /// <summary>The tip points down to what lies below.</summary>
    public bool IsAbove { get; set => Show(ref field, value); } = true;

    /// <summary>Who touches the same thing again has read it. Some people tap everything twice.</summary>
    const double Read = 0.5;

    public static void Show(Element of, string title, string text = "")
    {
        if (App.Current.Single<Shown>().Now is { Exists: true, asked: true } now && now.of == of)
        {
            if (App.Current.Clock.Unscaled - now.shown > Read) Hide();
            return;
        }
        Hide();
        var tip = App.Current.Single<Shown>().Now = new Tooltip(title, text) { of = of };
        tip.Come();
    }

    /// <summary>Stays with a thing of a panel or of the scene for some seconds, whatever the player touches. Asked again it begins anew.</summary>
    public static void Follow(Node of, string text, float seconds = 3)
    {
        var all = App.Current.Single<Shown>().Following;
        all.RemoveAll(t => !t.Exists);
        var tip = all.Find(t => t.of == of);
        if (tip == null)
        {
            all.Add(tip = new Tooltip("", text) { of = of, follows = true });
            tip.Come();
        }
        tip.end = App.Current.Clock.Now + Math.Max(seconds, Toast.ReadingOf(text.Length));
        if (tip.words.Text == Ink.OnDark(text)) return;
        tip.words.Text = Ink.OnDark(text);
        tip.Changed();
    }

    void Come()
    {
        Point();
        App.Current.Canvas(CanvasLayer.Message).Add(this);
        Motion.FadeIn(this, 0.12f);
    }

    /// <summary>Over what it is about, or under it where there is no room above; always whole in the view.</summary>
    void Point()
    {
        var at = InView.Of(of!);
        place = new(at.MidX, at.MidY);
        IsAbove = at.Top > Height + 150;
        Position = new(Math.Clamp(at.MidX - Width / 2, View.Seen.Left + 24, View.Seen.Right - 24 - Width), IsAbove ? at.Top - Height - 26 : at.Bottom + 26);
        Tip = Math.Clamp(at.MidX - Position.X, 40, Width - 40);
    }

    public static void Hide()
    {
        var shown = App.Current.Single<Shown>();
        if (shown.Now is { Exists: true } tip) tip.Destroy();
        shown.Now = null;
    }

    /// <summary>Also those that follow something.</summary>
    public static void HideAll()
    {
        Hide();
        var following = App.Current.Single<Shown>().Following;
        foreach (var tip in following) tip.Destroy();
        // They exist until the frame ends; who asks again before gets a new one.
        following.Clear();
    }

    public override string Says => title;

    float Head => title == "" ? 20 : 64;

    protected override Vector2 Natural
    {
        get
        {
            float wide = Given.X > 0 ? Given.X : MathF.Ceiling(Math.Min(Widest, Math.Max(Ink.Width(words.Text, Ink.Note) + 1, Ink.Width(title, Ink.Body, true)) + 52));
            return new(wide, Head + (words.Text == "" ? 0 : words.HeightFor(wide - 52)) + 20);
        }
    }

    protected override float Spill => Ink.Reach(8);

    protected override void Paint(SKCanvas c)
    {
        words.Box(26, Head, Width - 52, Height - Head);
        Ink.Shadow(c, Rect, 22, 8);
        Ink.Fill(c, Rect, 22, Pal.Ink);
        float edge = IsAbove ? Height - 2 : 2, end = IsAbove ? Height + 20 : -20;
        Ink.Shape(c, $"M{Tip - 18} {edge}H{Tip + 18}L{Tip} {end}Z", Pal.Ink);
        Ink.Text(c, title, 26, 40, Ink.Body, Pal.Honey.Base, true);
    }

    protected override void Tick()
    {
        if (of == null) return;
        if (!of.IsActive || follows && App.Current.Clock.Now >= end) Destroy();
        else if (!follows && App.Current.Clock.Unscaled > shown && (IsLeft || HasMoved)) Hide();
    }

    /// <summary>A finger takes it away, also one that pushes a list. Of one on what has shown it <see cref="Show"/> will hear.</summary>
    bool IsLeft => App.Current.Input is var input && (input.WentDown && !(asked && input.Touches.Any(touch => touch.Pressed == of)) || input.Touches.Any(touch => touch.Dragging));

    /// <summary>The wheel has turned the list on, and something else lies there now.</summary>
    bool HasMoved => Vector2.Distance(InView.MiddleOf(of!), place) > 20;

    protected override void LateTick() { if (follows && of!.IsActive) Point(); }
}
