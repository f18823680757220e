using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The other players whom this one knows.</summary>
public sealed class SocialData
{
    /// <summary>Friends; who would like to be one; whom the player has looked for.</summary>
    public readonly List<InfoFriend> _friendList = [], _friendRequest = [], _otherPool = [];
    /// <summary>Whom the player has asked since he came.</summary>
    public readonly HashSet<string> _requested = [];

    /// <summary>Neighbours who are no longer friends. They stand among those who ask, but nobody is reminded of them.</summary>
    public List<string> _turnedAway = [];
    public IEnumerable<InfoFriend> TurnedAway => _turnedAway.Where(id => GetFriend(id) == null).Select(GetOther).OfType<InfoFriend>();

    /// <summary>Who sits at the game, in the order of the seats, and whom the owner of its room has invited.</summary>
    public List<InfoFriendPlay> _onlineSgPlayers = [];
    public string _playFid = "";

    public InfoFriendPlay? GetFriendPlay(string id) => _onlineSgPlayers.Find(f => f.fid == id);

    /// <summary>Invitations that nobody has taken are no longer good.</summary>
    public void RefreshFriendPlay() => _onlineSgPlayers.RemoveAll(f => f.ims > 0 && f.ims <= GameManager.selfGame._serverTimestamp);

    public InfoFriend? GetFriend(string id) => _friendList.Find(f => f.fid == id);
    public InfoFriend? GetFriendInvit(string id) => _friendRequest.Find(f => f.fid == id);
    public InfoFriend? GetOther(string id) => _otherPool.Find(f => f.fid == id);

    /// <summary>The friends whom this may mean, all without it.</summary>
    /// <param name="part">A part of a number is enough, too.</param>
    public List<InfoFriend> FriendsCalled(string wanted, bool part = false) =>
        _friendList.FindAll(f => f.fid == TextField.Plain(wanted) || part && f.fid.Contains(TextField.Plain(wanted)) || UIFriendItem.NameOf(f).Contains(wanted) || f.house.Contains(wanted));

    /// <summary>Anybody who is known.</summary>
    public InfoFriend? Find(string id) => GetFriend(id) ?? GetFriendInvit(id) ?? GetOther(id);

    /// <summary>Notes what is told of somebody, in the place where he stands already or at the end.</summary>
    public static void Update<T>(List<T> list, T told) where T : InfoFriend
    {
        int at = list.FindIndex(f => f.fid == told.fid);
        if (at < 0) list.Add(told);
        else list[at] = told;
    }

    /// <summary>The player sits down to a game against the computer: clerks who have time play along, and then strangers.</summary>
    internal void SeatComputers(CfgSmallGameMulti game)
    {
        var self = UIFriendItem.Self;
        _onlineSgPlayers.Clear();
        _onlineSgPlayers.Add(new() { fid = GameSaveLoad.UUID, nm = self.nm, ava = self.ava, avf = self.avf, ol = 1, hl = 1 });
        string[] others = game.id == CfgSmallGameMulti.FiveInARow ? ["0"] : game.type == 2 ? ["1", "2", "3"] : ["1"];
        var clerks = PracticeCard.Clerks.ToList();
        foreach (var (i, id) in others.Index())
        {
            var clerk = clerks.ElementAtOrDefault(i);
            _onlineSgPlayers.Add(new()
            {
                fid = id,
                nm = clerk != null ? Portrait.Of(AgentType.Clerk, clerk)!.Name : ConfigManager.Instance.GetRandomPlayerName(),
                ava = clerk ?? "HP999",
                ol = 1,
                hl = 1
            });
        }
    }

    public void RemoveFriend(string id)
    {
        if (GetFriend(id) is not { } friend) return;
        _friendList.Remove(friend);
        Update(_otherPool, friend);
    }

    public void RemoveRequest(string id) => _friendRequest.RemoveAll(f => f.fid == id);
}

partial class GameData
{
    public SocialData _social { get; private set; } = new();
}
