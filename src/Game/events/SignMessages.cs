using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The gifts of the first days; null until the server has told of them.</summary>
    public SignData? _signNewbee;
}

public sealed class SIGN_TOTAL_DAYS_Handler : NetworkHandler<SignData>
{
    protected override void Handle(SignData d)
    {
        if (d.aid is "" or SignData.Rookie) GameManager.selfGame._signNewbee = d;
        EventController.Invoke(EnumEvent.OnSignChange, d.aid);
    }
}

partial class NetworkManager
{
    public void SignTotalGetReward(int day, string aid, Action? done = null) =>
        Request("SIGN_TOTAL_GET_REWARD", new SIGN_TOTAL_GET_REWARD_Data { aid = aid, day = day }, done);
}
