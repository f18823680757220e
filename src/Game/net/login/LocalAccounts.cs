using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody who has played on this computer. With a telephone number the server made his key, otherwise this computer did.</summary>
public sealed class LocalAccount
{
    public string Key = "", Uid = "", Name = "", Phone = "";
    public int Level;
    /// <summary>He has played in this game, and not only on its computer.</summary>
    [JsonIgnore] public bool Own = true;

    public string Title => Name == "" ? "公寓 " + Uid : Name;

    /// <summary>Whether the server at an address, or where the player is, knows the house. It is not shown the key; null when it says nothing.</summary>
    /// <param name="cannot">The server is too old to understand the question.</param>
    public void AskForProof(Action<bool?> told, string? address = null, Action? cannot = null)
    {
        const int NoSuchPage = 404;
        var question = LocalAccounts.NewKey();
        WebPages.AskAt(address ?? GameManager.network.HomeUrl, "/house", call =>
        {
            if (call.Status == NoSuchPage && cannot != null) cannot();
            else told(WebPages.Understand<HouseProof>(call) is { } answer ? answer.Knows(Key, question) : null);
        }, ("uid", Uid), ("ask", question));
    }
}

/// <summary>
/// The accounts of this computer on the present server. Each has a key of its own and whoever has it has the house, so none is ever thrown away.
/// </summary>
public static class LocalAccounts
{
    const string Chosen = "account", Known = "accounts";

    public static List<LocalAccount> All
    {
        get
        {
            var text = Credentials.Get(Known);
            try { return text == "" ? [] : Json.Read<List<LocalAccount>>(text); }
            catch (JsonException e)
            {
                Engine.Log.Warning($"the accounts cannot be read and are kept aside: {e.Message}");
                Credentials.KeepAside(Known);
                Credentials.Set(Known, "");
                return [];
            }
        }
    }

    /// <summary>Those on another server, as far as they can be read.</summary>
    public static List<LocalAccount> Of(string place)
    {
        try { return Credentials.Get(place, Known) is { Length: > 0 } text ? Json.Read<List<LocalAccount>>(text) : []; }
        catch (JsonException) { return []; }
    }

    /// <summary>The player's folder was copied, and only the computer where it was before can read the key to his house on this server.</summary>
    public static bool IsKeyElsewhere => GameManager.Instance.Elsewhere && Credentials.IsShut(Chosen);

    /// <summary>Who plays next, or now. He has no key while that is elsewhere.</summary>
    public static LocalAccount Current
    {
        get
        {
            var key = Credentials.Get(Chosen);
            if (key == "" && !IsKeyElsewhere) Choose(key = NewKey());
            return All.Find(a => a.Key == key) ?? new LocalAccount { Key = key };
        }
    }

    public static void Choose(string key) => Credentials.Set(Chosen, key);

    public static string NewKey() => Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    /// <summary>Who plays now is called so from now on.</summary>
    public static void Rename(string name)
    {
        var account = Current;
        account.Name = name;
        Keep(account);
    }

    /// <summary>Who plays now is found by this number from now on, or by none.</summary>
    public static void Bind(string phone)
    {
        var account = Current;
        account.Phone = phone;
        Keep(account);
    }

    /// <summary>The keys to these were lost.</summary>
    /// <param name="next">Who plays next: one of them, or somebody new.</param>
    public static void Take(List<LocalAccount> found, string next)
    {
        Credentials.Set(Known, Json.Write(found));
        Choose(next);
    }

    /// <summary>Remembers who has come in, and that he plays here now. A telephone gets a new key each time.</summary>
    public static void Keep(LocalAccount account)
    {
        Credentials.Set(Known, Json.Write((List<LocalAccount>)[account, .. All.Where(a => a.Key != account.Key && (a.Phone == "" || a.Phone != account.Phone))]));
        if (Credentials.Get(Chosen) != account.Key) Choose(account.Key);
    }
}
