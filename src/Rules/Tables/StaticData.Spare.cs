namespace Lamplight.Rules;

// Nothing in the game asks for these now. Code patches may, so they go on working.
static partial class StaticData
{
    /// <summary>The festival of winter.</summary>
    public const string OPERATE_CHRISTMAS = CfgOperateActivity.Winter;
    /// <summary>How far from hungry (0) to full.</summary>
    public static int GetSatietyRange(int satiety) => Math.Max(0, ConfigManager.Instance._satietyRange.FindLastIndex(from => satiety >= from));
    static readonly int[] satisfactions = [40, 50, 70, 80];

    /// <summary>0 to 4, from unhappy to glad, and where each of them ends.</summary>
    public static int GetLodgerSatificationLevel(float satisfaction) => satisfactions.Count(limit => satisfaction >= limit);
    public static int GetLodgerSatificationLimit(int level) => level is >= 0 and < 4 ? satisfactions[level] : 100;
}
