using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class TIME_GAME_MS_Handler : NetworkHandler<GameTimeData>
{
    protected override void Handle(GameTimeData d)
    {
        GameManager.selfGame._cycleData = new(d.cycMap);
        GameManager.selfGame._serverTimeOffset = (int)(-d.offset / 3_600_000);
        GameManager.selfGame.SetTime(d.gameMs, d.nowTime, App.Current.Clock.UnixMs);
    }
}

public sealed class CURRENCY_MULTI_Handler : NetworkHandler<CURRENCY_MULTI_Data>
{
    protected override void Handle(CURRENCY_MULTI_Data d)
    {
        foreach (var (id, amount) in d.multi) GameManager.selfGame.SetCurrency(id, amount);
    }
}

public sealed class SWITCH_INFO_Handler : NetworkHandler<OrderedDictionary<string, List<string>>>
{
    protected override void Handle(OrderedDictionary<string, List<string>> d)
    {
        foreach (var (type, ids) in d) GameManager.selfGame._switchData.SetSwitch(type, ids);
        EventController.Invoke(EnumEvent.OnSwitchChange);
    }
}

partial class NetworkManager
{
    public void GetGameTime(Action? done = null) => Request("GET_GAME_TIME", done: done, showWaiting: false);
}
