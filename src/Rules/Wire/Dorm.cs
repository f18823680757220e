namespace Lamplight.Rules;

/// <summary>A room of the clerks' house: who has a bed there, and the litter that waits to be swept up, by its spot.</summary>
public sealed class DormData
{
    public OrderedDictionary<string, int> clerks = [], shit = [];
    public int lv = 1;
    /// <summary>Meals in the bowl, and of which food.</summary>
    public int foodNum;
    public string foodId = "1";
    /// <summary>How large bowl and litter box are; 0 before the first look.</summary>
    public int foodStorageLv, shitStorageLv;
    public List<DormBuildData> builds = [];
    /// <summary>Toys and beds by their places.</summary>
    public OrderedDictionary<string, DormSupplyData> items = [];
}

/// <summary>A thing that the clerks use, and how much of it is left.</summary>
public sealed class DormSupplyData { public string itemId = ""; public int remainNum; }

/// <summary>Where a toy lies in its room, written as one number: thousandths of a unit from the middle of the room, each with a digit for its sign. The digit of the lower one also tells that the toy lies ten units further to its side.</summary>
public static class ToyPlace
{
    const int Least = 1000, Most = 9999, Digits = 10_000, XStep = 100_000, XSign = 1_000_000_000, Ten = 10;

    public static int Write(float x, float y)
    {
        int further = MathF.Abs(x) >= Ten ? 1 : 0;
        return (x < 0 ? XSign : 0) + Math.Max(1, Thousandths(MathF.Abs(x) - further * Ten)) * XStep + (further * 2 + (y < 0 ? 1 : 0)) * Digits + Thousandths(y);
    }

    static int Thousandths(float part) => (int)Math.Min(Most, MathF.Round(MathF.Abs(part) * 1000));

    /// <summary>Null for what is no place.</summary>
    public static (float X, float Y)? Read(int place)
    {
        if (place < Least) return null;
        bool left = place / XSign % 2 == 1;
        if (left) place -= XSign;
        int digit = place / Digits % 10;
        float x = place / XStep / 1000f + digit / 2 * Ten, y = place % Digits / 1000f;
        return (left ? -x : x, digit % 2 == 1 ? -y : y);
    }
}

/// <summary>Something that clerks have built there, or build just now.</summary>
public sealed class DormBuildData
{
    public string dormId = "", bt = "";
    public int lv, bs;
    public long bms, ems;
    /// <summary>The one who works, then those who cheer.</summary>
    public List<string> cids = [];
}

public sealed class DORM_ADD_SUPPLY_Data { public string dormId = "", itemId = ""; public int pos; }
public sealed class DORM_UPDATE_SUPPLY_Data { public string dormId = "", itemId = ""; public int pos, remainNum; }
public sealed class DORM_INFO_Data { public OrderedDictionary<string, DormData> dorms = []; }
public sealed class DORM_UPGRADE_Data { public string dormId = ""; public int lv; }
public sealed class DORM_FOOD_ADD_Data { public string dormId = "", foodId = ""; public int foodNum; }
public sealed class DORM_UNLOCK_Data { public string dormId = ""; }
public sealed class DORM_CLERK_MOVE_Data { public string dst = "", gid = "", src = ""; }
public sealed class DORM_UPDATE_CLERK_Request { public string clerkGid = "", destDormId = "", srcDormId = ""; }
/// <summary>Who has moved into a room, and out of one; either may be missing.</summary>
public sealed class DORM_UPDATE_CLERK_Data
{
    public string addClerkDormId = "", delClerkDormId = "";
    public List<string> addClerkIds = [], delClerkIds = [];
}
public sealed class DORM_SHIT_INFO_Data { public string dormId = ""; public OrderedDictionary<string, int> shit = []; }
public sealed class DORM_BUILD_Request { public string dormId = "", bt = "", cid = ""; public List<string> cids = []; }
/// <summary>A clerk has rested or played: so much stamina it gave him.</summary>
public sealed class CLERK_DORM_ACT_Data { public string gid = ""; public int sp; }
