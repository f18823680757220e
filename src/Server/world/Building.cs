using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What stands in the areas. What it earns stands in <see cref="Income"/>.</summary>
[Tells(Deed.Repairs)]
public sealed class Building : Topic
{
    const int FacilityStyle = 3;

    internal BUILD_ALL_AREAS_Data Layout => State<BUILD_ALL_AREAS_Data>("build");
    /// <summary>The health of those in the bag that were worn when they were put there, by kind.</summary>
    OrderedDictionary<string, List<int>> Worn => State<OrderedDictionary<string, List<int>>>("worn");

    internal IEnumerable<(string Area, string Pos, FacilityData Facility)> All =>
        from area in Layout.areas from f in area.facilities select (area.areaId, f.Key, f.Value);

    [Counts(Deed.Facilities)]
    int Standing(string only) => All.Count(f => only == "" || f.Facility.cid == only);

    /// <summary>What stands there; refused when nothing does.</summary>
    internal FacilityData At(string areaId, string pos)
    {
        var found = Layout.areas.Find(a => a.areaId == areaId)?.facilities.GetValueOrDefault(pos);
        Demand(found != null, $"nothing stands at {pos} in {areaId}");
        return found;
    }

    OrderedDictionary<string, FacilityData> In(string areaId)
    {
        if (Layout.areas.Find(a => a.areaId == areaId) is { } known) return known.facilities;
        Demand(Get<Switches>().IsOpen(Opens.Place, areaId), $"{areaId} is not open");
        var area = new LayoutFacilityData { areaId = areaId };
        Layout.areas.Add(area);
        return area.facilities;
    }

    Ground GroundOf(string areaId, string? without = null) =>
        new(Server.Tables, Server.Tables.GetCfgAreaEnum(areaId), In(areaId).Where(f => f.Key != without).Select(f => KeyValuePair.Create(f.Key, f.Value.cid)))
        {
            Columns = Server.Tables.GetCfgAreaEnum(areaId) == EnumArea.Hall ? StaticData.OpenHall(part => Get<Switches>().IsOpen(Opens.Place, Server.Tables.GetCfgAreaID(part))) : (0, int.MaxValue),
        };

    // ---- placing ----------------------------------------------------------------------------------

    [Request("BUILD_SET_FACILITY")]
    void Place(BUILD_SET_FACILITY_Data d)
    {
        var ground = GroundOf(d.areaId);
        foreach (var piece in d.fps)
        {
            var row = Server.Tables.GetCfgFacilityBase(piece.itemType);
            Demand(row != null && !In(d.areaId).ContainsKey(piece.pos) && ground.Place(piece.itemType, piece.pos), $"no room for {piece.itemType} at {piece.pos}");
            var placed = In(d.areaId)[piece.pos] = Unpack(row);
            Send("BUILD_SET", new BUILD_SET_Data { areaId = d.areaId, facility = placed, pos = piece.pos });
            // The client takes every facility that is set for a new one.
            if (placed.hp < row.buildHp) SendHealth(d.areaId, piece.pos);
        }
    }

    [Request("BUILD_FACILITY_MOVE_TO")]
    void Move(BUILD_FACILITY_CHANGE_POS_Data d)
    {
        var facility = At(d.areaId, d.srcPos);
        if (d.srcPos == d.destPos) return;
        LeaveToBoar(d.areaId, d.srcPos);
        Demand(!In(d.areaId).ContainsKey(d.destPos) && GroundOf(d.areaId, without: d.srcPos).Place(facility.cid, d.destPos), $"no room for {facility.cid} at {d.destPos}");
        In(d.areaId).Remove(d.srcPos);
        In(d.areaId)[d.destPos] = facility;
        Send("BUILD_MOVE_TO", new BUILD_MOVE_TO_Data { areaId = d.areaId, destPos = d.destPos, srcPos = d.srcPos });
        // The client takes a moved facility for a new one.
        if (facility.hp != Server.Tables.GetCfgFacilityBase(facility.cid)?.buildHp) SendHealth(d.areaId, d.destPos);
        if (facility.M1 > 0) Get<Income>().SendDrops([(d.areaId, d.destPos, facility)]);
    }

    /// <summary>Takes a facility back into the bag, and its bananas into the purse.</summary>
    [Request("BUILD_RETURN_FACILITY")]
    void Return(FacilityAtData d)
    {
        var facility = At(d.areaId, d.pos);
        LeaveToBoar(d.areaId, d.pos);
        TakeBack(facility);
        In(d.areaId).Remove(d.pos);
        Send("BUILD_DEL", new BUILD_DEL_Data { areaId = d.areaId, facilityType = 1, pos = d.pos });
    }

    /// <summary>What somebody sits on stays where it is.</summary>
    void LeaveToBoar(string areaId, string pos) => Demand(!Get<Intruders>().IsAttacked(areaId, pos), "the boar sits on it");

    void TakeBack(FacilityData facility)
    {
        Get<Bag>().Add(facility.cid, 1);
        Get<Purse>().Add(Purse.Bananas, facility.M1);
        if (facility.hp >= Server.Tables.GetCfgFacilityBase(facility.cid)?.buildHp) return;
        if (!Worn.TryGetValue(facility.cid, out var worn)) Worn[facility.cid] = worn = [];
        worn.Add(facility.hp);
    }

    /// <summary>Takes one out of the bag; nothing gets whole by lying there.</summary>
    FacilityData Unpack(CfgFacilityBase row)
    {
        var unpacked = new FacilityData { cid = row.Id, hp = row.buildHp };
        if (Worn.TryGetValue(row.Id, out var worn) && worn.Count > 0 && worn.Count >= Get<Bag>()[row.Id])
        {
            unpacked.hp = worn[^1];
            worn.RemoveAt(worn.Count - 1);
        }
        Get<Bag>().Take(row.Id, 1);
        return unpacked;
    }

    /// <summary>Clears the areas that a style covers and puts up as much of it as the player owns. Without a name the walls are bare again.</summary>
    [Request("BUILD_SET_FACILITY_THEME")]
    void SetStyle(BUILD_SET_FACILITY_THEME_Data d)
    {
        var tables = Server.Tables;
        // The house as it was before its first style: nothing is cleared for that.
        if (d.theme == "")
        {
            Layout.theme = "";
            SendAll();
            return;
        }
        Demand(tables.GetCfgTheme(d.theme)?.type == FacilityStyle && tables._cfgFacilitySuits.ContainsKey(d.theme), $"{d.theme} is no style of the house");
        Demand(tables.GetThemeFacilities(d.theme).Exists(f => Get<Bag>()[f.Id] > 0 || All.Any(a => a.Facility.cid == f.Id)), $"the player has nothing of {d.theme}");
        foreach (var pieces in tables._cfgFacilitySuits[d.theme].GroupBy(p => tables.GetCfgAreaID(p.area)))
        {
            var area = In(pieces.Key);
            foreach (var pos in area.Keys) LeaveToBoar(pieces.Key, pos);
            foreach (var old in area.Values) TakeBack(old);
            area.Clear();
            var ground = GroundOf(pieces.Key);
            foreach (var piece in pieces)
            {
                var pos = $"{piece.w},{piece.h},1,{tables.GetCfgFacilityBase(piece.fc)?.tag}";
                if (Get<Bag>()[piece.fc] == 0 || area.ContainsKey(pos) || tables.GetCfgFacilityBase(piece.fc) is not { } row || !ground.Place(piece.fc, pos)) continue;
                area[pos] = Unpack(row);
            }
        }
        Layout.theme = d.theme;
        SendAll();
    }

    // ---- wear -------------------------------------------------------------------------------------

    [Request("BUILD_REPAIR_FACILITY")]
    void Repair(FacilityAtData d)
    {
        var facility = At(d.areaId, d.pos);
        var row = Server.Tables.GetCfgFacilityBase(facility.cid);
        Demand(row != null, $"{facility.cid} is no facility");
        if (row.buildHp > facility.hp)
        {
            Get<Purse>().Pay(row.RepairCost(facility.hp));
            Get<Tasks>().Count(Deed.Repairs, 1, row.Id);
        }
        facility.hp = row.buildHp;
        SendHealth(d.areaId, d.pos);
    }

    /// <summary>All that the player was shown, for one sum.</summary>
    [Request("BUILD_REPAIR_ALL")]
    void Repair(BUILD_REPAIR_ALL_Data d) { foreach (var place in d.all) Repair(place); }

    /// <summary>So many have suffered.</summary>
    internal int Damaged => All.Count(f => f.Facility.hp < Server.Tables.GetCfgFacilityBase(f.Facility.cid)?.buildHp);

    internal void Wear(string areaId, string pos, int by)
    {
        var facility = At(areaId, pos);
        facility.hp = Math.Max(0, facility.hp - by);
        SendHealth(areaId, pos);
    }

    internal void SendHealth(string areaId, string pos) => Send("BUILD_FACILITY_HP", new BUILD_FACILITY_HP_Data { areaId = areaId, hp = At(areaId, pos).hp, pos = pos });

    [Login(LoginStage.Building)]
    void SendAll() => Send("BUILD_ALL_AREAS", Layout);

    protected internal override void Refused() => SendAll();
}
