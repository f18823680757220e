namespace Lamplight.Engine;

/// <summary>
/// A line to a server that carries texts. What comes over it is told on the game's thread, in order, at the start of a frame;
/// nothing is told any more once the game has closed it.
/// </summary>
public abstract class Connection
{
    readonly App app = App.Current;
    bool closed;

    public event Action? Opened;
    public event Action<string>? Received;
    /// <summary>The server has ended it: code and reason.</summary>
    public event Action<int, string>? Closed;
    /// <summary>It could not be opened, or broke.</summary>
    public event Action<Exception>? Failed;

    public bool IsOpen { get; private set; }
    /// <summary>When the text that is being told came over the line, in Unix milliseconds; the game may have been busy since.</summary>
    public long ArrivedAt { get; private set; }

    public abstract void Open();

    /// <summary>Texts sent on a line that is not open are lost.</summary>
    public void Send(string text) { if (IsOpen) Write(text); }

    public void Close()
    {
        if (closed) return;
        closed = true;
        IsOpen = false;
        End();
    }

    protected abstract void Write(string text);
    protected abstract void End();

    // ---- from the line, on any thread ------------------------------------------------------------

    protected void OnOpened() => Tell(() => { IsOpen = true; Opened?.Invoke(); });
    /// <returns>Ends when the game has taken it.</returns>
    protected Task OnReceived(string text)
    {
        long now = app.Clock.UnixMs;
        var taken = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Tell(() =>
        {
            taken.SetResult();
            ArrivedAt = now;
            Received?.Invoke(text);
        });
        return taken.Task;
    }

    protected void OnClosed(int code, string reason) => Tell(() => { Drop(); Closed?.Invoke(code, reason); });
    protected void OnFailed(Exception e) => Tell(() => { Drop(); Failed?.Invoke(e); });

    void Tell(Action what) => app.Post(() => { if (!closed) what(); });
    void Drop() { closed = true; IsOpen = false; }
}
