using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Bells out of the cans buy the very piece that did not come. Furniture lies by suits, lodgers bring their luggage, and clothes are tried on first.</summary>
public sealed class UIStoreExchange : UIStoreBase<UIStoreExchange>
{
    const string Shop = "SCDB03";
    const int Furniture = 1, Lodgers = 2, Clothes = 3;
    static readonly string[] cuts = ["", "短款", "长款", "宽松"];

    readonly Tabs _tabs = new("家具", "住客", "服装");
    readonly List<CfgTheme> _themes = [.. Tables._cfgShopGoods.Where(g => g.shopId == Shop && g.page == Furniture).Select(SuitOf).Distinct().Select(Tables.GetCfgTheme).OfType<CfgTheme>()];
    readonly Chips _suits;
    readonly Print _room = new Print().Sized(270, 180);
    readonly Paragraph _words = new();
    readonly Card _suit;
    readonly FittingRoom _fitting = new("shops/fitting-room");
    readonly Button _take;
    readonly GridView<LodgerOffer> _lodgers;
    int _chosen;

    public UIStoreExchange()
    {
        _suits = new([.. _themes.Select(t => t.Name)]) { OnSelect = _ => ShowGoods() };
        _suit = new Card { _room, _words, new Button("看布置", () => UIRoomPreview.Show(Suit.id), icon: "signs/eye").Sized(216, 68) };
        _lodgers = new(2) { OnFill = (offer, i) => offer.Show(_data[i]) };
        _take = new Button("兑换", () => UIStoreConfirm.Show(_data[_chosen].goodsId), Kind.Main);
    }

    static ConfigManager Tables => ConfigManager.Instance;
    static string SuitOf(CfgShopGoods goods) => Tables.GetCfgPropRoomFURN(goods.itemMap.Keys.First())?.suit ?? "";

    protected override string ShopId => Shop;
    protected override (string, string) Keeper => ("shops/head-bells", "没开到想要的那件？\n拿铃铛来换。");
    protected override string Currency => Coins.Bells;
    int Page => _tabs.Selected + Furniture;
    CfgTheme Suit => _themes[_suits.Selected];

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        var page = (Page)base.Front([_tabs, _suits, _suit, _fitting.Sized(0, 560), shelves[0], _lodgers, .. shelves[1..], _fitting.Line, _take.Sized(420, 112).Centred()]);
        page.Head.Add(new Purse(Coins.LargeCanOpener, static () => UIMall.Show(UIMall.Catergry.Package), small: true) { Own = true });
        return page;
    }

    protected override void Begin()
    {
        _tabs.Selected = 0;
        base.Begin();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, ShowPrices);
    }

    protected override bool IsShown(CfgShopGoods goods) => goods.page == Page && (Page != Furniture || SuitOf(goods) == Suit.id);

    protected override void ShowGoods()
    {
        base.ShowGoods();
        if (_chosen >= _data.Count) _chosen = 0;
        _suits.Active = _suit.Active = Page == Furniture;
        _lodgers.Active = Page == Lodgers;
        if (Page == Lodgers) { _goods.Active = _empty.Active = false; _lodgers.Reload(_data.Count); }
        (_room.Source, _words.Text) = (Suit.showAssetImg, Suit.desc);
        _fitting.Active = _fitting.Line.Active = _take.Active = Page == Clothes && _data.Count > 0;
        if (_take.Active) TryOn();
    }

    void TryOn()
    {
        _fitting.Show(_data[_chosen].Cfg!);
        _take.Why = _data[_chosen].Avaliable ? null : "已经换过了";
    }

    /// <summary>So many the player has, of clothes whole suits.</summary>
    static int Owned(CfgShopGoods goods) => goods.Rewards.items.Min(i => UIProp.OwnedInAll(i.itemType));

    protected override void ShowPrices()
    {
        base.ShowPrices();
        if (Page == Lodgers) _lodgers.Refresh();
    }

    protected override void OnFill(StoreItem item, int index)
    {
        item.Cuts = cuts;
        base.OnFill(item, index);
        item.Selected = Page == Clothes && index == _chosen;
        if (item.Goods?.Cfg is { } goods) item.Owned = Owned(goods);
    }

    protected override void OnGoodsClick(StoreItem item)
    {
        if (Page == Furniture) { base.OnGoodsClick(item); return; }
        _chosen = _goods.IndexOf(item);
        _goods.Refresh();
        TryOn();
    }
}
