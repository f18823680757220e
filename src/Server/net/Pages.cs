using System.Text.Json.Nodes;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the game asks for by plain HTTP, before it connects and beside it.</summary>
static class Pages
{
    /// <summary>Null when there is no such page.</summary>
    public static string? Answer(ServerCore server, string path, IReadOnlyDictionary<string, string> values, string address) => path switch
    {
        "/patch" => Write(new HttpHotUpdateData { data = Update(server, values.GetValueOrDefault("res", "")) }),
        "/house" => Write(Prove(server, values.GetValueOrDefault("uid", ""), values.GetValueOrDefault("ask", ""))),
        "/ann" => Write(new { code = 0, ret = News(server) }),
        "/aas/aas_auth" => Write(new { status = server.Identities.Prove(values.GetValueOrDefault("name", ""), values.GetValueOrDefault("idNum", ""), values.GetValueOrDefault("uid", ""), address) ? 0 : 2 }),
        "/pay" => Write(new { status = address == "" && Orders.Pay(server, values.GetValueOrDefault("order", "")) ? 0 : 2 }),
        _ => null,
    };

    static string Write(object page) => Json.Write(page);

    /// <summary>What is new. By which address the game came it knows best: behind a proxy or a router this server does not know its own.</summary>
    static HttpHotUpdateData.Data Update(ServerCore server, string channel)
    {
        var data = server.Patches.For(channel) ?? new() { connect_try_max = 3, connect_timeout = 10, request_timeout = 20 };
        data.server = server.Number;
        return data;
    }

    static HouseProof Prove(ServerCore server, string uid, string question) =>
        server.Accounts.Numbered(uid) is { } account && server.Accounts.Secrets(account).ConvertAll(secret => HouseProof.Of(secret, question)) is [var first, .. var others]
            ? new() { proof = first, others = others } : new();

    /// <summary>A file of the updates; null for everything else, wherever the path tries to lead.</summary>
    public static string? FileAt(ServerCore server, string path)
    {
        if (!path.StartsWith("/client/", StringComparison.Ordinal) || server.Updates == "") return null;
        var folder = Path.GetFullPath(server.Updates) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(folder, path[1..]));
        return file.StartsWith(folder, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    static JsonNode News(ServerCore server)
    {
        var file = Path.Combine(server.Tables.Folder, "server", "news.json");
        return File.Exists(file) ? JsonNode.Parse(File.ReadAllText(file))! : new JsonArray();
    }
}
