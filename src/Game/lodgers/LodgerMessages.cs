using Lamplight.Rules;

namespace Lamplight.Game;

// What the server tells of single lodgers.

public sealed class LODGER_ADD_Handler : HouseHandler<LodgerData>
{
    protected override void Handle(LodgerData d)
    {
        // Somebody who has just got his room is known already.
        if ((House.LodgerGet(d.lid) ?? House.LodgerSpwan(d.lid, final: false)) is not { } lodger) return;
        lodger.Set(d);
        House.Dress(d.lid, d.slo);
    }
}

/// <summary>Changes one lodger who lives here; anybody else is passed over.</summary>
public abstract class LodgerHandler<T>(Func<T, string> lodgerId) : HouseHandler<T>
{
    protected abstract void Handle(AgentLodgerData lodger, T d);

    protected sealed override void Handle(T d)
    {
        if (House.LodgerGet(lodgerId(d), true) is { } lodger) Handle(lodger, d);
    }
}

public sealed class LODGER_STATE_ALL_Handler() : LodgerHandler<LODGER_STATE_ALL_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_STATE_ALL_Data d)
    {
        lodger.ResetStatusState(d.states);
        EventController.Invoke(EnumEvent.OnLodgerStatusChange, lodger.template);
    }
}

public sealed class LODGER_FAMILIAR_Handler() : LodgerHandler<LODGER_FAMILIAR_Data>(d => d.lodgerId)
{
    /// <summary>Told with the difference before the lodger has the new value.</summary>
    protected override void Handle(AgentLodgerData lodger, LODGER_FAMILIAR_Data d)
    {
        EventController.Invoke(EnumEvent.OnLodgerSatifactionChange, d.familiar - lodger.Satisfaction);
        lodger.Satisfaction = d.familiar;
    }
}

public sealed class LODGER_SATIETY_Handler() : LodgerHandler<LODGER_SATIETY_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_SATIETY_Data d)
    {
        lodger.Satiety = d.satiety;
        EventController.Invoke(EnumEvent.OnLodgerAttributeChange, lodger.template);
    }
}

public sealed class LODGER_FAVOUR_WITH_Handler() : LodgerHandler<LODGER_FAVOUR_WITH_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_FAVOUR_WITH_Data d)
    {
        int before = lodger.GetRelation(d.target);
        lodger.ChangeRelation(d.target, d.favour);
        if (d.gift == 1) lodger._newBonds.Add(d.target);
        if (House.LodgerGet(d.target, true) is { } other) Bonds.Notice(lodger, other, before);
        EventController.Invoke(EnumEvent.OnLodgerDetailRelationChange);
    }
}

// ---- counters -------------------------------------------------------------------------------------

public abstract class LodgerCountHandler() : LodgerHandler<LodgerCountData>(d => d.lodgerId)
{
    protected abstract void Set(AgentLodgerData lodger, int count);
    protected sealed override void Handle(AgentLodgerData lodger, LodgerCountData d) => Set(lodger, d.count);
}

public sealed class LODGER_FOOD_COUNT_Handler : LodgerCountHandler { protected override void Set(AgentLodgerData lodger, int count) => lodger._foodCount = count; }
public sealed class LODGER_GIFT_COUNT_Handler : LodgerCountHandler { protected override void Set(AgentLodgerData lodger, int count) => lodger._giftCount = count; }
public sealed class LODGER_GIVE_FOOD_COUNT_Handler : LodgerCountHandler { protected override void Set(AgentLodgerData lodger, int count) => lodger._giveFoodCount = count; }
public sealed class LODGER_SCHEME_COUNT_Handler : LodgerCountHandler { protected override void Set(AgentLodgerData lodger, int count) => lodger._schemeCount = count; }
public sealed class LODGER_EX_ITEM_COUNT_Handler : LodgerCountHandler { protected override void Set(AgentLodgerData lodger, int count) => lodger._exItemCount = count; }

partial class AgentLodgerData
{
    /// <summary>Things that the player has exchanged with him today.</summary>
    public int _exItemCount;

    /// <summary>Two men or two women become the best of friends and no more.</summary>
    int Bounded(string other, int feeling) =>
        feeling > CfgRelation.BestFriends && ConfigManager.Instance.GetCfgLodger(other)?.gender == LodgerConfig.gender ? CfgRelation.BestFriends : feeling;
}

// ---- clothes and ways -----------------------------------------------------------------------------

public sealed class LODGER_CLOTHES_Handler : HouseHandler<LODGER_SET_CLOTHES_Data>
{
    protected override void Handle(LODGER_SET_CLOTHES_Data d) => House.Dress(d.lodgerId, d.clothes);
}

public sealed class LODGER_TRAVEL_STATE_Handler() : LodgerHandler<LODGER_TRAVEL_STATE_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_TRAVEL_STATE_Data d) => lodger.TravelState = (AgentData.TravelStateEnum)d.ts;
}

public sealed class LODGER_LEAVE_STATE_Handler() : LodgerHandler<LODGER_LEAVE_STATE_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_LEAVE_STATE_Data d) =>
        (lodger._leaveTime, lodger.LeaveState) = (d.lt, (AgentData.LeaveStateEnum)d.ls);
}

// ---- diary and log --------------------------------------------------------------------------------

public sealed class LODGER_DIARY_Handler() : LodgerHandler<LODGER_DIARY_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_DIARY_Data d) => lodger.AddDiary(d.diary);
}

public sealed class LODGER_DIARY_READ_Handler() : LodgerHandler<LODGER_READ_DIARY_Data>(d => d.lodgerId)
{
    protected override void Handle(AgentLodgerData lodger, LODGER_READ_DIARY_Data d)
    {
        if (lodger._diary.Find(page => page.gms == d.gms) is not { } page) return;
        page.read = 1;
        EventController.Invoke(EnumEvent.OnCollectRedChange);
    }
}

public sealed class LODGER_LOG_ALL_Handler : NetworkHandler<LODGER_LOG_ALL_Data>
{
    protected override void Handle(LODGER_LOG_ALL_Data d)
    {
        GameManager.selfGame._lodgerLog = [.. d.ll.OrderByDescending(entry => entry.t)];
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

public sealed class LODGER_LOG_NEW_Handler : NetworkHandler<LODGER_LOG_NEW_Data>
{
    protected override void Handle(LODGER_LOG_NEW_Data d)
    {
        GameManager.selfGame._logNew = true;
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

// ---- without effect here --------------------------------------------------------------------------

/// <summary>Other events tell the same, or nothing of it is shown.</summary>
public abstract class PassedOverHandler : NetworkHandler<string>
{
    protected sealed override string Convert(string msgData) => msgData;
    protected sealed override void Handle(string d) { }
}

public sealed class LODGER_DEL_Handler : PassedOverHandler;
public sealed class LODGER_BACKTIME_Handler : PassedOverHandler;
public sealed class LEASE_GENERAL_MAX_NUM_Handler : PassedOverHandler;
public sealed class LEASE_SPECIAL_MAX_NUM_Handler : PassedOverHandler;
public sealed class LEASE_GENERAL_LODGERS_INFO_Handler : PassedOverHandler;
public sealed class LEASE_SPECIAL_LODGERS_INFO_Handler : PassedOverHandler;

// ---- requests -------------------------------------------------------------------------------------

partial class NetworkManager
{
    /// <summary>Gives a food or a medicine.</summary>
    public void LodgerGiveFood(string lodger, string food, Action? done = null) => Request("LODGER_GIVE_FOOD", new LODGER_GIVE_FOOD_Data { lodgerId = lodger, itemType = food }, done);
    public void LodgerGiveItem(string lodger, string gift, Action? done = null) => Request("LODGER_GIVE_ITEM", new LODGER_GIVE_ITEM_Data { lodgerId = lodger, itemType = gift }, done);
    /// <summary>Gives something that he has been looking for; he gives something else for it.</summary>
    public void LodgerExItem(string lodger, string item, int num, Action? done = null) => Request("LODGER_EX_ITEM", new LODGER_EX_ITEM_Data { exMap = { [item] = num }, lodgerId = lodger }, done);
    public void LodgerSetSuit(string lodger, string suit, Action? done = null) => Request("LODGER_SET_SUIT", new LODGER_SET_SUIT_Data { lodgerId = lodger, suit = suit }, done);

    /// <summary>Tells what somebody has done by himself, in this order.</summary>
    public void FsmClientActEvs(string agent, params IEnumerable<int> steps) =>
        Request("FSM_CLIENT_ACT_EVS", new FSM_CLIENT_ACT_EVS_Data { tid = agent, evs = [.. steps.Select(step => new FSM_CLIENT_ACT_EVS_Data.Step { ev = step })] }, showWaiting: false);
}
