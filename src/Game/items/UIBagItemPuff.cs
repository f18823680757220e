using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A chest, told by its id: the player picks what comes out of it, as many times as he has chests.</summary>
public sealed partial class UIBagItemPuff : Panel<UIBagItemPuff, string>
{
    List<(CfgShopGoods Goods, Fragments Of)> goods = [];
    CfgPuffChest? cfg;
    CfgShopGoods? selected;

    protected override void Begin()
    {
        (cfg, selected) = (ConfigManager.Instance.GetCfgPuffChest(What), null);
        if (cfg != null) GameManager.network.GetShopGoodsList(cfg.shopId, Refresh);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    int Chests => cfg == null ? 0 : GameManager.game._bag.GetPropAmount(cfg.Id);

    public override void Refresh()
    {
        if (cfg == null) return;
        if (Chests == 0) { Close(); return; }
        _prop.Show(cfg.Id);
        _window.Title = _prop.Tip?.Title ?? "";
        var tables = ConfigManager.Instance;
        goods = [.. (GameManager.game._shop.GetShopGoods(cfg.shopId) ?? []).Select(g => tables.GetCfgShopGoods(g.goodsId)).OfType<CfgShopGoods>()
            .Select(g => (g, new Fragments(g.Rewards.items.FirstOrDefault()?.itemType ?? ""))).OrderBy(g => g.Item2.IsFull)];
        if (goods.Exists(g => g.Goods == selected && g.Of.IsFull)) selected = null;
        _scroll.Reload(goods.Count);
        ShowControl();
    }

    void ShowControl()
    {
        _most.Why = _confirm.Why = selected == null ? "先选一种绒毛" : null;
        if (selected == null) { _num.Most = 1; return; }
        // Each chest holds several; none is opened for what nobody needs.
        int missing = goods.Find(g => g.Goods == selected).Of.Missing, each = Math.Max(1, selected.Rewards.items[0].itemNum);
        _num.Most = Math.Clamp((missing - 1) / each + 1, 1, Chests);
    }

    void OnFill(GoodsRow row, int i) => row.Show(goods[i].Goods, goods[i].Of, goods[i].Goods == selected ? _num.Value : 0);

    void ChangeNum(int num)
    {
        _num.Value = num;
        _scroll.Refresh();
    }

    void OnItemClick(GoodsRow row)
    {
        var (picked, of) = goods[_scroll.IndexOf(row)];
        if (of.IsFull || picked == selected) return;
        (selected, _num.Value) = (picked, 1);
        _scroll.Refresh();
        ShowControl();
    }

    void OnConfirmClick() => GameManager.network.ShopBuyGoodS(selected!.goodsId, _num.Value, () =>
    {
        _num.Value = 1;
        Refresh();
    });
}
