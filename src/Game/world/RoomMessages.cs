using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class ROOM_ALL_Handler : HouseHandler<SEND_ROOM_LIST_Data<ApartmentRoomData>>
{
    protected override void Handle(SEND_ROOM_LIST_Data<ApartmentRoomData> d)
    {
        House.SetRoomList(d.rooms);
        EventController.Invoke(EnumEvent.OnRoomFurnitureChange);
    }
}

public sealed class ROOM_ADD_Handler : HouseHandler<ROOM_ADD_Data<ApartmentRoomData>>
{
    protected override void Handle(ROOM_ADD_Data<ApartmentRoomData> d)
    {
        d.room.roomType = d.roomType;
        House.BuildRoom(d.roomId, d.room);
    }
}

public sealed class ROOM_ADD_LODGER_Handler : HouseHandler<ROOM_ADD_LODGER_Data>
{
    protected override void Handle(ROOM_ADD_LODGER_Data d)
    {
        if (House.GetRoomData(d.roomId) == null) House.BuildRoom(d.roomId, new());
        House.MoveIn(House.GetRoomData(d.roomId)!, d.lodgerId);
    }
}

public sealed class ROOM_RENT_Handler : HouseHandler<SEND_ROOM_RENT_Data>
{
    protected override void Handle(SEND_ROOM_RENT_Data d)
    {
        House._roomRent = d.rent;
        EventController.Invoke(EnumEvent.OnRoomRentChange);
    }
}

public sealed class ROOM_BONUS_Handler : NetworkHandler<ROOM_BONUS_Data>
{
    protected override void Handle(ROOM_BONUS_Data d)
    {
        GameManager.selfGame._lodgerTip = d.bonus;
        EventController.Invoke(EnumEvent.OnLodgerTipChange);
    }
}

/// <summary>Changes one room. One that the house does not have is passed over.</summary>
public abstract class RoomHandler<T>(Func<T, int> roomId) : HouseHandler<T>
{
    protected abstract void Handle(ApartmentRoomData room, T d);

    protected sealed override void Handle(T d)
    {
        if (House.GetRoomData(roomId(d)) is { } room) Handle(room, d);
    }
}

public sealed class ROOM_LEVEL_Handler() : RoomHandler<ROOM_LEVEL_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_LEVEL_Data d) => House.UpgradeRoom(room, d.level);
}

public sealed class ROOM_FURNITURE_ALL_Handler() : RoomHandler<ROOM_FURNITURE_ALL_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FURNITURE_ALL_Data d) => House.Furnish(room, d.furs);
}

public sealed class ROOM_FURNITURE_POS_Handler() : RoomHandler<ROOM_FURNITURE_POS_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FURNITURE_POS_Data d)
    {
        var furniture = new OrderedDictionary<string, string>(room.furs);
        var piece = d.itemType;
        if (d.src != "" && !furniture.Remove(d.src, out piece)) return;
        if (d.dst != "") furniture[d.dst] = piece!;
        House.Furnish(room, furniture);
    }
}

public sealed class ROOM_ADD_CLOTHES_Handler() : RoomHandler<ROOM_CLOTHES_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_CLOTHES_Data d)
    {
        room.clos.Add(d.clothes);
        EventController.Invoke(EnumEvent.OnRoomClothesChange);
    }
}

public sealed class ROOM_DEL_CLOTHES_Handler() : RoomHandler<ROOM_CLOTHES_Data>(d => d.roomId)
{
    /// <summary>Told to nobody: the wardrobe, which asked for it, looks when the request is done.</summary>
    protected override void Handle(ApartmentRoomData room, ROOM_CLOTHES_Data d) => room.clos.Remove(d.clothes);
}

public sealed class ROOM_WARDROBE_LEVEL_Handler() : RoomHandler<ROOM_WARDROBE_LEVEL_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_WARDROBE_LEVEL_Data d)
    {
        room.wrLv[d.slot] = d.wrlv;
        EventController.Invoke(EnumEvent.OnRoomWardrobeChange);
    }
}

public sealed class ROOM_ADD_FOOD_Handler() : RoomHandler<ROOM_FOOD_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FOOD_Data d)
    {
        if (!room.food.TryAdd(d.key, d.food)) return;
        EventController.Invoke(EnumEvent.OnRoomFoodChange);
        EventController.Invoke(EnumEvent.OnRoomFoodAdd);
        // The player shall see at once that somebody comes to eat.
        House.LodgerGet(room.Lodger)?.TryToEat();
    }
}

public sealed class ROOM_FOOD_ALL_Handler() : RoomHandler<ROOM_FOOD_ALL_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FOOD_ALL_Data d)
    {
        room.food = d.food;
        EventController.Invoke(EnumEvent.OnRoomFoodChange);
        EventController.Invoke(EnumEvent.OnRoomFoodAdd);
        House.LodgerGet(room.Lodger)?.TryToEat();
    }
}

public sealed class ROOM_DEL_FOOD_Handler() : RoomHandler<ROOM_FOOD_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FOOD_Data d)
    {
        room.food.Remove(d.key);
        EventController.Invoke(EnumEvent.OnRoomFoodChange);
    }
}

public sealed class ROOM_EAT_FOOD_Handler() : RoomHandler<ROOM_FOOD_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_FOOD_Data d)
    {
        room.food.Remove(d.key);
        EventController.Invoke(EnumEvent.OnRoomFoodChange);
    }
}

public sealed class ROOM_DROP_ADD_Handler() : RoomHandler<ROOM_DROP_ADD_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_DROP_ADD_Data d)
    {
        room.drop = d.drop;
        EventController.Invoke(EnumEvent.OnRoomDropRefresh);
    }
}

public sealed class ROOM_DROP_WISH_Handler() : RoomHandler<ROOM_DROP_WISH_Data>(d => d.roomId)
{
    protected override void Handle(ApartmentRoomData room, ROOM_DROP_WISH_Data d)
    {
        if (d.wish == "" && !room.HaveDrop) return;
        room.drop = new() { wish = d.wish == "" ? [] : [d.wish] };
        EventController.Invoke(d.wish == "" ? EnumEvent.OnWishDropClear : EnumEvent.OnRoomDropRefresh);
    }
}

partial class NetworkManager
{
    public void RoomBuild(int room, Action? done = null) => Request("ROOM_BUILD", new RoomRequestData { roomId = room }, done);
    public void RoomUpgrade(int room, Action? done = null) => Request("ROOM_UPGRADE", new ROOM_UPGRADE_Data { roomId = room }, done);
    public void RoomGetRent(Action? ended = null) => Request("ROOM_GET_RENT", ended: ended);
    public void RoomGetBonus(Action? done = null) => Request("ROOM_GET_BONUS", done: done);

    public void RoomAddFurniture(int room, IEnumerable<FacilityPos> pieces, Action? done = null, Action? ended = null) =>
        Request("ROOM_ADD_FURNITURE", new ROOM_ADD_FURNITURE_Data { fps = [.. pieces], roomId = room }, done, ended);
    public void RoomDelFurniture(IEnumerable<DelRoomPos> pieces, Action? done = null, Action? ended = null) =>
        Request("ROOM_DEL_FURNITURE", new ROOM_DEL_FURNITURE_Data { rps = [.. pieces] }, done, ended);
    public void RoomMoveFurniture(int room, string from, string to, Action? done = null, Action? ended = null) =>
        Request("ROOM_MOVE_FURNITURE", new ROOM_MOVE_FURNITURE_Data { pos = from, roomId = room, to = to }, done, ended);
    public void RoomSetFurnitureTheme(int room, string theme, Action? done = null) =>
        Request("ROOM_SET_FURNITURE_THEME", new ROOM_SET_FURNITURE_THEME_Data { roomId = room, theme = theme }, done);

    public void RoomAddClothes(string clothes, int room, Action? done = null) => Request("ROOM_ADD_CLOTHES", new ROOM_ITEM_Data { itemType = clothes, roomId = room }, done);
    public void RoomDelClothes(int room, string clothes, Action? done = null) => Request("ROOM_DEL_CLOTHES", new ROOM_ITEM_Data { itemType = clothes, roomId = room }, done);
    public void RoomWardrobeUpgrade(int room, string slot, Action? done = null) => Request("ROOM_WARDROBE_UPGRADE", new ROOM_WARDROBE_UPGRADE_Data { roomId = room, slot = slot }, done);

    /// <summary>Fills the fridges of the whole house with what the bag holds.</summary>
    public void RoomFillFood(Action? done = null) => Request("ROOM_FILL_FOOD", done: done);
    public void RoomAddFood(string food, int room, Action? done = null) => Request("ROOM_ADD_FOOD", new ROOM_ITEM_Data { itemType = food, roomId = room }, done);
    /// <param name="key">The slot of the fridge.</param>
    public void RoomDelFood(int room, string key) => Request("ROOM_DEL_FOOD", new ROOM_DEL_FOOD_Data { roomId = room, key = key });

    /// <summary>Whoever lives there begins his meal.</summary>
    /// <param name="key">The slot of the fridge.</param>
    public void RoomEatFood(int room, string key) => Request("ROOM_EAT_FOOD", new ROOM_DEL_FOOD_Data { roomId = room, key = key }, showWaiting: false);

    public void RoomDropPickWish(int room, string wish, Action? done = null) => Request("ROOM_DROP_PICK_WISH", new ROOM_DROP_PICK_WISH_Data { wish = wish, roomId = room }, done);
    public void RoomDropPickRab(int room) => Request("ROOM_DROP_PICK_RAB", new RoomRequestData { roomId = room });
    public void RoomDropPickCol(int room, string col, Action? done = null) => Request("ROOM_DROP_PICK_COL", new ROOM_DROP_PICK_COL_Data { col = col, roomId = room }, done);
}
