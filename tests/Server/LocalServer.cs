using System.Text;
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

    /// <summary>For <c>App.Web</c>: every address leads to the pages of this core.</summary>
    public static Func<HttpCall, (int Status, byte[] Data)> Web(this ServerCore core) => call =>
    {
        var address = new Uri(call.Url);
        if (core.FileAt(address.AbsolutePath) is { } file) return (200, File.ReadAllBytes(file));
        var values = (call.Form ?? []).ToDictionary(v => v.Key, v => v.Value);
        return core.Fetch(address.AbsolutePath, values) is { } page ? (200, Encoding.UTF8.GetBytes(page)) : (404, []);
    };
}
