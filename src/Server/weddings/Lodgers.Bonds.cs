using Lamplight.Rules;

namespace Lamplight.Server;

// What lodgers become to each other. A new relation brings the house what its row promises.
partial class Lodgers
{
    /// <summary>The most that two can feel for each other, by what they are.</summary>
    const int Worst = -100, GoodFriends = 69, Couple = 99, BestFriends = 300, Partners = 500;

    /// <summary>Two like each other better. With time neighbours become the best of friends; where love is possible, they stop before it until somebody speaks of it.</summary>
    /// <param name="inLove">They have had a chance to speak of it: on an outing, or because a wish has come true.</param>
    public void GetCloser(LodgerData one, LodgerData other, int by, bool inLove = false)
    {
        int most = MostFor(one, other, inLove);
        Feel(one, other, before => Math.Max(before, Math.Min(most, before + by)));
    }

    internal void DriftApart(LodgerData one, LodgerData other, int by) => Feel(one, other, before => Math.Max(Worst, before - by));

    /// <summary>How close these two can come now.</summary>
    internal int MostFor(LodgerData one, LodgerData other, bool inLove)
    {
        if (!CanLove(one, other)) return BestFriends;
        if (one.rel.GetValueOrDefault(other.lid) > Couple) return Partners;
        return LoveOf(one) == other || inLove && LoveOf(one) == null && LoveOf(other) == null ? Couple : GoodFriends;
    }

    internal void Marry(LodgerData one, LodgerData other) => Feel(one, other, before => Math.Max(before, Couple + 1));

    bool CanLove(LodgerData one, LodgerData other) => Server.Tables.GetLodgerRelation(one.lid, other.lid, Couple)?.gender == 3;

    /// <summary>Whom he loves, or has married.</summary>
    internal LodgerData? LoveOf(LodgerData lodger) => All.Find(other => lodger.rel.GetValueOrDefault(other.lid) > GoodFriends && CanLove(lodger, other));

    void Feel(LodgerData lodger, LodgerData other, Func<int, int> change)
    {
        var was = Between();
        foreach (var (one, who) in new[] { (lodger, other), (other, lodger) })
        {
            int before = one.rel.GetValueOrDefault(who.lid), now = change(before);
            if (now == before) continue;
            one.rel[who.lid] = now;
            Send("LODGER_FAVOUR_WITH", new LODGER_FAVOUR_WITH_Data { lodgerId = one.lid, target = who.lid, favour = now });
        }
        if (Between() is { } relation && relation != was && IsNew(relation))
            foreach (var (currency, amount) in relation.giveCurMap) Get<Purse>().Add(currency, amount);

        // Who moves out and in again forgets the others; the house remembers what their friendship has brought.
        bool IsNew(CfgRelation relation)
        {
            var known = State<List<string>>("bonds");
            var bond = $"{string.Join(' ', new[] { lodger.lid, other.lid }.Order())} {relation.range[0]}";
            if (known.Contains(bond)) return false;
            known.Add(bond);
            return true;
        }

        CfgRelation? Between() => Server.Tables.GetLodgerRelation(lodger.lid, other.lid, lodger.rel.GetValueOrDefault(other.lid));
    }
}
