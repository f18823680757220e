using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class ADVERT_DRAW_ALL_Handler : NetworkHandler<AdvertDrawData>
{
    protected override void Handle(AdvertDrawData d) => (GameManager.selfGame._adAll ??= new()).ad = d;
}

public sealed class ADVERT_DRAW_FREE_Handler : NetworkHandler<AdvertDrawFreeData>
{
    protected override void Handle(AdvertDrawFreeData d)
    {
        if (GameManager.selfGame._adAll?.ad is not { } wheel) return;
        (wheel.num, wheel.nms) = (d.num, d.nms);
        EventController.Invoke(EnumEvent.OnAdTurntableDrawRefresh);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class ADVERT_DRAW_DM_Handler : NetworkHandler<AdvertDrawTimesData>
{
    protected override void Handle(AdvertDrawTimesData d)
    {
        GameManager.selfGame._adAll?.ad.dm = d.dm;
        EventController.Invoke(EnumEvent.OnAdTurntableDrawRefresh);
    }
}

public sealed class ADVERT_FLYDOG_Handler : NetworkHandler<AdvertFlydogData>
{
    protected override void Handle(AdvertFlydogData d) => GameManager.selfGame._adAll?.fdNum = d.fdNum;
}
