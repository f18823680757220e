using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Snacks are cooked out of what lies in the bag; their recipes are learned for money.</summary>
[Tells(Deed.Snacks, Deed.Meals)]
public sealed class Kitchen : Topic
{
    const int MostAtOnce = 999;
    /// <summary>From the door to the table.</summary>
    const int Way = 6000, Haste = 3000;

    sealed class Meal : FOOD_MAKE_EAT_Data { public long ends; }

    Meal Served => State<Meal>("meal");

    /// <summary>He sits at a table to which the player has invited him.</summary>
    internal bool Feeds(string lodger) => Served.lids.Contains(lodger);

    [Counts(Deed.Dishes)]
    int Learned(string only) => Get<Switches>().Count(Opens.Dish);

    CfgFood Recipe(string id)
    {
        var row = Server.Tables.GetCfgFoodByRecipe(id);
        Demand(row != null, $"there is no dish {id}");
        return row;
    }

    [Request("FOOD_UNLOCK")]
    void Learn(FOOD_UNLOCK_Data d)
    {
        var row = Recipe(d.rid);
        Demand(row.costCurMap.Count > 0 && !Get<Switches>().IsOpen(Opens.Dish, row.recipeId), $"{row.recipeId} is not for sale");
        Demand(row.showUnlock == "" || Get<Switches>().IsOpen(row.showUnlock.Split(',')[^1]), $"nobody knows of {row.recipeId} yet");
        Get<Purse>().Pay(row.costCurMap);
        Get<Switches>().Unlock((Opens.Dish, row.recipeId));
    }

    [Request("FOOD_MAKE")]
    void Cook(FOOD_MAKE_Data d)
    {
        Demand(d.map.Count > 0, "nothing to cook");
        foreach (var (id, portions) in d.map)
        {
            var row = Recipe(id);
            Demand(row.foodType == CfgFood.Snack, $"{id} is no snack");
            Demand(portions is > 0 and <= MostAtOnce, "nobody cooks so many");
            Demand(Get<Switches>().IsOpen(Opens.Dish, id), $"{id} is not known");
            foreach (var (material, each) in row.needItems) Get<Bag>().Take(material, each * portions);
        }
        Get<Gifts>().Give(d.map.Select(m => Gifts.Thing(Recipe(m.Key).foodId, m.Value)), RewardReason.FOOD_MAKE);
        foreach (var (id, portions) in d.map) Get<Tasks>().Count(Deed.Snacks, portions, Recipe(id).foodId);
    }

    // ---- the counter ------------------------------------------------------------------------------

    /// <summary>Bananas at the counter, and on the table of the canteen.</summary>
    sealed class Till { public int bananas, guests; }

    Till Counter => State<Till>("counter");

    /// <summary>Somebody has eaten a snack at home, and pays a little for it.</summary>
    internal void GetPaid(CfgFoodDetail food)
    {
        if (food.sellNum is not [var price, ..] || Counter.bananas >= EAT_DROP_Data.Full) return;
        Counter.bananas += price / 4;
        SendCounter();
    }

    /// <summary>Who is hungry and has nothing at home buys what there is most of.</summary>
    [Request("FSM_CLIENT_ACT_EVS")]
    void Serve(FSM_CLIENT_ACT_EVS_Data d)
    {
        if (!d.evs.Exists(step => step.ev == FSM_CLIENT_ACT_EVS_Data.TakeFood)) return;
        var bag = Get<Bag>();
        var dish = Server.Tables._cfgFoodDetails.Where(f => f.sellNum.Length > 0 && bag[f.id] > COOK_TAKING_FOOD_Data.Kept).MaxBy(f => bag[f.id]);
        if (dish != null) Sell(dish, d.tid);
    }

    /// <summary>The player hands somebody in the line what he has chosen for him.</summary>
    [Request("COOK_EAT")]
    void Serve(COOK_TAKING_FOOD_Data d)
    {
        var dish = Server.Tables._cfgFoodDetails.Find(f => f.id == d.food && f.sellNum.Length > 0);
        Demand(dish != null && Sell(dish, d.lodgerId), $"{d.lodgerId} does not buy {d.food}");
    }

    bool Sell(CfgFoodDetail dish, string lodger)
    {
        if (Counter.bananas >= EAT_DROP_Data.Full || !Get<Lodgers>().EatOut(lodger, dish)) return false;
        Get<Bag>().Take(dish.id, 1);
        Counter.bananas += dish.sellNum[0];
        SendCounter();
        Send("COOK_TAKING_FOOD", new COOK_TAKING_FOOD_Data { lodgerId = lodger, food = dish.id });
        return true;
    }

    [Request("EAT_DROP_PICK")]
    void Empty(EAT_DROP_PICK_Data d)
    {
        ref int pile = ref d.et == EAT_DROP_Data.Guests ? ref Counter.guests : ref Counter.bananas;
        Demand(d.et is EAT_DROP_Data.Snacks or EAT_DROP_Data.Guests && pile > 0, "nothing lies there");
        Get<Purse>().Add(Purse.Bananas, pile);
        pile = 0;
        SendCounter();
    }

    [Login(LoginStage.Rest)]
    void SendCounter() => Send("EAT_DROP", new EAT_DROP_Data { eat = { [EAT_DROP_Data.Snacks] = Counter.bananas, [EAT_DROP_Data.Guests] = Counter.guests } });

    // ---- guests -----------------------------------------------------------------------------------

    /// <summary>What the player can cook for somebody whom he invites, rather out of what grows now. He may have learnt a dish before he comes to its pond.</summary>
    internal List<CfgFood> DishesForGuests
    {
        get
        {
            var known = Server.Tables._cfgFoods.FindAll(f => f.foodType == CfgFood.ForGuests && Get<Switches>().IsOpen(Opens.Dish, f.recipeId)
                && f.needItems.Keys.All(m => Server.Tables.GetCfgFish(m) == null || Get<Ponds>().Lives(m)));
            return known.FindAll(IsInSeason) is { Count: > 0 } now ? now : known;
        }
    }

    bool IsInSeason(CfgFood dish) => dish.needItems.Keys.All(Get<Garden>().IsInSeason);

    /// <summary>Whether the player knows how to cook this snack, and finds what it takes.</summary>
    internal bool Cooks(string snack) => Server.Tables._cfgFoods.Exists(f => f.foodType == CfgFood.Snack && f.foodId == snack && Get<Switches>().IsOpen(Opens.Dish, f.recipeId) && IsInSeason(f));

    [Request("FOOD_MAKE_EAT")]
    void Invite(FOOD_MAKE_EAT_Data d)
    {
        // The game's clock may be a little ahead.
        Demand(Served.lids.Count == 0 || Served.ends - Now <= Haste, "somebody is eating");
        ClearTable();
        var row = Recipe(d.rid);
        Demand(row.foodType == CfgFood.ForGuests && Get<Switches>().IsOpen(Opens.Dish, d.rid), $"{d.rid} is not known");
        Demand(d.lids.Count is > 0 and <= FOOD_MAKE_EAT_Data.MostGuests && d.lids.Distinct().Count() == d.lids.Count, "one or two are invited");
        Demand(d.lids.TrueForAll(Get<Lodgers>().CanCome), "one of them can't come");
        foreach (var (material, each) in row.needItems) Get<Bag>().Take(material, each);
        (Served.rid, Served.lids, Served.area, Served.ends) = (d.rid, d.lids, d.area, Now + Server.Tables.GetCfgFoodDetail(row.foodId)!.eatTime * 1000L + Way);
    }

    protected internal override void Tick() { if (Served.ends <= Now) ClearTable(); }

    [Login(LoginStage.Rest)]
    void SendMeal() { if (Served.lids.Count > 0) Send("TREAT_INFO", new TREAT_Data { recipeId = Served.rid, lodgerIds = Served.lids, area = Served.area }); }

    /// <summary>They have eaten up, and feel it.</summary>
    void ClearTable()
    {
        if (Served.lids.Count == 0) return;
        var dish = Server.Tables.GetCfgFoodDetail(Recipe(Served.rid).foodId)!;
        foreach (var guest in Served.lids) Get<Lodgers>().Treat(guest, dish);
        // Each leaves half the price on the table, if it is ours.
        if (Served.area == EnumArea.ServeRoom && Counter.guests < EAT_DROP_Data.Full && dish.sellNum is [var price, ..])
        {
            Counter.guests += price / 2 * Served.lids.Count;
            SendCounter();
        }
        Get<Tasks>().Count(Deed.Meals, 1, [dish.id, .. Served.lids]);
        Get<News>().Tell("FOOD_EAT_RET", new FOOD_EAT_RET_Data { lids = Served.lids, debuffId = dish.debuff, addFavour = dish.addFavour });
        Served.lids = [];
    }
}
