using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

// ---- who asks for a room --------------------------------------------------------------------------

public sealed class LEASE_ALL_INFO_Handler : HouseHandler<LEASE_ALL_INFO_Data>
{
    protected override void Handle(LEASE_ALL_INFO_Data d)
    {
        Replace(House._lodgerGeneralInfo, d.generalLodgersInfo);
        Replace(House._lodgerSpecialInfo, d.specialLodgersInfo);
        House._leaseInfoFlag = true;
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }

    internal static void Replace(List<string> list, List<string> told)
    {
        list.Clear();
        list.AddRange(told);
    }
}

public abstract class LeaseHandler : HouseHandler<LeaseLodgerData>
{
    protected abstract void Handle(string lodger);
    protected sealed override void Handle(LeaseLodgerData d) => Handle(d.lodgerId);

    protected static void Add(List<string> list, string lodger)
    {
        if (!list.Contains(lodger)) list.Add(lodger);
        EventController.Invoke(EnumEvent.OnLodgerInfoAdd);
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }

    protected static void Remove(List<string> list, string lodger)
    {
        list.Remove(lodger);
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

public sealed class LEASE_ADD_GENERAL_LODGER_INFO_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        House._newLodgerGeneralInfo = lodger;
        Add(House._lodgerGeneralInfo, lodger);
    }
}

public sealed class LEASE_ADD_SPECIAL_LODGER_INFO_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        House._newLodgerSpecialInfo = lodger;
        Add(House._lodgerSpecialInfo, lodger);
    }
}

public sealed class LEASE_DEL_GENERAL_LODGER_INFO_Handler : LeaseHandler
{
    protected override void Handle(string lodger) => Remove(House._lodgerGeneralInfo, lodger);
}

public sealed class LEASE_DEL_SPECIAL_LODGER_INFO_Handler : LeaseHandler
{
    protected override void Handle(string lodger) => Remove(House._lodgerSpecialInfo, lodger);
}

public sealed class LEASE_GENERAL_CHECK_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        GameManager.selfGame._leaseCheckLodger = lodger;
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

public sealed class LEASE_GENERAL_TOTAL_Handler : NetworkHandler<LEASE_SPECIAL_TOTAL_Data>
{
    protected override void Handle(LEASE_SPECIAL_TOTAL_Data d)
    {
        GameManager.selfGame._leaseNormalInfoNum = d.total;
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

public sealed class LEASE_SPECIAL_TOTAL_Handler : NetworkHandler<LEASE_SPECIAL_TOTAL_Data>
{
    protected override void Handle(LEASE_SPECIAL_TOTAL_Data d)
    {
        GameManager.selfGame._leaseSpecialInfoNum = d.total;
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

public sealed class LEASE_COND_Handler : LeaseHandler
{
    protected override void Handle(string lodger) => UIManager.ShowHint("住客大人的找房需求未达成");
}

public sealed class LEASE_SCHEDULE_INFO_Handler : NetworkHandler<LEASE_SCHEDULE_INFO_Data>
{
    protected override void Handle(LEASE_SCHEDULE_INFO_Data d)
    {
        (GameManager.selfGame._leaseSchedule, GameManager.selfGame._leaseState) = (d.schedule, d.stopCode);
        EventController.Invoke(EnumEvent.OnLeaseInfoChange);
    }
}

// ---- who waits, and who leaves --------------------------------------------------------------------

public sealed class LEASE_PENDINGS_Handler : HouseHandler<LEASE_PENDINGS_Data>
{
    protected override void Handle(LEASE_PENDINGS_Data d)
    {
        LEASE_ALL_INFO_Handler.Replace(House._lodgerPending, d.pendings);
        foreach (var lodger in d.pendings) Arrive(lodger);
    }

    internal static void Arrive(string lodger)
    {
        var known = House.LodgerGet(lodger);
        // Who is still on his way out has moved out all the same.
        if (known?.state == State.Leave) House.LodgerOut(known.templateID);
        else if (known != null) return;
        House.LodgerIn(lodger);
    }
}

public sealed class LEASE_PENDING_ADD_LODGER_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        House._lodgerPending.Add(lodger);
        LEASE_PENDINGS_Handler.Arrive(lodger);
        EventController.Invoke(EnumEvent.OnLodgerAdd);
    }
}

public sealed class LEASE_PENDING_DEL_LODGER_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        House._lodgerPending.Remove(lodger);
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}

public sealed class LEASE_LEAVINGS_Handler : HouseHandler<LEASE_LEAVINGS_Data>
{
    protected override void Handle(LEASE_LEAVINGS_Data d)
    {
        var stay = House._leaving.Except(d.leavings).ToList();
        LEASE_ALL_INFO_Handler.Replace(House._leaving, d.leavings);
        foreach (var lodger in House.GetAllLiveInLodgers().ToList())
        {
            lodger.ProceedDuty();
            if (stay.Contains(lodger.template)) UIAgentBubblePool.ShowBubble(lodger, "那……我把箱子搬回去，再住一阵子", 3);
        }
    }
}

public sealed class LEASE_LEAVING_ADD_LODGER_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        if (House.LodgerGet(lodger, true) is not { } unhappy) return;
        House._leaving.Add(lodger);
        unhappy.ProceedDuty();
        UIManager.ShowHint($"{unhappy.Name}收拾好了箱子，在大厅等你");
    }
}

public sealed class LEASE_LEAVING_DEL_LODGER_Handler : LeaseHandler
{
    protected override void Handle(string lodger)
    {
        House._leaving.Remove(lodger);
        if (House.LodgerGet(lodger, true) is not { } gone) return;
        House.DropStoriesOf(gone);
        // On his way to the door he belongs to nobody's table, outing or wedding any more.
        gone._checked = false;
        gone.SetState(State.Leave);
        EventController.Invoke(EnumEvent.OnLodgerAdd);
    }
}

partial class NetworkManager
{
    public void LeaseGetAllInfo(Action? ended = null) => Request("LEASE_GET_ALL_INFO", ended: ended, lasts: true);
    public void LeaseInviteLodger(string lodger, Action? done = null) => Request("LEASE_INVITE_LODGER", new LodgerRequestData { lodgerId = lodger }, done);

    /// <summary>The player has looked: whom the clerk had found may ask for a room now.</summary>
    public void LeaseGeneralCheck()
    {
        if (GameManager.selfGame._leaseCheckLodger is { Length: > 0 } found) Request("LEASE_GENERAL_CHECK", new LodgerRequestData { lodgerId = found });
    }
}
