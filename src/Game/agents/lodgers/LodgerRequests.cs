using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    /// <summary>Shows a new lodger his room.</summary>
    public void LeaseMoveIntoRoom(string lodger, Action? done = null) => Request("LEASE_MOVE_INTO_ROOM", new LodgerRequestData { lodgerId = lodger }, done);
    public void LeaseLeaveFromRoom(string lodger, Action? done = null) => Request("LEASE_LEAVE_FROM_ROOM", new LodgerRequestData { lodgerId = lodger }, done);
    public void LodgerTravelStart(string lodger, Action done) => Request("LODGER_TRAVEL_START", new LodgerRequestData { lodgerId = lodger }, done);
    public void LodgerTravelEnd(string lodger, Action done) => Request("LODGER_TRAVEL_END", new LodgerRequestData { lodgerId = lodger }, done);
    public void LodgerReadDiary(string lodger, long gms, Action? done = null) => Request("LODGER_READ_DIARY", new LODGER_READ_DIARY_Data { lodgerId = lodger, gms = gms }, done, showWaiting: false);

    /// <summary>A lodger does something that may bring up a wish. The player need not wait for that.</summary>
    public void LodgerSingleAction(string lodger, string action) => Request("LODGER_SINGLE_ACTION", new LODGER_SINGLE_ACTION_Data { lodgerId = lodger, aid = action }, showWaiting: false);

    /// <summary>Lodgers begin something together. The player need not wait for that.</summary>
    public void LodgerAction(string owner, List<string> lodgers, Action? done = null) =>
        Request("LODGER_ACTION", new LODGER_ACTION_Data { lodgerId = owner, lids = lodgers }, done, showWaiting: false);

    /// <summary>The player begins what a lodger has asked for.</summary>
    public void MissionOccurSelect(string key) => Request("MISSION_OCCUR_SELECT", new MISSION_OCCUR_SELECT_Data { key = key });
    /// <summary>The player answers a wish.</summary>
    public void MissionOccurAccept(string key, Action? done = null) => Request("MISSION_OCCUR_ACCEPT", new MISSION_OCCUR_ACCEPT_Data { key = key }, done);
}
