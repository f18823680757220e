using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>All places of the house and the town that are opened one by one, those first that are still closed.</summary>
public sealed class UIFuncUnlock : Panel<UIFuncUnlock>
{

    readonly Note _numTxt = new();
    readonly Column _further = new(16);
    ListView<ListRow> _items = null!;
    List<CfgShopGoods> _data = [];

    protected override Element View() => new Window("开放新地方")
    {
        new Row(12) { _numTxt, new Space(), new Purse(Coins.Bananas) { Own = true }, new Purse(Coins.Embers) { Own = true } },
        _further,
        (_items = new ListView<ListRow>(make: () => new UIFuncUnlockItem()) { OnFill = (row, i) => ((UIFuncUnlockItem)row).Show(_data[i]), OnTap = row => Unlocks.Ask(_data[_items.IndexOf(row)]) }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnSwitchChange, EnumEvent.OnLeaseInfoChange, EnumEvent.OnLodgerAdd);
        this.Listen(EnumEvent.OnCurrencyChange, _items.Refresh);
    }

    public override void Refresh()
    {
        _data = [.. ConfigManager.Instance._cfgShopGoods.Where(g => g.shopId == CfgShopGoods.Unlocks && g.page == 0).OrderBy(IsOpen).ThenBy(g => g.aptLevel).ThenBy(g => g.goodsId, StringComparer.Ordinal)];
        _numTxt.Text = $"已解锁：{_data.Count(IsOpen)}/{_data.Count}";
        _items.Reload(_data.Count);
        _further.Active = _data.TrueForAll(IsOpen);
        if (_further.Active) ShowFurther();
    }

    /// <summary>Who has opened all places is told what is left to look forward to.</summary>
    void ShowFurther()
    {
        var (game, tables) = (GameManager.selfGame, ConfigManager.Instance);
        int lands = tables._cfgExploreAreas.Count(a => !game._switchData.IsTargetSwitchUnlocked(a.id)), missing = tables._cfgLodgers.Count(l => !game.Apartment.LodgerExist(l.id));
        _further.Refill();
        _further.Add(new Heading("地方都开放了，接下来"));
        if (lands > 0) Add("signs/exploration", $"还有 {lands} 片地没人去过", "探险队往远处走，就能找到", Jumps.ToCamp);
        if (missing > 0) Add("signs/lodgers", $"还有 {missing} 位住客没搬来", "有人在远处，有人在等一间空房", Jumps.ToNotices);
        if (UIWork.CanGrow) Add("signs/work-build", "岗位还能再升一级", "升了的岗位做得更快", Jumps.ToPosts);
        if (tables.GetCfgApartmentLevel(game.AptLv + 1) != null) Add("signs/gift-box", $"公寓 {game.AptLv + 1} 级有礼物", "每天的任务会带来点数", Jumps.ToLevel);

        void Add(string sign, string text, string note, int way) => _further.Add(new ListRow(new Picture(sign), text, note, () => UIManager.Leave(() => StaticData.DoJump(way))).Sized(0, 112));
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
    readonly Picture padlock = new Picture("signs/lock").Pin(Place.BottomRight, 8, 8).Sized(44, 44);
    readonly Price cost = new() { Due = true };

    public UIFuncUnlockItem()
    {
        Face = image;
        image.Add(padlock);
        Add(cost);
    }

    public void Show(CfgShopGoods goods)
    {
        bool open = UIFuncUnlock.IsOpen(goods);
        (image.Source, Text, Enabled) = (goods.rsrc, goods.Name, !open);
        Note = open ? "已经开放" : Unlocks.IsWithinReach(goods) ? Unlocks.Unpaid(goods) ?? "现在就能开放" : Unlocks.Missing(goods);
        (cost.Active, Arrow, padlock.Active) = (!open, !open, !open && !Unlocks.IsWithinReach(goods));
        (cost.Currency, cost.Amount) = (goods.CurrencyID, goods.CurrencyNum);
    }
}
