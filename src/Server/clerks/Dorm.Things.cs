using Lamplight.Rules;

namespace Lamplight.Server;

// Toys and soft places that the player gives to the clerks. They wear out with use.
partial class Dorm
{
    const int MostFun = 12, Beds = 4;

    /// <summary>Stamina that a clerk gets in the house while he would get so many points elsewhere.</summary>
    internal int Rest(ClerkData clerk, int points)
    {
        int plain = (int)Math.Round(points * RestOf(clerk.gid));
        return plain + Use(bed: true, clerk.msp - clerk.sp - plain, Math.Max(1, plain / 2));
    }

    /// <summary>What the best thing of its kind adds, and loses itself.</summary>
    int Use(bool bed, int needed, int most)
    {
        var best = Mine.rooms.SelectMany(r => r.Value.items.Select(i => (Room: r.Key, Pos: i.Key, Thing: i.Value)))
            .Where(i => Server.Tables.GetCfgClerkItem(i.Thing.itemId)?.IsBed == bed).OrderByDescending(i => i.Thing.remainNum).FirstOrDefault();
        if (best.Thing == null || needed <= 0) return 0;
        int used = Math.Min(best.Thing.remainNum, Math.Min(needed, most));
        best.Thing.remainNum -= used;
        if (best.Thing.remainNum == 0) Mine.rooms[best.Room].items.Remove(best.Pos);
        Tell(best.Room, best.Pos, best.Thing);
        return used;
    }

    void Tell(string room, string pos, DormSupplyData thing) =>
        Send("DORM_UPDATE_SUPPLY", new DORM_UPDATE_SUPPLY_Data { dormId = room, itemId = thing.itemId, pos = int.Parse(pos), remainNum = thing.remainNum });

    /// <summary>Toys lie anywhere on the floor, beds have their own places.</summary>
    [Request("DORM_ADD_SUPPLY")]
    void Furnish(DORM_ADD_SUPPLY_Data d)
    {
        var (room, row) = (Room(d.dormId), Server.Tables.GetCfgClerkItem(d.itemId));
        Demand(row != null, $"clerks have no use for {d.itemId}");
        Demand(row.IsBed ? d.pos is > 0 and <= Beds : ToyPlace.Read(d.pos) != null, $"{d.itemId} cannot lie at {d.pos}");
        Demand(room.items.Count < LevelOf(room).items && !room.items.ContainsKey($"{d.pos}"), "there is no room for it");
        Get<Bag>().Take(d.itemId, 1);
        Tell(d.dormId, $"{d.pos}", room.items[$"{d.pos}"] = new() { itemId = d.itemId, remainNum = row.totalValue });
    }
}
