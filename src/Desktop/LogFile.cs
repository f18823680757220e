using Lamplight.Engine;

namespace Lamplight.Desktop;

/// <summary>Keeps what the game says about itself, of this start and the last one. Any thread may write.</summary>
sealed class LogFile : IDisposable
{
    readonly TextWriter file;

    public LogFile(string path)
    {
        if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);
        file = TextWriter.Synchronized(new StreamWriter(path) { AutoFlush = true });
    }

    /// <summary>What a full disk does not take is lost: nobody may fail because he has something to say.</summary>
    static void Try(Action write)
    {
        try { write(); }
        catch (IOException) { }
    }

    public void Write(string text) => Try(() => file.WriteLine($"{DateTime.Now:HH:mm:ss} {text}"));
    public void Write(LogEntry entry) => Write($"{entry.Kind}: {entry.Message}{(entry.Kind == LogKind.Exception ? "\n" + entry.Trace : "")}");
    public void Dispose() => Try(file.Dispose);
}
