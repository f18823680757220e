using Lamplight.Rules;

namespace Lamplight.Game;

// The house: what stands where and who lives in it.
partial class GameData
{
    public List<LayoutFacilityData> _facilities = [];
    public OrderedDictionary<string, RoomData> _rooms = [];
    public List<LodgerData> _lodgers = [];
    public List<ClerkData> _clerks = [];
    /// <summary>Rewards taken, by level of the house; levels of the posts, and who holds each.</summary>
    public OrderedDictionary<string, int> _aptLvReach = [], _workLevels = [];
    public OrderedDictionary<string, string> _posts = [];
    /// <summary>What the stars say today.</summary>
    public List<string> _fate = [];

    public string Weather { get; private set; } = "1";

    public void ChangeWeather(string weather)
    {
        if (Weather == weather) return;
        Weather = weather;
        EventController.Invoke(EnumEvent.OnWeatherChange);
    }

    /// <summary>Whether a part of the hall, as "Hall_3", or an area is open.</summary>
    public bool IsAreaUnlocked(string area) =>
        _switchData.GetSwitchesByType("S2").Exists(s => s.id == (area.StartsWith("Hall_") ? "A110" + area[5..] : area));
}
