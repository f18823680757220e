using System.Text.Json.Nodes;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// What comes to the player while he asks for nothing and no login tells, such as how an outing was. His line may be dead just then, or he is away:
/// he is told again at each login until he has said something afterwards. What his client has heard it does not show twice.
/// </summary>
public sealed class News : Topic
{
    sealed class Item { public string name = ""; public JsonObject data = []; }

    /// <summary>What he says so soon may have been on its way before.</summary>
    const long OnItsWay = 1000;
    const int MostKept = 40;

    List<Item> Unheard => State<List<Item>>("news");
    bool arrived;
    /// <summary>When he was told the last of them; 0 when he has heard all.</summary>
    long told;

    internal void Tell(string name, object data)
    {
        var item = new Item { name = name, data = JsonNode.Parse(Json.Write(data))!.AsObject() };
        // By this the client knows it again.
        item.data["_at"] = Now;
        Unheard.Add(item);
        if (Unheard.Count > MostKept) Unheard.RemoveAt(0);
        if (arrived) Send(item);
    }

    /// <summary>What somebody has done is over.</summary>
    internal void Forget(string name, string fid) => Unheard.RemoveAll(i => i.name == name && (string?)i.data["fid"] == fid);

    void Send(Item item)
    {
        Send(item.name, item.data);
        told = Now;
    }

    protected internal override void Tick()
    {
        if (told == 0 || Player.Session is not { } line || line.Heard - told < OnItsWay) return;
        Unheard.Clear();
        told = 0;
    }

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        arrived = true;
        foreach (var item in Unheard) Send(item);
    }
}
