using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The player's friends: the neighbours from the beginning, others when one has asked and the other agreed.</summary>
public sealed class Friends : Topic
{
    const int Most = 60, MostAskedAnHour = 30, MostAskedOfOneADay = 3;

    sealed class Circle
    {
        public List<string> all = [];
        /// <summary>Who has asked and waits for an answer.</summary>
        public List<string> asking = [];
        /// <summary>The neighbours have introduced themselves.</summary>
        public bool met;
    }

    Circle My => State<Circle>("friends");

    /// <summary>Another player; null for neighbours and for numbers that nobody has.</summary>
    Friends? Of(string fid) => Server.Find(fid)?.Get<Friends>();

    bool IsNeighbour(string fid) => Server.Neighbours.Has(fid);

    internal IReadOnlyList<string> All => My.all;
    /// <summary>Whether somebody is a friend of the player.</summary>
    internal bool Has(string fid) => My.all.Contains(fid);

    internal InfoFriend? Look(string fid) => Server.Neighbours.Find(fid, Now)?.info ?? Server.Cards.Of(fid);

    internal InfoFriend? Friend(string fid) => Has(fid) ? Look(fid) : null;

    internal VisitUser Card()
    {
        var card = Get<Profile>().Mine;
        return new() { fid = Player.Uid, nm = card.me != "" ? card.me : card.nm, house = card.nm, ava = card.ava, avf = card.avf, we = card.we, elf = card.elf, vt = card.host, ol = Player.IsOnline ? 1 : 0, pl = Player.IsOnline && Get<Invitations>().IsBusy ? 1 : 0, hl = Get<Level>().Reached };
    }

    [Login(LoginStage.Rest), Request("INFO_GET_FRIEND_LIST")]
    void SendAll()
    {
        if (!My.met) My.all.AddRange(Server.Neighbours.All.Except(My.all));
        My.met = true;
        Send("INFO_FRIEND_ALL", new INFO_FRIEND_ALL_Data { all = Told(My.all), inv = Told(My.asking), near = Told(Server.Neighbours.All.Except(My.all)) });

        List<InfoFriend> Told(IEnumerable<string> of) => [.. of.Select(Look).OfType<InfoFriend>()];
    }

    [Request("INFO_GET_OTHER_SIMPLE")]
    void Search(FriendData d)
    {
        if (Look(d.fid) is { } found) Send("INFO_OTHER_SIMPLE", found);
        else Send("INFO_OTHER_NONE", new FriendData { fid = d.fid });
    }

    [Request("INFO_GET_OTHER_DETAIL")]
    void Describe(FriendData d)
    {
        if ((Server.Neighbours.Find(d.fid, Now) ?? Of(d.fid)?.House()) is not { info: var who } house) { Send("INFO_OTHER_NONE", d); return; }
        Send("INFO_OTHER_DETAIL", new InfoFriendDetail
        {
            fid = who.fid,
            nm = who.nm,
            house = who.house,
            ava = who.ava,
            avf = who.avf,
            ol = who.ol,
            pl = who.pl,
            hl = who.hl,
            aan = house.switches.GetValueOrDefault(Opens.Land)?.Count ?? 0,
            cpn = Server.Find(d.fid)?.Get<Weddings>().Couples ?? 0,
            ln = house.lodgers.Count,
            rcn = house.clerks.Select(c => c.cid).Distinct().Count(id => Server.Tables._cfgClerks.Exists(c => c.id == id && c.IsRare)),
        });
    }

    [Request("INFO_INVITE_FRIEND")]
    void Ask(FriendData d)
    {
        Demand(d.fid != Player.Uid, "nobody is his own friend");
        if (My.all.Contains(d.fid)) return;
        // Neighbours never say no, and who has asked himself has said yes.
        if (IsNeighbour(d.fid) || My.asking.Contains(d.fid)) { Join(d.fid); return; }
        var other = Of(d.fid);
        Demand(other != null, $"there is no player {d.fid}");
        if (other.My.asking.Contains(Player.Uid)) return;
        // Who has begun anew is still known to his friends.
        if (other.Has(Player.Uid)) { Add(d.fid); return; }
        // Each request lies before somebody's eyes.
        Demand(Server.Tally.Allows($"{Player.Uid} asks {d.fid}", MostAskedOfOneADay, Tally.Day) && Server.Tally.Allows("friends asked by " + Player.Uid, MostAskedAnHour, Tally.Hour), "asked often enough");
        // Who was never answered makes room, or strangers could fill the list for good.
        if (other.My.asking.Count >= Most) other.My.asking.RemoveAt(0);
        other.My.asking.Add(Player.Uid);
        other.Send("INFO_FRIEND_INVITE", Card());
    }

    [Request("INFO_ADD_FRIEND")]
    void Agree(FriendData d)
    {
        // Neighbours don't mind having been turned away.
        Demand(My.asking.Contains(d.fid) || IsNeighbour(d.fid), $"{d.fid} has not asked");
        Join(d.fid);
    }

    void Join(string fid)
    {
        var other = Of(fid);
        int full = My.all.Count >= Most ? 1 : other?.My.all.Count >= Most ? 2 : 0;
        if (full > 0) { Send("INFO_FRIEND_ADD_RES", new INFO_FRIEND_ADD_RES_Data { res = full }); return; }
        Add(fid);
        other?.Add(Player.Uid);
    }

    void Add(string fid)
    {
        My.asking.Remove(fid);
        if (!My.all.Contains(fid)) My.all.Add(fid);
        if (Look(fid) is { } friend) Send("INFO_FRIEND_ADD", friend);
    }

    [Request("INFO_DEL_FRIEND")]
    void Part(FriendData d)
    {
        Remove(d.fid);
        Of(d.fid)?.Remove(Player.Uid);
    }

    void Remove(string fid)
    {
        if (!(My.all.Remove(fid) | My.asking.Remove(fid))) return;
        // He stands among those who ask at once.
        if (IsNeighbour(fid)) SendAll();
        Send("INFO_FRIEND_DEL", new FriendData { fid = fid });
    }

    /// <summary>What hangs in the wardrobe and lies about is not for guests, and of the fridge they see only what somebody takes out of it.</summary>
    static RoomData Shown(RoomData room) => new() { furs = room.furs, lv = room.lv, lid = room.lid, lodgers = room.lodgers, food = new(room.food.Where(food => food.Value != "").Take(1)) };

    /// <summary>All that a guest sees.</summary>
    internal VISIT_DATA_Data<RoomData> House() => new()
    {
        info = Card(),
        works = Get<Posts>().Levels,
        rooms = new(Get<Rooms>().All.Select(room => KeyValuePair.Create(room.Key, Shown(room.Value)))),
        lodgers = Get<Lodgers>().All,
        clerks = Get<Clerks>().All,
        dorms = Get<Dorm>().All,
        build = Get<Building>().Layout,
        switches = Get<Switches>().Open,
        plant = Get<Garden>().All,
        wish = Get<WishTree>().All,
    };
}
