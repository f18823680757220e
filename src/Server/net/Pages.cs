using System.Text.Json.Nodes;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the game asks for by plain HTTP, before it connects and beside it.</summary>
static class Pages
{
    /// <summary>Null when there is no such page.</summary>
    public static string? Answer(ServerCore server, string path, IReadOnlyDictionary<string, string> values) => path switch
    {
        "/patch" => Write(new { code = 0, data = Update(server) }),
        "/ann" => Write(new { code = 0, ret = News(server) }),
        "/aas/aas_auth" => Write(new { status = IsIdentity(values.GetValueOrDefault("name", ""), values.GetValueOrDefault("idNum", "")) ? 0 : 2 }),
        _ => null,
    };

    static string Write(object page) => Json.Write(page);

    /// <summary>Where the game server is. This one has no patches to offer.</summary>
    static object Update(ServerCore server) => new
    {
        patch_first = 0,
        patch_normal = 0,
        patch_abtest = 0,
        patch_intest = 0,
        ws_urls = new Dictionary<string, string> { ["0"] = server.Address },
        permissions = new Dictionary<string, int>(),
        connect_try_max = 3,
        connect_timeout = 10,
        request_timeout = 20,
        is_shutdown = 0,
    };

    static JsonNode News(ServerCore server)
    {
        var file = Path.Combine(server.Tables.Folder, "server", "news.json");
        return File.Exists(file) ? JsonNode.Parse(File.ReadAllText(file))! : new JsonArray();
    }

    /// <summary>An identity number is 17 digits and one that proves them. Nothing of it is kept.</summary>
    static bool IsIdentity(string name, string number)
    {
        if (name.Trim() == "" || number.Length != 18 || !number[..17].All(char.IsAsciiDigit)) return false;
        int sum = 0;
        for (int i = 0; i < 17; i++) sum += (number[i] - '0') * ((1 << (17 - i)) % 11);
        return "10X98765432"[sum % 11] == char.ToUpperInvariant(number[17]);
    }
}
