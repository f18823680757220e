using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Bag : Topic
{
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

    [Login(LoginStage.Purse)]
    void SendAll() => Send("ITEM_ALL", new SEND_ALL_ITEMS_Data { items = Items });
}
