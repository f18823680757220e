using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Everybody of the town is at home somewhere, and known to the player once that place is open.</summary>
static class Townsfolk
{
    const string Market = "A14";

    /// <summary>Those without a place come to the house by themselves.</summary>
    static readonly Dictionary<string, string[]> homes = new()
    {
        [""] = ["NPC0149", "NPC0035"],
        [Opens.Kitchen] = ["NPC0006", "NPC0025"],
        [Market] = ["NPC0005", "NPC0013", "NPC0014", "NPC0016", "NPC0052", "NPC0078"],
        [Opens.Camp] = ["NPC0113"],
        [Opens.Statue] = ["NPC0057", "NPC0062"],
        [Opens.Roof] = ["NPC0020", "NPC0059"],
    };

    public static string[] At(string place) => homes.GetValueOrDefault(place) ?? [];
    public static IEnumerable<string> KnownBy(Func<string, bool> isOpen) => homes.Where(h => h.Key == "" || isOpen(h.Key)).SelectMany(h => h.Value);
}
