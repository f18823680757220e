using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Buys goods for real money: the server writes an order, the cashier takes the money, and the server sends the goods.
/// The game itself never decides that something is paid.
/// </summary>
public static class GamePay
{
    const string Failed = "支付失败";

    sealed class Answer { public int status = -1; }

    public static void ShowPay(string goodsId) { if (ConfigManager.Instance.GetCfgShopGoods(goodsId) is { } goods) ShowPay(goods); }

    /// <summary>Buys one at once, for real money or for what it costs in the game. Who has too little is told so.</summary>
    public static void Buy(CfgShopGoods goods, Action? done = null)
    {
        if (goods.IsRmd)
        {
            done?.Invoke();
            ShowPay(goods);
        }
        else if (GameManager.selfGame.MoneyCheck(goods.needCurrencyMap)) GameManager.network.ShopBuyGoodS(goods.goodsId, 1, done);
        else if (goods.CurrencyID == Coins.Diamonds) UIDiamondShortage.Show(null);
        else UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(goods.CurrencyID)?.Name}不足");
    }

    public static void ShowPay(CfgShopGoods goods)
    {
        var network = GameManager.network;
        var written = network.Handler<BM_GEN_ORDER_Handler>();
        written.Order = "";
        network.Request("BM_GEN_ORDER", new BM_GEN_ORDER_Data { goodsId = goods.goodsId }, () =>
        {
            if (written.Order is { Length: > 0 } order) Host.Pay(goods, () => Pay(order), () => Toast.Show("支付已取消"));
            // A server may also refuse in its answer.
            else Toast.Show(Failed);
        }, refusal: Failed);
    }

    static void Pay(string order) => WebPages.Post("/pay", call =>
    {
        if (WebPages.Read<Answer>(call, () => Pay(order)) is { } answer) Toast.Show(answer.status == 0 ? "支付成功" : Failed);
    }, ("order", order));
}

public sealed class BM_GEN_ORDER_Handler : NetworkHandler<OrderData>
{
    internal string Order = "";
    protected override void Handle(OrderData d) { if (d.ret == 0) Order = d.id; }
}
