using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the neighbours do for this player: they answer him, write by themselves, thank for parcels and send some, and remember.</summary>
public sealed class Neighbourhood : Topic
{
    const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour, Later = Day / 2;
    /// <summary>So many of his last lines nobody says again.</summary>
    const int Memory = 24;
    const string Received = "ML006";

    sealed class Life
    {
        public Dictionary<string, Bond> all = [];
        public List<Plan> plans = [];
        /// <summary>When the next of them writes by himself, and when the next sends something.</summary>
        public long writes, sends;
        /// <summary>The year of the last birthday on which they thought of the player.</summary>
        public int birthday;
        /// <summary>The carrier has told how the player's first parcel was received.</summary>
        public bool told;
    }

    /// <summary>What one of them remembers.</summary>
    sealed class Bond
    {
        public List<string> said = [];
        /// <summary>What they spoke of, and what he got; until he has come back to it.</summary>
        public string about = "", thing = "";
        /// <summary>When he may do so: the day after they spoke, or after it came.</summary>
        public long asksFrom, recallsFrom;
        /// <summary>He has written by himself and heard nothing since.</summary>
        public bool waits;
        /// <summary>He has had a parcel and still has to return something.</summary>
        public bool owes;
    }

    /// <summary>What somebody is about to say, or to send.</summary>
    sealed class Plan
    {
        public string who = "", title = "", text = "", template = "";
        public OrderedDictionary<string, int> things = [];
        public bool answer;
        public long at;
    }

    Life My => State<Life>("neighbours");
    /// <summary>Nothing happens before.</summary>
    long due;

    NeighbourTalk Talk => Server.Neighbours.Talk;
    Random Random => Server.Random;

    Bond Of(string who) => My.all.TryGetValue(who, out var bond) ? bond : My.all[who] = new();
    List<string> Here => [.. Get<Friends>().All.Where(Server.Neighbours.Has)];

    void Add(Plan plan)
    {
        // Whoever is out does it when he comes home.
        plan.at = Server.Neighbours.HomeFrom(plan.who, plan.at);
        My.plans.Add(plan);
        due = 0;
    }

    // ---- what the player does ---------------------------------------------------------------------

    /// <summary>The player has written to one of them.</summary>
    internal void Hear(string who, string text)
    {
        var (person, bond) = (Talk.Of(who), Of(who));
        bond.waits = false;
        // Several lines at once get one answer.
        My.plans.RemoveAll(p => p.who == who && p.answer);
        var subject = Talk.SubjectOf(text);
        if (person.topics.GetValueOrDefault(subject) is { later: not "" }) (bond.about, bond.asksFrom) = (subject, Now + Later);
        bool asks = text is [.., '？' or '?'] || text.Contains('吗');
        var answer = Choose(bond, person.topics.GetValueOrDefault(subject)?.says ?? (asks ? person.asked : person.@else));
        Add(new() { who = who, text = answer, answer = true, at = Now + 2 * Second + answer.Length * 130 + Random.Next(2000) });
    }

    /// <summary>The player has sent one of them something, and it comes at that time.</summary>
    internal void Take(string who, OrderedDictionary<string, int> things, long at)
    {
        var (person, bond) = (Talk.Of(who), Of(who));
        var best = things.Keys.MaxBy(ValueOf)!;
        (bond.thing, bond.recallsFrom, bond.waits) = (best, at + Later, false);
        Add(new() { who = who, text = About(best, Choose(bond, person.thanks)), at = at + Minute / 2 + Random.Next(60) * Second });
        if (!My.told) Add(new() { who = who, template = Received, at = at + 2 * Hour });
        My.told = true;
        if (bond.owes) return;
        bond.owes = true;
        Add(new() { who = who, title = About(best, person.returns.title), text = person.returns.text, things = Return(things), at = at + Day * 3 / 4 + Random.Next(6) * Hour });
    }

    int ValueOf(string thing) => Server.Tables.GetCfgProp(thing)?.value ?? 0;
    string About(string thing, string line) => line.Replace("{0}", Talk.NameOf(thing));

    /// <summary>Something else, never worth more than what came.</summary>
    OrderedDictionary<string, int> Return(OrderedDictionary<string, int> got)
    {
        int worth = got.Sum(t => ValueOf(t.Key) * t.Value);
        var choice = Server.Tables._cfgProps.Values.Where(p => p.type == PropType.Material && p.value > 0 && p.value <= worth && p.quality <= 3 && !got.ContainsKey(p.Id)).ToList();
        var thing = choice.Count > 0 ? Random.Pick(choice) : Server.Tables.GetCfgProp(got.Keys.MinBy(ValueOf)!)!;
        return new() { [thing.Id] = Math.Clamp(worth / Math.Max(1, thing.value), 1, StaticData.MostInParcel) };
    }

    // ---- what they do by themselves ---------------------------------------------------------------

    protected internal override void Tick()
    {
        if (Now < due) return;
        var my = My;
        if (my.writes == 0) (my.writes, my.sends) = (Now + 20 * Minute, Now + Day);
        if (my.writes <= Now)
        {
            WriteFirst(my.writes);
            my.writes = Now + Random.Next(14, 30) * Hour;
        }
        if (my.sends <= Now)
        {
            // Whoever fetches nothing is sent nothing more.
            if (Get<Parcels>().HasRoom && Here is { Count: > 0 } here && Random.Pick(here) is var who) Give(who, Random.Pick(Talk.Of(who).sends));
            my.sends = Now + Random.Next(48, 96) * Hour;
        }
        ThinkOfBirthday();
        foreach (var plan in my.plans.Where(p => p.at <= Now).OrderBy(p => p.at).ToList()) Do(plan);
        due = my.plans.Select(p => p.at).Append(my.writes).Append(my.sends).Append(Now + Hour).Min();
    }

    void Do(Plan plan)
    {
        My.plans.Remove(plan);
        if (!Get<Friends>().Has(plan.who)) return;
        var card = Server.Neighbours.Find(plan.who, Now)!.info;
        if (plan.template != "") Get<Mails>().Bring(plan.template);
        else if (plan.title == "") Get<Chats>().Hand(card, ChatMsgData.Private, plan.text, plan.at);
        else if (!Get<Parcels>().HasRoom) { plan.at = Now + Day; Add(plan); }
        else
        {
            Of(plan.who).owes = false;
            Get<Parcels>().Bring(card, plan.title, plan.text, plan.things);
        }
    }

    /// <summary>Somebody who does not wait for an answer comes back to what he remembers, or tells of his day.</summary>
    void WriteFirst(long at)
    {
        var free = Here.FindAll(who => !Of(who).waits);
        if (free.Count == 0) return;
        var name = Random.Pick(free);
        var (bond, person) = (Of(name), Talk.Of(name));
        bool asks = bond.about != "" && at >= bond.asksFrom, recalls = !asks && bond.thing != "" && at >= bond.recallsFrom;
        var line = asks ? person.topics[bond.about].later : recalls ? About(bond.thing, Choose(bond, person.recalls)) : Choose(bond, person.first);
        if (asks) bond.about = "";
        if (recalls) bond.thing = "";
        bond.waits = true;
        Add(new() { who = name, text = line, at = at });
    }

    void Give(string who, NeighbourTalk.Present present) => Add(new() { who = who, title = present.title, text = present.text, things = present.things, at = Now });

    void ThinkOfBirthday()
    {
        var today = Server.Time;
        if (!Get<Profile>().IsBirthday(today) || My.birthday == today.Year) return;
        My.birthday = today.Year;
        foreach (var who in Here) Give(who, Talk.Of(who).birthday);
    }

    /// <summary>One of the lines that he has not said lately.</summary>
    string Choose(Bond bond, List<string> lines)
    {
        var fresh = lines.FindAll(line => !bond.said.Contains(line));
        var line = Random.Pick(fresh.Count > 0 ? fresh : lines);
        bond.said.Remove(line);
        bond.said.Add(line);
        if (bond.said.Count > Memory) bond.said.RemoveAt(0);
        return line;
    }
}
