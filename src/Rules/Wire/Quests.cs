namespace Lamplight.Rules;

/// <summary>A group of tasks: open, done, and its gift taken.</summary>
public enum AchivePackStatus { UNREADY, FINISHED, REWARDED }

public sealed class ACHV_PACK_STATUS_Data { public string pack = ""; public AchivePackStatus status; }
