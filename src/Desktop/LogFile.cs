using Lamplight.Engine;

namespace Lamplight.Desktop;

/// <summary>Keeps what the game says about itself: the present file, and the one before. Any thread may write. Codes for telephones stand there, too, so nobody else may read it.</summary>
sealed class LogFile : IDisposable
{
    /// <summary>Characters after which another file begins.</summary>
    const int Longest = 16 << 20;

    readonly Lock writing = new();
    readonly string path;
    StreamWriter file;
    int length;

    public LogFile(string path)
    {
        this.path = path;
        file = Begin();
    }

    StreamWriter Begin()
    {
        try
        {
            if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);
            return Open(path);
        }
        // Windows leaves a file where it is while somebody reads it. Nobody may stand before a shut door for that.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return Open(path + ".new"); }
    }

    static StreamWriter Open(string path)
    {
        var own = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.Read };
        if (!OperatingSystem.IsWindows()) own.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new StreamWriter(path, own) { AutoFlush = true };
    }

    /// <summary>What a full disk does not take is lost: nobody may fail because he has something to say.</summary>
    void Try(Action write)
    {
        try { lock (writing) write(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ObjectDisposedException) { }
    }

    public void Write(string text) => Try(() =>
    {
        if ((length += text.Length) > Longest)
        {
            length = 0;
            file.Dispose();
            file = Begin();
        }
        file.WriteLine($"{DateTime.Now:HH:mm:ss} {text}");
    });

    public void Write(LogEntry entry) => Write($"{entry.Kind}: {entry.Message}{(entry.Kind == LogKind.Exception ? "\n" + entry.Trace : "")}");
    public void Dispose() => Try(() => file.Dispose());
}
