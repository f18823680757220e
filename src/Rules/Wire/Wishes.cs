namespace Lamplight.Rules;

/// <summary>All wishes that stand.</summary>
public sealed class MISSION_OCCURRED_ALL_Data { public List<MissionOccuredData> all = []; }
public sealed class MISSION_OCCURRED_DEL_Data { public string key = ""; }
