using System.Text;

namespace Lamplight.Engine;

public enum HttpState { Running, Finished, Error, Aborted, ConnectionTimedOut, TimedOut }

/// <summary>
/// One HTTP request: <c>new HttpCall(url) { Form = [("uid", id)], Done = call => … }.Send()</c>.
/// It is over when <see cref="Done"/> is called, on the game's thread; routines wait for <see cref="IsOver"/>.
/// </summary>
public sealed class HttpCall(string url)
{
    static readonly TimeSpan ConnectTimeOut = TimeSpan.FromSeconds(20);
    static readonly HttpClient client = new(new SocketsHttpHandler { ConnectTimeout = ConnectTimeOut, Proxy = new WayOut() }) { Timeout = Timeout.InfiniteTimeSpan };

    readonly App app = App.Current;
    readonly CancellationTokenSource end = new();
    long received, total = -1;
    bool aborted;

    public string Url => url;
    /// <summary>GET without a body, POST with one.</summary>
    public HttpMethod? Method { get; init; }
    public IEnumerable<(string Key, string Value)>? Form { get; init; }
    public byte[]? Body { get; init; }
    /// <summary>Seconds for the whole of it.</summary>
    public float TimeOut { get; init; } = 60;
    /// <summary>Bytes of the longest answer. One that is longer is none.</summary>
    public long Most { get; init; } = 1 << 20;
    public Action<HttpCall>? Done { get; init; }

    public HttpState State { get; private set; }
    public bool IsOver => State != HttpState.Running;
    public int Status { get; private set; }
    public bool IsSuccess => State == HttpState.Finished && Status is >= 200 and < 300;
    public byte[] Data { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Data);
    public Exception? Error { get; private set; }

    public long Received => Interlocked.Read(ref received);
    /// <summary>Bytes that the server has promised, -1 when it has not said.</summary>
    public long Total => Interlocked.Read(ref total);

    public HttpCall Send()
    {
        if (app.Web is { } web)
        {
            var (status, data) = web(this);
            received = total = data.Length;
            if (data.Length > Most) End(HttpState.Error, status, [], TooLong);
            else End(HttpState.Finished, status, data);
        }
        else Task.Run(Run);
        return this;
    }

    public void Abort()
    {
        aborted = true;
        end.Cancel();
    }

    async Task Run()
    {
        HttpState state;
        Exception? error = null;
        byte[] data = [];
        int status = 0;
        try
        {
            end.CancelAfter(TimeSpan.FromSeconds(TimeOut));
            using var content = Form != null ? new FormUrlEncodedContent(Form.Select(f => KeyValuePair.Create(f.Key, f.Value)))
                : Body != null ? new ByteArrayContent(Body) : null;
            using var request = new HttpRequestMessage(Method ?? (content == null ? HttpMethod.Get : HttpMethod.Post), url) { Content = content };
            using var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, end.Token);
            status = (int)answer.StatusCode;
            Interlocked.Exchange(ref total, answer.Content.Headers.ContentLength ?? -1);
            data = await Read(answer);
            state = HttpState.Finished;
        }
        catch (Exception e)
        {
            error = e;
            state = aborted ? HttpState.Aborted
                : end.IsCancellationRequested ? HttpState.TimedOut
                : e is OperationCanceledException or HttpRequestException { InnerException: TimeoutException } ? HttpState.ConnectionTimedOut
                : HttpState.Error;
        }
        End(state, status, data, error);
    }

    InvalidDataException TooLong => new($"an answer of more than {Most} bytes");

    void End(HttpState state, int status, byte[] data, Exception? error = null) => app.Post(() =>
    {
        if (error != null && state != HttpState.Aborted) Log.Warning($"no answer from {url}: {error.Message}");
        (Status, Data, Error, State) = (status, data, error, state);
        Done?.Invoke(this);
    });

    async Task<byte[]> Read(HttpResponseMessage answer)
    {
        using var stream = await answer.Content.ReadAsStreamAsync(end.Token);
        var all = new MemoryStream();
        var buffer = new byte[64 * 1024];
        for (int count; (count = await stream.ReadAsync(buffer, end.Token)) > 0;)
        {
            if (all.Length + count > Most) throw TooLong;
            all.Write(buffer, 0, count);
            Interlocked.Add(ref received, count);
        }
        return all.ToArray();
    }
}
