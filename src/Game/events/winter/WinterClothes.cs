using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Clothes of the festival, one suit for each size. Whoever it fits tries it on.</summary>
sealed class WinterClothes : Element
{
    const string Shop = "SA003";

    readonly LodgerPicture current = new(36, stage: true) { Room = "events/fitting-winter" };
    readonly Tag locked = new("还没住进来", Pal.Dusk);
    readonly Row suits = new(20, equal: true), people = new(12, wrap: true);
    readonly Button buy;
    List<GoodsData> goods = [];
    int chosen;
    string who = "";

    public WinterClothes()
    {
        buy = new Button("买下", () => UIStoreConfirm.Show(goods[chosen].goodsId), Kind.Main);
        Add(new Column(20)
        {
            new Element { current.Fill(), locked.Pin(Place.TopLeft, 24, 24) }.Sized(0, 800),
            people,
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
        buy.Active = goods.Count > 0;
        suits.Refill(goods.Select((one, i) =>
        {
            var item = new StoreItem(_ => Choose(i)).Sized(0, 336);
            item.Show(one);
            item.Selected = i == chosen;
            return item;
        }));
        if (goods.Count > 0) TryOn();
    }

    void Choose(int suit)
    {
        chosen = suit;
        Refresh();
    }

    void TryOn()
    {
        var tables = ConfigManager.Instance;
        var house = GameManager.selfGame.Apartment;
        var pieces = goods[chosen].Cfg!.Rewards.items.Select(i => tables.GetCfgPropLodgerCloth(i.itemType)).OfType<CfgPropLodgerCloth>().ToDictionary(p => p.slot, p => p.Id);
        // Who lives here comes first.
        var wearers = tables._cfgLodgers.Where(l => l.size == chosen + 1).OrderByDescending(l => house.LodgerGet(l.id, true) != null).ToList();
        if (wearers.Count == 0) return;
        var wearer = wearers.Find(l => l.id == who) ?? wearers[0];
        who = wearer.id;
        current.Show(wearer, pieces);
        locked.Active = house.LodgerGet(who, true) == null;
        buy.Why = goods[chosen].Avaliable ? null : "现在买不到";
        people.Refill(wearers.Select(l => new Avatar(new Face("lodger", LodgerLook.SkinsOf(l)), LodgerPicture.ToneOf(l))
        {
            Name = l.id,
            Alpha = l.id == who ? 1 : 0.5f,
            Tapped = () => { who = l.id; TryOn(); },
        }.Sized(88, 88)));
    }
}
