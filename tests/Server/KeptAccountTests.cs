using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Microsoft.Data.Sqlite;

namespace Lamplight.Tests.Server;

/// <summary>
/// The account of somebody who has played for some days lies beside this file, as it was stored then. Records may grow; but a field with another name
/// is read as empty, and what the player had there would be gone.
/// </summary>
public sealed partial class KeptAccountTests
{
    const long LastSeen = 1_798_351_284_831;

    /// <summary>Fields of records. Ids, places and numbers, by which things are found, look different.</summary>
    [GeneratedRegex("^[a-z]")] private static partial Regex Field { get; }

    [Fact]
    public void Nothing_of_an_older_account_is_lost()
    {
        var kept = JsonNode.Parse(File.ReadAllText(Path.Combine(Folders.Top, "tests", "Server", "account.json")))!;
        var source = $"Data Source={Path.Combine(Folders.Fresh(), "accounts.db")};Pooling=False";
        ServerCore Open() => new(Folders.Content, new SqliteConnectionStringBuilder(source).DataSource, LastSeen) { Zone = TimeZoneInfo.Utc };
        using (var core = Open()) new RawClient(core).Login();
        Sql(source, "UPDATE account SET document = $document", kept.ToJsonString());
        using (var core = Open())
        {
            Assert.Contains("LOGIN_DONE", new RawClient(core).Login().Names);
            core.Tick(LastSeen + 2000);
        }
        var now = JsonNode.Parse((string)Sql(source, "SELECT document FROM account")!)!;

        var lost = Fields(kept).Except(Fields(now)).ToList();
        Assert.True(lost.Count == 0, "Nobody reads any more: " + string.Join(' ', lost));
        foreach (var part in new[] { "currencies", "items", "rooms" }) Assert.Equal(kept[part]!.ToJsonString(), now[part]!.ToJsonString());
        Assert.Equal(Lodgers(kept), Lodgers(now));
    }

    static IEnumerable<string> Lodgers(JsonNode account) => account["lodgers"]!.AsArray().Select(lodger => (string)lodger!["lid"]!);

    static IEnumerable<string> Fields(JsonNode? node, string path = "") => node switch
    {
        JsonObject record => record.SelectMany(f => Field.IsMatch(f.Key) ? Fields(f.Value, $"{path}/{f.Key}").Prepend($"{path}/{f.Key}") : Fields(f.Value, path)),
        JsonArray list => list.SelectMany(one => Fields(one, path)),
        _ => [],
    };

    static object? Sql(string source, string text, string document = "")
    {
        using var database = new SqliteConnection(source);
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = text;
        command.Parameters.AddWithValue("$document", document);
        return command.ExecuteScalar();
    }
}
