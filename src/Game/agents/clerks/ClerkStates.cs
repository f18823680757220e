using System.Numerics;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Somebody new: a clerk looks round the hall before he goes to the cats' house, a lodger waits there with his luggage.</summary>
[For(State.NewCome)]
public sealed class StateNewcome : StateBase
{
    /// <summary>The points of the hall where luggage may stand.</summary>
    public const int Luggage = -1;
    /// <summary>Out of ten cans come ten clerks: the others go straight home.</summary>
    const int MostGuests = 2, Looks = 20;

    protected override void EnterState()
    {
        agent.visitParam = 0;
        if (agent is not AgentClerkData)
        {
            if (!GoToPoint(Luggage)) Stroll(EnumArea.Hall);
            Duration = NoEnd;
            return;
        }
        bool crowded = House._clerks.Values.Count(c => c != agent && c.state == State.NewCome) >= MostGuests;
        Stroll(crowded ? EnumArea.CatHouse : EnumArea.Hall);
        Duration = crowded ? 0 : Looks;
    }

    protected override void OnArrive()
    {
        if (agent is AgentClerkData) UIAgentBubblePool.ShowBubble(agent, $"我是{agent.Name}，请多关照~", 4);
    }

    protected internal override void FinishState() => agent.SetState(agent is AgentClerkData ? State.Rest : State.Free);
}

public abstract class ClerkState : StateBase
{
    /// <summary>A step before a building, or inside it.</summary>
    protected const float Before = 0.3f;

    protected AgentClerkData clerk => (AgentClerkData)agent;

    /// <summary>Some seconds, never the same: many who do alike shall not do it in time.</summary>
    protected void StayFor(int from, int to) => Duration = GameManager.random.Next(from, to + 1);

    /// <summary>How far a line of the floor in the cats' house lies behind where he will stand.</summary>
    protected float ToLine(float line) => line - GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.CatHouse)!, agent._positionTo).Y;

    /// <summary>Holds himself in one of these ways.</summary>
    protected void Pose(params string[] poses) => clerk.Pose = GameManager.random.Pick(poses);
}

[For(State.Work, State.WorkAround)]
public sealed class StateClerkWork : ClerkState
{
    protected override void EnterState()
    {
        Duration = NoEnd;
        switch (clerk._work)
        {
            case WorkType.lease when GoToPoint(-2): Pose("zhaozu"); break;
            // He asks round who would like to come along.
            case WorkType.scheme when agent.state == State.WorkAround: GoAbout(EnumArea.Hall, "zhanzi"); break;
            case WorkType.scheme when GoToPoint(-3): Pose("huodong"); break;
            case WorkType.cook when GoToPoint(-7): Pose("qiecai"); break;
            case WorkType.plant: Water(); break;
            case WorkType.clean: Sweep(); break;
            // There the player finds him when he wants to furnish.
            case WorkType.build: GoAbout(EnumArea.Hall, "zhanzi"); break;
            case WorkType.butler: GoAbout(Roomy, "zhanzi"); break;
            case WorkType.patrol when clerk.PatrolTarget is { } intruder: Chase(intruder); break;
            default: GoAbout(StaticData.GetRandomArea(false), "zhanzi"); break;
        }
    }

    /// <summary>So many in the hall are enough: who has nothing to do there waits at home.</summary>
    const int Crowd = 10, MostGarbage = 3;
    const double Drops = 0.5;

    EnumArea Roomy => StaticData.GetRandomArea(false) is var area && area == EnumArea.Hall && game._agents.Count(a => a != agent && a._areaCurrent == area) >= Crowd ? EnumArea.CatHouse : area;

    bool sweeps;

    /// <summary>From one scrap in the hall to the next.</summary>
    void Sweep()
    {
        sweeps = House.Garbage.Count > 0;
        if (House.Garbage.Count < MostGarbage && GameManager.random.Happens(Drops)) Drop();
        if (sweeps)
        {
            GoNear(EnumArea.Hall, House.Garbage[0]);
            Duration = 3;
            Pose("qingjie");
        }
        else GoAbout(Roomy, "qingjie");
    }

    /// <summary>One more scrap where one can walk. Further back it would lie behind things, and on the right behind the stalls.</summary>
    void Drop()
    {
        const float front = -3.3f, stalls = 41;
        for (int tries = 0; tries < 12; tries++)
        {
            Stroll(EnumArea.Hall);
            if (GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!, agent._positionTo) is not { X: < stalls, Y: < front }) continue;
            House.Garbage.Add(agent._positionTo);
            return;
        }
    }

    protected override void OnArrive()
    {
        if (sweeps && House.Garbage.Count > 0) House.Garbage.RemoveAt(0);
    }

    /// <summary>From one planted bed to the next.</summary>
    void Water()
    {
        var beds = game._plantData.All(PlantData.Beds).Where(p => p.sid != "").ToList();
        if (beds.Count == 0 || AreaScene.Read(EnumArea.Garden)!.fixtures.Find(f => f.name == $"ground-{GameManager.random.Pick(beds).pos - 1}") is not { } ground) { GoAbout(EnumArea.Garden, "jiaoshui"); return; }
        GoNear(EnumArea.Garden, new GameMap(ConfigManager.Instance.GetAreaMapData(EnumArea.Garden)!).GetMapTileByPosition(new(ground.x, ground.y - 0.6f)));
        Duration = 3;
        Pose("jiaoshui");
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
        // Behind a boar nobody would see him.
        if (intruder.Arriving) KeepApart();
        if (!clerk.IsClose(agent._positionTo, intruder)) StayHere();
        clerk._flip = intruder._positionCurrent.Column < agent._positionTo.Column ? 1 : -1;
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
        if (++steps != Looses || aimedAt?.Present is not AgentMischiefData { IsHere: true } target) return;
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

/// <summary>Without a post he lives in the cats' house: plays with what they have built there, sleeps in his bed, strolls about.</summary>
[For(State.Rest)]
public sealed class StateClerkRest : ClerkState
{
    const double Plays = 0.25, Naps = 0.2, Sleeps = 0.8;
    /// <summary>So much lower he sits behind the front of something.</summary>
    const float Sinks = 0.3f;
    const string Buildings = "DormBuild", Beds = "DormBed", Cushions = "TentBed";

    static readonly Dictionary<string, (string Pose, bool Inside)> games = new()
    {
        ["slide"] = ("huati", false),
        ["tub"] = ("xizao", true),
        ["swing"] = ("qiuqian", false),
        ["scarecrow"] = ("daji", false),
        ["toilet"] = ("zuo", true),
    };

    protected override void EnterState()
    {
        bool night = game._time.IsNight;
        if (GameManager.random.Happens(Plays) && GoTo(Buildings, name => game.DormBuild(name) is { lv: > 0, bs: not 1 }) is { } thing)
        {
            var (pose, inside) = games[thing.name];
            Pose(pose);
            bool hasFront = AreaCatHouse.FrontOf(game.DormBuild(thing.name)) != "";
            agent.OffsetZ = ToLine(thing.y) + (inside && !hasFront ? Before : -Before);
            if (hasFront) agent.OffsetY -= Sinks;
            StayFor(30, 59);
        }
        else if (GameManager.random.Happens(Naps) && House.IsAreaUnlocked(EnumArea.CatTent) && GoTo(Cushions, _ => true) != null)
        {
            Pose("toulan1", "zuo");
            StayFor(60, 180);
        }
        else if (GameManager.random.Happens(night ? Sleeps : Naps) && GoTo(Beds, room => game._dorms.GetValueOrDefault(room)?.clerks.ContainsKey(clerk.gID) == true) != null)
        {
            Pose("toulan1");
            StayFor(30, 90);
        }
        else
        {
            Stroll(EnumArea.CatHouse);
            if (night) Pose("toulan1");
            // He sits down to eat.
            else if (clerk.IsHungry) Pose("zuo");
            else Pose("zuo", "zuo", "zhanzi", "tiao", "toulan1");
            StayFor(clerk.Pose == "tiao" ? 2 : 5, clerk.Pose switch { "tiao" => 4, "toulan1" => 60, _ => clerk.IsHungry ? 40 : 14 });
        }
    }

    ActionPointData? GoTo(string group, Func<string, bool> mine)
    {
        var free = House.ActionPoints.Where(p => p.data.group == group && !p.IsUsing && mine(p.data.name)).ToList();
        if (free.Count == 0) return null;
        var point = GameManager.random.Pick(free);
        GoTo(point);
        return point.data;
    }

    protected internal override void FinishState() => agent.SetState(State.Rest);
}

/// <summary>Builds something in the cats' house. When it is ready all who have built it jump for joy until the player opens it.</summary>
[For(State.Build)]
public sealed class StateClerkBuild : ClerkState
{
    static readonly Dictionary<string, Square> sites = new() { ["slide"] = (11, 41), ["scarecrow"] = (2, 50), ["toilet"] = (13, 21), ["tub"] = (5, 25), ["swing"] = (1, 9) };

    DormBuildData? Site => game.DormBuilds.Find(b => b.cids.Contains(clerk.gID));

    protected override void EnterState()
    {
        Duration = NoEnd;
        if (Site is not { } site) { Stroll(EnumArea.CatHouse); Pose("zhanzi"); return; }
        int k = site.cids.IndexOf(clerk.gID), aside = k == 0 ? 0 : k / 2 * 2 + 2;
        var (row, column) = sites.GetValueOrDefault(site.bt);
        GoNear(EnumArea.CatHouse, (row, column + (k % 2 == 1 ? -aside : aside)));
        agent._flip = k % 2 == 1 ? -1 : 1;
        // Nobody's face is behind the scaffold.
        if (AreaScene.Read(EnumArea.CatHouse)!.fixtures.Find(f => f.name == site.bt) is { } thing) agent.OffsetZ = Math.Min(0, ToLine(thing.y) - Before);
    }

    protected override void Stay() { if (Site is { } site) clerk.Pose = site.IsReady(game) ? "tiao" : "jianshe"; }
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
