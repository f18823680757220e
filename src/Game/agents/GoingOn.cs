using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// After a broken line the server tells of everybody anew. The player has never left his house, so whoever is still there goes on where he was.

partial class GameData
{
    /// <summary>The house as it was when the line broke, until the server has told everything.</summary>
    GameData? before;

    internal string? NameBefore(string clerk) => before?.Apartment.ClerkGet(clerk)?.Name;

    void GoOn(GameData house)
    {
        // Of those who teach something or are about to leave the server knows nothing.
        foreach (var guest in house._agents.OfType<AgentNPCData>().Where(v => v.state is State.TutorialNPC or State.NPCEnd && !_agents.Exists(v.IsSame))) AgentNPCData.Bring(this, guest.template, guest.state);
        var all = _agents.ConvertAll(now => (now, was: house._agents.Find(now.IsSame)));
        var same = all.FindAll(one => one.was != null && one.now.CanGoOn(one.was));
        // First all let go of what they hold: it may have been another's.
        foreach (var (now, _) in all) now._stateMachine.Release();
        foreach (var (now, was) in same) now.GoOn(was!);
        Apartment.GoOnTogether(house.Apartment);
        foreach (var gone in house._agents.OfType<AgentMischiefData>().Where(m => !m.dead && !_agents.Exists(m.IsSame))) AgentMischiefData.SeeOff(this, gone, house);
        foreach (var (now, was) in all.Except(same)) now.BeginAnew(was);
        // Two may have become more to each other when nobody could tell.
        foreach (var lodger in Apartment.GetAllLiveInLodgers())
            foreach (var other in Apartment.GetAllLiveInLodgers().Where(other => other.templateID > lodger.templateID))
                if (house.Apartment.LodgerGet(lodger.template) is { } was && house.Apartment.LodgerGet(other.template) != null) Bonds.Notice(lodger, other, was.GetRelation(other.template));
        // And a present may have arrived, or a meal be over.
        foreach (var wish in house._wishTasks.Where(w => (w.IsOnTheWay || w.EndsWithMeal && w.rid == house.Apartment._recipeServeId) && !_wishTasks.Exists(now => now.Key == w.Key)))
            WISH_TASK_DEL_Handler.Tell(wish, Apartment.LodgerGet(wish.lid, true) != null && Apartment.LodgerGet(wish.tid, true) != null ? 1 : 0);
    }
}

partial class ApartmentData
{
    /// <summary>Everybody is where what the server has told of him wants him.</summary>
    internal void Settle()
    {
        foreach (var lodger in _lodgers.Values.Where(l => l.state == State.Normal || l.state == l.Duty).ToList())
        {
            lodger._stateMachine.Release();
            lodger.ProceedFinal();
        }
        ProceedVisitors();
    }

    /// <summary>What stands where that stood; furniture in the room of that lodger.</summary>
    internal ApartmentDataFacilityData? SameThing(ApartmentDataFacilityData thing, int lodger) =>
        (thing.config is CfgPropRoomFURN ? GetLodgerRoom(lodger)?.furnitures.GetValueOrDefault(thing.pos) : GetFacilityData(thing.area, thing.pos)) is { } same && same.id == thing.id ? same : null;

    /// <summary>Those who keep company or stand in line know each other again, and what lies about stays there.</summary>
    internal void GoOnTogether(ApartmentData before)
    {
        if (_recipeServeId == before._recipeServeId) servedAt = before.servedAt;
        FoodWaitingLodgers.AddRange(before.FoodWaitingLodgers.Select(l => LodgerGet(l.templateID)).OfType<AgentLodgerData>().Where(l => l.state == State.FoodWait));
        foreach (var company in before._multiActions) company.GoOn(this);
        _multiActions.AddRange(before._multiActions);
        before._multiActions.Clear();
        _left.Clear();
        _left.AddRange(before._left);
        Garbage.Clear();
        Garbage.AddRange(before.Garbage);
        // Who asked for a room last still stands first, and what a new bond has brought is still to be shown.
        (_newLodgerGeneralInfo, _newLodgerSpecialInfo) = (before._newLodgerGeneralInfo, before._newLodgerSpecialInfo);
        foreach (var lodger in _lodgers.Values) lodger._newBonds.UnionWith(before.LodgerGet(lodger.templateID)?._newBonds ?? []);
    }
}

partial class AgentData
{
    internal bool IsSame(AgentData other) => UniqueID == other.UniqueID && agentType == other.agentType;

    /// <summary>The server has nothing else for him, and what he uses is still there.</summary>
    internal bool CanGoOn(AgentData was) => GoesOn(was) && IsThereStill(was) && (was._actionFacility is not { } thing || House.SameThing(thing, was.visitParam) != null);

    /// <summary>The place where he was. A room may have become another kind of place.</summary>
    protected bool IsThereStill(AgentData was) => !StaticData.IsRoom(was._areaCurrent) || House.GetRoomData(was.RoomCurrent)?.Area == was._areaCurrent;

    /// <summary>Takes the place of the one who has stood for him until now, and goes on with what that one did.</summary>
    internal void GoOn(AgentData was)
    {
        StandWhere(was);
        (_areaTo, _positionTo, Way, visitParam) = (was._areaTo, was._positionTo, was.Way, was.visitParam);
        (_flip, OffsetX, OffsetY, OffsetZ, _ghostTicks) = (was._flip, was.OffsetX, was.OffsetY, was.OffsetZ, was._ghostTicks);
        _customBubbles.Clear();
        _customBubbles.AddRange(was._customBubbles.Select(words => words with { Agent = this }));
        TakeUp(was);
    }

    protected void StandWhere(AgentData was) => (_areaCurrent, _positionCurrent, Floor, RoomCurrent) = (was._areaCurrent, was._positionCurrent, was.Floor, was.RoomCurrent);

    /// <summary>He has something else to do now.</summary>
    internal virtual void BeginAnew(AgentData? was) => SetState(state);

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
        or State.CheckIn or State.Purpose or State.Visit or State.RoofApp or State.GiftSend or State.GiftReceive or State.GiftChat;

    /// <summary>A present is brought first, and then comes the question of which the server tells.</summary>
    bool IsFirst(State before) => state == State.LoveQuestions && before is State.GiftSend or State.GiftReceive or State.GiftChat;

    protected override bool GoesOn(AgentData was) => was is AgentLodgerData lodger && lodger._checked == _checked && lodger.TravelState == TravelState
        && (lodger.Room?.id, lodger.Room?.Area) == (Room?.id, Room?.Area) && (state == was.state || IsOwnAffair(state) && IsOwnAffair(was.state) || IsFirst(was.state))
        && (was.state != State.Purpose || lodger.purposeData?.key == purposeData?.key);

    /// <summary>He sets out from where he was. Only to a table, a wedding and an outing all are brought, and from the country by car.</summary>
    internal override void BeginAnew(AgentData? was)
    {
        bool walks = state is not (State.Treat or State.TreatOther or State.WeddingMain or State.WeddingJoin or State.Activity) && was?._areaCurrent != EnumArea.Activity;
        if (walks && was != null && IsThereStill(was))
        {
            StandWhere(was);
            inTheMidst = false;
        }
        if (state == State.Normal) House.RandLodgerAct(this); else SetState(state);
    }

    protected override void TakeUp(AgentData was)
    {
        base.TakeUp(was);
        var lodger = (AgentLodgerData)was;
        (lodgerAction, lodgerActionAnim, _actionMoveAnim, _actionParam) = (lodger.lodgerAction, lodger.lodgerActionAnim, lodger._actionMoveAnim, lodger._actionParam);
        (_roofAppParam, _changeClothTicks, silent, inTheMidst) = (lodger._roofAppParam, lodger._changeClothTicks, lodger.silent, false);
        lodgerPurpose ??= lodger.lodgerPurpose;
        ChooseWords();
    }
}
