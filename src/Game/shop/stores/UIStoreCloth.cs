using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Clothes, tried on before they are bought: costumes made for one lodger, and suits for all of a size.</summary>
public sealed class UIStoreCloth : UIStoreBase<UIStoreCloth>
{
    const int Costumes = 0, Suits = 1, CostumesFrom = 10;

    static readonly string[] _shopID = ["S910", "S912"];

    readonly FittingRoom _fitting = new("shops/fitting-room");
    readonly Note _desc = new();
    readonly Tabs _tabs = new("专属时装", "今日成衣");
    readonly Button _buyBtn;
    /// <summary>What is tried on, by tabs.</summary>
    readonly int[] _curGoods = new int[_shopID.Length];

    public UIStoreCloth() => _buyBtn = new Button("购买", OnBuyClick, Kind.Main);

    protected override string ShopId => _shopID[_tabs.Selected];
    ref int _curGood => ref _curGoods[_tabs.Selected];
    protected override string Topic => "clothes";
    protected override bool IsEmpty => _data.Count == 0;

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        var page = new Page("服装店", awning: Pal.Rose, topic: "clothes")
        {
            _fitting.Sized(0, 740),
            _tabs,
        };
        foreach (var part in shelves) page.Add(part);
        foreach (var part in new Element[] { _desc, _fitting.Line, _buyBtn.Sized(420, 112).Centred() }) page.Add(part);
        foreach (var currency in new[] { Coins.StoreTickets, Coins.IceFire, Coins.Diamonds }) page.Head.Add(new Purse(currency, small: true) { Own = true });
        return page;
    }

    protected override void Begin()
    {
        bool many = GameManager.game.Apartment.GetAllLiveInLodgers().Count() >= CostumesFrom;
        _tabs[Costumes].Why = many ? null : $"住进{CostumesFrom}位住客以后开放";
        if (!many) _tabs.Selected = Suits;
        Array.Clear(_curGoods);
        base.Begin();
    }

    protected override void ShowGoods()
    {
        base.ShowGoods();
        _buyBtn.Active = _data.Count > 0;
        // After a broken line the goods are told anew, and what he has chosen is still among them.
        if (_data.Count == 0) return;
        if (_curGood >= _data.Count) _curGood = 0;
        TryOn();
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Selected = index == _curGood;
    }

    void TryOn()
    {
        var goods = _data[_curGood];
        _fitting.Show(goods.Cfg!);
        _desc.Text = goods.Cfg!.Words;
        _buyBtn.Why = goods.Avaliable ? null : "已经买过了";
    }

    protected override void OnItemClick(StoreItem item)
    {
        _curGood = _goods.IndexOf(item);
        _goods.Refresh();
        TryOn();
    }

    void OnBuyClick() => UIStoreConfirm.Show(_data[_curGood].goodsId);
}
