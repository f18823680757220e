using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class LODGER_ALL_Handler : NetworkHandler<SEND_ALL_LODGERS_Data>
{
    protected override void Handle(SEND_ALL_LODGERS_Data d)
    {
        var house = GameManager.selfGame.Apartment;
        foreach (var gone in house.GetAllLiveInLodgers().Where(l => !d.lodgers.Exists(told => told.lid == l.template)).ToList()) house.LodgerRemove(gone.templateID);
        house.SetLodgers(d.lodgers);
    }
}

public sealed class CLERK_ALL_Handler : NetworkHandler<AllClerkData>
{
    protected override void Handle(AllClerkData d)
    {
        var house = GameManager.selfGame.Apartment;
        foreach (var gone in house._clerks.Keys.Except(d.clerks.Select(c => c.gid)).ToList()) house.ClerkRemove(gone);
        foreach (var told in d.clerks)
        {
            ClerkNames.Choose(told, GameManager.selfGame.NameBefore(told.gid));
            house.ClerkAdd(told.cid, told.gid, final: true, AgentData.State.Rest).Set(told);
        }
    }
}

public sealed class WORK_ALL_Handler : NetworkHandler<WORK_ALL_Data>
{
    protected override void Handle(WORK_ALL_Data d) => GameManager.selfGame._work.Init(d.works, d.collect);
}

public sealed class CLERK_ALL_WORKS_Handler : NetworkHandler<ClerkWorkData>
{
    protected override void Handle(ClerkWorkData d)
    {
        var house = GameManager.selfGame.Apartment;
        house._works.Clear();
        foreach (var (post, gid) in d.works)
            if (Enum.TryParse<WorkType>(post, out var work)) house._works[work] = gid;
        GameManager.selfGame._work.Assign(house._works);
    }
}

public sealed class WEATHER_UPDATE_Handler : NetworkHandler<WeatherData>
{
    protected override void Handle(WeatherData d)
    {
        if (ConfigManager.Instance.GetCfgWeather(d.weather) != null) GameManager.selfGame.ChangeWeather(d.weather);
        else Log.Warning("缺少天气配置，配置ID： " + d.weather);
    }
}

public sealed class FATE_INFO_Handler : NetworkHandler<FATE_INFO_Data>
{
    protected override void Handle(FATE_INFO_Data d)
    {
        GameManager.selfGame._fate = d.fateIds;
        EventController.Invoke(EnumEvent.OnFateChange);
    }
}
