using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The gifts of the first days; null until the server has told of them.</summary>
    public SignData? _signNewbee;
    public MonthSignData _signMonth = new();
}

public sealed class SIGN_TOTAL_DAYS_Handler : NetworkHandler<SignData>
{
    protected override void Handle(SignData d)
    {
        if (d.aid is "" or SignData.Rookie) GameManager.selfGame._signNewbee = d;
        else GameManager.selfGame._operate._signs[d.aid] = d;
        EventController.Invoke(EnumEvent.OnSignChange, d.aid);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

/// <summary>The gifts of the first days alone.</summary>
public sealed class SIGN_NEWBEE_DAYS_Handler : NetworkHandler<SignData>
{
    protected override void Handle(SignData d)
    {
        GameManager.selfGame._signNewbee = d;
        EventController.Invoke(EnumEvent.OnSignChange);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

public sealed class SIGN_MONTH_DAYS_Handler : NetworkHandler<MonthSignData>
{
    protected override void Handle(MonthSignData d)
    {
        GameManager.selfGame._signMonth = d;
        EventController.Invoke(EnumEvent.OnMonthSignChange);
        EventController.Invoke(EnumEvent.OnRedChange);
    }
}

partial class NetworkManager
{
    /// <summary>Each login brings it, too.</summary>
    public void SignTotalGetData(string aid, Action? done = null) => Request("SIGN_TOTAL_GET_DATA", new SIGN_TOTAL_GET_DATA_Data { aid = aid }, done);
    public void SignTotalGetReward(int day, string aid, Action? done = null) =>
        Request("SIGN_TOTAL_GET_REWARD", new SIGN_TOTAL_GET_REWARD_Data { aid = aid, day = day }, done);
    public void SignMonthGetData() => Request("SIGN_MONTH_GET_DATA", lasts: true);
    public void SignMonthGetReward() => Request("SIGN_MONTH_GET_REWARD");
}
