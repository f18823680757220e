namespace Lamplight.Rules;

public enum LodgerWedStatusEnum { NONE, PROPOSAL, WEDDING }

/// <summary>The wedding that is being prepared or held: who asks whom, and what has been bought for it, by kind.</summary>
public sealed class WED_ITEM_ALL_Data
{
    public string lid1 = "", lid2 = "";
    public OrderedDictionary<string, string> item = [];
    public LodgerWedStatusEnum st;
}

/// <summary>Two who have married, and when that was on the clock of the game.</summary>
public sealed class WED_COUPLE_Data
{
    public long gms;
    public OrderedDictionary<string, string> item = [];
    public string lid1 = "", lid2 = "";
}

public sealed class WED_COUPLE_ALL_Data { public List<WED_COUPLE_Data> couples = []; }
