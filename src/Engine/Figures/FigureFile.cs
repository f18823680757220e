using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lamplight.Engine;

/// <summary>The JSON half of a figure: bones, skins and animations over the pieces of its picture.</summary>
/// <param name="Thing">Not alive: what it does over and over stands still for players who want less movement.</param>
sealed record FigureFile(float[] Size, float Ground, Dictionary<string, FigurePoint> Bones, Dictionary<string, FigurePoint>? Marks,
    Dictionary<string, string[]>? Colours, Dictionary<string, FigureSkin> Skins, Dictionary<string, MoveFile> Animations, bool Thing = false);

sealed record FigurePoint(string? Parent, string? Bone, float[] At);

/// <param name="Only">A bone: nothing else is left than what hangs on it.</param>
sealed record FigureSkin(string? Group, string[]? Wears, string[]? Show, string[]? Hide, string? Only, Dictionary<string, string[]>? Colours, Dictionary<string, Build>? Bones, float? Scale);

/// <summary>What a skin changes in the growth of a bone; animations add to it.</summary>
sealed record Build(float Turn, float[]? Move, float[]? Grow);

sealed record MoveFile(float Length, Dictionary<string, BoneFile>? Bones, Dictionary<string, FigureKey[]>? Pieces, FigureKey[]? Events);
sealed record BoneFile(FigureKey[]? Turn, FigureKey[]? Move, FigureKey[]? Grow);

/// <summary>A time with one or two numbers, a yes or no, or a name.</summary>
[JsonConverter(typeof(KeyReader))]
record struct FigureKey(float Time, float X, float Y, string? Name)
{
    /// <summary>How fast the value passes this key.</summary>
    public float SpeedX, SpeedY;
    public readonly bool Hold => Name == "hold";
    public readonly bool Even => Name == "even";
}

sealed class KeyReader : JsonConverter<FigureKey>
{
    public override FigureKey Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Span<float> n = stackalloc float[3];
        int count = 0;
        string? name = null;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            if (reader.TokenType == JsonTokenType.Number) n[count++] = reader.GetSingle();
            else if (reader.TokenType == JsonTokenType.String) name = reader.GetString();
            else n[count++] = reader.TokenType == JsonTokenType.True ? 1 : 0;
        return new FigureKey(n[0], n[1], n[2], name);
    }

    public override void Write(Utf8JsonWriter writer, FigureKey key, JsonSerializerOptions options) => throw new NotSupportedException();
}
