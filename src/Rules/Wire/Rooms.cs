namespace Lamplight.Rules;

/// <summary>A lodger's room as the server keeps it.</summary>
public class RoomData
{
    /// <summary>Furniture by position; "bg" is the wallpaper, "particle" what floats in the air.</summary>
    public OrderedDictionary<string, string> furs = [];
    public List<string> clos = [];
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
public sealed class SEND_ROOM_LIST_Data { public OrderedDictionary<string, RoomData> rooms = []; }
