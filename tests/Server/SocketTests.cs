using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

/// <summary>The same conversation as in memory, over real sockets. Real time passes here, so nothing else runs beside it.</summary>
[Collection(nameof(SocketTests)), CollectionDefinition(nameof(SocketTests), DisableParallelization = true)]
public sealed class SocketTests : EngineTest
{
    readonly string data = Folders.Fresh();

    /// <summary>Where a proxy leads out into the world, the game still finds what runs on its own machine.</summary>
    static SocketTests() => HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");

    static ClientWebSocket Stranger()
    {
        var line = new ClientWebSocket();
        line.Options.Proxy = null;
        return line;
    }

    void Until(Func<bool> done)
    {
        for (var watch = Stopwatch.StartNew(); !done(); Thread.Sleep(1))
        {
            App.Step(0.001f);
            if (watch.Elapsed.TotalMinutes > 5) Assert.Fail("nothing has happened for five minutes");
        }
    }

    [Fact]
    public void The_game_goes_on_when_the_server_was_killed_and_started_again()
    {
        var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        var address = free.LocalEndpoint.ToString()!;
        free.Stop();
        Process Serve() => Process.Start(Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Lamplight.Server.exe" : "Lamplight.Server"), [data, Folders.Content, address]);

        ConfigManager.Init(Folders.Content);
        var network = new NetworkManager { HomeUrl = "ws://" + address, ReconnectLimit = 10 };
        network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" });
        var logins = new List<long>();
        network.LoginFinished += d => logins.Add(d.llms);
        var server = Serve();
        try
        {
            network.SocketConnect();
            Until(() => logins.Count == 1);
            bool named = false;
            network.Request("CLERK_SET_NAME", new CLERK_SET_NAME_Data { gid = "C001-1", name = "馒头" }, () => named = true);
            Until(() => named);

            server.Kill();
            Until(() => !network.Connected);
            server = Serve();
            Until(() => logins.Count == 2);
            Assert.Equal(0, logins[0]);
            Assert.NotEqual(0, logins[1]);
            network.Close();
        }
        finally { server.Kill(); }
    }

    /// <summary>The window is closed right after the last touch, and the server in the same program ends with it.</summary>
    [Fact]
    public void What_the_player_did_last_is_kept()
    {
        ConfigManager.Init(Folders.Content);
        string name = "";
        void Play(Action<NetworkManager> act)
        {
            using var server = GameServer.Start(data, Folders.Content, GameServer.Reserve(), own: true);
            var network = new NetworkManager { HomeUrl = server.Address };
            network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" });
            network.Handler<CLERK_ALL_Handler>().Notified += d => name = d.clerks[0].nm;
            network.SocketConnect();
            Until(() => network.LoginDone);
            act(network);
            network.Close();
        }
        Play(network => network.Request("CLERK_SET_NAME", new CLERK_SET_NAME_Data { gid = network.Handler<CLERK_ALL_Handler>().Data!.clerks[0].gid, name = "馒头" }));
        Play(_ => { });
        Assert.Equal("馒头", name);
    }

    /// <summary>It still copies its accounts when it hears nobody any more.</summary>
    [Fact]
    public void Who_speaks_while_the_server_ends_is_told_that_it_ends()
    {
        ConfigManager.Init(Folders.Content);
        var server = GameServer.Start(data, Folders.Content);
        var network = new NetworkManager { HomeUrl = server.Address };
        network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" });
        int told = 0;
        network.Closed += (code, _) => told = code;
        network.SocketConnect();
        Until(() => network.LoginDone);
        var end = new Thread(server.Dispose);
        end.Start();
        Until(() =>
        {
            network.GetGameTime();
            return told != 0;
        });
        end.Join();
        Assert.Equal(CloseCode.Maintenance, told);
    }

    [Fact]
    public void Pages_are_fetched_and_every_way_to_fail_has_its_name()
    {
        using var server = GameServer.Start(data, Folders.Content);
        var web = server.Address.Replace("ws://", "http://");
        var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        var nowhere = "http://" + silent.LocalEndpoint;
        HttpCall[] calls = [
            new HttpCall(web + "/ann?begin=1&count=1&channel=x").Send(),
            new HttpCall(web + "/patch") { Form = [("res", "x"), ("ver", "1.0.0")] }.Send(),
            new HttpCall(web + "/aas/aas_auth") { Form = [("name", "灯"), ("idNum", "11010519491231002X")] }.Send(),
            new HttpCall(web + "/aas/aas_auth") { Form = [("name", "灯"), ("idNum", "110105194912310021")] }.Send(),
            new HttpCall(web + "/../accounts.db").Send(),
            new HttpCall(nowhere) { TimeOut = 0.2f }.Send(),
            new HttpCall(nowhere).Send(),
            new HttpCall("http://127.0.0.1:1").Send()];
        calls[6].Abort();
        Until(() => calls.All(call => call.IsOver));
        Assert.Equal([HttpState.Finished, HttpState.Finished, HttpState.Finished, HttpState.Finished, HttpState.Finished, HttpState.TimedOut, HttpState.Aborted, HttpState.Error],
            calls.Select(call => call.State));
        Assert.StartsWith("{\"code\":0,\"ret\":[", calls[0].Text);
        // Behind a proxy or a router the server's own address leads nowhere.
        Assert.Contains("\"ws_urls\":{}", calls[1].Text);
        Assert.Equal(("{\"status\":0}", "{\"status\":2}", 404), (calls[2].Text, calls[3].Text, calls[4].Status));
        Assert.Equal((calls[1].Data.Length, calls[1].Data.Length), (calls[1].Received, calls[1].Total));
    }

    /// <summary>One holds five hundred lines and says nothing, another asks and asks and never reads an answer.</summary>
    [Fact]
    public void The_game_is_played_beside_those_who_mean_harm()
    {
        ConfigManager.Init(Folders.Content);
        using var server = GameServer.Start(data, Folders.Content);
        var lines = new List<ClientWebSocket>();
        var harm = Task.Run(() => Harm(server.Address, lines), TestContext.Current.CancellationToken);
        Until(() => harm.IsCompleted);
        Assert.Null(harm.Exception);

        var network = new NetworkManager { HomeUrl = server.Address };
        network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" });
        network.SocketConnect();
        Until(() => network.LoginDone);
        network.Close();
        lines.ForEach(line => line.Dispose());
    }

    /// <summary>Whom a proxy speaks for and can't name, he is a stranger; and a thousand who say nothing leave room for who speaks.</summary>
    [Fact]
    public async Task Strangers_neither_pass_for_the_owner_nor_bar_the_door()
    {
        var stop = TestContext.Current.CancellationToken;
        var friends = GameServer.Reserve();
        var door = GameServer.AddressOf(friends);
        using var server = GameServer.Start(data, Folders.Content, GameServer.Reserve(), friends: friends);
        var silent = new List<Socket>();
        for (int i = 0; i < 1200; i++)
        {
            silent.Add(new Socket(SocketType.Stream, ProtocolType.Tcp));
            await silent[i].ConnectAsync(IPEndPoint.Parse(server.Address[5..]), stop);
        }
        foreach (var (named, owner) in new[] { ("", false), ("unknown", false), ("10.0.0.5:51000", false), ("1.2.3.4,", false), ("127.0.0.1, 1.2.3.4, 127.0.0.1", false), ("127.0.0.1", true), (null, true), (door, false) })
        {
            using var line = Stranger();
            if (named != null && named != door) line.Options.SetRequestHeader("X-Forwarded-For", named);
            await line.ConnectAsync(new Uri(named == door ? door : server.Address), stop);
            foreach (var text in new[] { """{"event":"LOGIN_BY_BRINMAR","data":{"userId":"me","token":"0123456789abcdef"}}""", """{"event":"BM_GEN_ORDER","data":{"_s":7,"goodsId":"G921001"}}""" })
                await line.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, stop);
            var (buffer, heard) = (new byte[1 << 16], "");
            while (!heard.EndsWith("}7")) heard += Encoding.UTF8.GetString(buffer, 0, (await line.ReceiveAsync(buffer, stop)).Count);
            Assert.Equal((named, owner), (named, !heard.Contains("\"ERROR\"")));
        }
        Assert.True(silent.Count(s => s.Poll(0, SelectMode.SelectRead)) >= 200);
        silent.ForEach(s => s.Dispose());
    }

    /// <summary>Even a question that says nothing costs an answer.</summary>
    [Fact]
    public async Task Nobody_is_heard_faster_than_he_can_have_something_to_say()
    {
        using var server = GameServer.Start(data, Folders.Content);
        using var line = new TcpClient();
        await line.ConnectAsync(IPEndPoint.Parse(server.Address[5..]), TestContext.Current.CancellationToken);
        var stream = line.GetStream();
        stream.Write("GET / HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n\r\n"u8);
        // Whoever speaks before he is let in is shut out.
        var buffer = new byte[1 << 16];
        Assert.NotEqual(0, stream.Read(buffer));
        byte[] ping = [0x89, 0x80, 0, 0, 0, 0];
        var asking = Task.Run(() => { try { while (true) stream.Write([.. Enumerable.Repeat(ping, 1000).SelectMany(b => b)]); } catch (Exception e) when (e is IOException or ObjectDisposedException) { } }, TestContext.Current.CancellationToken);
        var (watch, pongs) = (Stopwatch.StartNew(), 0);
        // On a busy machine the first second brings few.
        for (int some = 1; some > 0 && (watch.Elapsed.TotalSeconds < 1 || pongs < 1000);) pongs += (some = stream.Read(buffer)) / 2;
        Assert.InRange(pongs, 1000, (100_000 + 33_000 * watch.Elapsed.TotalSeconds) / ping.Length);
        line.Close();
        await asking;
    }

    static async Task Harm(string address, List<ClientWebSocket> lines)
    {
        for (int i = 0; i < 500; i++)
        {
            lines.Add(Stranger());
            await lines[i].ConnectAsync(new Uri(address), default);
        }
        Task Say(string text) => lines[^1].SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default);
        await Say("""{"event":"LOGIN_BY_BRINMAR","data":{"userId":"deaf","token":"0123456789abcdef"}}""");
        long before = GC.GetTotalMemory(true);
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            for (int i = 0; i < 2000; i++)
            {
                await Say("""{"event":"VISIT_GET_DATA","data":{"fid":"N0002"}}""");
                await Task.Delay(1);
            }
        });
        Assert.InRange(GC.GetTotalMemory(true) - before, long.MinValue, 100_000_000);
    }

    /// <summary>A page that never ends, and frames faster than the game takes them.</summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\n\r\n")]
    [InlineData("HTTP/1.1 101 x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Accept: ")]
    public async Task No_server_fills_the_memory_of_a_game(string head)
    {
        var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        bool page = head.EndsWith("\n\r\n");
        var call = page ? new HttpCall("http://" + door.LocalEndpoint).Send() : null;
        var line = page ? null : new WebConnection("ws://" + door.LocalEndpoint);
        line?.Open();
        using var client = await door.AcceptTcpClientAsync(TestContext.Current.CancellationToken);
        var stream = client.GetStream();
        var asked = "";
        for (var buffer = new byte[2000]; !asked.EndsWith("\r\n\r\n");) asked += Encoding.ASCII.GetString(buffer, 0, stream.Read(buffer));
        if (!page) head += Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(asked.Split("Sec-WebSocket-Key: ")[1].Split('\r')[0] + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"))) + "\r\n\r\n";
        stream.Write(Encoding.ASCII.GetBytes(head));
        // Frames of a million letters each.
        byte[] frame = [0x81, 127, 0, 0, 0, 0, 0, 15, 66, 64, .. Enumerable.Repeat((byte)'x', 1_000_000)];
        stream.WriteTimeout = 2000;
        long sent = 0;
        Assert.Throws<IOException>(() => { for (; sent < 500_000_000; sent += frame.Length) stream.Write(frame); });
        Assert.InRange(sent, 0, 60_000_000);
        if (call != null) Until(() => call.IsOver);
        Assert.Equal(page ? HttpState.Error : null, call?.State);
        line?.Close();
        door.Stop();
    }

    /// <summary>A page in the player's browser may not talk to the server that runs on his machine.</summary>
    [Fact]
    public async Task Browsers_are_turned_away()
    {
        using var server = GameServer.Start(data, Folders.Content);
        using var socket = Stranger();
        socket.Options.SetRequestHeader("Origin", "http://example.org");
        await Assert.ThrowsAsync<WebSocketException>(() => socket.ConnectAsync(new Uri(server.Address), TestContext.Current.CancellationToken));
    }
}
