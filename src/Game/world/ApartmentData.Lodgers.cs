using Lamplight.Rules;

namespace Lamplight.Game;

// Who lives in the house, and who would like to.
partial class ApartmentData
{
    /// <summary>By number, in the order in which they came; also those who have just arrived and wait to be shown their room.</summary>
    public readonly OrderedDictionary<int, AgentLodgerData> _lodgers = [];

    /// <summary>Who has packed his boxes, and waits to be seen off or talked round.</summary>
    internal readonly List<string> _leaving = [];

    /// <summary>Accepted and waiting to move in; asking for a room, ordinary and special ones; the latest of each.</summary>
    public readonly List<string> _lodgerPending = [], _lodgerGeneralInfo = [], _lodgerSpecialInfo = [];
    public string _newLodgerGeneralInfo = "", _newLodgerSpecialInfo = "";
    /// <summary>Somebody asks for a room and the player has not looked yet.</summary>
    public bool _leaseInfoFlag;

    public AgentLodgerData? LodgerGet(int id) => _lodgers.GetValueOrDefault(id);
    /// <param name="check">Only if he has moved in.</param>
    public AgentLodgerData? LodgerGet(string id, bool check = false) => LodgerGet(ConfigManager.Instance.GetCfgLodger(id)?.ID ?? 0) is { } lodger && (lodger._checked || !check) ? lodger : null;

    /// <summary>Whether he lives here or is known at the front desk.</summary>
    public bool LodgerExist(string id) => LodgerGet(id, true) != null || LeaseExits(id) || _lodgerPending.Contains(id);
    /// <summary>Nobody is left to be found.</summary>
    public bool EverybodyIsHere => ConfigManager.Instance._cfgLodgers.TrueForAll(l => LodgerExist(l.id));
    public IEnumerable<AgentLodgerData> GetAllLiveInLodgers() => _lodgers.Values.Where(l => l._checked);
    /// <summary>In the order of their files.</summary>
    public IOrderedEnumerable<AgentLodgerData> GetLodgersInOrder() => GetAllLiveInLodgers().OrderBy(l => l.LodgerConfig.index);

    public bool LeaseAvaliable => _lodgerGeneralInfo.Count > 0 || _lodgerSpecialInfo.Count > 0;
    public bool LeaseExits(string lodger) => _lodgerGeneralInfo.Contains(lodger) || _lodgerSpecialInfo.Contains(lodger);

    /// <summary>Anybody but those; null when nobody is left.</summary>
    public string? GetRandomLodger(params IReadOnlyCollection<string> others)
    {
        string[] left = [.. _lodgers.Values.Select(l => l.template).Except(others)];
        return left.Length > 0 ? GameManager.random.Pick(left) : null;
    }

    // ---- coming and going -------------------------------------------------------------------------

    /// <summary>Somebody who lives here already.</summary>
    /// <param name="final">He is in the midst of his day, not at its beginning.</param>
    public AgentLodgerData? LodgerSpwan(string id, bool final)
    {
        if (Create(id) is not { } lodger) return null;
        lodger._checked = true;
        if (final) lodger.ProceedFinal();
        lodger.SetState(AgentData.State.Normal);
        return lodger;
    }

    /// <summary>Those who live here, as the server tells of them.</summary>
    internal void SetLodgers(IEnumerable<LodgerData> all)
    {
        foreach (var told in all)
        {
            if (LodgerSpwan(told.lid, final: true) is not { } lodger) continue;
            lodger.Set(told);
            Dress(told.lid, told.slo);
        }
    }

    /// <summary>Somebody who has just arrived with his luggage.</summary>
    public AgentLodgerData? LodgerIn(string id)
    {
        var lodger = Create(id);
        lodger?.ComeIn();
        lodger?.SetState(AgentData.State.NewCome);
        return lodger;
    }

    AgentLodgerData? Create(string id)
    {
        if (ConfigManager.Instance.GetCfgLodger(id) is not { } row) return null;
        // The server may tell of somebody again: there must not be two of him.
        LodgerRemove(row.ID);
        return _lodgers[row.ID] = new AgentLodgerData(game, row);
    }

    public void LodgerRemove(int id)
    {
        if (_lodgers.Remove(id, out var lodger)) lodger.Destory();
    }

    /// <summary>He has left the house, and his room is free.</summary>
    public void LodgerOut(int id)
    {
        if (LodgerGet(id) is not { } lodger) return;
        LodgerRemove(id);
        _left.RemoveAll(thing => thing.Whose == lodger.Name);
        GetLodgerRoom(id)?.ChangeLodger("");
        EventController.Invoke(EnumEvent.OnLodgerAdd);
    }

    /// <summary>Lets somebody move into a room, alone.</summary>
    public void MoveIn(ApartmentRoomData room, string id)
    {
        GetLodgerRoom(id)?.ChangeLodger("");
        room.ChangeLodger(id);
        if (LodgerGet(id, true) is not { } lodger) return;
        lodger.RoomCurrent = room.id;
        room.lodgers[id].dressingClothes = lodger.clothes;
    }

    /// <summary>What somebody wears from now on, as his figure and his wardrobe show it.</summary>
    public void Dress(string id, OrderedDictionary<string, string> clothes)
    {
        if (LodgerGet(id) is { } lodger) lodger.clothes = clothes;
        if (GetLodgerRoom(id)?.lodgers[id] is { } entry) entry.dressingClothes = clothes;
        EventController.Invoke(EnumEvent.OnLodgerClothesChange, id);
    }
}
