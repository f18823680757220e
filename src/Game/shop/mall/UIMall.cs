using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The mall: one page for each of its shops, offers first and single goods below.</summary>
public sealed partial class UIMall : UIBaseFullRect
{
    /// <summary>Pages by which others open it.</summary>
    public enum Catergry { Diamond, Fire, Package, Furn, Cloth, Apartment }

    static readonly string[] _shops = ["S921", "S922", "S923", "S924", "S925", "S926"];

    /// <summary>What lies side by side: one offer, or up to three goods.</summary>
    readonly List<GoodsData[]> _rows = [];

    string ShopId => _shops[_catergryItems.Selected];

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnShopRefresh, OnShopRefresh);
        this.Listen(EnumEvent.OnRedChange, ShowRed);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameManager.storage.RecordEasterEgg("RW000007");
        EventController.Invoke(EnumEvent.OnRedChange);
    }

    /// <param name="args">A <see cref="Catergry"/>; without one the last page opens again.</param>
    public override void Open(params object[] args)
    {
        base.Open(args);
        if (!GameManager.game.IsBaseTutorialDone)
        {
            UIManager.ShowHint("开业任务完成后才能开启商城");
            Close();
            return;
        }
        if (args is [Catergry page]) _catergryItems.Selected = (int)page;
        foreach (var shop in _shops) GameManager.network.GetShopGoodsList(shop);
        Refresh();
        ShowRed();
    }

    public override void Refresh()
    {
        var goods = (GameManager.game._shop.GetShopGoods(ShopId) ?? []).Where(g => g.Cfg is { } row && (g.Avaliable || row.hideForNA == 0))
            .OrderBy(g => g.Cfg!.index).ThenBy(g => g.goodsId, StringComparer.Ordinal).ToLookup(g => g.Cfg!.IsOffer);
        _rows.Clear();
        _rows.AddRange(goods[true].Select(offer => new[] { offer }));
        _rows.AddRange(goods[false].Chunk(MallRow.Across));
        _scroll.Reload(_rows.Count);
        _empty.Active = _rows.Count == 0;
    }

    void ShowRed() => _catergryItems[(int)Catergry.Package].Dot = GameManager.game._shop.GetShopGoods("S905", "G905001") is { Avaliable: true };

    void OnShopRefresh(string shop) { if (shop == ShopId) Refresh(); }

    public void OnCatergryClick(int index)
    {
        _catergryItems.Selected = index;
        Refresh();
        _scroll.ScrollTo(0);
    }

    static void OnGoodsClick(GoodsData goods) => UIManager.Show(UIType.StoreConfirm, CanvasLayer.Top, goods);
}

static class GoodsTexts
{
    extension(GoodsData goods)
    {
        public CfgShopGoods? Cfg => ConfigManager.Instance.GetCfgShopGoods(goods.goodsId);
    }

    extension(CfgShopGoods row)
    {
        /// <summary>It has a shelf of its own.</summary>
        public bool IsOffer => row.viewType is >= 4 and <= 7;
        PropData? First => row.Rewards.items.FirstOrDefault();
        /// <summary>Goods without a name of their own are called like what is in them, and how many.</summary>
        public string Title => row.Name != "" ? row.Name : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.Name + (row.Count > 1 ? $" ×{Numbers.Of(row.Count)}" : "");
        public string Words => GameTexts.ToColoredString(row.Desc != "" ? row.Desc : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.Desc ?? "");
        public string Picture => row.rsrc != "" ? row.rsrc : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.iconRes ?? "";
        public int Count => row.Rewards.items.Count == 1 ? row.First!.itemNum : 0;

        /// <summary>How many of them can still be bought.</summary>
        public string Left(int bought) => row.limitNum == 0 ? "不限量" : (row.viewTag.FirstOrDefault() switch { 5 => "今日剩 ", 7 => "本周剩 ", _ => "还剩 " }) + Math.Max(0, row.limitNum - bought);
    }
}
