using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Gifts for adverts: each kind so many times a day. A ticket spares the player the advert.</summary>
public sealed class Adverts : Topic
{
    const string Round = "SHOP_D", Ticket = "M16", ForRecipe = "ADP001", ForBananas = "ADP002", ForGoods = "ADP003", ForNewGoods = "ADP008", ForPlants = "ADP009";

    public sealed class Seen
    {
        public long end;
        public OrderedDictionary<string, AdvertData> kinds = [];
    }

    Seen Today
    {
        get
        {
            var seen = State<Seen>("adverts");
            if (Get<Cycles>().EndOf(Round) is var end && seen.end != end) (seen.end, seen.kinds) = (end, []);
            return seen;
        }
    }

    [Request("ADVERT_GET_ALL_INFO")]
    void SendAll() => Send("ADVERT_ALL", new AdvertAllData { all = [.. Today.kinds.Values] });

    [Request("ADVERT_PLAY")]
    void Play(ADVERT_REWARD_Data d)
    {
        Demand(Find(d.adid) is { } ad && IsDue(ad), "no advert now");
        Send("ADVERT_PLAY", d);
    }

    CfgAd? Find(string id) => Server.Tables._cfgAd.Find(a => a.id == id);
    bool IsDue(CfgAd ad) => !Today.kinds.TryGetValue(ad.type, out var seen) || seen.num < ad.advertNum && Now >= seen.ms;

    [Request("ADVERT_REWARD")]
    void Reward(ADVERT_REWARD_Data d)
    {
        var ad = Find(d.adid);
        Demand(ad != null && IsDue(ad), "no advert now");
        if (d.giveup == 1) return;
        if (d.skip == 1) Get<Purse>().Pay(Ticket, 1);
        Get<Tasks>().Count(Deed.Adverts);
        int num = (Today.kinds.GetValueOrDefault(ad.type)?.num ?? 0) + 1;
        Today.kinds[ad.type] = new() { adtid = ad.type, num = num, ms = Now + ad.cd * 1000L };
        switch (ad.id)
        {
            case ForRecipe: Get<Recipes>().MakeFree(d.recipeId); break;
            case ForBananas: Get<Gifts>().Give([Gifts.Money(Purse.Bananas, Math.Clamp(d.banana, 0, Server.Tables._cfgConstant.advertBanana))], RewardReason.ADVERT_PLAY); break;
            case ForGoods: Get<Shop>().BuyForAdvert(d.goodsId); break;
            case ForNewGoods: Get<Shop>().RefreshForAdvert(d.shopId); break;
            case ForPlants: Get<Garden>().Hurry(Server.Random.Next(ad.minute[0], ad.minute[1])); break;
            default:
                Demand(ad.rewardId != "", $"{ad.id} brings nothing yet");
                Get<Gifts>().Give(ad.rewardId, RewardReason.ADVERT_PLAY);
                break;
        }
        SendAll();
    }
}
