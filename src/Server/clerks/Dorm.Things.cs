using Lamplight.Rules;

namespace Lamplight.Server;

// What stands in the house for everybody: toys and soft places, which wear out with use, the bowl and the litter box.
partial class Dorm
{
    const int MostFun = 12, Beds = 4;

    /// <summary>Stamina that a clerk gets in the house while he would get so many points elsewhere.</summary>
    internal int Rest(ClerkData clerk, int points)
    {
        int plain = (int)Math.Round(points * RestOf(clerk.gid));
        return plain + Eat(clerk) + Use(bed: true, clerk.msp - clerk.sp - plain, Math.Max(1, plain / 2));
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

    // ---- bowl and litter box ----------------------------------------------------------------------

    CfgCatBowl BowlOf(DormData room) => Server.Tables.GetCfgCatBowl(Math.Max(1, room.foodStorageLv))!;
    CfgCatLitter BoxOf(DormData room) => Server.Tables.GetCfgCatLitter(Math.Max(1, room.shitStorageLv))!;

    /// <summary>The cook has filled the first bowl. Houses that are older than the panels keep what stood there.</summary>
    void SetUp(DormData room)
    {
        room.foodStorageLv = room.shitStorageLv = room.lv;
        room.foodNum = BowlOf(room).cap;
    }

    /// <summary>Who has hardly any strength left goes to the bowl first.</summary>
    /// <returns>What it gives him.</returns>
    int Eat(ClerkData clerk)
    {
        if (!Get<Clerks>().IsTired(clerk) || Mine.rooms.GetValueOrDefault(CfgDorm.Main) is not { foodNum: > 0 } room) return 0;
        room.foodNum--;
        Send("DORM_FOOD_INFO", new DORM_FOOD_ADD_Data { dormId = CfgDorm.Main, foodId = room.foodId, foodNum = room.foodNum });
        return Server.Tables.GetCfgCatFood(int.Parse(room.foodId))!.sp;
    }

    /// <summary>Fills the bowl to the brim. What was left of another food is gone.</summary>
    [Request("DORM_FOOD_ADD")]
    void Fill(DORM_FOOD_ADD_Data d)
    {
        var room = Room(CfgDorm.Main);
        var food = Server.Tables._cfgCatFood.Find(f => $"{f.id}" == d.foodId);
        Demand(food != null && room.foodNum < BowlOf(room).cap, $"there is no room for {d.foodId} in the bowl");
        Get<Purse>().Pay(BowlOf(room).PriceOf(food));
        (room.foodId, room.foodNum) = (d.foodId, BowlOf(room).cap);
        SendAll();
    }

    [Request("DORM_UPGRADE_FOOD_STORAGE")]
    void ChangeBowl()
    {
        var room = Room(CfgDorm.Main);
        var next = Server.Tables.GetCfgCatBowl(room.foodStorageLv + 1);
        Demand(next != null, "there is no larger bowl");
        Get<Purse>().Pay(next.cost);
        room.foodStorageLv++;
        SendAll();
    }

    [Request("DORM_UPGRADE_SHIT_STORAGE")]
    void ChangeBox()
    {
        var room = Room(CfgDorm.Main);
        var next = Server.Tables.GetCfgCatLitter(room.shitStorageLv + 1);
        Demand(next != null, "there is no larger litter box");
        Get<Purse>().Pay(next.cost);
        room.shitStorageLv++;
        SendAll();
    }
}
