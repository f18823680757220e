using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    readonly Dictionary<string, FishAreaData> _fishAreaData = [];

    /// <summary>Null until the server has told of it.</summary>
    public FishAreaData? Pond(string id) => _fishAreaData.GetValueOrDefault(id);
    internal void SetPonds(List<FishAreaData> all) { foreach (var pond in all) _fishAreaData[pond.aid] = pond; }
}

public sealed class FISH_AREA_LIST_Handler : NetworkHandler<FISH_AREA_LIST_Data>
{
    protected override void Handle(FISH_AREA_LIST_Data d) => GameManager.selfGame.SetPonds(d.all);
}

partial class NetworkManager
{
    public void FishGetAreaList(List<string> ponds, Action? done = null) => Request("FISH_GET_AREA_LIST", new FISH_GET_AREA_LIST_Data { aids = ponds }, done, lasts: true);
    public void FishAreaUnlock(string pond, Action? done = null) => Request("FISH_AREA_UNLOCK", new FISH_AREA_Data { aid = pond }, done);
    public void FishRefresh(string pond, Action? done = null) => Request("FISH_REFRESH", new FISH_AREA_Data { aid = pond }, done);

    /// <summary>A fish has been landed, or without one: has gone with the bait.</summary>
    public void FishResult(string pond, string bait, string fish = "", int depth = 0, Action? done = null) =>
        Request("FISH_RESULT", new FISH_RESULT_Data { aid = pond, bait = bait, fish = fish, hier = depth }, done, showWaiting: false);
}

static class PondRows
{
    static SwitchData Switches => GameManager.selfGame._switchData;

    extension(CfgFishArea row)
    {
        public bool IsUnlocked => row.unlockCurMap.Count == 0 || Switches.IsTargetSwitchUnlocked(Opens.Pond, row.id);
        public bool IsFound => row.unlockId.Split(',') is not [var type, var id] || Switches.IsTargetSwitchUnlocked(type, id);
    }

    extension(FishAreaData pond)
    {
        /// <summary>Seconds until other fish swim there.</summary>
        public double Left => (pond.ems - GameManager.selfGame._serverTimestamp) / 1000.0;
        public string Stock(string fish) => $"还有 {pond.Count} {fish} · {(pond.Left > 0 ? $"{Ui.Numbers.Left(pond.Left)} 后换新的" : "马上换新的")}";
    }
}
