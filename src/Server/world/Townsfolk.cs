using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Whom the player has met: everybody of the town is at home somewhere, and known once that place is open.</summary>
public sealed class Townsfolk : Topic
{
    const string Met = "S10", Market = "A14", Kitchen = "A116", Camp = "A12", Mountain = "M0014";

    static readonly Dictionary<string, string[]> homes = new()
    {
        [""] = ["NPC0149", "NPC0035"],
        [Kitchen] = ["NPC0006", "NPC0025"],
        [Market] = ["NPC0005", "NPC0013", "NPC0014", "NPC0016", "NPC0052", "NPC0078"],
        [Camp] = ["NPC0113"],
        [Mountain] = ["NPC0057", "NPC0062"],
    };

    [Login(LoginStage.Switches)]
    void Meet() => Get<Switches>().Unlock(homes.Where(h => h.Key == "" || Get<Switches>().IsOpen(h.Key)).SelectMany(h => h.Value).Select(npc => (Met, npc)));

    /// <summary>A place that has just been opened brings its people.</summary>
    protected internal override void Did(Deed deed, int times, IReadOnlyCollection<string> about) { if (deed == Deed.Places) Meet(); }
}
