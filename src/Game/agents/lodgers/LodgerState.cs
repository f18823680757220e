using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A state of a lodger. Whatever the tables let him do somewhere is done here.</summary>
public abstract class LodgerState : StateBase
{
    /// <summary>Seconds until somebody without a place for his action looks for another one.</summary>
    protected const int Short = 5;
    /// <summary>So deep he lies in the pillows.</summary>
    const float Sink = 0.28f;

    CfgActionBase? row;
    /// <summary>Which of the animations in turn he is at, and steps until the next one.</summary>
    int turn, turnLeft;
    bool reported, uses;

    protected AgentLodgerData lodger => (AgentLodgerData)agent;

    /// <summary>Looks for a place to do something from the tables. False when there is none now.</summary>
    protected bool Perform(CfgActionBase action)
    {
        var now = House.GetSurroundings(lodger);
        if (action.FindTarget(now) is not { } target || target.Area == EnumArea.NONE) return false;
        // Of two places in the hall most people like the one closer to the desk, where there is more to see; but nobody likes a crowd.
        for (int looks = 0; looks < 4 && (looks == 0 || IsFull(target)); looks++)
            if (action.FindTarget(now) is { } other && other.Area == target.Area && Liking(other) > Liking(target)) target = other;
        if (lodger.StaysInSight && (target.Area is EnumArea.Outside or EnumArea.Office || action is CfgAction { sleep: 1 })) return false;
        if (IsStoodOn(target)) return false;
        (row, reported, uses) = (action, false, false);
        Enter(target.Area);
        lodger.lodgerActionAnim = target.Animation;
        Duration = action.Duration;
        if (target.Square is { } square)
        {
            GoNear(target.Area, square);
            (lodger.OffsetX, lodger.OffsetY, lodger.OffsetZ, lodger._flip) = target.Stand(lodger._positionTo.Row, lodger._positionTo.Column);
            if (target.Facility != null)
            {
                Take(target.Facility);
                StayOutOfClosedWings(target.Facility);
            }
            if (lodger.Furniture is { action: 1 }) lodger.OffsetY -= Sink;
            if (target.Point != null) Take(target.Point);
            // On the floor he can step aside.
            if (target.Facility == null && lodger.OffsetY == 0) KeepApart();
        }
        else Stroll(target.Area);
        if (action.actGroup != "") TakeTurn();
        return true;
    }

    /// <summary>Uses a thing from its other side when the usual one lies behind the boards of a closed wing.</summary>
    protected void StayOutOfClosedWings(ApartmentDataFacilityData thing)
    {
        var (from, end) = game._map.GetOpenColumns(thing.area);
        int column = agent._positionTo.Column;
        if (column + 2 * agent.OffsetX is var at && (at < from || at >= end)) (agent.OffsetX, agent._flip) = (thing.posY - column - agent.OffsetX, -agent._flip);
    }

    /// <summary>Where he is seen when he uses it.</summary>
    static Square SeatOf(ActionTarget target)
    {
        var (row, column) = target.Square!.Value;
        var (x, y, _, _) = target.Stand(row, column);
        return (row + (int)MathF.Round(2 * y), column + (int)MathF.Round(2 * x));
    }

    bool IsFull(ActionTarget target) => target.Square != null && IsCrowded(target.Area, SeatOf(target));

    /// <summary>The seat is free, but another lodger stands there. Clerks have their posts beside some, and are small.</summary>
    internal bool IsStoodOn(ActionTarget seat) => seat.Facility != null && !StaticData.IsRoom(seat.Area)
        && game._agents.Exists(other => other is AgentLodgerData && other != agent && other._areaTo == seat.Area && agent.Hides(SeatOf(seat), other, other._positionTo));

    int Liking(ActionTarget target) => (IsFull(target) ? -1000 : 0) - (target is { Area: EnumArea.Hall, Square: var (_, column) } ? Math.Abs(column - Desk) : 0);

    /// <summary>By "room" he means his own.</summary>
    protected void Enter(EnumArea area) => lodger.visitParam = StaticData.IsRoom(area) ? lodger.templateID : 0;

    /// <summary>Goes anywhere in the house.</summary>
    protected void Wander(int seconds)
    {
        var area = StaticData.GetRandomArea(true);
        if (area == EnumArea.Living) area = lodger.Room?.Area ?? EnumArea.Hall;
        Enter(area);
        Stroll(area);
        (lodger.lodgerActionAnim, Duration) = ("", seconds);
    }

    // ---- there ------------------------------------------------------------------------------------

    protected override void OnArrive()
    {
        if (lodger.Furniture != null) EventController.Invoke(EnumEvent.OnRoomFurnitureEvent, lodger.templateID);
        if (reported || !lodger.IsOwn) return;
        reported = true;
        // What somebody likes to use earns something.
        uses = lodger._actionFacility?.config is CfgFacilityBase { action: > 0 } kind && lodger.LodgerConfig.tag.Contains(kind.actTag);
        if (uses) GameManager.network.BuildActionBegin(lodger.template, lodger._actionFacility!);
        if (row is CfgAction { mission: not "" } wish && lodger.purposeData == null) GameManager.network.LodgerSingleAction(lodger.template, wish.id);
        if (row is CfgAction { IsEating: true } && lodger is { Satiety: < COOK_TAKING_FOOD_Data.Hungry, Room: { } home } && home.food.FirstOrDefault(f => f.Value != "").Key is { } dish) GameManager.network.RoomEatFood(home.id, dish);
    }

    protected override void Stay()
    {
        if (turnLeft > 0 && --turnLeft == 0) TakeTurn();
    }

    /// <summary>Does the next thing of those that make up the action, within a rectangle at another place.</summary>
    void TakeTurn()
    {
        var tables = ConfigManager.Instance;
        turn = turn % tables.GetActLastStep(row!.actGroup) + 1;
        if (tables.RandCfgActGroup(row.actGroup, turn, GameManager.random) is not { } next) return;
        (lodger.lodgerActionAnim, lodger._actionMoveAnim) = (next.ani, tables.GetActMoveAni(row.actGroup) ?? "");
        int times = next.times is [var least, var most] ? GameManager.random.Next(least, most + 1) : 1;
        turnLeft = Math.Max(1, (int)MathF.Round(times * LengthOf(next.ani) * StaticData.STATE_TICK_PER_SECOND));
        if (turn == 1 || tables.GetCfgActArea(row.scene) is not { } squares) return;
        GoNear(agent._areaTo, squares.Pick(GameManager.random));
        KeepApart();
        agent.SetOut();
    }

    static float LengthOf(string animation) => App.Current.Figures.Get("lodger")?.Animations.GetValueOrDefault(animation)?.Length ?? 2;

    protected internal override void ExitState()
    {
        var facility = lodger._actionFacility;
        if (uses && facility != null) GameManager.network.BuildActionEnd(lodger.template, facility);
        House.LeaveThing(lodger);
        base.ExitState();
        (lodger._actionMoveAnim, lodger._actionParam) = ("", "");
        if (facility?.config is CfgPropRoomFURN) EventController.Invoke(EnumEvent.OnRoomFurnitureEvent, lodger.templateID);
    }
}
