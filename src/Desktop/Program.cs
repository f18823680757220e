using System.Runtime.InteropServices;
using Lamplight.Desktop;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Server;
using SkiaSharp;

Options options;
try { options = Options.Read(args); }
catch (Exception e) when (e is ArgumentException or FormatException) { Console.Error.WriteLine(e.Message); return 2; }

var content = Contents.Folder;
Directory.CreateDirectory(options.Data);

if (options.Serve != null)
{
    using var alone = GameServer.Start(options.Data, content, options.Serve, options.New);
    alone.Logged += Console.WriteLine;
    Console.WriteLine($"the server runs at {alone.Address}; Ctrl+C ends it");
    var end = new ManualResetEventSlim();
    using var term = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    end.Wait();
    return 0;
    void Stop(PosixSignalContext signal) { signal.Cancel = true; end.Set(); }
}

try
{
    using var app = new App(new AppOptions(content, options.Data, Live: true, Sound: true));
    using var log = new LogFile(app, Path.Combine(options.Data, "log.txt"));
    using var window = new GameWindow(app, "暖灯公寓", options.Size);
    using var term = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal => { signal.Cancel = true; app.Post(app.Quit); });
    using var server = options.Server == null ? GameServer.Start(options.Data, content, empty: options.New) : null;
    GameManager.Start(new GameOptions(options.Server ?? server!.Address));
    if (options.Picture != null)
    {
        // Nobody is there to open the door.
        GameManager.network.SocketConnect();
        app.Clock.Call(app, () => { Save(app, options.Picture); app.Quit(); }, (float)options.After);
    }
    window.Run();
    return 0;
}
catch (Exception e)
{
    Console.Error.WriteLine($"the game cannot start: {e.Message}");
    Console.Error.WriteLine(e.StackTrace);
    return 1;
}

static void Save(App app, string file)
{
    using var image = app.Picture((int)app.ViewRect.Width, (int)app.ViewRect.Height);
    using var data = image.Encode(SKEncodedImageFormat.Png, 90);
    SafeFile.Write(file, data.ToArray());
}
