using Lamplight.Rules;

namespace Lamplight.Game;

// Lodgers who go to see somebody.

partial class AgentLodgerData
{
    /// <summary>With whom he has arranged to meet on the roof; 0 for nobody.</summary>
    public int _roofAppParam;

    /// <summary>Looks in on somebody, at home.</summary>
    public void SetVisit(int host)
    {
        visitParam = host;
        SetState(State.Visit);
    }

    public void SetRoofAppointment(int with)
    {
        _roofAppParam = with;
        SetState(State.RoofApp);
    }
}

partial class ApartmentData
{
    IEnumerable<AgentLodgerData> WithTime => GetAllLiveInLodgers().Where(l => l.ActionAvaliable && l.purposeData == null && !l.IsSick && !l._stateMachine.movePause);

    /// <summary>Around noon whoever lies ill is looked in on by his best friend; before the lamps go on, two who love each other go up to the roof to look at the town.</summary>
    void ProceedAppointments(TimeData passed)
    {
        if (passed.Minute == 0) return;
        if (game._time.Minute == StaticData.DAY_TIME / 2) LookInOnTheIll();
        if (game._time.Minute == StaticData.DAY_TIME - 2 && IsAreaUnlocked(EnumArea.Roof)) GoUpToTheRoof();
    }

    void LookInOnTheIll()
    {
        foreach (var ill in GetAllLiveInLodgers().Where(l => l is { state: AgentData.State.SickBed, Room: not null }))
            WithTime.Where(l => l.GetRelation(ill.template) > 0).MaxBy(l => l.GetRelation(ill.template))?.SetVisit(ill.templateID);
    }

    void GoUpToTheRoof()
    {
        var free = WithTime.ToList();
        var couples = free.SelectMany(one => free.Where(other => other.templateID > one.templateID && IsInLove(one, other)).Select(other => (one, other))).ToList();
        if (couples.Count == 0) return;
        var (first, second) = GameManager.random.Pick(couples);
        first.SetRoofAppointment(second.templateID);
        second.SetRoofAppointment(first.templateID);
    }

    static bool IsInLove(AgentLodgerData one, AgentLodgerData other) =>
        ConfigManager.Instance.GetLodgerRelation(one.template, other.template, one.GetRelation(other.template))?.Id is CfgRelation.Lovers or CfgRelation.Couple;
}
