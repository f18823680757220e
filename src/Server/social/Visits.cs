using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The player in other people's houses. What guests do in his own stands in <see cref="GuestBook"/>.</summary>
[Tells(Deed.Visits)]
public sealed class Visits : Topic
{
    const string Chest = "RD91011", WelcomeEgg = "VG001";
    const int MostFound = 3, MostChests = 3, ChestsInHouse = 2, Candidates = 8, LivedIn = 2;
    /// <summary>Nobody comes in, finds a chest and stops its needle in less time.</summary>
    const long ChestTakes = 1000, EggGrows = 8 * 60 * 60_000;

    sealed class Day
    {
        /// <summary>Visits to just anybody, who was found for the next one, and chests tried.</summary>
        public int found, chests;
        public string next = "";
        public Dictionary<string, House> houses = [];
    }

    /// <summary>A house where the player was today.</summary>
    sealed class House
    {
        public int chests;
        public bool egg;
        public long last;
    }

    sealed class Stay { public string fid = ""; }

    /// <summary>Whose house he is in just now, or "".</summary>
    internal string At { get; private set; } = "";

    Day My => Today<Day>("visits");
    Stay Last => State<Stay>("last-visit");
    VISIT_EGG_INFO_Data Nest => State<VISIT_EGG_INFO_Data>("nest");

    House Been(string fid)
    {
        if (My.houses.TryGetValue(fid, out var house)) return house;
        Demand(fid == Last.fid, $"the player was not at {fid}'s today");
        // He was there over midnight.
        return Enter(fid);
    }

    /// <summary>The first time today.</summary>
    House Enter(string fid)
    {
        Get<Tasks>().Count(Deed.Visits, 1, fid);
        return My.houses[fid] = new();
    }

    GuestBook? BookOf(string fid) => Server.Neighbours.Has(fid) ? null : Server.Find(fid)?.Get<GuestBook>();

    [Login(LoginStage.Rest, Daily = true)]
    void SendAll()
    {
        SendLeft();
        if (Get<Switches>().IsOpen(Opens.Place, Opens.Station)) SendNest();
        // Whoever is a guest over midnight can leave another egg.
        if (At != "") Send("VISIT_SEND", new VISIT_SEND_Data { fid = At, gc = EggsFor(At) });
    }

    /// <summary>How many the player can still leave there today; -1 where the basket is full.</summary>
    int EggsFor(string fid) => BookOf(fid)?.HasRoom == false ? -1 : My.houses.GetValueOrDefault(fid)?.egg == true ? 0 : 1;

    void SendLeft() => Send("VISIT_RAND", new VISIT_RAND_Data { rc = MostFound - My.found });

    // ---- to somebody's house --------------------------------------------------------------------------

    /// <summary>Somebody whom the player does not know yet, where there is one. Whoever asks again gets the same.</summary>
    [Request("INFO_RAND", Again = true)]
    void LookRound(INFO_RAND_Request d)
    {
        var my = My;
        Demand(my.found < MostFound, "no more strangers today");
        if (my.next == "" || my.houses.ContainsKey(my.next)) my.next = Anybody() ?? "";
        Send("INFO_RAND", new INFO_RAND_Data { ids = my.next == "" ? [] : [my.next] });
    }

    /// <summary>Best another player, then somebody else whom he doesn't know, then a friend; where he has not been today.</summary>
    string? Anybody()
    {
        var friends = Get<Friends>();
        var players = Server.Accounts.Some(Candidates).Where(uid => uid != Player.Uid && Server.Find(uid)!.Get<Level>().Reached >= LivedIn);
        var neighbours = Server.Neighbours.Strangers.Concat(Server.Neighbours.All);
        foreach (var some in new[] { players.Where(uid => !friends.Has(uid)), neighbours.Where(fid => !friends.Has(fid)), friends.All })
            if (some.Where(fid => !My.houses.ContainsKey(fid)).ToList() is { Count: > 0 } free) return Server.Random.Pick(free);
        return null;
    }

    [Request("VISIT_GET_DATA", Again = true)]
    void Visit(VISIT_GET_DATA_Data d)
    {
        var my = My;
        bool found = d.rand == 1;
        Demand(found ? d.fid != "" && d.fid == my.next : Get<Friends>().Has(d.fid) || Get<Workbench>().IsDeveloper, $"{d.fid} has not invited the player");
        var house = Server.Neighbours.Find(d.fid, Now) ?? Server.Find(d.fid)?.Get<Friends>().House();
        Demand(house != null, $"{d.fid} is no longer here");
        if (!my.houses.TryGetValue(d.fid, out var there))
        {
            if (found)
            {
                my.found++;
                SendLeft();
            }
            there = Enter(d.fid);
        }
        there.last = Now;
        Last.fid = d.fid;
        (house.tn, house.tc, house.gc) = (ChestsInHouse - there.chests, MostChests - my.chests, EggsFor(d.fid));
        Send("VISIT_DATA", house);
        ComeHome();
        At = d.fid;
        if (BookOf(d.fid) is not { } book) return;
        book.Note(Player.Uid, VisitActionEnum.VISIT, VisitResultEnum.SUCCESS, Now);
        book.Look();
    }

    /// <summary>What the client asks for when it is back. It has kept its own house, and hears of all that happens there.</summary>
    [Request("INFO_SYNC_ALL_DATA")]
    void ComeHome()
    {
        var book = BookOf(At);
        At = "";
        book?.Look();
    }

    /// <summary>Whether the needle stood right only the client knows. It can't have more chests than there are.</summary>
    [Request("VISIT_TREASURE")]
    void TryChest(VISIT_TREASURE_Request d)
    {
        var (my, there) = (My, Been(d.fid));
        Demand(there.chests < ChestsInHouse && my.chests < MostChests, $"no chest is left at {d.fid}'s");
        Demand(Now - there.last >= ChestTakes, "nobody opens a chest that quickly");
        there.last = Now;
        there.chests++;
        my.chests++;
        if (d.vs == VisitResultEnum.SUCCESS) Get<Gifts>().Give(Chest, RewardReason.VISIT_TREASURE);
        Send("VISIT_TREASURE", new VISIT_TREASURE_Data { tc = Math.Min(ChestsInHouse - there.chests, MostChests - my.chests) });
        BookOf(d.fid)?.Note(Player.Uid, VisitActionEnum.TREASURE, d.vs == VisitResultEnum.SUCCESS ? d.vs : VisitResultEnum.FAIL, Now);
    }

    [Request("VISIT_GIFT_SEND")]
    void LeaveEgg(VISIT_GIFT_SEND_Data d)
    {
        var there = Been(d.fid);
        Demand(!there.egg, $"{d.fid} has had an egg today");
        Demand(Server.Tables.GetCfgProp(d.egg)?.type == PropType.Egg, $"{d.egg} is no egg");
        var words = GuestBook.Read(Server, d.msg);
        Get<Bag>().Take(d.egg, 1);
        there.egg = true;
        if (BookOf(d.fid) is { } book) book.Take(Get<Friends>().Card(), d.egg, words, Now);
        else Get<Guests>().Thank(d.fid);
        Send("VISIT_SEND", new VISIT_SEND_Data { fid = d.fid, gc = 0 });
    }

    // ---- the nest at the station ------------------------------------------------------------------------

    [Request("VISIT_EGG_INFO")]
    void SendNest()
    {
        Demand(Get<Switches>().IsOpen(Opens.Place, Opens.Station), "the station is closed");
        if (Nest.egg == "") (Nest.egg, Nest.et) = (WelcomeEgg, Now);
        Send("VISIT_EGG_INFO", Nest);
    }

    [Request("VISIT_EGG_GET")]
    void TakeEgg()
    {
        Demand(Nest.egg != "" && Nest.et <= Now, "the egg still grows");
        Get<Gifts>().Give([Gifts.Thing(Nest.egg, 1)], RewardReason.VISIT_EGG);
        Nest.et = Now + EggGrows;
        SendNest();
    }
}
