using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Friends gather for a game. Its owner invites them and begins when all are ready. It lives in memory.</summary>
sealed class GameRoom(ServerCore server, CfgSmallGameMulti game, string owner)
{
    /// <summary>How long an invitation is good, and how long the others wait for a broken line.</summary>
    const long Good = 60_000, Patience = 60_000;
    const double Yes = 0.85;

    sealed class Guest
    {
        public InfoFriendPlay who = new();
        /// <summary>When a neighbour does what he has to do next: answer, be ready, or begin.</summary>
        public long acts;
        public long seen;
        public bool neighbour;
    }

    readonly List<Guest> seated = [], invited = [];

    public CfgSmallGameMulti Game => game;
    public string Owner => owner;
    public IEnumerable<InfoFriend> Guests => seated.Select(g => g.who);
    public bool IsOver { get; private set; }

    public bool IsSeated(string uid) => seated.Exists(g => g.who.fid == uid);
    public bool IsInvited(string uid) => invited.Exists(g => g.who.fid == uid);
    bool IsFull => seated.Count >= game.Seats;

    void Tell(string name, object data, string but = "")
    {
        foreach (var guest in seated) if (guest.who.fid != but) To(guest.who.fid, name, data);
    }

    void To(string uid, string name, object data) { if (server.IsHere(uid)) server.Find(uid)!.Send(name, data); }

    Guest Make(InfoFriend who, long until = 0) => new()
    {
        who = InfoFriendPlay.Of(who, until),
        neighbour = server.Neighbours.Find(who.fid, server.Now) != null,
        seen = server.Now,
    };

    void Soon(Guest guest) => guest.acts = server.Now + server.Random.Next(2000, 6000);

    // ---- coming -----------------------------------------------------------------------------------

    /// <summary>All who are there or may come, as somebody sees them who comes in.</summary>
    public T Look<T>() where T : PlayReconnectData, new() => new() { gameId = game.id, fid = owner, infos = [.. seated.Concat(invited).Select(g => g.who)] };

    public void Enter(InfoFriend who)
    {
        invited.RemoveAll(g => g.who.fid == who.fid);
        var guest = Make(who);
        seated.Add(guest);
        // The owner begins, and need not say that he is ready.
        guest.who.rd = who.fid == owner ? 1 : 0;
        if (guest.neighbour) Soon(guest);
        Tell("PLAY_ROOM_OTHER_JOIN", new PLAY_ROOM_OTHER_JOIN_Data { info = guest.who }, but: who.fid);
        To(who.fid, "PLAY_ENTER_ROOM", Look<PLAY_ENTER_ROOM_Data>());
    }

    public void Invite(InfoFriend friend, InfoFriend by)
    {
        invited.RemoveAll(g => g.who.fid == friend.fid);
        var guest = Make(friend, server.Now + Good);
        if (guest.neighbour) Soon(guest);
        invited.Add(guest);
        To(by.fid, "PLAY_INVITE", new PlayInviteData { gameId = game.id, fid = friend.fid, fnm = by.nm, ims = guest.who.ims, sd = 1 });
        if (server.IsHere(friend.fid)) server.Find(friend.fid)!.Get<News>().Tell("PLAY_INVITE", new PlayInviteData { gameId = game.id, fid = by.fid, fnm = by.nm, ims = guest.who.ims });
        // The others see whom they wait for.
        Tell("PLAY_ROOM_OTHER_JOIN", new PLAY_ROOM_OTHER_JOIN_Data { info = guest.who });
    }

    /// <summary>The owner does not wait for him any more. False when nobody has invited him.</summary>
    public bool Uninvite(string uid)
    {
        if (!IsInvited(uid)) return false;
        TakeBack(uid);
        Forget(uid);
        return true;
    }

    /// <summary>Also from somebody whose line is broken: he may have seen the invitation before.</summary>
    void TakeBack(string uid)
    {
        if (server.Find(uid)?.Get<News>() is not { } news) return;
        news.Forget("PLAY_INVITE", owner);
        news.Tell("PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Data { fid = owner, res = PlayRespondEnum.Invite_Invalid });
    }

    /// <summary>There is nobody to come in any more.</summary>
    void End()
    {
        IsOver = true;
        foreach (var guest in invited) TakeBack(guest.who.fid);
    }

    void Forget(string uid)
    {
        invited.RemoveAll(g => g.who.fid == uid);
        Tell("PLAY_ROOM_OTHER_CANCEL", new PLAY_ROOM_OTHER_CANCEL_Data { uid = uid, reason = (int)PlayCancelEnum.Kick }, but: owner);
    }

    /// <summary>False when there is no place for him any more.</summary>
    public bool Answer(InfoFriend who, bool yes)
    {
        if (!IsInvited(who.fid) || yes && IsFull) return false;
        if (yes) { Enter(who); return true; }
        Forget(who.fid);
        To(owner, "PLAY_INVITE_RESPOND", new PLAY_INVITE_RESPOND_Data { fid = who.fid, res = PlayRespondEnum.Invite_Refuse, sd = 1 });
        return true;
    }

    // ---- being there ------------------------------------------------------------------------------

    public void Ready(string uid)
    {
        seated.Find(g => g.who.fid == uid)!.who.rd = 1;
        Tell("PLAY_USER_READY", new PLAY_USER_READY_Data { uid = uid, rd = 1 });
    }

    public bool CanStart => seated.Count >= game.range[0] && seated.TrueForAll(g => g.who.rd == 1);

    public void Start()
    {
        End();
        server.Matches.Rooms.Note(this);
        server.Matches.Begin(game, [.. seated.Select(g => g.who)], friends: true);
    }

    public void Leave(string uid, PlayCancelEnum why)
    {
        if (uid == owner)
        {
            End();
            foreach (var guest in seated) To(guest.who.fid, "PLAY_ROOM_SELF_CANCEL", new PLAY_ROOM_SELF_CANCEL_Data { reason = guest.who.fid == owner ? why : PlayCancelEnum.DESTROY });
            return;
        }
        To(uid, "PLAY_ROOM_SELF_CANCEL", new PLAY_ROOM_SELF_CANCEL_Data { reason = why });
        seated.RemoveAll(g => g.who.fid == uid);
        Tell("PLAY_ROOM_OTHER_CANCEL", new PLAY_ROOM_OTHER_CANCEL_Data { uid = uid, reason = (int)why });
    }

    public void Tick()
    {
        invited.RemoveAll(g => g.who.ims <= server.Now);
        foreach (var guest in invited.Concat(seated).ToList())
            if (guest.neighbour) Act(guest);
            else if (IsSeated(guest.who.fid)) Watch(guest);
    }

    void Act(Guest neighbour)
    {
        if (neighbour.acts == 0 || neighbour.acts > server.Now) return;
        neighbour.acts = 0;
        if (invited.Contains(neighbour)) Answer(neighbour.who, server.Random.Happens(Yes));
        else if (neighbour.who.fid != owner) Ready(neighbour.who.fid);
        else if (CanStart) Start();
        else if (seated.Count == 1 && invited.Count == 0) Leave(owner, PlayCancelEnum.Cancel);
        else Soon(neighbour);
    }

    /// <summary>A line may break for a while.</summary>
    void Watch(Guest guest)
    {
        int here = server.IsHere(guest.who.fid) ? 1 : 0;
        if (here == 1) guest.seen = server.Now;
        if (guest.who.ol != here) Tell("PLAY_USER_ONLINE", new PLAY_USER_ONLINE_Data { uid = guest.who.fid, ol = guest.who.ol = here });
        if (server.Now - guest.seen > Patience) Leave(guest.who.fid, PlayCancelEnum.Cancel);
    }
}

/// <summary>All rooms in which friends gather.</summary>
sealed class GameRooms(ServerCore server)
{
    readonly List<GameRoom> all = [];
    /// <summary>Whoever has just played may want to play once more; this is longer than any game.</summary>
    const long Remembers = 60 * 60_000;
    /// <summary>The room from which each player has last begun a game, and when.</summary>
    readonly Dictionary<string, (GameRoom Room, long Began)> last = [];

    public GameRoom? Last(string uid) => last.TryGetValue(uid, out var found) && server.Now - found.Began < Remembers ? found.Room : null;

    internal void Note(GameRoom room)
    {
        foreach (var (uid, old) in last) if (server.Now - old.Began >= Remembers) last.Remove(uid);
        foreach (var guest in room.Guests) last[guest.fid] = (room, server.Now);
    }

    public GameRoom? Of(string uid) => all.Find(r => !r.IsOver && r.IsSeated(uid));
    /// <summary>The room to which the owner has invited somebody.</summary>
    public GameRoom? For(string uid, string owner, string game) => all.Find(r => !r.IsOver && r.Owner == owner && r.Game.id == game && r.IsInvited(uid));

    public GameRoom Open(CfgSmallGameMulti game, InfoFriend owner)
    {
        var room = new GameRoom(server, game, owner.fid);
        all.Add(room);
        room.Enter(owner);
        return room;
    }

    internal void Tick()
    {
        all.RemoveAll(r => r.IsOver);
        foreach (var room in all.ToList()) server.Work("a room for " + room.Game.id, room.Tick);
    }
}
