using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Lamplight.Engine;

/// <summary>A WebSocket, "ws://" or, encrypted, "wss://".</summary>
/// <param name="connectTimeOut">Seconds until the server has to be reached.</param>
/// <param name="answerTimeOut">Seconds that it then has to agree.</param>
public sealed class WebConnection(string url, float connectTimeOut = 10, float answerTimeOut = 20) : Connection
{
    const int LongestMessage = 16 * 1024 * 1024;
    static readonly TimeSpan Farewell = TimeSpan.FromSeconds(5);

    readonly Channel<string> waiting = System.Threading.Channels.Channel.CreateUnbounded<string>(new UnboundedChannelOptions { SingleReader = true });
    readonly CancellationTokenSource over = new();

    public override void Open() => Task.Run(Run);
    protected override void Write(string text) => waiting.Writer.TryWrite(text);

    /// <summary>What has been sent still leaves, then the server is told good-bye.</summary>
    protected override void End()
    {
        waiting.Writer.TryComplete();
        over.CancelAfter(Farewell);
    }

    async Task Run()
    {
        using var socket = new ClientWebSocket();
        // Without questions of its own a line would seem open for minutes after the cable is gone.
        socket.Options.KeepAliveInterval = TimeSpan.FromSeconds(10);
        socket.Options.KeepAliveTimeout = TimeSpan.FromSeconds(10);
        try
        {
            await Connect(socket);
            OnOpened();
            var sending = Write(socket);
            await Read(socket);
            waiting.Writer.TryComplete();
            await sending;
        }
        catch (Exception e) { OnFailed(e); }
        finally { waiting.Writer.TryComplete(); }
    }

    async Task Connect(ClientWebSocket socket)
    {
        using var handler = new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(connectTimeOut), Proxy = new WayOut() };
        using var invoker = new HttpMessageInvoker(handler, disposeHandler: false);
        using var late = CancellationTokenSource.CreateLinkedTokenSource(over.Token);
        late.CancelAfter(TimeSpan.FromSeconds(connectTimeOut + answerTimeOut));
        try { await socket.ConnectAsync(new Uri(url), invoker, late.Token); }
        catch (OperationCanceledException e) { throw new TimeoutException($"no answer from {url}", e); }
    }

    async Task Write(ClientWebSocket socket)
    {
        try
        {
            await foreach (var text in waiting.Reader.ReadAllAsync())
                await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, over.Token);
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, over.Token);
        }
        // The reading side notices the same and tells of it.
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException) { }
    }

    async Task Read(ClientWebSocket socket)
    {
        var buffer = new byte[16 * 1024];
        var message = new MemoryStream();
        long untaken = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(), over.Token);
            if (part.MessageType == WebSocketMessageType.Close)
            {
                OnClosed((int)(socket.CloseStatus ?? WebSocketCloseStatus.Empty), socket.CloseStatusDescription ?? "");
                return;
            }
            if (message.Length + part.Count > LongestMessage) throw new IOException("a message without end");
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage) continue;
            var taken = OnReceived(Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length));
            // A server that talks faster than the game can listen has to wait.
            if ((untaken += message.Length) > LongestMessage)
            {
                await taken.WaitAsync(over.Token);
                untaken = 0;
            }
            message.SetLength(0);
        }
    }
}
