using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Stands where a shop of telephones would take the player's money. Here nobody pays, and the panel says so.</summary>
sealed class Cashier : Window
{
    public Action Paid = () => { }, Cancelled = () => { };

    public Cashier(CfgShopGoods goods) : base("过家家收银台", 940, gap: 32)
    {
        var gifts = new Row();
        foreach (var gift in goods.Rewards.items) gifts.Add(Cell.Of(gift.itemType, gift.itemNum));
        Add(new Row(32) { new Picture(goods.rsrc).Sized(200, 200), gifts }.Centred());
        if (goods.Name != "") Add(new Strong(goods.Name));
        Add(new Card(Pal.Honey) { new Paragraph("这里用玩具钞票付账，不收真钱。") });
        Add(new Row(24, equal: true)
        {
            new Button("不买了", () => End(Cancelled)).Sized(0, 112),
            new Button($"假装付 ￥{goods.costMoney}", () => End(Paid), Kind.Main) { Costs = true }.Sized(0, 112),
        });
        OnClose = () => End(Cancelled);
    }

    void End(Action then) => Leave(() => { Destroy(); then(); });
}
