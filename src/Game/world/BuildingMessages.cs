using Lamplight.Rules;

namespace Lamplight.Game;

// What stands in the areas: the server decides, the player asks.

public abstract class HouseHandler<T> : NetworkHandler<T>
{
    protected static ApartmentData House => GameManager.selfGame.Apartment;
    protected static EnumArea AreaOf(string areaId) => ConfigManager.Instance.GetCfgAreaEnum(areaId);
}

public sealed class BUILD_ALL_AREAS_Handler : HouseHandler<BUILD_ALL_AREAS_Data>
{
    protected override void Handle(BUILD_ALL_AREAS_Data d)
    {
        House._fcTheme = d.theme;
        foreach (var layout in d.areas) House.SetLayout(AreaOf(layout.areaId), layout.facilities);
    }
}

public sealed class BUILD_AREA_INFO_Handler : HouseHandler<LayoutFacilityData>
{
    protected override void Handle(LayoutFacilityData d) => House.SetLayout(AreaOf(d.areaId), d.facilities);
}

public sealed class BUILD_SET_Handler : HouseHandler<BUILD_SET_Data>
{
    protected override void Handle(BUILD_SET_Data d)
    {
        if (AreaOf(d.areaId) is not (not EnumArea.NONE and var area)) return;
        House.SetFacility(area, d.facility.cid, d.pos);
        EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)area);
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }
}

public sealed class BUILD_DEL_Handler : HouseHandler<BUILD_DEL_Data>
{
    protected override void Handle(BUILD_DEL_Data d)
    {
        if (House.GetFacilityData(d.areaId, d.pos) is not { } facility) return;
        House.RemoveFacility(facility);
        EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)facility.area);
    }
}

public sealed class BUILD_MOVE_TO_Handler : HouseHandler<BUILD_MOVE_TO_Data>
{
    /// <summary>At its new place a facility is whole again and has earned nothing yet.</summary>
    protected override void Handle(BUILD_MOVE_TO_Data d)
    {
        if (House.GetFacilityData(d.areaId, d.srcPos) is not { } facility) return;
        House.RemoveFacility(facility);
        House.SetFacility(facility.area, facility.id, d.destPos);
        EventController.Invoke(EnumEvent.OnAreaModuleChange, (int)facility.area);
    }
}

public sealed class BUILD_FACILITY_HP_Handler : HouseHandler<BUILD_FACILITY_HP_Data>
{
    protected override void Handle(BUILD_FACILITY_HP_Data d)
    {
        if (House.GetFacilityData(d.areaId, d.pos) is not { } facility) return;
        facility.hp = d.hp;
        EventController.Invoke(EnumEvent.OnFacilityChange, d.pos);
    }
}

public sealed class BUILD_FACILITY_BANANA_Handler : HouseHandler<BUILD_FACILITY_BANANA_Data>
{
    protected override void Handle(BUILD_FACILITY_BANANA_Data d)
    {
        foreach (var drop in d.drops)
        {
            if (House.GetFacilityData(drop.areaId, drop.pos) is not { } facility) continue;
            facility.drop = drop.M1;
            EventController.Invoke(EnumEvent.OnFacilityChange, drop.pos);
        }
    }
}

public sealed class APARTMENT_ALL_Handler : NetworkHandler<APARTMENT_ALL_Data>
{
    protected override void Handle(APARTMENT_ALL_Data d) => GameManager.selfGame._aptLvReach = d.reach.ToDictionary(r => int.Parse(r.Key), r => r.Value);
}

partial class NetworkManager
{
    static string IdOf(EnumArea area) => ConfigManager.Instance.GetCfgAreaID(area);

    /// <summary>Claims the rewards of some levels of the house.</summary>
    public void ApartmentReward(IEnumerable<int> levels, Action? done = null) => Request("APARTMENT_REWARD", new APARTMENT_REWARD_Data { lvs = [.. levels] }, done);

    public void BuildSetFacility(EnumArea area, IEnumerable<FacilityPos> pieces, Action? done = null, Action? ended = null) =>
        Request("BUILD_SET_FACILITY", new BUILD_SET_FACILITY_Data { areaId = IdOf(area), fps = [.. pieces] }, done, ended);

    public void BuildFacilityChangePos(EnumArea area, string from, string to, Action? done = null, Action? ended = null) =>
        Request("BUILD_FACILITY_MOVE_TO", new BUILD_FACILITY_CHANGE_POS_Data { areaId = IdOf(area), destPos = to, facilityType = 1, srcPos = from }, done, ended);

    public void BuildReturnFacility(EnumArea area, string pos, Action? done = null, Action? ended = null) =>
        Request("BUILD_RETURN_FACILITY", new FacilityAtData { areaId = IdOf(area), pos = pos }, done, ended);
    public void BuildRepairAll(IEnumerable<ApartmentDataFacilityData> worn, Action? done = null) =>
        Request("BUILD_REPAIR_ALL", new BUILD_REPAIR_ALL_Data { all = [.. worn.Select(f => new FacilityAtData { areaId = IdOf(f.area), pos = f.pos })] }, done);
    public void BuildRepairFacility(EnumArea area, string pos, Action? done = null) => Request("BUILD_REPAIR_FACILITY", new FacilityAtData { areaId = IdOf(area), pos = pos }, done);
    public void BuildPickBanana(EnumArea area, string pos, Action? done = null, Action? ended = null) =>
        Request("BUILD_PICK_BANANA", new FacilityAtData { areaId = IdOf(area), pos = pos }, done, ended, refusal: "收蕉的毛球先捡走了");
    public void BuildSetFacilityTheme(string theme, Action? done = null) => Request("BUILD_SET_FACILITY_THEME", new BUILD_SET_FACILITY_THEME_Data { theme = theme }, done);

    /// <summary>A lodger begins to use a facility. The player need not wait for that.</summary>
    public void BuildActionBegin(string lodger, ApartmentDataFacilityData facility) => Request("BUILD_ACTION_BEGIN", Use(lodger, facility), showWaiting: false);
    public void BuildActionEnd(string lodger, ApartmentDataFacilityData facility) => Request("BUILD_ACTION_END", Use(lodger, facility), showWaiting: false);

    static BUILD_ACTION_Data Use(string lodger, ApartmentDataFacilityData facility) => new() { lodgerId = lodger, areaId = IdOf(facility.area), pos = facility.pos };
}
