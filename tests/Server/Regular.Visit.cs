using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

// What he does on a visit. He knows what the server has told his game, and tries what he likes: the server refuses what he can't do yet.
partial class Regular
{
    public int Level => Player.Get<Level>().Reached;
    bool IsOpen(string id) => Player.Get<Switches>().IsOpen(id);
    /// <summary>Somebody had nothing to eat when he last came.</summary>
    public bool HasStarving => Lodgers.Exists(l => l.sat == 0);
    List<LodgerData> Lodgers => Know<SEND_ALL_LODGERS_Data>("LODGER_ALL").lodgers;
    List<ClerkData> Clerks => [.. Know<AllClerkData>("CLERK_ALL").clerks.OrderByDescending(c => c.att.Values.Sum())];
    List<(int Id, RoomData Room)> Rooms => [.. Know<SEND_ROOM_LIST_Data<RoomData>>("ROOM_ALL").rooms.Select(r => (int.Parse(r.Key), r.Value))];
    IEnumerable<(string Area, string Pos, FacilityData Thing)> Things => from area in Know<BUILD_ALL_AREAS_Data>("BUILD_ALL_AREAS").areas from f in area.facilities select (area.areaId, f.Key, f.Value);

    // ---- spending -------------------------------------------------------------------------------------
    /// <summary>Bananas that he puts by for the next place.</summary>
    int saved;
    bool IsRich => Of("M1") - saved > 10_000;

    bool Has(IEnumerable<KeyValuePair<string, int>> price) => price.All(p => Of(p.Key) - (p.Key == "M1" ? saved : 0) >= p.Value);

    /// <summary>Buys what lies there, as far as he wants it and has the money.</summary>
    void Buy(string shop, Func<CfgShopGoods, bool>? wants = null, int most = 1)
    {
        Do("SHOP_GET_GOODS_LIST", new { shopId = shop });
        var (basket, price) = (new Dictionary<string, int>(), new Dictionary<string, int>());
        foreach (var record in Know<SHOPData>("SHOP_GOODS_LIST").goods)
        {
            var goods = Tables.GetCfgShopGoods(record.goodsId)!;
            if (!record.Avaliable || goods.IsRmd || goods.costAd > 0 || wants?.Invoke(goods) == false) continue;
            int num = goods.limitNum == 0 ? most : Math.Min(most, goods.limitNum - record.num);
            while (num > 0 && !Has(goods.needCurrencyMap.Select(n => KeyValuePair.Create(n.Key, price.GetValueOrDefault(n.Key) + n.Value * num)))) num--;
            if (num == 0) continue;
            basket[record.goodsId] = num;
            foreach (var (id, amount) in goods.needCurrencyMap) price[id] = price.GetValueOrDefault(id) + amount * num;
        }
        if (basket.Count > 0) Do("SHOP_BUY_GOODS_LIST", new { buyMap = basket });
    }

    bool Fetch(string thing, string shop, int count = 1)
    {
        if (Of(thing) < count) Buy(shop, g => g.itemMap.ContainsKey(thing), count - Of(thing));
        return Of(thing) >= count;
    }

    /// <summary>The level to which a stall has grown.</summary>
    string Stall(string shop) => Enumerable.Range(1, 5).Select(i => shop + i).LastOrDefault(IsOpen, shop + 1);

    void Spend()
    {
        if (!IsOpen("A14")) return;
        Buy("S501", g => g.goodsId == "G501001");
        foreach (var shop in new[] { "S901", "S701", "S101", "S102", "SCDB03", "S910", "S924", "S951", "S952" }) Buy(shop);
        // Petals that no recipe needs, and what lies about in dozens.
        foreach (var shop in new[] { "S301", "S302", "S303" }) if (IsOpen(shop)) Buy(shop, g => g.needCurrencyMap.All(n => n.Key != "M1" && Of(n.Key) > 60), 3);
        if (IsRich) foreach (var shop in new[] { "S103", "S922", "S303" }) Buy(shop, g => g.needCurrencyMap.ContainsKey("M1"), 5);
        if (Of("M2") > 600) Buy("S912");
        if (Of("M7") > 0) Do("SHOP_REFRESH_GOODS_LIST", new { shopId = "S071", way = ShopRefreshEnum.TICKET });
        if (Of("M16") > 0) Do("ADVERT_REWARD", new { adid = "ADP003", goodsId = "G906002", skip = 1 });
    }

    void OpenCans()
    {
        foreach (var (pool, opener) in new[] { ("CDB01", "M9"), ("CDB03", "M19") })
        {
            if (Of(opener) >= 8 || day == 1) Do(day == 1 ? "DRAW_ONE" : "DRAW_TEN", new { pool });
            if (Know<DRAW_POOL_INFO_Data>("DRAW_POOL_INFO") is var state && state.pool == pool && state.lv > state.lvMap.Count) Do("DRAW_GET_LEVEL_REWARD", new { pool, lvs = new[] { state.lvMap.Count + 1 } });
        }
    }

    void RaiseStatue()
    {
        if (!IsOpen("M0014")) return;
        if (Of("M15") > 0) Do("STATUE_YANG_ADD_POWER", new { add = Of("M15") });
        if (Do("STATUE_YANG_GET_REWARD")) return;
        foreach (var shop in new[] { "S311", "S312", "S313" }) Buy(shop, _ => Of("M15") > Know<StatueData>("STATUE_YANG").max);
    }

    /// <summary>While a festival lasts, its money goes into its shops and machines.</summary>
    void Celebrate()
    {
        foreach (var money in Tables._cfgOperateActivity.Where(a => Player.Get<Cycles>().EndOf(a.id) > 0).Select(a => a.currency))
        {
            foreach (var shop in Tables._cfgShopGoods.Where(g => g.needCurrencyMap.ContainsKey(money)).Select(g => g.shopId).Distinct()) Buy(shop);
            foreach (var pool in Tables._cfgDrawPool.Where(p => p.costMap.ContainsKey(money))) while (Do("DRAW_ONE", new { pool = pool.id })) ;
        }
    }

    // ---- what waits for him ---------------------------------------------------------------------------
    void ReadLetters()
    {
        Do("MAIL_GET_ALL_REWARD");
        foreach (var aid in Tables._cfgSigns.Select(s => s.activity).Distinct())
            if (Do("SIGN_TOTAL_GET_DATA", new { aid }) && Know<SignData>("SIGN_TOTAL_DAYS") is var sign && sign.IsWaiting(sign.day)) Do("SIGN_TOTAL_GET_REWARD", new { aid, sign.day });
        Do("SIGN_MONTH_GET_REWARD");
        foreach (var free in new[] { "S902", "S905" }) Buy(free);
        foreach (var rewardId in Tables._cfgConstant.flydogRewards) Do("ADVERT_FLYDOG_REWARD", new { rewardId });
        while (Do("DRAW_ONE", new { pool = "CDB05" })) ;
        foreach (var story in Know<STORY_OCCUR_ALL_Data>("STORY_OCCUR_ALL").stories) Do("STORY_READ", new { storyId = story.sid });
    }

    void PickFlowers()
    {
        bool night = Player.Get<GameClock>().IsNight;
        foreach (var point in Know<PICK_INFO_Data>("PICK_INFO").all) if ((night ? point.moon : point.sun) > 0) Do(night ? "PICK_GET_MOON" : "PICK_GET_SUN", new { point.pid });
    }

    void CollectRent()
    {
        foreach (var box in new[] { "ROOM_GET_RENT", "ROOM_GET_BONUS", "WORK_COLLECT_CLEAR" }) Do(box);
        Do("EAT_DROP_PICK", new { et = EAT_DROP_Data.Snacks });
        foreach (var (areaId, pos, thing) in Things) if (thing.M1 > 20) Do("BUILD_PICK_BANANA", new { areaId, pos });
        foreach (var (roomId, room) in Rooms) if (room.drop.wish is [var wish, ..] && Of(wish) < 5) Do("ROOM_DROP_PICK_WISH", new { roomId, wish });
    }

    void StrokeBoat()
    {
        Do("BOAT_ENTER");
        for (int i = 0; i < 10 && Do("BOAT_GET_REWARD"); i++) ;
    }

    void ClaimTasks()
    {
        foreach (var achvType in Tables._cfgAchives.Select(t => t.achvType).Distinct())
        {
            Do("ACHV_GET_INFO", new { achvType });
            foreach (var (task, status) in Know<StatAchvData>("ACHV_INFO").achvMap) if (status == AchiveStatus.FINISHED) Do("ACHV_GET_REWARD", new { achvIds = new[] { task } });
        }
        foreach (var (pack, status) in Know<ACHV_ZHAN_LING_Data>("ACHV_ZHAN_LING").packMap) if (status == AchivePackStatus.FINISHED) Do("ACHV_PACK_GET_REWARD", new { pack });
        Do("APTTASK_BONUS");
        Do("APARTMENT_REWARD", new { lvs = Enumerable.Range(1, Level) });
        Do("ACHV_ZL_ALL_REWARD");
        foreach (var step in Tables._cfgQrtzRewards)
            if (!taken.Contains(step.id) && Has(step.needCurrencyMap) && Do("QIRITIAOZHAN_REWARD", new { aid = step.act, ids = new[] { step.id } })) taken.Add(step.id);
    }

    void ServeBoard()
    {
        foreach (var task in Know<DAYTASK_ALL_Data>("DAYTASK_ALL").all) if (task.status == BountyStatus.Open && Of(Tables.GetCfgDayTask(task.dtid)!.needItem) >= task.num) Do("DAYTASK_REWARD", new { task.dtid });
    }

    // ---- what grows and is made -----------------------------------------------------------------------
    void Harvest()
    {
        if (!IsOpen("A113")) return;
        int season = Player.Get<GameClock>().Season + 1;
        foreach (var (pst, land) in Know<PLANT_ALL_Data>("PLANT_ALL").all.Select(l => (l.pst, l.land)))
        {
            var ripe = land.Where(p => p.sid != "" && p.rms <= core.Now).Select(p => p.pos).ToList();
            if (ripe.Count > 0) Do("PLANT_GET_PRODUCT", new { posList = ripe, pst });
            // What he has least of comes first.
            var seeds = Tables._cfgSeeds.Where(s => s.seedType == pst && s.GrowsIn(season)).OrderBy(s => Of(s.product)).ToList();
            Buy(Stall("S03"), g => seeds.Exists(s => g.itemMap.ContainsKey(s.id) && Of(s.id) < 3));
            foreach (var plot in land.Where(p => p.sid == "" || pst == "ST1" && ripe.Contains(p.pos)))
                if (seeds.Find(s => Of(s.id) > 0) is { id: var seed }) Do("PLANT_ADD_SEED", new { plot.pos, pst, seed });
            if (Tables.GetCfgPlant(land.Count + 1, pst, 1) is { } next && next.aptLevel <= Level && Has(next.costCurMap)) Do("PLANT_UNLOCK", new { next.pos, pst });
        }
    }

    void Fish()
    {
        if (!IsOpen("M0004")) return;
        Do("FISH_GET_AREA_LIST", new { aids = Tables._cfgFishAreas.Select(a => a.id) });
        foreach (var pond in Know<FISH_AREA_LIST_Data>("FISH_AREA_LIST").all)
            foreach (var (depth, fishes) in pond.Depths.Index())
                foreach (var fish in fishes.Keys)
                    if (Tables._cfgFishItems.Find(b => b.IsAvaliable(Tables.GetCfgFish(fish)!.level)) is { id: var bait } && Fetch(bait, "S111"))
                    {
                        Stay(0.5);
                        Do("FISH_RESULT", new { pond.aid, bait, fish, hier = depth + 1 });
                    }
    }

    void Cook()
    {
        if (!IsOpen("A116")) return;
        var known = Tables._cfgFoods.Where(f => Player.Get<Switches>().IsOpen("S8", f.recipeId)).ToLookup(f => f.foodType);
        var (snacks, meals) = (known[1].ToList(), known[2].ToList());
        if (Tables._cfgFoods.Find(f => !snacks.Contains(f) && !meals.Contains(f) && Player.Get<Switches>().IsShown(f.showUnlock) && Has(f.costCurMap)) is { recipeId: var rid }) Do("FOOD_UNLOCK", new { rid });
        int people = Lodgers.Count;
        Buy("S071", g => g.itemMap.Keys.All(i => Of(i) < (snacks.Exists(s => s.needItems.Any(n => n.Key == i)) ? 3 * people : 10)), 60);
        if (meals.FindLast(f => Has(f.needItems)) is { } meal) Do("FOOD_MAKE_EAT", new { rid = meal.recipeId, lids = Lodgers.Skip(day % 3).Take(2).Select(l => l.lid) });
        // What fills most comes first, as much as the fridges hold.
        int missing = Spare + Rooms.Where(r => r.Room.lid != "").Sum(r => Free(r.Room)) - snacks.Sum(s => Of(s.foodId));
        foreach (var snack in snacks.OrderByDescending(s => Tables.GetCfgFoodDetail(s.foodId)!.addSatiety))
            if (Math.Min(missing, snack.needItems.Min(n => Of(n.Key) / n.Value)) is > 0 and var portions && Do("FOOD_MAKE", new { map = new Dictionary<string, int> { [snack.recipeId] = portions } })) missing -= portions;
        foreach (var (roomId, room) in Rooms.Where(r => r.Room.lid != "" && Free(r.Room) > 2).OrderByDescending(r => Free(r.Room)))
        {
            var food = snacks.SelectMany(f => Enumerable.Repeat(f.foodId, Of(f.foodId))).Take(Free(room)).ToList();
            if (food.Count == 0 || !Do("ROOM_ADD_FOOD", new { roomId, itemType = food[0] })) break;
            // One button puts in all of them.
            foreach (var itemType in food.Skip(1)) client.Ask("ROOM_ADD_FOOD", Json.Write(new { roomId, itemType })[1..^1]);
            Listen();
        }
        var rest = snacks.Where(f => Of(f.foodId) > Spare).ToDictionary(f => f.foodId, f => Of(f.foodId) - Spare);
        if (rest.Count > 0) Do("ITEM_SELL", new { map = rest });

        static int Free(RoomData room) => StaticData.ROOM_FRIDGE_LIMIT - room.food.Values.Count(f => f != "");
    }

    /// <summary>Snacks that he keeps for whoever asks.</summary>
    const int Spare = 20;

    static readonly string[] asked = ["AF4001", "RF200105", "AF3013", "AF5008"];
    readonly HashSet<string> made = [], taken = [];

    /// <summary>First what the tasks ask for, then everything once, and as many medals as he can. An empty hall takes more of the same.</summary>
    void MakeThings()
    {
        bool bare = Things.Count(t => t.Area == "A11") < 12;
        foreach (var recipe in Tables._cfgRecipes.Where(r => IsOpen(r.Bench) && (!made.Contains(r.rewardId) || bare && r.recipeType == 3) && (r.recipeType < 4 || Tables.GetCfgProp(r.rewardId)!.type == PropType.ClerkStarItem)))
        {
            if (!asked.Contains(recipe.rewardId) && !made.IsSupersetOf(asked)) continue;
            if (recipe.costCurMap.Count > 0 && !IsOpen(recipe.recipeId) && Player.Get<Switches>().IsShown(recipe.showUnlock) && Has(recipe.costCurMap)) Do("RECIPE_BUY", new { recipe.recipeId });
            if (!Has(recipe.itemMap) || !Do("RECIPE_MAKE", new { recipe.recipeId, num = 1 }) || recipe.recipeType == 4) continue;
            made.Add(recipe.rewardId);
            if (recipe.recipeType == 3) PutUp(recipe.rewardId);
            if (recipe.recipeType == 2) Furnish(recipe.rewardId);
        }
    }

    /// <summary>Puts it where it stands in its suit, or where something like it would stand.</summary>
    void PutUp(string itemType)
    {
        int tag = Tables.GetCfgFacilityBase(itemType)!.tag;
        foreach (var place in Tables._cfgFacilitySuits.Values.SelectMany(suit => suit).Where(f => Tables.GetCfgFacilityBase(f.fc)?.tag == tag).OrderBy(f => f.fc != itemType))
            if (Do("BUILD_SET_FACILITY", new { areaId = "A11", fps = new[] { new { itemType, pos = $"{place.w},{place.h},1,{tag}" } } })) return;
    }

    /// <summary>Into the first room that has a place for it.</summary>
    void Furnish(string itemType)
    {
        foreach (var (roomId, room) in Rooms)
        {
            var ground = new Ground(Tables, room.lv > 1 ? EnumArea.Room2 : EnumArea.Room1, room.furs);
            for (int row = 9; row < 24; row += 3)
                for (int column = 2; column < 36; column += 3)
                    if ($"{column},{row}" is var pos && ground.Place(itemType, pos) && Do("ROOM_ADD_FURNITURE", new { roomId, fps = new[] { new { itemType, pos } } })) return;
        }
    }

    void Build()
    {
        saved = 0;
        Buy("S999");
        int rooms = Player.Get<Rooms>().Count;
        if (Player.Get<Rooms>().Free == 0 && Tables.GetCfgRoom(rooms + 1, 1) is { } room && Has(room.needCurrency)) Do("ROOM_BUILD", new { roomId = rooms });
        var next = Tables._cfgShopGoods.Where(g => g.shopId == "S999" && g.aptLevel <= Level && g.needCurrencyMap.ContainsKey("M1") && !IsOpen(Tables.GetCfgSwitch(g.rewardId)!.unlockId)).Select(g => g.needCurrencyMap["M1"]);
        saved = Math.Min(next.DefaultIfEmpty().Min(), Of("M1") * 3 / 4);
        foreach (var work in new[] { WorkType.collect, WorkType.patrol, WorkType.plant, WorkType.scheme })
            if (Tables.GetCfgWork(work, Player.Get<Posts>()[work] + 1) is { } post && post.aptLevel <= Level && Has(post.costCurMap)) Do("WORK_UPGRADE", new { work = $"{work}" });
        Do("DORM_SHIT_CLEAN", new { dormId = "CH001" });
        if (!IsRich) return;
        Do("ROOM_UPGRADE", new { roomId = Rooms.Find(r => r.Room.lv == 1).Id });
        Do("DORM_UPGRADE", new { dormId = "CH001" });
        Buy("S201", g => g.rewardId != "");
        foreach (var pond in Tables._cfgFishAreas) if (!Player.Get<Switches>().IsOpen(Opens.Pond, pond.id)) Do("FISH_AREA_UNLOCK", new { aid = pond.id });
    }

    // ---- people ---------------------------------------------------------------------------------------
    void CareForLodgers()
    {
        Do("LEASE_GET_ALL_INFO");
        var desk = Know<LEASE_ALL_INFO_Data>("LEASE_ALL_INFO");
        foreach (var lodgerId in desk.generalLodgersInfo.Concat(desk.specialLodgersInfo))
            if (Player.Get<Rooms>().Free > 0 && Do("LEASE_INVITE_LODGER", new { lodgerId })) Do("LEASE_MOVE_INTO_ROOM", new { lodgerId });
        Buy(Stall("S02"), g => g.itemMap.Keys.All(i => Of(i) == 0) && Of("M1") > 4 * g.needCurrencyMap["M1"]);
        foreach (var lodger in Lodgers)
        {
            var (lodgerId, row) = (lodger.lid, Tables.GetCfgLodger(lodger.lid)!);
            if (row.food.Find(f => Of(f) > 0) is { } itemType && lodger.gfc < 3) Do("LODGER_GIVE_FOOD", new { lodgerId, itemType });
            if (row.exNormalItems.Concat(row.exSpecialItems).FirstOrDefault(g => Of(g) > 0) is { } gift) Do("LODGER_EX_ITEM", new { lodgerId, exMap = new Dictionary<string, int> { [gift] = 1 } });
            if (lodger.ts is 1 or 3) Do(lodger.ts == 1 ? "LODGER_TRAVEL_START" : "LODGER_TRAVEL_END", new { lodgerId });
        }
    }

    void HearWishes()
    {
        foreach (var lodgerId in Lodgers.Select(l => l.lid))
            if (Do("MISSION_GET_OPTIONS", new { lodgerId }) && Know<LodgerOption>("MISSION_LODGER_OPTIONS").opts is [{ group: var group }, ..] && Do("MISSION_CHOOSE_OPTION", new { lodgerId, group }))
                Do("MISSION_OCCUR_SELECT", new { Know<MissionOccuredData>("MISSION_OCCURRED_ADD").key });
        foreach (var wish in Know<MISSION_ACCEPTED_ALL_Data>("MISSION_ACCEPTED_ALL").all) if (wish.st != MissionData.Active) Do(wish.st == MissionData.Done ? "MISSION_GET_REWARD" : "MISSION_DEL_MULTI", new { key = new[] { wish.key } });
        if (!IsOpen("M0007")) return;
        var tree = Know<WISH_TREE_Data>("WISH_TREE");
        foreach (int pos in tree.pos)
            if (tree.tree.Find(s => s.pos == pos) is { } seed) { if (seed.ems <= core.Now) Do("WISH_TASK_ADD", new { pos }); }
            else if (Tables._cfgPropWishSeed.Find(s => Of(s.id) > 0) is { id: var wish }) Do("WISH_SEED_ADD", new { pos, wish });
        foreach (var wish in Know<WISH_TASK_ALL_Data>("WISH_TASK_ALL").task)
            if (Tables.GetCfgLodgerWish(wish.wid)!.require.All(r => Fetch(r.Key, Stall("S02"), r.Value))) Do("WISH_TASK_FINISH", new { key = wish.Key, num = wish.qn });
    }

    /// <summary>Neighbours go out together; two of them may marry, and he pays for it.</summary>
    void BringTogether()
    {
        if (Do("SCHEME_GET_ACT_LIST", new { sts = new Dictionary<string, int>() }) && Know<SCHEME_ACT_LIST_Data>("SCHEME_ACT_LIST").all.FindLast(o => o.status == 1 && Has(Tables.GetCfgActivity(o.actId)!.needCurrency)) is { actId: var activity })
            Do("SCHEME_START_ACTIVITY", new { activity });
        if (Know<WED_ITEM_ALL_Data>("WED_ITEM_ALL").st != LodgerWedStatusEnum.PROPOSAL) return;
        foreach (var goodsId in new[] { "G931001", "G932001", "G933001" }) Do("SHOP_BUY_GOODS", new { goodsId, buyNum = 1 });
        Do("WED_BEGIN");
    }

    /// <summary>Those who wanted to play with him have done so meanwhile.</summary>
    void GrantWishes()
    {
        Come();
        foreach (var wish in Know<MISSION_OCCURRED_ALL_Data>("MISSION_OCCURRED_ALL").all) Do("MISSION_OCCUR_ACCEPT", new { wish.key });
    }

    /// <summary>The lodgers enjoy what stands there, and perhaps somebody comes whom nobody has invited.</summary>
    void LookOn()
    {
        var uses = Things.Where(t => Tables.GetCfgFacilityBase(t.Thing.cid) is { tag: 4 }).Zip(Lodgers, (thing, lodger) => new { lodgerId = lodger.lid, areaId = thing.Area, pos = thing.Pos }).ToList();
        foreach (var use in uses) Do("BUILD_ACTION_BEGIN", use);
        Stay(Math.Min(10, share));
        foreach (var use in uses) Do("BUILD_ACTION_END", use);
        for (int i = 0; i < 10 && Know<NpcData>("NPC_ADD") is { gid: not "" and var gid }; i++) Do("NPC_CLICK", new { gid, num = 20 });
        heard.Remove("NPC_ADD");
    }

    void VisitFriends()
    {
        if (!IsOpen("A17")) return;
        foreach (var (fid, gift) in Know<VISIT_ALL_GIFTS_Data>("VISIT_ALL_GIFTS").fgs.Select(g => (g.fid, g.gift))) Do("VISIT_GIFT_OPEN", new { fid, egg = gift.Keys.First() });
        foreach (var fid in Know<INFO_FRIEND_ALL_Data>("INFO_FRIEND_ALL").all.Select(f => f.fid).Take(2))
        {
            Do("VISIT_GET_DATA", new { fid });
            Stay(0.5);
            Do("VISIT_TREASURE", new { fid, vs = VisitResultEnum.SUCCESS });
            if (Fetch("VG001", "S941")) Do("VISIT_GIFT_SEND", new { fid, egg = "VG001" });
        }
    }

    /// <summary>With less time he does not sit down.</summary>
    const int GameMinutes = 3;

    void PlayGames()
    {
        if (!IsOpen("A15") || share < GameMinutes) return;
        Do("PLAY_OFFLINE_DEV", new { gameId = "GAME004" });
        Do("PLAY_ONLINE_DEV", new { gameId = CfgSmallGameMulti.FiveInARow });
        for (int i = 0; i < 2; i++)
        {
            Stay(1);
            Do("PLAY_OFFLINE_END", new { gameId = "GAME004", score = 5 });
        }
        if (!Player.Get<GameClock>().IsNight) return;
        // A friend comes, is ready, and wins because the player sleeps.
        Do("PLAY_INVITE", new { gameId = CfgSmallGameMulti.FiveInARow, uids = Know<INFO_FRIEND_ALL_Data>("INFO_FRIEND_ALL").all.Where(f => f.ol == 1).Select(f => f.fid) });
        for (int i = 0; i < 2; i++) Stay(0.2);
        Do("PLAY_START");
        if (core.Matches.Of(Player.Uid) == null) Do("PLAY_CANCEL");
        while (core.Matches.Of(Player.Uid) != null) Stay(0.6);
    }

    // ---- clerks ---------------------------------------------------------------------------------------
    void TrainClerks()
    {
        if (!IsOpen("A12")) return;
        Buy("S201", g => g.page == 1 && Of("M1") > 5 * g.needCurrencyMap["M1"], 5);
        foreach (var clerk in Clerks.Take(4))
        {
            var gid = clerk.gid;
            // Fluff is kept for the stars.
            var itemMap = Tables._cfgClerkFrag.Where(f => f.id.StartsWith("YL", StringComparison.Ordinal) && Of(f.id) > 0).ToDictionary(f => f.id, f => Of(f.id));
            if (clerk.lv >= Tables.GetClerkLimit(clerk.slv)) Do("CLERK_ADD_STAR_LV", new { gid });
            else if (itemMap.Count > 0) Do("CLERK_ADD_EXP", new { gid, itemMap });
            foreach (var item in Tables._cfgClerkTrainItems)
                if (Math.Min(Of(item.id), Tables.GetClerkTrainings(clerk.cid, clerk.slv, item, clerk.att[item.attr])) is > 0 and var itemNum) Do("CLERK_ADD_ATTR", new { gid, itemType = item.id, itemNum });
        }
    }

    int journeys;

    /// <summary>Who is home tells what was found, and leaves again.</summary>
    void SendTeams()
    {
        if (!IsOpen("A12")) return;
        var (trips, lodgers) = (Know<ADV_OUT_ALL_Data>("ADV_OUT_ALL").all, Lodgers.ConvertAll(l => l.lid));
        var idle = Clerks.Where(c => c is { sst: 0, lt: 0 }).Select(c => c.gid).ToList();
        bool led = false;
        foreach (var car in Know<ADV_CAR_ALL_Data>("ADV_CAR_ALL").all.OrderByDescending(c => Tables.GetCfgCarrier(c.cid)!.cap))
        {
            var cid = car.cid;
            var clerks = idle.Take(Tables.GetCfgCarrier(cid)!.cap).ToList();
            if (trips.Find(t => t.cid == cid) is { } trip)
            {
                clerks = trip.clks;
                foreach (var pid in trip.ies.Keys) Do("ADV_OUT_FIGHT", new { cid, pid });
                foreach (var eid in trip.ses.Keys) Do("ADV_OUT_INTERACT", new { cid, eid, suc = 1 });
                if (!Do("ADV_OUT_FINISH", new { cid })) continue;
            }
            idle.RemoveAll(clerks.Contains);
            if (IsRich) foreach (var (part, level) in new[] { ("TERRAIN", car.terLv), ("SPEED", car.spdLv) }) Do($"ADV_CAR_UPGRADE_{part}", new { cid, lv = level + 1 });
            var places = Tables._cfgExploreAreas.FindAll(a => IsOpen(a.id));
            // The best in the largest car to the newest land, the others to all in turn.
            var place = led ? places[^(1 + journeys++ % places.Count)] : places[^1];
            led = true;
            // Somebody may live there who misses something.
            var lost = Tables._cfgExploreEvents.Find(e => e.areaId == place.id && place.lodger.Except(lodgers).Contains(e.successReward))?.needItem ?? "";
            Do("ADV_CAR_OUT", new { aid = place.id, cid, clerks, items = lost != "" && Fetch(lost, "S201") ? [lost] : Array.Empty<string>() });
        }
    }

    /// <summary>With a ticket a team is home at once.</summary>
    void CallTeams()
    {
        foreach (var trip in Know<ADV_OUT_ALL_Data>("ADV_OUT_ALL").all) if (Of("M8") > 0) Do("ADV_OUT_FINISH", new { trip.cid, way = AdvRecallWayEnum.ADV_RETURN_TICKET });
    }
}
