using Lamplight.Rules;

namespace Lamplight.Game;

// The lodgers' rooms, in the order in which they came.
partial class ApartmentData
{
    const int MostRooms = 60;

    public readonly List<ApartmentRoomData> _rooms = [];
    /// <summary>Rent that waits to be collected.</summary>
    public int _roomRent;

    public ApartmentRoomData? GetRoomData(int index) => _rooms.Find(r => r.id == index);
    public ApartmentRoomData? GetLodgerRoom(int lodger) => lodger == 0 ? null : _rooms.Find(r => r.Lodger == lodger);
    public ApartmentRoomData? GetLodgerRoom(string lodger) => lodger == "" ? null : _rooms.Find(r => r.LodgerID == lodger);

    public int GetEmptyRoomNum() => _rooms.Count(r => r.IsEmpty);
    /// <param name="orHigher">Counts the rooms above the level too.</param>
    public int GetRoomNumByLevel(int level, bool orHigher) => _rooms.Count(r => orHigher ? r.lv >= level : r.lv == level);

    /// <summary>The room that can be built next, -1 when the house is full.</summary>
    public int GetLockRoomIndex()
    {
        var built = _rooms.Select(r => r.id).ToHashSet();
        for (int index = 0; index < MostRooms; index++)
            if (!built.Contains(index)) return index;
        return -1;
    }

    /// <summary>What a room brings with each payment: for itself, for its furniture, and for how well its lodger knows the house.</summary>
    public int GetUnitRent(ApartmentRoomData room)
    {
        var tables = ConfigManager.Instance;
        return (tables.GetCfgRoomLevel(room.lv)?.baseRent ?? 0)
            + room.furs.Values.Sum(piece => tables.GetCfgPropRoomFURN(piece)?.rentAdd ?? 0)
            + (LodgerGet(room.Lodger) is { } lodger ? tables.GetCfgLodgerFamiliar(lodger.Satisfaction)?.rent ?? 0 : 0);
    }

    // ---- what the server tells --------------------------------------------------------------------

    public void SetRoomList(OrderedDictionary<string, ApartmentRoomData> rooms)
    {
        var before = _rooms.ToDictionary(r => r.id.ToString());
        _rooms.Clear();
        foreach (var (index, room) in rooms)
        {
            if (before.TryGetValue(index, out var same)) room.Keep(same);
            Add(room, int.Parse(index));
        }
    }

    public void BuildRoom(int index, ApartmentRoomData room)
    {
        _rooms.RemoveAll(r => r.id == index);
        Add(room, index);
        EventController.Invoke(EnumEvent.OnRoomBuild, index);
    }

    void Add(ApartmentRoomData room, int index)
    {
        room.Init(index);
        foreach (var (id, entry) in room.lodgers)
            if (LodgerGet(id, true) is { } lodger) entry.dressingClothes = lodger.clothes;
        _rooms.Add(room);
        game._map.UpdateRoom(index);
    }

    public void UpgradeRoom(ApartmentRoomData room, int level)
    {
        var before = room.Area;
        room.ChangeLevel(level);
        game._map.UpdateRoom(room.id);
        if (room.Area != before) Resettle(room, before);
        EventController.Invoke(EnumEvent.OnRoomUpgrade);
    }

    /// <summary>The room has become another kind of place: who is there, or on his way, finds himself in the new one.</summary>
    void Resettle(ApartmentRoomData room, EnumArea before)
    {
        var map = game._map.GetMap(room);
        foreach (var agent in game._agents.ToList())
        {
            bool inside = agent._areaCurrent == before && agent.RoomCurrent == room.id, comes = agent.Way.End.area == before && agent.Way.End.room == room.id;
            if (!inside && !comes) continue;
            if (inside) (agent._areaCurrent, agent._positionCurrent) = Here(agent._positionCurrent);
            // In company the others have told him where to stand.
            if (comes) (agent._areaTo, agent._positionTo) = Here(agent._positionTo);
            if (agent is AgentLodgerData lodger) lodger.StartOver(); else agent.SetState(agent.state);
        }

        (EnumArea, Square) Here(Square at) => (room.Area, map.GetNearestTile(at) ?? at);
    }

    public void Furnish(ApartmentRoomData room, OrderedDictionary<string, string> furniture)
    {
        var before = room.furnitures.Values.ToList();
        room.Furnish(furniture);
        game._map.UpdateRoom(room.id);
        // Who sat on what is gone looks for something else, and a sleeper for another bed.
        foreach (var lodger in _lodgers.Values.Where(l => l._actionFacility is { } used && before.Contains(used) && !room.furnitures.ContainsValue(used)).ToList()) lodger.StartOver();
        MakeWay(room.Area);
        EventController.Invoke(EnumEvent.OnRoomFurnitureChange);
    }
}
