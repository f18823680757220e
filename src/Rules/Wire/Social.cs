namespace Lamplight.Rules;

/// <summary>A message of a chat: who wrote it, on which channel ("C1" between two friends), and when in Unix milliseconds.</summary>
public sealed class ChatMsgData
{
    public string fid = "", nm = "", ava = "", c = "";
    public long ms;
    public string msg = "";
}

/// <summary>A friend asks for a game; good until <see cref="ims"/>.</summary>
public sealed class PlayInviteData
{
    public string gameId = "", fid = "", fnm = "";
    public long ims;
    public int sd;
}
