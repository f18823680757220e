using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Words and hidden things that bring a gift, each so many times.</summary>
public sealed class GiftCodes : Topic
{
    const int Done = 0, Unknown = 2, Used = 4;

    OrderedDictionary<string, RedeemData> All => State<OrderedDictionary<string, RedeemData>>("codes");

    [Login(LoginStage.Rest)]
    void SendAll() => Send("REDEEM_ALL", new REDEEM_ALL_Data { all = [.. All.Values] });

    [Request("REDEEM_GET")]
    void Redeem(REDEEM_GET_Data d)
    {
        int result = Try(d.id);
        // What the player comes upon by chance speaks for itself.
        if (result != Done || Server.Tables.GetCfgRedeem(d.id)?.content != "") Send("REDEEM_REWARD_RES", new REDEEM_REWARD_RES_Data { res = result });
    }

    int Try(string id)
    {
        if (Server.Tables.GetCfgRedeem(id) is not { } row) return Unknown;
        if (!All.TryGetValue(id, out var code)) All[id] = code = new() { i = id };
        if (row.maxNum > 0 && code.n >= row.maxNum) return Used;
        code.n++;
        Send("REDEEM_NUM", code);
        Get<Gifts>().Give(row.rewardId, RewardReason.REDEEM);
        return Done;
    }
}
