using Lamplight.Rules;

namespace Lamplight.Server;

// Food, medicine, gifts, trips: what the player does for a lodger.
partial class Lodgers
{
    const int PlainGift = 1, LikedGift = 4, LovedGift = 10, Petals = 2;
    const string SunPetals = Coins.SunPetals, MoonPetals = Coins.MoonPetals;

    [Request("LODGER_GIVE_FOOD")]
    void Feed(LODGER_GIVE_FOOD_Data d)
    {
        var lodger = AtHand(d.lodgerId);
        var food = Server.Tables.GetCfgFoodDetail(d.itemType);
        bool heals = Heals(lodger, d.itemType);
        Demand(food != null || heals, $"{d.itemType} does not help");
        Get<Bag>().Take(d.itemType, 1);
        if (heals)
        {
            Heal(lodger, d.itemType);
            Get<Tasks>().Count(Deed.Cures, 1, lodger.lid);
        }
        // What cures is never too much.
        if (food != null && (!heals || lodger.gfc < Server.Tables._cfgConstant.lodgerFoodLimit)) Serve(lodger, food);
    }

    /// <summary>Nothing can be handed to somebody who is on a journey.</summary>
    LodgerData AtHand(string id)
    {
        var lodger = Lodger(id);
        Demand(lodger.ts != Travels, $"{id} is away");
        return lodger;
    }

    void Serve(LodgerData lodger, CfgFoodDetail food)
    {
        var constant = Server.Tables._cfgConstant;
        Demand(lodger.gfc < constant.lodgerFoodLimit, "has had enough for today");
        bool liked = Server.Tables.GetCfgLodger(lodger.lid)!.food.Contains(food.id);
        Eat(lodger, food);
        SendCount("LODGER_GIVE_FOOD_COUNT", lodger, ++lodger.gfc);
        Feel(lodger, liked ? constant.foodFavourAddFam : constant.foodAddFam);
        // Who gets what he loves pays the full price.
        if (food.sellNum is [var price, ..]) Get<Gifts>().Give([Gifts.Money(food.sellCur, liked ? price : price / 2)], RewardReason.LODGER_GIVE_FOOD);
    }

    /// <summary>He was invited to a meal; some dishes also help against an ailment. Meanwhile he may have moved out.</summary>
    internal void Treat(string id, CfgFoodDetail dish)
    {
        if (Find(id) is not { } lodger) return;
        Eat(lodger, dish);
        Feel(lodger, dish.addFavour);
        if (lodger.sts.Remove(dish.debuff)) SendStates(lodger);
    }

    /// <summary>False when he is not hungry, not here or has something at home.</summary>
    internal bool EatOut(string id, CfgFoodDetail dish)
    {
        if (Find(id) is not { ts: AtHome, sat: < GoesToTheFridge } lodger || Get<Rooms>().HasFood(id)) return false;
        Eat(lodger, dish);
        return true;
    }

    /// <summary>Wherever he has it from: his stories ask for how often it was something that he likes.</summary>
    void Eat(LodgerData lodger, CfgFoodDetail food)
    {
        bool liked = Server.Tables.GetCfgLodger(lodger.lid)!.food.Contains(food.id);
        if (liked) SendCount("LODGER_FOOD_COUNT", lodger, ++lodger.fc);
        Fill(lodger, (int)(food.addSatiety * (liked ? 1 + Server.Tables._cfgConstant.favorFoodSat : 1)));
    }

    [Request("LODGER_GIVE_ITEM")]
    void GiveGift(LODGER_GIVE_ITEM_Data d)
    {
        var lodger = AtHand(d.lodgerId);
        Demand(Server.Tables.GetCfgLodgerGift(d.itemType) != null, $"{d.itemType} is no gift");
        Get<Bag>().Take(d.itemType, 1);
        Feel(lodger, PlainGift);
        Get<Tasks>().Count(Deed.Gifts, 1, lodger.lid, d.itemType);
    }

    /// <summary>A gift from the lodger's own list: he gives something in return.</summary>
    [Request("LODGER_EX_ITEM")]
    void Exchange(LODGER_EX_ITEM_Data d)
    {
        var lodger = AtHand(d.lodgerId);
        var row = Server.Tables.GetCfgLodger(lodger.lid)!;
        var thanks = new List<CfgReward>();
        foreach (var (item, count) in d.exMap)
        {
            bool loved = row.exSpecialItems.Contains(item);
            Demand(count > 0 && (loved || row.exNormalItems.Contains(item)), $"{row.id} does not want {item}");
            Get<Bag>().Take(item, count);
            lodger.gc += count;
            Get<Tasks>().Count(Deed.Gifts, count, lodger.lid, item);
            Get<Tasks>().Count(Deed.LikedGifts, count, lodger.lid, item);
            Feel(lodger, (loved ? LovedGift : LikedGift) * count);
            // Half of what it has cost: a gift remains one.
            int value = (Server.Tables.GetCfgProp(item)?.value ?? 0) / 2;
            if (value > 0) thanks.Add(Gifts.Money(Purse.Bananas, checked(value * count)));
            if (loved) thanks.Add(Gifts.Money(Get<GameClock>().IsNight ? MoonPetals : SunPetals, Petals * count));
        }
        SendCount("LODGER_GIFT_COUNT", lodger, lodger.gc);
        SendCount("LODGER_EX_ITEM_COUNT", lodger, lodger.gc);
        Get<Gifts>().Give(thanks, RewardReason.LODGER_EX_ITEM);
    }

    [Request("LODGER_READ_DIARY")]
    void ReadDiary(LODGER_READ_DIARY_Data d)
    {
        if (Lodger(d.lodgerId).diary.Find(page => page.gms == d.gms) is not { } page) return;
        page.read = 1;
        Send("LODGER_DIARY_READ", d);
    }

    // ---- trips ------------------------------------------------------------------------------------

    const int AtHome = 0, WantsAway = 1, Travels = 2, IsBack = 3;
    const long TripMs = 10 * 60_000;

    /// <summary>When each traveller is back, on the clock of the game.</summary>
    Dictionary<string, long> Trips => State<Dictionary<string, long>>("trips");

    [Request("LODGER_TRAVEL_START")]
    void SetOff(LodgerRequestData d)
    {
        var lodger = Lodger(d.lodgerId);
        Demand(lodger.ts == WantsAway, "does not want to travel");
        Trips[lodger.lid] = Get<GameClock>().GameMs + TripMs;
        SetTrip(lodger, Travels);
        WriteDiary(lodger, "out");
    }

    [Request("LODGER_TRAVEL_END")]
    void Welcome(LodgerRequestData d)
    {
        var lodger = Lodger(d.lodgerId);
        Demand(lodger.ts == IsBack, "is not back");
        SetTrip(lodger, AtHome);
        Feel(lodger, LikedGift);
        var liked = Server.Tables.GetCfgLodger(lodger.lid)!.exNormalItems;
        Get<Gifts>().Give([Gifts.Money(SunPetals, Petals), .. liked.Count > 0 ? [Gifts.Thing(Server.Random.Pick(liked), 1)] : Array.Empty<CfgReward>()], RewardReason.MISSION_REWARD);
        if (!WriteDiary(lodger, "back")) WriteDiary(lodger);
        // The state alone does not bring him back among the others.
        SendOne(lodger);
    }

    void SetTrip(LodgerData lodger, int state)
    {
        lodger.ts = state;
        Send("LODGER_TRAVEL_STATE", new LODGER_TRAVEL_STATE_Data { lodgerId = lodger.lid, ts = state });
    }
}
