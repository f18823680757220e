namespace Lamplight.Rules;

// What the server counts because it may not be done without end.

/// <summary>Adverts watched: by kind, the free rides of the flying one, and the two games that adverts pay for.</summary>
public sealed class AdvertAllData
{
    public List<AdvertData> all = [];
    public int fdNum;
    public AdvertDrawData ad = new();
    public AdvertAchvData aa = new();
}

/// <summary>Not before <see cref="ms"/> again.</summary>
public sealed class AdvertData { public string adtid = ""; public int num; public long ms; }

public sealed class AdvertDrawData
{
    public string pool = "";
    public long bms, ems;
    public int num;
    public long nms;
    public int dm;
}

public sealed class AdvertAchvData { public string group = ""; public long bms, ems; }

/// <summary>How often a gift code was used.</summary>
public sealed class RedeemData { public string i = ""; public long c; public int m, n; }
public sealed class REDEEM_ALL_Data { public List<RedeemData> all = []; }
public sealed class REDEEM_GET_Data { public string id = ""; }

public sealed class LodgerActionRecord { public string id = ""; public int num, max; }
public sealed class LODGER_SINGLE_ACTION_LIST_Data { public List<LodgerActionRecord> all = []; }

public sealed class AdvertDrawFreeData { public int num; public long nms; }
/// <summary>How often the next prize of the wheel counts.</summary>
public sealed class AdvertDrawTimesData { public int dm; }
public sealed class ADVERT_FLYDOG_REWARD_Data { public string rewardId = ""; }
public sealed class AdvertFlydogData { public int fdNum; }
