using Lamplight.Rules;

namespace Lamplight.Server;

// The furniture of a room, by position; wallpaper and air have names of their own instead.
partial class Rooms
{
    const string Wallpaper = "bg", Air = "particle";
    const int WallpaperKind = 6, AirKind = 7, RoomStyle = 2;

    /// <summary>Suits of which everything stands somewhere or lies in the bag; what floats in the air is an extra.</summary>
    [Counts(Deed.Suits)]
    int Suits(string only) => Server.Tables._cfgFurnitureSuits.Keys.Count(suit => Server.Tables.GetCfgFurnitureBySuit(suit)
        .TrueForAll(f => f.cat == AirKind || Get<Bag>()[f.Id] > 0 || Each.Any(r => r.furs.ContainsValue(f.Id))));

    void SendFurniture(int id) => Send("ROOM_FURNITURE_ALL", new ROOM_FURNITURE_ALL_Data { roomId = id, furs = Room(id).furs });

    [Request("ROOM_ADD_FURNITURE")]
    void Furnish(ROOM_ADD_FURNITURE_Data d)
    {
        var room = Room(d.roomId);
        foreach (var piece in d.fps)
        {
            // The client may ask for wallpaper that is up already.
            if (room.furs.GetValueOrDefault(piece.pos) == piece.itemType) continue;
            Demand(Fits(room, piece.itemType, piece.pos), $"{piece.itemType} cannot stand at {piece.pos}");
            if (piece.pos is Wallpaper or Air) TakeDown(room, piece.pos);
            Demand(!room.furs.ContainsKey(piece.pos), $"something stands at {piece.pos}");
            Get<Bag>().Take(piece.itemType, 1);
            room.furs[piece.pos] = piece.itemType;
            Get<Tasks>().Count(Deed.Furnishing, 1, piece.itemType);
        }
        SendFurniture(d.roomId);
    }

    /// <param name="without">What is just being carried elsewhere.</param>
    bool Fits(RoomData room, string id, string pos, string without = "") => Server.Tables.GetCfgPropRoomFURN(id)?.cat switch
    {
        null => false,
        WallpaperKind => pos == Wallpaper,
        AirKind => pos == Air,
        _ => new Ground(Server.Tables, room.lv > 1 ? EnumArea.Room2 : EnumArea.Room1, room.furs.Where(f => f.Key != without)).Place(id, pos),
    };

    void TakeDown(RoomData room, string pos)
    {
        if (room.furs.Remove(pos, out var piece)) Get<Bag>().Add(piece, 1);
    }

    /// <summary>What is gone already does no harm: the client clears before it furnishes anew.</summary>
    [Request("ROOM_DEL_FURNITURE")]
    void Clear(ROOM_DEL_FURNITURE_Data d)
    {
        foreach (var places in d.rps)
        {
            foreach (var pos in places.pos) TakeDown(Room(places.roomId), pos);
            SendFurniture(places.roomId);
        }
    }

    [Request("ROOM_MOVE_FURNITURE")]
    void Move(ROOM_MOVE_FURNITURE_Data d)
    {
        var room = Room(d.roomId);
        Demand(room.furs.TryGetValue(d.pos, out var piece), $"nothing stands at {d.pos}");
        Demand(d.to == d.pos || !room.furs.ContainsKey(d.to) && Fits(room, piece, d.to, without: d.pos), $"{piece} cannot stand at {d.to}");
        room.furs.Remove(d.pos);
        room.furs[d.to] = piece;
        SendFurniture(d.roomId);
    }

    /// <summary>Clears the room and puts up as much of a suit as the player owns.</summary>
    [Request("ROOM_SET_FURNITURE_THEME")]
    void SetSuit(ROOM_SET_FURNITURE_THEME_Data d)
    {
        var (tables, room) = (Server.Tables, Room(d.roomId));
        Demand(tables.GetCfgTheme(d.theme)?.type == RoomStyle && tables._cfgFurnitureSuits.ContainsKey(d.theme), $"{d.theme} is no suit of furniture");
        Demand(tables.GetCfgFurnitureBySuit(d.theme).Exists(p => Get<Bag>()[p.Id] > 0 || room.furs.ContainsValue(p.Id)), $"the player has nothing of {d.theme}");
        foreach (var pos in room.furs.Keys.ToList()) TakeDown(room, pos);
        foreach (var piece in tables.GetCfgFurnitureBySuit(d.theme))
            if (piece.cat is WallpaperKind or AirKind) PutUp(piece.Id, piece.cat == AirKind ? Air : Wallpaper);
        foreach (var piece in tables._cfgFurnitureSuits[d.theme]) PutUp(piece.fc, $"{piece.w},{piece.h},1,{tables.GetCfgPropRoomFURN(piece.fc)?.tag}");
        SendFurniture(d.roomId);

        void PutUp(string id, string pos)
        {
            if (Get<Bag>()[id] == 0 || room.furs.ContainsKey(pos)) return;
            Get<Bag>().Take(id, 1);
            room.furs[pos] = id;
        }
    }
}
