namespace Lamplight.Rules;

/// <summary>A facility or a piece of furniture at its place, which is written as "column,row" with ",-1" when it is turned round.</summary>
public class ApartmentDataFacilityData
{
    public readonly string id, pos;
    public readonly EnumArea area;
    /// <summary>Row and column of its anchor.</summary>
    public readonly int posX, posY;
    public readonly int flip = 1;
    public readonly CfgReform? config;
    public int hp;
    /// <summary>Bananas that lie there.</summary>
    public int drop;
    public bool _isUsing;
    public string _usingAgent = "";
    /// <summary>The player has it in his hand, and nobody can use it.</summary>
    public bool IsLifted;

    public ApartmentDataFacilityData(string id, string pos, EnumArea area, int hp)
    {
        (this.id, this.pos, this.area, this.hp) = (id, pos, area, hp);
        config = (CfgReform?)ConfigManager.Instance.GetCfgFacilityBase(id) ?? ConfigManager.Instance.GetCfgPropRoomFURN(id);
        var parts = pos.Split(',');
        if (parts.Length > 1) (posY, posX) = (int.Parse(parts[0]), int.Parse(parts[1]));
        if (parts.Length > 2) flip = int.Parse(parts[2]);
    }

    public bool IsBroken => hp < config?.buildHp;
}

/// <summary>A point of the table on the square that belongs to it.</summary>
public sealed class ActionPoint(ActionPointData data, int row, int column)
{
    public readonly ActionPointData data = data;
    public readonly int row = row, column = column;

    public bool IsInRoom => data.area is EnumArea.Room1 or EnumArea.Room2 or EnumArea.Room3;
    /// <summary>All rooms of a kind have the same points, so only the beds can be taken there.</summary>
    public bool IsShared => data._ingore == 1 || IsInRoom && data.group != "Group11";
    public bool IsUsing { get; private set; }

    public void SetUsing(bool use) => IsUsing = use && !IsShared;
}

/// <summary>What a lodger looks at when he decides what to do next.</summary>
public sealed class Surroundings(Random random)
{
    public readonly Random Random = random;
    public int Minute, Month;
    public string Weather = "";
    public Func<string, bool> IsUnlocked = _ => false;
    /// <summary>How often he has begun an action today, and whether the server lets him.</summary>
    public Func<string, int> DoneToday = _ => 0;
    public Func<string, bool> IsAllowed = _ => true;

    public double Health;
    public IReadOnlyCollection<string> States = [];

    /// <summary>The kind of his room, NONE when he has none, and what is in it.</summary>
    public EnumArea Room;
    public IReadOnlyCollection<ApartmentDataFacilityData> Furniture = [];
    public bool HasFood;

    /// <summary>What is built in the house, and all places to act.</summary>
    public IEnumerable<ApartmentDataFacilityData> Facilities = [];
    public IEnumerable<ActionPoint> Points = [];

    public bool HasPoint(string group, int free)
    {
        var points = Points.Where(p => p.data.group == group).ToList();
        return points.Exists(p => p.IsInRoom) || points.Count(p => !p.IsUsing) >= free;
    }

    /// <summary>A free point of a group, in the house or in his own room.</summary>
    public ActionPoint? FindPoint(string group) =>
        Room == EnumArea.NONE ? null : Draw(Points.Where(p => p.data.group == group && !p.IsUsing && (!p.IsInRoom || p.data.area == Room)));

    public ActionPoint? FindPoint(int module, EnumArea area) =>
        Draw(Points.Where(p => p.data._actionID == module && p.data.area == area && !p.IsUsing));

    public IEnumerable<ApartmentDataFacilityData> FreeFacilities(params IReadOnlyCollection<int> actions) =>
        Facilities.Where(f => !f._isUsing && f.config != null && actions.Contains(f.config.action));
    public IEnumerable<ApartmentDataFacilityData> OwnFurniture(int action) => Furniture.Where(f => f.config?.action == action);

    /// <summary>The living quarters stand for his own room.</summary>
    public EnumArea Enter(EnumArea area) => area == EnumArea.Living ? Room : area;

    public T? Draw<T>(IEnumerable<T> from) where T : class => from.ToList() is { Count: > 0 } list ? Random.Pick(list) : null;
}
