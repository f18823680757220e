using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>Client and server on one thread, joined by a line without sockets.</summary>
public sealed class NetLoginTests : EngineTest
{
    readonly ServerCore core = new(Folders.Content);
    readonly NetworkManager network;
    readonly List<string> log = [];

    public NetLoginTests()
    {
        network = new() { Dial = core.Line() };
        network.Opened += () => network.Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data { userId = "me", token = "0123456789abcdef" }, () => log.Add("login acknowledged"));
        network.LoginBegun += d => log.Add("in as " + d.uid);
        network.LoginFinished += _ => network.Request("GET_GAME_TIME", done: () => log.Add("time"));
    }

    [Fact]
    public void What_was_asked_for_before_the_login_is_done_after_it()
    {
        network.SocketConnect();
        network.Request("INFO_GET_SELF_DETAIL", done: () => log.Add("profile"));
        for (int i = 0; i < 5; i++) App.Step(0.016f);
        Assert.Equal(["in as 100001", "login acknowledged", "time", "profile"], log);
    }
}
