using Lamplight.Engine;

namespace Lamplight.Desktop;

/// <summary>Keeps what the game says about itself, of this start and the last one.</summary>
sealed class LogFile : IDisposable
{
    readonly StreamWriter file;

    public LogFile(App app, string path)
    {
        if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);
        file = new StreamWriter(path) { AutoFlush = true };
        app.Logged += e => file.WriteLine($"{DateTime.Now:HH:mm:ss} {e.Kind}: {e.Message}{(e.Kind == LogKind.Exception ? "\n" + e.Trace : "")}");
    }

    public void Dispose() => file.Dispose();
}
