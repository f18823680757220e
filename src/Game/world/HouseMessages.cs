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
