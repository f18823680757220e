using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Words and hidden things that bring a gift, each so many times.</summary>
public sealed class GiftCodes : Topic
{
    const int Done = 0, Unknown = 2, Used = 4;

    OrderedDictionary<string, RedeemData> All => State<OrderedDictionary<string, RedeemData>>("codes");

    [Login(LoginStage.Rest)]
    void SendAll() => Send("REDEEM_ALL", new REDEEM_ALL_Data { all = [.. All.Values] });

    /// <summary>How often the player has come upon each hidden thing that has not brought its gift yet.</summary>
    OrderedDictionary<string, int> Finds => State<OrderedDictionary<string, int>>("finds");

    [Counts(Deed.EasterEggs)]
    int Found(string only) => All.Keys.Count(id => Server.Tables.GetCfgRedeem(id)?.content == "");

    /// <summary>The player has written a word, or come once more upon something hidden, which alone goes by its id and speaks for itself.</summary>
    [Request("REDEEM_GET")]
    void Redeem(REDEEM_GET_Data d)
    {
        if (Server.Tables.GetCfgRedeem(d.id) is { content: "" } hidden) Find(hidden);
        else Send("REDEEM_REWARD_RES", new REDEEM_REWARD_RES_Data { res = Server.Tables.GetCfgRedeemByText(d.id) is { } row ? Give(row) : Unknown });
    }

    void Find(CfgRedeem hidden)
    {
        if (All.ContainsKey(hidden.id)) return;
        int found = hidden.id == CfgRedeem.Reader ? Get<Stories>().ReadSoFar : Finds[hidden.id] = Finds.GetValueOrDefault(hidden.id) + 1;
        if (found < hidden.count) return;
        Finds.Remove(hidden.id);
        Give(hidden);
    }

    int Give(CfgRedeem row)
    {
        if (!All.TryGetValue(row.id, out var code)) All[row.id] = code = new() { i = row.id };
        if (row.maxNum > 0 && code.n >= row.maxNum) return Used;
        code.n++;
        Send("REDEEM_NUM", code);
        Get<Gifts>().Give(row.rewardId, RewardReason.REDEEM);
        return Done;
    }
}
