namespace Lamplight.Rules;

// The steps of a season and their rewards.

/// <summary>Steps whose free reward has just been taken.</summary>
public sealed class ACHV_ZL_BASE_STATUS_Data { public List<int> lvs = []; }
public sealed class ACHV_ZL_CYCLE_INFO_Data { public long bms, ems; }

// ---- requests -------------------------------------------------------------------------------------

public sealed class ACHV_ZL_BASE_REWARD_Data { public List<int> lvs = []; }
/// <summary>The step to be reached, not how many.</summary>
public sealed class ACHV_ZL_UPGRADE_Data { public int lv; }
