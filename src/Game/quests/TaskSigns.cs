using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The sign of a task: what has to be made for it, or else what it counts.</summary>
static class TaskSigns
{
    extension(CfgAchive task)
    {
        public string Sign => ConfigManager.Instance.GetCfgProp(task.Counted is (Deed.Petals, var petal) ? petal : task.Made)?.iconRes ?? "signs/" + SignOf(task.Counted);
    }

    static string SignOf((Deed, string) counted) => counted switch
    {
        (Deed.Lodgers, _) => "lodgers",
        (Deed.Rents, _) => "hint-salary",
        (Deed.Tips or Deed.Guests, _) => "bell",
        (Deed.Furnishing, _) => "rooms",
        (Deed.Stories, _) => "storybook",
        (Deed.Favours or Deed.TreeWishes, _) => "wish",
        (Deed.Talks, _) => "hint-chat",
        (Deed.Gifts, _) => "gift-box",
        (Deed.LikedGifts, _) => "hint-gift",
        (Deed.Cans or Deed.ClerkKinds or Deed.Drinks, _) => "clerks",
        (Deed.ClerkLevel, _) => "training",
        (Deed.Litter, _) => "dorm",
        (Deed.Snacks or Deed.Dishes, _) => "kitchen",
        (Deed.Meals, _) => "work-cook",
        (Deed.Sales, _) => "store",
        (Deed.Sowing, _) => "garden",
        (Deed.Harvest, _) => "hint-harvest",
        (Deed.Fish or Deed.FishKinds, _) => "fishing",
        (Deed.Places, var place) => ConfigManager.Instance.GetCfgAreaEnum(place) switch
        {
            EnumArea.ServeRoom => "kitchen",
            EnumArea.Garden => "garden",
            EnumArea.Workshop => "workshop",
            EnumArea.CatHouse => "dorm",
            EnumArea.CatBoat => "boat",
            _ => "exploration",
        },
        (Deed.Facilities or Deed.HouseLevel, _) => "building",
        (Deed.MadeFacilities, _) => "bench-facility",
        (Deed.MadeFurniture or Deed.Suits, _) => "bench-furniture",
        (Deed.Conquests, _) => "exploration",
        (Deed.BoatTrips or Deed.BoatFinds, _) => "boat",
        (Deed.Journeys or Deed.Kilometres, _) => "car",
        (Deed.Fights, _) => "fight-attack",
        (Deed.Intruders, _) => "work-patrol",
        (Deed.Petals, _) => "sun",
        (Deed.Games, _) => "game-dice",
        (Deed.EasterEggs, _) => "egg",
        _ => "tasks",
    };
}
