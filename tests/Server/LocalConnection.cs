using Lamplight.Engine;

namespace Lamplight.Tests.Server;

/// <summary>
/// A line whose other end is in this process and on this thread: no sockets, no waiting, the same every time.
/// Who answers is told of it when it opens, takes what comes by <see cref="Sent"/> and answers by <see cref="Give"/>; with <see cref="Break"/> at once it is never open.
/// </summary>
public sealed class LocalConnection(Action<LocalConnection> accept) : Connection
{
    public event Action<string>? Sent;
    public event Action? Left;

    public override void Open()
    {
        accept(this);
        OnOpened();
    }

    /// <summary>What the game says is lost on the way.</summary>
    public bool Mute;
    /// <summary>What it is told is lost, though the other end still hears it.</summary>
    public bool Deaf;
    /// <summary>The last event that still arrives.</summary>
    public string LastHeard = "";

    /// <summary>What it is told arrives bit by bit, with each <see cref="Pass"/>.</summary>
    public bool Slow;
    readonly Queue<string> coming = [];

    public void Give(string text)
    {
        if (Deaf) return;
        Deaf = LastHeard != "" && text.Contains(LastHeard);
        if (Slow) coming.Enqueue(text); else OnReceived(text);
    }

    public void Pass(int messages) { while (messages-- > 0 && !Deaf && coming.TryDequeue(out var text)) OnReceived(text); }
    public void Hang(int code, string reason) => OnClosed(code, reason);
    /// <summary>As if the cable had been pulled.</summary>
    public void Break(Exception? why = null) => OnFailed(why ?? new IOException("the line broke"));

    protected override void Write(string text) { if (!Mute) Sent?.Invoke(text); }
    protected override void End() => Left?.Invoke();
}
