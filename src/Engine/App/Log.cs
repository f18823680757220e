/*
 * Turns each message or exception into a LogEntry and passes it to Write, which prints it and then
 * reports it to the running App, if there is one.
 */
using System.Diagnostics;

namespace Lamplight.Engine;

public enum LogKind { Info, Warning, Error, Exception }

public sealed record LogEntry(LogKind Kind, string Message, string Trace);

/// <summary>What the game writes about itself. Goes to the console, and to whoever listens at <see cref="App.Logged"/>.</summary>
public static class Log
{
    public static void Info(string message) => Write(new(LogKind.Info, message, ""));
    public static void Warning(string message) => Write(new(LogKind.Warning, message, ""));
    /// <summary>
    /// Skips one frame, so the trace begins at the caller and not in this method. It travels in the
    /// entry; the console prints a trace for exceptions only.
    /// </summary>
    public static void Error(string message) => Write(new(LogKind.Error, message, new StackTrace(1).ToString()));
    public static void Error(Exception e) => Write(new(LogKind.Exception, $"{e.GetType().Name}: {e.Message}", e.StackTrace ?? ""));

    static void Write(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception) Console.Error.WriteLine($"Exception: {entry.Message}\n{entry.Trace}");
        else if (entry.Kind == LogKind.Info) Console.WriteLine(entry.Message);
        else Console.Error.WriteLine($"{entry.Kind}: {entry.Message}");
        App.Running?.Report(entry);
    }
}
