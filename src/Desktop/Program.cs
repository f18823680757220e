using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Lamplight.Desktop;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Server;
using Microsoft.Data.Sqlite;

// The accounts belong to another program.
const int Taken = 5;

Options options;
try { options = Options.Read(args); }
catch (Exception e) when (e is ArgumentException or FormatException or OverflowException) { Terminal.Join(); Console.Error.WriteLine(e.Message); return 2; }
if (options.Help || options.Serve != null) Terminal.Join();
if (options.Help) { Console.WriteLine(Options.Text); return 0; }

try
{
    // A game and a server may share a folder; the accounts belong to one of them at a time.
    var name = options.Serve == null ? "log" : "server";
    using var own = Only(options.Data, options.Serve == null ? "lock" : "server.lock");
    using var log = new LogFile(Path.Combine(options.Data, name + ".txt"));
    try
    {
        if (options.Serve != null) Serve(options, log);
        else
        {
            // As long as there are no other threads.
            if (SettingsOf(options).Has(CodePatch.KeySetting)) CodePatch.Prepare();
            Rehearsal.Recall(options.Data);
            for (var server = options.Server ?? Usual(options); server != null;) server = Play(options, server, log);
        }
        return 0;
    }
    catch (Exception e) { log.Write(e.ToString()); throw; }
}
catch (SqliteException e) when (e.SqliteErrorCode == Taken)
{
    Console.Error.WriteLine($"Somebody is at home in {options.Data}: close that game first, or let friends in there with --open.");
    return 1;
}
catch (Exception e)
{
    Console.Error.WriteLine($"The game cannot go on: {e.Message}");
    if (options is { Serve: null, Picture: null }) Refuse(options, e switch
    {
        NoPlace none => none.Told,
        UnauthorizedAccessException => NoRights(options),
        _ => UnknownFault(options),
    });
    return 1;
}

// Two games over the same files would undo each other's work.
static FileStream Only(string folder, string file)
{
    file = Path.Combine(folder, file);
    for (int tries = 0; ; tries++)
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        // One that was just closed still puts its things away.
        catch (IOException) when (File.Exists(file) && tries < 30) { Thread.Sleep(100); }
        catch (IOException) when (IsTaken(file)) { throw new NoPlace($"it already runs with the files in {folder}", "公寓的灯已经亮着了。\n去找找那一扇窗吧。"); }
        catch (Exception e) when (e is IOException || !File.Exists(file)) { throw new NoPlace(e.Message, "公寓没有地方记事，这个文件夹写不进去：\n" + folder); }
}

// Whoever has clicked on the game sees no terminal.
static void Refuse(Options options, string why)
{
    var data = Directory.CreateTempSubdirectory();
    try
    {
        using var app = new App(new AppOptions(Contents.Folder, data.FullName, Live: true));
        using var window = new GameWindow(app, "暖灯公寓", options.Size, Path.Combine(Contents.Folder, "art", "icon.svg"));
        GameManager.Start(new GameOptions());
        MessageBox.Tell("", why, app.Quit, "好的");
        window.Run();
    }
    // Without a screen nobody is there to read it.
    catch (Exception) { GameWindow.Tell("暖灯公寓", why); }
    finally { data.Delete(recursive: true); }
}

static Settings SettingsOf(Options options) => new(Path.Combine(options.Data, "settings.json"));

// At home, but for a developer who tries out a server.
static string Usual(Options options) => options.Developer ? KnownServer.AddressOf(SettingsOf(options).Get(UIStart.ServerSetting)) ?? "" : "";

// Plays on a server, or with "" at home. Returns where the player wants to go next; null ends the program.
static string? Play(Options options, string server, LogFile log)
{
    App.WarmUp();
    CodePatch.TakeBack();
    bool home = server == "";
    // The server starts while the game is put together and shows its first picture.
    var place = home ? GameServer.Reserve() : null;
    var address = home ? GameServer.AddressOf(place!) : server;
    var friends = home && options.Open != null ? GameServer.Reserve(options.Open) : null;
    var starting = home ? Task.Run(() => Start(options, place!, friends, log)) : null;
    var door = (IPEndPoint?)friends?.LocalEndPoint;
    if (door != null) Console.WriteLine($"Friends can come in at {Doors.Of(door)}");
    string? next = null;
    using var app = new App(new AppOptions(Contents.Folder, options.Data, Live: true, Sound: true));
    app.Logged += log.Write;
    using var window = new GameWindow(app, "暖灯公寓", options.Size, Path.Combine(Contents.Folder, "art", "icon.svg"));
    using var signals = new Signals(window.Close);
    GameManager.Start(new GameOptions(address, Elsewhere: !home, Developer: options.Developer, FindHouses: home ? Houses : null, Travel: to =>
    {
        next = to;
        app.Quit();
    }, Doors: () => door == null || starting is { IsCompleted: true, Result: null } ? "" : Doors.Of(door)));
    starting?.ContinueWith(started => app.Post(() =>
    {
        if (started.Result is not { } own) { Excuse(options); return; }
        GameManager.login.ComeHome(own.Number);
        if (own.IsOfCopy) MessageBox.Tell("", "公寓的账本出了岔子，\n换上了毛球抄的那份，\n最近一小时的事也许要再做一遍。");
        if (own.Other is { } other) MessageBox.Tell("", "公寓的账本换了一份。\n先前的那份，毛球留着。想用它，\n先关上游戏，再给它改名，叫\naccounts.db：\n" + other);
    }));
    if (options.Picture is { } picture)
    {
        // Nobody is there to open the door. On another server the updates come first.
        app.Clock.Call(app, GameManager.login.TryLogin, home ? 0 : 2);
        app.Clock.Call(app, () => Photograph(app, window, picture), (float)options.After);
    }
    try { window.Run(); }
    finally { starting?.Result?.Dispose(); }
    return next;

    List<LocalAccount> Houses() => [.. (starting?.Result?.FindHouses() ?? []).Select(h => new LocalAccount { Key = h.Key, Uid = h.Uid, Name = h.Name, Level = h.Level, Own = h.Own })];
}

static GameServer? Start(Options options, Socket place, Socket? friends, LogFile log)
{
    try
    {
        var server = GameServer.Start(options.Data, Contents.Folder, place, !options.LivedIn, options.Developer, own: true, friends: friends);
        server.Logged += text => log.Write("server: " + text);
        return server;
    }
    catch (Exception e) { log.Write(e.ToString()); return null; }
}

// Whatever is wrong, the player is told in the window: he may not see the console.
static void Excuse(Options options)
{
    // Of broken tables the game itself has told already.
    if (UIMessageBox.Shown != null) return;
    // Whoever has knocked already would wait in vain.
    GameManager.network.Reset();
    GameManager.login.NobodyHome = true;
    UINetworkWaiting.Dismiss();
    if (IsTaken(Path.Combine(options.Data, "server.lock")))
    {
        MessageBox.Tell("", "这栋公寓的服务器正开着。\n从“去朋友的镇上”进门吧。", () => TownDialog.Show(), "去看看");
        return;
    }
    var accounts = Path.Combine(options.Data, "accounts.db");
    MessageBox.Tell("", Host.IsFull ? "磁盘满了，公寓没有地方记事。\n腾出一些空间再回来吧。"
        : new FileInfo(accounts) is { Exists: true, IsReadOnly: true } || Array.Exists(["", "-wal", ".copy"], part => Fault(accounts + part) is UnauthorizedAccessException) ? NoRights(options)
        : File.Exists(accounts + ".copy") && Fault(accounts) != null ? "公寓的账本这会儿读不出来，\n等一等再来吧。要是一直这样，\n把它挪走，毛球抄的那份会接上：\n" + accounts
        : UnknownFault(options),
        App.Current.Quit, "退出");
}

static string UnknownFault(Options options) => "公寓的门打不开，原因写在日志里：\n" + Path.Combine(options.Data, "log.txt");

// As when the administrator has copied the files, or has run a server there, or they come from a disk of another computer.
static string NoRights(Options options) => "公寓里有些文件不让读写。\n把这个文件夹连同里面的文件\n都归到自己名下，改成能读能写，\n再回来吧：\n" + options.Data;

static bool IsTaken(string file) => File.Exists(file) && Fault(file, FileShare.None) is IOException;

// Why a file that is there can't be read. More is not asked: another user's lock may only be read, if at all.
static Exception? Fault(string file, FileShare others = FileShare.ReadWrite)
{
    try { using var read = new FileStream(file, FileMode.Open, FileAccess.Read, others); read.CopyTo(Stream.Null); return null; }
    catch (FileNotFoundException) { return null; }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return e; }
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
    var place = GameServer.Reserve(options.Serve!);
    using var server = GameServer.Start(options.Data, Contents.Folder, place, !options.LivedIn, options.Developer);
    server.Logged += log.Write;
    server.Logged += Console.WriteLine;
    var news = (server.IsOfCopy ? "The accounts were spoilt or lost. Those of the last copy took their place.\n" : "")
        + (server.Other is { } other ? $"The accounts are not those of before, which are kept in {other}.\n" : "") + $"The server runs at {Doors.Of(place)}; Ctrl+C ends it.";
    log.Write(news);
    Console.WriteLine(news);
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

/// <summary>The game can't have its files: somebody else has them, or nobody may write there.</summary>
/// <param name="told">What the player reads.</param>
sealed class NoPlace(string why, string told) : Exception(why) { public string Told => told; }
