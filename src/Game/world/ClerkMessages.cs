using Lamplight.Rules;

namespace Lamplight.Game;

// Clerks and posts: how they change while the player is here.

public sealed class CLERK_ADD_Handler : NetworkHandler<ClerkData>
{
    protected override void Handle(ClerkData d)
    {
        GameManager.selfGame.Apartment.ClerkAdd(d.cid, d.gid, final: false, AgentData.State.NewCome).Set(d);
        EventController.Invoke(EnumEvent.OnClerkAdd, d.gid);
    }
}

public sealed class CLERK_NAME_Handler : NetworkHandler<CLERK_NAME_Data>
{
    protected override void Handle(CLERK_NAME_Data d)
    {
        if (GameManager.selfGame.Apartment._clerks.GetValueOrDefault(d.gid) is { } clerk) clerk.Name = d.nm;
    }
}

public sealed class CLERK_WORK_Handler : NetworkHandler<CLERK_WORK_Data>
{
    protected override void Handle(CLERK_WORK_Data d)
    {
        if (!Enum.TryParse<WorkType>(d.work, out var post)) return;
        var holders = GameManager.selfGame.Apartment._works;
        holders[post] = d.gid;
        GameManager.selfGame._work.Assign(holders);
    }
}

partial class NetworkManager
{
    public void WorkUpgrade(WorkType post, Action? done = null) => Request("WORK_UPGRADE", new WORK_UPGRADE_Data { work = post.ToString() }, done);
}
