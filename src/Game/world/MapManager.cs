using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The grids of one house: of every area, and of every room with its own furniture. How to get from place to place stands in MapManager.Routes.cs.</summary>
public sealed partial class MapManager(GameData game)
{
    readonly Dictionary<EnumArea, GameMap> _maps = [];
    readonly Dictionary<int, GameMap> _rooms = [];

    /// <summary>Null for an area where nobody walks.</summary>
    public GameMap? GetMap(EnumArea area)
    {
        if (_maps.TryGetValue(area, out var map)) return map;
        return ConfigManager.Instance.GetAreaMapData(area) is { } data ? _maps[area] = new GameMap(data) : null;
    }

    /// <summary>The grid on which somebody walks: in the rooms, that of the lodger whom he visits or his own.</summary>
    public GameMap? GetMap(EnumArea area, AgentData? agent) =>
        GetMap(area, agent != null && StaticData.IsRoom(area) ? GetAgentRoom(agent) : null);

    GameMap? GetMap(EnumArea area, ApartmentRoomData? room) => room?.Area == area ? GetMap(room) : GetMap(area);

    public GameMap GetMap(ApartmentRoomData room)
    {
        if (_rooms.TryGetValue(room.id, out var map)) return map;
        map = new GameMap(ConfigManager.Instance.GetAreaMapData(room.Area)!);
        foreach (var piece in room.furnitures.Values)
            // Wallpaper and air have no place.
            if (piece.pos.Contains(',') && ConfigManager.Instance.GetCfgAreaFacility(piece.id) is { } kind)
                kind.ApplyTile(map.Tiles, piece.posY, piece.posX, kind.tileType, kind.tag, free: false);
        return _rooms[room.id] = map;
    }

    /// <summary>A room has changed: its grid is made anew when somebody walks there.</summary>
    public void UpdateRoom(int index) => _rooms.Remove(index);

    /// <summary>The first column of an area that is open, and the one behind the last.</summary>
    public (int From, int End) GetOpenColumns(EnumArea area) => area switch
    {
        EnumArea.Hall => StaticData.OpenHall(game.Apartment.IsAreaUnlocked),
        EnumArea.Roof when !game.IsTutorialDone(EnumTutorial.Activity) => (0, 19),
        _ => (0, int.MaxValue),
    };

    /// <summary>A square for somebody who goes anywhere in an area, within the parts that are open.</summary>
    public Square GetPassablePosition(EnumArea area, AgentData? agent)
    {
        var (from, end) = GetOpenColumns(area);
        return GetMap(area, agent)?.GetPassablePosition(GameManager.random, from, end) ?? default;
    }

    /// <summary>The square itself, or the closest one where somebody can stand, best before the boards of a closed wing; null when there is none near.</summary>
    public Square? GetNearestTile(EnumArea area, Square at, AgentData? agent = null)
    {
        var (west, east) = GetOpenColumns(area);
        if (GetMap(area, agent) is { } map) return map.GetNearestTile(at, west: west, east: east) ?? map.GetNearestTile(at);
        Log.Error("Cannot find map : " + area);
        return null;
    }
}

partial class GameManager
{
    /// <summary>Grids and ways of the house on the screen.</summary>
    public static MapManager map => game._map;
}
