using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData { public readonly ExploreData _exploreData = new(); }

/// <summary>The player's cars, and those that are on their way or wait at the camp to be unloaded. The server's events fill it.</summary>
public sealed class ExploreData
{
    public List<ADVCarData> _allCars = [];
    /// <summary>By the id of the car.</summary>
    public readonly OrderedDictionary<string, CarrierInfo> _carrierMap = [];
    /// <summary>An area that a trip has opened, and that the player has not been told of yet.</summary>
    public string _areaUnlock = "";
    /// <summary>Clerks who go to meet somebody who roams about.</summary>
    public List<string> _globalEventCats = [];
    /// <summary>Who roams about on the maps today.</summary>
    readonly Dictionary<string, CfgExploreEvent> _globalEvents = [];

    public ADVCarData? GetCarData(string id) => _allCars.Find(c => c.cid == id);
    public bool IsCarUnlocked(string id) => GetCarData(id) != null;

    public CarrierInfo? GetCarByID(string id) => _carrierMap.GetValueOrDefault(id);
    public List<CarrierInfo> GetAreaCars(string area) => [.. _carrierMap.Values.Where(c => c.mapInfo.areaId == area)];
    /// <summary>Of several the one that waits for the player.</summary>
    public CarrierInfo? GetCarByMap(string map) => _carrierMap.Values.Where(c => c.mapInfo.mapId == map).MaxBy(c => c.Calls);
    /// <summary>Not the raft: whoever drifts past is left in peace.</summary>
    public CarrierInfo? GetCarByArea(string area) => _carrierMap.Values.FirstOrDefault(c => c.mapInfo.areaId == area && c.carId != ADV_OUT_Data.Raft);
    public bool IsCarExploring(string car) => _carrierMap.ContainsKey(car);

    /// <summary>While there is no car to be sent out: the one that waits to be unloaded, or is home first.</summary>
    public CarrierInfo? FirstHome => _allCars.Exists(c => !IsCarExploring(c.cid)) ? null : _allCars.Select(c => _carrierMap[c.cid]).MinBy(c => c.IsOver ? -1 : c.mapInfo.Timer);
    /// <summary>The same, while there is none to be unloaded either.</summary>
    public CarrierInfo? Awaited => FirstHome is { IsOver: false } away ? away : null;

    public CfgExploreEvent? GetGlobalEvent(string map) => _globalEvents.GetValueOrDefault(map);
    internal void RemoveGlobalEvent(string map) => _globalEvents.Remove(map);
    /// <summary>There is one at a time.</summary>
    internal void AddGlobalEvent(CfgExploreEvent row)
    {
        _globalEvents.Clear();
        _globalEvents[row.mapId] = row;
    }

    internal void UpdateCarData(ADVCarData car)
    {
        if (GetCarData(car.cid) is { } known) (known.terLv, known.spdLv, known.icapLv) = (car.terLv, car.spdLv, car.icapLv);
        else _allCars.Add(car);
    }

    internal CarrierInfo ResetCarrier(ADV_OUT_Data d)
    {
        var car = _carrierMap[d.cid] = new()
        {
            carId = d.cid,
            status = d.st,
            clerks = d.clks,
            items = [.. d.its.SelectMany(i => Enumerable.Repeat(i.Key, i.Value))],
            bosses = d.ies,
            ses = d.ses,
            totalRewards = d.tr,
            _chest = d.ses.ContainsKey("chest"),
        };
        (car.mapInfo.areaId, car.mapInfo.mapId) = (d.aid, ConfigManager.Instance.GetCfgExploreMapByArea(d.aid)?.id ?? d.aid[..3]);
        car.mapInfo.Set(d.loc);
        return car;
    }

    /// <param name="first">Before those that are known already.</param>
    internal void UpdateCarrierEvent(string car, ADV_OUT_EVENT_Data d, bool first)
    {
        if (GetCarByID(car) is not { } carrier) return;
        var known = carrier.events.Find(e => e.index == d.idx);
        if (known == null) carrier.events.Insert(first ? 0 : carrier.events.Count, known = new());
        known.Set(d);
    }
}
