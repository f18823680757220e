using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// What the player has placed in the areas. Within an area the text of its position names a facility.
partial class ApartmentData
{
    /// <summary>By area, in the order in which they were placed.</summary>
    public readonly OrderedDictionary<EnumArea, List<ApartmentDataFacilityData>> _buildedFacilities = [];
    /// <summary>The style that was chosen for the whole house.</summary>
    public string _fcTheme = "";

    public IEnumerable<ApartmentDataFacilityData> AllFacilities => _buildedFacilities.Values.SelectMany(list => list);
    public IReadOnlyList<ApartmentDataFacilityData> GetFacilities(EnumArea area) => _buildedFacilities.GetValueOrDefault(area) ?? [];
    public ApartmentDataFacilityData? GetFacilityData(EnumArea area, string pos) => _buildedFacilities.GetValueOrDefault(area)?.Find(f => f.pos == pos);
    public ApartmentDataFacilityData? GetFacilityData(string areaId, string pos) => GetFacilityData(ConfigManager.Instance.GetCfgAreaEnum(areaId), pos);
    public List<ApartmentDataFacilityData> GetFacilityData(EnumArea area, Square at, int range) =>
        [.. GetFacilities(area).Where(f => Math.Abs(f.posX - at.Row) <= range && Math.Abs(f.posY - at.Column) <= range)];

    /// <param name="free">Only one that nobody uses.</param>
    public bool HaveFacility(string facility, bool free = false) => AllFacilities.Any(f => f.id == facility && !(free && f._isUsing));
    public ApartmentDataFacilityData? GetBrokenFacility() => AllFacilities.FirstOrDefault(f => f.IsBroken);

    // ---- placing ----------------------------------------------------------------------------------

    /// <summary>Places a facility, whole unless its state is told.</summary>
    public ApartmentDataFacilityData SetFacility(EnumArea area, string facility, string pos, int hp = -1)
    {
        if (!_buildedFacilities.TryGetValue(area, out var list)) _buildedFacilities[area] = list = [];
        var placed = new ApartmentDataFacilityData(facility, pos, area, hp);
        if (hp < 0 && placed.config is { } row) placed.hp = row.buildHp;
        list.Add(placed);
        Stamp(placed, free: false);
        MakeWay(area);
        return placed;
    }

    /// <summary>Something new stands there: who is in its way steps aside, and who wanted to pass goes round it, also from elsewhere.</summary>
    public void MakeWay(EnumArea area)
    {
        foreach (var agent in game._agents)
        {
            if (game._map.GetMap(area, agent) is not { } map) continue;
            bool stands = agent._areaTo == area && !map.CanStand(agent._positionTo);
            if (stands && game._map.GetNearestTile(area, agent._positionTo, agent) is { } beside)
            {
                // He keeps his seat, and only puts his feet elsewhere.
                if (agent._actionFacility != null)
                {
                    var moved = map.GetPositionByMapTile(agent._positionTo) - map.GetPositionByMapTile(beside);
                    (agent.OffsetX, agent.OffsetY) = (agent.OffsetX + moved.X, agent.OffsetY + moved.Y);
                }
                agent._positionTo = beside;
            }
            else if (!agent.Way.Ahead.Any(step => step.area == area && !map.IsPassable(step.position))) continue;
            agent._stateMachine.RefreshPath();
        }
    }

    /// <summary>Takes a facility away for good; who uses it has to look for something else. Returns the bananas that lay there.</summary>
    public int RemoveFacility(ApartmentDataFacilityData facility)
    {
        if (_buildedFacilities.GetValueOrDefault(facility.area)?.Remove(facility) != true) return 0;
        Stamp(facility, free: true);
        if (facility.config?.switchTag == 1) App.Current.Settings.Delete(LightKey(facility));
        if (facility._isUsing) _lodgers.Values.FirstOrDefault(l => l._actionFacility == facility)?.SetState(AgentData.State.Normal);
        return facility.drop;
    }

    /// <summary>Frees the squares of a facility while the player carries it about. It stays in the house.</summary>
    public void LiftFacility(ApartmentDataFacilityData facility) => Stamp(facility, free: true);

    /// <summary>Puts it back on its squares, where somebody may be by now.</summary>
    public void ResetFacility(ApartmentDataFacilityData facility)
    {
        Stamp(facility, free: false);
        MakeWay(facility.area);
    }

    void Stamp(ApartmentDataFacilityData facility, bool free)
    {
        if (facility.config is { } row && ConfigManager.Instance.GetCfgAreaFacility(facility.id) is { } kind && game._map.GetMap(facility.area) is { } map)
            kind.ApplyTile(map.Tiles, facility.posY, facility.posX, row, free);
    }

    /// <summary>Where this computer remembers whether a lamp is lit.</summary>
    public static string LightKey(ApartmentDataFacilityData facility) => GameSaveLoad.Own($"Light_{facility.area}_{facility.pos}");

    /// <summary>What stands in an area, as the server tells it. Who uses something that stays is not disturbed.</summary>
    public void SetLayout(EnumArea area, OrderedDictionary<string, FacilityData> facilities)
    {
        if (area == EnumArea.NONE) return;
        foreach (var old in GetFacilities(area).ToList())
            if (!facilities.TryGetValue(old.pos, out var told) || told.cid != old.id) RemoveFacility(old);
        foreach (var (pos, told) in facilities)
        {
            var facility = GetFacilityData(area, pos) ?? SetFacility(area, told.cid, pos, told.hp);
            (facility.hp, facility.drop) = (told.hp, told.M1);
        }
        EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)area);
    }
}
