using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A lodger's room. Rooms are numbered from 0 in rows of five, two rows to a storey; at level 1 it is a plain room, above that a loft.
/// </summary>
public sealed partial class ApartmentRoomData : RoomData
{
    const int Levels = 2;
    public const string Background = "bg", Particle = "particle";

    /// <summary>What stands in it, by position; wallpaper and air under names of their own. The same as <see cref="RoomData.furs"/>.</summary>
    public OrderedDictionary<string, ApartmentDataFacilityData> furnitures { get; } = [];

    /// <summary>The furniture among them.</summary>
    public IEnumerable<ApartmentDataFacilityData> Standing => furnitures.Where(piece => piece.Key.Contains(',')).Select(piece => piece.Value);
    /// <summary>It takes the place of the one that every room has.</summary>
    public bool HasOwnFridge => Standing.Any(piece => piece.id == FacilityView.Fridge);

    public int id { get; internal set; }

    /// <summary>Not one of the house: a loft in which nothing stands and nobody lives, to try suits on.</summary>
    public bool IsSample => id < 0;
    public static ApartmentRoomData Sample()
    {
        var room = new ApartmentRoomData { lv = Levels };
        room.Init(-1);
        return room;
    }

    /// <summary>101 to 105, 201 to 205 …</summary>
    public int Number => (id / 5 + 1) * 100 + id % 5 + 1;
    public int Floor => id / 10;
    public EnumArea Area => lv >= Levels ? EnumArea.Room2 : EnumArea.Room1;

    /// <summary>Who lives there: his id and his number, "" and 0 when nobody does.</summary>
    public string LodgerID => IsEmpty ? "" : lodgers.GetAt(0).Key;
    public int Lodger { get; private set; }
    public bool IsEmpty => lodgers.Count == 0;

    public string ThemeBg => furs.GetValueOrDefault(Background) ?? "";
    public const string PlainWall = "RF200101";
    /// <summary>Only better rooms have their own.</summary>
    public string Wallpaper => PaperOf(ThemeBg);
    public string PaperOf(string chosen) => lv > 1 && chosen != "" ? chosen : PlainWall;
    public string ThemeParticle => furs.GetValueOrDefault(Particle) ?? "";

    public int foodCount => food.Values.Count(f => f != "");
    public bool HaveDrop => drop.rab > 0 || drop.col.Count > 0 || drop.wish.Count > 0;
    /// <summary>Level of the wardrobe for one kind of clothes.</summary>
    public int GetWrLv(string slot) => wrLv.GetValueOrDefault(slot, 1);

    /// <summary>Completes what the server has sent.</summary>
    internal void Init(int index)
    {
        id = index;
        ChangeLevel(lv);
        if (wish != "") drop.wish = [wish];
        if (lid != "") lodgers.TryAdd(lid, new RoomLodger());
        Lodger = NumberOf(LodgerID);
        Furnish(furs);
    }

    /// <summary>Gives the room to somebody; "" leaves it empty.</summary>
    internal void ChangeLodger(string lodger)
    {
        var clothes = lodgers.GetValueOrDefault(lodger) ?? new RoomLodger();
        lodgers.Clear();
        if (lodger != "") lodgers[lodger] = clothes;
        Lodger = NumberOf(lid = lodger);
    }

    static int NumberOf(string lodger) => ConfigManager.Instance.GetCfgLodger(lodger)?.ID ?? 0;

    internal void ChangeLevel(int level) => lv = Math.Min(level, Levels);

    /// <summary>Before it is completed: the same room as it was told last. What stands there still is the same, for those who use it.</summary>
    internal void Keep(ApartmentRoomData before)
    {
        foreach (var (pos, piece) in before.furnitures) furnitures[pos] = piece;
    }

    /// <summary>Lets the room look so. What stays where it is keeps those who use it.</summary>
    internal void Furnish(OrderedDictionary<string, string> all)
    {
        furs = all;
        var before = new OrderedDictionary<string, ApartmentDataFacilityData>(furnitures);
        furnitures.Clear();
        foreach (var (pos, piece) in all)
            furnitures[pos] = before.GetValueOrDefault(pos) is { } known && known.id == piece ? known : new(piece, pos, EnumArea.Living, 1);
    }
}
