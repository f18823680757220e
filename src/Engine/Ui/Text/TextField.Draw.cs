using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

partial class TextField
{
    const float Blink = 0.53f;

    static readonly SKColor pale = SKColor.Parse("78634E"), marked = SKColor.Parse("FCDF9F");

    readonly SKPaint paint = new() { IsAntialias = true };
    TextLayout? layout, hint;
    Vector2 view, set;
    float blinked;

    public string Hint { get; set { field = value; Forget(); } } = "";
    public float FontSize { get; set { field = value; Forget(); } } = 30;
    /// <summary>A name that can be changed, rather than a form: bold, and in the middle of its line.</summary>
    public bool IsName { get; set { field = value; Forget(); } }
    public SKColor Colour { get; set; } = SKColor.Parse("5B4636");

    /// <summary>From one line to the next, in sizes.</summary>
    public float LineStep { get; set { field = value; Forget(); } } = TextLayout.Step;

    float Line => FontSize * LineStep;

    void Forget()
    {
        layout?.Dispose();
        hint?.Dispose();
        (layout, hint, blinked) = (null, null, 0);
    }

    TextLayout Layout
    {
        get
        {
            if (set != Size) Forget();
            set = Size;
            return layout ??= new TextLayout(composing == "" ? text : text.Insert(caret, composing), FontSize, IsName, width: Lines ? Width : 0, step: LineStep, plain: true);
        }
    }

    TextLayout HintLayout => hint is { Outdated: false } ? hint : hint = new TextLayout(Hint, FontSize, width: Lines ? Width : 0, step: LineStep, room: new(Width, Lines ? Height : 0));

    Vector2 Caret => composing == "" ? Layout.PlaceOf(caret, atEnd) : Layout.PlaceOf(caret + composeCaret);

    /// <summary>Where the text begins. A single line stands in the middle.</summary>
    Vector2 Origin => new Vector2(IsName ? Math.Max(0, (Width - Layout.Width) / 2) : 0, Lines ? 0 : (Height - Line) / 2) - view;

    protected override void LateTick()
    {
        Tell();
        if (!Focused) return;
        blinked += App.Current.Clock.UnscaledDelta;
        Follow();
        // Beside the caret the list of an input method covers nothing that matters.
        var at = Vector2.Transform(Origin + Caret - new Vector2(0, Line / 2), ToScreen);
        var foot = Vector2.Transform(Origin + Caret + new Vector2(3, Line / 2), ToScreen);
        App.Current.Input.TextArea = new(at.X, at.Y, foot.X, foot.Y);
    }

    /// <summary>The text moves so that the caret stays in sight, and leaves no empty end.</summary>
    void Follow()
    {
        var at = Caret;
        if (Lines) view.Y = Keep(view.Y, at.Y - Line / 2, at.Y + Line / 2, Height, Layout.Height);
        else view.X = Keep(view.X, at.X, at.X + 4, Width, Math.Max(at.X, Layout.Width) + 4);
    }

    static float Keep(float view, float from, float to, float room, float length) =>
        Math.Max(0, Math.Min(Math.Min(Math.Max(view, to - room), from), length - room));

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        canvas.Save();
        canvas.ClipRect(Rect);
        var at = Origin;
        canvas.Translate(at.X, at.Y);
        var words = Layout;
        if (words.Text == "")
        {
            paint.Color = pale.WithAlpha((byte)(pale.Alpha * alpha));
            HintLayout.Draw(canvas, IsName ? -HintLayout.Width / 2 : 0, 0, paint);
        }
        var (from, to) = Selection;
        if (Focused && from != to)
        {
            paint.Color = marked.WithAlpha((byte)(marked.Alpha * alpha));
            foreach (var part in words.RectsOf(from, to)) canvas.DrawRect(part, paint);
        }
        paint.Color = Colour.WithAlpha((byte)(Colour.Alpha * alpha));
        words.Draw(canvas, 0, 0, paint);
        // What an input method has not finished is underlined.
        if (composing != "")
            foreach (var part in words.RectsOf(caret, caret + composing.Length)) canvas.DrawRect(SKRect.Create(part.Left, part.Bottom - 6, part.Width, 2), paint);
        if (Focused && blinked % (2 * Blink) < Blink)
        {
            var cursor = Caret;
            canvas.DrawRect(SKRect.Create(cursor.X, cursor.Y - FontSize * 0.6f, 3, FontSize * 1.2f), paint);
        }
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Forget();
    }
}
