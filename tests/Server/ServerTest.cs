using System.Text.Json.Nodes;
using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

/// <summary>A server in memory whose time stands still until a test moves it.</summary>
public abstract class ServerTest : IDisposable
{
    protected const long Noon = 1_767_268_800_000;

    protected List<string> Log { get; } = [];
    protected ServerCore Core { get; }

    protected ServerTest(string? file = null, bool empty = true)
    {
        Core = new ServerCore(Folders.Content, file, Noon, empty: empty);
        Core.Logged += Log.Add;
    }

    public void Dispose() { Core.Dispose(); GC.SuppressFinalize(this); }
}

/// <summary>A client that writes frames by hand and keeps what it hears.</summary>
public sealed class RawClient
{
    int number;

    public RawClient(ServerCore core, string address = "")
    {
        Session = core.Connect(address);
        Session.Sent += Heard.Add;
        Session.Ended += (code, _) => Ended = code;
    }

    public Session Session { get; }
    public List<string> Heard { get; } = [];
    public int Ended { get; private set; }

    public IEnumerable<string> Names => Heard.Select(text => text.StartsWith('{') ? (string)JsonNode.Parse(text)!["event"]! : text);
    public JsonNode? Last(string name) => Heard.Where(text => text.StartsWith($$"""{"event":"{{name}}",""")).Select(text => JsonNode.Parse(text)!["data"]).LastOrDefault();

    /// <summary>Sends a request; the members of its data stand as they do in JSON, without braces.</summary>
    public void Ask(string name, string data = "")
    {
        Heard.Clear();
        Say(name, data);
    }

    /// <summary>The same without forgetting what was heard before.</summary>
    public void Say(string name, string data = "")
    {
        var members = $"\"_e\":\"{name}\",\"_s\":{++number}{(data == "" ? "" : "," + data)}";
        Session.Receive($"{{\"event\":\"{name}\",\"data\":{{{members}}}}}");
    }

    public RawClient Login(string who = "me", string key = "0123456789abcdef")
    {
        Ask("LOGIN_BY_BRINMAR", $"\"userId\":\"{who}\",\"token\":\"{key}\"");
        return this;
    }
}
