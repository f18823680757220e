using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Money and all that counts like it.</summary>
public sealed class Purse : Topic
{
    public const string Bananas = Coins.Bananas, Experience = Coins.Experience;

    OrderedDictionary<string, int> Amounts => State<OrderedDictionary<string, int>>("currencies");

    public int this[string id] => Amounts.GetValueOrDefault(id);

    public void Add(string id, int amount)
    {
        Demand(amount >= 0, "a gift below nothing");
        if (amount == 0) return;
        Set(id, (int)Math.Min(int.MaxValue, (long)this[id] + amount));
        if (id == Experience) Get<Level>().Rise();
    }

    public void Pay(string id, int price)
    {
        Demand(price >= 0 && this[id] >= price, $"{price} {id} asked, {this[id]} there");
        if (price > 0) Set(id, this[id] - price);
    }

    /// <summary>A price may be made up of money and things.</summary>
    public void Pay(IEnumerable<KeyValuePair<string, int>> price, int times = 1)
    {
        Demand(times > 0, "nothing is free by asking for none");
        foreach (var (id, amount) in price)
        {
            int all = checked(amount * times);
            if (Server.Tables.GetCurrencyProp(id) != "") Pay(id, all);
            else Get<Bag>().Take(id, all);
        }
    }

    void Set(string id, int amount)
    {
        Amounts[id] = amount;
        Send("CURRENCY_MULTI", new CURRENCY_MULTI_Data { multi = { [id] = amount } });
    }

    [Takes(CfgReward.Money)]
    void Take(CfgReward part) => Add(part.item, part.count);

    [Login(LoginStage.Purse)]
    internal void SendAll() => Send("CURRENCY_MULTI", new CURRENCY_MULTI_Data { multi = Amounts });
}
