using System.Text.Json.Nodes;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What a new account begins with: an empty house, or one that is already lived in.</summary>
static class FirstHouse
{
    /// <summary>The house of the second neighbour, at level 12.</summary>
    const int Model = 1, Lessons = 40, Further = 140;

    /// <summary>The least that neighbours feel for each other, and how much more it may be.</summary>
    const int Stranger = 4, Acquainted = 58;

    /// <summary>How many of each plain thing lie in the bag.</summary>
    static readonly Dictionary<PropType, int> bag = new()
    {
        [PropType.Material] = 24,
        [PropType.LodgFood] = 4,
        [PropType.LodgerSnack] = 3,
        [PropType.Drug] = 2,
        [PropType.Seed] = 6,
        [PropType.Fertilizer] = 3,
        [PropType.Bait] = 12,
        [PropType.ExploreItem] = 2,
        [PropType.BoatTicket] = 1,
        [PropType.Gift] = 2,
        [PropType.Cloth] = 1,
        [PropType.Forniture] = 2,
        [PropType.Facility] = 2,
        [PropType.Fragment] = 5,
        [PropType.ClerkTrainItem] = 6,
        [PropType.ClerkStarItem] = 3,
        [PropType.Chest] = 2,
    };

    public static string Empty(string content) => File.ReadAllText(Path.Combine(content, "server", "start.json"));

    /// <summary>With purse and bag, all that its level opens, and the lessons behind it.</summary>
    public static string LivedIn(string content, ConfigManager tables)
    {
        var house = JsonNode.Parse(Empty(content))!.AsObject();
        var model = JsonNode.Parse(File.ReadAllText(Path.Combine(content, "server", "neighbours.json")))![Model]!;
        foreach (var part in new[] { "rooms", "lodgers", "clerks", "works", "build" }) house[part] = model[part]!.DeepClone();
        // Half of what the neighbour has sown is ripe, the other beds are free.
        house["garden"] = new JsonObject { ["plots"] = new JsonArray([.. model["plant"]!["all"]!.AsArray().SelectMany(l => l!["land"]!.AsArray()).Select(p => p!.DeepClone())]) };
        foreach (var plot in house["garden"]!["plots"]!.AsArray()) if ((int)plot!["pos"]! % 2 == 1) plot["sid"] = "";
        // One room is free, and one can be built.
        var (rooms, lodgers) = (house["rooms"]!.AsObject(), house["lodgers"]!.AsArray());
        rooms.RemoveAt(rooms.Count - 1);
        var free = rooms[rooms.Count - 1]!.AsObject();
        lodgers.Remove(lodgers.First(l => (string?)l!["lid"] == (string?)free["lid"]));
        free.Remove("lid");
        free.Remove("lodgers");
        // Everybody has hung up what he came in.
        foreach (var (_, room) in rooms)
            if ((string?)room!["lid"] is { Length: > 0 } lodger)
                room["clos"] = new JsonArray([.. tables.GetCfgPropLodgerClothBelong(lodger).Where(c => c.isDefault == 1).Select(c => (JsonNode?)c.Id)]);
        // They have met on the stairs before.
        var people = lodgers.Select(l => tables.GetCfgLodger((string)l!["lid"]!)!).ToList();
        for (int i = 0; i < people.Count; i++)
            lodgers[i]!["rel"] = new JsonObject(people.Where(p => p != people[i]).Select(p => KeyValuePair.Create(p.id, (JsonNode?)(Stranger + people[i].ID * p.ID % Acquainted))));
        int level = (int)model["info"]!["hl"]!;
        house["tasks"] = new JsonObject { ["packs"] = new JsonObject(tables._cfgQuestGroups.Select(g => KeyValuePair.Create(g.id, (JsonNode?)(int)AchivePackStatus.REWARDED))) };
        // The gifts of its levels lie in purse and bag.
        house["levels"] = new JsonObject(Enumerable.Range(2, level - 1).Select(lv => KeyValuePair.Create($"{lv}", (JsonNode?)1)));
        house["info"]!["nm"] = "暖灯公寓";
        house["currencies"] = new JsonObject
        {
            [Coins.Bananas] = 12860,
            [Coins.Diamonds] = 345,
            [Coins.Clovers] = 58,
            [Coins.CanOpener] = 3,
            [Coins.SunPetals] = 20,
            [Coins.MoonPetals] = 20,
            [Coins.AdTickets] = 5,
            [Coins.Experience] = tables.GetCfgApartmentLevel(level)!.expTotal + Further + Further
        };
        house["items"] = new JsonObject(
            tables._cfgProps.Values.Where(p => (p.quality <= 2 || p.type == PropType.Chest) && bag.ContainsKey(p.type)
                && tables.GetCfgPropLodgerCloth(p.Id) is not { lodgerBelong: not "" }).Select(p => KeyValuePair.Create(p.Id, (JsonNode?)bag[p.type])));
        house["lessons"] = new JsonObject { ["data"] = new string('1', Lessons), ["cver"] = "0.1.0" };
        house["clock"]!["runsAfterChapter"] = 0;
        // The lesson of the fair has thought out the cards.
        house["fair"] = new JsonObject { ["ready"] = new JsonObject { [CfgSgSingle.Cards] = 0 } };
        // Everybody has heard her play.
        house["switches"]![Opens.SeenAction] = new JsonArray("TD03701");

        var later = tables._cfgApartmentLevel.Where(l => l.lv > level).SelectMany(l => l.unlock).ToHashSet();
        foreach (var row in tables._cfgSwitches.Where(s => s.switchType is Opens.Feature or Opens.Place && !later.Contains(s.unlockId) && s.unlockId != Opens.Fund))
        {
            var switches = house["switches"]!.AsObject();
            if (switches[row.switchType] is not JsonArray open) switches[row.switchType] = open = [];
            if (!open.Any(id => (string?)id == row.unlockId)) open.Add(row.unlockId);
        }
        // Nothing stands behind the boards of the hall.
        var places = house["switches"]![Opens.Place]!.AsArray().Select(id => tables.GetCfgAreaEnum((string)id!)).ToHashSet();
        var (from, end) = StaticData.OpenHall(places.Contains);
        var hall = house["build"]!["areas"]!.AsArray().First(a => tables.GetCfgAreaEnum((string)a!["areaId"]!) == EnumArea.Hall)!["facilities"]!.AsObject();
        foreach (var pos in hall.Select(f => f.Key).ToList()) if (Ground.Read(pos) is not { } at || at.Column < from || at.Column >= end) hall.Remove(pos);
        return house.ToJsonString();
    }
}
