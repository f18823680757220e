using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The cards that open the second track of the season, and who waits at its end.</summary>
public sealed class UIGodZhanlingBuyPlus : Panel<UIGodZhanlingBuyPlus>
{
    const string Shop = "S501";

    readonly Column _cards = new(20);
    readonly Row _people = new(16);
    string _chosen = "";

    static ShopData Shops => GameManager.selfGame._shop;
    /// <summary>After the plain card there is still the grand one to have.</summary>
    public static bool IsAnySold => Shops.GetShopGoods(Shop)?.Exists(g => g.Avaliable) == true;
    public static void Ask(Action done) => GameManager.network.GetShopGoodsList(Shop, done);

    protected override Element View() => new Window("进阶奖励", height: 1190)
    {
        new Paragraph("每一级多一份礼物。已经走过的台阶，也都补给你。"),
        _people,
        _cards,
        new Space(),
        new Button("看看整套家具", () => UIRoomPreview.Show(UIGodZhanling.Suit)).Sized(0, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnShopRefresh, shop => { if (shop == Shop) Refresh(); });
    }

    protected override void Begin()
    {
        _chosen = "";
        Ask(Refresh);
        ShowPeople();
    }

    void ShowPeople()
    {
        var tables = ConfigManager.Instance;
        if (_people.Children.Any()) return;
        foreach (var step in Enumerable.Reverse(tables.GetCfgZLSeason(GameManager.selfGame._zhanling._id)))
            if (tables.GetCfgClerk(UIGodZhanling.Gift(step.highReward).clerk) is { } clerk)
            {
                _people.Add(new FigureView("clerk", clerk.id).Sized(240, 280));
                _people.Add(new Column(8) { new Strong(clerk.Name), new Note($"第 {step.lv} 级来上班") });
            }
    }

    public override void Refresh()
    {
        // It is his now.
        if (Shops.GetShopGoods(Shop, _chosen) is { Avaliable: false }) { Close(); return; }
        _cards.Refill();
        foreach (var goods in (Shops.GetShopGoods(Shop) ?? []).Where(g => g.Avaliable).OrderBy(g => g.Cfg!.index)) _cards.Add(new Offer(goods.Cfg!, OnBuyClick));
    }

    void OnBuyClick(CfgShopGoods goods)
    {
        if (goods.IsRmd || GameManager.game.MoneyCheck(goods.needCurrencyMap)) { UIStoreConfirm.Show(_chosen = goods.goodsId); return; }
        if (!UIMall.TakesMoney) UIDiamondShortage.Show(null);
        else MessageBox.Ask("", "钻石不足，请前往补充", "去看看", () => UIMall.Show(UIMall.Catergry.Diamond));
    }

    sealed class Offer : Card
    {
        public Offer(CfgShopGoods goods, Action<CfgShopGoods> buy)
        {
            Add(new Picture(goods.rsrc).Sized(180, 180));
            Add(new Column(10) { new Strong(goods.Title), new Paragraph(goods.Words, Ink.Note),
                goods.IsRmd ? new Strong(StoreItem.PriceOf(goods)) : new Price(goods.CurrencyID, goods.CurrencyNum) { Due = true } });
            Add(new Button("打开", () => buy(goods), Kind.Main) { Name = goods.goodsId }.Sized(170, 88));
        }
    }
}
