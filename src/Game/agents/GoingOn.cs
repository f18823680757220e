using Lamplight.Rules;

namespace Lamplight.Game;

// After a broken line the server tells of everybody anew. The player has never left his house, so whoever is still there goes on where he was.

partial class GameData
{
    /// <summary>The house as it was when the line broke, until the server has told everything.</summary>
    GameData? before;
    /// <summary>So long the player sees it as it was.</summary>
    internal bool IsBeingTold => before != null;

    void GoOn(GameData house)
    {
        var same = _agents.Select(now => (now, was: house._agents.Find(now.IsSame)!)).Where(one => one.was != null && one.now.CanGoOn(one.was)).ToList();
        // First all let go of what they hold: it may have been another's.
        foreach (var (now, _) in same) now._stateMachine.Release();
        foreach (var (now, was) in same) now.GoOn(was);
        Apartment.GoOnTogether(house.Apartment);
        foreach (var lodger in Apartment._lodgers.Values.Except(same.Select(one => one.now)).OfType<AgentLodgerData>().ToList()) Apartment.RandLodgerAct(lodger);
    }
}

partial class ApartmentData
{
    /// <summary>Everybody is where what the server has told of him wants him.</summary>
    internal void Settle()
    {
        foreach (var lodger in _lodgers.Values.Where(l => l.state == AgentData.State.Normal || l.state == l.Duty).ToList())
        {
            lodger._stateMachine.Release();
            lodger.ProceedFinal();
        }
        ProceedVisitors();
        Shopkeepers.Come();
    }

    /// <summary>What stands where that stood; furniture in the room of that lodger.</summary>
    internal ApartmentDataFacilityData? SameThing(ApartmentDataFacilityData thing, int lodger) =>
        (thing.config is CfgPropRoomFURN ? GetLodgerRoom(lodger)?.furnitures.GetValueOrDefault(thing.pos) : GetFacilityData(thing.area, thing.pos)) is { } same && same.id == thing.id ? same : null;

    /// <summary>Those who keep company or stand in line know each other again.</summary>
    internal void GoOnTogether(ApartmentData before)
    {
        FoodWaitingLodgers.AddRange(before.FoodWaitingLodgers.Select(l => LodgerGet(l.templateID)).OfType<AgentLodgerData>().Where(l => l.state == AgentData.State.FoodWait));
        foreach (var company in before._multiActions) company.GoOn();
        _multiActions.AddRange(before._multiActions);
    }
}

partial class AgentData
{
    internal bool IsSame(AgentData other) => UniqueID == other.UniqueID && agentType == other.agentType;

    /// <summary>The server has nothing else for him, and what he uses is still there.</summary>
    internal bool CanGoOn(AgentData was) => GoesOn(was) && (was._actionFacility is not { } thing || House.SameThing(thing, was.visitParam) != null);

    /// <summary>Takes the place of the one who has stood for him until now, and goes on with what that one did.</summary>
    internal void GoOn(AgentData was)
    {
        (_areaCurrent, _positionCurrent, _areaTo, _positionTo, Way) = (was._areaCurrent, was._positionCurrent, was._areaTo, was._positionTo, was.Way);
        (visitParam, Floor, RoomCurrent) = (was.visitParam, was.Floor, was.RoomCurrent);
        (_flip, OffsetX, OffsetY, OffsetZ) = (was._flip, was.OffsetX, was.OffsetY, was.OffsetZ);
        _customBubbles.Clear();
        _customBubbles.AddRange(was._customBubbles);
        TakeUp(was);
    }

    protected virtual bool GoesOn(AgentData was) => state == was.state;

    protected virtual void TakeUp(AgentData was)
    {
        state = was.state;
        _stateMachine.TakeUp(was);
    }
}

partial class AgentClerkData
{
    /// <summary>Whatever else he should be about comes to his mind within a second.</summary>
    protected override bool GoesOn(AgentData was) => was is AgentClerkData clerk && clerk._work == _work && clerk._specialStatus == _specialStatus;

    protected override void TakeUp(AgentData was)
    {
        base.TakeUp(was);
        Pose = ((AgentClerkData)was).Pose;
    }
}

partial class AgentLodgerData
{
    /// <summary>Of these the server knows nothing.</summary>
    static bool IsOwnAffair(State state) => state is State.Normal or State.Sleep or State.Multi or State.Food or State.FoodWait or State.FoodOrder
        or State.Visit or State.RoofApp or State.GiftSend or State.GiftReceive or State.GiftChat;

    protected override bool GoesOn(AgentData was) => was is AgentLodgerData lodger && lodger._checked == _checked && lodger.TravelState == TravelState
        && (lodger.Room?.id, lodger.Room?.Area) == (Room?.id, Room?.Area) && (state == was.state || IsOwnAffair(state) && IsOwnAffair(was.state));

    protected override void TakeUp(AgentData was)
    {
        base.TakeUp(was);
        var lodger = (AgentLodgerData)was;
        (lodgerAction, lodgerActionAnim, _actionMoveAnim, _actionParam) = (lodger.lodgerAction, lodger.lodgerActionAnim, lodger._actionMoveAnim, lodger._actionParam);
        (_roofAppParam, _changeClothTicks) = (lodger._roofAppParam, lodger._changeClothTicks);
        lodgerPurpose ??= lodger.lodgerPurpose;
        ChooseWords();
    }
}
