namespace Lamplight.Rules;

/// <summary>A car that the player owns, and the levels of its engine, its wheels and its boot.</summary>
public sealed class ADVCarData
{
    public string cid = "";
    public int spdLv = 1, terLv = 1, icapLv = 1;
}

public sealed class ADV_CAR_ALL_Data { public List<ADVCarData> all = []; }

/// <summary>Where a car is: at <see cref="fms"/> it had come to <see cref="tp"/> of <see cref="td"/>, and needs <see cref="sms"/> / <see cref="sd"/> milliseconds for each step, less than 0 on its way home.</summary>
public sealed class ADV_LOCATE { public long fms, sms; public int sd = 1, tp, td; }

/// <summary>What somebody has found: T1 currencies, T2 things, T7 what has opened, by amount.</summary>
public sealed class RewardReport
{
    public OrderedDictionary<string, int> T1 = [], T2 = [], MATERIAL_RECIPE = [], T7 = [];

    public void Merge(RewardReport? other)
    {
        if (other == null) return;
        foreach (var (mine, more) in new[] { (T1, other.T1), (T2, other.T2), (T7, other.T7), (MATERIAL_RECIPE, other.MATERIAL_RECIPE) })
            foreach (var (id, count) in more) mine[id] = mine.GetValueOrDefault(id) + count;
    }
}

/// <summary>A clerk after an event: his stamina, and whether he got lost.</summary>
public sealed class CatChanged { public int lost, sp; }

/// <summary>An event of a trip, numbered from 1. <see cref="ret"/>: it went well, it did not, or it waits for the player.</summary>
public sealed class ADV_OUT_EVENT_Data
{
    public const int Won = 1, Lost = 0, Waits = -1;

    public OrderedDictionary<string, CatChanged> dif = [];
    public string eid = "", tid = "";
    public int idx, ret;
    /// <summary>1 for somebody who had been beaten before: the team has not waited for the player.</summary>
    public int af;
    public RewardReport nr = new();
}

/// <summary>
/// A car on its way. <see cref="st"/>: out, called back, or home again. <see cref="ies"/>: fights that wait, by the point where they do.
/// <see cref="ses"/>: events that wait to be looked at or answered, with the task that somebody has; and the event of a "chest".
/// </summary>
public sealed class ADV_OUT_Data
{
    public const int Out = 1, Recalled = 2, Home = 3;
    /// <summary>Goes where it likes, with a single clerk.</summary>
    public const string Raft = "Raft";

    public string aid = "", cid = "";
    public List<string> clks = [];
    public OrderedDictionary<string, int> its = [];
    public ADV_LOCATE loc = new();
    public int st;
    public OrderedDictionary<string, string> ies = [], ses = [];
    public RewardReport tr = new();
}

public sealed class ADV_OUT_ALL_Data { public List<ADV_OUT_Data> all = []; }
public sealed class ADV_OUT_DEL_Data { public string cid = ""; }
public sealed class ADV_OUT_EVENTS_Data { public string cid = ""; public List<ADV_OUT_EVENT_Data> evs = []; public int st; }
public sealed class ADV_OUT_NEW_EVENT_Data { public string cid = ""; public List<ADV_FIGHT_Data> fd = []; public ADV_OUT_EVENT_Data ne = new(); }
public sealed class ADV_OUT_NEW_LOCATE_Data { public string cid = ""; public ADV_LOCATE loc = new(); public int st; }
public sealed class ADV_OUT_IA_EV_ALL_Data { public string cid = ""; public OrderedDictionary<string, string> ies = [], ses = []; }
public sealed class ADV_OUT_TOTAL_REWARDS_Data { public string cid = ""; public RewardReport trs = new(); }
/// <summary>A chest waits on this car for an advert; on none when empty.</summary>
public sealed class ADV_TREASURE_BOX_Data { public string cid = ""; }

public enum FightResult { MISS, NORMAL, CRITICAL, BUFF }

/// <summary>A round of a fight: <see cref="i"/> is the opponent's id when he acts, and empty when the clerks do. Health is what both had before.</summary>
public sealed class ADV_FIGHT_Data
{
    public sealed class Skill { public string i = ""; public List<Hit> s = []; }
    public sealed class Hit { public int d; public FightResult r; }

    public string i = "", t = "";
    public int ih, th;
    public List<Skill> s = [];

    public bool IsEnemy => i != "";
}

// What the player asks for. Way home: 0 by car, 1 with a ticket, 2 for diamonds.
public enum AdvRecallWayEnum { NORMAL, ADV_RETURN_TICKET, ADV_RETURN_BY_DIAMOND }
public sealed class ADV_CAR_OUT_Data { public string aid = "", cid = ""; public List<string> clerks = [], items = []; }
public sealed class ADV_OUT_RECALL_Data { public string cid = "", way = nameof(AdvRecallWayEnum.NORMAL); }
public sealed class ADV_OUT_FINISH_Data { public string cid = ""; public AdvRecallWayEnum way; }
public sealed class ADV_OUT_GET_EVENTS_Data { public string cid = ""; public int offset, start; }
public sealed class ADV_OUT_GET_REWARD_Data { public string cid = ""; public int end; }
public sealed class ADV_OUT_FIGHT_Data { public string cid = "", pid = ""; }
/// <summary>An answer to what waits in <see cref="ADV_OUT_Data.ses"/>, or clerks who go to meet somebody who roams about.</summary>
public sealed class ADV_OUT_INTERACT_Data { public string eid = "", cid = ""; public int suc; public List<string> clerkIds = []; }
public sealed class RAFT_START_Data { public string clerkId = ""; }
/// <summary>Somebody who roams about a map: <see cref="ret"/> as that of <see cref="ADV_OUT_EVENT_Data"/>.</summary>
public sealed class ADV_GLOBAL_EVENT_Data { public string eid = ""; public List<ADV_FIGHT_Data> fd = []; public RewardReport nr = new(); public int ret; }
public sealed class ADV_CAR_UPGRADE_Data { public string cid = ""; public int lv; }
