using Lamplight.Rules;

namespace Lamplight.Game;

// How somebody becomes a lodger: he asks for a room, is invited, waits in the hall with his luggage, and is shown his room.
partial class ApartmentData
{
    /// <summary>The house has no more rooms than this to let.</summary>
    const int MostLodgers = 30;
    /// <summary>She lived here before the player came, and is always asked first.</summary>
    const string OldLodger = "L037";

    /// <summary>All who ask for a room: who came last first, then as they stand in the table.</summary>
    public List<CfgLodger> GetCandidates()
    {
        string[] first = [OldLodger, _newLodgerSpecialInfo, _newLodgerGeneralInfo];
        return [.. _lodgerSpecialInfo.Concat(_lodgerGeneralInfo).Distinct().Select(ConfigManager.Instance.GetCfgLodger).OfType<CfgLodger>()
            .OrderBy(l => Array.IndexOf(first, l.id) is >= 0 and var at ? at : first.Length).ThenBy(l => l.index)];
    }

    /// <summary>Who waits at the front desk to be shown his room.</summary>
    public AgentLodgerData? WaitingLodger => _lodgers.Values.FirstOrDefault(l => l.state == AgentData.State.NewCome && !l._checked);

    /// <param name="more">A facility that might stand there, too.</param>
    public bool CanInvite(CfgLodger row, string more = "") => row.CanInvite(game._switchData.IsTargetSwitchUnlocked, [.. AllFacilities.Select(f => f.id), more]);

    public enum Vacancy { Free, ToBuild, Full }

    /// <summary>Whether one more could live here. Who has been invited needs his room, too.</summary>
    public Vacancy GetVacancy() =>
        GetEmptyRoomNum() > _lodgerPending.Count ? Vacancy.Free : _rooms.Count >= MostLodgers ? Vacancy.Full : Vacancy.ToBuild;

    /// <summary>Shows somebody his room. The callback comes when he has moved in.</summary>
    public void CheckIn(AgentLodgerData lodger, Action? done = null)
    {
        var brings = lodger.LodgerConfig.checkInGiveCurMap.Keys.FirstOrDefault() ?? "";
        int before = game.GetCurrency(brings);
        GameManager.network.LeaseMoveIntoRoom(lodger.template, () =>
        {
            var newcomer = (AgentLodgerData)lodger.Present;
            // Who has lived here before comes without a gift.
            newcomer.game.Apartment._back = newcomer.game.GetCurrency(brings) > before ? "" : newcomer.template;
            newcomer._checked = true;
            if (!UIManager.InTutorial) newcomer.SetState(AgentData.State.Normal);
            done?.Invoke();
            UINewLodger.Show(newcomer.template);
            EventController.Invoke(EnumEvent.ReloadAgents);
        });
    }

    /// <summary>The one who has just come back.</summary>
    internal string _back = "";

    /// <summary>Invites somebody. The callback comes when he does; if not, the server has said why.</summary>
    public void Invite(string lodger, Action? done = null)
    {
        if (_newLodgerGeneralInfo == lodger) _newLodgerGeneralInfo = "";
        else if (_newLodgerSpecialInfo == lodger) _newLodgerSpecialInfo = "";
        GameManager.network.LeaseInviteLodger(lodger, () =>
        {
            var house = GameManager.selfGame.Apartment;
            if (!house._lodgerPending.Contains(lodger)) return;
            house._leaseInfoFlag = false;
            done?.Invoke();
        });
    }

    /// <summary>Fetches who asks for a room, unless it is known.</summary>
    public void FetchCandidates()
    {
        if (_leaseInfoFlag || asked || GameManager.network._failed) return;
        asked = true;
        GameManager.network.LeaseGetAllInfo(ended: () => asked = false);
    }

    bool asked;
}

// What the front desk knows of the search for lodgers.
partial class GameData
{
    /// <summary>Somebody whom the clerk has found; he asks for a room when the player has looked.</summary>
    public string _leaseCheckLodger = "";
    public int _leaseNormalInfoNum, _leaseSpecialInfoNum;

    /// <summary>The way to the next one who asks for a room, and why there may be none.</summary>
    public ScheduleData? _leaseSchedule;
    public LeaseState _leaseState;

    /// <summary>What the lodgers have been through, the latest first, and whether there is something new.</summary>
    public List<LodgerLogData> _lodgerLog = [];
    public bool _logNew;
}
