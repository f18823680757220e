namespace Lamplight.Rules;

/// <summary>Another player as everybody may see him: his number, name and that of his house, picture and its frame, whether he is here (1), and the level of his house.</summary>
public class InfoFriend
{
    public string fid = "", nm = "", house = "", ava = "", avf = "";
    public int ol, hl;
    /// <summary>1 while he sits at a game with others, or waits for one.</summary>
    public int pl;
}

/// <summary>The card of a player: also his places of exploration, couples, lodgers and rare clerks.</summary>
public sealed class InfoFriendDetail : InfoFriend { public int aan, cpn, ln, rcn; }

/// <summary>Somebody at a game, or invited to it until <see cref="ims"/>; ready when <see cref="rd"/> is 1.</summary>
public sealed class InfoFriendPlay : InfoFriend
{
    public int rd;
    public long ims;

    public static InfoFriendPlay Of(InfoFriend who, long until = 0) => new() { fid = who.fid, nm = who.nm, ava = who.ava, avf = who.avf, hl = who.hl, ol = who.ol, ims = until };
}

/// <summary>The friends, those who would like to be, and neighbours who were turned away and don't mind.</summary>
public sealed class INFO_FRIEND_ALL_Data { public List<InfoFriend> all = [], inv = [], near = []; }
/// <summary>Why nobody became a friend: 1 the player's list is full, 2 that of the other.</summary>
public sealed class INFO_FRIEND_ADD_RES_Data { public int res; }
/// <summary>Names one player, in requests and events.</summary>
public sealed class FriendData { public string fid = ""; }
