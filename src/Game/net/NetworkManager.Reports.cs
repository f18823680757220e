using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    public void GetGameTime() => Request("GET_GAME_TIME", showWaiting: false);

    /// <summary>Tells the server of a fault in this client.</summary>
    public void ClientLog(string msg, string err) => Request("CLIENT_LOG", new CLIENT_LOG_Data { msg = msg, err = err }, showWaiting: false);

    /// <summary>Counts something that only the client sees, as a talk with a lodger. Nothing follows from it in the game.</summary>
    public void ClientStatEvent(string ev, string itemType = "", int num = 1) =>
        Request("CLIENT_STAT_EVENT", new CLIENT_STAT_EVENT_Data { evs = [new() { ev = ev, itemType = itemType, num = num }] }, showWaiting: false);

    public void FeedbackPost(string content, Action? done = null) => Request("FEEDBACK_POST", new FEEDBACK_POST_Data { post = content }, done);

    public void SwitchGetInfo(IEnumerable<string> types, Action? done = null, Action? ended = null) => Request("SWITCH_GET_INFO", new SWITCH_GET_INFO_Data { switchTypes = [.. types] }, done, ended);

    public void SwitchUnlockByClient(string id) => Request("SWITCH_UNLOCK_BY_CLIENT", new SWITCH_UNLOCK_BY_CLIENT_Data { cfgIds = [id] }, showWaiting: false);
}
