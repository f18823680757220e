using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A store of every day: the player picks what he wants, and buys one of each at once.</summary>
public abstract class UIStoreBasket<TSelf> : UIStoreBase<TSelf> where TSelf : UIStoreBasket<TSelf>
{
    readonly HashSet<string> _picked = [];
    List<(string, int)> _shelves = [];
    readonly Price _needMoney = new() { Due = true };
    readonly Button _buy;
    UIMessageBox.Message? _question;

    /// <summary>Somebody has been sent here for something: a hand leads to it, then to the till.</summary>
    bool _leads;
    /// <summary>The very thing, if there is one, or the level of the shop that the player may buy now.</summary>
    string _wanted = "";

    protected UIStoreBasket() => _buy = new Button("购买", BuyAllSelect, Kind.Main);

    protected override Element Foot => new Row(24)
    {
        new Button("全选", SelectAll).Sized(0, 112), new Space(), new Note("一共"), _needMoney, _buy.Sized(280, 112),
    };

    /// <summary>The name under which others look for these goods.</summary>
    protected abstract string Sought { get; }
    protected virtual bool IsSought(string item) => true;

    protected override void OnTutorialQuestHint(string hint)
    {
        _leads = hint.StartsWith(Sought);
        if (_leads) _wanted = hint[Sought.Length..];
        Lead();
    }

    void Lead()
    {
        if (_leads && ConfigManager.Instance.GetCfgShop(_wanted) != null) { PointAt(FirstClosed); return; }
        if (_leads && !_loading && _data.Count > 0 && !_data.Exists(IsWanted))
        {
            _leads = false;
            UIManager.ShowHint($"货架上买不到{(_wanted == "" ? "合适的" : ConfigManager.Instance.GetCfgProp(_wanted)?.Name)}，补货或者过天再来看看吧");
        }
        PointAt(!_leads ? null : _picked.Count > 0 ? _buy : Find(IsWanted));
    }

    bool IsWanted(GoodsData goods) => goods.Avaliable && goods.Cfg!.itemMap.Keys.Any(item => _wanted == "" ? IsSought(item) : item == _wanted);

    protected override void Begin()
    {
        _picked.Clear();
        _leads = false;
        base.Begin();
    }

    /// <summary>Other goods lie there, or other numbers of them: the basket is empty again. After a broken line nobody knows that until the shop has answered.</summary>
    protected override void ShowGoods()
    {
        if (GameManager.game._shop.GetShopGoods(ShopId)?.ConvertAll(g => (g.goodsId, g.num)) is { } shelves && !shelves.SequenceEqual(_shelves))
        {
            _shelves = shelves;
            _picked.Clear();
            _question?.TakeBack();
        }
        base.ShowGoods();
        FreshNeedMoney();
        if (_leads) Lead();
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
        if (_leads) Lead();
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
        _buy.Why = _needMoney.Amount == 0 ? "先挑几样吧" : null;
    }

    void BuyAllSelect()
    {
        var (price, count) = GetSelectionResult();
        if (price == 0) return;
        _leads = false;
        Lead();
        var basket = new OrderedDictionary<string, int>(_picked.Select(id => KeyValuePair.Create(id, 1)));
        _question = MessageBox.Ask("", $"是否花费{StaticData.GetCurrencyText(Coins.Bananas, price)}购买 {count} 个物品？", "购买", () => GameManager.network.ShopBuyGoodSList(basket), cost: new(Coins.Bananas, price));
    }
}

/// <summary>Gifts for the lodgers.</summary>
public sealed class UIStoreGift : UIStoreBasket<UIStoreGift>
{
    protected override string ShopId => ConfigManager.Instance.GetCfgShowGroupCurrent("Sgift")?.shopId ?? CfgShopGoods.Basket;
    protected override string LessonGoods => UIManager.IsTutorial(EnumTutorial.Gift) ? CfgShopGoods.LessonGift : "";
    protected override (string, string) Keeper => ("shops/head-gift", "送礼要送到心坎上，\n慢慢挑，不着急。");
    protected override string Sought => "store_gift";
    protected override bool IsSought(string item) => GameManager.game.Apartment.GetAllLiveInLodgers().Any(l => l.LodgerConfig.Likes(item));

    protected override Element Front(Element[] shelves)
    {
        shelves[0].Add(new Button("喜好", static () => UILodgerPreferGift.Show(), icon: "signs/preferences").Sized(0, 68));
        // The badge of the last one hangs into the margin.
        shelves[0].Children[^2].ToFront();
        return base.Front(shelves);
    }
}

/// <summary>Seeds and fertiliser for the garden.</summary>
public sealed class UIStoreSeed : UIStoreBasket<UIStoreSeed>
{
    protected override string ShopId => ConfigManager.Instance.GetCfgShowGroupCurrent("Sseed")?.shopId ?? "S031";
    protected override string LessonGoods => UIManager.IsTutorial(EnumTutorial.SeedStore) ? CfgShopGoods.LessonSeed : "";
    protected override (string, string) Keeper => ("shops/head-seed", "种下去，加点肥，\n等一等就有惊喜啦！");
    protected override string Table => "garden";
    protected override string Sought => "store_seed";
}
