namespace Lamplight.Rules;

// Intruders, what they leave behind, and the places where petals gather. A place is written "area_row_column".

/// <summary>An intruder: his kind, when he came, his own id, what he still bears.</summary>
public sealed class NpcData { public string cid = ""; public long cms; public string gid = ""; public int hp; }
public sealed class NPC_ALL_Data { public List<NpcData> npcs = []; }
public sealed class NPC_DEL_Data { public string gid = ""; public int hp; }
public sealed class NPC_HP_Data { public string gid = ""; public int hp, cri; }
/// <summary>The boar goes for what stands there: area and position.</summary>
public sealed class NPC_BOAR_ATTACK_FACILITY_Data { public List<string> facility = []; public string gid = ""; }

public sealed class NPCDropData { public string gid = "", cid = "", xyz = ""; }
/// <summary>A thief has gone with so many bananas, or has brought them back; below 0 when he took them.</summary>
public sealed class NPC_LOAN_Data { public string cid = ""; public int money; }
public sealed class NPC_DROP_LIST_Data { public List<NPCDropData> drops = []; }
/// <summary>A drop is gone, or shall be picked up.</summary>
public sealed class NpcGidData { public string gid = ""; }

public sealed class PickPoint { public int moon; public string pid = ""; public int sun; }
public sealed class PICK_INFO_Data { public List<PickPoint> all = []; }

// ---- requests -------------------------------------------------------------------------------------

public sealed class NPC_CLICK_Data
{
    /// <summary>Taps that count at once: more than all fingers can do in a second.</summary>
    public const int MostTaps = 20;

    public string gid = "", xyz = "";
    public int num;
}
public sealed class NPC_CLERK_ATTACK_Data { public string gid = "", xyz = ""; }
/// <summary>What an intruder does. Without <see cref="gid"/> it only says that the house lives before the player's eyes.</summary>
public sealed class NPC_ACTION_BEGIN_Data
{
    /// <summary>After so many seconds the house says so again.</summary>
    public const int Every = 15;

    public List<string> clerks = [], facility = [];
    public string gid = "";
    public List<string> lodgers = [];
}

public sealed class PICK_GET_Data { public string pid = ""; }
