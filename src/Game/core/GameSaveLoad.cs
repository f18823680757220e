using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Finds and keeps what this computer remembers of each account: one file for each, written whole.</summary>
public static class GameSaveLoad
{
    const int Largest = 16 * 1024 * 1024;

    /// <summary>A worker writes: the disk may take longer than a frame.</summary>
    sealed class Desk
    {
        public StorageData? Changed;
        public Task Written = Task.CompletedTask;
    }

    static Settings Settings => App.Current.Settings;
    static string Place => GameManager.Instance.Place;

    /// <summary>Number of the account that plays, or played last.</summary>
    public static string UUID { get => Settings.Get(Place + "UserID"); set => Settings.Set(Place + "UserID", value); }
    /// <summary>Telephone number of the last login by one.</summary>
    public static string User { get => Settings.Get(Place + "UserName"); set => Settings.Set(Place + "UserName", value); }
    public static string Session { get => Credentials.Get("Session"); set { if (value != Session) Credentials.Set("Session", value); } }
    /// <summary>Name of a setting that belongs to this account alone.</summary>
    public static string Own(string setting) => $"{Place}{setting}_{UUID}";

    public static float MusicVolume { get => Settings.Get("MusicVolume", 1f); set => Settings.Set("MusicVolume", value); }
    /// <summary>While the window is minimised the player is told what is ready.</summary>
    public static bool PushEnable { get => Settings.Get("PushEnable", 1) == 1; set => Settings.Set("PushEnable", value ? 1 : 0); }
    public static float AudioEffectVolume { get => Settings.Get("AudioEffectVolume", 1f); set => Settings.Set("AudioEffectVolume", value); }

    /// <summary>The number comes from the server: it must not lead out of the folder, nor be a name that some system keeps for itself.</summary>
    public static string SaveFile(string uid)
    {
        bool plain = uid is { Length: > 0 and <= 64 } && uid.All(char.IsAsciiHexDigitLower);
        return Path.Combine(App.Current.Options.Data, "GameSaveData", Place, plain ? uid : "other-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(uid))));
    }

    /// <summary>What is remembered of the account that plays now; nothing when it is new here.</summary>
    /// <param name="afresh">Its house begins anew, and with it what was seen there.</param>
    public static StorageData Load(bool afresh = false)
    {
        Flush();
        var file = SaveFile(UUID);
        if (!afresh && Read(file) is { } known)
        {
            known.File = file;
            return known;
        }
        // What could neither be read nor put aside must not be written over.
        var store = new StorageData { File = !afresh && File.Exists(file) ? "" : file };
        if (afresh) store.Save();
        return store;
    }

    static StorageData? Read(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            if (new FileInfo(file).Length > Largest) throw new InvalidDataException("far too large");
            var text = File.ReadAllText(file);
            // Older files lie there as they are.
            return Json.Read<StorageData>(text.StartsWith('{') ? Encoding.UTF8.GetBytes(text) : Convert.FromBase64String(text));
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            var aside = $"{file}.{App.Current.Clock.UtcNow:yyyyMMdd-HHmmss}.broken";
            Log.Error($"{file} cannot be read and is kept as {aside}: {e.Message}");
            App.Guard(() => File.Move(file, aside, true));
            return null;
        }
    }

    /// <summary>Has the store written before the next frame, however much of it changes until then. Nothing is written during a visit.</summary>
    public static void Save(StorageData store)
    {
        if (!GameManager.SelfSave || store.File == "") return;
        var desk = App.Current.Single<Desk>();
        if (desk.Changed == null) App.Current.Post(Write);
        desk.Changed = store;
    }

    static void Write()
    {
        var desk = App.Current.Single<Desk>();
        if (desk.Changed is not { } store) return;
        desk.Changed = null;
        var line = Encoding.ASCII.GetBytes(Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(store, Json.Options)) + "\n");
        desk.Written = desk.Written.ContinueWith(_ => SafeFile.TryWrite(store.File, line), TaskScheduler.Default);
        if (!App.Current.Options.Live) desk.Written.Wait();
    }

    /// <summary>Returns when everything lies on the disk.</summary>
    public static void Flush()
    {
        Write();
        App.Current.Single<Desk>().Written.Wait();
    }
}
