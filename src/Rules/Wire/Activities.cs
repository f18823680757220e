namespace Lamplight.Rules;

/// <summary>Something that goes on for a while; both ends in Unix milliseconds.</summary>
public sealed class ActivityData { public string aid = ""; public long bms, ems; }
public sealed class ACTIVITY_ALL_Data { public List<ActivityData> al = []; }

/// <summary>Gifts that were taken: of the first week, or of the fund.</summary>
public sealed class ReachData { public OrderedDictionary<string, int> reach = []; }
public sealed class QIRITIAOZHAN_REWARD_Data { public string aid = ""; public List<string> ids = []; }
public sealed class LEVEL_FUND_REWARD_Data { public List<string> ids = []; }

/// <summary>The statue's level, and how much of what the next one takes is there.</summary>
public sealed class StatueData { public string sid = ""; public int cur, max; }
public sealed class STATUE_YANG_ADD_POWER_Data { public int add; }

/// <summary>A page elsewhere that the players of a server should know.</summary>
public sealed class SocialMediaData { public string title = "", content = "", btnText = "", btnUrl = "", picUrl = ""; }
public sealed class VL_SOCIAL_MEDIA_LIST_Data { public List<SocialMediaData> all = []; }
