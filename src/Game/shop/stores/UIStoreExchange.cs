using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Bells out of the cans buy the very piece that did not come. Clothes are tried on first.</summary>
public sealed class UIStoreExchange : UIStoreBase
{
    const int Furniture = 1, Clothes = 3;

    readonly Tabs _tabs = new("家具", "服装");
    readonly FittingRoom _fitting = new("shops/fitting-room");
    readonly Button _take;
    int _chosen;

    public UIStoreExchange() => _take = new Button("兑换", () => UIStoreConfirm.Show(_data[_chosen].goodsId), Kind.Main);

    protected override string ShopId => "SCDB03";
    protected override (string, string) Keeper => ("shops/head-bells", "没开到想要的那件？\n拿铃铛来换。");
    protected override string Currency => "M20";
    int Page => _tabs.Selected == 0 ? Furniture : Clothes;

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        return base.Front([_tabs, _fitting.Sized(0, 560), .. shelves, _fitting.Line, _take.Sized(420, 112).Centred()]);
    }

    protected override bool IsShown(CfgShopGoods goods) => goods.page == Page;

    protected override void ShowGoods()
    {
        base.ShowGoods();
        if (_chosen >= _data.Count) _chosen = 0;
        _fitting.Active = _fitting.Line.Active = _take.Active = Page == Clothes && _data.Count > 0;
        if (_take.Active) TryOn();
    }

    void TryOn()
    {
        _fitting.Show(_data[_chosen].Cfg!);
        _take.Why = _data[_chosen].Avaliable ? null : "已经换过了";
    }

    protected override void OnFill(StoreItem item, int index)
    {
        base.OnFill(item, index);
        item.Selected = Page == Clothes && index == _chosen;
    }

    protected override void OnGoodsClick(StoreItem item)
    {
        if (Page == Furniture) { base.OnGoodsClick(item); return; }
        _chosen = _goods.IndexOf(item);
        _goods.Refresh();
        TryOn();
    }
}
