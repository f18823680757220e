using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The mall: pages with the goods of one shop or some, offers first and single goods below. Without a wish for one the last page opens again.</summary>
public sealed partial class UIMall : Panel<UIMall, UIMall.Catergry?>
{
    /// <summary>Pages by which others open it.</summary>
    public enum Catergry { Diamond, Fire, Package, Furn, Cloth, Apartment }

    /// <summary>On each page. Samples for every day lie before the packages, and after them those that everybody gets only once.</summary>
    static readonly string[][] _shops = [[CfgShopGoods.Money], ["S922"], [CfgShopGoods.Daily, "S902", "S923", "S911"], ["S924"], ["S925"], ["S926"]];

    /// <summary>What lies side by side: one offer, or up to three goods.</summary>
    readonly List<GoodsData[]> _rows = [];

    string[] Shops => _shops[_catergryItems.Selected];
    bool IsTold => Shops.All(shop => GameManager.game._shop.GetShopGoods(shop) != null);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnShopRefresh, OnShopRefresh);
        this.Listen(ShowRed, EnumEvent.OnRedChange, EnumEvent.OnVIPRefresh, EnumEvent.OnCumulativeRechargeCurrencyChange);
        this.Listen(EnumEvent.OnVipCardChange, Refresh);
        this.Listen(EnumEvent.OnCurrencyChange, _scroll.Refresh);
        // The server's midnight may come a moment later.
        this.Listen(EnumEvent.OnRealDateChange, () => Call(Ask, 2));
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameManager.storage.RecordEasterEgg("RW000007");
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    protected override void Begin()
    {
        if (!GameManager.game.IsBaseTutorialDone)
        {
            UIManager.ShowHint("开业任务完成后才能开启商城");
            Close();
            return;
        }
        if (What is { } page) _catergryItems.Selected = (int)page;
        _scroll.ScrollTo(0);
        Ask();
        ShowRed();
    }

    static void Ask() { foreach (var shop in _shops.SelectMany(shops => shops).Append(UIStoreAd.Shop)) GameManager.network.GetShopGoodsList(shop); }

    public override void Refresh()
    {
        var goods = Shops.SelectMany(GoodsOf).ToLookup(g => g.Cfg!.IsOffer);
        _rows.Clear();
        _rows.AddRange(goods[true].Select(offer => new[] { offer }));
        _rows.AddRange(goods[false].GroupBy(MallRow.AcrossOf).SelectMany(g => g.Chunk(g.Key)));
        _scroll.Reload(_rows.Count);
        // Before the server has answered nobody knows what lies there.
        (_scroll.Active, _empty.Active) = (_rows.Count > 0, _rows.Count == 0 && IsTold);
        _play.Active = _rows.Exists(row => row.Any(g => g.Cfg!.IsRmd));
        (_empty.Text, _empty.Hint) = Shops.All(IsSoldHere) ? ("货架还空着", "过一会儿再来看看吧") : ("这台服务器不收钱，也就不卖这些", "钻石在任务、升级和信里");
        _fitting.Active = _catergryItems.Selected == (int)Catergry.Cloth;
        _regulars.Active = _catergryItems.Selected == (int)Catergry.Diamond && (TakesMoney || GameManager.selfGame._vip.lv > 0);
        _films.Active = _catergryItems.Selected == (int)Catergry.Package;
    }

    /// <summary>What costs nothing is not shown empty.</summary>
    static IEnumerable<GoodsData> GoodsOf(string shop) => (GameManager.game._shop.GetShopGoods(shop) ?? [])
        .Where(g => g.ShowAvaliable && g.na != GoodsData.NotHere && (g.Avaliable || g.Cfg!.free == 0)).OrderBy(g => g.Cfg!.index).ThenBy(g => g.goodsId, StringComparer.Ordinal);

    /// <summary>False when something there costs real money, and the server takes none.</summary>
    static bool IsSoldHere(string shop) => GameManager.game._shop.GetShopGoods(shop)?.Exists(g => g.na == GoodsData.NotHere) != true;

    public static bool Has(string shop) => shop == UIStoreAd.Shop || _shops.Any(shops => shops.Contains(shop));

    /// <summary>What only money can bring is not offered where none is taken.</summary>
    public static bool TakesMoney => IsSoldHere(CfgShopGoods.Money);

    /// <summary>The present of the day waits.</summary>
    public static bool HasPresent => GameManager.game._shop.GetShopGoods(CfgShopGoods.Daily) is [{ Avaliable: true }, ..];

    void ShowRed()
    {
        (_films.Dot, _regulars.Dot) = (UIStoreAd.HasNews, UIVIP.HaveReward || UICumulativeRecharge.IsAnyDue);
        (_catergryItems[(int)Catergry.Package].Dot, _catergryItems[(int)Catergry.Diamond].Dot) = (HasPresent || _films.Dot, _regulars.Dot);
    }

    void OnShopRefresh(string shop)
    {
        // One after the other they would push the goods about under the player's finger.
        if (Shops.Contains(shop) && IsTold) Refresh();
        if (shop is CfgShopGoods.Daily or UIStoreAd.Shop) ShowRed();
    }

    public void OnCatergryClick(int index)
    {
        _catergryItems.Selected = index;
        Refresh();
        _scroll.ScrollTo(0);
    }

    /// <summary>A card that runs shows what it brings, and the fund what it pays back.</summary>
    internal static void OnGoodsClick(GoodsData goods)
    {
        if (goods.goodsId == UIActivityFunds.Goods) UIActivityFunds.Show();
        else if (CardOf(goods) is { } card && GameManager.selfGame._vipData.Left(card) > 0) UIVipCard.Show((card, goods.goodsId));
        else UIStoreConfirm.Show(goods.goodsId);
    }

    internal static string? CardOf(GoodsData goods) => ConfigManager.Instance.GetCfgRewardByRewardId(goods.Cfg!.rewardId).Find(r => r.rewardType == CfgReward.Card)?.item;
}
