using System.Reflection;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>All games of several people that are going on, and those who wait for one.</summary>
public sealed class Matches(ServerCore server)
{
    const int TickEvery = 200;
    /// <summary>Nobody waits longer for others; then neighbours sit down with him.</summary>
    const int Soonest = 2000, Latest = 6000;

    static readonly Dictionary<string, Type> judges = typeof(Match).Assembly.GetTypes()
        .Where(t => t.GetCustomAttribute<JudgesAttribute>() != null).ToDictionary(t => t.GetCustomAttribute<JudgesAttribute>()!.Game);

    sealed record Waiting(string Uid, CfgSmallGameMulti Game, long Until);

    readonly List<Match> all = [];
    readonly List<Waiting> queue = [];
    readonly Dictionary<string, (string Run, NumberRanges Numbers)> heard = [];
    long ticked;

    internal GameRooms Rooms { get; } = new(server);

    /// <summary>Somebody knows the rules.</summary>
    public static bool Knows(string game) => judges.ContainsKey(game);
    public Match? Of(string uid) => Last(uid) is { IsOver: false } match ? match : null;
    /// <summary>The match of a player, also when it is over, until he has said that he knows how it has ended.</summary>
    internal Match? Last(string uid) => all.Find(m => m.SeatOf(uid) >= 0);

    /// <summary>Notes what a player does in a match. False when it has come before, from the same run of his client, perhaps in the match before this one.</summary>
    internal bool Hears(string uid, string run, int number)
    {
        if (Last(uid) == null) return true;
        if (!heard.TryGetValue(uid, out var known) || known.Run != run) heard[uid] = known = (run, []);
        if (known.Numbers.Has(number)) return false;
        known.Numbers.Note(number);
        return true;
    }

    internal bool Waits(string uid, string game = "") => queue.Exists(w => w.Uid == uid && (game == "" || w.Game.id == game));

    /// <summary>The players have found each other: all of them see the game.</summary>
    public void Begin(Match match, IEnumerable<string> players)
    {
        foreach (var uid in players) if (Last(uid) is { IsOver: true } last) last.Leave(last.SeatOf(uid));
        all.Add(match);
        foreach (var uid in players) if (match.SeatOf(uid) >= 0 && server.IsHere(uid)) match.Show(server.Find(uid)!);
    }

    /// <summary>Begins a game with these, and with neighbours on the places that are left.</summary>
    internal void Begin(CfgSmallGameMulti game, List<InfoFriend> players, bool friends)
    {
        string[] guests = [.. players.Select(p => p.fid)];
        var others = server.Neighbours.Players(server.Now).ExceptBy(guests, n => n.fid).ToArray();
        server.Random.Shuffle(others);
        players.AddRange(others.OrderByDescending(n => n.ol).Take(game.Seats - players.Count));
        Begin((Match)Activator.CreateInstance(judges[game.id], server, players, friends)!, guests);
    }

    // ---- who waits --------------------------------------------------------------------------------

    internal void Wait(string uid, CfgSmallGameMulti game)
    {
        queue.Add(new(uid, game, server.Now + server.Random.Next(Soonest, Latest)));
        Match(game);
    }

    internal bool StopWaiting(string uid) => queue.RemoveAll(w => w.Uid == uid) > 0;

    void Match(CfgSmallGameMulti game)
    {
        var waiting = queue.FindAll(w => w.Game == game);
        if (waiting.Count == 0 || waiting.Count < game.Seats && waiting[0].Until > server.Now) return;
        var found = waiting.Take(game.Seats).ToList();
        queue.RemoveAll(found.Contains);
        Begin(game, [.. found.Select(w => server.Find(w.Uid)!.Get<Friends>().Card())], friends: false);
    }

    internal void Tick()
    {
        if (server.Now - ticked < TickEvery) return;
        ticked = server.Now;
        if (all.RemoveAll(m => m.IsForgotten) > 0)
            foreach (var uid in heard.Keys) if (!server.IsHere(uid) && Last(uid) == null) heard.Remove(uid);
        queue.RemoveAll(w => !server.IsHere(w.Uid));
        foreach (var match in all.FindAll(m => !m.IsOver)) server.Work("a match of " + match.Game.id, () => { match.TellWhoIsAway(); match.Tick(); });
        foreach (var game in queue.Select(w => w.Game).Distinct().ToList()) server.Work("who waits for " + game.id, () => Match(game));
        Rooms.Tick();
    }
}
