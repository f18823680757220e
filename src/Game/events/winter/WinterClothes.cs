using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Clothes of the festival, one suit for each size. Whoever it fits tries it on.</summary>
sealed class WinterClothes : Element
{
    const string Shop = "SA003";

    readonly FittingRoom fitting = new("events/fitting-winter");
    readonly Row suits = new(20, equal: true);
    readonly Button buy;
    List<GoodsData> goods = [];
    int chosen;

    public WinterClothes()
    {
        buy = new Button("购买", () => UIStoreConfirm.Show(goods[chosen].goodsId), Kind.Main);
        Add(new Column(20)
        {
            fitting.Sized(0, 800),
            fitting.Line,
            suits,
            new Space(),
            buy.Sized(420, 112).Centred(),
        }.Fill());
    }

    protected override void OnActivated()
    {
        this.Listen<string>(EnumEvent.OnShopRefresh, shop => { if (shop == Shop) Refresh(); });
        GameManager.network.GetShopGoodsList(Shop, Refresh);
        Refresh();
    }

    void Refresh()
    {
        goods = [.. (GameManager.selfGame._shop.GetShopGoods(Shop) ?? []).OrderBy(g => g.Cfg!.index)];
        // After a broken line what he has just bought may be told before the rest.
        buy.Active = chosen < goods.Count;
        suits.Refill(goods.Select((one, i) =>
        {
            var item = new StoreItem(_ => Choose(i)).Sized(0, 336);
            item.Show(one);
            item.Selected = i == chosen;
            return item;
        }));
        if (buy.Active) TryOn();
    }

    void Choose(int suit)
    {
        chosen = suit;
        Refresh();
    }

    void TryOn()
    {
        fitting.Show(goods[chosen].Cfg!);
        buy.Why = goods[chosen].Avaliable ? null : "现在买不到";
    }
}
