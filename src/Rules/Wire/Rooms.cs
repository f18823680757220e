namespace Lamplight.Rules;

/// <summary>A lodger's room as the server keeps it.</summary>
public class RoomData
{
    /// <summary>Furniture by position; "bg" is the wallpaper, "particle" what floats in the air.</summary>
    public Dictionary<string, string> furs = [];
    public List<string> clos = [];
    public Dictionary<string, string> food = [];
    public int lv = 1;
    public string lid = "";
    public Dictionary<string, RoomLodger> lodgers = [];
    public string pet = "", theme = "", weddingDress = "";
    public Dictionary<string, int> wrLv = [];
    public RoomDropsData drop = new();
    public string wish = "";
    public int roomType;
}

public sealed class RoomLodger { public Dictionary<string, string> dressingClothes = []; }
public sealed class RoomDropsData { public int rab; public List<string> col = [], wish = []; }

/// <summary>All rooms by their index.</summary>
public sealed class SEND_ROOM_LIST_Data { public Dictionary<string, RoomData> rooms = []; }
