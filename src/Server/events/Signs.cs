using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>A gift for each of the first days on which the player comes by. Who stays away for a while misses none.</summary>
public sealed class Signs : Topic
{
    const long Day = 24 * 60 * 60 * 1000;

    sealed class Seen { public long day; }

    SignData Rookie => State<SignData>("sign");
    Seen Last => State<Seen>("signday");

    List<CfgSign> Rows => Server.Tables.GetCfgSigns(SignData.Rookie);

    protected internal override void Tick()
    {
        long today = (Now + (long)Server.Zone.TotalMilliseconds) / Day;
        if (Last.day == today || Rookie.day > Rows.Count) return;
        Last.day = today;
        Rookie.day++;
        if (Rookie.day <= Rows.Count) Rookie.all[$"{Rookie.day}"] = 1;
        Tell();
    }

    [Login(LoginStage.Rest)]
    void Tell()
    {
        Rookie.aid = SignData.Rookie;
        Send("SIGN_TOTAL_DAYS", Rookie);
    }

    [Request("SIGN_TOTAL_GET_REWARD")]
    void Take(SIGN_TOTAL_GET_REWARD_Data d)
    {
        var row = Rows.Find(r => r.day == d.day);
        Demand(d.aid == SignData.Rookie && row != null && Rookie.IsWaiting(d.day), $"no gift waits for day {d.day}");
        Rookie.all[$"{d.day}"] = 2;
        Get<Gifts>().Give(row.reward, RewardReason.SIGN_TOTAL);
        Tell();
    }
}
