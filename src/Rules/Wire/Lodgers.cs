namespace Lamplight.Rules;

public sealed class LodgerData
{
    /// <summary>How familiar, foods given today, favourite foods eaten, favourite gifts got.</summary>
    public int fam, gfc, fc, gc;
    public string lid = "";
    /// <summary>Feeling towards each other lodger.</summary>
    public OrderedDictionary<string, int> rel = [];
    public int sat;
    /// <summary>Clothes by slot.</summary>
    public OrderedDictionary<string, string> slo = [];
    public OrderedDictionary<string, LodgerStateData> sts = [];
    /// <summary>Outings joined, state of a trip, state of leaving.</summary>
    public int sc, ts, ls;
    /// <summary>Moved in, on the clock of the game.</summary>
    public long bms;
    public List<LodgerDiary> diary = [];
}

/// <summary><see cref="e"/> is when it ends, on the server's clock.</summary>
public sealed class LodgerStateData { public string id = ""; public int val, maxVal; public long e; }

public sealed class LodgerDiary
{
    public long gms;
    public string id = "", bg = "", lid = "";
    public int read;
}

public sealed class SEND_ALL_LODGERS_Data { public List<LodgerData> lodgers = []; }

public sealed class LEASE_ALL_INFO_Data
{
    public List<string> generalLodgersInfo = [];
    public int generalMaxNum;
    public List<string> specialLodgersInfo = [];
    public int specialMaxNum, specialTotal;
}

/// <summary>Asks for something with one lodger.</summary>
public class LodgerRequestData { public string lodgerId = ""; }
public sealed class LODGER_READ_DIARY_Data : LodgerRequestData { public long gms; }
public sealed class LODGER_SINGLE_ACTION_Data : LodgerRequestData { public string aid = ""; }
