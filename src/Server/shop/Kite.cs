using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The kite over the town lets a parcel fall: a few a day for nothing.</summary>
public sealed class Kite : Topic
{
    sealed class Parcels { public int num; }

    internal int Taken => Today<Parcels>("kite").num;

    [Request("ADVERT_FLYDOG_REWARD")]
    void Take(ADVERT_FLYDOG_REWARD_Data d)
    {
        var rules = Server.Tables._cfgConstant;
        Demand(Taken < rules.flydogFreeNum && rules.flydogRewards.Contains(d.rewardId), "no parcel for nothing");
        Today<Parcels>("kite").num++;
        Send("ADVERT_FLYDOG", new AdvertFlydogData { fdNum = Taken });
        Get<Gifts>().Give(d.rewardId, RewardReason.ADVERT_FLYDOG);
    }
}
