using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Offers that come by themselves at the right moment, and go again after some hours.</summary>
public sealed class Bargains : Topic
{
    const int FirstLevel = 5;
    const long Minute = 60_000, Pause = 3 * 24 * 60 * Minute;
    /// <summary>Nobody is met with an offer at the door.</summary>
    const long Settled = 10 * Minute;

    sealed class Running
    {
        /// <summary>By goods, when each ends or ended.</summary>
        public OrderedDictionary<string, long> ends = [];
        public int level;
    }

    Running All => State<Running>("bargains");

    /// <summary>Since when the player is here.</summary>
    long since;

    internal long EndOf(string goods) => All.ends.GetValueOrDefault(goods);
    internal bool IsOn(CfgShopGoods goods) => goods.shopId != CfgShopGoods.Offers || EndOf(goods.goodsId) > Now;

    /// <summary>One offer at most for each occasion. It comes again some days after it has gone, until it is bought.</summary>
    internal void Begin(int trigger)
    {
        var rows = Server.Tables._cfgTriggerGoods.FindAll(row => row.trigger == trigger);
        if (Get<Level>().Reached < FirstLevel || rows.Exists(row => EndOf(row.goods) > Now)) return;
        if (rows.Find(row => (EndOf(row.goods) == 0 || EndOf(row.goods) + Pause <= Now) && Get<Shop>().IsLeft(row.goods)) is { } due) Bring(due);
    }

    public void Bring(CfgTriggerGoods offer)
    {
        All.ends[offer.goods] = Now + offer.retain * Minute;
        Get<Switches>().Unlock((Opens.Offer, offer.goods));
        Send("SHOP_OCCUR_GOODS_INFO", Get<Shop>().Record(offer.goods));
    }

    protected internal override void Tick()
    {
        if (since == 0) since = Now;
        if (Now - since > Settled) Begin(CfgTriggerGoods.Quiet);
        int level = Get<Level>().Reached;
        if (All.level == level) return;
        bool rose = All.level > 0;
        All.level = level;
        if (rose) Begin(CfgTriggerGoods.NewLevel);
    }

    [Login(LoginStage.Rest)]
    void SendAll() => Send("SHOP_OCCUR_GOODS_LIST", new SHOP_OCCUR_GOODS_LIST_Data { goods = [.. All.ends.Where(e => e.Value > Now).Select(e => Get<Shop>().Record(e.Key))] });
}
