using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Small things for a short film each.</summary>
public sealed class UIStoreAd : UIStoreBase<UIStoreAd>
{
    internal const string Shop = "S906";
    const string _adId = CfgAd.Goods, _adType = "ADT003";

    protected override string ShopId => Shop;
    protected override string Topic => "films";
    protected override (string, string) Keeper => ("shops/head-film", "看一段短片，\n挑一样带走。");
    protected override string Currency => Coins.AdTickets;

    Button _quiet = null!;

    protected override Element Foot => new Row(24)
    {
        new Button("去转盘碰碰运气", static () => UIAdTurntable.Show(), icon: "prizes/wheel-grand"),
        (_quiet = new Button("不想看短片", OnAdCardClick, icon: "signs/eye-off")),
    }.Centred();

    /// <summary>Offers the card that spares the player all films.</summary>
    static void OnAdCardClick()
    {
        var tables = ConfigManager.Instance;
        if (tables._cfgShopGoods.Find(g => tables.GetCfgRewardByRewardId(g.rewardId).Exists(r => r.item == tables._cfgConstant.adFreeCardId)) is { } goods) UIStoreConfirm.Show(goods.goodsId);
    }

    void ShowCard() => _quiet.Active = UIMall.TakesMoney && !Game._vipData.IsVipAdSkip();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAdAll, ShowGoods);
        this.Listen(EnumEvent.OnVipCardChange, ShowCard);
        ShowCard();
        if (GameManager.selfGame._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    protected override void OnGoodsClick(StoreItem item) => Take(item.Goods!);

    static GameData Game => GameManager.selfGame;

    /// <summary>Seconds until the next film may be seen for goods; none for what is sold out.</summary>
    public static double Rest(GoodsData goods) => !goods.Avaliable ? 0 : Math.Max(0, Game.GetAdNextTime($"{_adType}_{goods.goodsId}") - Game._serverTimestamp) / 1000.0;

    /// <summary>The player has not taken or looked at any today, and could.</summary>
    public static bool IsNew(GoodsData goods) => goods.Avaliable && Game.IsAdNumAvailable(_adType) && GameManager.storage.IsMallAdGoodsRed(goods.goodsId, Game.ServerTimeDays);

    /// <summary>Before the server has told what is left of them, all that the tables have is there.</summary>
    public static bool HasNews => Game._shop.GetShopGoods(Shop)?.Exists(IsNew)
        ?? ConfigManager.Instance._cfgShopGoods.Exists(g => g.shopId == Shop && GameManager.storage.IsMallAdGoodsRed(g.goodsId, Game.ServerTimeDays));

    static bool GivesBananas(GoodsData goods) => ConfigManager.Instance.GetCfgRewardByRewardId(goods.Cfg!.rewardId).Exists(r => r.item == Coins.Bananas);

    /// <summary>A film, or a ticket for it, is the price.</summary>
    /// <param name="done">Called when the player has got them.</param>
    public static void Take(GoodsData goods, Action? done = null)
    {
        if (!goods.Avaliable) UIManager.ShowHint(goods.Cfg!.SoldOut);
        else if (Rest(goods) > 0) UIManager.ShowHint("广告冷却中，请耐心等待");
        else if (!Game.IsAdNumAvailable(_adType)) UIManager.ShowHint("今天的短片看完了，明天再来吧");
        else
        {
            if (GivesBananas(goods)) done += static () => AudioManager.PlayAudioEffect(AudioNameEnum.Mall_Banana_Package);
            AdManager.Instance.Ask(new() { adid = _adId, goodsId = goods.goodsId }, done);
            GameManager.storage.RecordMallAdData(goods.goodsId);
        }
    }
}
