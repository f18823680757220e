namespace Lamplight.Rules;

/// <summary>A stone of five in a row.</summary>
public sealed class SGFiveChessData { public ChessColor color; public int x, y; }

/// <summary>A match begins, or goes on after a broken line. The turn ends at roundMs, on the clock of the server; round mod 2 is the seat that moves.</summary>
public sealed class PLAY_FIVE_START_Data
{
    public List<PlayerData> infos = [];
    public List<SGFiveChessData> chs = [];
    public int round;
    public long roundMs;
    /// <summary>They play in a room of friends.</summary>
    public bool friends;

    public sealed class PlayerData { public InfoFriend info = new(); public ChessColor color; }
}

/// <summary>A stone for which the player asks.</summary>
public sealed class PLAY_FIVE_ROUND_Data { public int x, y; }
/// <summary>The next turn, and the stone of the last one; none when its time had run out.</summary>
public sealed class FiveRoundData { public SGFiveChessData? ch; public int round; public long roundMs; }

/// <summary>A plane: its number among all sixteen, and its cell, empty in the hangar.</summary>
public sealed class SGFlyChessData { public string color = ""; public int index; public string slot = ""; }

/// <summary>A match begins, or goes on. Planes at home are left out and counted in win; round mod 4 is the seat that plays.</summary>
public sealed class PLAY_FLY_START_Data
{
    public List<PlayerData> infos = [];
    public List<SGFlyChessData> planes = [];
    public int round;
    public long roundMs;
    /// <summary>They play in a room of friends.</summary>
    public bool friends;

    /// <summary>Captures by the victim's colour, and how many planes are home.</summary>
    public sealed class PlayerData { public InfoFriend info = new(); public string color = ""; public OrderedDictionary<string, int> kill = []; public int win; }
}

public sealed class PLAY_FLY_DICE_Data { public int dice; }

public enum FlyAction { Walk, Jump, Captured, TakeOff, Home }

/// <summary>One step of a move: the plane it happens to, and where it stands then.</summary>
public sealed class ActionData { public FlyAction action; public int index; public string slot = ""; }

/// <summary>The plane that the player has chosen.</summary>
public sealed class PLAY_FLY_MOVE_Data { public int index; }
public sealed class FlyMoveData { public List<ActionData> actions = []; }
public sealed class PLAY_FLY_ROUND_Data { public SGFlyChessData? ch; public int round; public long roundMs; }
/// <summary>The players from the first place to the last.</summary>
public sealed class PLAY_FLY_RANK_Data { public List<string> uids = []; }

/// <summary>Somebody has left the game.</summary>
public sealed class PLAY_ONLINE_QUIT_Data { public string fid = "", gameId = ""; }
