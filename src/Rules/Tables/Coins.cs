namespace Lamplight.Rules;

/// <summary>What can lie in a purse, as tables and wire write it.</summary>
public static class Coins
{
    public const string
        Bananas = "M1", Diamonds = "M2", Clovers = "M3", Firecrackers = "M4", FairTickets = "M5", FairCoins = "M6", StoreTickets = "M7",
        JourneyTickets = "M8", CanOpener = "M9", SeasonExperience = "M10", IceFire = "M11", SunPetals = "M12", MoonPetals = "M13", GoldCoins = "M14",
        Embers = "M15", AdTickets = "M16", Experience = "M17", LargeCanOpener = "M19", Bells = "M20", Paid = "M1001";
}
