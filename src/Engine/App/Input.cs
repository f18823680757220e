using System.Numerics;

namespace Lamplight.Engine;

public enum Cursor { Arrow, Hand, Text }

/// <summary>
/// One finger from its coming to its going, or the mouse (number 0). Points are those of the view: x right, y down, 1080 x 1920.
/// The next touch is another one, however quickly it comes.
/// </summary>
public sealed class Touch(int id)
{
    public int Id => id;
    /// <summary>False for the rest of the frame in which it has ended, and from then on.</summary>
    public bool IsDown { get; internal set; }
    /// <summary>It began in this frame, whatever it has done since: a hand that presses a mouse moves it, too.</summary>
    public bool IsNew { get; internal set; }
    public Vector2 Start { get; internal set; }
    public Vector2 Position { get; internal set; }
    /// <summary>Way since the last event.</summary>
    public Vector2 Delta { get; internal set; }
    /// <summary>Way in this frame: a finger may tell of several steps in one.</summary>
    public Vector2 Moved { get; internal set; }
    /// <summary>Lengths a second, by its last moments: how quickly that flies which it lets go.</summary>
    public Vector2 Speed => weight > 0 && !Lost ? way / weight : default;
    /// <summary>Went further than <see cref="Input.DragFrom"/>: only a <see cref="Pressable"/> that lies in nothing to be pulled is still clicked.</summary>
    public bool Dragging { get; internal set; }
    /// <summary>The system has taken it back: it ends where it began.</summary>
    public bool Lost { get; internal set; }
    /// <summary>Notches of the wheel, with its sign: y up is positive.</summary>
    public Vector2 Wheel { get; internal set; }
    /// <summary>The element that the touch went down on. Null once it is no longer pressed.</summary>
    public Element? Pressed { get; internal set; }
    /// <summary>It has taken the keyboard from somebody who was writing: beside his panel it means no more than that.</summary>
    public bool EndsWriting { get; internal set; }
    /// <summary>True when the touch went down on a panel and not on the scene.</summary>
    public bool OverUi { get; internal set; }
    /// <summary>What it went down on in the scene. Somebody else may stand there by now.</summary>
    public TapArea? Met { get; internal set; }
    /// <summary>What is tapped if the finger leaves it now. Null once the touch has become something else.</summary>
    public TapArea? Tapped { get; set; }
    internal Element? Dragged, Over;
    /// <summary>What lies below has to be looked for again.</summary>
    internal bool Seeks;
    /// <summary>When it came; see <see cref="Input.looked"/>.</summary>
    internal double Came;

    /// <summary>How much of its way still counts a second later, as a power of e.</summary>
    const float Forgets = 18;
    Vector2 way;
    float weight;
    /// <summary>When it was last heard of.</summary>
    internal double Told;

    internal void Go(Vector2 to, double now)
    {
        Delta = to - Position;
        (Position, Moved) = (to, Moved + Delta);
        float seconds = Math.Max(1e-4f, (float)(now - Told)), left = MathF.Exp(-Forgets * seconds);
        (way, weight, Told) = (way * left + Delta * ((1 - left) / seconds), weight * left + 1 - left, now);
    }

    /// <summary>Something goes along with the finger, so it presses nothing. A list that is all in sight does not.</summary>
    internal bool Pulls
    {
        get
        {
            for (var pulled = Dragging ? Dragged : null; pulled != null; pulled = (pulled.Parent as Element)?.Handler(Touched.Drag))
                if (pulled is not Scroll { Furthest: { X: <= 0, Y: <= 0 } }) return true;
            return false;
        }
    }

    /// <summary>What lies under the finger is no longer pressed.</summary>
    internal void LetGo()
    {
        var pressed = Pressed;
        Pressed = null;
        pressed?.Tell(Touched.Up, this);
    }
}

/// <summary>
/// What fingers, mouse and keys do. Window and tests put events in; they are dealt out at the start of the next frame, in order,
/// so that no short click is lost.
/// </summary>
public sealed partial class Input
{
    /// <summary>From here on a touch is a drag. A hand slips by less while it taps.</summary>
    public const float DragFrom = 15;

    readonly Queue<(Action<App> Act, double? Time)> events = new();
    readonly List<Touch> touches = [];
    readonly HashSet<Key> pressed = [], held = [], taken = [];
    // Until it comes it is outside.
    Touch mouse = new(0) { Position = new(-1000, -1000) };

    /// <summary>All that touch the view, the mouse only while a button is down; also those that have ended in this frame.</summary>
    public IReadOnlyList<Touch> Touches => touches;
    /// <summary>Where the hand is: a finger, or the mouse.</summary>
    public Vector2 Position => (touches.Count > 0 ? touches[^1] : mouse).Position;
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }
    /// <summary>The player has touched or pressed something in this frame: what comes of it answers him.</summary>
    public bool Asks => WentUp || Pressed(Key.Enter) || Pressed(Key.Space);
    public bool Pressed(Key key) => pressed.Contains(key);
    /// <summary>The key is down now, for however long.</summary>
    public bool Holds(Key key) => held.Contains(key);
    /// <summary>The same, while neither a field nor a chosen button has a use for it.</summary>
    public bool IsLeft(Key key) => held.Contains(key) && !taken.Contains(key);
    /// <summary>Notches of the wheel in this frame that no list has taken.</summary>
    public Vector2 Spun { get; private set; }

    /// <summary>What the player has pressed, while that acts.</summary>
    public Pressable? Acting { get; internal set; }

    /// <summary>What comes of the last tap is still on its way. Who taps again meanwhile, and for a moment after it, does not mean what comes under his finger.</summary>
    public bool Awaits { get; set; }

    /// <summary>Where something is being written, in the view; null while no text is wanted.</summary>
    public SkiaSharp.SKRect? TextArea { get; set; }
    /// <summary>What an input method has not finished belonged to another place. The window has it begin anew.</summary>
    public bool Afresh { get; set; }

    // ---- from the window or a test ------------------------------------------------------------

    /// <summary>When that has happened which is told next, and at last how late it is when the frame begins, in seconds by the window's clock. Without it all that comes in a frame is spread over it.</summary>
    public double? Time { private get; set; }
    double now;

    void Note(Action<App> act) => events.Enqueue((act, Time));

    public void Down(Vector2 at, int id = 0) => Note(app => OnDown(app, at, id));
    public void Move(Vector2 at, int id = 0) => Note(app => OnMove(app, at, id));
    public void Up(Vector2 at, int id = 0) => Note(app => OnUp(app, at, id));
    /// <summary>The system has taken a touch back, as for a gesture of its own; without a number all of them, with the window.</summary>
    public void Lose(int? id = null) => Note(app => touches.FindAll(t => id == null || t.Id == id).ForEach(t => OnLost(app, t)));
    public void Wheel(Vector2 at, Vector2 notches) => Note(app => OnWheel(app, at, notches));
    /// <param name="again">The key is kept down: it goes on writing, but it was pressed only once.</param>
    public void KeyDown(Key key, KeyMods mods = 0, bool again = false) => Note(app =>
    {
        if (lifted > struck || looked - struck >= Read) began = looked;
        OnKey(app, key, mods, again);
        if (key is Key.Enter or Key.Space) struck = looked;
    });
    /// <param name="key">None stands for all of them: the keyboard belongs to another window now.</param>
    public void KeyUp(Key key) => Note(_ => held.RemoveWhere(k => key is Key.None || k == key));
    /// <summary>Finished text, also from an input method.</summary>
    public void Write(string text) => Note(_ => Focus?.Typed(text));
    /// <summary>Text that an input method has not finished yet, and the caret in it.</summary>
    public void Compose(string text, int caret) => Note(_ => Focus?.Composed(text, caret));

    /// <summary>The keyboard is back from another window. There the input method has forgotten what it had begun here.</summary>
    public void Return() => Note(_ => (Focus as TextField)?.Finish());

    internal void Dispatch(App app)
    {
        var clock = app.Clock;
        if (Awaits) awaited += clock.UnscaledDelta;
        double ends = Time ?? clock.Real;
        foreach (var touch in touches) (touch.Delta, touch.Moved, touch.IsNew) = (default, default, false);
        for (int all = events.Count, left = all; left > 0; left--)
        {
            var (act, time) = events.Dequeue();
            now = time ?? clock.Real - clock.RealDelta * (left - 1) / all;
            looked = clock.Unscaled - Math.Clamp(ends - now, 0, clock.UnscaledDelta);
            try { act(app); }
            catch (Exception e) { Log.Error(e); }
        }
        looked = clock.Unscaled;
    }

    /// <summary>Looks for what lies below mouse and fingers: once a frame, however often they have moved, and when everything has its place.</summary>
    internal void Look(App app)
    {
        Hover(app, mouse);
        for (int i = 0; i < touches.Count; i++) if (touches[i].IsDown) Hover(app, touches[i]);
    }

    internal void EndFrame()
    {
        WentDown = WentUp = false;
        Spun = default;
        pressed.Clear();
        touches.RemoveAll(static t => !t.IsDown);
    }
}

[Flags]
public enum KeyMods { None = 0, Shift = 1, Control = 2, Alt = 4 }

public enum Key
{
    None, Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
