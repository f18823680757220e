using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The lodgers' rooms: building them, what they hold and who lives there. Furniture stands in Rooms.Furniture.cs.</summary>
[Tells(Deed.Furnishing, Deed.Stocks)]
public sealed partial class Rooms : Topic
{
    /// <summary>Ten rooms lie on a page of floors, each opened by a switch of its own.</summary>
    const int PageRooms = 10, TopLevel = 2;

    internal OrderedDictionary<string, RoomData> All => State<OrderedDictionary<string, RoomData>>("rooms");

    internal IEnumerable<RoomData> Each => All.Values;
    public int Count => All.Count;

    [Counts(Deed.Rooms)]
    int Built(string only) => Count;
    [Counts(Deed.Lofts)]
    int Lofts(string only) => All.Values.Count(r => r.lv > 1);

    public int Free => All.Values.Count(r => r.lid == "");

    /// <summary>The room and its number; the number is -1 when he has none.</summary>
    internal (int Id, RoomData? Room) Of(string lodger) => All.FirstOrDefault(r => r.Value.lid == lodger) is { Key: { } id, Value: { } room } ? (int.Parse(id), room) : (-1, null);

    RoomData Room(int id)
    {
        Demand(All.TryGetValue(id.ToString(), out var room), $"there is no room {id}");
        return room;
    }

    // ---- building ---------------------------------------------------------------------------------

    [Request("ROOM_BUILD")]
    void Build(RoomRequestData d)
    {
        int next = Enumerable.Range(0, All.Count + 1).First(i => !All.ContainsKey(i.ToString()));
        Demand(d.roomId == next, $"room {next} comes before {d.roomId}");
        Demand(Get<Switches>().IsOpen(Opens.Place, $"A111{next / PageRooms * 2}"), "that floor is not open");
        Pay(All.Count + 1, level: 1);
        var room = All[next.ToString()] = Json.Read<RoomData>(Json.Write(State<RoomData>("newRoom")));
        // They are furnished by turns, so that not all look alike.
        if (State<List<OrderedDictionary<string, string>>>("newRooms") is { Count: > 0 } sets) room.furs = new(sets[next % sets.Count]);
        Send("ROOM_ADD", new ROOM_ADD_Data<RoomData> { room = room, roomId = next, roomType = room.roomType });
    }

    /// <summary>The price counts the rooms that have the level already, whichever is raised.</summary>
    [Request("ROOM_UPGRADE")]
    void Upgrade(ROOM_UPGRADE_Data d)
    {
        var room = Room(d.roomId);
        Demand(room.lv < TopLevel, "the room is as good as it gets");
        int level = room.lv + 1;
        Pay(All.Values.Count(r => r.lv >= level) + 1, level);
        room.lv = level;
        Send("ROOM_LEVEL", new ROOM_LEVEL_Data { level = level, roomId = d.roomId, roomType = room.roomType });
        SendFurniture(d.roomId);
    }

    void Pay(int number, int level)
    {
        var price = Server.Tables.GetCfgRoom(number, level);
        Demand(price != null, $"there is no room number {number} of level {level}");
        Demand(Get<Level>().Reached >= price.aptLevel, $"needs level {price.aptLevel}");
        Get<Purse>().Pay(price.needCurrency.Concat(price.needItemMap));
    }

    // ---- who lives there --------------------------------------------------------------------------

    /// <summary>Gives the first free room, or a certain one, to somebody, who hangs his own clothes into the wardrobe.</summary>
    internal void MoveIn(LodgerData lodger, string into = "")
    {
        var (id, room) = All.FirstOrDefault(r => r.Value.lid == "" && (into == "" || r.Key == into));
        Demand(room != null, "no room is free");
        room.lid = lodger.lid;
        var own = OwnClothes(lodger.lid).Where(c => !room.clos.Contains(c)).ToList();
        room.clos.AddRange(own);
        room.lodgers = new() { [lodger.lid] = new RoomLodger { dressingClothes = new(lodger.slo) } };
        Send("ROOM_ADD_LODGER", new ROOM_ADD_LODGER_Data { lodgerId = lodger.lid, roomId = int.Parse(id) });
        foreach (var piece in own) Send("ROOM_ADD_CLOTHES", new ROOM_CLOTHES_Data { clothes = piece, roomId = int.Parse(id) });
    }

    /// <summary>He takes his own clothes along; what the player has given stays in the house.</summary>
    internal void MoveOut(string lodger)
    {
        if (Of(lodger).Room is not { } room) return;
        var own = OwnClothes(lodger).ToHashSet();
        foreach (var piece in room.clos.Where(c => !own.Contains(c))) Get<Bag>().Add(piece, 1);
        room.clos.Clear();
        (room.lid, room.lodgers) = ("", []);
        SendAll();
    }

    internal IEnumerable<string> OwnClothes(string lodger) => Server.Tables.GetCfgPropLodgerClothBelong(lodger).Where(c => c.isDefault == 1).Select(c => c.Id);

    // ---- wardrobe ---------------------------------------------------------------------------------

    [Request("ROOM_ADD_CLOTHES")]
    void HangUp(ROOM_ITEM_Data d)
    {
        var room = Room(d.roomId);
        var piece = Server.Tables.GetCfgPropLodgerCloth(d.itemType);
        Demand(piece != null, $"{d.itemType} is nothing to wear");
        int hanging = room.clos.Count(c => Server.Tables.GetCfgPropLodgerCloth(c)?.slot == piece.slot);
        Demand(hanging < Server.Tables.GetCfgFurnUpgrade(room.wrLv.GetValueOrDefault(piece.slot, 1))?.cap, "the wardrobe is full");
        Get<Bag>().Take(piece.Id, 1);
        room.clos.Add(piece.Id);
        Send("ROOM_ADD_CLOTHES", new ROOM_CLOTHES_Data { clothes = piece.Id, roomId = d.roomId });
    }

    [Request("ROOM_DEL_CLOTHES")]
    void TakeOut(ROOM_ITEM_Data d)
    {
        var room = Room(d.roomId);
        Demand(!OwnClothes(room.lid).Contains(d.itemType), "that is the lodger's own");
        Demand(room.clos.Remove(d.itemType), $"{d.itemType} does not hang there");
        Get<Bag>().Add(d.itemType, 1);
        Send("ROOM_DEL_CLOTHES", new ROOM_CLOTHES_Data { clothes = d.itemType, roomId = d.roomId });
        if (!room.clos.Contains(d.itemType)) Get<Wardrobe>().TakeOff(room.lid, d.itemType);
    }

    [Request("ROOM_WARDROBE_UPGRADE")]
    void WidenWardrobe(ROOM_WARDROBE_UPGRADE_Data d)
    {
        var room = Room(d.roomId);
        int level = room.wrLv.GetValueOrDefault(d.slot, 1);
        Demand(Server.Tables._cfgPropLodgerClothes.Exists(c => c.slot == d.slot), $"nobody wears anything as {d.slot}");
        Demand(Server.Tables.GetCfgFurnUpgrade(level) is { } now && Server.Tables.GetCfgFurnUpgrade(level + 1) is { } next && Get<Level>().Reached >= next.aptLevel, "not yet");
        Get<Purse>().Pay(Server.Tables.GetCfgFurnUpgrade(level)!.upgradeCurrency);
        room.wrLv[d.slot] = level + 1;
        Send("ROOM_WARDROBE_LEVEL", new ROOM_WARDROBE_LEVEL_Data { roomId = d.roomId, slot = d.slot, wrlv = level + 1 });
    }

    // ---- fridge -----------------------------------------------------------------------------------

    [Request("ROOM_ADD_FOOD")]
    void Store(ROOM_ITEM_Data d)
    {
        var room = Room(d.roomId);
        Demand(Server.Tables.GetCfgFoodDetail(d.itemType) != null, $"{d.itemType} is nothing to eat");
        var key = Put(room, d.itemType);
        Demand(key != null, "the fridge is full");
        Send("ROOM_ADD_FOOD", new ROOM_FOOD_Data { roomId = d.roomId, key = key, food = d.itemType });
    }

    /// <summary>Shares out what there is: whose fridge is the emptiest comes first, and gets what he likes best.</summary>
    [Request("ROOM_FILL_FOOD")]
    void StoreAll()
    {
        var snacks = Server.Tables._cfgFoodDetails.Select(f => f.id).Where(f => Server.Tables.GetCfgType(f) == PropType.LodgerSnack).ToList();
        HashSet<string> filled = [];
        while (All.Where(r => r.Value.lid != "").OrderBy(r => r.Value.food.Values.Count(f => f != "")).FirstOrDefault() is { Key: { } id, Value: { } room }
            && snacks.Where(s => Get<Bag>()[s] > 0).OrderByDescending(s => Server.Tables.GetCfgLodger(room.lid)?.food.Contains(s)).ThenByDescending(s => Get<Bag>()[s]).FirstOrDefault() is { } snack
            && Put(room, snack) != null) filled.Add(id);
        Demand(filled.Count > 0, "no snacks, or no fridge has room for them");
        foreach (var id in filled) Send("ROOM_FOOD_ALL", new ROOM_FOOD_ALL_Data { roomId = int.Parse(id), food = All[id].food });
    }

    /// <summary>Into the first free place; null when there is none.</summary>
    string? Put(RoomData room, string food)
    {
        var key = Enumerable.Range(0, StaticData.ROOM_FRIDGE_LIMIT).Select(i => i.ToString()).FirstOrDefault(k => room.food.GetValueOrDefault(k, "") == "");
        if (key == null) return null;
        Get<Bag>().Take(food, 1);
        room.food[key] = food;
        Get<Tasks>().Count(Deed.Stocks, 1, food);
        return key;
    }

    [Request("ROOM_DEL_FOOD")]
    void TakeFood(ROOM_DEL_FOOD_Data d)
    {
        Demand(Room(d.roomId).food.Remove(d.key, out var food) && food != "", "that place of the fridge is empty");
        Get<Bag>().Add(food!, 1);
        Send("ROOM_DEL_FOOD", new ROOM_FOOD_Data { roomId = d.roomId, key = d.key });
    }

    /// <summary>The player sees him sit down to a meal: it does him good at once.</summary>
    [Request("ROOM_EAT_FOOD")]
    void Eat(ROOM_DEL_FOOD_Data d) { if (Get<Lodgers>().Find(Room(d.roomId).lid) is { } lodger) Get<Lodgers>().EatAtHome(lodger, d.key); }

    internal bool HasFood(string lodger) => Of(lodger).Room?.food.Values.Any(f => f != "") == true;

    /// <summary>A hungry lodger goes to his fridge. Null when there is nothing in it.</summary>
    internal string? EatFrom(string lodger, string? key)
    {
        if (Of(lodger) is not (var id, { } room) || room.food.FirstOrDefault(f => f.Value != "" && (key == null || f.Key == key)) is not { Key: { } place, Value: { } food }) return null;
        room.food.Remove(place);
        Send("ROOM_EAT_FOOD", new ROOM_FOOD_Data { roomId = id, key = place });
        return food;
    }

    // ---- finds ------------------------------------------------------------------------------------

    const int SweptFor = 8;

    /// <summary>A wish seed lies in somebody's room.</summary>
    internal void Drop(string lodger, string wish)
    {
        if (Of(lodger) is not (var id, { } room) || room.drop.wish.Count > 0) return;
        room.drop.wish.Add(wish);
        SendFinds(id, room);
    }

    /// <summary>Something was swept under the bed. The player sees it when he comes the next time.</summary>
    internal void Litter(string lodger)
    {
        if (Of(lodger).Room is { } room) room.drop.rab = 1;
    }

    /// <summary>A letter from far away has come under somebody's door, the next that the player does not know.</summary>
    public void Post(string lodger)
    {
        if (Of(lodger) is not (var id, { } room) || room.drop.col.Count > 0) return;
        var lying = All.Values.SelectMany(r => r.drop.col).ToHashSet();
        if (Server.Tables.GetCfgCollectionsByType(CfgCollection.Letters).Find(l => !lying.Contains(l.id) && !Get<Switches>().IsOpen(l.id)) is not { } letter) return;
        room.drop.col.Add(letter.id);
        SendFinds(id, room);
    }

    void SendFinds(int id, RoomData room)
    {
        if (room.drop is { rab: 0, col: [] }) Send("ROOM_DROP_WISH", new ROOM_DROP_WISH_Data { roomId = id, wish = room.drop.wish.FirstOrDefault("") });
        else Send("ROOM_DROP_ADD", new ROOM_DROP_ADD_Data { roomId = id, drop = room.drop });
    }

    [Request("ROOM_DROP_PICK_RAB")]
    void Sweep(RoomRequestData d)
    {
        var room = Room(d.roomId);
        Demand(room.drop.rab > 0, "the room is clean");
        room.drop.rab = 0;
        SendFinds(d.roomId, room);
        Get<Purse>().Add(Purse.Bananas, (int)(SweptFor * Get<Posts>().Skill(WorkType.clean)));
    }

    [Request("ROOM_DROP_PICK_WISH")]
    void PickWish(ROOM_DROP_PICK_WISH_Data d)
    {
        Demand(Room(d.roomId).drop.wish.Remove(d.wish), "no such wish lies there");
        Get<Bag>().Add(d.wish, 1);
        SendFinds(d.roomId, Room(d.roomId));
    }

    [Request("ROOM_DROP_PICK_COL")]
    void PickCollectable(ROOM_DROP_PICK_COL_Data d)
    {
        Demand(Room(d.roomId).drop.col.Remove(d.col), $"{d.col} does not lie there");
        if (Server.Tables.GetCfgSwitchByUnlockId(d.col) is { } row) Get<Switches>().Unlock((row.switchType, row.unlockId));
        SendFinds(d.roomId, Room(d.roomId));
    }

    [Login(LoginStage.Rooms)]
    void SendAll()
    {
        // Who lived here first has never moved in.
        foreach (var room in Each.Where(r => r.lid != "")) room.clos.AddRange(OwnClothes(room.lid).Except(room.clos).ToList());
        Send("ROOM_ALL", new SEND_ROOM_LIST_Data<RoomData> { rooms = All });
    }

    protected internal override void Refused()
    {
        foreach (var id in All.Keys) SendFurniture(int.Parse(id));
    }
}
