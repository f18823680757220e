using System.Text;
using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>One request as it came: its name, its number (0 for none) and its data, not read yet.</summary>
readonly record struct Frame(string Name, int Number, ReadOnlyMemory<byte> Data)
{
    public const int Longest = 64 * 1024;
    const int Deepest = 16;

    /// <summary>Throws a <see cref="JsonException"/> for everything that is no request.</summary>
    public static Frame Read(string text)
    {
        if (text.Length > Longest) throw new JsonException("too long");
        var bytes = Encoding.UTF8.GetBytes(text);
        var reader = new Utf8JsonReader(bytes, new JsonReaderOptions { MaxDepth = Deepest });
        string? name = null;
        int number = 0;
        ReadOnlyMemory<byte> data = "{}"u8.ToArray();
        Expect(ref reader, JsonTokenType.StartObject);
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var key = reader.GetString();
            reader.Read();
            if (key == "event" && reader.TokenType == JsonTokenType.String) name = reader.GetString();
            else if (key == "data")
            {
                if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException("the data is no object");
                int start = (int)reader.TokenStartIndex;
                number = FindNumber(ref reader);
                data = bytes.AsMemory(start, (int)reader.BytesConsumed - start);
            }
            else reader.Skip();
        }
        if (reader.Read()) throw new JsonException("text after the end");
        return new(name ?? throw new JsonException("no event"), number, data);
    }

    /// <summary>Walks through the data to its end and picks "_s" on the way.</summary>
    static int FindNumber(ref Utf8JsonReader reader)
    {
        int number = 0;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            bool wanted = reader.ValueTextEquals("_s"u8);
            reader.Read();
            if (wanted && reader.TokenType == JsonTokenType.Number && reader.TryGetInt32(out int n)) number = n;
            reader.Skip();
        }
        return number;
    }

    static void Expect(ref Utf8JsonReader reader, JsonTokenType type)
    {
        if (!reader.Read() || reader.TokenType != type) throw new JsonException("no object");
    }

    /// <summary>An event for the client, which cuts it up by counting characters: nothing may stand in it but this.</summary>
    public static string Event(string name, object data)
    {
        // "_c" anywhere marks a compressed frame, and a player may call himself so.
        var text = Json.Write(data).Replace("\"_c\"", "\"\\u005fc\"");
        return $$"""{"event":"{{name}}","data":{{text}}}""";
    }
}
