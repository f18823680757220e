using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Lamplight.Server;

/// <summary>A <see cref="ServerCore"/> on the network: all that comes in is done one after the other on a thread of its own.</summary>
public sealed partial class GameServer : IDisposable
{
    const int MostLines = 3000, MostLinesOfAddress = 200;
    /// <summary>So many may be busy at once before another one has to wait for a thread.</summary>
    const int Threads = 64;
    /// <summary>Players who are brought up to date at once, so that nobody waits for his answer until all of them are.</summary>
    const int Share = 16;
    /// <summary>In milliseconds.</summary>
    const int TickEvery = 250, ShareEvery = 10, ZoneEvery = 60_000;
    /// <summary>For so long answers wait for others, and for the disk together.</summary>
    const int Together = 5;
    static readonly TimeSpan Farewell = TimeSpan.FromSeconds(5), FirstWords = TimeSpan.FromSeconds(10), Released = TimeSpan.FromSeconds(10);

    readonly Turns work = new();
    readonly Newcomers newcomers = new();
    readonly ConcurrentDictionary<string, int> lines = [];
    readonly ServerCore core;
    readonly WebApplication web;
    readonly Thread thread;
    readonly Socket? friends;
    readonly bool own;
    /// <summary>What others may hear only when all is stored for good. Of the server's thread alone.</summary>
    readonly List<Action> answers = [];

    /// <param name="data">Folder for the accounts.</param>
    /// <param name="content">Folder of the tables.</param>
    /// <param name="address">Host and port. Port 0 takes a free one; only this machine is let in unless another host is named.</param>
    /// <param name="empty">New accounts begin with the empty house of the first morning.</param>
    /// <param name="developer">Whoever plays on this machine may tell the server what to do.</param>
    public static GameServer Start(string data, string content, string address = "127.0.0.1:0", bool empty = false, bool developer = false) =>
        Start(data, content, Reserve(address), empty, developer);

    /// <param name="place">Where it is to be found, from <see cref="Reserve"/>.</param>
    /// <param name="own">It belongs to one player, who needs no updates and is never kept out, and ends with his game.</param>
    /// <param name="friends">A second place, for others: whoever comes by it is a stranger, wherever he is.</param>
    public static GameServer Start(string data, string content, Socket place, bool empty = false, bool developer = false, bool own = false, Socket? friends = null)
    {
        try { return new(data, content, place, empty, developer, own, friends); }
        catch { place.Dispose(); friends?.Dispose(); throw; }
    }

    /// <summary>A place for a server that has yet to start. Whoever knocks early is let in when it has.</summary>
    /// <param name="address">The host may be a name.</param>
    public static Socket Reserve(string address = "127.0.0.1:0")
    {
        for (var waited = Stopwatch.StartNew(); ;)
            try { return Bind(Find(address)); }
            // The one before, which was just ended, still puts its things away.
            catch (SocketException e) when (e.SocketErrorCode == SocketError.AddressAlreadyInUse && waited.Elapsed < Released) { Thread.Sleep(100); }
    }

    static IPEndPoint Find(string address)
    {
        if (IPEndPoint.TryParse(address, out var at) && address.Contains(':')) return at;
        if (address.LastIndexOf(':') is var colon and > 0 && ushort.TryParse(address.AsSpan(colon + 1), out ushort port))
            return new(Dns.GetHostAddresses(address[..colon]).MinBy(a => a.AddressFamily != AddressFamily.InterNetwork)!, port);
        throw new FormatException($"{address} is no place for a server; one looks like 0.0.0.0:9100");
    }

    static Socket Bind(IPEndPoint at)
    {
        var place = new Socket(at.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            if (at.Address.Equals(IPAddress.IPv6Any)) place.DualMode = true;
            place.Bind(at);
            place.Listen();
            return place;
        }
        catch { place.Dispose(); throw; }
    }

    /// <summary>How clients call a place.</summary>
    public static string AddressOf(Socket place) => $"ws://{place.LocalEndPoint}";

    GameServer(string data, string content, Socket place, bool empty, bool developer, bool own, Socket? friends)
    {
        (this.own, this.friends) = (own, friends);
        ThreadPool.GetMinThreads(out int threads, out int others);
        ThreadPool.SetMinThreads(Math.Max(threads, Threads), others);
        core = new ServerCore(content, Path.Combine(data, "accounts.db"), empty: empty) { Updates = own ? "" : Path.Combine(data, "updates"), Developer = developer, Own = own };
        core.Logged += text => Logged?.Invoke(text);
        thread = new Thread(Run) { IsBackground = true, Name = "server" };
        thread.Start();
        try
        {
            web = Listen(place);
            Address = AddressOf(place);
        }
        catch { Stop(); throw; }
    }

    /// <summary>Where clients connect to: "ws://127.0.0.1:9100".</summary>
    public string Address { get; }
    /// <summary>Told on the server's thread.</summary>
    public event Action<string>? Logged;

    /// <inheritdoc cref="Accounts.Number"/>
    public string Number => core.Number;

    /// <inheritdoc cref="Accounts.AreOfCopy"/>
    public bool IsOfCopy => core.Accounts.AreOfCopy;
    /// <inheritdoc cref="Accounts.Other"/>
    public string? Other => core.Accounts.Other;

    /// <inheritdoc cref="ServerCore.FindHouses"/>
    public List<House> FindHouses()
    {
        List<House> all = [];
        Do("", () => all = core.FindHouses()).Wait();
        return all;
    }

    WebApplication Listen(Socket place)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            foreach (var door in (Socket?[])[place, friends])
                if (door != null) options.Listen(door.LocalEndPoint!, listen => listen.Use(next => connection => newcomers.Watch(connection, next)));
            options.Limits.MaxConcurrentUpgradedConnections = MostLines;
            options.Limits.RequestHeadersTimeout = options.Limits.KeepAliveTimeout = FirstWords;
            options.Limits.MaxRequestBodySize = 64 * 1024;
        });
        builder.Services.Configure<SocketTransportOptions>(options => options.CreateBoundListenSocket = at => at.Equals(place.LocalEndPoint) ? place : friends!);
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        var app = builder.Build();
        app.Use(Unhurried.Serve);
        app.UseWebSockets(new WebSocketOptions { KeepAliveInterval = TimeSpan.FromSeconds(15), KeepAliveTimeout = TimeSpan.FromSeconds(15) });
        app.Run(Serve);
        app.StartAsync().GetAwaiter().GetResult();
        return app;
    }

    /// <summary>Leaves Ctrl+C and the signals of the system to the program that this server runs in.</summary>
    sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }

    void Run()
    {
        var time = new ServerTime(core.Now);
        long next = 0, zoned = Environment.TickCount64;
        while (!work.IsOver)
        {
            work.Wait((int)(next - Environment.TickCount64));
            bool due = Environment.TickCount64 >= next, all = true;
            core.Guard("tick", () => all = core.Tick(Now(), due ? Share : 0));
            if (due) next = Environment.TickCount64 + (all ? TickEvery : ShareEvery);
            if (Environment.TickCount64 - zoned >= ZoneEvery) LookForZone();
            for (long end = Environment.TickCount64 + Together; work.Next() && Environment.TickCount64 < end;) { }
            core.Secure();
            Answer();
        }
        core.Dispose();
        Answer();

        // The player may have taken the computer along.
        void LookForZone()
        {
            zoned = Environment.TickCount64;
            TimeZoneInfo.ClearCachedData();
            core.Zone = TimeZoneInfo.Local;
        }

        void Answer()
        {
            foreach (var answer in answers) answer();
            answers.Clear();
        }

        long Now()
        {
            long computer = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), now = time.At(computer, Environment.TickCount64, busy: core.Online > 0), lead = Math.Max(0, now - computer);
            if (lead >= Tally.Day && core.Lead < Tally.Day) core.Log($"the game is {lead / Tally.Day} days ahead of this computer's clock; it will be right when the server is started again");
            core.Lead = lead;
            return now;
        }
    }

    /// <summary>Runs something on the server's thread.</summary>
    /// <param name="address">For whom.</param>
    Task Do(string address, Action action)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        work.Add(address, () =>
        {
            try
            {
                action();
                answers.Add(done.SetResult);
            }
            catch (Exception e) { answers.Add(() => done.SetException(e)); }
        });
        return done.Task;
    }

    async Task Serve(HttpContext http)
    {
        // Only browsers name an origin: no page that the player happens to open may talk to the game's server.
        if (http.Request.Headers.Origin.Count > 0) { http.Response.StatusCode = 403; return; }
        var address = AddressOf(http);
        if (http.WebSockets.IsWebSocketRequest)
        {
            await Hold(http, address, async () =>
            {
                using var socket = await http.WebSockets.AcceptWebSocketAsync();
                newcomers.Remove(http.Connection.Id);
                await Play(socket, address, http.RequestAborted);
            });
            return;
        }
        if (core.FileAt(http.Request.Path) is { } file)
        {
            await Hold(http, address, () =>
            {
                newcomers.Remove(http.Connection.Id);
                http.Response.ContentLength = new FileInfo(file).Length;
                return http.Response.SendFileAsync(file);
            });
            return;
        }
        Dictionary<string, string> values;
        try
        {
            values = http.Request.Query.Concat(http.Request.HasFormContentType ? await http.Request.ReadFormAsync() : [])
                .GroupBy(v => v.Key).ToDictionary(v => v.Key, v => v.First().Value.ToString());
        }
        // A broken form, one with far too many fields, or in letters that nobody should use.
        catch (Exception e) when (e is InvalidDataException or IOException or NotSupportedException or ArgumentException) { http.Response.StatusCode = 400; return; }
        string? page = null;
        await Do(address, () => page = core.Fetch(http.Request.Path, values, address));
        if (page == null) http.Response.StatusCode = 404;
        else
        {
            var bytes = Encoding.UTF8.GetBytes(page);
            http.Response.ContentType = "application/json; charset=utf-8";
            http.Response.ContentLength = bytes.Length;
            await http.Response.Body.WriteAsync(bytes);
        }
    }

    /// <summary>What may take long, so many at a time for each address.</summary>
    async Task Hold(HttpContext http, string address, Func<Task> serve)
    {
        try
        {
            if (lines.AddOrUpdate(address, 1, (_, n) => n + 1) > MostLinesOfAddress && address != "") http.Response.StatusCode = 503;
            else await serve();
        }
        finally
        {
            if (lines.AddOrUpdate(address, 0, (_, n) => n - 1) == 0) lines.TryRemove(new(address, 0));
        }
    }

    /// <summary>Where somebody is; empty for the player whose machine this is. A proxy on this machine names whom it speaks for, some with a port; whom it can't name is a stranger.</summary>
    string AddressOf(HttpContext http)
    {
        var address = http.Connection.RemoteIpAddress ?? IPAddress.None;
        if (IPAddress.IsLoopback(address) && http.Request.Headers.TryGetValue("X-Forwarded-For", out var named))
        {
            // The nearest proxy stands last. Others on this machine are passed over; what stands before, anybody may have written.
            foreach (var name in named.ToString().Split(',').Reverse())
            {
                if (!IPEndPoint.TryParse(name.Trim(), out var whom)) return "unknown";
                address = whom.Address;
                if (!IPAddress.IsLoopback(address)) break;
            }
        }
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        if (IPAddress.IsLoopback(address)) return http.Connection.LocalPort == (friends?.LocalEndPoint as IPEndPoint)?.Port ? "here" : "";
        // Of the long addresses each customer has very many, which begin alike.
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexString(address.GetAddressBytes(), 0, 6) : address.ToString();
    }

    void Stop()
    {
        work.Close();
        thread.Join();
    }

    public void Dispose()
    {
        if (work.IsClosed) return;
        // The player who leaves together with his server has perhaps just asked for something. Others ask again when it is back.
        if (own) SpinWait.SpinUntil(() => !lines.ContainsKey(""), Farewell);
        Stop();
        web.StopAsync(new CancellationTokenSource(TimeSpan.FromSeconds(1)).Token).GetAwaiter().GetResult();
        ((IDisposable)web).Dispose();
    }
}
