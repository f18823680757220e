using Lamplight.Rules;

namespace Lamplight.Game;

static class ClerkNames
{
    /// <summary>For the first greeting: what kind he is, and how he is called.</summary>
    public static string Introduce(AgentClerkData clerk) => clerk.ClerkConfig is not { } kind || clerk.Name == kind.Name ? clerk.Name : $"{kind.Name} · {clerk.Name}";

    /// <summary>A clerk whom nobody has named yet gets a name; the rare ones bring theirs along.</summary>
    /// <param name="known">How the player has heard him called before the line broke.</param>
    public static void Choose(ClerkData clerk, string? known = null)
    {
        var tables = ConfigManager.Instance;
        if (clerk.mnm != 0 || tables.GetCfgClerk(clerk.cid) is not { } kind) return;
        string name = known ?? (kind.IsRare ? kind.Name : tables.GetClerkRandomName(kind.id, GameManager.random));
        if (name == "") return;
        clerk.nm = name;
        GameManager.network.ClerkSetName(clerk.gid, name);
    }
}
