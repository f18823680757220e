using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Lamplight.Rules;

namespace Lamplight.Server;

// One line: a client's frames to the server's thread, and its answers back.
partial class GameServer
{
    /// <summary>Characters that may wait for a client that does not read them.</summary>
    const int MostUnsent = 2 << 20;

    async Task Play(WebSocket socket, string address, CancellationToken gone)
    {
        var unsent = Channel.CreateUnbounded<string>(new() { SingleReader = true });
        // Not disposed: the server may still end a session whose line has gone already.
        var over = CancellationTokenSource.CreateLinkedTokenSource(gone);
        var aborted = over.Token;
        int waiting = 0;
        (int Code, string Reason) end = (CloseCode.Normal, "");
        Session session = null!;
        // At once, however much he keeps the server busy: for each line too many another one ends.
        await Do("door", () =>
        {
            session = core.Connect(address);
            session.Sent += text => answers.Add(() =>
            {
                if (Interlocked.Add(ref waiting, text.Length) > MostUnsent) _ = over.CancelAsync();
                else unsent.Writer.TryWrite(text);
            });
            session.Ended += (code, reason) => answers.Add(() =>
            {
                end = (code, Cut(reason));
                unsent.Writer.TryComplete();
                // Whoever does not hang up is cut off, and at once if he has only held the line.
                over.CancelAfter(code == CloseCode.Normal ? TimeSpan.Zero : Farewell);
            });
        });
        var sending = Send();
        try
        {
            while (await Read(socket, aborted) is { } text) await Do(address, () => session.Receive(text)).WaitAsync(aborted);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or InvalidOperationException) { }
        // The server ends, and still copies its accounts: whoever speaks meanwhile is told so.
        if (work.IsClosed && end.Code == CloseCode.Normal) end = (CloseCode.Maintenance, "");
        else if (!work.IsClosed && session.IsOpen) await Do(address, session.Close);
        unsent.Writer.TryComplete();
        await sending;

        async Task Send()
        {
            try
            {
                await foreach (var text in unsent.Reader.ReadAllAsync(aborted))
                {
                    await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, aborted);
                    Interlocked.Add(ref waiting, -text.Length);
                }
                await socket.CloseOutputAsync((WebSocketCloseStatus)end.Code, end.Reason, aborted);
            }
            catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or InvalidOperationException) { }
        }
    }

    /// <summary>A good-bye has room for 123 bytes.</summary>
    static string Cut(string reason) => reason.Length <= 41 ? reason : reason[..40] + "…";

    /// <summary>The next text, null when the client has said good-bye, sends more than anybody may, or parts with nothing in them.</summary>
    static async Task<string?> Read(WebSocket socket, CancellationToken aborted)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(4096);
        try
        {
            for (int length = 0; ;)
            {
                var part = await socket.ReceiveAsync(buffer.AsMemory(length), aborted);
                length += part.Count;
                if (part.MessageType != WebSocketMessageType.Text || length > Frame.Longest) return null;
                if (part is { Count: 0, EndOfMessage: false }) return null;
                if (part.EndOfMessage) return Encoding.UTF8.GetString(buffer, 0, length);
                if (length < buffer.Length) continue;
                var larger = ArrayPool<byte>.Shared.Rent(buffer.Length * 2);
                buffer.CopyTo(larger, 0);
                ArrayPool<byte>.Shared.Return(buffer);
                buffer = larger;
            }
        }
        finally { ArrayPool<byte>.Shared.Return(buffer); }
    }
}
