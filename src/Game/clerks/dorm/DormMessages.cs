using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The rooms of the clerks' house by their ids; none before it has opened.</summary>
    public OrderedDictionary<string, DormData> _dorms { get; private set; } = [];

    /// <summary>So many clerks find room here; before their house opens nobody counts them.</summary>
    public int ClerkCap => _dorms.Count == 0 ? int.MaxValue : _dorms.Values.Sum(room => ConfigManager.Instance.GetCfgClerkRoom(room.lv)?.cap ?? 0);

    public List<DormBuildData> DormBuilds { get; private set; } = [];
    public DormBuildData? DormBuild(string what) => DormBuilds.Find(b => b.bt == what);

    internal void SetDorms(OrderedDictionary<string, DormData> dorms)
    {
        (_dorms, DormBuilds) = (dorms, dorms.Values.LastOrDefault()?.builds ?? []);
        EventController.Invoke(EnumEvent.OnDormChange);
    }

    public void SetDormBuild(DormBuildData built)
    {
        DormBuilds = [.. DormBuilds.Where(b => b.bt != built.bt), built];
        EventController.Invoke(EnumEvent.OnDormChange);
    }
}

static class Sites
{
    /// <summary>All is done, and the player can open it.</summary>
    public static bool IsReady(this DormBuildData site, GameData game) => site.bs == 1 && site.ems <= game._serverTimestamp;
    public static double ShareAt(this DormBuildData site, long now) => Math.Clamp((now - site.bms) / (double)Math.Max(1, site.ems - site.bms), 0, 1);
}

public sealed class DORM_INFO_Handler : NetworkHandler<DORM_INFO_Data>
{
    protected override void Handle(DORM_INFO_Data d) => GameManager.selfGame.SetDorms(d.dorms);
}

/// <summary>Whoever rests looks for his new bed at once.</summary>
public sealed class DORM_UPDATE_CLERK_Handler : HouseHandler<DORM_UPDATE_CLERK_Data>
{
    protected override void Handle(DORM_UPDATE_CLERK_Data d) => Move(House, d);

    internal static void Move(ApartmentData house, DORM_UPDATE_CLERK_Data d)
    {
        var rooms = GameManager.selfGame._dorms;
        foreach (var clerk in d.delClerkIds) rooms.GetValueOrDefault(d.delClerkDormId)?.clerks.Remove(clerk);
        foreach (var clerk in d.addClerkIds) rooms.GetValueOrDefault(d.addClerkDormId)?.clerks.TryAdd(clerk, 1);
        foreach (var clerk in d.addClerkIds.Union(d.delClerkIds))
            if (house.ClerkGet(clerk) is { state: AgentData.State.Rest } resting) resting.SetState(AgentData.State.Rest);
        EventController.Invoke(EnumEvent.OnDormChange);
    }
}

public sealed class DORM_UPGRADE_Handler : NetworkHandler<DORM_UPGRADE_Data>
{
    protected override void Handle(DORM_UPGRADE_Data d)
    {
        if (GameManager.selfGame._dorms.GetValueOrDefault(d.dormId) is { } room) room.lv = d.lv;
        EventController.Invoke(EnumEvent.OnDormChange);
        UIManager.ShowHint($"乐园容量增加到{GameManager.selfGame.ClerkCap}", 3);
    }
}

public sealed class DORM_SHIT_INFO_Handler : NetworkHandler<DORM_SHIT_INFO_Data>
{
    protected override void Handle(DORM_SHIT_INFO_Data d)
    {
        if (GameManager.selfGame._dorms.GetValueOrDefault(d.dormId) is { } room) room.shit = d.shit;
        EventController.Invoke(EnumEvent.OnDormChange);
    }
}

public sealed class DORM_UPDATE_SUPPLY_Handler : NetworkHandler<DORM_UPDATE_SUPPLY_Data>
{
    protected override void Handle(DORM_UPDATE_SUPPLY_Data d)
    {
        if (GameManager.selfGame._dorms.GetValueOrDefault(d.dormId) is not { } room) return;
        bool stays = room.items.TryGetValue($"{d.pos}", out var known) && known.itemId == d.itemId && d.remainNum > 0;
        if (d.remainNum > 0) room.items[$"{d.pos}"] = new() { itemId = d.itemId, remainNum = d.remainNum };
        else room.items.Remove($"{d.pos}");
        EventController.Invoke(EnumEvent.OnClerkRoomItemChange, d.dormId);
        if (!stays) EventController.Invoke(EnumEvent.OnDormChange);
    }
}

public sealed class DORM_FOOD_INFO_Handler : NetworkHandler<DORM_FOOD_ADD_Data>
{
    protected override void Handle(DORM_FOOD_ADD_Data d)
    {
        if (GameManager.selfGame._dorms.GetValueOrDefault(d.dormId) is { } room) (room.foodId, room.foodNum) = (d.foodId, d.foodNum);
        EventController.Invoke(EnumEvent.OnDormChange);
    }
}

/// <summary>Whoever is playing there makes room for the builders.</summary>
public sealed class DORM_BUILD_Handler : HouseHandler<DormBuildData>
{
    protected override void Handle(DormBuildData d)
    {
        GameManager.selfGame.SetDormBuild(d);
        if (d.bs == 1 && House._clerks.Values.FirstOrDefault(c => c.state == AgentData.State.Rest && c._actionPoint?.data.name == d.bt) is { } player) player.SetState(AgentData.State.Rest);
    }
}

public sealed class CLERK_DORM_ACT_Handler : NetworkHandler<CLERK_DORM_ACT_Data>
{
    protected override void Handle(CLERK_DORM_ACT_Data d)
    {
        EventController.Invoke(EnumEvent.OnClerkRestResult, d.sp);
        if (GameManager.selfGame.Apartment.ClerkGet(d.gid) is not { } clerk) return;
        UIManager.ShowHint(d.sp > 0 ? $"{clerk.Name}玩得很开心，体力 +{d.sp}" : clerk._sp >= clerk._spMax ? $"{clerk.Name}的体力是满的" : $"{clerk.Name}已经玩够了，过一会儿再来");
    }
}

partial class NetworkManager
{
    public void DormFoodAdd(int food, int portions, Action? done = null) => Request("DORM_FOOD_ADD", new DORM_FOOD_ADD_Data { dormId = CfgDorm.Main, foodId = $"{food}", foodNum = portions }, done);
    public void DormUpgradeFoodStorage(Action? done = null) => Request("DORM_UPGRADE_FOOD_STORAGE", new DORM_UPGRADE_Data { dormId = CfgDorm.Main }, done);
    public void DormUpgradeShitStorage(Action? done = null) => Request("DORM_UPGRADE_SHIT_STORAGE", new DORM_UPGRADE_Data { dormId = CfgDorm.Main }, done);
    public void DormUpgrade(string dorm, Action? done = null) => Request("DORM_UPGRADE", new DORM_UPGRADE_Data { dormId = dorm }, done);
    public void DormMoveIn(string clerk, string dorm) => Request("DORM_UPDATE_CLERK", new DORM_UPDATE_CLERK_Request { clerkGid = clerk, destDormId = dorm });
    public void DormMoveOut(string clerk, string dorm) => Request("DORM_UPDATE_CLERK", new DORM_UPDATE_CLERK_Request { clerkGid = clerk, srcDormId = dorm });
    public void DormAddSupply(string thing, int pos, Action? done = null) => Request("DORM_ADD_SUPPLY", new DORM_ADD_SUPPLY_Data { dormId = CfgDorm.Main, itemId = thing, pos = pos }, done);
    public void DormShitClean(string dorm, Action? done = null) => Request("DORM_SHIT_CLEAN", new DORM_UPGRADE_Data { dormId = dorm }, done);
    public void DormBuildLevelup(string what, List<string> clerks, Action? done = null) => Request("DORM_BUILD_LEVELUP", new DORM_BUILD_Request { dormId = CfgDorm.Main, bt = what, cids = clerks }, done);
    public void DormBuildClerk(string what, string clerk, Action? done = null) => Request("DORM_BUILD_CLERK", new DORM_BUILD_Request { dormId = CfgDorm.Main, bt = what, cid = clerk }, done);
    public void DormBuildDone(string what, Action? done = null) => Request("DORM_BUILD_DONE", new DORM_BUILD_Request { dormId = CfgDorm.Main, bt = what }, done);
    public void ClerkDormAct(string clerk) => Request("CLERK_DORM_ACT", new CLERK_FREE_Data { gid = clerk });
}
