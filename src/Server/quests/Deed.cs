namespace Lamplight.Server;

/// <summary>What tasks count. The number stands at the end of a counter's name in the tables.</summary>
public enum Deed
{
    Lodgers = 1, Rents, Tips, Rooms, Lofts, Furnishing, Dressing, HappyLodgers,
    Stories = 9, Favours = 12, Talks = 14, Cures, Gifts = 25, LikedGifts,
    Cans = 101, ClerkKinds, ClerkLevel, Drinks, HouseCans = 109,
    Snacks = 201, Meals, Sales, Dishes, Stocks, Sowing = 225, Harvest, Bounties = 231,
    Places = 301, Facilities, MadeFacilities, MadeFurniture, MadeClothes, Suits, Repairs, HouseLevel,
    Intruders = 504, Petals, Days = 515, Adverts = 518,
}
