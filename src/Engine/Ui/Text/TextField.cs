using System.Numerics;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A place to write in, of one line or many. It draws only the text; the paper below is somebody else's.</summary>
public class TextField : Element
{
    const float Blink = 0.53f;

    readonly SKPaint paint = new() { IsAntialias = true };
    string text = "", composing = "";
    int caret, anchor, composeCaret;
    float shift, blinked, fontSize = 30;
    TextLayout? layout;

    /// <summary>Many lines, broken at the edge; Enter begins a new one.</summary>
    public bool Lines { get; init; }
    public int Longest { get; init; } = int.MaxValue;
    public string Hint { get; set; } = "";
    public SKColor Colour { get; set; } = SKColor.Parse("5B4636");
    public SKColor HintColour { get; set; } = SKColor.Parse("85705C");
    public SKColor Marked { get; set; } = SKColor.Parse("FCDF9F");
    public bool Enabled { get; set; } = true;

    /// <summary>After every change by the player.</summary>
    public Action<string>? Changed { get; set; }
    /// <summary>The player has finished: Enter, or a touch elsewhere.</summary>
    public Action<string>? Ended { get; set; }

    public float FontSize { get => fontSize; set { fontSize = value; Forget(); } }
    public bool Focused => App.Current.Input.Focus == this;
    public override string Says => text == "" ? Hint : text;

    public string Text
    {
        get => text;
        set
        {
            text = Fit(value);
            caret = anchor = text.Length;
            Forget();
        }
    }

    public void Focus() => App.Current.Input.Focus = this;

    string Fit(string value)
    {
        if (!Lines) value = value.ReplaceLineEndings(" ");
        value = value.ReplaceLineEndings("\n");
        if (value.Length <= Longest) return value;
        // A character of two halves is kept or dropped whole.
        return value[..(char.IsHighSurrogate(value[Longest - 1]) ? Longest - 1 : Longest)];
    }

    // ---- writing ---------------------------------------------------------------------------------

    (int From, int To) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    void Put(string fresh)
    {
        if (!Enabled) return;
        var (from, to) = Selection;
        fresh = new string([.. fresh.Where(c => c == '\n' || !char.IsControl(c))]);
        int room = Longest - (text.Length - (to - from));
        if (fresh.Length > room) fresh = fresh[..Math.Max(0, room)];
        var next = Fit(text[..from] + fresh + text[to..]);
        caret = anchor = Math.Min(from + fresh.Length, next.Length);
        Forget();
        if (next == text) return;
        text = next;
        Changed?.Invoke(text);
    }

    protected override void OnText(string fresh) { composing = ""; Put(fresh); }

    protected override void OnComposition(string fresh, int at)
    {
        (composing, composeCaret) = (fresh, Math.Clamp(at, 0, fresh.Length));
        Forget();
    }

    protected override bool OnKey(Key key, KeyMods mods)
    {
        if (composing != "") return true;
        bool control = mods.HasFlag(KeyMods.Control), shift = mods.HasFlag(KeyMods.Shift);
        var (from, to) = Selection;
        switch (key)
        {
            case Key.Backspace: if (from == to) anchor = control ? 0 : Step(caret, -1); Put(""); return true;
            case Key.Delete: if (from == to) anchor = Step(caret, 1); Put(""); return true;
            case Key.Left: Go(from != to && !shift ? from : Step(caret, -1), shift); return true;
            case Key.Right: Go(from != to && !shift ? to : Step(caret, 1), shift); return true;
            case Key.Up or Key.Down when Lines: Go(Above(key == Key.Up ? -1 : 1), shift); return true;
            case Key.Home: Go(0, shift); return true;
            case Key.End: Go(text.Length, shift); return true;
            case Key.A when control: (anchor, caret) = (0, text.Length); return true;
            case Key.C or Key.X when control:
                if (from != to) App.Current.Clipboard.Write(text[from..to]);
                if (key == Key.X && from != to) Put("");
                return true;
            case Key.V when control: Put(App.Current.Clipboard.Read()); return true;
            case Key.Enter when Lines: Put("\n"); return true;
            case Key.Enter or Key.Escape: App.Current.Input.Focus = null; return true;
            default: return !control && key is >= Key.D0 and <= Key.Z or Key.Space;
        }
    }

    int Step(int at, int way)
    {
        at = Math.Clamp(at + way, 0, text.Length);
        return at > 0 && at < text.Length && char.IsLowSurrogate(text[at]) ? Math.Clamp(at + way, 0, text.Length) : at;
    }

    void Go(int to, bool select)
    {
        caret = to;
        if (!select) anchor = to;
        blinked = 0;
    }

    int Above(int way)
    {
        var at = Layout.PlaceOf(caret);
        return Layout.IndexAt(at + new Vector2(0, way * FontSize * TextLayout.Step));
    }

    // ---- touch and focus -------------------------------------------------------------------------

    int Under(Touch touch)
    {
        Matrix3x2.Invert(ToScreen, out var back);
        return Layout.IndexAt(Vector2.Transform(touch.Position, back) - Origin);
    }

    protected override void OnTouchDown(Touch touch)
    {
        if (Enabled) Go(Under(touch), select: false);
    }

    protected override void OnTouchDragMove(Touch touch) => Go(Under(touch), true);

    protected override void OnFocusGained() => blinked = 0;

    protected override void OnFocusLost()
    {
        composing = "";
        anchor = caret;
        Forget();
        App.Current.Input.TextArea = null;
        Ended?.Invoke(text);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (Focused) App.Current.Input.Focus = null;
    }

    protected override void LateTick()
    {
        if (!Focused) return;
        blinked += App.Current.Clock.UnscaledDelta;
        App.Current.Input.TextArea = ScreenRect;
    }

    // ---- drawing ---------------------------------------------------------------------------------

    string Whole => composing == "" ? text : text.Insert(caret, composing);
    void Forget() { layout?.Dispose(); layout = null; blinked = 0; }

    float set;
    TextLayout Layout
    {
        get
        {
            float width = Lines ? Width : 0;
            if (layout != null && set == width) return layout;
            layout?.Dispose();
            set = width;
            return layout = new TextLayout(Whole, FontSize, width: width, plain: true);
        }
    }

    /// <summary>A single line stands in the middle and moves aside so that the caret stays in sight.</summary>
    Vector2 Origin => Lines ? default : new(-shift, (Height - FontSize * TextLayout.Step) / 2);

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        canvas.Save();
        canvas.ClipRect(Rect);
        var words = Layout;
        var cursor = words.PlaceOf(caret + (composing == "" ? 0 : composeCaret));
        if (!Lines) shift = Math.Clamp(shift, Math.Max(0, cursor.X - Width + 4), Math.Max(0, Math.Min(cursor.X, words.Width - Width + 4)));
        var at = Origin;
        float line = FontSize * TextLayout.Step;
        var (from, to) = Selection;
        if (Focused && from != to)
        {
            paint.Color = Marked.WithAlpha((byte)(Marked.Alpha * alpha));
            foreach (var part in words.RectsOf(from, to)) canvas.DrawRect(SKRect.Create(at.X + part.Left, at.Y + part.Top, part.Width, part.Height), paint);
        }
        if (Whole == "") TextLayout.Line(canvas, Hint, at.X, at.Y + line / 2, FontSize, HintColour.WithAlpha((byte)(HintColour.Alpha * alpha)));
        paint.Color = Colour.WithAlpha((byte)(Colour.Alpha * alpha));
        words.Draw(canvas, at.X, at.Y, paint);
        // What an input method has not finished is underlined.
        if (composing != "")
            foreach (var part in words.RectsOf(caret, caret + composing.Length)) canvas.DrawRect(SKRect.Create(at.X + part.Left, at.Y + part.Bottom - 6, part.Width, 2), paint);
        if (Focused && blinked % (2 * Blink) < Blink) canvas.DrawRect(SKRect.Create(at.X + cursor.X, at.Y + cursor.Y - FontSize * 0.6f, 3, FontSize * 1.2f), paint);
        canvas.Restore();
    }
}
