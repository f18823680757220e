using Lamplight.Rules;

namespace Lamplight.Server;

[Tells(Deed.Sales)]
public sealed class Bag : Topic
{
    OrderedDictionary<string, int> Items => State<OrderedDictionary<string, int>>("items");

    public int this[string id] => Items.GetValueOrDefault(id);

    public void Add(string id, int count)
    {
        Demand(count >= 0, "a gift below nothing");
        // Coins that were packed among the things: nobody could pay with them from here.
        if (Server.Tables.GetCurrencyProp(id) != "") Get<Purse>().Add(id, count);
        else Set(id, (int)Math.Min(int.MaxValue, (long)this[id] + count));
    }

    public void Take(string id, int count)
    {
        Demand(count >= 0 && this[id] >= count, $"{count} {id} asked, {this[id]} there");
        Set(id, this[id] - count);
    }

    /// <summary>A dish has a price of its own; everything else goes to the pedlar.</summary>
    [Request("ITEM_SELL")]
    void Sell(ITEM_SELL_Data d)
    {
        var price = new List<CfgReward>();
        foreach (var (id, count) in d.map)
        {
            var (currency, each) = Server.Tables.GetCfgFoodDetail(id) is { sellNum: [var dish, ..] } food ? (food.sellCur, dish)
                : (Purse.Bananas, Server.Tables.GetCfgProp(id)?.Resale ?? 0);
            Demand(each > 0 && count > 0, $"nobody buys {id}");
            Take(id, count);
            if (Server.Tables.GetCfgFoodDetail(id) != null) Get<Tasks>().Count(Deed.Sales, count, id);
            price.Add(Gifts.Money(currency, checked(each * count)));
        }
        Get<Gifts>().Give(price, RewardReason.ITEM_SELL_GULU);
    }

    void Set(string id, int count)
    {
        if (count > 0) Items[id] = count;
        else Items.Remove(id);
        Send("ITEM_NUM", new ITEM_NUM_Data { t = id, n = count });
    }

    [Takes(CfgReward.Thing)]
    void Take(CfgReward part) => Add(part.item, part.count);

    [Login(LoginStage.Purse)]
    internal void SendAll() => Send("ITEM_ALL", new SEND_ALL_ITEMS_Data { items = Items });
}
