namespace Lamplight.Rules;

/// <summary>The numbers by which the game is tuned; the table holds this one record.</summary>
public sealed class CfgConstant : ConfigData
{
    public int initGeneralMaxNum, pendingMaxNum, daytimeMins, minsOfDay, daysOfMonth, monthsOfSeason, fridgeCap, maxFamiliar, maxSatiety,
        rentFreq, loginQueueTimer, roomRentCircleMinutes, clerkInitLvLimit, wishTaskMaxNum, fgrd, jxwInterval, jxwMax, adFlyInterval,
        adFlyDuration, schemeNeedLodgerNum, advReturnCostDiamond, shopRefreshCostDiamond, fishRange, fishBoadSpd, fishSpeed, fishUpSpeed,
        fishPower, lodgerActionChatLimit, expressCap, fsmPairDuration, flydogFreeNum, advertBanana, advertRecipe, freePlayNum,
        DormEatCircleMinutes, aptExpLimit, triggerGoodsInterval, lodgerFoodLimit, lodgerFoodAnimTime, roomBonusCircleMinutes, foodAddFam,
        foodFavourAddFam, signMonthAddCount, adFillNum, plantTutoMinNum, buildAssNum, tutoGiftStoreAptLv, loginBannerInterval;
    public int[] satis0 = [], satis1 = [], satis2 = [], satis3 = [], boatTouchCount = [], clerkAbilityRange = [], fishPowerRangeLow = [],
        fishPowerRange = [], fishPowerRangeHigh = [], fsmPairNumRange = [], lodgerChangeClothTime = [], lodgerChangeClothWeight = [];
    public double attackFreqBase, attackRateBase, criticalRateBase, skillRateBase, normalCoe, skillCoe, normalCriticalCoe, skillCriticalCoe,
        lodgerActionChatChance, favorFoodSat;
    public double[] attackFreqRange = [], attackRateRange = [], criticalRateRange = [], skillRateRange = [];
    public OrderedDictionary<string, double> ceAttrRatio = [];
    public OrderedDictionary<string, int> expressSlowCostCurMap = [], expressFastCostCurMap = [], dayTaskRefreshCost = [], playDayLimit =
        [];
    public string[] flydogRewards = [];
    public List<int> advertValue = [], facilityPageOrder = [], furniturePageOrder = [], dropBananaRender = [], foodFlyBananaRender = [],
        foodFlyFireRender = [];
    public float spLow;
    public string adFreeCardId = "", adFillId = "", AptTaskBonus = "", AptTaskBonusWeekend = "";

    public int GetSmallGameDayLimit(string currency) => playDayLimit.GetValueOrDefault(currency);
}

partial class ConfigManager
{
    [Table("client/cfgConstant")] public CfgConstant _cfgConstant = new();
}

/// <summary>Constants that everybody reads, some fixed and some tuned by the table.</summary>
public static partial class StaticData
{
    static CfgConstant Tuned => ConfigManager.Instance._cfgConstant;

    public const int STATE_TICK_PER_SECOND = 3, SECOND_PER_MINUTE = 60, HOUR_PER_DAY = 1, MONTH_PER_YEAR = 4;

    public static int MINUTE_PER_HOUR => Tuned.minsOfDay;
    public static int DAY_PER_MONTH => Tuned.daysOfMonth;
    /// <summary>Minutes of daylight; what follows is night.</summary>
    public static int DAY_TIME => Tuned.daytimeMins;
    public static int NIGHT_TIME => MINUTE_PER_HOUR - DAY_TIME;
    public static int ONE_DAY_SECONDS => MINUTE_PER_HOUR * SECOND_PER_MINUTE;
}
