using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class BUILD_ALL_AREAS_Handler : NetworkHandler<BUILD_ALL_AREAS_Data>
{
    protected override void Handle(BUILD_ALL_AREAS_Data d) => GameManager.selfGame._facilities = d.areas;
}

public sealed class ROOM_ALL_Handler : NetworkHandler<SEND_ROOM_LIST_Data>
{
    protected override void Handle(SEND_ROOM_LIST_Data d) => GameManager.selfGame._rooms = d.rooms;
}

public sealed class LODGER_ALL_Handler : NetworkHandler<SEND_ALL_LODGERS_Data>
{
    protected override void Handle(SEND_ALL_LODGERS_Data d) => GameManager.selfGame._lodgers = d.lodgers;
}

public sealed class CLERK_ALL_Handler : NetworkHandler<AllClerkData>
{
    protected override void Handle(AllClerkData d) => GameManager.selfGame._clerks = d.clerks;
}

public sealed class WEATHER_UPDATE_Handler : NetworkHandler<WeatherData>
{
    protected override void Handle(WeatherData d) => GameManager.selfGame.ChangeWeather(d.weather);
}

public sealed class FATE_INFO_Handler : NetworkHandler<FATE_INFO_Data>
{
    protected override void Handle(FATE_INFO_Data d)
    {
        GameManager.selfGame._fate = d.fateIds;
        EventController.Invoke(EnumEvent.OnFateChange);
    }
}

public sealed class APARTMENT_ALL_Handler : NetworkHandler<APARTMENT_ALL_Data>
{
    protected override void Handle(APARTMENT_ALL_Data d) => GameManager.selfGame._aptLvReach = d.reach;
}

public sealed class WORK_ALL_Handler : NetworkHandler<WORK_ALL_Data>
{
    protected override void Handle(WORK_ALL_Data d) => GameManager.selfGame._workLevels = d.works;
}

public sealed class CLERK_ALL_WORKS_Handler : NetworkHandler<ClerkWorkData>
{
    protected override void Handle(ClerkWorkData d) => GameManager.selfGame._posts = d.works;
}
