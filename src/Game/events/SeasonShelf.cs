using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the season sells for clovers and tickets.</summary>
public sealed class SeasonShelf : Element
{
    const int Across = 3;

    readonly string _shop;
    readonly Note _time = new();
    readonly GridView<Slot> _goods;
    readonly Empty _empty = new("都换走了", "下次补货再来看看吧");
    List<GoodsData> _data = [];
    bool _asked;

    /// <param name="scene">Below few goods.</param>
    public SeasonShelf(string shop, string scene, params string[] purses)
    {
        _shop = shop;
        var head = new Row(20);
        foreach (var currency in purses) head.Add(new Purse(currency, small: true) { Own = true });
        head.Add(new Space());
        head.Add(_time);
        Add(new Column(20)
        {
            head,
            (_goods = new GridView<Slot>(Across, () => new Slot(new StoreItem(OnGoodsClick), Floats)) { Gap = 24, Padding = 12, OnFill = (slot, i) => slot.Item.Show(_data[i]) }),
            _empty,
            new Foot(scene),
        }.Fill());
    }

    /// <summary>What is sold out makes room for the rest. Elsewhere it waits there until it comes again.</summary>
    public bool Clears { get; init; }
    /// <summary>As if the smoke of the lamp carried them.</summary>
    public bool Floats { get; init; }

    static ShopData Shops => GameManager.selfGame._shop;

    protected override void OnActivated()
    {
        this.Listen<string>(EnumEvent.OnShopRefresh, shop => { if (shop == _shop) Show(); });
        this.Listen<string>(EnumEvent.OnCurrencyChange, _ => _goods.Refresh());
        this.Listen(EnumEvent.OnVipCardChange, _goods.Refresh);
        _asked = false;
        EverySecond(Follow, first: 0);
        Show();
    }

    /// <summary>Asks for other goods when their time has come.</summary>
    void Follow()
    {
        _time.Text = Shops.RefreshText(_shop, festive: true);
        if (_asked || Shops.IsShopValid(_shop)) return;
        _asked = true;
        GameManager.network.GetShopGoodsList(_shop, () => { _asked = false; Show(); });
    }

    void Show()
    {
        _data = [.. (Shops.GetShopGoods(_shop) ?? []).Where(g => g.ShowAvaliable && (g.Avaliable || !Clears && g.na != GoodsData.NotHere)).OrderBy(g => g.Cfg!.index)];
        _time.Text = Shops.RefreshText(_shop, festive: true);
        _goods.Active = _data.Count > 0;
        _empty.Active = _data.Count == 0 && !_asked;
        _goods.Reload(_data.Count);
    }

    void OnGoodsClick(GoodsData goods)
    {
        if (goods.Avaliable) UIMall.OnGoodsClick(goods);
        else UIManager.ShowHint(Shops.IsLastDay(_shop) ? "卖光了，摊子也快收了" : goods.Cfg!.SoldOut);
    }

    sealed class Slot : Element
    {
        const float Range = 10;
        readonly bool floats;

        public Slot(StoreItem item, bool floats)
        {
            (Item, this.floats) = (item, floats);
            Add(item.Fill());
            Size = new(0, StoreItem.High);
        }

        public StoreItem Item { get; }

        protected override void OnActivated()
        {
            Item.KillTweens(Tweened.Position);
            Item.Position.Y = 0;
            if (floats) Item.MoveToY(Random.Shared.Next(2) == 0 ? Range : -Range, 1.2f + Random.Shared.NextSingle(), Ease.InOutSine).Idle();
        }
    }
}
