using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The neighbours come to see the player's house: they try a chest, leave an egg with a few words ("server/guests.json"), and return what they got.</summary>
public sealed class Guests : Topic
{
    const string Plain = "VG001", Better = "VG002";
    const long Hour = Tally.Hour, First = Hour / 6;
    const int MostEggs = 2, DaysKept = 3;

    public sealed class Person { public List<string> notes = [], thanks = []; }

    sealed class Calls
    {
        public long next;
        /// <summary>Who has had an egg, and when he comes to say so.</summary>
        public Dictionary<string, long> owed = [];
        /// <summary>What was written last, so that nobody repeats himself.</summary>
        public List<string> said = [];
    }

    Calls My => State<Calls>("calls");
    long due;

    /// <summary>The player has left an egg at a neighbour's.</summary>
    internal void Thank(string who)
    {
        My.owed.TryAdd(who, Now + Server.Random.Next(10, 40) * Hour / 60);
        due = 0;
    }

    protected internal override void Tick()
    {
        // Nobody comes before there is a station.
        if (Now < due || !Get<Switches>().IsOpen(Opens.Place, Opens.Station)) return;
        var my = My;
        if (my.next == 0) my.next = Now + First;
        for (my.next = Math.Max(my.next, Now - DaysKept * Tally.Day); my.next <= Now; my.next += Server.Random.Next(5, 11) * Hour)
            if (Server.Callers.Keys.Where(Get<Friends>().Has).ToList() is { Count: > 0 } here) Come(Server.Random.Pick(here), my.next, thanks: false);
        foreach (var (who, at) in my.owed.Where(o => o.Value <= Now).ToList())
        {
            my.owed.Remove(who);
            if (Get<Friends>().Has(who)) Come(who, at, thanks: true);
        }
        due = my.owed.Values.Append(my.next).Min();
    }

    void Come(string who, long at, bool thanks)
    {
        var (book, random) = (Get<GuestBook>(), Server.Random);
        bool chest = !thanks && random.Next(3) == 0;
        book.Note(who, chest ? VisitActionEnum.TREASURE : VisitActionEnum.VISIT, chest && random.Next(2) == 0 ? VisitResultEnum.FAIL : VisitResultEnum.SUCCESS, at);
        if (!book.HasRoom || !thanks && (book.EggsOf(who) >= MostEggs || random.Next(2) == 0)) return;
        var person = Server.Callers[who];
        book.Take(Server.Neighbours.Find(who, Now)!.info, random.Next(4) == 0 ? Better : Plain, Choose(thanks ? person.thanks : person.notes), at);
    }

    string Choose(List<string> lines)
    {
        var said = My.said;
        var line = Server.Random.Pick(lines.FindAll(l => !said.Contains(l)) is { Count: > 0 } fresh ? fresh : lines);
        said.Add(line);
        if (said.Count > 16) said.RemoveAt(0);
        return line;
    }
}
