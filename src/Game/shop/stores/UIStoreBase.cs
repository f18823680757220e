using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A store that shows the goods of one shop on shelves. The shop may grow, and may have other goods on another day.</summary>
public abstract partial class UIStoreBase<TSelf> : Panel<TSelf> where TSelf : UIStoreBase<TSelf>
{
    const int InNoList = 3;

    /// <summary>What lies on the shelves; closed places come after it.</summary>
    protected readonly List<GoodsData> _data = [];
    /// <summary>The shop has been asked what lies there by now.</summary>
    protected bool _loading { get; private set; }

    /// <summary>The shop, at the level that it has.</summary>
    protected abstract string ShopId { get; }
    /// <summary>Goods that a lesson is about.</summary>
    protected virtual string LessonGoods => "";
    CfgShop? Row => ConfigManager.Instance.GetCfgShop(ShopId);
    protected virtual string Called => Row?.Name ?? "";
    static ShopData Shops => GameManager.game._shop;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnShopRefresh, OnShopChange);
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
        this.Listen(EnumEvent.OnCurrencyChange, ShowPrices);
        EverySecond(RefreshTime, first: 0);
    }

    protected override void Begin()
    {
        _goods.ScrollTo(0);
        _found = -1;
    }

    /// <summary>The goods that somebody looks for. He is led there once, and may then scroll away.</summary>
    protected StoreItem? Find(Predicate<GoodsData> sought) => _data.FindIndex(sought) is >= 0 and var index ? Find(index) : null;

    /// <summary>The first of the places that a higher level of the shop opens.</summary>
    protected StoreItem? FirstClosed => _data.Count > 0 && Row?.lockslot > 0 ? Find(_data.Count) : null;

    StoreItem? Find(int index)
    {
        if (index != _found) _goods.ScrollTo(_found = index, centred: true);
        return _goods.CellOf(index);
    }
    int _found = -1;

    /// <summary>Another shop lies on the shelves.</summary>
    protected void Enter()
    {
        _goods.ScrollTo(0);
        Refresh();
    }

    public override void Refresh()
    {
        (_keeper.Source, _words.Text) = Keeper;
        // What could not be bought may have been opened since: by a new level, or for the next wedding.
        if (Shops.GetShopGoods(ShopId)?.TrueForAll(g => g.Avaliable) != true) Ask();
        RefreshTime();
        ShowGoods();
    }

    void Ask()
    {
        _loading = true;
        GameManager.network.GetShopGoodsList(ShopId, () =>
        {
            _loading = false;
            ShowGoods();
        });
    }

    /// <summary>What comes with a higher level lies there already.</summary>
    protected virtual bool IsEmpty => !_data.Exists(g => g.Avaliable || g.Cfg!.aptLevel > GameManager.selfGame.AptLv);

    /// <summary>It lies on the page that is open.</summary>
    protected virtual bool IsShown(CfgShopGoods goods) => true;

    protected virtual void ShowGoods()
    {
        // After a broken line the shelves stay as they are until the shop has told what lies there.
        if (GameManager.network.Retells) return;
        _data.Clear();
        _data.AddRange((Shops.GetShopGoods(ShopId) ?? []).Where(g => g.ShowAvaliable && g.Cfg!.viewType != InNoList && IsShown(g.Cfg!))
            .OrderByDescending(g => g.goodsId == LessonGoods).ThenBy(g => g.Cfg!.index).ThenBy(g => g.goodsId, StringComparer.Ordinal));
        _empty.Active = !_loading && IsEmpty;
        _goods.Active = !_empty.Active;
        _goods.Reload(_data.Count + (_data.Count > 0 ? Row?.lockslot ?? 0 : 0));
        _name.Text = Called;
        int free = Shops.GetShopFreeCount(ShopId), paid = Shops.GetShopRefreshCount(ShopId);
        (_refreshBtn.Active, _refreshBtn.Badge) = (free > 0 || paid > 0, free > 0 ? "免费" : null);
        // It shows when it is no longer free.
        _refreshBtn.Icon = free == 0 && Row?.RefreshCost(paid).Keys.LastOrDefault() is { } coin ? "icons/" + coin : "signs/refresh";
    }

    protected virtual void ShowPrices() => _goods.Refresh();

    protected virtual void OnFill(StoreItem item, int index)
    {
        if (index < _data.Count) item.Show(_data[index]);
        else item.ShowClosed(index - _data.Count < OpenedNext);
    }

    /// <summary>So many places come with the next level, once the house is large enough for it.</summary>
    int OpenedNext => Row is { } row && ConfigManager.Instance.GetCfgShop(row.nextId) is { } next && GameManager.game.AptLv >= row.needAptLv ? next.goodsNum - row.goodsNum : 0;

    void RefreshTime()
    {
        _refreshTxt.Text = Shops.RefreshText(ShopId);
        if (!_loading && !Shops.IsShopValid(ShopId)) Ask();
    }

    internal override void LookFor(string goods) { if (_data.FindIndex(g => g.goodsId == goods) is >= 0 and var index) _goods.ScrollTo(index); }

    void OnShopChange(string shop) { if (shop == ShopId) ShowGoods(); }

    /// <summary>The shop has grown: other goods lie there now.</summary>
    void OnSwitchUnlock(string id) { if (ConfigManager.Instance.GetCfgShop(id) is { group: not "" } shop && shop.group == Row?.group) Enter(); }

    protected virtual void OnItemClick(StoreItem item)
    {
        if (item.Goods == null) OnStoreUnlockClick();
        else if (!item.Goods.Avaliable) UIManager.ShowHint(item.Goods.Cfg!.aptLevel is var level && level > GameManager.selfGame.AptLv ? $"公寓{level}级开放" : item.Goods.Cfg!.SoldOut);
        else OnGoodsClick(item);
    }

    protected virtual void OnGoodsClick(StoreItem item) => UIStoreConfirm.Show(item.Goods!.goodsId);

    void OnStoreUnlockClick() { if (Row is { } row && ShopUpgrades.Grow(row.group) is { } upgrade) UIUnlock.Show(upgrade); }

    void OnRefreshClick()
    {
        if (Shops.IsFull(ShopId)) UIManager.ShowHint("货架还满着呢，买走几样再来补");
        else if (Shops.GetShopFreeCount(ShopId) > 0) GameManager.network.RefReshShopGoodsList(ShopId, ShopRefreshEnum.FREE, () => UIStoreRefreshAni.Show());
        else if (Row!.RefreshCost(Shops.GetShopRefreshCount(ShopId)).ContainsKey(Coins.StoreTickets)) UIStoreRefreshConfirm.Show(ShopId);
        else UIStoreRefresh.Show(ShopId);
    }
}
