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

    [Fact]
    public void Old_letters_without_an_end_go_and_what_lies_in_them_is_the_player_s()
    {
        const int Letters = 200;
        var kept = JsonNode.Parse(File.ReadAllText(Path.Combine(Folders.Top, "tests", "Server", "account.json")))!;
        var all = kept["letters"]!["all"]!.AsArray();
        for (int i = 0; i < Letters; i++) all.Add(JsonNode.Parse($$"""{"mid":"old{{i}}","h":"今天的份到了","rid":"RD81012","rms":{{LastSeen - 30L * 24 * 3_600_000}}}"""));
        var source = $"Data Source={Path.Combine(Folders.Fresh(), "accounts.db")};Pooling=False";
        ServerCore Open() => new(Folders.Content, new SqliteConnectionStringBuilder(source).DataSource, LastSeen) { Zone = TimeZoneInfo.Utc };
        using (var core = Open()) new RawClient(core).Login();
        Sql(source, "UPDATE account SET document = $document", kept.ToJsonString());
        using var later = Open();
        var client = new RawClient(later).Login();
        int Sum(JsonNode things) => things.AsObject().Sum(t => (int)t.Value!);
        Assert.True(Sum(client.Last("CURRENCY_MULTI")!["multi"]!) + Sum(client.Last("ITEM_ALL")!["items"]!) >= Sum(kept["currencies"]!) + Sum(kept["items"]!) + Letters);
        client.Ask("MAIL_GET_ALL");
        Assert.DoesNotContain(client.Last("MAIL_ALL")!["all"]!.AsArray(), letter => ((string)letter!["mid"]!).StartsWith("old", StringComparison.Ordinal));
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
