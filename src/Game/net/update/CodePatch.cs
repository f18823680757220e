using System.Diagnostics;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using HarmonyLib;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// Code that came with an update and takes the place of methods of this game. It runs only when whoever made the game has signed it:
/// the public key stands in the settings, and without one no code runs at all.
/// </summary>
public static class CodePatch
{
    public const string KeySetting = "patch_key", VersionFile = "patchversion.txt", File = "fixpatch.dll", SignatureFile = "fixpatch.sig";
    const string Owner = "lamplight";

    static readonly Lock loading = new();
    static string loaded = "";

    /// <summary>
    /// Has the library replace its first method. It then closes a file twice, the second time perhaps one that another thread has just opened:
    /// to be called before there are other threads.
    /// </summary>
    public static void Prepare()
    {
        var probe = typeof(CodePatch).GetMethod(nameof(Probe), BindingFlags.Static | BindingFlags.NonPublic);
        var patch = new Harmony(Owner);
        patch.Patch(probe, new HarmonyMethod(probe));
        patch.UnpatchAll(Owner);
    }

    static void Probe() { }

    /// <summary>What one server has sent does not go along to the next.</summary>
    public static void TakeBack()
    {
        if (loaded != "") new Harmony(Owner).UnpatchAll(Owner);
        loaded = "";
    }

    /// <summary>Loads the patch that lies in the folder, unless it is at work already.</summary>
    public static void Load(string folder)
    {
        string Of(string name) => Path.Combine(folder, name);
        if (!System.IO.File.Exists(Of(VersionFile))) return;
        var version = System.IO.File.ReadAllText(Of(VersionFile)).Trim();
        if (NetworkManager.GetCdnVersion(version) != NetworkManager.GetCdnVersion(Host.Version)) return;
        foreach (var part in new[] { File, SignatureFile })
            if (!System.IO.File.Exists(Of(part))) { Log.Warning($"missing patch file : {Of(part)}"); return; }
        var code = System.IO.File.ReadAllBytes(Of(File));
        if (!IsSigned(version, code, System.IO.File.ReadAllBytes(Of(SignatureFile)))) { Log.Error("a code patch without a good signature is not loaded"); return; }
        lock (loading)
        {
            var digest = Convert.ToHexStringLower(SHA256.HashData(code));
            if (loaded == digest) return;
            try
            {
                long began = Stopwatch.GetTimestamp();
                var patch = new Harmony(Owner);
                patch.UnpatchAll(Owner);
                patch.PatchAll(Assembly.Load(code));
                loaded = digest;
                Log.Info($"code patch {version} : {Stopwatch.GetElapsedTime(began).TotalMilliseconds:0}");
            }
            catch (Exception e) { Log.Error(e); }
        }
    }

    /// <summary>What is signed: the version, too, so that an old patch does not pass for a new one.</summary>
    public static byte[] Signed(string version, byte[] code) => [.. Encoding.UTF8.GetBytes(version + "\n"), .. code];

    static bool IsSigned(string version, byte[] code, byte[] signature)
    {
        var key = App.Current.Settings.Get(KeySetting);
        if (key == "") return false;
        try
        {
            using var maker = ECDsa.Create();
            maker.ImportSubjectPublicKeyInfo(Convert.FromBase64String(key), out _);
            return maker.VerifyData(Signed(version, code), signature, HashAlgorithmName.SHA256);
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            Log.Warning($"the key for code patches cannot be used: {e.Message}");
            return false;
        }
    }
}
