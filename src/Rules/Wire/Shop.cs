namespace Lamplight.Rules;

/// <summary>Goods as they stand for one player: how many he has bought, and whether (<see cref="na"/> 0) and when he can buy them.</summary>
public sealed class GoodsData
{
    public string goodsId = "";
    public int num, na;
    public long bms, ems;

    public bool Avaliable => na == 0;
}

public sealed class SHOP_OCCUR_GOODS_LIST_Data { public List<GoodsData> goods = []; }
