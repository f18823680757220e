namespace Lamplight.Rules;

/// <summary>An outing that is offered: who would come along, and 1 when enough do.</summary>
public sealed class SchemeData { public string actId = ""; public int status; public List<string> lodgers = []; }

public enum SchemeStatus { NONE, CHOOSE, PREPARE, NGOING }

public sealed class SCHEME_ACT_LIST_Data { public List<SchemeData> all = []; }
/// <summary>The outing that runs, by the clock of the house; none when <see cref="ems"/> is 0.</summary>
public sealed class SCHEME_DETAIL_Data { public string actId = ""; public long bms, ems; public List<string> lids = []; }
/// <summary>By how much each likes each other one better.</summary>
public sealed class SCHEME_RESULT_Data { public string actId = ""; public OrderedDictionary<string, OrderedDictionary<string, int>> ret = []; }

/// <summary>Those who sleep do not come along.</summary>
public sealed class SCHEME_GET_ACT_LIST_Data { public OrderedDictionary<string, int> sts = []; }
public sealed class SCHEME_START_ACTIVITY_Data { public string activity = ""; public List<string> lodgers = []; }
