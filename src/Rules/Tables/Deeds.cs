namespace Lamplight.Rules;

/// <summary>
/// What tasks and wishes count. The number stands at the end of a counter's name in the tables.
/// Nobody is asked for a deed until a topic of the server tells or counts it.
/// </summary>
public enum Deed
{
    Lodgers = 1, Rents, Tips, Rooms, Lofts, Furnishing, Dressing, HappyLodgers,
    Stories = 9, Favours = 12, Talks = 14, Cures, Gifts = 25, LikedGifts,
    /// <summary>Drinks for clerks, and the litter of their house that is swept up.</summary>
    Cans = 101, ClerkKinds, ClerkLevel, Drinks, Litter, HouseCans = 109,
    Snacks = 201, Meals, Sales, Dishes, Stocks, Sowing = 225, Harvest,
    /// <summary>Fish that were caught, and their kinds; notes of the town's board that were served.</summary>
    Fish = 229, FishKinds, Bounties,
    Places = 301, Facilities, MadeFacilities, MadeFurniture, MadeClothes, Suits, Repairs, HouseLevel,
    /// <summary>Cars sent out, places won for good, fights and great fights won, what cars have found, driven and brought home.</summary>
    Journeys = 401, Conquests, Fights, Bosses, Collectables, Kilometres, Materials,
    /// <summary>Somebody from outside was served at the front desk.</summary>
    Guests = 501, BoatTrips, BoatFinds, Intruders, Petals,
    /// <summary>Wishes of the tree, outings together, visits to friends.</summary>
    TreeWishes = 506, Outings, Visits,
    /// <summary>Small games played, and those with the best result.</summary>
    Games = 512, GamesWon,
    Days = 515, EasterEggs, Adverts = 518,
}

/// <summary>A counter is called by the kind of its tasks, a number for what it counts, and perhaps whom or what alone: "S4001_L004".</summary>
public static class Counters
{
    /// <summary>How often the player has sown, in all his life.</summary>
    public const string Sowings = "S2225";

    const int NumberLength = 3;

    /// <summary>Tasks whose counters have names of their own.</summary>
    static readonly Dictionary<string, string> sameAs = new()
    {
        ["S4024"] = "S4025_L004",
        ["S4311"] = "S4301_A12",
        ["S4312"] = "S4301_A116",
        ["S4313"] = "S4301_A113",
        ["S4314"] = "S4301_A114",
        ["S4315"] = "S4301_A112",
        ["S4316"] = "S4301_A13",
        ["S4321"] = "S4303_AF4001",
        ["S4322"] = "S4303_AF3013",
        ["S4323"] = "S4303_AF5008",
        ["S5001"] = "S5518",
    };

    public static (Deed Deed, string Only) Read(string counter)
    {
        string[] parts = sameAs.GetValueOrDefault(counter, counter).Split('_', 2);
        string only = parts.ElementAtOrDefault(1) ?? "";
        // A season counts the same deed by day, by week and in all.
        return ((Deed)int.Parse(parts[0][^NumberLength..]), only is "PD" or "PW" or "PF" ? "" : only);
    }
}
