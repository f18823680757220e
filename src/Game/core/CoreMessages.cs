using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class TIME_GAME_MS_Handler : NetworkHandler<GameTimeData>
{
    protected override void Handle(GameTimeData d)
    {
        GameManager.selfGame._cycleData = new(d.cycMap);
        GameManager.selfGame._serverTimeOffset = -d.offset;
        GameManager.selfGame.SetTime(d.gameMs, d.nowTime, GameManager.network.ArrivedAt);
        // At a friend's it is as late, also when the window was minimised there.
        GameManager.Instance._visitGame?.SetTime(d.gameMs, d.nowTime, GameManager.network.ArrivedAt);
        Updates.Move(d.patchWsUrls);
    }
}

public sealed class CURRENCY_MULTI_Handler : NetworkHandler<CURRENCY_MULTI_Data>
{
    protected override void Handle(CURRENCY_MULTI_Data d)
    {
        foreach (var (id, amount) in d.multi) GameManager.selfGame._purse[id] = amount;
    }
}

public sealed class CURRENCY_DAY_Handler : NetworkHandler<CURRENCY_MULTI_Data>
{
    protected override void Handle(CURRENCY_MULTI_Data d)
    {
        foreach (var (id, amount) in d.multi)
        {
            GameManager.selfGame._purse.SetCurrencyDay(id, amount);
            EventController.Invoke(EnumEvent.OnCurrencyChange, id);
        }
    }
}

public sealed class SWITCH_INFO_Handler : NetworkHandler<OrderedDictionary<string, List<string>>>
{
    protected override void Handle(OrderedDictionary<string, List<string>> d)
    {
        bool closed = false;
        foreach (var (type, ids) in d) closed |= GameManager.selfGame._switchData.ReplaceSwitch(type, ids);
        if (closed) EventController.Invoke(EnumEvent.OnSwitchChange);
    }
}

/// <summary>Something has just been opened.</summary>
public sealed class SWITCH_UPDATE_INFO_Handler : NetworkHandler<OrderedDictionary<string, List<string>>>
{
    protected override void Handle(OrderedDictionary<string, List<string>> d)
    {
        foreach (var (type, ids) in d)
        {
            GameManager.selfGame._switchData.SetSwitch(type, ids);
            if (type == Opens.Lamp) UIGodZhanling.Show();
            if (type == Opens.Keepsake) foreach (var id in ids) GameManager.storage.RecordLodgerCollection(id);
            if (type == Opens.SeenAction) foreach (var id in ids) TellHabit(id);
            foreach (var id in ids) EventController.Invoke(EnumEvent.OnSwitchUnlock, id);
        }
        EventController.Invoke(EnumEvent.OnSwitchChange);
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
    }

    static void TellHabit(string id)
    {
        if (ConfigManager.Instance.GetCfgLodgerSpeicalAction(id) is { } habit && ConfigManager.Instance.GetCfgLodger(habit.lodger) is { } lodger)
            NoticeHint.Show(lodger, "发现了{0}的特殊行为", habit.Key("text"));
    }
}
