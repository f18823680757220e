using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What is open to the player: pairs of a kind ("S1" functions, "S2" areas …) and an id.</summary>
public sealed class SwitchData
{
    public readonly record struct Data(string type, string id);

    readonly List<Data> _data = [];
    readonly HashSet<Data> known = [];
    readonly HashSet<string> ids = [];

    /// <summary>Opens what the table opens for everybody.</summary>
    public void UnlockInitial()
    {
        foreach (var row in ConfigManager.Instance._cfgSwitches)
            if (row.unlock == 1) UnlockSwitch(row.switchType, row.unlockId);
    }

    public bool IsTargetSwitchUnlocked(string type, string id) => known.Contains(new(type, id));
    public bool IsTargetSwitchUnlocked(string id) => ids.Contains(id);
    public bool IsTargetExploreAreaUnlocked(string areaId) => IsTargetSwitchUnlocked("S6", areaId);
    /// <summary>A map is open as soon as one of its areas is.</summary>
    public bool IsTargetExploreMapUnlocked(string mapId) => _data.Exists(d => d.type == "S6" && d.id.Contains(mapId));
    public List<Data> GetSwitchesByType(string type) => _data.FindAll(d => d.type == type);

    public void SetSwitch(string type, IEnumerable<string> list)
    {
        foreach (var id in list) UnlockSwitch(type, id);
    }

    public void UnlockSwitch(string type, string id)
    {
        if (!known.Add(new(type, id))) return;
        ids.Add(id);
        _data.Add(new(type, id));
    }
}
