using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One step of a way. <see cref="floor"/> is the storey on the corridors, <see cref="room"/> the room inside of which it lies.</summary>
public readonly record struct PathPosition(EnumArea area, Square position, int floor, int room);

// Ways through the whole house: over the grids of the areas, from exit to entrance, and along the corridors to the doors of the rooms.
partial class MapManager
{
    /// <summary>Last column of the corridors; at both ends one leaves the storey.</summary>
    const int CorridorEnd = 60;

    readonly PathFinder finder = new();
    readonly Dictionary<(EnumArea, EnumArea), List<EnumArea>> chains = [];

    /// <summary>
    /// The way of somebody to a square, without the one where he stands. Who can't get there gets a single step, to his own place.
    /// A square of a room is one in the room of the lodger whom he visits, or in his own.
    /// </summary>
    public List<PathPosition> GetPath(AgentData agent, EnumArea areaTo, Square positionTo)
    {
        var here = agent._areaCurrent == EnumArea.NONE ? EnumArea.Outside : agent._areaCurrent;
        var route = new List<PathPosition>();
        var chain = Chain(agent, here, areaTo);
        bool arrives = chain.Count > 0;
        for (int i = 0; i < chain.Count && arrives; i++)
        {
            EnumArea area = chain[i], before = i > 0 ? chain[i - 1] : EnumArea.NONE, after = i + 1 < chain.Count ? chain[i + 1] : EnumArea.NONE;
            if (area == EnumArea.Floor) arrives = AddCorridor(route, agent, before, after, positionTo);
            else if (ConfigManager.Instance.GetAreaMapData(area) is not { } map) arrives = false;
            else
            {
                Square start = i == 0 ? agent._positionCurrent : map.GetAccessPosition(before), end = i + 1 == chain.Count ? positionTo : map.GetAccessPosition(after);
                var room = !StaticData.IsRoom(area) ? null : i == 0 ? game.Apartment.GetRoomData(agent.RoomCurrent) : GetAgentRoom(agent);
                arrives = AddMapPath(route, GetMap(area, room), start, end, new(area, default, 0, room?.id ?? 0));
            }
        }
        if (arrives && route.Count > 0) return route;
        if (!arrives) Log.Error($"寻路失败，未找到可通行路径：\n{agent.template} {here} {agent._positionCurrent} {areaTo} {positionTo}");
        return [new(here, agent._positionCurrent, agent.Floor, agent.RoomCurrent)];
    }

    List<EnumArea> Chain(AgentData agent, EnumArea from, EnumArea to)
    {
        bool toRoom = StaticData.IsRoom(to), fromRoom = StaticData.IsRoom(from);
        // From one room to another he goes over the corridor, even if both are alike.
        if (fromRoom && toRoom && GetAgentRoom(agent) is { } room && room.id != agent.RoomCurrent) return [from, EnumArea.Floor, to];
        if (from == to) return [from];
        if (toRoom && GetAgentRoom(agent) == null) return [];
        if (!chains.TryGetValue((from, to), out var chain)) ConfigManager.Instance.FindMapAccess(from, to, chains[(from, to)] = chain = []);
        return chain;
    }

    /// <summary>The room that somebody means by "room": that of the lodger whom he visits, or his own.</summary>
    ApartmentRoomData? GetAgentRoom(AgentData agent) =>
        agent.visitParam != 0 ? game.Apartment.GetLodgerRoom(agent.visitParam) : agent is AgentLodgerData ? game.Apartment.GetLodgerRoom(agent.templateID) : null;

    // ---- one area ---------------------------------------------------------------------------------

    /// <param name="step">What all steps have in common.</param>
    bool AddMapPath(List<PathPosition> route, GameMap? map, Square from, Square to, PathPosition step)
    {
        if (from == to)
        {
            route.Add(step with { position = from });
            return true;
        }
        if (map == null) return false;
        // What he stood before has been taken away, and with it the ground along its front.
        if (!map.HasFloor(from) && map.GetNearestTile(from) is { } ground)
        {
            route.Add(step with { position = from = ground });
            if (from == to) return true;
        }
        // Nobody takes a way round behind the boards of a closed wing, unless there is no other.
        var (west, east) = GetOpenColumns(step.area);
        var way = finder.FindPath(map.Tiles, to, from, true, west, east);
        if (way.Count == 0 && (west, east) != (0, int.MaxValue)) way = finder.FindPath(map.Tiles, to, from, true);
        if (way.Count == 0) way = finder.FindPath(map.Tiles, to, from, false);
        foreach (var square in way) route.Add(step with { position = square });
        return way.Count > 0;
    }

    // ---- corridors --------------------------------------------------------------------------------

    /// <summary>Where the door of a room is on the corridors: five in a row, two rows on a storey.</summary>
    public static Square GetFloorDoorPos(int room) => (room / 5 % 2 == 1 ? Upper : Lower, room % 5 * 12 + 6);
    const int Lower = 3, Upper = 19;

    /// <summary>From the door or the place where he is, to the door of the room where he goes. Between storeys, and to and from the house, he uses the ends of the corridor.</summary>
    bool AddCorridor(List<PathPosition> route, AgentData agent, EnumArea before, EnumArea after, Square positionTo)
    {
        var room = StaticData.IsRoom(before) ? game.Apartment.GetRoomData(agent.RoomCurrent) : null;
        var goal = after == EnumArea.NONE || StaticData.IsRoom(after) ? GetAgentRoom(agent) : null;
        // Not to a door: he stops where he is, as for something to eat.
        bool stops = (before, after) == default && (goal == null || GetFloorDoorPos(goal.id) != positionTo);
        Square? start = room != null ? GetFloorDoorPos(room.id) : before == EnumArea.NONE ? agent._positionCurrent : null;
        int floor = room?.Floor ?? agent.Floor;
        if (!stops && start is { } from && goal?.Floor == floor)
            return AddMapPath(route, GetMap(EnumArea.Floor), from, GetFloorDoorPos(goal.id), new(EnumArea.Floor, default, floor, agent.RoomCurrent));
        if (start is { } door)
        {
            // Who is on the lift between the two rows gets out first.
            if (door.Row is not (Lower or Upper))
            {
                Square exit = (door.Row - Lower < Upper - door.Row ? Lower : Upper, door.Column);
                if (!AddMapPath(route, GetMap(EnumArea.Floor), door, exit, new(EnumArea.Floor, default, floor, agent.RoomCurrent))) return false;
                door = exit;
            }
            if (stops) return true;
            FloorPath(route, agent, door, floor, isOut: true);
        }
        if (goal != null) FloorPath(route, agent, GetFloorDoorPos(goal.id), goal.Floor, isOut: false);
        return true;
    }

    /// <summary>Between a place on a corridor and its closer end, both included.</summary>
    static void FloorPath(List<PathPosition> route, AgentData agent, Square door, int floor, bool isOut)
    {
        int end = door.Column <= CorridorEnd / 2 ? 0 : CorridorEnd, from = isOut ? door.Column : end, to = isOut ? end : door.Column;
        for (int column = from; ; column += Math.Sign(to - from))
        {
            route.Add(new(EnumArea.Floor, (door.Row, column), floor, agent.RoomCurrent));
            if (column == to) return;
        }
    }
}
