using Lamplight.Rules;

namespace Lamplight.Game;

// Our own server tells the same by DORM_INFO and DORM_UPDATE_CLERK; others may do it so.

/// <summary>A room has opened, and nobody lives in it yet.</summary>
public sealed class DORM_UNLOCK_Handler : NetworkHandler<DORM_UNLOCK_Data>
{
    protected override void Handle(DORM_UNLOCK_Data d)
    {
        GameManager.selfGame._dorms[d.dormId] = new();
        EventController.Invoke(EnumEvent.OnDormChange);
    }
}

/// <summary>A clerk goes from one room into another; either may be missing.</summary>
public sealed class DORM_CLERK_MOVE_Handler : HouseHandler<DORM_CLERK_MOVE_Data>
{
    protected override void Handle(DORM_CLERK_MOVE_Data d) => DORM_UPDATE_CLERK_Handler.Move(House, new()
    {
        addClerkDormId = d.dst,
        addClerkIds = d.dst == "" ? [] : [d.gid],
        delClerkDormId = d.src,
        delClerkIds = d.src == "" ? [] : [d.gid],
    });
}
