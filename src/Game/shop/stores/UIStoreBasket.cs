using Lamplight.Engine;
using Lamplight.Rules;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A store of every day: the player picks what he wants, and buys one of each at once.</summary>
public abstract class UIStoreBasket : UIStoreBase
{
    readonly HashSet<string> _picked = [];
    readonly Price _needMoney = new();
    readonly Button _buy;

    protected UIStoreBasket() => _buy = new Button("买下", BuyAllSelect, Kind.Main);

    protected override Element Foot => new Row(24)
    {
        new Button("全选", SelectAll).Sized(0, 112), new Space(), new Note("一共"), _needMoney, _buy.Sized(280, 112),
    };

    /// <summary>Other goods lie there, or other numbers of them: the basket is empty again.</summary>
    protected override void ShowGoods()
    {
        _picked.Clear();
        base.ShowGoods();
        FreshNeedMoney();
    }

    protected override void ShowPrices()
    {
        base.ShowPrices();
        FreshNeedMoney();
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Picked = item.Goods is { } goods && _picked.Contains(goods.goodsId);
    }

    protected override void OnGoodsClick(StoreItem item)
    {
        var id = item.Goods!.goodsId;
        if (!_picked.Remove(id)) _picked.Add(id);
        item.Picked = _picked.Contains(id);
        FreshNeedMoney();
    }

    void SelectAll()
    {
        _picked.UnionWith(_data.Where(g => g.Avaliable).Select(g => g.goodsId));
        _goods.Refresh();
        FreshNeedMoney();
    }

    (int Price, int Count) GetSelectionResult()
    {
        var rows = _data.Where(g => _picked.Contains(g.goodsId)).Select(g => g.Cfg!).ToList();
        return (rows.Sum(r => r.CurrencyNum), rows.Sum(r => r.itemMap.Concat(r.curMap).Select(i => i.Value).DefaultIfEmpty(1).First()));
    }

    void FreshNeedMoney()
    {
        _needMoney.Amount = GetSelectionResult().Price;
        _needMoney.TooDear = _needMoney.Amount > GameManager.game.Money;
        _buy.Why = _needMoney.Amount == 0 ? "先挑几样吧" : null;
        if (_sought) ShowWay();
    }

    // ---- who has been sent here ---------------------------------------------------------------------

    bool _sought;

    /// <summary>The name under which tasks send somebody here.</summary>
    protected abstract string Hint { get; }

    protected override void OnTutorialQuestHint(string hint)
    {
        _sought = hint == Hint;
        ShowWay();
    }

    /// <summary>First to the goods, then to the till.</summary>
    void ShowWay() => PointAt(!_sought ? null : _picked.Count > 0 ? _buy : _goods.All<StoreItem>().Where(i => i is { IsActive: true, Goods.Avaliable: true }).MaxBy(i => Wanted(i.Goods!)));

    /// <summary>There is use for it now.</summary>
    protected virtual bool Wanted(GoodsData goods) => false;

    void BuyAllSelect()
    {
        var (price, count) = GetSelectionResult();
        if (price == 0) return;
        var basket = new OrderedDictionary<string, int>(_picked.Select(id => KeyValuePair.Create(id, 1)));
        UIManager.ShowMessageCost($"买下这 {count} 件？", UIMessageBoxBtnStat.ok_cancel, answer =>
        {
            if (answer != UIMessageBoxBtnStat.ok) return;
            if (GameManager.game.Money < price) UIManager.ShowHint("金币不足");
            else GameManager.network.ShopBuyGoodSList(basket);
        }, price, "M1", confirm: "买下");
    }
}

/// <summary>Gifts for the lodgers.</summary>
public sealed class UIStoreGift : UIStoreBasket
{
    protected override string ShopId => ConfigManager.Instance.GetCfgShowGroupCurrent("Sgift")?.shopId ?? "S041";
    protected override string LessonGoods => UIManager.IsTutorial(EnumTutorial.Gift) ? "G021011" : "";
    protected override (string, string) Keeper => ("shops/head-gift", "送礼要送到心坎上，\n慢慢挑，不着急。");
    protected override string Hint => "store_gift";
    protected override bool Wanted(GoodsData goods) => goods.Cfg!.itemMap.Any(gift => GameManager.game.Apartment.GetAllLiveInLodgers().Any(l => UISendBox.Likes(l, gift.Key)));

    protected override Element Front(Element[] shelves)
    {
        shelves[0].Add(new Button("喜好", static () => UIManager.Show(UIType.LodgerPreferGift, CanvasLayer.Top), icon: "signs/preferences").Sized(0, 68));
        // The badge of the last one hangs into the margin.
        shelves[0].Children[^2].ToFront();
        return base.Front(shelves);
    }
}

/// <summary>Seeds and fertiliser for the garden.</summary>
public sealed class UIStoreSeed : UIStoreBasket
{
    protected override string ShopId => ConfigManager.Instance.GetCfgShowGroupCurrent("Sseed")?.shopId ?? "S031";
    protected override string LessonGoods => UIManager.IsTutorial(EnumTutorial.SeedStore) ? "G031001" : "";
    protected override (string, string) Keeper => ("shops/head-seed", "种下去，浇浇水，\n过几天就有惊喜啦！");
    protected override string Hint => "store_seed";
}
