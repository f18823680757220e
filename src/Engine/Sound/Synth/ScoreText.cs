using System.Text.Json.Nodes;

namespace Lamplight.Engine.Synth;

static class ScoreText
{
    public static JsonObject Read(string file)
    {
        try { return (JsonObject)JsonNode.Parse(File.ReadAllText(file))!; }
        catch (System.Text.Json.JsonException e) { throw new FormatException(file + ": " + e.Message); }
    }
    public static double Num(this JsonObject o, string name, double otherwise) => o[name] is { } n ? n.GetValue<double>() : otherwise;
    public static string Str(this JsonObject o, string name, string otherwise) => o[name] is { } n ? n.GetValue<string>() : otherwise;
    public static double[] Nums(this JsonObject o, string name) => o[name] is JsonArray a ? a.Select(x => x!.GetValue<double>()).ToArray() : [];

    /// <summary>The second text laid over the first; objects within are laid over one another in the same way.</summary>
    public static JsonObject Merge(JsonObject under, JsonObject over)
    {
        var result = (JsonObject)under.DeepClone();
        foreach (var (name, value) in over)
            result[name] = value is JsonObject o && result[name] is JsonObject u ? Merge(u, o) : value?.DeepClone();
        return result;
    }
}
