using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class FieldTests
{
    [Fact]
    public void Every_field_in_the_tables_is_known_to_its_record()
    {
        var strict = new JsonSerializerOptions(Json.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };
        var problems = new List<string>();
        foreach (var field in typeof(ConfigManager).GetFields())
            if (field.GetCustomAttribute<TableAttribute>() is { } table)
                try { JsonSerializer.Deserialize(File.ReadAllBytes(Path.Combine(Folders.Content, "Json", table.File + ".json")), field.FieldType, strict); }
                catch (JsonException e) { problems.Add($"{table.File}: {e.Message}"); }
        Assert.True(problems.Count == 0, string.Join("\n", problems));
    }
}
