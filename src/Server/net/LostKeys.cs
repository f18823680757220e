namespace Lamplight.Server;

/// <summary>A house that was played from this computer, and what opens it.</summary>
/// <param name="Own">It was played in the game that the server belongs to. Otherwise it may be somebody else's.</param>
public sealed record House(string Uid, string Name, int Level, string Key, bool Own);

/// <summary>For a player who has lost his keys and has the server to himself. The old ones go on fitting.</summary>
sealed class LostKeys(ServerCore server)
{
    /// <summary>A machine calls itself by the beginning of its key.</summary>
    const int NameLength = 8, Most = 20;

    /// <summary>How the account of a machine with this key is called.</summary>
    public static string MachineOf(string key) => "machine " + key[..NameLength];

    /// <summary>New keys for the houses of this computer, the player's own first.</summary>
    /// <param name="only">For this one alone.</param>
    public List<House> Make(string? only = null)
    {
        var houses = new List<House>();
        foreach (var (uid, name, own) in server.Accounts.OfMachines(NameLength, Most))
            if (only == null || uid == only)
                server.Work("a new key for " + uid, () =>
                {
                    var (card, key) = (server.Cards.Of(uid)!, name + Accounts.NewKey()[NameLength..]);
                    server.Accounts.AddSpare(uid, key);
                    houses.Add(new(uid, card.house, card.hl, key, own));
                });
        return houses;
    }
}
