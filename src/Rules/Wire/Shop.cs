namespace Lamplight.Rules;

/// <summary>Goods as they stand for one player: how many he has bought, and whether (<see cref="na"/> 0) and when he can buy them.</summary>
public sealed class GoodsData
{
    public string goodsId = "";
    public int num, na;
    public long bms, ems;

    /// <summary>It costs real money, and this server takes none.</summary>
    public const int NotHere = 2;

    public bool Avaliable => na == 0;
}

/// <summary>
/// What a shop offers until <see cref="resetTime"/>, which is read against the clock <see cref="timeMode"/>: 1 the server's, 2 the house's. Below 1 it never ends.
/// </summary>
public sealed class SHOPData
{
    public List<GoodsData> goods = [];
    public string shopId = "";
    public int freeCount, refreshRemain;
    public long resetTime;
    public int timeMode;
}

public sealed class SHOP_GOODS_BOUGHT_NUM_Data
{
    public int num;
    public string goodsId = "", shopId = "";
    public int na;
    public long bms, ems;
}

public sealed class SHOP_GET_GOODS_LIST_Data { public string shopId = ""; }
public sealed class SHOP_BUY_GOODS_Data { public string goodsId = ""; public int buyNum; }

/// <summary>How many of each goods.</summary>
public sealed class SHOP_BUY_GOODS_LIST_Data { public OrderedDictionary<string, int> buyMap = []; }

/// <summary>How new goods are paid for.</summary>
public enum ShopRefreshEnum { FREE, TICKET, DIAMOND }
public sealed class SHOP_REFRESH_GOODS_LIST_Data { public string shopId = ""; public ShopRefreshEnum way; }

public sealed class SHOP_OCCUR_GOODS_LIST_Data { public List<GoodsData> goods = []; }

/// <summary>Asks for an order over goods that cost real money.</summary>
public sealed class BM_GEN_ORDER_Data { public string goodsId = ""; }
/// <summary>The order; <see cref="ret"/> 0 when it was written.</summary>
public sealed class OrderData { public int ret; public string id = ""; }

/// <summary>An advert was watched, or skipped. Beside its kind at most one field says what the gift is for.</summary>
public sealed class ADVERT_REWARD_Data
{
    public string adid = "", recipeId = "", goodsId = "", cid = "", shopId = "", pst = "";
    public int sub, banana, giveup, skip;
    public string aid = "", taskId = "";
}

public sealed class SHOP_UPGRADE_Data { public string shopId = ""; }

/// <summary>What was paid so far, the level that it reached, and the levels whose gift was taken.</summary>
public sealed class VIPData
{
    public int daily, lv;
    public OrderedDictionary<string, int> reach = [];
    public int rmb;
    public long nms;
}

/// <summary>A card that brings something every day until it ends.</summary>
public sealed class VIP_CARD_Data { public long endMs; public int isGot; public string vcard = ""; }
public sealed class VIP_CARD_ALL_Data { public List<VIP_CARD_Data> list = []; }
public sealed class VIP_LEVEL_GET_REACH_Data { public List<int> lvs = []; }

/// <summary>Gifts for all that was paid in: those that were taken, and those that the player wants; none means all.</summary>
public sealed class RECHARGE_TOTAL_DATA_Data { public OrderedDictionary<string, int> reach = []; }
public sealed class RECHARGE_TOTAL_REWARD_Data { public string aid = ""; public List<string> ids = []; }
