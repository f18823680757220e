using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What "patch.json" beside the packs says, or "patch.Trial.json" to those who try them out. The operator may change them at any time.</summary>
sealed class Patches(ServerCore server)
{
    readonly Dictionary<string, (DateTime Written, byte[] Text)> read = [];

    /// <summary>Null when there is nothing new and the door is open to everybody.</summary>
    public HttpHotUpdateData.Data? For(string channel)
    {
        var file = Path.Combine(server.Updates, channel == nameof(UpdatePath.Trial) ? "patch.Trial.json" : "patch.json");
        if (server.Updates == "" || !File.Exists(file)) return null;
        var written = File.GetLastWriteTimeUtc(file);
        var last = read.GetValueOrDefault(file);
        if (last.Written != written)
            try
            {
                var text = File.ReadAllBytes(file);
                Json.Read<HttpHotUpdateData.Data>(text);
                last.Text = text;
            }
            // Somebody is just writing it, or has slipped: what he said before holds.
            catch (Exception e) when (e is JsonException or IOException) { server.LogOnce($"{file} cannot be read: {e.Message}"); }
        if (last.Text == null) return null;
        read[file] = (written, last.Text);
        return Json.Read<HttpHotUpdateData.Data>(last.Text);
    }
}
