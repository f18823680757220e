namespace Lamplight.Rules;

/// <summary>A wish of a lodger that has come up: its own key, what it is about, whose it is, and how long it stands.</summary>
public sealed class MissionOccuredData
{
    public string key = "", aid = "", id1 = "";
    public int st;
    public long ems, gems;
}

public sealed class MISSION_OCCUR_ACCEPT_Data { public string key = ""; public int del; }

/// <summary>What a lodger has asked for ("wid" names it in the tables) was looked after.</summary>
public sealed class LODGER_WISH_CHECK_Data { public string lodgerId = "", wid = ""; }

public sealed class MISSION_OCCUR_SELECT_Data { public string key = ""; }

/// <summary>A wish that the player has taken on, and how far it is. It ends at a time of the world or of the game, or never.</summary>
public sealed class MissionData
{
    public const int Active = 1, Done = 2, Expired = 4;

    public string key = "", mid = "", id1 = "";
    public int st;
    public OrderedDictionary<string, int> stats = [];
    public long ems, gems;

    public int StatsValue => stats.FirstOrDefault().Value;
    public long EndMs => ems > 0 ? ems : Math.Max(0, gems);
}

public sealed class MISSION_ACCEPTED_ALL_Data { public List<MissionData> all = []; }

/// <summary>A wish is gone; 0 when it has lapsed by itself.</summary>
public sealed class MISSION_ACCEPTED_DEL_Data { public string key = ""; public int ret; }

/// <summary>Wishes whose rewards are taken, or that are given up.</summary>
public sealed class MissionKeysData { public List<string> key = []; }
