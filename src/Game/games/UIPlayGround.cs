using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Prizes of the fair, for copper and for gold coins. What is chosen stands in front and is bought with one touch.</summary>
public sealed class UIPlayGround : UIStoreBase<UIPlayGround>
{
    const int Copper = 0;

    readonly Tabs _tabs = new("铜币奖品", "金币奖品");
    readonly Picture _keeper = new Picture().Pin(Place.Top).Sized(1080, 420);
    readonly Cell _detail = new Cell().Sized(176, 176);
    readonly Strong _title = new();
    readonly Note _words = new() { Wrap = true, Align = Place.TopLeft }, _bananaAddTxt = new();
    readonly Price _price = new() { Due = true };
    readonly Button _buy;
    Card _chosen = null!;
    string _select = "";

    public UIPlayGround() => _buy = new Button("换走", OnBuyClick, Kind.Main) { Costs = true };

    protected override string ShopId => _tabs.Selected == Copper ? "S101" : "S102";
    protected override string Topic => "fair";

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        var page = new Page("", topic: "fair");
        page.Add(_keeper);
        _keeper.ToBack();
        page.Add(new Speech("奖品都会找到家，\n看看哪一个在等你。", left: false).At(150, 34).Sized(440, 0));
        foreach (var coin in new[] { Coins.FairCoins, Coins.GoldCoins }) page.Head.Add(new Purse(coin, small: true) { Own = true });
        var sheet = new Sheet(384) { _tabs };
        sheet.Add(_chosen = new Card(gap: 24)
        {
            _detail,
            new Column(8) { _title, _words, _bananaAddTxt },
            new Column(12) { _price.Centred(), _buy.Sized(200, 100) }.Sized(200, 0),
        });
        foreach (var part in shelves) sheet.Add(part);
        page.Add(sheet);
        return page;
    }

    protected override void Begin()
    {
        base.Begin();
        _select = "";
    }

    /// <summary>Every showing begins with the first goods; who buys may buy the same again.</summary>
    protected override void ShowGoods()
    {
        base.ShowGoods();
        _keeper.Source = _tabs.Selected == Copper ? "shops/head-fair" : "shops/head-fair-gold";
        Choose(_data.Find(g => g.goodsId == _select) ?? _data.FirstOrDefault());
        _goods.Refresh();
    }

    protected override void ShowPrices()
    {
        base.ShowPrices();
        Choose(_data.Find(g => g.goodsId == _select));
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Selected = item.Goods?.goodsId == _select;
    }

    protected override void OnItemClick(StoreItem item)
    {
        Choose(item.Goods);
        _goods.Refresh();
    }

    void Choose(GoodsData? goods)
    {
        _chosen.Active = goods != null;
        _select = goods?.goodsId ?? "";
        if (goods?.Cfg is not { } row) return;
        var first = row.Rewards.items.First();
        _detail.Show(first.itemType, first.itemNum);
        (_title.Text, _words.Text) = (row.Title, row.Words);
        var facility = ConfigManager.Instance.GetCfgFacilityBase(first.itemType);
        (_bananaAddTxt.Active, _bananaAddTxt.Text) = (facility?.Banana > 0, $"摆在公区，{(facility?.useBanana > 0 ? "住客用一次" : "香蕉产出")}+{facility?.Banana}");
        (_price.Currency, _price.Amount) = (row.CurrencyID, row.CurrencyNum);
        _buy.Why = goods.Avaliable ? null : row.SoldOut;
    }

    void OnBuyClick()
    {
        if (ConfigManager.Instance.GetCfgShopGoods(_select) is not { } row) return;
        if (!GameManager.selfGame.MoneyCheck(row.needCurrencyMap)) { UIManager.ShowHint("游园币不足", 3); return; }
        GameManager.network.ShopBuyGoodS(_select, 1);
    }
}
