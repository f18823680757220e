using Lamplight.Rules;

namespace Lamplight.Server;

// What lodgers become to each other. A new relation brings the house what its row promises.
partial class Lodgers
{
    /// <summary>The most that two can feel for each other, by what they are.</summary>
    const int Worst = -100, GoodFriends = 69, Couple = 99, Partners = 500;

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
        if (!CanLove(one, other)) return CfgRelation.BestFriends;
        if (one.rel.GetValueOrDefault(other.lid) > Couple) return Partners;
        return LoveOf(one) == other || inLove && LoveOf(one) == null && LoveOf(other) == null ? Couple : GoodFriends;
    }

    internal void Marry(LodgerData one, LodgerData other) => Feel(one, other, before => Math.Max(before, Couple + 1));

    bool CanLove(LodgerData one, LodgerData other) => CanLove(one.lid, other.lid);
    bool CanLove(string one, string other) => Server.Tables.GetLodgerRelation(one, other, Couple)?.gender == 3;

    /// <summary>Whom he loves, or has married.</summary>
    internal LodgerData? LoveOf(LodgerData lodger) => All.Find(other => lodger.rel.GetValueOrDefault(other.lid) > GoodFriends && CanLove(lodger, other));

    /// <summary>Whom he loved before and who has moved out is a good friend now, and comes back as one.</summary>
    void GetOver(LodgerData lodger, LodgerData love)
    {
        foreach (var id in lodger.rel.Where(r => r.Value > GoodFriends && r.Key != love.lid && CanLove(lodger.lid, r.Key)).Select(r => r.Key).ToList())
        {
            lodger.rel[id] = GoodFriends;
            if (Parted.TryGetValue(id, out var theirs)) theirs[lodger.lid] = GoodFriends;
            Send("LODGER_FAVOUR_WITH", new LODGER_FAVOUR_WITH_Data { lodgerId = lodger.lid, target = id, favour = GoodFriends });
        }
    }

    void Feel(LodgerData lodger, LodgerData other, Func<int, int> change)
    {
        var was = Between();
        List<LODGER_FAVOUR_WITH_Data> news = [];
        foreach (var (one, who) in new[] { (lodger, other), (other, lodger) })
        {
            int before = one.rel.GetValueOrDefault(who.lid), now = change(before);
            if (now != before) news.Add(new() { lodgerId = one.lid, target = who.lid, favour = one.rel[who.lid] = now });
            if (now > GoodFriends && CanLove(one, who)) GetOver(one, who);
        }
        var gifts = Between() is { } relation && relation != was && IsNew(relation) ? relation.giveCurMap : [];
        foreach (var one in news)
        {
            one.gift = gifts.Count > 0 ? 1 : 0;
            Send("LODGER_FAVOUR_WITH", one);
        }
        foreach (var (currency, amount) in gifts) Get<Purse>().Add(currency, amount);

        // Two can drift apart and come close again; the house remembers what their friendship has brought.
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
