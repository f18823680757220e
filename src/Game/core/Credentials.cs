using System.Security.Cryptography;
using System.Text;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What opens the player's accounts, for each server its own. It lies apart from the settings, readable only by this user of the computer.</summary>
public sealed class Credentials
{
    readonly Settings file = new(Path.Combine(App.Current.Options.Data, "credentials.json"));

    static Settings File => App.Current.Single<Credentials>().file;

    /// <summary>How everything begins that Windows has sealed, and whatever stands in for Windows.</summary>
    const string Sealed = "AQAAA";

    static string Place => GameManager.Instance.Place;

    public static string Get(string key) => Get(Place, key);
    /// <param name="place">Of another server.</param>
    public static string Get(string place, string key) => Open(File.Get(place + key));

    /// <summary>There is something that only the Windows which has sealed it can read.</summary>
    public static bool IsShut(string key) => File.Get(Place + key) != "" && Get(key) == "";

    /// <summary>What can't be read now is not written over: perhaps somebody can, some day.</summary>
    public static void KeepAside(string key)
    {
        if (File.Get(Place + key) is { Length: > 0 } text) File.Set($"{Place}{key} {App.Current.Clock.UtcNow:yyyyMMdd-HHmmss}", text);
    }

    public static void Set(string key, string value)
    {
        if (File.Has(Place + key) && Get(key) == "") KeepAside(key);
        File.Set(Place + key, Seal(value));
        Save();
    }

    /// <summary>A full disk may not have taken a key at once.</summary>
    public static void Save() => File.Save();

    // On other systems the rights of the file do it. The accounts of the player's own server lie beside the keys: sealed, they would only keep him out on his next computer.
    static string Seal(string text) =>
        OperatingSystem.IsWindows() && Place != "" ? Convert.ToBase64String(ProtectedData.Protect(Encoding.UTF8.GetBytes(text), null, DataProtectionScope.CurrentUser)) : text;

    static string Open(string text)
    {
        if (!text.StartsWith(Sealed, StringComparison.Ordinal)) return text;
        if (!OperatingSystem.IsWindows()) return "";
        try { return Encoding.UTF8.GetString(ProtectedData.Unprotect(Convert.FromBase64String(text), null, DataProtectionScope.CurrentUser)); }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            Log.Warning($"credentials of another user: {e.Message}");
            return "";
        }
    }
}
