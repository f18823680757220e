using System.Text.Json.Nodes;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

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
