namespace Lamplight.Rules;

/// <summary>A place where somebody can stand. The names are also those of the grid files.</summary>
public enum EnumArea
{
    NONE = 0,
    /// <summary>The corridors before the rooms; one grid for all storeys.</summary>
    Floor = -101,
    Apartment = 1, WorldMap, Outside, Office,
    Hall = 101, Coffee, Library, DatingHouse, Joy, Workshop, Gym, Garden, Roof, CatHouse, Living, Wedding, ServeRoom, Museum,
    Room1 = 151, Room2, Room3,
    Supermarket = 201, Playground, CatBoat, Station, StationCar, Express, GodStatue, Photo, FlyCat, Visit, VisitLoad,
    Activity = 301,
    Fish = 901,
    CatTent = 1001,
    Hall_1 = 1101, Hall_2, Hall_3, Hall_4, Hall_5, Hall_6,
}

/// <summary>The way out of an area to another one. x is the row and y the column of the square.</summary>
public sealed record Access(EnumArea area, int x, int y);

/// <summary>A fixed walk through an area from one neighbour to another, as (row, column).</summary>
public sealed record AccessPath(EnumArea from, EnumArea to, List<(int x, int y)> path);

/// <summary>The squares of one area. Bits of a square: 1 walkable, 2 furniture may stand, 4 wall, 8 ground.</summary>
public sealed class MapData
{
    /// <summary>Width of a square in units of the world.</summary>
    public float factor;
    public int[,] tiles = new int[0, 0];
    public List<Access> accesses = [];
    public List<AccessPath> pathes = [];

    public (int x, int y) GetAccessPosition(EnumArea area) => accesses.Find(a => a.area == area) is { } exit ? (exit.x, exit.y) : (0, 0);
    public AccessPath? GetAccessPath(EnumArea from, EnumArea to) => pathes.Find(p => p.from == from && p.to == to);
    public static bool IsPassable(int code) => code % 2 == 1;
}

partial class ConfigManager
{
    sealed class MapFile
    {
        public float factor;
        public int[][] tiles = [];
        public string[] access = [], path = [];
    }

    public readonly Dictionary<EnumArea, MapData> _areaMapData = [];

    public MapData? GetAreaMapData(EnumArea area) => _areaMapData.GetValueOrDefault(area);
    /// <summary>Parts of other areas, and places where nobody walks.</summary>
    public IEnumerable<EnumArea> WithoutMap => Mapped.Where(a => !_areaMapData.ContainsKey(a));
    static IEnumerable<EnumArea> Mapped => Enum.GetValues<EnumArea>().Where(a => a is not (EnumArea.NONE or EnumArea.Apartment));

    void LoadMapData()
    {
        var areas = Mapped.ToArray();
        var maps = new MapData?[areas.Length];
        Parallel.For(0, areas.Length, i => maps[i] = ReadMap(areas[i].ToString()));
        for (int i = 0; i < areas.Length; i++)
            if (maps[i] is { } map) _areaMapData[areas[i]] = map;
    }

    MapData? ReadMap(string name)
    {
        var path = Find("MapData/" + name);
        if (!File.Exists(path)) return null;
        try { return ParseMap(File.ReadAllText(path)); }
        catch (Exception e) { throw new InvalidDataException($"Fail to load map {name}: {e.Message}", e); }
    }

    public static MapData ParseMap(string text)
    {
        var file = Json.Read<MapFile>(text);
        int width = file.tiles[0].Length;
        var map = new MapData { factor = file.factor, tiles = new int[file.tiles.Length, width] };
        for (int i = 0; i < file.tiles.Length; i++)
            for (int j = 0; j < width; j++) map.tiles[i, j] = file.tiles[i][j];
        foreach (var exit in file.access)
        {
            var part = exit.Split('_');
            map.accesses.Add(new(Enum.Parse<EnumArea>(part[0]), int.Parse(part[1]), int.Parse(part[2])));
        }
        foreach (var walk in file.path)
        {
            var part = walk.Split('_');
            var squares = new List<(int, int)>();
            for (int i = 2; i < part.Length; i += 2) squares.Add((int.Parse(part[i]), int.Parse(part[i + 1])));
            map.pathes.Add(new(Enum.Parse<EnumArea>(part[0]), Enum.Parse<EnumArea>(part[1]), squares));
        }
        return map;
    }

    /// <summary>
    /// A chain of areas from one to another through their exits, the first that is found. An empty list stays empty when there is none.
    /// An area without a grid is a dead end.
    /// </summary>
    public void FindMapAccess(EnumArea source, EnumArea target, List<EnumArea> maps)
    {
        if (maps.Contains(target)) return;
        int start = maps.Count;
        maps.Add(source);
        foreach (var exit in GetAreaMapData(source == EnumArea.NONE ? EnumArea.Outside : source)?.accesses ?? [])
        {
            if (maps.Contains(exit.area)) continue;
            if (exit.area == target) { maps.Add(target); return; }
            FindMapAccess(exit.area, target, maps);
        }
        if (!maps.Contains(target)) maps.RemoveRange(start, maps.Count - start);
    }
}
