using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Money and all that counts like it.</summary>
public sealed class Purse : Topic
{
    OrderedDictionary<string, int> Amounts => State<OrderedDictionary<string, int>>("currencies");

    public int this[string id] => Amounts.GetValueOrDefault(id);

    public void Add(string id, int amount)
    {
        Demand(amount >= 0, "a gift below nothing");
        Set(id, (int)Math.Min(int.MaxValue, (long)this[id] + amount));
    }

    public void Pay(string id, int price)
    {
        Demand(price >= 0 && this[id] >= price, $"{price} {id} asked, {this[id]} there");
        Set(id, this[id] - price);
    }

    void Set(string id, int amount)
    {
        Amounts[id] = amount;
        Send("CURRENCY_MULTI", new CURRENCY_MULTI_Data { multi = { [id] = amount } });
    }

    protected internal override void Got(CfgReward part) { if (part.rewardType == "T1") Add(part.item, part.count); }

    [Login(LoginStage.Purse)]
    void SendAll() => Send("CURRENCY_MULTI", new CURRENCY_MULTI_Data { multi = Amounts });
}
