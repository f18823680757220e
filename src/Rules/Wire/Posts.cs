namespace Lamplight.Rules;

// The posts of the house, by their names.

/// <summary>Who holds a post: a clerk, or the one who belongs to it and is called as the post. The player asks with nobody to have him back.</summary>
public sealed class CLERK_WORK_Data { public string gid = "", work = ""; }
public sealed class WORK_LEVEL_Data { public string work = ""; public int level; }
/// <summary>Bananas that the collector holds.</summary>
public sealed class WorkCollectData { public int collect; }

public sealed class WORK_UPGRADE_Data { public string work = ""; }
/// <summary>The collector has picked up what lay at these facilities.</summary>
public sealed class WORK_COLLECT_Data { public string areaId = ""; public List<string> pos = []; }
