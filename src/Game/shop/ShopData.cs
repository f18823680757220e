using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the player can buy, as the server has told it.</summary>
public sealed partial class ShopData
{
    /// <summary>Offers that show themselves.</summary>
    public List<GoodsData> _triggerGoods = [];

    public GoodsData? GetTriggerGoods(string goodsId) => _triggerGoods.Find(g => g.goodsId == goodsId);

    public void UpdateTriggerGoods(GoodsData goods)
    {
        if (GetTriggerGoods(goods.goodsId) is { } known) (known.na, known.ems) = (goods.na, goods.ems);
        else _triggerGoods.Add(goods);
    }
}

partial class GameData { public ShopData _shop { get; private set; } = new(); }

public sealed class SHOP_OCCUR_GOODS_LIST_Handler : NetworkHandler<SHOP_OCCUR_GOODS_LIST_Data>
{
    protected override void Handle(SHOP_OCCUR_GOODS_LIST_Data d) => GameManager.selfGame._shop._triggerGoods = d.goods;
}

public sealed class SHOP_OCCUR_GOODS_INFO_Handler : NetworkHandler<GoodsData>
{
    protected override void Handle(GoodsData d)
    {
        GameManager.selfGame._shop.UpdateTriggerGoods(d);
        EventController.Invoke(EnumEvent.OnRefreshTrigger);
    }
}
