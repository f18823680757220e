namespace Lamplight.Server;

/// <summary>
/// What tasks and wishes count. The number stands at the end of a counter's name in the tables.
/// Nobody is asked for a deed until a topic <see cref="TellsAttribute">tells</see> or <see cref="CountsAttribute">counts</see> it.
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
