namespace Lamplight.Rules;

/// <summary>What can be opened to a player, as the tables write it: the kinds, and the places and features that the code asks for.</summary>
public static class Opens
{
    public const string
        Feature = "S1", Place = "S2", Post = "S3", ClothesRecipe = "S4", Land = "S6", Dish = "S8", Exhibit = "S9", Met = "S10", Boat = "S12",
        Story = "S13", Keepsake = "S14", Letter = "S16", FurnitureRecipe = "S17", FacilityRecipe = "S18", Shop = "S20", Lamp = "S21", Game = "S22",
        Helper = "S23", SeedField = "S24", Beaten = "S25", Avatar = "S26", AvatarFrame = "S27", Pond = "S29", Backdrop = "S30", Offer = "S31",
        Landmark = "S32", Traveller = "S33", Fairy = "S34", SeenAction = "S35", Intruder = "S36";

    public const string
        Camp = "A12", Harbour = "A13", Fair = "A15", Station = "A17", CatHouse = "A112", Garden = "A113", Workshop = "A114", FacilityBench = "A1141",
        FurnitureBench = "A1142", ClothesBench = "A1143", Roof = "A115", Kitchen = "A116", Fishing = "M0004", WishTree = "M0007", Studio = "M0012",
        Statue = "M0014", Orchard = "M0015", Fund = "M0019";
}
