using Lamplight.Rules;

namespace Lamplight.Server;

// Neighbours get to know each other: before the player's eyes, or while he does not look.
partial class Lodgers
{
    const int Together = 2, MostCompany = 3;

    static string Pair(LodgerData one, LodgerData other) => string.Join(' ', new[] { one.lid, other.lid }.Order(StringComparer.Ordinal));
    int CountMet(LodgerData lodger) => Lived.met.Count(pair => pair.Split(' ').Contains(lodger.lid));
    bool HasMet(LodgerData lodger) => CountMet(lodger) > 0;

    /// <summary>Some have begun something together. It counts once a day for two, and nobody makes more than a few friends in a day.</summary>
    [Request("LODGER_ACTION")]
    void KeepCompany(LODGER_ACTION_Data d)
    {
        var company = d.lids.Prepend(d.lodgerId).Distinct().Select(Lodger).ToList();
        Demand(company.Count == d.lids.Count + 1 && company.Count > 1, "that is no company");
        // Somebody may have been called away meanwhile.
        if (!company.TrueForAll(l => HasTime(l) && !IsTaken(l.lid))) return;
        foreach (var (one, i) in company.Select((one, i) => (one, i)))
            foreach (var other in company.Skip(i + 1))
            {
                if (Lived.met.Contains(Pair(one, other)) || CountMet(one) >= MostCompany || CountMet(other) >= MostCompany) continue;
                Lived.met.Add(Pair(one, other));
                GetCloser(one, other, Together);
            }
    }

    /// <summary>Sooner when they like the same things. Who is in love seeks one above all others.</summary>
    void MeetSomebody(LodgerData lodger)
    {
        const int Meeting = 3, SameLikes = 6, HardWords = 12, Friends = 20;
        var others = All.FindAll(l => l != lodger && l.ts != Travels);
        if (others.Count == 0) return;
        var other = LoveOf(lodger) is { } love && others.Contains(love) && Server.Random.Happens(0.5) ? love : Server.Random.Pick(others);
        bool alike = LikingsOf(lodger).Intersect(LikingsOf(other)).Any();
        // Friends make it up at once; the others need some more meetings.
        if (!alike && lodger.rel.GetValueOrDefault(other.lid) < Friends && Server.Random.Happens(QuarrelChance)) DriftApart(lodger, other, HardWords);
        else GetCloser(lodger, other, alike ? SameLikes : Meeting);
    }

    List<string> LikingsOf(LodgerData lodger) => Server.Tables.GetCfgLodger(lodger.lid)?.tag ?? [];
}
