namespace Lamplight.Rules;

/// <summary>A wish of a lodger that has come up: its own key, what it is about, whose it is, and how long it stands.</summary>
public sealed class MissionOccuredData
{
    public string key = "", aid = "", id1 = "";
    public int st;
    public long ems, gems;
}

public sealed class MISSION_OCCUR_ACCEPT_Data { public string key = ""; public int del; }

public sealed class MISSION_OCCUR_SELECT_Data { public string key = ""; }
