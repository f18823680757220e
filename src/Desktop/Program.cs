using System.Net.Sockets;
using System.Runtime.InteropServices;
using Lamplight.Desktop;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Server;

Options options;
try { options = Options.Read(args); }
catch (Exception e) when (e is ArgumentException or FormatException or OverflowException) { Console.Error.WriteLine(e.Message); return 2; }
if (options.Help) { Console.WriteLine(Options.Text); return 0; }

try
{
    Directory.CreateDirectory(options.Data);
    using var own = Only(options.Data);
    using var log = new LogFile(Path.Combine(options.Data, "log.txt"));
    try
    {
        if (options.Serve != null) Serve(options, log); else Play(options, log);
        return 0;
    }
    catch (Exception e) { log.Write(e.ToString()); throw; }
}
catch (Exception e)
{
    Console.Error.WriteLine($"The game cannot go on: {e.Message}");
    return 1;
}

// Two games over the same files would undo each other's work.
static FileStream Only(string data)
{
    for (int tries = 0; ; tries++)
        try { return new FileStream(Path.Combine(data, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        // One that was just closed still puts its things away.
        catch (IOException) when (tries < 30) { Thread.Sleep(100); }
        catch (IOException) { throw new InvalidOperationException($"it already runs with the files in {data}"); }
}

static void Play(Options options, LogFile log)
{
    if (options.Server != null && new Settings(Path.Combine(options.Data, "settings.json")).Has(CodePatch.KeySetting)) CodePatch.Prepare();
    // The server starts while the game is put together and shows its first picture.
    var place = options.Server == null ? GameServer.Reserve() : null;
    var starting = place == null ? null : Task.Run(() => Start(options, place, log));
    using var app = new App(new AppOptions(Contents.Folder, options.Data, Live: true, Sound: true));
    app.Logged += log.Write;
    using var window = new GameWindow(app, "暖灯公寓", options.Size, Path.Combine(Contents.Folder, "art", "icon.svg"));
    using var signals = new Signals(window.Close);
    GameManager.Start(new GameOptions(options.Server ?? GameServer.AddressOf(place!), Elsewhere: options.Server != null, Developer: options.Developer, FindHouses: Houses));
    starting?.ContinueWith(started => { if (started.Result == null) app.Post(() => Excuse(options)); });
    if (options.Picture is { } picture)
    {
        // Nobody is there to open the door. On another server the updates come first.
        app.Clock.Call(app, GameManager.login.TryLogin, options.Server == null ? 0 : 2);
        app.Clock.Call(app, () => Photograph(app, window, picture), (float)options.After);
    }
    try { window.Run(); }
    finally { starting?.Result?.Dispose(); }

    List<LocalAccount> Houses() => [.. (starting?.Result?.FindHouses() ?? []).Select(h => new LocalAccount { Key = h.Key, Uid = h.Uid, Name = h.Name, Level = h.Level })];
}

static GameServer? Start(Options options, Socket place, LogFile log)
{
    try
    {
        var server = GameServer.Start(options.Data, Contents.Folder, place, !options.LivedIn, options.Developer, own: true);
        server.Logged += text => log.Write("server: " + text);
        return server;
    }
    catch (Exception e) { log.Write(e.ToString()); return null; }
}

// Whatever is wrong, the player is told in the window: he may not see the console.
static void Excuse(Options options)
{
    const long Needed = 1 << 20;
    // Of broken tables the game itself has told already.
    if (UIMessageBox.Shown != null) return;
    UIManager.ShowMessage(Host.FreeSpace < Needed ? "磁盘满了，公寓没有地方记事。\n腾出一些空间再回来吧。" : "公寓的门打不开，原因写在日志里：\n" + Path.Combine(options.Data, "log.txt"),
        callback: _ => App.Current.Quit(), confirm: "退出");
}

static void Photograph(App app, GameWindow window, string file)
{
    // News lie over the house, one behind the other.
    UIUpdateText.Shown?.Hide();
    UILoginPopup.Shown?.Hide();
    UIOfflineReward.Shown?.Hide();
    window.Save(file);
    app.Quit();
}

static void Serve(Options options, LogFile log)
{
    using var server = GameServer.Start(options.Data, Contents.Folder, options.Serve!, !options.LivedIn, options.Developer);
    server.Logged += log.Write;
    server.Logged += Console.WriteLine;
    Console.WriteLine($"The server runs at {server.Address}; Ctrl+C ends it.");
    using var end = new ManualResetEventSlim();
    using var signals = new Signals(end.Set);
    end.Wait();
}

/// <summary>Whoever ends the program from outside loses nothing either.</summary>
sealed class Signals(Action end) : IDisposable
{
    readonly PosixSignalRegistration[] kinds = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(kind => PosixSignalRegistration.Create(kind, signal => { signal.Cancel = true; end(); }))];
    public void Dispose() { foreach (var kind in kinds) kind.Dispose(); }
}
