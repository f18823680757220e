using System.Collections.Concurrent;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// One running game: its clock, nodes, input and files. It never waits and never opens a window by itself:
/// a window or a test calls <see cref="Step"/> and <see cref="Draw"/>.
/// </summary>
public sealed partial class App : IDisposable
{
    [ThreadStatic] static App? running;

    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<Type, object> singles = [];
    readonly List<Node> dying = [];
    bool reporting;

    /// <summary>Whatever the drawing library is first asked for, it opens every font of the computer before.</summary>
    static readonly Lazy<Task> drawing = new(() => Task.Run(() =>
    {
        // Without this it uses only what every processor can do, and is half as quick.
        SKGraphics.Init();
        new SKPaint().Dispose();
    }));

    /// <summary>To be called as early as can be, before there are other threads: this has one of them do what drawing begins with.</summary>
    public static void WarmUp()
    {
        Thrift.ShareStores();
        _ = drawing.Value;
    }

    public App(AppOptions options)
    {
        running = this;
        _ = drawing.Value;
        Options = options;
        // One game on this thread may have left its characters to the next.
        Fonts.Spelling = null;
        var copied = "";
        Clipboard = (() => copied, text => copied = text);
        Clock = new Clock(options.Live);
        Settings = new Settings(Path.Combine(options.Data, "settings.json"));
        Sounds = new Sounds(Path.Combine(options.Content, "sound"), options.Data, options.Sound);
        drawing.Value.GetAwaiter().GetResult();
        Pictures = new Pictures(Path.Combine(options.Content, "art"), options.Live);
        Figures = new Figures(Path.Combine(options.Content, "art", "figures"), options.Live);
        Root = new Node { Name = "root", IsRoot = true };
        Root.Settle();
        World = new World();
        Root.Add(World);
        foreach (var layer in Enum.GetValues<CanvasLayer>()) Root.Add(canvases[(int)layer] = new Canvas(layer));
    }

    readonly Canvas[] canvases = new Canvas[4];

    public static App Current => running ?? throw new InvalidOperationException("no game runs on this thread");
    /// <summary>The game of this thread, null on worker threads.</summary>
    public static App? Running => running;

    public AppOptions Options { get; }
    public Clock Clock { get; }
    public Input Input { get; } = new();
    public Settings Settings { get; }
    public Pictures Pictures { get; }
    public Figures Figures { get; }
    public Sounds Sounds { get; }

    public Node Root { get; }
    public World World { get; }
    public Canvas Canvas(CanvasLayer layer) => canvases[(int)layer];

    /// <summary>Reads and writes the system's clipboard; without a window the game has one of its own.</summary>
    public (Func<string> Read, Action<string> Write) Clipboard { get; set; }

    /// <summary>Answers HTTP requests in place of the network.</summary>
    public Func<HttpCall, (int Status, byte[] Data)>? Web { get; set; }
    /// <summary>What the window tells while it is minimised and the game stands still, each at its time.</summary>
    public List<(DateTime At, string Text)> Reminders { get; } = [];
    /// <summary>What the window is drawn with: name, maker and version. Empty without a graphics card.</summary>
    public (string Name, string Maker, string Version) Graphics { get; internal set; } = ("", "", "");
    /// <summary>How many dots an inch of the screen has, by its owner's settings; 0 without a window.</summary>
    public int Dpi { get; internal set; }
    /// <summary>What the player wants; the window follows.</summary>
    public bool FullScreen { get; set; }
    /// <summary>The player wants less movement: what moves by itself, such as trees, mills and waves, stands still.</summary>
    public bool Calm
    {
        get => Settings.Get("LessMovement", 0) == 1;
        set => Settings.Set("LessMovement", value ? 1 : 0);
    }

    public event Action<LogEntry>? Logged;
    /// <summary>The last thing that is told, first to who has come last: whoever holds unsaved state writes it now.</summary>
    public event Action? Quitting;
    /// <summary>False while the window is minimised. Losing the keyboard changes nothing.</summary>
    public event Action<bool>? Focused;
    /// <summary>Asked before the window closes on its own key; the last listener that returns true keeps it open.</summary>
    public event Func<bool>? Back;
    /// <summary>Asked when Enter is pressed and nothing is chosen: what lies in front does what it is for.</summary>
    public event Func<bool>? Agreed;
    /// <summary>Asked when the space bar is pressed and nothing is chosen: whoever speaks goes on.</summary>
    public event Func<bool>? Listened;
    public bool HasQuit { get; private set; }

    /// <summary>The one object of its kind in this game, made when first asked for.</summary>
    public T Single<T>() where T : class, new()
    {
        if (singles.TryGetValue(typeof(T), out var known) && known is not Node { Exists: false }) return (T)known;
        var made = new T();
        singles[typeof(T)] = made;
        return made;
    }

    public void Forget<T>() where T : class => singles.Remove(typeof(T));

    /// <summary>Runs an action on the game's thread at the start of its next frame. May be called from any thread.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Milliseconds in one frame. A server that sends more than the game can take makes it slow, but never stops it.</summary>
    const int LongestPosted = 500;

    /// <summary>One frame of the game.</summary>
    public void Step(float seconds)
    {
        var before = running;
        running = this;
        try
        {
            Clock.Begin(seconds);
            // Stepped by hand it takes all of it, however busy the machine is.
            long end = Options.Live ? Environment.TickCount64 + LongestPosted : long.MaxValue;
            for (int left = posted.Count; left > 0 && Environment.TickCount64 < end && posted.TryDequeue(out var action); left--) Guard(action);
            Pictures.Update();
            Figures.Update();
            Input.Dispatch(this);
            PhysicsSteps();
            Start();
            TellOfWindow();
            Called(Node.Hook.Tick).Run(static n => n.RunTick());
            Clock.RunCalls();
            Clock.RunRoutines();
            Clock.RunTweens();
            Called(Node.Hook.Animate).Run(static n => n.RunAnimate(Current.Clock.Delta));
            Start();
            Called(Node.Hook.LateTick).Run(static n => n.RunLateTick());
            Input.Look(this);
            Sounds.Update(Clock.RealDelta);
            Clock.EndFrame();
            Input.EndFrame();
            Bury();
        }
        finally { running = before; }
    }

    /// <summary>Calls a callback of the game; what it throws is logged and ends there.</summary>
    public static void Guard(Action? action)
    {
        try { action?.Invoke(); }
        catch (Exception e) { Log.Error(e); }
    }

    internal void Report(LogEntry entry)
    {
        // A listener that fails or logs would be told of its own words for ever.
        if (reporting || Logged == null) return;
        reporting = true;
        try { Logged(entry); }
        catch (Exception e) { Console.Error.WriteLine(e); }
        finally { reporting = false; }
    }

    public void SetFocus(bool focused)
    {
        Sounds.Muted = !focused;
        Focused?.Invoke(focused);
    }

    /// <summary>Escape: true when something in the game took it. What lies in front is asked first, of one panel the newest.</summary>
    public bool GoBack() => Ask(Back);
    public bool Agree() => Ask(Agreed);
    public bool Listen() => Ask(Listened);

    /// <summary>Where no finger gets through no key does.</summary>
    bool Ask(Func<bool>? all)
    {
        // So far beside the view a touch meets only what keeps all of them from what lies behind.
        var keeper = PlaceOf(HitTest(new(-1e6f)));
        return all?.GetInvocationList().Reverse().OrderByDescending(asked => PlaceOf(asked.Target as Element))
            .Any(asked => asked.Target is Element part && PlaceOf(part).CompareTo(keeper) < 0 || ((Func<bool>)asked)()) ?? false;
    }

    /// <summary>The layer of a panel and its place there. A panel that is called again comes to the front, however long it has been open.</summary>
    static (CanvasLayer Layer, int Place) PlaceOf(Node? part)
    {
        while (part is { Parent: not (null or Engine.Canvas) }) part = part.Parent;
        return part?.Parent is Canvas canvas ? (canvas.Order, part.Index) : (CanvasLayer.Normal, -1);
    }

    public void Quit()
    {
        if (HasQuit) return;
        HasQuit = true;
        foreach (var told in Enumerable.Reverse(Quitting?.GetInvocationList() ?? [])) Guard((Action)told);
        Settings.Save();
    }

    public void Dispose()
    {
        var before = running;
        running = this;
        Quit();
        Root.DestroyNow();
        Sounds.Dispose();
        Pictures.Dispose();
        Figures.Dispose();
        running = before == this ? null : before;
    }

    internal void BuryLater(Node node) => dying.Add(node);

    void Bury()
    {
        for (int i = 0; i < dying.Count; i++) dying[i].DestroyNow();
        dying.Clear();
    }
}

/// <param name="Content">Folder of the tables, pictures and sounds.</param>
/// <param name="Data">Folder of the player's own files.</param>
/// <param name="Live">Time passes by itself and pictures come when they are ready; without it every step is exact and repeatable.</param>
/// <param name="Sound">Opens the sound card.</param>
public sealed record AppOptions(string Content, string Data, bool Live = false, bool Sound = false);
