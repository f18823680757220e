using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Everybody of the town is at home somewhere, and known to the player once that place is open.</summary>
static class Townsfolk
{
    const string Market = "A14";

    /// <summary>Those without a place come to the house by themselves, or sit at its front desk from the first morning.</summary>
    static readonly Dictionary<string, string[]> homes = new()
    {
        [""] = [CfgNPC.Kitten, CfgNPC.Pigeon, CfgNPC.Elder],
        [Opens.Kitchen] = [CfgNPC.Buyer, CfgNPC.Groceries],
        [Market] = [CfgNPC.NightShop, CfgNPC.Cans, CfgNPC.Seeds, CfgNPC.Gifts, CfgNPC.Lamps, CfgNPC.Parcels],
        [Opens.Camp] = [CfgNPC.Captain],
        [Opens.Statue] = [CfgNPC.Sweeper],
        [Opens.Roof] = [CfgNPC.WeddingPlanner, CfgNPC.Rings],
    };

    public static string[] At(string place) => homes.GetValueOrDefault(place) ?? [];
    public static IEnumerable<string> KnownBy(Func<string, bool> isOpen) => homes.Where(h => h.Key == "" || isOpen(h.Key)).SelectMany(h => h.Value);
}
