namespace Lamplight.Rules;

// How lodgers come into the house: they apply at the front desk, are invited, wait in the hall and get a room.

/// <summary>Why the front desk looks for lodgers, or does not.</summary>
public enum LeaseState { CONTINUE = 0, NO_WORK_CLERK = -1, GENERAL_FULL = -2, NO_LEASE_CFG = -3, NO_MORE_LODGERS = -4, WAIT_TO_CHECK = -5 }

/// <summary>One lodger comes into a list of the front desk or leaves it.</summary>
public sealed class LeaseLodgerData { public string lodgerId = ""; }
public sealed class LEASE_PENDINGS_Data { public List<string> pendings = []; }
public sealed class LEASE_LEAVINGS_Data { public List<string> leavings = []; }
public sealed class LEASE_SPECIAL_TOTAL_Data { public int total; }
public sealed class LEASE_SCHEDULE_INFO_Data { public LeaseState stopCode; public ScheduleData schedule = new(); }
