namespace Lamplight.Rules;

/// <summary>The cat boat: when it comes next, and how many touches are left of this visit.</summary>
public sealed class BOAT_INFO_Data
{
    public string boatId = "";
    public long nextComeTime;
    public int remainNum, isCosted, level, speedupRemain;
}

public sealed class BOAT_SPEEDUP_Data { public int itemNum; public string itemType = ""; }
