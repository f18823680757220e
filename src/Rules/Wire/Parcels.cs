namespace Lamplight.Rules;

/// <summary>A parcel for a friend: each thing stands there as often as it lies in it.</summary>
public sealed class EXPRESS_ITEMS_Data { public string fid = "", msg = ""; public List<string> items = []; }

/// <summary>What became of a parcel.</summary>
public enum ExpressRetEnum
{
    SUCCESS = 0, EXPRESS_IS_FULL = -1, NOT_FRIEND = -2, ITEM_CANNOT_EXPRESS = -3, CURRENCY_NOT_ENOUGH = -4, ITEM_NOT_ENOUGH = -5,
    FRIEND_MAIL_CAP_NOT_ENOUGH = -6,
}

public sealed class EXPRESS_RET_Data { public ExpressRetEnum ret; }

/// <summary>A parcel in the cabinet at the station.</summary>
public class ExpressPackage
{
    /// <summary>Who has sent it, or whom it should have reached.</summary>
    public string user = "";
    /// <summary>Nothing is to be paid for it any more.</summary>
    public bool payed;
}

/// <summary>All places of the cabinet; null for those that are free.</summary>
public sealed class EXPRESS_ALL_Data { public List<ExpressPackage?> all = []; }
/// <summary>What lies in a place now.</summary>
public sealed class EXPRESS_ADD_Data { public int index; public ExpressPackage package = new(); }
/// <summary>Names a place of the cabinet.</summary>
public sealed class EXPRESS_DEL_Data { public int index; }
