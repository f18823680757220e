using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Something that somebody is about: it says where he goes, how long he stays there, and what comes then.
/// A new one is made each time that he begins it.
/// </summary>
public abstract class StateBase
{
    protected const int NoEnd = -1;

    protected AgentData agent = null!;
    protected GameData game => agent.game;
    protected ApartmentData House => game.Apartment;

    /// <summary>Seconds that he stays there when he has come. With 0 it ends with every step, until something else begins.</summary>
    protected int Duration;
    protected int TilesPerStep = 1;
    int left;

    // ---- to be played -----------------------------------------------------------------------------

    /// <summary>Chooses the place and the time.</summary>
    protected virtual void EnterState() { }
    protected virtual void OnArrive() { }
    /// <summary>Every step after he has come.</summary>
    protected virtual void Stay() { }
    protected internal virtual void FinishState() { }
    /// <summary>Gives back what he holds. By now he may have another state.</summary>
    protected internal virtual void ExitState() => Release();

    // ---- course -----------------------------------------------------------------------------------

    internal void Begin(AgentData agent)
    {
        this.agent = agent;
        (agent._flip, agent.OffsetX, agent.OffsetY, agent.OffsetZ) = (0, 0, 0, 0);
        EnterState();
        Restart();
    }

    /// <summary>From now on it is this one who does it, with the same things of his own house.</summary>
    internal void GoOn(AgentData agent, AgentData was)
    {
        this.agent = agent;
        if (was._actionPoint is { } point) Take(House.ActionPoints.First(p => p.data == point.data));
        if (was._actionFacility is { } thing) Take(House.SameThing(thing, was.visitParam)!);
    }

    /// <summary>Counts the time anew, for who goes on with a new duration.</summary>
    protected void Restart() => left = Duration * StaticData.STATE_TICK_PER_SECOND;

    /// <summary>He stays until somebody gives him something else to do.</summary>
    internal void StayOn() => left = NoEnd;
    internal bool StaysOn => left < 0;

    /// <summary>He has been there for a while: some of the time has passed already.</summary>
    internal void BeInTheMidst(Random random)
    {
        OnArrive();
        if (left > 0) left = random.Next(left) + 1;
    }

    internal void UpdateState(int ticks)
    {
        if (!Walk() || agent._stateMachine.Current != this) return;
        Stay();
        if (left < 0 || agent._stateMachine.Current != this) return;
        left = Math.Max(0, left - ticks);
        if (left == 0) FinishState();
    }

    /// <summary>False while he is still on his way.</summary>
    bool Walk()
    {
        var way = agent.Way;
        if (way.IsOver) return true;
        // Doors open for him a step before he goes through.
        for (int i = 0; i < TilesPerStep; i++)
        {
            var next = way[way.Done + i];
            if (next.area == agent._areaCurrent) continue;
            EventController.Invoke(EnumEvent.OnAgentAreaWillChange, new AreaChange(agent._areaCurrent, next.area, agent));
            break;
        }
        if (agent._stateMachine.movePause) return false;
        for (int i = 0; i < TilesPerStep && !way.IsOver; i++)
        {
            agent.Step();
            if (agent.Way != way) return false;
        }
        if (!way.IsOver) return false;
        OnArrive();
        return true;
    }

    // ---- places -----------------------------------------------------------------------------------

    protected void GoTo(EnumArea area, Square at) => (agent._areaTo, agent._positionTo) = (area, at);
    protected void StayHere()
    {
        // Whoever was about to leave a friend's room visits him a little longer.
        if (StaticData.IsRoom(agent._areaCurrent)) agent.visitParam = House.GetRoomData(agent.RoomCurrent)?.Lodger ?? 0;
        GoTo(agent._areaCurrent, agent._positionCurrent);
    }

    /// <summary>To the closest square where he can stand.</summary>
    protected void GoNear(EnumArea area, Square at) => GoTo(area, game._map.GetNearestTile(area, at, agent) ?? at);

    /// <summary>To any free place, where nobody else stands and the bars of the screen hide nobody.</summary>
    protected void Stroll(EnumArea area)
    {
        for (int tries = 0; tries < 12; tries++)
        {
            GoTo(area, game._map.GetPassablePosition(area, agent));
            if (game._map.GetMap(area, agent) is not { } map || IsInSight(map, agent._positionTo) && !IsCrowded(area, agent._positionTo)) return;
        }
    }

    /// <summary>Further down the bars of the main screen cover his feet, and in a room its card. At the sides the walls cut him off.</summary>
    protected const float Lowest = -6.3f, LowestInHall = -4.95f, LowestInRoom = -4.6f;
    const int Walls = 3;

    bool IsInSight(GameMap map, Square at)
    {
        var (from, end) = game._map.GetOpenColumns(agent._areaTo);
        return at.Column >= from + Walls && at.Column < Math.Min(end, map.Width) - Walls
            && map.GetPositionByMapTile(at).Y > (StaticData.IsRoom(agent._areaTo) ? LowestInRoom : agent._areaTo == EnumArea.Hall ? LowestInHall : Lowest)
            && !(agent._areaTo == EnumArea.Hall && IsBeforeDesk(at)) && !IsByFlower(map.GetPositionByMapTile(at));
    }

    /// <summary>Nobody stops behind one that the player wants to pick.</summary>
    bool IsByFlower(Vector2 at) => AreaScene.Read(agent._areaTo)?.picks.Exists(flower => Vector2.DistanceSquared(new(flower.x, flower.y), at) < 0.8f) == true;

    /// <summary>The middle of the front desk in the hall. The floor before it is for guests.</summary>
    internal const int Desk = 71;
    internal static bool IsBeforeDesk(Square at) => Math.Abs(at.Column - Desk) < 7 && at.Row < 16;

    /// <summary>To a point of the table, which he holds until he leaves.</summary>
    protected void GoTo(ActionPoint point)
    {
        GoNear(point.data.area, (point.row, point.column));
        (agent._flip, agent.OffsetX, agent.OffsetY) = (point.data._dir, point.data._offsetX, point.data._offsetY);
        Take(point);
    }

    /// <summary>Any free point of a kind, in all areas or in one, best one where he hides nobody; false when there is none.</summary>
    protected bool GoToPoint(int module, EnumArea area = EnumArea.NONE)
    {
        var free = House.ActionPoints.Where(p => p.data._actionID == module && !p.IsUsing && (area == EnumArea.NONE || p.data.area == area)).ToList();
        if (free.Count == 0) return false;
        var roomy = free.FindAll(p => !IsCrowded(p.data.area, (p.row, p.column)));
        GoTo(GameManager.random.Pick(roomy.Count > 0 ? roomy : free));
        return true;
    }

    /// <summary>Steps aside when somebody stands there or is about to, so that everybody's face stays free.</summary>
    protected void KeepApart()
    {
        if (!IsCrowded(agent._areaTo, agent._positionTo) || game._map.GetMap(agent._areaTo, agent) is not { } map) return;
        for (int range = 1; range < 12; range++)
            foreach (var square in GameMap.Around(agent._positionTo, range))
                if (map.CanStand(square) && IsInSight(map, square) && !IsCrowded(agent._areaTo, square)) { agent._positionTo = square; return; }
    }

    /// <summary>So many squares round him are one place.</summary>
    const int Heap = 4;

    /// <summary>He would stand in front of a face there, or have somebody before his own; and where two are, the third one walks on.</summary>
    protected bool IsCrowded(EnumArea area, Square at)
    {
        int near = 0;
        foreach (var other in game._agents)
        {
            if (other == agent || other._areaTo != area || StaticData.IsRoom(area) && other.visitParam != agent.visitParam) continue;
            var there = other._positionTo;
            if (agent.Hides(at, other, there) || Math.Abs(there.Column - at.Column) < Heap && Math.Abs(there.Row - at.Row) < Heap && ++near == 2) return true;
        }
        return false;
    }

    // ---- things -----------------------------------------------------------------------------------

    protected void Take(ActionPoint point)
    {
        agent._actionPoint = point;
        point.SetUsing(true);
    }

    protected void Take(ApartmentDataFacilityData facility)
    {
        agent._actionFacility = facility;
        (facility._isUsing, facility._usingAgent) = (true, agent.UniqueID);
    }

    protected void Release()
    {
        agent._actionPoint?.SetUsing(false);
        agent._actionFacility?._isUsing = false;
        (agent._actionPoint, agent._actionFacility) = (null, null);
    }
}
