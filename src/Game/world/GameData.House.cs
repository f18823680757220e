using Lamplight.Rules;

namespace Lamplight.Game;

// The house: what stands where and who lives in it.
partial class GameData
{
    public List<LayoutFacilityData> _facilities = [];
    public OrderedDictionary<string, RoomData> _rooms = [];
    public List<LodgerData> _lodgers = [];
    public List<ClerkData> _clerks = [];

    /// <summary>Whether a part of the hall, as "Hall_3", or an area is open.</summary>
    public bool IsAreaUnlocked(string area) =>
        _switchData.GetSwitchesByType("S2").Exists(s => s.id == (area.StartsWith("Hall_") ? "A110" + area[5..] : area));
}
