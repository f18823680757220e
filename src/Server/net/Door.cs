using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Lets in as many players as the server has places for. The others wait in a row.</summary>
sealed class Door(ServerCore server)
{
    const int MostWaiting = 200;
    /// <summary>Places that one address may take, also in the row.</summary>
    const int MostOfAddress = 100;
    /// <summary>Whose line breaks finds his place again.</summary>
    const long KeptFor = 60_000;
    /// <summary>Who has asked for nothing for so long gives up his place when others wait for it.</summary>
    const long Asleep = 5 * 60_000;
    const long ShortestPace = 1000, LongestPace = 5 * 60_000;

    sealed record Guest(Session Session, string Uid, string Key, bool Afresh)
    {
        /// <summary>When he loses his place in the row, as his line has broken.</summary>
        public long Until;
        public bool IsHere => Session.IsOpen;
    }

    readonly List<Guest> row = [];
    readonly Dictionary<string, (string Address, long Until)> kept = [];
    /// <summary>From one free place to the next.</summary>
    long pace = 30_000, opened = server.Now;
    bool moved;

    bool HasPlace => server.Online + kept.Count < server.Places;

    public bool IsWaiting(Session session) => row.Exists(g => g.Session == session);

    /// <summary>False when he has to wait, or to go.</summary>
    public bool LetsIn(Session session, string uid, string key, bool afresh)
    {
        // Nobody waits for several.
        moved |= row.RemoveAll(g => g.Session == session && g.Uid != uid) > 0;
        if (server.IsHere(uid) || kept.Remove(uid)) return true;
        bool crowd = session.Address != "" && server.Busy(session.Address) + kept.Values.Count(k => k.Address == session.Address) + row.Count(g => !g.IsHere && g.Session.Address == session.Address) >= MostOfAddress;
        if (!crowd && !row.Exists(g => g.IsHere) && HasPlace) return true;
        var guest = new Guest(session, uid, key, afresh);
        int at = row.FindIndex(g => g.Uid == uid);
        if (at >= 0) row[at] = guest;
        else if (!crowd && row.Count < MostWaiting) row.Add(guest);
        else
        {
            session.Give(Frame.Event("LOGIN_FAIL", new LOGIN_FAIL_Data { ret = LoginFailEnum.SERVER_FULL }));
            return false;
        }
        Tell(guest);
        return false;
    }

    void Tell(Guest guest)
    {
        int number = row.IndexOf(guest) + 1;
        guest.Session.Give(Frame.Event("LOGIN_QUEUE", new LOGIN_QUEUE_Data { num = number, sec = (int)(number * pace / 1000) }));
    }

    public void Came(string uid)
    {
        kept.Remove(uid);
        row.RemoveAll(g => g.Uid == uid);
    }

    public void Keep(string uid, string address) => kept[uid] = (address, server.Now + KeptFor);

    public void Leave(Session session) => row.Find(g => g.Session == session)?.Until = server.Now + KeptFor;

    public void Tick()
    {
        foreach (var (uid, (_, until)) in kept) if (until <= server.Now) kept.Remove(uid);
        moved |= row.RemoveAll(g => !g.IsHere && g.Until <= server.Now) > 0;
        if (row.Exists(g => g.IsHere) && !HasPlace && server.Sleeper(Asleep) is { } sleeper)
        {
            var uid = sleeper.Player!.Uid;
            sleeper.End(CloseCode.Asleep, "");
            kept.Remove(uid);
        }
        while (HasPlace && row.Find(g => g.IsHere) is { } next)
        {
            row.Remove(next);
            (pace, opened, moved) = (Math.Clamp((3 * pace + server.Now - opened) / 4, ShortestPace, LongestPace), server.Now, true);
            if (server.Accounts.Numbered(next.Uid) is { } account) server.Admit(next.Session, account, next.Key, next.Afresh);
        }
        if (moved) foreach (var guest in row) Tell(guest);
        moved = false;
    }
}
