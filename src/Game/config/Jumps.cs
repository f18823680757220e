using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Rules.EnumArea;

namespace Lamplight.Game;

/// <summary>Ways from a task to the place where it can be done, by the numbers that the tables give them.</summary>
public static class Jumps
{
    extension(StaticData)
    {
        /// <summary>Takes the player there. False when the way is closed: then he has been told why, and the panels that he came from stay.</summary>
        /// <param name="target">What the task is about.</param>
        public static bool DoJump(int code, string target = "")
        {
            if (!UIManager.Leave(() => Go(code, target))) return false;
            if (!StaticData.IsRoom(GameRenderManager.Instance.CurrentArea?.Area ?? NONE)) UILivingRoomBack.Dismiss();
            return true;
        }
    }

    /// <summary>Ways that the game itself takes. Both to the gifts: with one in mind, and just to look.</summary>
    internal const int ToPosts = 17, ToStove = 103, ToFacilityBench = 110, ToGift = 114, ToCans = 115, ToCamp = 116, ToLevel = 124,
        ToNotices = 201, ToBeds = 206, ToGiftShop = 209, ToMap = 215, ToLitter = 226;

    /// <summary>A number above it leads through the door of that <see cref="EnumArea"/>.</summary>
    const int Doors = 1000;

    static bool Go(int code, string target) => code switch
    {
        _ when Closed(code) is var (why, door) => Say(why) && Ahead(code) == null && Go(door, ""),
        // The canteen itself.
        1 when target != "" => Go(221, ""),
        // The bell calls the buyer; who has nothing for him has to cook first.
        1 when IsDone(EnumTutorial.Food) && GameManager.selfGame._bag.GetTypeProps(PropType.LodgerSnack).Exists(p => p.itemNum > 0) => Show(Hall, 42.8f, "hall_sell"),
        1 or 27 => Show(Hall, 42.8f, "hall_cook"),
        2 or 210 when IsOpen(Workshop) => Show(Workshop, 0, "workshop_furniture"),
        2 or 210 => Show(Hall, 21, "hall_workshop"),
        3 => Show(Hall, 47.4f, "hall_garden"),
        4 => Show(Hall, 38.1f, "hall_cathouse"),
        5 => Show(Garden, 10),
        6 => Show(Roof, 17.4f, "roof_tree"),
        7 => Show(Workshop, 0, "workshop_facility"),
        8 or 223 => Show(Workshop, 0, "workshop_cloth"),
        9 => Show(WorldMap, 7.1f, "world_play"),
        10 => Show(WorldMap, 10.24f, "world_photo"),
        11 => Show(WorldMap, 0, "world_statue"),
        12 => Show(WorldMap, 10, "world_visit"),
        13 => Show(WorldMap, 0.8f, "world_explore"),
        14 => Show(WorldMap, 0, GameManager.selfGame.catBoat is { Row: not null, Next: { } larger } && GameManager.game.AptLv >= larger.aptLevel ? "world_boatup" : "world_boat"),
        15 => Show(WorldMap, 0, "world_boat"),
        16 => Show(Station, 0, "station_fish"),
        17 => Open(UIType.Work, "work_scheme"),
        18 => Open(UIType.Work, "work_plant"),
        19 => Open(UIType.Work, target == "patrol" ? "work_patrol" : "work_collect"),
        20 or 207 => Meet(target),
        // Behind another barrier.
        21 when !IsOpen(Hall_2) => Go(22, ""),
        25 when !IsOpen(Hall_5) => Go(24, ""),
        21 => Wing(Hall_1, 8.88f, 4.5f, "tuto_hall_l1"),
        22 => Wing(Hall_2, 16.94f, 12.5f, "tuto_hall_l2"),
        23 => Show(Hall, 26.1f),
        24 => Wing(Hall_5, 46, 50.5f, "tuto_hall_r1"),
        25 => Wing(Hall_6, 54.5f, 59, "tuto_hall_r2"),
        26 or 222 => Show(Workshop, 0, "workshop_furniture"),

        101 => Show(Hall, 30.72f) && Open(UIType.LeaseInformation),
        102 => Show(Hall, 30.72f, "hall_tips") && Say(GameManager.selfGame._lodgerTip > 0 ? "前台零钱罐可以收取小费哦~" : "零钱罐还空着，过一会儿就有了"),
        103 when UICookBook.ComesWithSeeds(target) && IsDone(EnumTutorial.SeedStore) && ShopUpgrades.Grow("Sseed") is { } larger => Show(Supermarket, 0) && Offer(larger) && Say($"种子店大一些，就有人会做{ConfigManager.Instance.GetCfgProp(target)?.Name}了"),
        103 => Show(ServeRoom, 0) && Open(UIType.CookBook, target == "" ? "" : UICookBook.Dish + target),
        105 => Storeys() && (target == "" || Offer(target)),
        // Picked wishes hang there no more.
        106 when GameManager.selfGame._wishTasks.Exists(w => w.st == WishTaskData.Open) => Open(UIType.LodgerWish, UIWish.OfRoof),
        106 => Show(Roof, 17.4f, "roof_tree"),
        107 => Show(Garden, 0),
        108 => Show(CatHouse, 10.24f),
        109 => Bench(Opens.FurnitureBench, "请先解锁工坊内的家具台", "workshop_furniture", () => Make(UIType.ComposeFurniture, target)),
        110 => Bench(Opens.FacilityBench, "请先解锁工坊内的设施台", "workshop_facility", () => Make(UIType.ComposeFacility, target)),
        111 => Bench(Opens.ClothesBench, "请先解锁工坊内的服装台", "workshop_cloth", () => Open(UIType.ComposeCloth)),
        112 => Show(WorldMap, 4.67f, "world_market"),
        113 => Shop(EnumTutorial.SeedStore, "先接待种子店老板乐乐吧", 0, UIType.StoreSeed, target == "" ? "" : "store_seed" + target),
        114 => Shop(EnumTutorial.Gift, "请先解锁礼物店", 20.4f, UIType.StoreGift, target == "" ? "" : "store_gift" + target),
        115 or 217 when !IsDone(EnumTutorial.Can) => Show(Hall, 30.72f) && Teach(EnumTutorial.Can),
        115 => Show(Supermarket, 12) && Open(UIType.StoreCan, "open_can"),
        116 => Show(Station, 0) && Open(UIType.ExploreMapList) && Place(target),
        117 when HiddenPond(target) is var (pond, near) => Say($"{pond}还没找到，它在{near.Name}那边") && Go(116, near.id),
        117 => Show(Station, 0) && Open(UIType.FishArea, target == "" ? "" : UIFishArea.Fish + target),
        118 => Show(Station, 0) && Open(UIType.FishTask),
        119 => Show(Playground, 0, "fair_stall"),
        120 => Show(Visit, 0, "visit_door"),
        121 => Need(Photo, "请先解锁照相馆") && Show(Photo, 0),
        123 or 125 => Open(UIType.Mall),
        124 => Open(UIType.Level),
        128 => Go(115, "") && Point("house_can"),
        127 => Need(Museum, "公寓14级开放") && Show(Museum, 0),
        126 => House.GetAllLiveInLodgers().Any() && Open(UIType.LodgerCollection),

        201 when FarHome(target) is { } far => Fetch(target, far),
        201 => Show(Hall, 30.72f, "hall_lease") && (House._lodgerGeneralInfo.Count + House._lodgerSpecialInfo.Count == 0 && House.WaitingLodger == null || Open(UIType.LeaseInformation, UILeaseInformation.Invitation + target)) && Await(target),
        202 => Show(ServeRoom, 0) && Open(UIType.CookBook, "hint_cook"),
        203 => House.LodgerGet("L002", true)?.Locate() != false || Say("住客现在不在公寓里"),
        204 => Show(Hall, 47.6f, "hall_garden"),
        205 => IsOpen(Garden) ? Show(Garden, 0, "plant_unlock") : Say("需要先解锁花园") && Go(204, ""),
        206 => IsOpen(Garden) ? Show(Garden, 0, target.StartsWith("harvest") ? "plant_" + target : "plant") : Say("需要先解锁花园") && Go(204, ""),
        208 => Shop(EnumTutorial.SeedStore, "先到前台见见访客吧", 0, UIType.StoreSeed, "store_seed"),
        209 => Shop(EnumTutorial.Gift, "先到前台见见访客吧", 20.48f, UIType.StoreGift, "store_gift"),
        213 when target != "" && GameManager.selfGame._bag.GetPropAmount(target) > 0 => Furnish(House.GetRoomData(0)) && Point(UIReformFurniture.Piece + target),
        211 or 212 or 213 when !IsOpen(Workshop) => Go(2, "") && Say("先解锁工坊吧"),
        211 or 212 => Show(Workshop, 0, "workshop_furniture") && (!IsOpen(Opens.FurnitureBench) || Make(UIType.ComposeFurniture, target)),
        213 when target != "" => Say($"背包里没有{ConfigManager.Instance.GetCfgProp(target)?.Name}，去家具台做一个吧") && Go(211, target),
        213 => Furnish(House.GetRoomData(0)) && Point(UIReformFurniture.Piece),
        214 => Show(Hall, 38, "hall_cathouse"),
        215 when !IsDone(EnumTutorial.Explore) => Show(Station, 0) && Teach(EnumTutorial.Explore),
        215 => Go(116, target),
        216 => Report("M01"),
        217 => Show(Supermarket, 10.3f) && Open(UIType.StoreCan, "open_can"),
        218 => Enter(House.GetLodgerRoom(target) ?? House.GetRoomData(0)) && Point("room_furn"),
        219 => Book("L037", 1),
        220 => House.LodgerGet("L002", true) == null || WishWays.Present("L002"),
        221 => IsOpen(ServeRoom) ? Show(ServeRoom, 0, "hall_serve") : Show(Hall, 21.2f, "hall_serve"),
        224 or 225 => Show(Workshop, 0, "workshop_facility") && (!IsOpen(Opens.FacilityBench) || Make(UIType.ComposeFacility, code == 224 ? Neon : LetterBox)),
        226 => IsOpen(CatHouse) ? GameManager.selfGame._dorms.GetValueOrDefault(CfgDorm.Main)?.shit.Count > 0 ? Show(CatHouse, 8, "cathouse_shit") : Show(CatHouse, 8) && Say("猫砂还很干净，过一会儿再来看") : Show(Hall, 38.1f, "hall_cathouse") && Say("需要先解锁猫乐园"),
        227 when IsOpen(Workshop) && !HasPiece(target) => Say($"背包里没有{ConfigManager.Instance.GetCfgProp(target)?.Name ?? "能摆的设施"}，去设施台做一个吧") && Go(110, target),
        227 => Show(Hall, 18) && Open(UIType.Reform, UIReform.Piece + target),
        228 => Open(UIType.LeaseInformation),
        229 => Book("L037", 2),
        230 => Book("L031", 2),
        231 => Storeys() && (House._roomRent > 0 ? Point("ui_living_rent") : Say("存钱罐还空着，过一会儿就有了")),
        232 => Feed(),
        233 => Flower(target),
        234 => Open(UIType.DayTask),
        > Doors => Go((EnumArea)(code - Doors)),
        301 => target switch { Opens.Fair => Go(9, ""), Opens.Fishing => Go(16, ""), _ => false },
        _ => false,
    };

    /// <summary>Whoever is told that a place has to be opened first is led to its door, if he can open it by now.</summary>
    static (string Why, int Door)? Closed(int code) => code switch
    {
        103 or 202 when !IsOpen(ServeRoom) => ("请先解锁食堂", 27),
        107 when !IsOpen(Garden) => ("请先解锁花园", 204),
        108 when !IsOpen(CatHouse) => ("请先解锁猫乐园", 214),
        109 or 110 or 111 when !IsOpen(Workshop) => ("请先解锁工坊", 2),
        116 or 117 or 118 or 215 or 216 when !IsOpen(Station) => ("请先解锁探险营地", 13),
        115 or 128 or 217 when !IsDone(EnumTutorial.Can) && !IsDone(EnumTutorial.Explore) => ("先去探一次险，罐头店就开了", 13),
        117 or 118 when !IsOpen(Opens.Fishing) => ("请先解锁钓鱼", 16),
        119 when !IsOpen(Playground) => ("请先解锁游园会", 9),
        120 when !IsOpen(Visit) => ("请先解锁车站", 12),
        _ => null,
    };

    /// <summary>What would open the way, and cannot be had yet.</summary>
    public static CfgShopGoods? Ahead(int code) => code switch
    {
        1 or 103 or 202 or 221 => Unlocks.Ahead(ServeRoom),
        9 or 119 => Unlocks.Ahead(Playground),
        13 or 116 => Unlocks.Ahead(Station),
        120 => Unlocks.Ahead(Visit),
        15 => Unlocks.Ahead(CatBoat),
        106 => Unlocks.Ahead(Roof),
        // Whoever sells seeds comes to those who sow.
        3 or 107 or 206 or 207 => Unlocks.Ahead(Garden),
        108 or 214 or 226 => Unlocks.Ahead(CatHouse),
        109 or 110 or 111 or 210 or 211 or 213 or 224 or 225 when !IsOpen(Workshop) => Unlocks.Ahead(Workshop),
        109 => Bar(Opens.FurnitureBench),
        110 => Bar(Opens.FacilityBench),
        111 => Bar(Opens.ClothesBench),
        117 or 118 => Bar(Opens.Fishing),
        _ => null,
    };

    /// <summary>The place that it belongs to can be opened before it.</summary>
    static CfgShopGoods? Bar(string feature) => !IsOpen(feature) && Unlocks.GoodsOf(feature) is { } goods && GameManager.game.AptLv < goods.aptLevel ? goods : null;

    static bool HasPiece(string facility) => GameManager.selfGame._bag.GetTypeProps(PropType.Facility).Exists(p => facility == "" || p.itemType == facility);

    internal const string Gramophone = "AF4001", Neon = "AF5008", LetterBox = "AF3013";

    /// <summary>Where somebody can be met who has not asked for a room yet; null for those who come by themselves.</summary>
    internal static CfgExploreArea? FarHome(string lodger) => lodger == "" || House.LodgerExist(lodger) ? null : ConfigManager.Instance._cfgExploreAreas.Find(a => a.lodger.Contains(lodger));

    /// <summary>A pond with this fish, and where a car comes by it; null as soon as one is known.</summary>
    static (string Pond, CfgExploreArea Near)? HiddenPond(string fish)
    {
        var tables = ConfigManager.Instance;
        var ponds = tables._cfgFishAreas.FindAll(p => p.allFishes.Contains(fish));
        return ponds.TrueForAll(p => !p.IsFound) && ponds is [var pond, ..] && tables._cfgExploreEvents.Find(e => e.successReward == pond.unlockId && e.areaId != "") is { } find
            && tables.GetCfgExploreArea(find.areaId) is { } near ? (pond.Name, near) : null;
    }

    // ---- steps, each true when it is done -----------------------------------------------------------

    static bool Show(EnumArea area, float x, string point = "")
    {
        if (Door(area) is { } door && !IsOpen(area)) return door();
        GameRenderManager.Instance.ShowArea(area);
        GameRenderManager.Instance.ResetCamera(x);
        return Point(point);
    }

    /// <summary>Before a place that may still be closed.</summary>
    static Func<bool>? Door(EnumArea area) => area switch
    {
        Workshop => () => Go(2, ""),
        Garden => () => Go(3, ""),
        Station => () => Go(13, ""),
        Roof => () => Go(Roof),
        _ => null,
    };

    /// <summary>To the barrier before a wing of the hall, or past it.</summary>
    static bool Wing(EnumArea wing, float before, float past, string barrier) => IsOpen(wing) ? Show(Hall, past) : Show(Hall, before, barrier);

    static bool Open(UIType panel, string point = "")
    {
        UIManager.Show(panel, CanvasLayer.Top);
        return Point(point);
    }

    /// <summary>At a workbench, with the recipe of the wanted thing chosen.</summary>
    internal static bool Make(UIType bench, string thing) => Open(bench, thing == "" ? "" : "compose_" + thing);

    /// <summary>A bench that is still closed is shown.</summary>
    static bool Bench(string bench, string otherwise, string point, Func<bool> work) =>
        Show(Workshop, 0) && (IsOpen(bench) ? work() : Say(otherwise) && Point(point));

    /// <summary>Its keeper waits in the hall until the player has spoken to him.</summary>
    static bool Shop(EnumTutorial lesson, string otherwise, float x, UIType shop, string point = "")
    {
        if (IsDone(lesson)) return Show(Supermarket, x) && Open(shop, point);
        var keeper = AgentNPCData.TeacherOf(lesson);
        if (IsHere(keeper)) Say(otherwise);
        return Meet(keeper);
    }

    /// <summary>Whoever asks for it need not wait until the lesson comes by itself.</summary>
    static bool Teach(EnumTutorial lesson)
    {
        GameManager.game.StartTutorial(lesson, 1);
        return true;
    }

    static bool IsHere(string visitor) => AgentNPCData.Find(GameManager.game, visitor) != null;

    /// <summary>To somebody at the front desk. Who is due comes now; who is not is not pointed at.</summary>
    static bool Meet(string visitor)
    {
        if (IsHere(visitor) || GameManager.selfGame._achive.IsAchiveTypeInited(AchiveType.Achive)) return Reach();
        // What the player has done so far was never asked for.
        GameManager.network.AchvGetInfo(AchiveType.Achive, () => UIManager.Leave(Reach));
        return false;

        bool Reach()
        {
            Shopkeepers.Come();
            return IsHere(visitor) ? Show(Hall, 30.72f, AreaHall.Visitor + visitor) : !Say(Shopkeepers.Awaits(visitor));
        }
    }

    /// <summary>A place that a car is to go to, or as far as the way there is open. Without one the maps are enough.</summary>
    static bool Place(string area)
    {
        if (GameManager.selfGame._exploreData.Awaited is { } away) Say($"车都出门了，还有{Ui.Numbers.Left(away.mapInfo.Timer)}才有车");
        var areas = ConfigManager.Instance._cfgExploreAreas;
        int goal = areas.FindIndex(a => a.id == area);
        if (areas.Take(goal + 1).LastOrDefault(a => a.IsOpen) is not { } open) return true;
        UIExploreMapAreaDetail.Show(open.id);
        return open.id == area || Say($"路还没通到{areas[goal].Name}，先走完{open.Name}");
    }

    /// <summary>What the team on a map has met; if none is there, the map.</summary>
    static bool Report(string map)
    {
        if (GameManager.selfGame._exploreData.GetCarByMap(map) is { carId: not ADV_OUT_Data.Raft } car)
        {
            Report(car);
            UIExploreReport.Shown?.LookAtFights();
            return true;
        }
        Go(116, "");
        UIExploreMap.Show(map);
        return true;
    }

    /// <summary>Over the place where the player is: when the car is unloaded, he stands there again.</summary>
    static bool Report(CarrierInfo car)
    {
        UIExploreReport.Show(car.carId);
        return Point("tuto_battle");
    }

    /// <summary>Who lives far away comes along with a car that brings him what he misses; the camp sells that.</summary>
    static bool Fetch(string lodger, CfgExploreArea far)
    {
        var tables = ConfigManager.Instance;
        var (name, missed) = (tables.GetCfgLodger(lodger)!.Name, tables._cfgExploreEvents.Find(e => e.successReward == lodger)?.needItem ?? "");
        var car = GameManager.selfGame._exploreData.GetCarByArea(far.id);
        var thing = tables.GetCfgProp(missed)?.Name;
        if (car == null && GameManager.selfGame._exploreData.Awaited is { } away)
        {
            UIExploreReport.Show(away.carId);
            return Say($"{name}还在{far.Name}，等车回来就去找：还有{Ui.Numbers.Left(away.mapInfo.Timer)}");
        }
        if (car == null && IsDone(EnumTutorial.Explore))
        {
            // Nobody needs to buy anything for a place that no car can reach.
            if (!far.IsOpen) return Say($"{name}还在{far.Name}") && Go(116, far.id);
            if (thing != null && GameManager.game._bag.GetPropAmount(missed) == 0) return Say($"{name}在{far.Name}找一样东西：{thing}") && Open(UIType.ExploreStore, UIExploreStore.Sought + missed);
        }
        if (car == null) return Say(thing == null ? $"{name}还在{far.Name}，派车去找找吧" : $"带上{thing}，派车去{far.Name}找{name}吧") && Go(215, far.id);
        return Say(car switch
        {
            { IsOver: true } => $"{far.Name}的车回来了，卸货看看有没有{name}",
            _ when thing != null && !car.HaveItem(missed) => $"这趟车没带{thing}，等它回来再去找{name}",
            _ => $"车已经去{far.Name}找{name}了",
        }) && Report(car);
    }

    /// <summary>Who has not asked for a room yet is not among those at the front desk.</summary>
    static bool Await(string lodger) => lodger == "" || House.LodgerExist(lodger) || ConfigManager.Instance.GetCfgLodger(lodger) is not { } row
        || Say(row.leaseType > GameManager.game.AptLv ? $"公寓升到{row.leaseType}级，{row.Name}才会来找房" : $"{row.Name}还没来找房，过些日子再看看吧");

    internal const int StoriesPage = 3;

    /// <summary>The file of somebody who lives here, at one of its pages.</summary>
    internal static bool Book(string lodger, int page)
    {
        if (House.LodgerGet(lodger, true) == null) return true;
        UILodgerDetail.Show(lodger);
        EventController.Invoke(EnumEvent.OnLodgerDetailTab, page);
        return true;
    }

    /// <summary>To a clerk who can still rise; without one, the strongest tells what he needs.</summary>
    static bool Feed()
    {
        UIClerkDetail.Show(House._clerks.Values.Where(c => c.ClerkConfig != null && c._level < c.MaxLevel).MaxBy(c => c._level)?.gID);
        return true;
    }

    static bool Storeys()
    {
        GameRenderManager.Instance.ShowStorey(0);
        return Show(Floor, 0);
    }

    /// <summary>What is still closed shows its price.</summary>
    static bool Offer(string closed)
    {
        if (!IsOpen(closed)) Unlocks.Ask(Unlocks.GoodsOf(closed));
        return true;
    }

    static bool Offer(Upgrade upgrade)
    {
        UIUnlock.Show(upgrade);
        return true;
    }

    /// <summary>The flowers that are open at this hour and have petals left.</summary>
    internal static IEnumerable<CfgPickPoint> Blooming => ConfigManager.Instance._cfgPickPoints.Where(p =>
        !Unlocks.IsClosed(p.areaId) && GameManager.game._pickPoint.GetPickData(p.areaId, p.index) is { } here && (GameManager.game._time.IsNight ? here.moon : here.sun) > 0);

    /// <summary>To one of them, here or elsewhere in the house.</summary>
    static bool Flower(string petal)
    {
        var (night, minute) = (GameManager.game._time.IsNight, GameManager.game._time.Minute);
        bool blooms = petal != (night ? Coins.SunPetals : Coins.MoonPetals);
        if (petal == Coins.MoonPetals && !night) Say($"月光花天黑以后才开，再等{StaticData.DAY_TIME - minute}分钟");
        if (petal == Coins.SunPetals && night) Say($"日光花天亮以后才开，再等{StaticData.MINUTE_PER_HOUR - minute}分钟");
        if (Blooming.MinBy(p => p.areaId == GameRenderManager.Instance.CurrentAreaType ? 0 : 1) is { } next)
            return Show(next.areaId, AreaScene.Read(next.areaId)!.picks.Find(p => p.index == next.index)!.x, blooms ? AreaScene.Flower + next.index : "");
        if (blooms) Say("现在开着的都捡完了，明天会有新的");
        return Show(Hall, 26.1f);
    }

    static bool Go(EnumArea place)
    {
        AreaScene.Go(place);
        return IsOpen(place);
    }

    static bool Enter(ApartmentRoomData? room)
    {
        if (room != null) GameRenderManager.Instance.ShowRoom(room);
        return room != null;
    }

    static bool Furnish(ApartmentRoomData? room)
    {
        if (!Enter(room)) return false;
        UIReformFurniture.Show(room!.id);
        return true;
    }

    /// <summary>Whoever knows the target shows a pointing hand on it.</summary>
    static bool Point(string at)
    {
        if (at != "") EventController.Invoke(EnumEvent.OnTutorialQuestHint, at);
        return true;
    }

    static bool Say(string text)
    {
        UIManager.ShowHint(text);
        return true;
    }

    // ---- conditions -------------------------------------------------------------------------------

    static ApartmentData House => GameManager.game.Apartment;
    static bool IsOpen(EnumArea area) => House.IsAreaUnlocked(area);
    static bool IsOpen(string id) => GameManager.game._switchData.IsTargetSwitchUnlocked(id);
    static bool IsDone(EnumTutorial lesson) => GameManager.game.IsTutorialDone(lesson);

    /// <summary>Without it the way ends here, and the player is told why.</summary>
    static bool Need(EnumArea area, string otherwise) => IsOpen(area) || !Say(otherwise);
}
