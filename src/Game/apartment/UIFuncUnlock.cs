using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All places of the house and the town that are opened one by one, those first that are still closed.</summary>
public sealed class UIFuncUnlock : Panel<UIFuncUnlock>
{
    const string Shop = "S999";

    readonly Note _numTxt = new();
    ListView<ListRow> _items = null!;
    List<CfgShopGoods> _data = [];

    protected override Element View() => new Window("开放新地方")
    {
        new Row { _numTxt, new Space(), new Purse("M1") { Own = true } },
        (_items = new ListView<ListRow>(make: () => new UIFuncUnlockItem()) { OnFill = (row, i) => ((UIFuncUnlockItem)row).Show(_data[i]), OnTap = row => Unlocks.Ask(_data[_items.IndexOf(row)]) }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, Refresh);
    }

    public override void Refresh()
    {
        _data = [.. ConfigManager.Instance._cfgShopGoods.Where(g => g.shopId == Shop && g.page == 0).OrderBy(IsOpen).ThenBy(g => g.aptLevel).ThenBy(g => g.goodsId, StringComparer.Ordinal)];
        _numTxt.Text = $"已解锁：{_data.Count(IsOpen)}/{_data.Count}";
        _items.Reload(_data.Count);
    }

    /// <summary>The goods name what they open, or the row that does.</summary>
    internal static bool IsOpen(CfgShopGoods goods)
    {
        var opened = goods.rewardId.Split(',') is [_, var id] ? id : ConfigManager.Instance.GetCfgSwitch(goods.rewardId)?.unlockId ?? "";
        return GameManager.game._switchData.IsTargetSwitchUnlocked(opened);
    }
}

/// <summary>A place with its price, or with what has to come first.</summary>
public sealed class UIFuncUnlockItem : ListRow
{
    readonly Picture image = new() { Fit = Fit.Inside };
    readonly Price cost = new();

    public UIFuncUnlockItem()
    {
        Face = image;
        Add(cost);
    }

    public void Show(CfgShopGoods goods)
    {
        bool open = UIFuncUnlock.IsOpen(goods);
        (image.Source, Text, Enabled) = (goods.rsrc, goods.Name, !open);
        Note = open ? "已经开放" : Unlocks.IsWithinReach(goods) ? Unlocks.Unpaid(goods) ?? "现在就能开放" : Unlocks.Missing(goods);
        (cost.Active, Arrow) = (!open, !open);
        (cost.Currency, cost.Amount, cost.TooDear) = (goods.CurrencyID, goods.CurrencyNum, GameManager.game.GetCurrency(goods.CurrencyID) < goods.CurrencyNum);
    }
}
