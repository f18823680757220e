using System.Numerics;
using System.Reflection;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Play;

/// <summary>
/// Somebody who plays: the whole game with its server on this thread, without a window and on a clock of its own.
/// <code>
/// using var player = new Player();
/// player.Tap("背包");
/// player.See("热汤");
/// player.Picture("bag");
/// </code>
/// </summary>
public sealed class Player : IDisposable
{
    const float Frame = 1 / 30f, Look = 0.45f;

    readonly List<string> errors = [];
    readonly bool guest;
    double next;
    LocalConnection line = null!;

    /// <summary>What the game has complained about.</summary>
    public IReadOnlyList<string> Errors => errors;
    public App App { get; }
    public ServerCore Server { get; }
    public Fingers Fingers => field ??= new(App);

    /// <param name="enter">False stays before the door.</param>
    /// <param name="news">Sees what the game shows of itself after a login; otherwise he knows it already.</param>
    /// <param name="elsewhere">The server is somebody else's.</param>
    /// <param name="empty">The house is that of the first morning.</param>
    /// <param name="story">He has not been in the town before: the opening story begins.</param>
    /// <param name="lessons">With an empty house: he has not learned anything yet.</param>
    /// <param name="developer">Client and server were started for developers.</param>
    /// <param name="data">What his computer remembers; nothing without.</param>
    /// <param name="travel">Takes him to another town.</param>
    /// <param name="at">Whose server he joins, from a thread of his own; see <see cref="Meanwhile"/>.</param>
    public Player(bool enter = true, bool news = false, bool elsewhere = false, bool empty = false, bool story = false, bool lessons = false, string? data = null, bool developer = false, Action<string>? travel = null, ServerCore? at = null)
    {
        guest = at != null;
        Server = at ?? new ServerCore(Folders.Content, now: Noon, empty: empty || story) { Random = new(1), Developer = developer, Zone = TimeZoneInfo.Utc };
        App = new App(new AppOptions(Folders.Content, data ?? Folders.Fresh()));
        App.Resize(540, 960);
        App.Web = Server.Web();
        App.Logged += e => { if (e.Kind != LogKind.Info) errors.Add(e.Message); };
        if (!news) App.Settings.Set("update_text_id", Server.Tables._cfgUpdateText[^1].id);
        GameManager.Start(new GameOptions(Dial: Call, Elsewhere: elsewhere, Developer: developer, Travel: travel));
        if (!news) foreach (var game in typeof(SGGame).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(SGGame)))) App.Settings.Set(SGGame.KnownAs(game), 1);
        if (!news) App.Settings.Set("RailFolded", 0);
        if (!news) App.Settings.Set($"{GameManager.Instance.Place}popup_minute_{(guest ? 100002 : 100001)}", int.MaxValue);
        Step();
        if (!enter) return;
        Tap("door");
        Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        LeaveInPeace();
        if (!news) foreach (var intruder in Server.Tables._cfgNegativeNPCs) App.Settings.Set(GameSaveLoad.Own("Met" + intruder.npcId), 1);
        Wait(0.2f);
        if (empty) PassOpening();
        if (empty && !lessons) PassLessons();
    }

    /// <summary>The server is far away: after the next break it takes some frames until it has told everything.</summary>
    public bool IsFar;
    const int PerFrame = 5;

    LocalConnection Call(string url)
    {
        line = (LocalConnection)Server.Line()(url);
        line.Slow = IsFar;
        return line;
    }

    /// <summary>He leaves, and comes back through the door.</summary>
    public void Again()
    {
        Wait(0.5f);
        GameManager.Instance.EndGame();
        Wait(0.5f);
        Tap("door");
        Until(() => GameManager.Instance.IsPlaying, 5, "the house");
        Wait(0.5f);
    }

    /// <summary>Until tomorrow no lodger wishes for anything of his own accord, so that all are free for what a test is about.</summary>
    void LeaveInPeace()
    {
        Own(me =>
        {
            foreach (var habit in Server.Tables._cfgActions.Where(a => a.mission != "")) me.Get<Wishes>().Mine.habits[habit.id] = 3;
        });
        foreach (var wish in GameManager.selfGame._missionData) GameManager.network.Request("MISSION_OCCUR_CANCEL", new MISSION_OCCUR_SELECT_Data { key = wish.key });
    }

    /// <summary>He knows already how everything is done.</summary>
    public void PassLessons()
    {
        Until(() => UIManager.InTutorial, 5, "the first lesson");
        UITutorial.Dismiss();
        GameManager.selfGame.ResetTutorial(new string('1', (int)EnumTutorial.Visit));
        GameManager.network.TuToSeTDaTa(GameManager.selfGame.GetTutorialStr(), GameManager.network.GetGameTime);
        foreach (var lodger in GameManager.selfGame.Apartment.GetAllLiveInLodgers().Where(l => l.InTutorial).ToList()) lodger.ReleaseTutorial();
        EventController.Invoke(EnumEvent.OnTutorialFinish);
        LessonTouches.ResetBallMenu(true);
        Wait(0.3f);
    }

    /// <summary>Leaves the story and takes the names that are offered.</summary>
    void PassOpening()
    {
        Tap("跳过");
        Wait(1.1f);
        foreach (var button in new[] { "就叫这个", "就叫这个", "就选它", "开张" }) Tap(button);
        Until(() => UIStartAnim.Shown == null, 10, "the lamps");
    }

    /// <summary>Every test begins on 30 December 2026, a Wednesday: what comes and goes with the days is there whenever it runs, and none crosses midnight unless it means to.</summary>
    const long Noon = 1_798_632_000_000;

    // ---- hands --------------------------------------------------------------------------------

    /// <summary>Touches what shows a text, or the element or thing of that name, and waits until the panels that follow have come and gone.</summary>
    public void Tap(string what)
    {
        TakeTime();
        // He sees where a page comes to rest.
        if (App.Canvas(CanvasLayer.Top).All<Page>().Any(page => MathF.Abs(page.ScreenRect.MidX - page.Middle) > 1)) Settle();
        TapAt(Middle(what));
        next = App.Clock.Unscaled + Look;
        Settle();
    }

    /// <summary>Somebody who looks at what he taps takes his time.</summary>
    public void TakeTime() { while (App.Clock.Unscaled < next) Step(); }

    /// <summary>Touches somebody where nobody stands before him.</summary>
    public void Touch(AgentData who)
    {
        var figure = People.Find(who)!;
        TapAt(Free(figure.All<TapArea>().First(tap => tap.Parent == figure)));
    }

    /// <summary>Touches a thing of the scene where nobody stands before it.</summary>
    public void Touch(Node thing) => TapAt(Free(thing.First<TapArea>()!));

    public void TapAt(Vector2 at)
    {
        Fingers.Down(at);
        // Every other tap is over within one frame.
        if (rests = !rests) Step();
        Fingers.Slip(at);
        Step();
        Step();
    }

    bool rests;

    public void Drag(Vector2 from, Vector2 to, float seconds = 0.3f)
    {
        Fingers.Down(from);
        int steps = Math.Max(2, (int)(seconds / Frame));
        for (int i = 1; i <= steps; i++)
        {
            Fingers.Move(Vector2.Lerp(from, to, i / (float)steps));
            Step();
        }
        Fingers.Up(to);
        Step();
    }

    public void Type(string text) { App.Input.Write(text); Step(); }
    public void Press(Key key)
    {
        App.Input.KeyDown(key);
        Step();
        Settle();
    }

    /// <summary>Closes all that lies over the house, also what has come of itself, like news or an offer.</summary>
    public void CloseAll()
    {
        for (int i = 0; UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0; i++)
        {
            Assert.True(i < 20, $"something does not close; there is: {string.Join(" | ", Texts())}");
            Press(Key.Escape);
            Wait(0.5f);
        }
    }

    /// <summary>Pulls the cable. The game may complain of that.</summary>
    /// <param name="last">What he does while nothing goes through it any more.</param>
    public void CutLine(Action? last = null)
    {
        line.Mute = true;
        last?.Invoke();
        line.Break();
        Step();
        errors.Clear();
    }

    /// <summary>The cable is pulled after the server has done something, and before the game has heard of it.</summary>
    /// <param name="but">So far the answer has come.</param>
    public void LoseAnswer(Action ask, string but = "")
    {
        (line.Deaf, line.LastHeard) = (but == "", but);
        ask();
        CutLine();
    }

    /// <summary>Something happens to the player's account: <c>player.Own(me => me.Get&lt;Bag&gt;().Add("CF101", 10))</c>.</summary>
    public void Own(Action<Lamplight.Server.Player> change)
    {
        Assert.True(Server.Work("a test", () => change(Server.Find(GameSaveLoad.UUID)!)));
        Step();
    }

    /// <summary>Starts a small game, which the fair has ready; with a row such as "LY04" a lodger has asked for it. Counts down and plays.</summary>
    public T Game<T>(string asked = "") where T : SGGame
    {
        var res = typeof(T).GetCustomAttribute<PlaysAttribute>()!.Res;
        var tables = Server.Tables;
        if (tables.GetCfgSmallGameByRes(res) is { } row) Own(me => me.Get<Fair>().Bring(row.id));
        var game = GameManager.PlaySmallGame(res, tables.GetCfgLodgerGame(asked) is { } wish ? new SGWish("", "L001", wish) : null);
        Step();
        return Assert.IsType<T>(game);
    }

    /// <summary>Listens to somebody to the end, and answers.</summary>
    public void Answer(string words)
    {
        for (int i = 0; i < 20 && !Texts().Contains(words); i++)
        {
            Wait(0.5f);
            TapAt(new(270, 800));
        }
        Tap(words);
        Wait(0.5f);
    }

    /// <summary>Keeps a key down.</summary>
    public void Hold(Key key, float seconds)
    {
        App.Input.KeyDown(key);
        Wait(seconds);
        App.Input.KeyUp(key);
        Step();
    }

    // ---- time ---------------------------------------------------------------------------------

    public void Wait(float seconds) { for (float t = 0; t < seconds; t += Frame) Step(); }

    /// <summary>Lets time pass in larger steps, as the house needs it.</summary>
    public void WaitHours(float hours) { for (float t = 0; t < hours * 3600; t += 0.1f) Step(0.1f); }

    /// <summary>Until no panel has come, gone or moved for some frames, and the camera neither. What comes later, as after a long movement, has to be waited for.</summary>
    void Settle()
    {
        var before = Panels();
        for (int still = 0, frames = 0; still < 3 && frames < 40; frames++)
        {
            Step();
            var now = Panels();
            still = now.SequenceEqual(before) ? still + 1 : 0;
            before = now;
        }

        List<(Node, float, Vector2)> Panels() => [(App.Root, 0, App.World.Camera.Position), .. Enum.GetValues<CanvasLayer>().Select(App.Canvas)
            .SelectMany(canvas => canvas.All<IEntrance>()).Cast<Element>().SelectMany(e => e.Children.OfType<Element>().Select(part => (part, part.Alpha, part.Scale)).Prepend((e, e.Alpha, e.Position)))];
    }

    public void Until(Func<bool> done, float seconds, string what)
    {
        for (float t = 0; !done(); t += Frame)
        {
            Assert.True(t < seconds, $"{what} did not come within {seconds} s; log: {string.Join("; ", errors)}");
            Step();
        }
    }

    /// <summary>One frame; for the server passes as much time.</summary>
    public void Step(float seconds = Frame)
    {
        line?.Pass(PerFrame);
        App.Step(seconds);
        Server.Tick(guest ? Server.Now : Noon + (long)(App.Clock.Real * 1000));
    }

    // ---- eyes ---------------------------------------------------------------------------------

    /// <summary>All texts on the screen, from the back to the front.</summary>
    public List<string> Texts() => [.. Shown().Select(e => e.Says).Where(t => t != "")];

    public void See(string text) => Assert.Contains(Texts(), t => t.Contains(text));
    public void SeeNot(string text) => Assert.DoesNotContain(Texts(), t => t.Contains(text));

    /// <summary>Saves what the player sees to the artifacts.</summary>
    public void Picture(string name)
    {
        using var image = App.Picture(window.Width, window.Height);
        Artifact.Save(name, image);
    }

    (int Width, int Height) window = (1080, 1920);

    /// <summary>He pulls the window into another form.</summary>
    public void Resize(int width, int height)
    {
        window = (width, height);
        App.Resize(width, height);
        Step();
    }

    public void NoErrors() => Assert.Empty(errors);

    IEnumerable<Element> Shown() =>
        App.World.All<Board>().Cast<Node>().Concat(Enum.GetValues<CanvasLayer>().Select(App.Canvas)).SelectMany(root => root.All<Element>());

    internal Vector2 Middle(string what)
    {
        var found = Shown().Where(e => e.Says == what).ToList() is { Count: > 0 } texts ? texts : [.. Shown().Where(e => e.Name == what)];
        // Rather a thing that can be pressed than the note that tells of it.
        if ((found.LastOrDefault(e => InReach(e) && e.Above<Pressable>() != null) ?? found.LastOrDefault(InReach) ?? found.LastOrDefault()) is { } element) return Middle(element);
        if (App.World.Find(what, inactive: false) is { } thing)
            return thing.First<TapArea>() is { } tap ? Free(tap) : App.World.Camera.ToScreen(thing.WorldPosition);
        throw new InvalidOperationException($"nothing shows \"{what}\"; there is: {string.Join(" | ", Texts())}");
    }

    static Vector2 Middle(Element element) => new(element.ScreenRect.MidX, element.ScreenRect.MidY);

    /// <summary>Nothing covers it, and it is not scrolled out of sight.</summary>
    bool InReach(Element element) => App.HitTest(Middle(element))?.Above<Pressable>() == element.Above<Pressable>();

    /// <summary>A point of a thing before which nobody stands; if need be he waits until somebody has gone on.</summary>
    Vector2 Free(TapArea tap)
    {
        for (int frames = 0; ; frames++)
        {
            var middle = tap.WorldPosition + tap.Centre;
            Vector2[] points = [.. from y in Enumerable.Range(-2, 5) from x in Enumerable.Range(-2, 5) orderby x * x + y * y select App.World.Camera.ToScreen(middle + tap.Size * new Vector2(x, y) / 5)];
            var seen = points.Where(at => View.Rect.Contains(at.X, at.Y) && App.HitTest(at) == null).ToList();
            var free = seen.FindAll(at => App.World.TapAt(at) == tap);
            // Not at the edge of what covers the rest: it may move on under the finger.
            if (free.Count > 0) return free.MaxBy(at => free.Count(near => Vector2.Distance(near, at) < 80));
            if (frames > 6000 || !seen.Exists(at => App.World.TapAt(at)?.Parent is AgentRender)) return points[0];
            Step();
        }
    }

    public void Dispose() { App.Dispose(); if (!guest) Server.Dispose(); }
}
