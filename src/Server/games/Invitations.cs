using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Games with friends: inviting them, and what is done in the room where they gather.</summary>
public sealed class Invitations : Topic
{
    /// <summary>How often a neighbour feels like a game, in milliseconds.</summary>
    const int Seldom = 25 * 60_000, Often = 50 * 60_000;
    const int MostInAnHour = 60;

    long next;

    GameRoom? Room => Server.Matches.Rooms.Of(Player.Uid);
    internal bool IsBusy => Room != null || Server.Matches.Waits(Player.Uid) || Server.Matches.Of(Player.Uid) != null;

    CfgSmallGameMulti Game(string id)
    {
        Demand(Server.Tables.GetCfgSmallGame(id) is CfgSmallGameMulti && Matches.Knows(id) && Get<Fair>().IsReady(id), $"{id} is not played here");
        return (CfgSmallGameMulti)Server.Tables.GetCfgSmallGame(id)!;
    }

    /// <summary>Null when it is there no more: the game has begun, or the server has ended meanwhile.</summary>
    GameRoom? Own()
    {
        var room = Room;
        Demand(room == null || room.Owner == Player.Uid, "it is not his room");
        return room;
    }

    /// <summary>Nobody shall wait for a player who cannot come.</summary>
    PlayRespondEnum? WhyNot(string game) => IsBusy ? PlayRespondEnum.Invite_Busy : !Get<Fair>().IsReady(game) ? PlayRespondEnum.Invite_Lacks : null;

    /// <summary>He may still think the game out, when he hears that somebody would like to play it.</summary>
    bool CanLearn => !IsBusy && Get<Fair>().IsOpen;

    [Request("PLAY_INVITE")]
    void Invite(PLAY_INVITE_Data d)
    {
        var game = Game(d.gameId);
        Ask(game, [.. d.uids.Distinct().Select(Get<Friends>().Friend).OfType<InfoFriend>().Take(game.Seats - 1)]);
    }

    /// <summary>Those who have just played together gather once more: the first one asks the others, who find him there.</summary>
    [Request("PLAY_AGAIN")]
    void Again()
    {
        // Here and below: it comes again after a broken line, and has been done.
        if (Room != null) return;
        var last = Server.Matches.Rooms.Last(Player.Uid);
        if (last == null)
        {
            Send("PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Data { fid = Player.Uid, res = PlayRespondEnum.Invite_Invalid });
            return;
        }
        Demand(!IsBusy, "he plays already");
        Ask(last.Game, [.. last.Guests.Where(g => g.fid != Player.Uid)]);
    }

    void Ask(CfgSmallGameMulti game, List<InfoFriend> friends)
    {
        Demand(friends.Count > 0, "he has invited nobody");
        // It comes again after a broken line, too: some may be there already.
        friends.RemoveAll(f => Room?.IsSeated(f.fid) == true);
        var self = Get<Friends>().Card();
        // Two who ask each other at the same moment need no answer.
        if (!IsBusy && friends.Exists(f => Server.Matches.Rooms.For(Player.Uid, f.fid, game.id)?.Answer(self, yes: true) == true)) return;
        foreach (var friend in friends.ToList())
        {
            var other = Server.Find(friend.fid)?.Get<Invitations>();
            if ((IsAway(friend) ? PlayRespondEnum.Invite_Away : other?.WhyNot(game.id)) is not { } why) continue;
            Send("PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Data { fid = friend.fid, res = why, sd = 1 });
            if (why != PlayRespondEnum.Invite_Lacks || other?.CanLearn != true) friends.Remove(friend);
        }
        if (friends.Count == 0) return;
        Demand(Own() is { } own ? own.Game == game : !IsBusy, "he plays already");
        Demand(Server.Tally.Allows($"invitations of {Player.Uid}", MostInAnHour, Tally.Hour), "too many invitations");
        var room = Room ?? Server.Matches.Rooms.Open(game, self);
        foreach (var friend in friends) room.Invite(friend, self);
    }

    bool IsAway(InfoFriend friend) => Server.Neighbours.Has(friend.fid) ? friend.ol == 0 : !Server.IsHere(friend.fid);

    [Request("PLAY_INVITE_RESPOND")]
    void Answer(PLAY_INVITE_RESPOND_Request d)
    {
        var room = Server.Matches.Rooms.For(Player.Uid, d.other, d.gameId);
        bool yes = d.res == 0;
        if (yes && Room?.Owner == d.other) return;
        if (yes && room != null)
        {
            Game(d.gameId);
            // Friends go before whoever might come.
            if (Server.Matches.StopWaiting(Player.Uid)) Get<Table>().Rise();
            Demand(!IsBusy, "he plays already");
        }
        if (room?.Answer(Get<Friends>().Card(), yes) != true && yes)
            Send("PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Data { fid = d.other, res = PlayRespondEnum.Invite_Invalid });
    }

    [Request("PLAY_READY")]
    void Ready() => Room?.Ready(Player.Uid);

    [Request("PLAY_START")]
    void Start()
    {
        // Somebody may just have gone.
        if (Own() is { CanStart: true } room) room.Start();
    }

    [Request("PLAY_CANCEL")]
    void Leave() => Room?.Leave(Player.Uid, PlayCancelEnum.Cancel);

    [Request("PLAY_KICK")]
    void Remove(PLAY_KICK_Data d)
    {
        if (Own() is not { } room || room.Uninvite(d.other)) return;
        Demand(d.other != Player.Uid, "it is his own room");
        // He may just have gone by himself.
        if (room.IsSeated(d.other)) room.Leave(d.other, PlayCancelEnum.Kick);
    }

    /// <summary>A room waits for whoever comes back to it.</summary>
    [Login(LoginStage.Rest)]
    internal void Return() { if (Room is { } room) Send("PLAY_RECONNECT", room.Look<PlayReconnectData>()); }

    /// <summary>Now and then a neighbour asks for a game that the player has thought out.</summary>
    protected internal override void Tick()
    {
        if (next == 0) next = Now + Seldom;
        if (!Player.IsOnline || Now < next) return;
        next = Now + Server.Random.Next(Seldom, Often);
        if (IsBusy) return;
        var games = Server.Tables._cfgSgMulti.FindAll(g => g.type == 1 && Matches.Knows(g.id) && Get<Fair>().IsReady(g.id));
        var neighbours = Server.Neighbours.Everybody(Now).Where(n => n.ol == 1 && Get<Friends>().Has(n.fid) && Server.Matches.Rooms.Of(n.fid) == null).ToList();
        if (games.Count == 0 || neighbours.Count == 0) return;
        var host = Server.Random.Pick(neighbours);
        Server.Matches.Rooms.Open(Server.Random.Pick(games), host).Invite(Get<Friends>().Card(), host);
    }
}
