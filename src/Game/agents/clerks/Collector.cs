using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Goes to the closest bananas that lodgers have left, and asks for them. With a full basket he waits for the player.</summary>
[For(State.MonkeySearch)]
public sealed class StateMonkeySearch : ClerkState
{
    /// <summary>Where he waits, and how far he reaches without the table.</summary>
    const int Bench = -5, Reach = 5;

    ApartmentDataFacilityData? goal;
    bool asked;

    protected override void EnterState()
    {
        Pose("zhanzi");
        Duration = 3;
        if (game._work.IsCollectFull)
        {
            if (!GoToPoint(Bench)) Stroll(EnumArea.Hall);
            Duration = NoEnd;
            return;
        }
        // In a friend's house they are not for this player's eyes to go.
        if (agent.IsOwn) goal = House.AllFacilities.Where(f => f.drop > 0).MinBy(Distance);
        if (goal == null) Stroll(StaticData.GetRandomArea(false));
        else GoNear(goal.area, (goal.posX, goal.posY));
    }

    /// <summary>He rests until the player has emptied his basket, or given him a larger one.</summary>
    protected override void Stay() { if (Duration == NoEnd && !game._work.IsCollectFull) agent.SetState(State.MonkeySearch); }

    int Distance(ApartmentDataFacilityData facility) =>
        (facility.area == agent._areaCurrent ? 0 : 1000) + Math.Abs(facility.posX - agent._positionCurrent.Row) + Math.Abs(facility.posY - agent._positionCurrent.Column);

    protected internal override void FinishState()
    {
        if (asked) return;
        var found = goal == null ? [] : House.GetFacilityData(goal.area, (goal.posX, goal.posY),
            ConfigManager.Instance.GetCfgWork(WorkType.collect, game._work.GetWorkLevel(WorkType.collect))?.range is > 0 and var range ? range : Reach)
            .FindAll(f => f.drop > 0);
        if (found.Count == 0)
        {
            agent.SetState(State.MonkeySearch);
            return;
        }
        // Once, however long the answer takes.
        asked = true;
        GameManager.network.WorkCollect(goal!.area, found.Select(f => f.pos), ended: () => { if (agent._stateMachine.Current == this) agent.SetState(State.MonkeyCollect); });
    }
}

[For(State.MonkeyCollect)]
public sealed class StateMonkeyCollect : ClerkState
{
    protected override void EnterState()
    {
        StayHere();
        Pose("collect");
        Duration = 2;
    }

    protected internal override void FinishState() => agent.SetState(State.MonkeySearch);
}

public sealed class WORK_COLLECT_Handler : NetworkHandler<WorkCollectData>
{
    protected override void Handle(WorkCollectData d)
    {
        var posts = GameManager.selfGame._work;
        posts._collect = d.collect;
        // With an empty basket he sets out at once.
        if (d.collect == 0 && posts.At(WorkType.collect) is { state: State.MonkeySearch } collector) collector.SetState(State.MonkeySearch);
    }
}

public sealed class WORK_LEVEL_Handler : NetworkHandler<WORK_LEVEL_Data>
{
    protected override void Handle(WORK_LEVEL_Data d) => GameManager.selfGame._work.WorkChange(d.work, d.level);
}

partial class NetworkManager
{
    public void WorkCollect(EnumArea area, IEnumerable<string> positions, Action? ended = null) =>
        Request("WORK_COLLECT", new WORK_COLLECT_Data { areaId = IdOf(area), pos = [.. positions] }, ended: ended, showWaiting: false);

    /// <summary>Takes the collector's basket over.</summary>
    public void WorkCollectClear(Action? done = null) => Request("WORK_COLLECT_CLEAR", done: done);
}
