using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What a player does at a game with others.</summary>
public sealed class Table : Topic
{
    /// <summary>What he has paid for the game that he is in.</summary>
    public sealed class Stake { public string game = ""; public OrderedDictionary<string, int> paid = []; }

    Stake Mine => State<Stake>("stake");
    Match? Present => Server.Matches.Of(Player.Uid);

    /// <summary>Null when it is over, perhaps with the server on which it was played: a move that comes too late changes nothing.</summary>
    T? At<T>(out int seat) where T : Match
    {
        var match = Present;
        seat = match?.SeatOf(Player.Uid) ?? -1;
        return match as T;
    }

    /// <summary>He sits down, and pays.</summary>
    public void Sit(CfgSmallGame game) => (Mine.game, Mine.paid) = (game.id, Get<Fair>().Charge(game));

    /// <summary>Nothing has come of it: he gets back what he paid.</summary>
    public void Rise()
    {
        if (Mine.game == "") return;
        Get<Fair>().PayBack(Mine.paid);
        Forget();
    }

    void Forget() => (Mine.game, Mine.paid) = ("", []);

    /// <returns>What he gets.</returns>
    internal OrderedDictionary<string, int> Paid(Match match, int rank)
    {
        Forget();
        return Get<Fair>().Reward(match.Game, (match.IsOfFriends ? match.Game.friendCoins : match.Game.coins).ElementAtOrDefault(rank) ?? [], best: rank == 0);
    }

    /// <summary>A game goes on for whoever comes back to it; one that has ended with the server is paid back.</summary>
    [Login(LoginStage.Rest)]
    void Return()
    {
        if (Present != null) return;
        Server.Matches.StopWaiting(Player.Uid);
        Rise();
    }

    // ---- looking for others -----------------------------------------------------------------------

    [Request("PLAY_ONLINE_ENQUEUE")]
    void Wait(PlayGameData d)
    {
        if (Server.Matches.Waits(Player.Uid, d.gameId)) return;
        // Others were found while his line was broken.
        if (Present is { } match && match.Game.id == d.gameId) { match.Show(Player); return; }
        Demand(Server.Tables.GetCfgSmallGame(d.gameId) is CfgSmallGameMulti && Matches.Knows(d.gameId) && Get<Fair>().IsReady(d.gameId), $"{d.gameId} is not played here");
        Demand(Present == null && !Server.Matches.Waits(Player.Uid) && Server.Matches.Rooms.Of(Player.Uid) == null, "he plays already");
        var game = (CfgSmallGameMulti)Server.Tables.GetCfgSmallGame(d.gameId)!;
        Sit(game);
        Server.Matches.Wait(Player.Uid, game);
    }

    /// <summary>May come once more, and after the game has begun.</summary>
    [Request("PLAY_ONLINE_DEQUEUE")]
    void StopWaiting() { if (Server.Matches.StopWaiting(Player.Uid)) Rise(); }

    [Request("PLAY_RECONNECT", Again = true)]
    void Look()
    {
        Server.Matches.Last(Player.Uid)?.Show(Player);
        Get<Invitations>().Return();
    }

    /// <summary>The client tells of the end of each game: the player has seen it, or leaves before it.</summary>
    [Request("PLAY_ONLINE_END"), Request("PLAY_FRIEND_END")]
    void Leave(PLAY_ONLINE_END_Data d)
    {
        if (Server.Matches.Last(Player.Uid) is not { } match || match.Game.id != d.gameId) return;
        if (!match.IsOver) Forget();
        match.Leave(match.SeatOf(Player.Uid));
    }

    [Request("PLAY_ONLINE_ROUND")]
    void Round(PLAY_ONLINE_ROUND_Data d) => At<Match>(out int seat)?.Round(seat, d.data);

    [Request("PLAY_FRIEND_ROUND")]
    void Round(PLAY_FRIEND_ROUND_Data d) => At<Match>(out int seat)?.Round(seat, d.data);

    // ---- five in a row ----------------------------------------------------------------------------

    [Request("PLAY_FIVE_ROUND")]
    void Put(PLAY_FIVE_ROUND_Data d) => At<FiveMatch>(out int seat)?.Put(seat, d.x, d.y);

    // ---- aeroplane chess --------------------------------------------------------------------------

    [Request("PLAY_FLY_DICE")]
    void Roll() => At<FlightMatch>(out int seat)?.Roll(seat);

    [Request("PLAY_FLY_MOVE")]
    void Move(PLAY_FLY_MOVE_Data d) => At<FlightMatch>(out int seat)?.Move(seat, d.index);
}
