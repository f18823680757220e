using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

/// <summary>The whole game on a server that is a program of its own, and dies.</summary>
public sealed class LoginServerTests : EngineTest
{
    readonly string data = Folders.Fresh();

    void Until(Func<bool> done, string what)
    {
        for (var watch = Stopwatch.StartNew(); !done(); Thread.Sleep(2))
        {
            App.Step(1 / 60f);
            if (watch.Elapsed.TotalMinutes > 5) Assert.Fail($"{what} did not come");
        }
    }

    static string FreeAddress()
    {
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        return free.LocalEndpoint.ToString()!;
    }

    bool Shows(string text) => Enum.GetValues<CanvasLayer>().Select(App.Canvas).SelectMany(c => c.All<Element>()).Any(e => e.Says.Contains(text));

    [Fact]
    public void A_killed_server_keeps_the_player_waiting_and_loses_nothing()
    {
        var address = FreeAddress();
        Process Serve() => Process.Start(Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Lamplight.Server.exe" : "Lamplight.Server"), [data, Folders.Content, address]);
        var server = Serve();
        try
        {
            GameManager.Start(new GameOptions("ws://" + address));
            GameManager.login.TryLogin();
            Until(() => GameManager.Instance.IsPlaying, "the house");
            int diamonds = GameManager.game.Diamond, written = 0;
            GamePay.ShowPay("G921001");
            Until(() => Shows("假装付"), "the cashier");

            server.Kill();
            server.WaitForExit();
            Until(() => Shows("连线断了"), "the word that the game waits");
            server = Serve();
            Until(() => GameManager.network.LoginDone, "the server");
            GameManager.network.Request("BM_GEN_ORDER", new BM_GEN_ORDER_Data { goodsId = "G921002" }, () => written++);
            Until(() => written == 1, "an answer");
            Assert.True(GameManager.Instance.IsPlaying);
            Assert.Equal(diamonds, GameManager.game.Diamond);

            // The order from before the crash is still good.
            Enum.GetValues<CanvasLayer>().Select(App.Canvas).SelectMany(c => c.All<Lamplight.Game.Ui.Button>()).Last(b => b.Text.StartsWith("假装付")).Tap();
            Until(() => GameManager.game.Diamond == diamonds + 30, "the goods");
        }
        finally { server.Kill(); }
    }
}
