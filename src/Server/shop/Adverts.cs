using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Gifts for adverts: each kind so many times a day. A ticket spares the player the advert.</summary>
[Tells(Deed.Adverts)]
public sealed class Adverts : Topic
{
    const string Ticket = "M16";
    /// <summary>Tasks for those who watch many; they last as long as the cycle of that name.</summary>
    const string Ladder = "S5001";
    /// <summary>No film is over sooner.</summary>
    const long Shortest = 11_000;

    /// <summary>What is being watched, and since when.</summary>
    sealed class Watched { public string id = ""; public long since; }

    /// <summary>What was seen today, by kind.</summary>
    OrderedDictionary<string, AdvertData> Seen => Today<OrderedDictionary<string, AdvertData>>("adverts");

    Watched Playing => State<Watched>("advert");

    [Request("ADVERT_GET_ALL_INFO")]
    [Login(LoginStage.Rest)]
    void SendAll() => Send("ADVERT_ALL", new AdvertAllData
    {
        all = [.. Seen.Values],
        fdNum = Get<Kite>().Taken,
        ad = Get<Wheel>().Record,
        aa = new() { group = Ladder, bms = Get<Cycles>().BeginOf(Ladder), ems = Get<Cycles>().EndOf(Ladder) },
    });

    [Request("ADVERT_PLAY")]
    void Play(ADVERT_REWARD_Data d)
    {
        var ad = Find(d.adid);
        Demand(ad != null && IsDue(ad), "no advert now");
        (Playing.id, Playing.since) = (ad.id, Now);
        Send("ADVERT_PLAY", d);
    }

    CfgAd? Find(string id) => Server.Tables._cfgAd.Find(a => a.id == id);
    bool IsDue(CfgAd ad) => !Seen.TryGetValue(ad.type, out var seen) || seen.num < ad.advertNum && Now >= seen.ms;

    [Request("ADVERT_REWARD")]
    void Reward(ADVERT_REWARD_Data d)
    {
        var ad = Find(d.adid);
        Demand(ad != null && IsDue(ad), "no advert now");
        if (d.giveup == 1) return;
        if (d.skip != 1) Demand(Playing.id == ad.id && Now - Playing.since >= Shortest, "nobody has watched it");
        else if (!Get<Regulars>().SparesAdverts) Get<Purse>().Pay(Ticket, 1);
        Playing.id = "";
        Get<Tasks>().Count(Deed.Adverts);
        int num = (Seen.GetValueOrDefault(ad.type)?.num ?? 0) + 1;
        Seen[ad.type] = new() { adtid = ad.type, num = num, ms = Now + ad.cd * 1000L };
        if (Topics.Adverts.TryGetValue(ad.id, out var gift)) gift.Run(Player, d, ad);
        else
        {
            Demand(ad.rewardId != "", $"{ad.id} brings nothing yet");
            Get<Gifts>().Give(ad.rewardId, RewardReason.ADVERT_PLAY);
        }
        SendAll();
    }

    [Advert("ADP002")]
    void GiveBananas(ADVERT_REWARD_Data d, CfgAd ad) =>
        Get<Gifts>().Give([Gifts.Money(Purse.Bananas, Math.Clamp(d.banana, 0, Server.Tables._cfgConstant.advertBanana))], RewardReason.ADVERT_PLAY);
}
