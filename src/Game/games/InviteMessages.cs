using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameManager
{
    /// <summary>Friends gather for a game. It may be on the screen already, after a broken line.</summary>
    internal static void EnterRoom(PlayReconnectData room)
    {
        ComeToTable(Instance.smallGameRoom);
        var social = selfGame._social;
        // Whoever is there already has answered.
        foreach (var invite in storage.GetInvite().Where(i => i.fid == room.fid).ToList()) storage.DelInvite(invite);
        social._playFid = room.fid;
        social._onlineSgPlayers.Clear();
        foreach (var who in room.infos) SocialData.Update(social._onlineSgPlayers, who);
        if (Instance.smallGameRoom) EventController.Invoke(EnumEvent.OnPlayRoomRefresh);
        else if (ConfigManager.Instance.GetCfgSmallGame(room.gameId) is { } row) EnterSmallGameRoom(row.res);
    }
}

partial class GameData
{
    /// <summary>The room in which the player was when his line broke, until he is there again or has left it.</summary>
    internal PlayReconnectData? _playReconnectData;

    void ReturnToGame()
    {
        var game = GameManager.Instance._smallGame;
        // What he has done while the line was broken comes first: he may have left the match or the room, or come into one.
        App.Current.Post(() => GameManager.LookForMatch(game));
    }
}

public sealed class PLAY_RECONNECT_Handler : NetworkHandler<PlayReconnectData>
{
    protected override void Handle(PlayReconnectData d) => GameManager.selfGame._playReconnectData = d;
}

public sealed class PLAY_ENTER_ROOM_Handler : NetworkHandler<PLAY_ENTER_ROOM_Data>
{
    protected override void Handle(PLAY_ENTER_ROOM_Data d) => GameManager.EnterRoom(d);
}

/// <summary>Something about those who are in the room.</summary>
public abstract class GuestHandler<T> : NetworkHandler<T>
{
    protected static SocialData Social => GameManager.selfGame._social;

    protected abstract void Change(T d);

    protected sealed override void Handle(T d)
    {
        Change(d);
        EventController.Invoke(EnumEvent.OnPlayRoomRefresh);
    }
}

public sealed class PLAY_ROOM_OTHER_JOIN_Handler : GuestHandler<PLAY_ROOM_OTHER_JOIN_Data>
{
    protected override void Change(PLAY_ROOM_OTHER_JOIN_Data d)
    {
        Social.RefreshFriendPlay();
        SocialData.Update(Social._onlineSgPlayers, d.info);
    }
}

public sealed class PLAY_ROOM_OTHER_CANCEL_Handler : GuestHandler<PLAY_ROOM_OTHER_CANCEL_Data>
{
    protected override void Change(PLAY_ROOM_OTHER_CANCEL_Data d)
    {
        if (d.reason != (int)PlayCancelEnum.Kick && Social.GetFriendPlay(d.uid) is { } gone) UIManager.ShowHint($"{UIFriendItem.NameOf(gone)}离开了房间", 3);
        Social._onlineSgPlayers.RemoveAll(p => p.fid == d.uid);
    }
}

public sealed class PLAY_USER_READY_Handler : GuestHandler<PLAY_USER_READY_Data>
{
    protected override void Change(PLAY_USER_READY_Data d) => Social.GetFriendPlay(d.uid)?.rd = d.rd;
}

public sealed class PLAY_USER_ONLINE_Handler : GuestHandler<PLAY_USER_ONLINE_Data>
{
    protected override void Change(PLAY_USER_ONLINE_Data d)
    {
        Social.GetFriendPlay(d.uid)?.ol = d.ol;
        if (GameManager.Instance._smallGame is { IsInRoom: false } match) match.ShowPresence(d.uid, d.ol == 1);
    }
}

public sealed class PLAY_ROOM_SELF_CANCEL_Handler : NetworkHandler<PLAY_ROOM_SELF_CANCEL_Data>
{
    protected override void Handle(PLAY_ROOM_SELF_CANCEL_Data d)
    {
        GameManager.selfGame._playReconnectData = null;
        EventController.Invoke(EnumEvent.OnPlayRoomExit);
        if (d.reason == PlayCancelEnum.Kick) UIManager.ShowHint("你被踢出房间了", 3);
        if (d.reason == PlayCancelEnum.DESTROY) UIManager.ShowHint("房间散了", 3);
    }
}

public sealed class PLAY_INVITE_Handler : NetworkHandler<PlayInviteData>
{
    protected override void Handle(PlayInviteData d)
    {
        if (d.sd != 1)
        {
            // He may not have been here in time.
            if (Invitation.Left(d) <= 0) return;
            GameManager.storage.AddInvite(d);
            GameInvite.ShowOverPanels();
            // What he plays alone he may want to end.
            var game = GameManager.Instance._smallGame;
            if (game != null || !GameInvite.HasRoom) UIManager.ShowHint($"{d.fnm}约你玩{ConfigManager.Instance.GetCfgSmallGame(d.gameId)?.Name}{(game is { IsOver: false } ? "，这局玩完就能答应" : "")}", 4);
            EventController.Invoke(EnumEvent.OnPlayInvite);
            return;
        }
        var social = GameManager.selfGame._social;
        var friend = social.GetFriend(d.fid);
        SocialData.Update(social._onlineSgPlayers, new() { fid = d.fid, ol = 1, ims = d.ims, ava = friend?.ava ?? "", avf = friend?.avf ?? "", nm = friend?.nm ?? "", hl = friend?.hl ?? 0 });
        EventController.Invoke(EnumEvent.OnPlayRoomRefresh);
    }
}

public sealed class PLAY_INVITE_RESPOND_Handler : NetworkHandler<PLAY_INVITE_RESPOND_Data>
{
    protected override void Handle(PLAY_INVITE_RESPOND_Data d)
    {
        if (d is { sd: not 1, res: PlayRespondEnum.Invite_Invalid })
        {
            // It may have been taken back, also while the player could not hear of it.
            var invites = GameManager.storage.GetInvite().Where(i => i.fid == d.fid).ToList();
            if (d.fid == GameSaveLoad.UUID) UIManager.ShowHint("大家已经散了，重新约一次吧", 3);
            else if (invites.Count > 0 || Network.IsOnItsWay("PLAY_INVITE_RESPOND")) UIManager.ShowHint("邀请已失效", 3);
            foreach (var invite in invites) GameManager.storage.DelInvite(invite);
            EventController.Invoke(EnumEvent.OnPlayInvite);
        }
        var answer = d.res switch
        {
            PlayRespondEnum.Invite_Refuse => "{0:S}拒绝了对战邀请",
            PlayRespondEnum.Invite_Busy => "{0:S}正在玩别的，等会儿再约吧",
            PlayRespondEnum.Invite_Lacks => "{0:S}那里还没有这个游戏",
            PlayRespondEnum.Invite_Away => "{0:S}刚刚走开了",
            _ => "",
        };
        if (d.sd != 1 || answer == "") return;
        var social = GameManager.selfGame._social;
        if ((social.GetFriend(d.fid) ?? social.GetFriendPlay(d.fid)) is { } friend) UIManager.ShowHint(Texts.Format(answer, UIFriendItem.NameOf(friend)), 3);
        social._onlineSgPlayers.RemoveAll(p => p.fid == d.fid);
        EventController.Invoke(EnumEvent.OnPlayRoomRefresh);
    }
}

partial class NetworkManager
{
    public void PlayInvite(string game, List<string> friends) => Request("PLAY_INVITE", new PLAY_INVITE_Data { gameId = game, uids = friends });
    public void PlayInviteRespond(string game, string other, int answer, Action? done = null) =>
        Request("PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Request { gameId = game, other = other, res = answer }, done);
    /// <summary>Those of the last room gather once more.</summary>
    public void PlayAgain() => Request("PLAY_AGAIN");
    public void PlayReady() => Request("PLAY_READY");
    public void PlayStart() => Request("PLAY_START");
    public void PlayCancel() => Request("PLAY_CANCEL");
    public void PlayKick(string other) => Request("PLAY_KICK", new PLAY_KICK_Data { other = other });
}
