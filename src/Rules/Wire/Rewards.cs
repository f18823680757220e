namespace Lamplight.Rules;

/// <summary>Why something was given; it decides how the client shows it.</summary>
public enum RewardReason
{
    NULL, ACHV, ADV_END, TUTORIAL, SHOP_BUY, PICK, PLANT, NPC_DEFEAT, BOAT, ADV_GET, WISH, ADV_EVENT, RECIPE, SHOP_AD_BUY, SHOP_MONEY_BUY,
    CLERK_FREE, REDEEM, VIP, ZL_BASE, ZL_HIGH, ACHV_PACK, ZL_ALL, LODGER_EX_ITEM, JXW_GET, MAIL, STATUE_STEP, SIGN_TOTAL, VIP_LEVEL, FISH,
    FOOD_MAKE, SHIT_CLEAN, DAYTASK_REWARD, ADVERT_PLAY, ADVERT_FLYDOG, NOT_POPUP, ITEM_SELL_GULU,
    ROOM_FURNITURE_COLLECT = 38, APARTMENT_LEVEL, VISIT_OPEN, LEVEL_FUND, RECHARGE_TOTAL, QIRITIAOZHAN, LODGER_GIVE_FOOD, MISSION_REWARD,
    MISSION_SELECT_REWARD, MISSION_ACCEPT_REWARD, MISSION_ACCEPT_GAME, VISIT_TREASURE, VISIT_EGG, SHOP_BUY_LISTS, OFFLINE,
}

/// <summary>What was given, by kind: currencies, items, unlocks, clerks, lodgers, a lodger's thanks, cards, cars.</summary>
public sealed class PendingRewardData
{
    public OrderedDictionary<string, int> T1 = [], T2 = [], T6 = [], T7 = [], T8 = [], T9 = [], T11 = [], T12 = [], T14 = [], T16 = [];

    public bool HaveProps() => T1.Count + T2.Count + T7.Count + T11.Count > 0;
    public bool IsEmpty => !HaveProps() && T9.Count + T12.Count + T14.Count + T16.Count == 0;
}

public sealed class REWARD_INFO_Data { public PendingRewardData reward = new(); public RewardReason src; public string jsons = ""; }
