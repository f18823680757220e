using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Small things for a short film each.</summary>
public sealed class UIStoreAd : UIStoreBase
{
    const string _adId = "ADP003", _adType = "ADT003";

    protected override string ShopId => "S906";
    protected override (string, string) Keeper => ("shops/head-film", "看一段短片，\n挑一样带走。");
    protected override string Currency => "M16";

    protected override Element Foot => new Button("去转盘碰碰运气", static () => UIManager.Show(UIType.AdTurntable, CanvasLayer.Top), icon: "prizes/wheel-grand").Centred();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAdAll, ShowGoods);
        if (GameManager.selfGame._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    protected override void OnGoodsClick(StoreItem item) => Take(item.Goods!);

    /// <summary>A film, or a ticket for it, is the price.</summary>
    public static void Take(GoodsData goods)
    {
        var game = GameManager.selfGame;
        long pause = Math.Max(game.GetAdNextTime(_adType), game.GetAdNextTime($"{_adType}_{goods.goodsId}"));
        if (game._serverTimestamp < pause) UIManager.ShowHint($"广告冷却中，请耐心等待 {Numbers.Left((pause - game._serverTimestamp) / 1000.0)}");
        else if (!game.IsAdNumAvailable(_adType)) UIManager.ShowHint("今天的短片看完了，明天再来吧");
        else AdManager.Instance.Ask(new() { adid = _adId, goodsId = goods.goodsId });
        GameManager.storage.RecordMallAdData(goods.goodsId);
    }
}
