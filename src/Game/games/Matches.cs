using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameManager
{
    /// <summary>The others wait for the player, at home, whatever else he has begun meanwhile.</summary>
    /// <param name="sits">The game is on the screen already.</param>
    static void ComeToTable(bool sits)
    {
        selfGame._playReconnectData = null;
        UISgWaiting.Dismiss();
        if (!SelfSave) UIVisitGuestExit.GoHome();
        if (!sits) EndSmallGame();
    }

    /// <summary>The server has found the others, or the game goes on after a broken line: all take their seats, and it opens unless it is there.</summary>
    /// <param name="friends">They have gathered in a room, of which somebody who comes back knows nothing any more.</param>
    public static SGGame? StartMatch(string id, IEnumerable<InfoFriend> players, bool friends)
    {
        if (ConfigManager.Instance.GetCfgSmallGame(id) is not { } row) return null;
        // He has left it, and the server hears of that only now.
        if (network.IsOnItsWay("PLAY_ONLINE_END") || network.IsOnItsWay("PLAY_FRIEND_END")) return null;
        ComeToTable(Instance._smallGame is { _online: true } present && present.Name == row.res);
        var seats = selfGame._social._onlineSgPlayers;
        seats.Clear();
        foreach (var who in players) SocialData.Update(seats, InfoFriendPlay.Of(who));
        if (Instance.smallGaming) EventController.Invoke(EnumEvent.OnPlayStart);
        var game = Instance._smallGame ?? PlaySmallGame(row.res, online: true);
        if (game == null) return null;
        game.Heard++;
        Instance.smallGameRoom = friends;
        return game;
    }

    /// <summary>Asks how the player's match stands, how it has ended without him, or who is in his room.</summary>
    /// <param name="game">It ends when the server knows nothing of it any more.</param>
    internal static void LookForMatch(SGGame? game)
    {
        int heard = game?.Heard ?? 0;
        network.PlayReconnect(() =>
        {
            if (selfGame._playReconnectData is { } room) EnterRoom(room);
            else if (game is { Exists: true } && game.Heard == heard) game.Disperse();
        });
    }
}

partial class SGGame
{
    /// <summary>So many seconds after the end of a turn the server should have said something.</summary>
    const float Patience = 5;
    float _silence;

    /// <summary>How often the server has told how the match stands.</summary>
    internal int Heard { get; set; }

    /// <summary>To be told in each step of a match whether the turn should be over by now.</summary>
    protected void Await(bool overdue)
    {
        _silence = overdue ? _silence + StepTime : 0;
        if (_silence < Patience) return;
        _silence = 0;
        GameManager.LookForMatch(this);
    }

    /// <summary>The player looks at the game again. A match has gone on without him.</summary>
    internal void OnReturn() { if (_online && Playing) GameManager.LookForMatch(this); }

    /// <summary>The others shall not wait for a player who has gone.</summary>
    void LeaveMatch()
    {
        int last = _multiPlayers.Count - 1;
        if (IsInRoom) GameManager.network.PlayCancel();
        else if (GameManager.Instance.smallGameRoom) GameManager.network.PlayFriendEnd(_id, last);
        else GameManager.network.PlayOnlineEnd(_id, last);
    }

    /// <summary>There are no others any more.</summary>
    internal void Disperse()
    {
        if (IsInRoom)
        {
            EventController.Invoke(EnumEvent.OnPlayRoomExit);
            UIManager.ShowHint("房间散了", 3);
        }
        else if (_online && Playing)
        {
            UIManager.ShowHint("这一局已经散了，没玩完不收券");
            EndGame();
        }
    }
}

/// <summary>The server has ended a match: who has won, or 2 for nobody.</summary>
public sealed class PLAY_ONLINE_END_Handler : NetworkHandler<PLAY_ONLINE_END_Data>
{
    protected override void Handle(PLAY_ONLINE_END_Data d) => GameManager.Instance._smallGame?.GameOver(d.index, d.slept);
}

/// <summary>What the player got for a match that has ended without him.</summary>
public sealed class PLAY_PAID_Handler : NetworkHandler<CURRENCY_MULTI_Data>
{
    protected override void Handle(CURRENCY_MULTI_Data d) => GameManager.Instance._smallGame?.NotePaid(d.multi);
}

public sealed class PLAY_ONLINE_QUIT_Handler : NetworkHandler<PLAY_ONLINE_QUIT_Data>
{
    protected override void Handle(PLAY_ONLINE_QUIT_Data d) => EventController.Invoke(EnumEvent.OnSgMultiQuit, d.fid);
}

public sealed class PLAY_ONLINE_BEGIN_Handler : NetworkHandler<PLAY_ONLINE_BEGIN_Data>
{
    protected override void Handle(PLAY_ONLINE_BEGIN_Data d) => GameManager.StartMatch(d.gameId, d.infos, friends: false);
}

public sealed class PLAY_START_Handler : NetworkHandler<PLAY_START_Data>
{
    protected override void Handle(PLAY_START_Data d) => GameManager.StartMatch(d.gameId, d.infos, friends: true);
}

public sealed class PLAY_ONLINE_ROUND_Handler : NetworkHandler<PLAY_ONLINE_ROUND_Data>
{
    protected override void Handle(PLAY_ONLINE_ROUND_Data d) => Relay(d.round, d.data);

    internal static void Relay(int round, string data)
    {
        EventController.Invoke(EnumEvent.OnSgMultiRoundIndex, round);
        EventController.Invoke(EnumEvent.OnSgMultiRoundData, data);
    }
}

public sealed class PLAY_FRIEND_ROUND_Handler : NetworkHandler<PLAY_FRIEND_ROUND_Data>
{
    protected override void Handle(PLAY_FRIEND_ROUND_Data d) => PLAY_ONLINE_ROUND_Handler.Relay(d.round, d.data);
}

partial class NetworkManager
{
    public void PlayOnlineDequeue(string game) => Request("PLAY_ONLINE_DEQUEUE", new PlayGameData { gameId = game }, showWaiting: false);
    public void PlayOnlineRound(string game, int round, string data, Action? ended = null) =>
        Request("PLAY_ONLINE_ROUND", new PLAY_ONLINE_ROUND_Data { data = data, gameId = game, round = round }, ended: ended, showWaiting: false);
    public void PlayFriendRound(string game, int round, string data, Action? ended = null) =>
        Request("PLAY_FRIEND_ROUND", new PLAY_FRIEND_ROUND_Data { gameId = game, round = round, data = data }, ended: ended, showWaiting: false);
    public void PlayReconnect(Action? done = null) => Request("PLAY_RECONNECT", done: done, showWaiting: false);
}
