namespace Lamplight.Rules;

/// <summary>A lodger's room as the server keeps it.</summary>
public class RoomData
{
    /// <summary>Furniture by position; "bg" is the wallpaper, "particle" what floats in the air.</summary>
    public OrderedDictionary<string, string> furs = [];
    public List<string> clos = [];
    /// <summary>The fridge, by slot; an empty text is an empty slot.</summary>
    public OrderedDictionary<string, string> food = [];
    public int lv = 1;
    public string lid = "";
    public OrderedDictionary<string, RoomLodger> lodgers = [];
    public string pet = "", theme = "", weddingDress = "";
    public OrderedDictionary<string, int> wrLv = [];
    public RoomDropsData drop = new();
    public string wish = "";
    public int roomType;
}

public sealed class RoomLodger { public OrderedDictionary<string, string> dressingClothes = []; }
public sealed class RoomDropsData { public int rab; public List<string> col = [], wish = []; }

/// <summary>All rooms by their index.</summary>
/// <typeparam name="TRoom">What a room is read as.</typeparam>
public sealed class SEND_ROOM_LIST_Data<TRoom> where TRoom : RoomData { public OrderedDictionary<string, TRoom> rooms = []; }
public sealed class ROOM_ADD_Data<TRoom> where TRoom : RoomData, new() { public TRoom room = new(); public int roomId, roomType; }

public sealed class ROOM_LEVEL_Data { public int level, roomId, roomType; }
public sealed class SEND_ROOM_RENT_Data { public int rent; }
public sealed class ROOM_BONUS_Data { public int bonus; }
public sealed class ROOM_CLOTHES_Data { public string clothes = ""; public int roomId; }
public sealed class ROOM_FOOD_Data { public int roomId; public string key = "", food = ""; }
/// <summary>All that lies in a fridge, by its places.</summary>
public sealed class ROOM_FOOD_ALL_Data { public int roomId; public OrderedDictionary<string, string> food = []; }
public sealed class ROOM_ADD_LODGER_Data { public string lodgerId = ""; public int roomId; }
public sealed class ROOM_FURNITURE_ALL_Data { public int roomId; public OrderedDictionary<string, string> furs = []; }
public sealed class ROOM_WARDROBE_LEVEL_Data { public int roomId; public string slot = ""; public int wrlv; }
/// <summary>All that lies about in a room.</summary>
public sealed class ROOM_DROP_ADD_Data { public int roomId; public RoomDropsData drop = new(); }
/// <summary>One wish lies there, or nothing at all.</summary>
public sealed class ROOM_DROP_WISH_Data { public int roomId; public string wish = ""; }

/// <summary>One piece comes (without <see cref="src"/>), goes (without <see cref="dst"/>) or moves.</summary>
public sealed class ROOM_FURNITURE_POS_Data { public string src = "", dst = "", itemType = ""; public int roomId; }

// ---- requests -------------------------------------------------------------------------------------

public sealed class RoomRequestData { public int roomId; }
/// <summary>Puts an item into the wardrobe or the fridge, or takes it out of the wardrobe.</summary>
public sealed class ROOM_ITEM_Data { public string itemType = ""; public int roomId; }
public sealed class ROOM_DEL_FOOD_Data { public int roomId; public string key = ""; }
public sealed class ROOM_ADD_FURNITURE_Data { public List<FacilityPos> fps = []; public int roomId; }
public sealed class ROOM_MOVE_FURNITURE_Data { public string pos = ""; public int roomId; public string to = ""; }
public sealed class ROOM_SET_FURNITURE_THEME_Data { public int roomId; public string theme = ""; }
public sealed class ROOM_UPGRADE_Data { public int roomId, nopay; }
public sealed class ROOM_WARDROBE_UPGRADE_Data { public int roomId, roomType = 1; public string slot = ""; }
public sealed class ROOM_DROP_PICK_WISH_Data { public string wish = ""; public int roomId; }
public sealed class ROOM_DROP_PICK_COL_Data { public string col = ""; public int roomId; }

/// <summary>Furniture of a room that goes back into the bag.</summary>
public sealed class DelRoomPos { public int roomId; public List<string> pos = []; }
public sealed class ROOM_DEL_FURNITURE_Data { public List<DelRoomPos> rps = []; }

public sealed class LODGER_SET_CLOTHES_Data { public OrderedDictionary<string, string> clothes = []; public string lodgerId = ""; }
