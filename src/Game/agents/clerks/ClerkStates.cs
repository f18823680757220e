using System.Numerics;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Somebody new: a clerk goes to the cats' house, a lodger waits in the hall with his luggage.</summary>
[For(State.NewCome)]
public sealed class StateNewcome : StateBase
{
    /// <summary>The points of the hall where luggage may stand.</summary>
    public const int Luggage = -1;

    protected override void EnterState()
    {
        agent.visitParam = 0;
        if (agent is AgentClerkData) Stroll(EnumArea.CatHouse);
        else if (!GoToPoint(Luggage)) Stroll(EnumArea.Hall);
        Duration = agent is AgentClerkData ? 0 : NoEnd;
    }

    protected internal override void FinishState() => agent.SetState(State.Free);
}

public abstract class ClerkState : StateBase
{
    protected AgentClerkData clerk => (AgentClerkData)agent;

    /// <summary>Some seconds, never the same: many who do alike shall not do it in time.</summary>
    protected void StayFor(int from, int to) => Duration = GameManager.random.Next(from, to + 1);

    /// <summary>Holds himself in one of these ways.</summary>
    protected void Pose(params string[] poses) => clerk.Pose = GameManager.random.Pick(poses);
}

[For(State.Work)]
public sealed class StateClerkWork : ClerkState
{
    protected override void EnterState()
    {
        Duration = NoEnd;
        switch (clerk._work)
        {
            case WorkType.lease when GoToPoint(-2): Pose("zhaozu"); break;
            case WorkType.scheme when GoToPoint(-3): Pose("huodong"); break;
            case WorkType.cook when GoToPoint(-7): Pose("qiecai"); break;
            case WorkType.plant: GoAbout(EnumArea.Garden, "jiaoshui"); break;
            case WorkType.clean: GoAbout(StaticData.GetRandomArea(false), "qingjie"); break;
            case WorkType.patrol when clerk.PatrolTarget is { } intruder: Chase(intruder); break;
            default: GoAbout(StaticData.GetRandomArea(false), "zhanzi"); break;
        }
    }

    void GoAbout(EnumArea area, string pose)
    {
        Stroll(area);
        StayFor(6, 18);
        Pose(pose);
    }

    // ---- the guard --------------------------------------------------------------------------------

    /// <summary>Steps after which the arrow leaves the bow.</summary>
    const int Looses = 2;
    const float ArrowSpeed = 50;

    AgentMischiefData? aimedAt;
    int steps;

    /// <summary>Runs after the intruder, and shoots as soon as he is near.</summary>
    void Chase(AgentMischiefData intruder)
    {
        clerk._patrolTarget = intruder;
        if (!clerk.IsInRange(intruder))
        {
            GoNear(intruder._areaCurrent, intruder._positionCurrent);
            Pose("zhanzi");
            (TilesPerStep, Duration) = (2, 0);
            return;
        }
        StayHere();
        clerk._flip = intruder._positionCurrent.Column < agent._positionCurrent.Column ? 1 : -1;
        if (clerk.Draws is > 0 and var draws)
        {
            Pose("zhanzi");
            Duration = draws;
            return;
        }
        Pose("shejian");
        clerk.Shoots();
        (aimedAt, Duration) = (intruder, 1);
    }

    protected override void Stay()
    {
        if (++steps != Looses || aimedAt is not { IsHere: true } target) return;
        if (People.Find(agent) is { } from && People.Find(target) is { } to) PatrolShot.Fly(from.Position + from.PointOf("jian1"), to);
        if (!agent.IsOwn) return;
        var way = target._positionCurrent;
        float distance = new Vector2(way.Column - agent._positionCurrent.Column, way.Row - agent._positionCurrent.Row).Length();
        GameManager.Instance.Call(() => { if (target.IsHere) GameManager.network.NpcClerkAttack(target.gid, target.Place); }, distance / ArrowSpeed);
    }

    protected internal override void FinishState() => agent.SetState(agent.state);
}

/// <summary>Slips away to the cats' house.</summary>
[For(State.Lazy)]
public sealed class StateClerkLazy : ClerkState
{
    protected override void EnterState()
    {
        Stroll(EnumArea.CatHouse);
        Pose("toulan1", "zuo");
        Duration = 60;
    }

    protected internal override void FinishState() => agent.SetState(State.Lazy);
}

/// <summary>Without a post: a bit here, a bit there in the cats' house.</summary>
[For(State.Rest)]
public sealed class StateClerkRest : ClerkState
{
    protected override void EnterState()
    {
        Stroll(EnumArea.CatHouse);
        if (game._time.IsNight) Pose("toulan1");
        else Pose("zuo", "zuo", "zhanzi", "tiao", "toulan1");
        StayFor(clerk.Pose == "tiao" ? 2 : 6, clerk.Pose switch { "tiao" => 4, "toulan1" => 60, _ => 25 });
    }

    protected internal override void FinishState() => agent.SetState(State.Rest);
}

/// <summary>On a trip.</summary>
[For(State.Explore, State.ExploreWait)]
public sealed class StateClerkExplore : ClerkState
{
    protected override void EnterState()
    {
        GoNear(EnumArea.Outside, default);
        Duration = NoEnd;
    }
}
