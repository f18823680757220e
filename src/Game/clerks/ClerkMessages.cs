using Lamplight.Rules;

namespace Lamplight.Game;

// Clerks and posts: how they change while the player is here.

/// <summary>Tells of one clerk; nothing happens when he is not here.</summary>
public abstract class ClerkHandler<T> : NetworkHandler<T> where T : class, new()
{
    protected static AgentClerkData? Clerk(string gid) => GameManager.selfGame.Apartment.ClerkGet(gid);
}

public sealed class CLERK_ADD_Handler : ClerkHandler<ClerkData>
{
    protected override void Handle(ClerkData d)
    {
        // After a broken line he is known, and named, before the player has heard of him.
        if (Clerk(d.gid) == null)
        {
            var clerk = GameManager.selfGame.Apartment.ClerkAdd(d.cid, d.gid, final: false, AgentData.State.NewCome);
            ClerkNames.Choose(d);
            clerk.Set(d);
        }
        if (GameManager.network.LoginDone) GameManager.storage.AddNewClerk(d.gid);
        // The cans show by themselves who was inside, and the wheel once it stands.
        if (GameManager.network.LoginDone && UIStoreCan.Shown == null && UIAdTurntable.Shown == null) UINewClerk.Welcome(d.gid);
        EventController.Invoke(EnumEvent.OnClerkAdd, d.gid);
    }
}

public sealed class CLERK_DEL_Handler : ClerkHandler<CLERK_DEL_Data>
{
    protected override void Handle(CLERK_DEL_Data d)
    {
        if (Clerk(d.gid) == null) return;
        GameManager.selfGame.Apartment.ClerkRemove(d.gid);
        EventController.Invoke(EnumEvent.OnClerkDel, d.gid);
    }
}

public sealed class CLERK_NAME_Handler : ClerkHandler<CLERK_NAME_Data>
{
    protected override void Handle(CLERK_NAME_Data d) { if (d.nm != "") Clerk(d.gid)?.SetClerkName(d.nm); }
}

public sealed class CLERK_ATTRS_Handler : ClerkHandler<CLERK_ATTRS_Data>
{
    protected override void Handle(CLERK_ATTRS_Data d)
    {
        if (d.att == null) return;
        foreach (var (attr, value) in d.att) Clerk(d.gid)?.SetAbility(attr, value);
        EventController.Invoke(EnumEvent.OnClerkAttributeChange);
    }
}

public sealed class CLERK_EXP_Handler : ClerkHandler<CLERK_EXP_Data>
{
    protected override void Handle(CLERK_EXP_Data d)
    {
        if (Clerk(d.gid) is not { } clerk) return;
        int before = clerk._level;
        (clerk._exp, clerk._level) = (d.exp, d.lv);
        if (d.msp > 0) clerk._spMax = d.msp;
        EventController.Invoke(EnumEvent.OnClerkUpdate, d.gid);
        if (before != d.lv) EventController.Invoke(EnumEvent.OnClerkLevelup, d.gid);
    }
}

public sealed class CLERK_STAR_LV_Handler : ClerkHandler<CLERK_STAR_LV_Data>
{
    protected override void Handle(CLERK_STAR_LV_Data d)
    {
        if (Clerk(d.gid) is not { } clerk) return;
        (clerk._starLv, clerk._fgr) = (d.slv, d.fgr);
        if (d.msp > 0) clerk._spMax = d.msp;
        if (clerk.ClerkConfig?.GetStarSkill(d.slv) is { } learned) clerk.Skill.TryAdd(learned, 0);
        EventController.Invoke(EnumEvent.OnClerkStarChange, d.gid);
        EventController.Invoke(EnumEvent.OnClerkUpdate, d.gid);
    }
}

public sealed class CLERK_SKILL_LV_Handler : ClerkHandler<CLERK_SKILL_LV_Data>
{
    protected override void Handle(CLERK_SKILL_LV_Data d)
    {
        if (Clerk(d.gid) is not { } clerk) return;
        clerk.Skill[d.skillId] = d.skillLv;
        EventController.Invoke(EnumEvent.OnClerkAttributeChange);
    }
}

public sealed class CLERK_SP_Handler : ClerkHandler<CLERK_SP_Data>
{
    protected override void Handle(CLERK_SP_Data d) => Clerk(d.gid)?.SetClerkSp(d.sp);
}

public sealed class CLERK_STATUS_Handler : ClerkHandler<SEND_CLERK_STATUS_Data>
{
    // Those who belong to a post are nobody's clerks.
    protected override void Handle(SEND_CLERK_STATUS_Data d) => (Clerk(d.gid) ?? GameManager.selfGame._work._workers.Values.FirstOrDefault(w => w.gID == d.gid))?.SetClerkSatus(d.st);
}

public sealed class CLERK_SPECIAL_STATUS_Handler : ClerkHandler<CLERK_SPECIAL_STATUS_Data>
{
    protected override void Handle(CLERK_SPECIAL_STATUS_Data d)
    {
        Clerk(d.gid)?.SetClerkSpecialStatus(d.sst);
        EventController.Invoke(EnumEvent.OnClerkSpStatusChange);
    }
}

public sealed class CLERK_LOST_TIME_Handler : ClerkHandler<CLERK_LOST_TIME_Data>
{
    protected override void Handle(CLERK_LOST_TIME_Data d)
    {
        if (Clerk(d.gid) is { } clerk) clerk._lostTime = d.lt;
        EventController.Invoke(EnumEvent.OnClerkLost);
    }
}

public sealed class CLERK_WORK_Handler : ClerkHandler<CLERK_WORK_Data>
{
    protected override void Handle(CLERK_WORK_Data d)
    {
        if (!Enum.TryParse<WorkType>(d.work, out var post)) return;
        var holders = GameManager.selfGame.Apartment._works;
        var before = Clerk(holders.GetValueOrDefault(post, ""));
        holders[post] = d.gid;
        GameManager.selfGame._work.Assign(holders);
        if (before is { _sp: 0 }) UIManager.ShowHint($"{before.Name}累了，回家歇着，学徒先顶着");
        EventController.Invoke(EnumEvent.OnWorkChange);
    }
}

partial class NetworkManager
{
    public void ClerkAdd(string kind, Action? done = null) => Request("CLERK_ADD", new CLERK_ADD_Data { cid = kind }, done);
    public void ClerkAddExp(string gid, OrderedDictionary<string, int> food, Action? done = null) => Request("CLERK_ADD_EXP", new CLERK_ADD_EXP_Data { gid = gid, itemMap = food }, done);
    public void ClerkAddStarLv(string gid, Action? done = null) => Request("CLERK_ADD_STAR_LV", new CLERK_ADD_STAR_LV_Data { gid = gid }, done);
    public void ClerkAddAttr(string gid, string item, int count, Action? done = null) => Request("CLERK_ADD_ATTR", new CLERK_ADD_ATTR_Data { gid = gid, itemType = item, itemNum = count }, done);
    public void ClerkImproveFeed(string gid, string item, int count, Action? done = null) =>
        Request("CLERK_IMPROVE_FEED", new CLERK_IMPROVE_FEED_Data { clerkGid = gid, itemId = item, num = count }, done);
    public void ClerkSkillUpgrade(string gid, string skill, Action? done = null) => Request("CLERK_SKILL_UPGRADE", new CLERK_SKILL_UPGRADE_Data { gid = gid, skillId = skill }, done);
    public void ClerkSetName(string gid, string name, Action? ended = null) => Request("CLERK_SET_NAME", new CLERK_SET_NAME_Data { gid = gid, name = name }, ended: ended);
    public void ClerkFree(string gid, Action? done = null) => Request("CLERK_FREE", new CLERK_FREE_Data { gid = gid }, done, refusal: "解雇失败");
    public void ClerkFindBack(string gid, Action? done = null) => Request("CLERK_FIND_BACK", new CLERK_FREE_Data { gid = gid }, done, refusal: "已经自己到家了");
    /// <param name="gid">"" to have the apprentice back.</param>
    public void ClerkSetWork(WorkType post, string gid, Action? done = null) => Request("CLERK_SET_WORK", new CLERK_WORK_Data { gid = gid, work = post.ToString() }, done);
    public void WorkUpgrade(WorkType post, Action? done = null) => Request("WORK_UPGRADE", new WORK_UPGRADE_Data { work = post.ToString() }, done);
}
