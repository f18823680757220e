using Lamplight.Engine;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>Joins a game to a server core on the same thread.</summary>
public static class LocalServer
{
    /// <summary>For <c>NetworkManager.Dial</c>: every address leads to this core.</summary>
    public static Func<string, Connection> Line(this ServerCore core) => _ => new LocalConnection(line =>
    {
        var session = core.Connect();
        session.Sent += line.Give;
        session.Ended += line.Hang;
        line.Sent += session.Receive;
        line.Left += session.Close;
    });
}
