using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Something about the player's cars, also while he looks at somebody else's house.</summary>
public abstract class ExploreHandler<T> : NetworkHandler<T>
{
    protected static ExploreData Explore => GameManager.selfGame._exploreData;

    /// <summary>A team knows how to make something new.</summary>
    protected static void TellRecipes(RewardReport found)
    {
        foreach (var recipe in found.MATERIAL_RECIPE.Keys.Select(ConfigManager.Instance.GetCfgRecipe).OfType<CfgRecipe>()) NoticeHint.Show(recipe);
    }

    /// <summary>Stories that a team has come upon carry a mark until the player has opened them.</summary>
    protected static void NoteStories(CarrierInfo car)
    {
        foreach (var story in car.Waiting.Select(e => e.Reading).OfType<CfgCollection>())
            if (!GameManager.storage.IsExploreStoryRead(story.id)) GameManager.storage.RecordExploreStory(story.id);
    }
}

public sealed class ADV_CAR_ALL_Handler : ExploreHandler<ADV_CAR_ALL_Data>
{
    protected override void Handle(ADV_CAR_ALL_Data d)
    {
        Explore._allCars = d.all;
        EventController.Invoke(EnumEvent.OnExploreCarAdd);
    }
}

public sealed class ADV_CAR_ADD_Handler : ExploreHandler<ADVCarData>
{
    protected override void Handle(ADVCarData d)
    {
        Explore.UpdateCarData(d);
        EventController.Invoke(EnumEvent.OnExploreCarAdd);
    }
}

public sealed class ADV_CAR_UPGRADE_Handler : ExploreHandler<ADVCarData>
{
    protected override void Handle(ADVCarData d)
    {
        Explore.UpdateCarData(d);
        EventController.Invoke(EnumEvent.OnExploreCarUpgrade);
    }
}

public sealed class ADV_CAR_OUT_Handler : ExploreHandler<ADV_OUT_Data>
{
    protected override void Handle(ADV_OUT_Data d)
    {
        Explore.ResetCarrier(d);
        EventController.Invoke(EnumEvent.OnStationCarLeave, d.cid);
    }
}

public sealed class ADV_OUT_ALL_Handler : ExploreHandler<ADV_OUT_ALL_Data>
{
    protected override void Handle(ADV_OUT_ALL_Data d)
    {
        Explore._carrierMap.Clear();
        foreach (var car in d.all)
        {
            NoteStories(Explore.ResetCarrier(car));
            // It may have happened while the player was away.
            if (car.ses.Count > 0) GameManager.storage.RecordExploreEvent(car.cid);
        }
    }
}

public sealed class ADV_OUT_DEL_Handler : ExploreHandler<ADV_OUT_DEL_Data>
{
    protected override void Handle(ADV_OUT_DEL_Data d)
    {
        Explore._carrierMap.Remove(d.cid);
        EventController.Invoke(EnumEvent.OnStationCarDelete, d.cid);
    }
}

public sealed class ADV_OUT_EVENTS_Handler : ExploreHandler<ADV_OUT_EVENTS_Data>
{
    protected override void Handle(ADV_OUT_EVENTS_Data d)
    {
        foreach (var e in d.evs) Explore.UpdateCarrierEvent(d.cid, e, first: true);
        if (d.st > 0 && Explore.GetCarByID(d.cid) is { } car) car.status = d.st;
        EventController.Invoke(EnumEvent.OnExploreEventCome, d.cid);
    }
}

public sealed class ADV_OUT_NEW_EVENT_Handler : ExploreHandler<ADV_OUT_NEW_EVENT_Data>
{
    const string Area = "S6,";

    protected override void Handle(ADV_OUT_NEW_EVENT_Data d)
    {
        Explore.UpdateCarrierEvent(d.cid, d.ne, first: false);
        TellRecipes(d.ne.nr);
        if (d.ne.nr.T7.Keys.LastOrDefault(id => id.StartsWith(Area)) is { } area) Explore._areaUnlock = area[Area.Length..];
        if (Explore.GetCarByID(d.cid) is { } car && ConfigManager.Instance.GetCfgExploreEvent(d.ne.eid) is { } row)
        {
            if (row.IsFight && d.fd.Count > 0) ShowFight(car, row, d);
            else if (row.SpecialShow) GameManager.storage.RecordExploreEvent(d.cid);
            TellNews(row, d.ne);
        }
        EventController.Invoke(EnumEvent.OnExploreEventCome, d.cid);
        EventController.Invoke(EnumEvent.OnStationRedRefresh, d.cid);
    }

    static void ShowFight(CarrierInfo car, CfgExploreEvent row, ADV_OUT_NEW_EVENT_Data d)
    {
        // Whoever runs off in this very fight has fought, too.
        var fighters = car.clerks.FindAll(id => d.ne.dif.GetValueOrDefault(id)?.lost > 0 || car.Team.Exists(c => c.gID == id));
        UIExploreBattle.Show(new(fighters, car.mapInfo.areaId, row.bossId, d.fd, d.ne.ret == ADV_OUT_EVENT_Data.Won, d.ne.nr.Props));
    }

    static void TellNews(CfgExploreEvent row, ADV_OUT_EVENT_Data e)
    {
        if (row.IsErrand && e.ret == ADV_OUT_EVENT_Data.Won && e.nr.Props is { Count: > 0 } thanks)
            UIManager.ShowHint($"{string.Join("、", thanks.Select(p => $"{ConfigManager.Instance.GetCfgProp(p.itemType)?.Name}×{p.itemNum}"))}装上车了，收获时一起卸", 4);
        // What lies behind an opponent would tell how the fight ends, and the first one the lesson tells of.
        else if (UIExploreBattle.Shown == null && !UIManager.IsTutorial(EnumTutorial.Explore) && row.News(e.ret) is { } news) UIManager.ShowHint(GameTexts.ToColoredString(news), 3);
    }
}

public sealed class ADV_OUT_NEW_LOCATE_Handler : ExploreHandler<ADV_OUT_NEW_LOCATE_Data>
{
    protected override void Handle(ADV_OUT_NEW_LOCATE_Data d)
    {
        if (Explore.GetCarByID(d.cid) is not { } car) return;
        car.mapInfo.Set(d.loc);
        car.status = d.st;
        EventController.Invoke(EnumEvent.OnExploreLocateChange, d.cid);
        if (car.IsOver) UIManager.ShowHint(GameTexts.ToColoredString($"[{ConfigManager.Instance.GetCfgCarrier(d.cid)?.Name}]返回探险营地了"), 3);
        EventController.Invoke(EnumEvent.OnStationRedRefresh, d.cid);
    }
}

public sealed class ADV_OUT_IA_EV_ALL_Handler : ExploreHandler<ADV_OUT_IA_EV_ALL_Data>
{
    protected override void Handle(ADV_OUT_IA_EV_ALL_Data d)
    {
        if (Explore.GetCarByID(d.cid) is { } car)
        {
            (car.bosses, car.ses) = (d.ies, d.ses);
            NoteStories(car);
        }
        EventController.Invoke(EnumEvent.OnExploreIAEventChange, d.cid);
    }
}

public sealed class ADV_OUT_TOTAL_REWARDS_Handler : ExploreHandler<ADV_OUT_TOTAL_REWARDS_Data>
{
    protected override void Handle(ADV_OUT_TOTAL_REWARDS_Data d)
    {
        if (Explore.GetCarByID(d.cid) is { } car) car.totalRewards = d.trs;
        EventController.Invoke(EnumEvent.OnStationRedRefresh, d.cid);
    }
}

public sealed class ADV_TREASURE_BOX_Handler : ExploreHandler<ADV_TREASURE_BOX_Data>
{
    protected override void Handle(ADV_TREASURE_BOX_Data d)
    {
        foreach (var car in Explore._carrierMap.Values) car._chest = car.carId == d.cid || d.cid != "" && car._chest;
        EventController.Invoke(EnumEvent.OnAdRewarded);
    }
}

public sealed class ADV_GLOBAL_EVENT_Handler : ExploreHandler<ADV_GLOBAL_EVENT_Data>
{
    protected override void Handle(ADV_GLOBAL_EVENT_Data d)
    {
        if (ConfigManager.Instance.GetCfgExploreEvent(d.eid) is not { } row) return;
        if (d.ret == ADV_OUT_EVENT_Data.Waits) Explore.AddGlobalEvent(row);
        else if (d.ret == ADV_OUT_EVENT_Data.Won) Explore.RemoveGlobalEvent(row.mapId);
        TellRecipes(d.nr);
        if (d.ret == ADV_OUT_EVENT_Data.Won && row.IsDiscovery && row.Somebody == null) Discoveries.Look(row);
        if (d.fd.Count > 0) UIExploreBattle.Show(new([.. Explore._globalEventCats], row.areaId, row.bossId, d.fd, d.ret == ADV_OUT_EVENT_Data.Won, d.nr.Props));
        EventController.Invoke(EnumEvent.OnExploreGlobalEventChange, row.mapId);
    }
}

partial class NetworkManager
{
    public void AdvCarOut(string area, string car, List<string> clerks, List<string> items, Action? done = null) =>
        Request("ADV_CAR_OUT", new ADV_CAR_OUT_Data { aid = area, cid = car, clerks = clerks, items = items }, done);

    public void AdvOutRecall(string car, Action? done = null) => Request("ADV_OUT_RECALL", new ADV_OUT_RECALL_Data { cid = car }, done);

    /// <summary>Brings a car home at once, or unloads one that is there.</summary>
    public void AdvOutFinish(string car, AdvRecallWayEnum way = AdvRecallWayEnum.NORMAL, Action? done = null) =>
        Request("ADV_OUT_FINISH", new ADV_OUT_FINISH_Data { cid = car, way = way }, done);

    public void AdvOutGetEvents(string car, Action? done = null) => Request("ADV_OUT_GET_EVENTS", new ADV_OUT_GET_EVENTS_Data { cid = car }, done);
    public void AdvOutGetReward(string car, Action? done = null) => Request("ADV_OUT_GET_REWARD", new ADV_OUT_GET_REWARD_Data { cid = car }, done);
    public void AdvOutFight(string car, string point) => Request("ADV_OUT_FIGHT", new ADV_OUT_FIGHT_Data { cid = car, pid = point });

    /// <summary>The player has looked at something that was found, or has answered somebody.</summary>
    public void AdvOutInteract(string car, string id, bool yes, Action? done = null) =>
        Request("ADV_OUT_INTERACT", new ADV_OUT_INTERACT_Data { cid = car, eid = id, suc = yes ? 1 : 0 }, done);

    public void AdvGlobalFight(string id, List<string> clerks, Action? done = null) => Request("ADV_OUT_INTERACT", new ADV_OUT_INTERACT_Data { eid = id, clerkIds = clerks }, done);
    public void RaftStart(string clerk, Action? done = null) => Request("ADV_RAFT_START", new RAFT_START_Data { clerkId = clerk }, done);

    public void AdvCarUpgradeSpeed(string car, int level, Action? done = null) => Request("ADV_CAR_UPGRADE_SPEED", new ADV_CAR_UPGRADE_Data { cid = car, lv = level }, done);
    public void AdvCarUpgradeTerrain(string car, int level, Action? done = null) => Request("ADV_CAR_UPGRADE_TERRAIN", new ADV_CAR_UPGRADE_Data { cid = car, lv = level }, done);
    public void AdvCarUpgradeItemCap(string car, int level, Action? done = null) => Request("ADV_CAR_UPGRADE_ITEM_CAP", new ADV_CAR_UPGRADE_Data { cid = car, lv = level }, done);
}
