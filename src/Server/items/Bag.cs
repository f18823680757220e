using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Bag : Topic
{
    /// <summary>The shop takes things back for a part of their price.</summary>
    const int SoldFor = 4;

    OrderedDictionary<string, int> Items => State<OrderedDictionary<string, int>>("items");

    public int this[string id] => Items.GetValueOrDefault(id);

    public void Add(string id, int count)
    {
        Demand(count >= 0, "a gift below nothing");
        Set(id, (int)Math.Min(int.MaxValue, (long)this[id] + count));
    }

    public void Take(string id, int count)
    {
        Demand(count >= 0 && this[id] >= count, $"{count} {id} asked, {this[id]} there");
        Set(id, this[id] - count);
    }

    void Set(string id, int count)
    {
        if (count > 0) Items[id] = count;
        else Items.Remove(id);
        Send("ITEM_NUM", new ITEM_NUM_Data { t = id, n = count });
    }

    /// <summary>A snack has a price of its own; of everything else the shop pays a quarter.</summary>
    [Request("ITEM_SELL")]
    void Sell(ITEM_SELL_Data d)
    {
        var reward = new PendingRewardData();
        foreach (var (id, count) in d.map)
        {
            var (currency, price) = Server.Tables.GetCfgFoodDetail(id) is { sellNum: [var each, ..] } food ? (food.sellCur, each)
                : ("M1", (Server.Tables.GetCfgProp(id)?.value ?? 0) / SoldFor);
            Demand(count > 0 && price > 0, $"{id} cannot be sold");
            Take(id, count);
            reward.T1[currency] = reward.T1.GetValueOrDefault(currency) + checked(price * count);
        }
        Get<Gifts>().Give(reward, RewardReason.ITEM_SELL_GULU);
    }

    [Login(LoginStage.Purse)]
    internal void SendAll() => Send("ITEM_ALL", new SEND_ALL_ITEMS_Data { items = Items });
}
