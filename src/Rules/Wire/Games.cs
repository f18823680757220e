namespace Lamplight.Rules;

/// <summary>Names a small game, in requests and events.</summary>
public sealed class PlayGameData { public string gameId = ""; }

/// <summary>A game that has been thought out: from <see cref="oms"/> on it can be played. A round that is paid for stays open until <see cref="ems"/>.</summary>
public sealed class SgOffliineData
{
    public long ems;
    public string gameId = "";
    public long oms;
    /// <summary>The player has seen that it is not ready yet. Nothing of the wire.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public bool _dev;
}

/// <summary>Games for one, and those for several.</summary>
public sealed class PLAY_ALL_Data { public List<SgOffliineData> offs = [], ols = []; }
public sealed class PLAY_OFFLINE_BEGIN_Data { public long endMs; public string gameId = ""; }
/// <summary>Free rounds of today, and when the next day begins.</summary>
public sealed class PLAY_TIMES_Data { public int fn; public long rms; }
/// <summary>A round for one is over, with its grade and score.</summary>
public sealed class PLAY_OFFLINE_END_Data { public string gameId = ""; public int index, score; }
/// <summary>A game of several is over, with the player's rank; or from the server who has won.</summary>
public sealed class PLAY_ONLINE_END_Data
{
    public string gameId = "";
    public int index;
    /// <summary>The loser has let his turns pass.</summary>
    public bool slept;
}

/// <summary>A match begins.</summary>
public sealed class PLAY_ONLINE_BEGIN_Data { public string gameId = ""; public List<InfoFriend> infos = []; }
/// <summary>A move in the words of its game.</summary>
public sealed class PLAY_ONLINE_ROUND_Data { public string data = "", gameId = ""; public int round; }
public sealed class PLAY_FRIEND_ROUND_Data { public string gameId = ""; public int round; public string data = ""; }

// ---- games with friends -----------------------------------------------------------------------------

/// <summary>A room in which friends gather for a game: its owner, and all who are there.</summary>
public class PlayReconnectData { public string gameId = "", fid = ""; public List<InfoFriendPlay> infos = []; }
public sealed class PLAY_ENTER_ROOM_Data : PlayReconnectData;

public sealed class PLAY_INVITE_Data { public string gameId = ""; public List<string> uids = []; }
/// <summary>The answer to an invitation: 0 yes, 1 no.</summary>
public sealed class PLAY_INVITE_RESPOND_Request { public string gameId = "", other = ""; public int res; }
public enum PlayRespondEnum { Invite_Success, Invite_Invalid, Invite_Refuse, Invite_Busy, Invite_Lacks, Invite_Away }
/// <summary>What has become of an invitation, for whom it was sent, or with <see cref="sd"/> 1 for who has sent it.</summary>
public sealed class PLAY_INVITE_RESPOND_Data { public string fid = ""; public PlayRespondEnum res; public int sd; }

/// <summary>All are ready, the game begins.</summary>
public sealed class PLAY_START_Data { public string gameId = ""; public List<InfoFriendPlay> infos = []; }
public sealed class PLAY_KICK_Data { public string other = ""; }
public enum PlayCancelEnum { Cancel = 1, Kick, DESTROY }
public sealed class PLAY_ROOM_SELF_CANCEL_Data { public PlayCancelEnum reason; }
public sealed class PLAY_ROOM_OTHER_CANCEL_Data { public string uid = ""; public int reason; }
public sealed class PLAY_ROOM_OTHER_JOIN_Data { public InfoFriendPlay info = new(); }
public sealed class PLAY_USER_READY_Data { public string uid = ""; public int rd; }
public sealed class PLAY_USER_ONLINE_Data { public string uid = ""; public int ol; }
