using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Bench;

/// <summary>What a window of that size is meant to reach, in milliseconds and MB.</summary>
sealed record Goals(int Width, int Height, double Frame, double Late, double Lamplight, int Memory);

/// <summary>The game as it is played: from its start to a full hall with the main panel.</summary>
sealed class Hall(Goals goals)
{
    const int Figures = 40, Frames = 600;

    static readonly EnumArea[] Places =
    [
        EnumArea.Garden, EnumArea.Roof, EnumArea.Workshop, EnumArea.Coffee, EnumArea.Library, EnumArea.Joy, EnumArea.Gym, EnumArea.Supermarket, EnumArea.Playground,
        EnumArea.CatHouse, EnumArea.Hall,
    ];
    static readonly UIType[] Panels =
    [
        UIType.Bag, UIType.Map, UIType.Mail, UIType.Mall, UIType.Friends, UIType.CookBook, UIType.StoreCan, UIType.LodgerCollection, UIType.ClerkManage,
        UIType.ComposeFurniture, UIType.ComposeCloth, UIType.ComposeFacility, UIType.Reform, UIType.DayTask, UIType.Newspaper, UIType.Setting, UIType.Level, UIType.Book,
    ];

    readonly List<double> costs = [];

    public static string Content
    {
        get
        {
            var at = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(at, "content", "Json"))) at = Path.GetDirectoryName(at)!;
            return Path.Combine(at, "content");
        }
    }

    static TimeSpan Work => Process.GetCurrentProcess().TotalProcessorTime;
    static double Age => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public void Run()
    {
        App.WarmUp();
        var data = Directory.CreateTempSubdirectory("lamplight-bench-").FullName;
        // As the program does it: the server starts meanwhile.
        var place = GameServer.Reserve();
        var starting = Task.Run(() => GameServer.Start(data, Content, place));
        using (var app = new App(new AppOptions(Content, data, Live: true, Sound: true)))
        using (var window = new GameWindow(app, "bench", (goals.Width, goals.Height)))
        {
            GameManager.Start(new GameOptions(GameServer.AddressOf(place)));
            GameManager.login.TryLogin();
            window.Measured = costs.Add;
            app.Clock.Run(Play(app));
            window.Run();
            starting.Result.Dispose();
        }
        Directory.Delete(data, true);
    }

    IEnumerator<Wait?> Play(App app)
    {
        yield return null;
        Row.Say($"\nwindow of {goals.Width} x {goals.Height}");
        Row.Write("start to the first picture", $"{Age:0.00} s", "1 s");
        Row.Write("  drawn by", app.Graphics.Name is { Length: > 0 } card ? card.Split('(')[0].Trim() : "the processor");
        yield return Wait.Until(() => GameManager.Instance.IsPlaying);
        Row.Write("start to the player's house", $"{Age:0.00} s", "4 s");

        Fill();
        // Panels are compiled meanwhile, which is no work for a frame.
        yield return Wait.For(Rehearsal.Work);
        yield return Wait.Until(() => app.Pictures.Pending == 0);

        costs.Clear();
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        var work = Work;
        yield return Wait.Until(() => costs.Count >= Frames);
        work = Work - work;
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        costs.Sort();
        Row.Milliseconds($"hall with {Figures} figures: frame", costs[Frames / 2] * 1000, $"{goals.Frame} ms");
        Row.Milliseconds("  99 of 100 frames", costs[Frames * 99 / 100] * 1000, $"{goals.Late} ms");
        // It tells more than the time where other programs run, too.
        Row.Milliseconds("  work of all cores for a frame", work.TotalMilliseconds / Frames);
        Row.Write("  allocated in a frame", $"{allocated / 1024.0 / Frames:0.0} KB");

        var time = GameManager.game._time;
        time.AddMinute(StaticData.DAY_TIME + 2 - time.Minute);
        yield return Wait.Seconds(5);
        costs.Clear();
        work = Work;
        yield return Wait.Until(() => costs.Count >= Frames / 2);
        work = Work - work;
        costs.Sort();
        Row.Milliseconds("  by lamplight", costs[Frames / 4] * 1000, $"{goals.Lamplight} ms");
        Row.Milliseconds("  work of all cores for a frame", work.TotalMilliseconds / Frames * 2);

        costs.Clear();
        UIBag.Show();
        yield return Wait.Seconds(1);
        Row.Milliseconds("  longest frame while the bag opens", costs.Max() * 1000, "40 ms");

        // Its rules would stop the clock.
        app.Settings.Set(SGGame.KnownAs(typeof(SGFlipCardManager)), 1);
        GameManager.PlaySmallGame("FlipCard");
        yield return Wait.Seconds(6);
        costs.Clear();
        allocated = GC.GetAllocatedBytesForCurrentThread();
        yield return Wait.Until(() => costs.Count >= Frames / 2);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        costs.Sort();
        Row.Milliseconds("  a small game: frame", costs[Frames / 4] * 1000, "12 ms");
        Row.Write("  allocated in a frame of it", $"{allocated / 512.0 / Frames:0.0} KB");
        GameManager.EndSmallGame();

        UIExploreBattle.Show(Fight());
        yield return Wait.Seconds(3);
        costs.Clear();
        allocated = GC.GetAllocatedBytesForCurrentThread();
        yield return Wait.Until(() => costs.Count >= Frames);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        costs.Sort();
        Row.Milliseconds("  a fight of five: frame", costs[Frames / 2] * 1000, "12 ms");
        Row.Milliseconds("  99 of 100 frames of it", costs[Frames * 99 / 100] * 1000, "20 ms");
        Row.Write("  allocated in a frame of it", $"{allocated / 1024.0 / Frames:0.0} KB");
        UIExploreBattle.Dismiss();

        Process.GetCurrentProcess().Refresh();
        Row.Write("  memory", $"{Environment.WorkingSet >> 20} MB");
        for (int round = 0; round < 2; round++)
        {
            foreach (var place in Places)
            {
                GameRenderManager.Instance.ShowArea(place);
                yield return Wait.Seconds(1.5f);
            }
            foreach (var panel in Panels)
            {
                UIManager.Show(panel, CanvasLayer.Top);
                yield return Wait.Seconds(1);
                UIManager.Hide(panel);
            }
        }
        Row.Write($"  memory after {Places.Length} places and {Panels.Length} panels, twice", $"{Environment.WorkingSet >> 20} MB", $"{goals.Memory} MB");
        House.Measure();
        app.Quit();
    }

    /// <summary>The fullest stage: every seat of the largest car is taken, and everybody hits in turn.</summary>
    static ExploreFight Fight()
    {
        const string foe = "FM0105";
        const int life = 100_000;
        ADV_FIGHT_Data.Skill blow = new() { s = [new() { d = 1, r = FightResult.CRITICAL }] };
        return new([.. GameManager.game.Apartment._clerks.Keys.Take(5)], "M01", foe,
            [.. Enumerable.Range(0, 200).Select(i => new ADV_FIGHT_Data { i = i % 2 == 0 ? "" : foe, t = i % 2 == 0 ? foe : "", ih = life, th = life, s = [blow] })], true, []);
    }

    /// <summary>Lets so many lodgers into the part of the hall that is seen that there are enough figures.</summary>
    static void Fill()
    {
        var area = GameRenderManager.Instance.CurrentArea!;
        var map = GameManager.map.GetMap(area.Area)!;
        var lodgers = GameManager.game.Apartment.GetAllLiveInLodgers().ToList();
        float middle = App.Current.World.Camera.Position.X, reach = View.Reach.X * 0.8f;
        for (int i = area.All<Figure>().Count(); i < Figures; i++)
        {
            var from = map.GetPositionByMapTile(map.GetPassablePosition(Random.Shared)!.Value);
            var figure = new Figure("lodger", lodgers[i % lodgers.Count].template) { Position = new(middle + (Random.Shared.NextSingle() * 2 - 1) * reach, from.Y) };
            figure.Player!.Play(0, "jichu/xingzou");
            area.Add(figure);
            figure.MoveToX(middle, 60, Ease.Linear);
        }
    }
}
