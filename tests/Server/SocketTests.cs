using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

/// <summary>The same conversation as in memory, over real sockets.</summary>
public sealed class SocketTests : EngineTest
{
    readonly string data = Folders.Fresh();

    void Until(Func<bool> done)
    {
        for (var watch = Stopwatch.StartNew(); !done(); Thread.Sleep(1))
        {
            App.Step(0.001f);
            if (watch.ElapsedMilliseconds > 20_000) Assert.Fail("nothing has happened for 20 seconds");
        }
    }

    [Fact]
    public void A_player_logs_in_and_comes_back_after_the_server_was_away()
    {
        var server = GameServer.Start(data, Folders.Content);
        var port = new Uri(server.Address).Port;
        var network = new NetworkManager { HomeUrl = server.Address };
        network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" });
        long seen = -1;
        network.LoginFinished += d => seen = d.llms;

        network.SocketConnect();
        Until(() => seen == 0);
        bool stored = false;
        network.Request("FEEDBACK_POST", new FEEDBACK_POST_Data { post = "灯很暖" }, () => stored = true);
        Until(() => stored);

        server.Dispose();
        Until(() => !network.Connected);
        using var again = GameServer.Start(data, Folders.Content, "127.0.0.1:" + port);
        if (network.Locked == false) network.SocketConnect();
        Until(() => seen > 0);
        network.Close();
    }
}
