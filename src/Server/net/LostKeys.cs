namespace Lamplight.Server;

/// <summary>A house that was played from this computer, and what opens it.</summary>
public sealed record House(string Uid, string Name, int Level, string Key);

/// <summary>For a player who has lost his keys and has the server to himself. An old key fits until a new one has been used.</summary>
sealed class LostKeys(ServerCore server)
{
    /// <summary>A machine calls itself by the beginning of its key.</summary>
    const int NameLength = 8, Most = 20;

    /// <summary>How the account of a machine with this key is called.</summary>
    public static string MachineOf(string key) => "machine " + key[..NameLength];

    readonly Dictionary<string, string> made = [];

    /// <summary>New keys for the houses of this computer, the last one first.</summary>
    public List<House> Make()
    {
        var houses = new List<House>();
        foreach (var (uid, name) in server.Accounts.OfMachines(NameLength, Most))
            server.Work("a new key for " + uid, () =>
            {
                var card = server.Cards.Of(uid)!;
                houses.Add(new(uid, card.nm, card.hl, made[uid] = name + Accounts.NewKey()[NameLength..]));
            });
        return houses;
    }

    public bool Fits(string uid, string key) => made.TryGetValue(uid, out var own) && own == key;
}
