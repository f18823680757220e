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

    /// <summary>Characters in the name of a player.</summary>
    public const int LongestName = 12;
    /// <summary>Things in a parcel, places in the cabinet for parcels, and what one of those costs for which nobody has paid.</summary>
    public const int MostInParcel = 8, ExpressPlaces = 13, ExpressFee = 500;
    /// <summary>Among so many a new player chooses the one of his house.</summary>
    public const int FirstFairies = 4;
    public const int STATE_TICK_PER_SECOND = 3, SECOND_PER_MINUTE = 60, HOUR_PER_DAY = 1, MONTH_PER_YEAR = 4;

    public static int MINUTE_PER_HOUR => Tuned.minsOfDay;
    public static int DAY_PER_MONTH => Tuned.daysOfMonth;
    /// <summary>Minutes of daylight; what follows is night.</summary>
    public static int DAY_TIME => Tuned.daytimeMins;
    public static int NIGHT_TIME => MINUTE_PER_HOUR - DAY_TIME;
    public static int ONE_DAY_SECONDS => MINUTE_PER_HOUR * SECOND_PER_MINUTE;

    /// <summary>Foods that a room's fridge holds.</summary>
    public static int ROOM_FRIDGE_LIMIT => Tuned.fridgeCap;
    /// <summary>With so many who ask for a room the front desk rests.</summary>
    public static int LEASE_INFO_LIMIT => Tuned.initGeneralMaxNum;

    /// <summary>Whether an area is the inside of a room.</summary>
    public static bool IsRoom(EnumArea area) => area is EnumArea.Room1 or EnumArea.Room2;

    /// <summary>The hall opens part by part: its first open column, and the one behind the last.</summary>
    public static (int From, int End) OpenHall(Func<EnumArea, bool> isOpen) =>
        (!isOpen(EnumArea.Hall_3) ? 56 : !isOpen(EnumArea.Hall_2) ? 38 : !isOpen(EnumArea.Hall_1) ? 22 : 0,
            !isOpen(EnumArea.Hall_5) ? 108 : !isOpen(EnumArea.Hall_6) ? 124 : int.MaxValue);

    static readonly (EnumArea area, int weight)[] strolls =
        [(EnumArea.Hall, 100), (EnumArea.Garden, 50), (EnumArea.Roof, 50), (EnumArea.Workshop, 25), (EnumArea.Living, 50)];

    /// <summary>Where somebody without a plan goes, among the open areas.</summary>
    /// <param name="includeLiving">The floors with the rooms too.</param>
    public static EnumArea GetRandomArea(bool includeLiving, Func<EnumArea, bool> isOpen, Random random)
    {
        bool Fits(EnumArea area) => area switch { EnumArea.Hall => true, EnumArea.Living => includeLiving, _ => isOpen(area) };
        return random.ByWeight([.. strolls.Where(s => Fits(s.area))], s => s.weight).area;
    }

    /// <summary>-2 and -1 who can't stand each other, 0 strangers, 1 friends, 2 close friends, 3 lovers, 4 a couple.</summary>
    public static int GetLodgerRelationLevel(int relation, bool sexSame) => relation switch
    {
        < -49 => -2,
        < -9 => -1,
        < 20 => 0,
        < 70 => 1,
        _ => sexSame ? 2 : relation < 100 ? 3 : 4,
    };
}
