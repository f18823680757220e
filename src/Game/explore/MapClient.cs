using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The ways of a map, tile by tile ("Json/ExploreData"). Rows grow downwards.</summary>
public sealed class MapClient
{
    public sealed class Area
    {
        public string areaID = "";
        public List<Station> stations = [];
        public List<Way> pathData = [];
        /// <summary>The tiles of each way, as row and column.</summary>
        public List<List<int[]>> pathList = [];

        internal IEnumerable<int[]> TilesOf(int from, int to)
        {
            int there = pathData.FindIndex(w => w.from == from && w.to == to), back = pathData.FindIndex(w => w.from == to && w.to == from);
            return there >= 0 ? pathList[there] : back >= 0 ? pathList[back].AsEnumerable().Reverse() : [];
        }
    }

    public sealed class Station { public int station, x, y; public string name = ""; }
    public sealed class Way { public int from, to; }

    const float Tile = 15;

    public List<Area> area = [];

    sealed class Files : Dictionary<string, MapClient?>;

    public static MapClient? Of(string map)
    {
        var known = App.Current.Single<Files>();
        if (known.TryGetValue(map, out var file)) return file;
        var path = ContentFiles.Find($"Json/ExploreData/{map}.json");
        return known[map] = File.Exists(path) ? Json.Read<MapClient>(File.ReadAllBytes(path)) : null;
    }

    /// <summary>All points of the way through an area, in the units of its picture.</summary>
    public static List<Vector2> RouteOf(string areaId)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgExploreArea(areaId) is not { } row || tables.GetCfgExploreMapByArea(areaId) is not { } map || Of(map.id)?.area.Find(a => a.areaID == areaId) is not { } area) return [];
        return [.. row.path.Zip(row.path.Skip(1)).SelectMany(pair => area.TilesOf(pair.First, pair.Second)).Select(tile => At(tile[0], tile[1]))];
    }

    public static Vector2 At(int row, int column) => new((column + 0.5f) * Tile, (row + 0.5f) * Tile);
}
