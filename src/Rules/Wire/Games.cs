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
/// <summary>A game of several is over, with the player's rank.</summary>
public sealed class PLAY_ONLINE_END_Data { public string gameId = ""; public int index; }
