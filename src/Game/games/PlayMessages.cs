using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The games that have been thought out, or soon are; null until the server has told of them.</summary>
    public List<SgOffliineData>? _sgOfflineList;
    /// <summary>Free rounds that the player has had today, and until when that counts.</summary>
    public int _playFreeTimes;
    public long _playFreeRefreshTime;

    public SgOffliineData? GetSmallGame(string id) => _sgOfflineList?.Find(g => g.gameId == id);

    /// <summary>The fair has none yet that somebody had to think out: the first one is a present.</summary>
    public bool IsFirstGame => _sgOfflineList?.TrueForAll(g => ConfigManager.Instance.GetCfgSmallGame(g.gameId) is CfgSmallGameMulti { type: 2 }) == true;

    internal void NoteSmallGame(SgOffliineData told)
    {
        _sgOfflineList ??= [];
        int at = _sgOfflineList.FindIndex(g => g.gameId == told.gameId);
        if (at < 0) _sgOfflineList.Add(told);
        else (_sgOfflineList[at].ems, _sgOfflineList[at].oms) = (told.ems, told.oms);
    }

    /// <summary>Tells of each game as soon as it can be played.</summary>
    void ContinueSmallGames()
    {
        foreach (var game in _sgOfflineList ?? [])
        {
            bool ready = _serverTimestamp >= game.oms;
            if (ready && game._dev && ConfigManager.Instance.GetCfgSmallGame(game.gameId) is { } row) UIManager.ShowHint(Texts.Format("<color=red>{0:S}</color>已研发完成", row.Name), 3);
            game._dev = !ready;
        }
    }
}

public sealed class PLAY_ALL_Handler : NetworkHandler<PLAY_ALL_Data>
{
    protected override void Handle(PLAY_ALL_Data d)
    {
        GameManager.selfGame._sgOfflineList ??= [];
        foreach (var game in d.offs.Concat(d.ols)) GameManager.selfGame.NoteSmallGame(game);
    }
}

public sealed class PLAY_OFFLINE_GAME_Handler : NetworkHandler<SgOffliineData>
{
    protected override void Handle(SgOffliineData d)
    {
        GameManager.selfGame.NoteSmallGame(d);
        EventController.Invoke(EnumEvent.OnSmallGameDev);
    }
}

public sealed class PLAY_ONLINE_GAME_Handler : NetworkHandler<SgOffliineData>
{
    protected override void Handle(SgOffliineData d)
    {
        GameManager.selfGame.NoteSmallGame(d);
        EventController.Invoke(EnumEvent.OnSmallGameDev);
    }
}

/// <summary>A round of this game costs nothing, until the end of the day or until it has been played.</summary>
public sealed class PLAY_OFFLINE_BEGIN_Handler : NetworkHandler<PLAY_OFFLINE_BEGIN_Data>
{
    protected override void Handle(PLAY_OFFLINE_BEGIN_Data d)
    {
        GameManager.selfGame.GetSmallGame(d.gameId)?.ems = d.endMs;
        EventController.Invoke(EnumEvent.OnPlayFreeTime);
    }
}

public sealed class PLAY_OFFLINE_END_Handler : NetworkHandler<PlayGameData>
{
    protected override void Handle(PlayGameData d)
    {
        GameManager.selfGame.GetSmallGame(d.gameId)?.ems = 0;
        EventController.Invoke(EnumEvent.OnPlayFreeTime);
    }
}

public sealed class PLAY_TIMES_Handler : NetworkHandler<PLAY_TIMES_Data>
{
    protected override void Handle(PLAY_TIMES_Data d)
    {
        (GameManager.selfGame._playFreeTimes, GameManager.selfGame._playFreeRefreshTime) = (d.fn, d.rms);
        EventController.Invoke(EnumEvent.OnPlayFreeTime);
    }
}

partial class NetworkManager
{
    public void PlayAll(Action? done = null) => Request("PLAY_ALL", done: done, lasts: true);
    public void PlayOfflineDev(string game) => Request("PLAY_OFFLINE_DEV", new PlayGameData { gameId = game });
    public void PlayOnlineDev(string game) => Request("PLAY_ONLINE_DEV", new PlayGameData { gameId = game });
    public void PlayOfflineEnd(string game, int index, int score, Action done) =>
        Request("PLAY_OFFLINE_END", new PLAY_OFFLINE_END_Data { gameId = game, index = index, score = score }, done);
    public void PlayOnlineEnd(string game, int index) => Request("PLAY_ONLINE_END", new PLAY_ONLINE_END_Data { gameId = game, index = index });
    public void PlayFriendEnd(string game, int index, Action? done = null) => Request("PLAY_FRIEND_END", new PLAY_ONLINE_END_Data { gameId = game, index = index }, done);

    /// <summary>A game that a lodger has asked for is over.</summary>
    public void MissionGameFinish(string key, bool win) => Request("MISSION_OCCUR_ACCEPT", new MISSION_OCCUR_ACCEPT_Data { key = key, del = win ? 0 : 1 });
}
