using System.Globalization;
using System.Text.Json;

namespace Lamplight.Engine;

/// <summary>Small values that stay from one start to the next.</summary>
public sealed class Settings
{
    static readonly JsonSerializerOptions form = new() { WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string file;
    readonly Dictionary<string, string> values = [];
    bool changed;

    public Settings(string file)
    {
        this.file = file;
        if (!File.Exists(file)) return;
        try { values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? []; }
        // Only what is broken: a file that is merely locked would be lost with the next save.
        catch (JsonException e)
        {
            Log.Warning($"{file} cannot be read and is kept aside: {e.Message}");
            File.Move(file, file + ".broken", true);
        }
    }

    public bool Has(string key) => values.ContainsKey(key);
    public string Get(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);
    public int Get(string key, int otherwise) => int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int n) ? n : otherwise;
    public float Get(string key, float otherwise) => float.TryParse(Get(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? n : otherwise;

    public void Set(string key, string value) { values[key] = value; changed = true; }
    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Delete(string key) => changed |= values.Remove(key);

    public void Save()
    {
        if (changed) changed = !SafeFile.TryWrite(file, JsonSerializer.SerializeToUtf8Bytes(values, form));
    }
}
