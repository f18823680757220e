namespace Lamplight.Rules;

/// <summary>A message of a chat: who wrote it, on which channel, and when in Unix milliseconds.</summary>
public sealed class ChatMsgData
{
    /// <summary>The channels: between two friends, and notes that guests leave in the house.</summary>
    public const string Private = "C1", Note = "C2";
    /// <summary>Characters in a message.</summary>
    public const int Longest = 1024;
    /// <summary>So many messages of a talk are kept.</summary>
    public const int MostKept = 100;

    public string fid = "", nm = "", ava = "", c = "";
    public long ms;
    public string msg = "";
}

/// <summary>What came while the player was away.</summary>
public sealed class CHAT_MSG_LIST_Data { public List<ChatMsgData> msgs = []; }
public sealed class CHAT_SEND_MSG_Data { public string c = "", tid = "", msg = ""; }

/// <summary>A friend asks for a game; good until <see cref="ims"/>.</summary>
public sealed class PlayInviteData
{
    public string gameId = "", fid = "", fnm = "";
    public long ims;
    public int sd;
}
