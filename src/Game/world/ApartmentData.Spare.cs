using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class ApartmentData
{
    public bool IsTileFree(EnumArea area, Square at, TileType type) => game._map.GetMap(area)?[at]?.IsFree(type) == true;
    public bool LodgerExits(int id) => LodgerGet(id)?._checked == true;
    public bool HaveEmptyRoom() => _rooms.Exists(r => r.IsEmpty);
    /// <summary>Milliseconds for which the dish has been in the pot.</summary>
    public long GetMakingLeftTime() => game._serverGameTimestamp - _makingStartTime;
    /// <summary>One comes at a time. Null for nobody whom the tables know, and for who is here anyway.</summary>
    public AgentLodgerNPCData? LodgerNPCAdd(string id) =>
        _npcLodger ?? (ConfigManager.Instance.GetCfgLodger(id) is { } row && LodgerGet(row.ID) == null ? new(game, row) : null);
}
