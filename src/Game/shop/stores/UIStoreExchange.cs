using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Bells out of the cans buy the very piece that did not come.</summary>
public sealed class UIStoreExchange : UIStoreBase
{
    readonly Tabs _tabs = new("家具", "服装");

    protected override string ShopId => "SCDB03";
    protected override (string, string) Keeper => ("shops/head-bells", "没开到想要的那件？\n拿铃铛来换。");
    protected override string Currency => "M20";
    int Page => _tabs.Selected == 0 ? 1 : 3;

    protected override Element Front(Element[] shelves)
    {
        _tabs.OnSelect = _ => Enter();
        return base.Front([_tabs, .. shelves]);
    }

    protected override bool IsShown(CfgShopGoods goods) => goods.page == Page;
}
