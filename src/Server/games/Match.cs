using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The small game of which a <see cref="Match"/> knows the rules. It has a constructor for server, players, and whether these are friends.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class JudgesAttribute(string game) : Attribute { public string Game => game; }

/// <summary>
/// A game of several people, in which the server is the judge. Empty seats are played by neighbours. It lives in memory;
/// who was in one when the server ended gets back what he paid.
/// </summary>
public abstract class Match
{
    sealed class Place
    {
        public InfoFriend who = new();
        /// <summary>The server plays it: for a neighbour, or for somebody who has left.</summary>
        public bool served, left;
        public OrderedDictionary<string, int> paid = [];
    }

    readonly List<Place> places;
    readonly long began;
    long ended;

    /// <param name="friends">In a room of friends, which pays in other coins.</param>
    protected Match(ServerCore server, string game, IEnumerable<InfoFriend> players, bool friends)
    {
        (Server, Game, IsOfFriends, began) = (server, (CfgSmallGameMulti)server.Tables.GetCfgSmallGame(game)!, friends, server.Now);
        places = [.. players.Select(who => new Place { who = who, served = server.Neighbours.Find(who.fid, server.Now) != null })];
    }

    /// <summary>A move that was made in the last moment of a turn may take so long over a slow line, in milliseconds.</summary>
    protected const long OnTheWay = 1500;

    protected ServerCore Server { get; }
    protected long Now => Server.Now;
    public CfgSmallGameMulti Game { get; }
    public bool IsOfFriends { get; }
    public bool IsOver { get; private set; }
    /// <summary>All who have played it know how it has ended, or it is no news any more.</summary>
    internal bool IsForgotten => IsOver && (places.TrueForAll(p => p.served) || Now - ended >= Tally.Hour);

    protected int Count => places.Count;
    protected InfoFriend Who(int seat) => places[seat].who;
    protected bool IsServed(int seat) => places[seat].served;
    protected bool IsNeighbour(int seat) => places[seat] is { served: true, left: false };
    /// <summary>Who sits there and can hear something.</summary>
    protected bool IsHere(int seat) => !places[seat].served && Server.IsHere(places[seat].who.fid);

    /// <summary>The seat of a player who still takes part, or does not know yet how it has ended; -1 for others.</summary>
    public int SeatOf(string uid) => places.FindIndex(p => p.who.fid == uid && !p.left);

    protected void Tell(string name, object data)
    {
        for (int seat = 0; seat < Count; seat++) if (IsHere(seat)) Server.Find(places[seat].who.fid)!.Send(name, data);
    }

    /// <summary>Players of whom the others know that they are away.</summary>
    readonly HashSet<string> away = [];

    protected virtual bool IsAway(int seat) => !IsHere(seat);

    /// <summary>Nobody shall wait without knowing for whom.</summary>
    internal void TellWhoIsAway()
    {
        for (int seat = 0; seat < Count; seat++)
        {
            string uid = Who(seat).fid;
            if (IsNeighbour(seat) || (IsAway(seat) ? !away.Add(uid) : !away.Remove(uid))) continue;
            Tell("PLAY_USER_ONLINE", new PLAY_USER_ONLINE_Data { uid = uid, ol = IsAway(seat) ? 0 : 1 });
        }
    }

    protected void ShowAway(Player player)
    {
        foreach (var uid in away) if (uid != player.Uid) player.Send("PLAY_USER_ONLINE", new PLAY_USER_ONLINE_Data { uid = uid });
    }

    /// <summary>How all stands, for one who comes or comes back; and how it has ended, if he was not there.</summary>
    public void Show(Player player)
    {
        ShowBoard(player);
        if (!IsOver) return;
        player.Send("PLAY_PAID", new CURRENCY_MULTI_Data { multi = places[SeatOf(player.Uid)].paid });
        ShowEnd(player);
    }

    protected abstract void ShowBoard(Player player);
    protected abstract void ShowEnd(Player player);
    /// <summary>Some times a second.</summary>
    public abstract void Tick();
    /// <summary>A player has gone before the end, or has seen it.</summary>
    public void Leave(int seat)
    {
        places[seat].left = places[seat].served = true;
        if (IsOver) return;
        if (places.TrueForAll(p => p.served)) IsOver = true;
        else Left(seat);
    }
    protected abstract void Left(int seat);

    /// <summary>A move of a game that tells its moves in words of its own.</summary>
    protected internal virtual void Round(int seat, string data) => throw new Refusal($"{Game.id} has no such moves");

    int round;
    /// <summary>Tells everybody of such a move, also who has made it; they are numbered from 1. Empty when a turn has run out.</summary>
    protected void Relay(string data)
    {
        var (name, move) = MoveOf(++round, data);
        Tell(name, move);
    }

    protected (string Name, object Data) MoveOf(int round, string data) => IsOfFriends
        ? ("PLAY_FRIEND_ROUND", new PLAY_FRIEND_ROUND_Data { gameId = Game.id, round = round, data = data })
        : ("PLAY_ONLINE_ROUND", new PLAY_ONLINE_ROUND_Data { data = data, gameId = Game.id, round = round });

    /// <summary>Pays everybody who has stayed.</summary>
    /// <param name="rank">The place that each seat has reached, from 0.</param>
    protected void End(Func<int, int> rank)
    {
        if (IsOver) return;
        (IsOver, ended) = (true, Now);
        // Two accounts of one owner may meet also where strangers do.
        bool counts = places.Count(p => p.left || !p.served) < 2 || Now - began >= CfgSmallGameMulti.Shortest * 1000;
        for (int seat = 0; seat < Count; seat++)
        {
            if (places[seat].served || Server.Find(places[seat].who.fid) is not { } player) continue;
            if (counts) places[seat].paid = player.Get<Table>().Paid(this, rank(seat));
            else player.Get<Table>().Rise();
        }
    }
}
