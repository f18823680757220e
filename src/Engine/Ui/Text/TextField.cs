using System.Globalization;
using System.Numerics;

namespace Lamplight.Engine;

/// <summary>A place to write in, of one line or many. It draws only the text; the paper below is somebody else's.</summary>
public partial class TextField : Element
{
    const int Undos = 100;

    readonly List<(string Text, int Caret)> earlier = [];
    string text = "", composing = "", before = "";
    int caret, anchor, composeCaret;
    /// <summary>Where a line breaks by itself, the caret stands at its end and not at the start of the next.</summary>
    bool atEnd;
    bool focused, fresh, untold;
    double tapped;
    Vector2 tappedAt;

    /// <summary>Many lines, broken at the edge; Enter begins a new one.</summary>
    public bool Lines { get; init; }
    public int Longest { get; init; } = int.MaxValue;
    /// <summary>A number, a code or an address, in which there are no wide signs and no blanks: whoever copies one often brings some along.</summary>
    public bool IsCode { get; set; }

    public bool Enabled
    {
        get;
        set
        {
            field = value;
            if (!value && focused) App.Current.Input.Focus = null;
        }
    } = true;

    /// <summary>After every change by the player.</summary>
    public Action<string>? Changed { get; set; }
    /// <summary>The player has finished: Enter, a touch elsewhere, or the panel has gone.</summary>
    public Action<string>? Ended { get; set; }
    /// <summary>Enter means this, and the player goes on writing.</summary>
    public Action? Entered { get; set; }
    /// <summary>A talk, in which one line follows the other: the arrows do not lead away from it.</summary>
    public bool IsTalk { get; set; }

    public bool Focused => focused && Enabled;
    /// <summary>Something stands there that did not when he came.</summary>
    internal bool HasWritten => composing != "" || text != "" && text != before;
    protected internal override Cursor Cursor => Enabled ? Cursor.Text : Cursor.Arrow;
    public override string Says => text == "" ? Hint : text;

    public string Text
    {
        get => text;
        set
        {
            (text, untold) = (Fit(value ?? ""), false);
            earlier.Clear();
            Go(text.Length);
            Forget();
        }
    }

    public void Focus() => App.Current.Input.Focus = this;
    void SelectAll() => (anchor, caret) = (0, text.Length);

    /// <summary>Whoever comes with the keys writes a name or a number anew. In a talk and in a letter he goes on.</summary>
    internal void Reach()
    {
        if (IsName || !Lines && !IsTalk) SelectAll();
    }

    protected internal override bool TakesKeys => Enabled;

    // ---- writing ---------------------------------------------------------------------------------

    (int From, int To) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    string Fit(string value) => Cut((IsCode ? string.Concat(Plain(value).Where(c => !char.IsWhiteSpace(c))) : value).ReplaceLineEndings(Lines ? "\n" : " "), Longest);

    /// <summary>Without the wide signs that come while somebody writes Chinese: "１２：３" is "12:3".</summary>
    public static string Plain(string value) => string.Concat(value.Select(c => c is >= '！' and <= '～' ? (char)(c - '！' + '!') : c == '。' ? '.' : c));

    /// <summary>A character of two halves is kept or dropped whole.</summary>
    static string Cut(string value, int length) =>
        value.Length <= length ? value : length <= 0 ? "" : value[..(char.IsHighSurrogate(value[length - 1]) ? length - 1 : length)];

    void Put(string fresh)
    {
        if (!Enabled) return;
        var (from, to) = Selection;
        fresh = Cut(Fit(new string([.. fresh.Where(c => c == '\n' || !char.IsControl(c))])), Longest - text.Length + to - from);
        var next = text[..from] + fresh + text[to..];
        if (next != text)
        {
            if (earlier.Count == Undos) earlier.RemoveAt(0);
            earlier.Add((text, caret));
        }
        Write(next, from + fresh.Length);
    }

    void Write(string next, int at)
    {
        untold |= next != text;
        (text, fresh) = (next, false);
        Go(at);
        Forget();
        Tell();
    }

    /// <summary>A list that looks for the last word must not change under the finger that goes on there.</summary>
    void Tell()
    {
        if (!untold || App.Current.Input.Touches.Any(touch => touch.EndsWriting)) return;
        untold = false;
        Changed?.Invoke(text);
    }

    void Undo()
    {
        if (earlier.Count == 0 || !Enabled) return;
        var (before, at) = earlier[^1];
        earlier.RemoveAt(earlier.Count - 1);
        Write(before, at);
    }

    protected override void OnText(string fresh) { composing = ""; Put(fresh); }

    protected override void OnComposition(string fresh, int at)
    {
        if (!Enabled) return;
        if (fresh != "" && caret != anchor) Put("");
        (composing, composeCaret) = (fresh, Math.Clamp(at, 0, fresh.Length));
        Forget();
    }

    protected override bool OnKey(Key key, KeyMods mods)
    {
        // The keys belong to the input method until it has finished.
        if (composing != "") return true;
        bool control = mods.HasFlag(KeyMods.Control), shift = mods.HasFlag(KeyMods.Shift);
        var (from, to) = Selection;
        switch (key)
        {
            case Key.Backspace or Key.Delete:
                int way = key == Key.Delete ? 1 : -1;
                if (from == to) anchor = control ? Word(caret, way) : Step(caret, way);
                Put("");
                return true;
            case Key.Left: Go(from != to && !shift ? from : control ? Word(caret, -1) : Step(caret, -1), shift); return true;
            case Key.Right: Go(from != to && !shift ? to : control ? Word(caret, 1) : Step(caret, 1), shift); return true;
            case Key.Up or Key.Down when Lines:
                var above = Layout.PlaceOf(caret, atEnd) + new Vector2(0, (key == Key.Up ? -1 : 1) * Line);
                Go(Layout.IndexAt(above, out bool end), shift, end);
                return true;
            case Key.Up or Key.Down when IsTalk: return true;
            case Key.Up or Key.Down: Pressable.Go(this, new(0, key == Key.Up ? -1 : 1)); return true;
            case Key.Home: Go(control ? 0 : Layout.LineAround(caret, atEnd).Start, shift); return true;
            case Key.End: Go(control ? text.Length : Layout.LineAround(caret, atEnd).End, shift, end: true); return true;
            case Key.A when control: SelectAll(); return true;
            case Key.C or Key.X when control:
                if (from != to) App.Current.Clipboard.Write(text[from..to]);
                if (key == Key.X && from != to) Put("");
                return true;
            case Key.V when control: Put(App.Current.Clipboard.Read()); return true;
            case Key.Z when control: Undo(); return true;
            // Below a question it only leaves the field: the next press answers.
            case Key.Enter when Entered != null && Pressable.InReach(App.Current, this): Entered(); return true;
            case Key.Enter when Lines: Put("\n"); return true;
            // A name is told when it is finished: until then it can be taken back.
            case Key.Escape when IsName && Ended != null: Text = before; App.Current.Input.Focus = null; return true;
            // Who has written nothing wants to leave more than the field.
            case Key.Enter or Key.Escape: App.Current.Input.Focus = null; return key == Key.Enter || text != "";
            default: return !control && key is >= Key.D0 and <= Key.Z or Key.Space;
        }
    }

    /// <summary>Over all that was written as one sign, also what of it is not seen.</summary>
    int Step(int at, int way) =>
        way > 0 ? at + StringInfo.GetNextTextElementLength(text.AsSpan(at)) : StringInfo.ParseCombiningCharacters(text).LastOrDefault(start => start < at);

    /// <summary>Over what lies between words, and to the end of the next one.</summary>
    int Word(int at, int way)
    {
        bool inside = false;
        for (int next = way < 0 ? at - 1 : at; next >= 0 && next < text.Length; next += way)
        {
            bool letter = char.IsLetterOrDigit(text[next]);
            if (inside && !letter) break;
            inside |= letter;
            at += way;
        }
        return at;
    }

    void Go(int to, bool select = false, bool end = false)
    {
        (caret, atEnd) = (to, end);
        if (!select) anchor = to;
        blinked = 0;
    }

    // ---- touch and focus -------------------------------------------------------------------------

    void Go(Touch touch, bool select)
    {
        if (!Enabled || !Matrix3x2.Invert(ToScreen, out var back)) return;
        Go(Layout.IndexAt(Vector2.Transform(touch.Position, back) - Origin, out bool end), select, end);
    }

    /// <summary>Whoever goes on elsewhere leaves the words as he sees them, and the input method must not bring them along.</summary>
    internal void Finish()
    {
        App.Current.Input.Afresh = true;
        if (composing != "") OnText(composing);
    }

    protected override void OnTouchDown(Touch touch)
    {
        Finish();
        Go(touch, select: false);
        // Whoever writes a name writes a new one.
        if (IsName && fresh) SelectAll();
        fresh = false;
        double now = App.Current.Clock.Unscaled;
        if (now - tapped < 0.4 && Vector2.Distance(touch.Position, tappedAt) < 20)
        {
            while (anchor > 0 && char.IsLetterOrDigit(text[anchor - 1])) anchor--;
            while (caret < text.Length && char.IsLetterOrDigit(text[caret])) caret++;
        }
        (tapped, tappedAt) = (now, touch.Position);
    }

    protected override void OnTouchDragMove(Touch touch) => Go(touch, select: true);

    protected override void OnFocusGained() => (focused, fresh, blinked, before) = (true, true, 0, text);

    protected override void OnFocusLost()
    {
        Finish();
        (focused, anchor, view) = (false, caret, default);
        Forget();
        App.Current.Input.TextArea = null;
        if (Enabled) Ended?.Invoke(text);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (focused) App.Current.Input.Focus = null;
    }
}
