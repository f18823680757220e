using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Gifts for adverts: each kind so many times a day. A ticket spares the player the advert.</summary>
[Tells(Deed.Adverts)]
public sealed class Adverts : Topic
{
    const string Ticket = Coins.AdTickets;
    /// <summary>Tasks for those who watch many; they last as long as the cycle of that name.</summary>
    const string Ladder = "S5001";
    /// <summary>No film is over sooner.</summary>
    const long Shortest = 11_000;

    /// <summary>A little for those who had to wait longer, because their film could not be shown. It comes after the gift itself.</summary>
    string Fill => Server.Tables._cfgConstant.adFillId;
    const long Patience = 14_000;

    /// <summary>What is being watched, and since when.</summary>
    sealed class Watched { public string id = ""; public long since; }

    /// <summary>What was seen today, by kind.</summary>
    OrderedDictionary<string, AdvertData> Seen => Today<OrderedDictionary<string, AdvertData>>("adverts");

    Watched Playing => State<Watched>("advert");

    /// <summary>Goods are counted together, but each rests for itself.</summary>
    static string PauseOf(CfgAd ad, ADVERT_REWARD_Data d) => ad.id == CfgAd.Goods ? $"{ad.type}_{d.goodsId}" : ad.type;

    [Request("ADVERT_GET_ALL_INFO")]
    [Login(LoginStage.Rest, Daily = true)]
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
        Demand(ad != null && ad.id != Fill && IsDue(ad, d), "no advert now");
        (Playing.id, Playing.since) = (ad.id, Now);
        Send("ADVERT_PLAY", d);
    }

    CfgAd? Find(string id) => Server.Tables._cfgAd.Find(a => a.id == id);
    bool IsDue(CfgAd ad, ADVERT_REWARD_Data d) => (Seen.GetValueOrDefault(ad.type)?.num ?? 0) < ad.advertNum && Now >= (Seen.GetValueOrDefault(PauseOf(ad, d))?.ms ?? 0);

    [Request("ADVERT_REWARD")]
    void Reward(ADVERT_REWARD_Data d)
    {
        var ad = Find(d.adid);
        Demand(ad != null && IsDue(ad, d), "no advert now");
        if (d.giveup == 1)
        {
            if (ad.id == CfgAd.Chest) Get<Journeys>().TakeChest();
            return;
        }
        bool fill = ad.id == Fill;
        if (fill || d.skip != 1) Demand(Playing.id == ad.id && Now - Playing.since >= (fill ? Patience : Shortest), "nobody has watched it");
        else if (!Get<Regulars>().SparesAdverts) Get<Purse>().Pay(Ticket, 1);
        Playing.id = fill || d.skip == 1 ? "" : Fill;
        if (!fill) Get<Tasks>().Count(Deed.Adverts);
        Record(ad.type).num++;
        // The client's clock may lag by a moment: what needs no rest would seem to rest.
        if (ad.cd > 0) Record(PauseOf(ad, d)).ms = Now + ad.cd * 1000L;
        if (Topics.Adverts.TryGetValue(ad.id, out var gift)) gift.Run(Player, d, ad);
        else
        {
            Demand(ad.rewardId != "", $"{ad.id} brings nothing yet");
            Get<Gifts>().Give(ad.rewardId, RewardReason.ADVERT_PLAY);
        }
        SendAll();
    }

    AdvertData Record(string type) => Seen.TryGetValue(type, out var seen) ? seen : Seen[type] = new() { adtid = type };

    [Advert(CfgAd.Bananas)]
    void GiveBananas(ADVERT_REWARD_Data d, CfgAd ad) =>
        Get<Gifts>().Give([Gifts.Money(Purse.Bananas, Math.Clamp(d.banana, 0, Server.Tables._cfgConstant.advertBanana))], RewardReason.ADVERT_PLAY);
}
