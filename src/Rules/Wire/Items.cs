namespace Lamplight.Rules;

public sealed class SEND_ALL_ITEMS_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_MULTI_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_NUM_Data { public string t = ""; public int n; }
public sealed class CURRENCY_MULTI_Data { public OrderedDictionary<string, int> multi = []; }
public sealed class ITEM_SELL_Data { public OrderedDictionary<string, int> map = []; }
public sealed class REDEEM_REWARD_RES_Data { public int res; }

/// <summary>Why something is given; it decides how the client shows it.</summary>
public enum RewardReason
{
    NULL, ACHV, ADV_END, TUTORIAL, SHOP_BUY, PICK, PLANT, NPC_DEFEAT, BOAT, ADV_GET, WISH, ADV_EVENT, RECIPE, SHOP_AD_BUY, SHOP_MONEY_BUY, CLERK_FREE, REDEEM, VIP,
    ZL_BASE, ZL_HIGH, ACHV_PACK, ZL_ALL, LODGER_EX_ITEM, JXW_GET, MAIL, STATUE_STEP, SIGN_TOTAL, VIP_LEVEL, FISH, FOOD_MAKE, SHIT_CLEAN, DAYTASK_REWARD,
    ADVERT_PLAY, ADVERT_FLYDOG, NOT_POPUP, ITEM_SELL_GULU, ROOM_FURNITURE_COLLECT = 38, APARTMENT_LEVEL, VISIT_OPEN, LEVEL_FUND, RECHARGE_TOTAL, QIRITIAOZHAN,
    LODGER_GIVE_FOOD, MISSION_REWARD, MISSION_SELECT_REWARD, MISSION_ACCEPT_REWARD, MISSION_ACCEPT_GAME, VISIT_TREASURE, VISIT_EGG, SHOP_BUY_LISTS,
    OFFLINE,
}

/// <summary>Amounts by id: T1 currencies, T2 items, T7 what opens, T9 clerks, T11 lodgers, T12 how much a lodger likes it, T14 cards, T16 cars.</summary>
public sealed class PendingRewardData
{
    public OrderedDictionary<string, int> T1 = [], T2 = [], T7 = [], T9 = [], T11 = [], T12 = [], T14 = [], T16 = [];

    public bool HaveProps() => T1.Count + T2.Count + T7.Count + T11.Count > 0;
}

/// <summary>Something was given; the amounts themselves come by events of their own.</summary>
public sealed class REWARD_INFO_Data
{
    public PendingRewardData? reward;
    public RewardReason src;
    /// <summary>What it was given for, where that matters: the wish, the bed.</summary>
    public string jsons = "";
}

public sealed class RECIPE_BUY_Data { public string recipeId = ""; }
public sealed class RECIPE_MAKE_Data { public string recipeId = ""; public int num = 1; }
/// <summary>Something was made; <see cref="ret"/> 1 when it was.</summary>
public sealed class RECIPE_MAKE_RET_Data { public string recipeId = ""; public int ret; }
