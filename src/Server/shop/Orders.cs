using System.Security.Cryptography;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// What the player wants to pay real money for. The cashier is one for tests: whoever holds an order may call it paid.
/// Therefore it serves only who plays on the server's own machine.
/// </summary>
public sealed class Orders : Topic
{
    const int MostKept = 20;
    const string Paid = "";

    /// <summary>The last orders and their goods.</summary>
    OrderedDictionary<string, string> Kept => State<OrderedDictionary<string, string>>("orders");

    internal bool IsOpen => Player.Session is { Address: "" };

    [Request("BM_GEN_ORDER")]
    void Order(BM_GEN_ORDER_Data d)
    {
        Demand(Server.Tables.GetCfgShopGoods(d.goodsId) is { IsRmd: true } goods && Get<Shop>().IsForSale(goods), $"{d.goodsId} is not sold for money");
        Demand(IsOpen, "nothing is sold for money here");
        var id = $"{Player.Uid}-{Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8))}";
        Kept[id] = d.goodsId;
        if (Kept.Count > MostKept) Kept.RemoveAt(0);
        Send("BM_GEN_ORDER", new OrderData { id = id });
    }

    /// <summary>The money is there: the player gets his goods, once.</summary>
    internal static bool Pay(ServerCore server, string order) =>
        server.Find(order.Split('-')[0]) is { } player && server.Work("order " + order, () => player.Get<Orders>().Pay(order));

    void Pay(string order)
    {
        Demand(Kept.TryGetValue(order, out var id), "no such order");
        // Who has not heard the answer says it again.
        if (id == Paid) return;
        var goods = Server.Tables.GetCfgShopGoods(id);
        Demand(goods != null, $"{id} is not sold any more");
        Kept[order] = Paid;
        Get<Regulars>().Pay(goods.costMoney);
        Get<Shop>().Sell(goods);
    }
}
