using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the lodgers wear. They also change by themselves, from what hangs in their room.</summary>
[Tells(Deed.Dressing)]
public sealed class Wardrobe : Topic
{
    /// <summary>A costume is worn instead of everything else.</summary>
    const string Costume = CfgPropLodgerCloth.Costume;

    [Request("LODGER_SET_CLOTHES")]
    void Dress(LODGER_SET_CLOTHES_Data d)
    {
        Demand(d.clothes.All(c => Fits(d.lodgerId, c.Key, c.Value)), "cannot wear that");
        var before = Get<Lodgers>().Find(d.lodgerId)?.slo.Values.ToHashSet() ?? [];
        Wear(d.lodgerId, d.clothes);
        foreach (var piece in d.clothes.Values.Where(c => !before.Contains(c) && Server.Tables.GetCfgPropLodgerCloth(c)?.isDefault == 0)) Get<Tasks>().Count(Deed.Dressing, 1, piece);
    }

    [Request("LODGER_SET_SUIT")]
    void PutOn(LODGER_SET_SUIT_Data d)
    {
        Demand(Fits(d.lodgerId, Costume, d.suit), "cannot wear that");
        Wear(d.lodgerId, new() { [Costume] = d.suit });
    }

    bool Fits(string lodger, string slot, string piece) =>
        Server.Tables.GetCfgPropLodgerCloth(piece) is { } row && row.slot == slot
        && (row.lodgerBelong == lodger || row.lodgerBelong == "" && (row.availableLodgers.Count == 0 || row.availableLodgers.Contains(lodger)))
        && (row.isDefault == 1 || Get<Bag>()[piece] > 0 || Get<Rooms>().Of(lodger).Room?.clos.Contains(piece) == true);

    /// <summary>A piece is no longer there.</summary>
    internal void TakeOff(string lodger, string piece)
    {
        if (Get<Lodgers>().Find(lodger) is not { } who || !who.slo.ContainsValue(piece)) return;
        Wear(lodger, new(who.slo.Where(c => c.Value != piece)));
    }

    void Wear(string lodger, OrderedDictionary<string, string> clothes)
    {
        var who = Get<Lodgers>().Find(lodger);
        Demand(who != null, $"{lodger} does not live here");
        who.slo = clothes;
        if (Get<Rooms>().Of(lodger).Room is { } room) room.lodgers[lodger] = new RoomLodger { dressingClothes = new(clothes) };
        SendClothes(who);
    }

    void SendClothes(LodgerData lodger) => Send("LODGER_CLOTHES", new LODGER_SET_CLOTHES_Data { clothes = lodger.slo, lodgerId = lodger.lid });
}
