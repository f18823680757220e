using Lamplight.Rules;

namespace Lamplight.Game;

// Lodgers like to change their clothes, out of what they own and what hangs in their wardrobe.
partial class ApartmentData
{
    /// <summary>Lets a lodger dress anew, if he has anything else.</summary>
    public void ChangeLodgerCloth(AgentLodgerData lodger)
    {
        // On an outing he stays as he has set out.
        if (game != GameManager.selfGame || lodger.state == AgentData.State.Activity || GetLodgerRoom(lodger.templateID) is not { } room) return;
        if (ChooseClothes(room) is { } clothes) GameManager.network.LodgerSetClothes(lodger.template, clothes);
    }

    OrderedDictionary<string, string>? ChooseClothes(ApartmentRoomData room)
    {
        var tables = ConfigManager.Instance;
        var random = GameManager.random;
        var weights = tables._cfgConstant.lodgerChangeClothWeight;
        var ways = new List<(Func<IEnumerable<CfgPropLodgerCloth>> Dress, int Weight)>();
        void Offer(bool possible, Func<IEnumerable<CfgPropLodgerCloth>> dress) { if (possible) ways.Add((dress, weights.ElementAtOrDefault(ways.Count))); }

        var own = tables.GetCfgPropLodgerClothBelong(room.LodgerID).FindAll(c => game._bag.GetPropAmount(c.Id) > 0);
        var fitting = room.clos.Select(tables.GetCfgPropLodgerCloth).OfType<CfgPropLodgerCloth>().Where(c => c.availableLodgers.Contains(room.LodgerID)).ToList();
        var suits = fitting.Where(c => c.theme != "").GroupBy(c => c.theme).Where(s => tables.GetCfgTheme(s.Key) is { } theme && s.Count() >= theme.itemNum).ToList();
        Offer(own.Count > 0, () => [random.Pick(own)]);
        Offer(suits.Count > 0, () => random.Pick(suits));
        Offer(fitting.Count > 0, () => Mix(fitting, random));
        if (ways.Count == 0) return null;
        var clothes = new OrderedDictionary<string, string>();
        foreach (var piece in random.ByWeight(ways, way => way.Weight).Dress()) clothes[piece.slot] = piece.Id;
        return clothes;
    }

    /// <summary>Something for each part of the body, or nothing.</summary>
    static IEnumerable<CfgPropLodgerCloth> Mix(List<CfgPropLodgerCloth> fitting, Random random)
    {
        foreach (var slot in fitting.GroupBy(c => c.slot))
            if (random.Next(slot.Count() + 1) is > 0 and var choice) yield return slot.ElementAt(choice - 1);
    }
}

partial class NetworkManager
{
    /// <param name="clothes">Item by slot.</param>
    public void LodgerSetClothes(string lodger, OrderedDictionary<string, string> clothes, Action? done = null) =>
        Request("LODGER_SET_CLOTHES", new LODGER_SET_CLOTHES_Data { clothes = clothes, lodgerId = lodger }, done, showWaiting: done != null);
}
