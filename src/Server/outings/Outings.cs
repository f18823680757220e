using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Neighbours go out together, and like each other better afterwards. What is offered depends on the post that plans it.</summary>
[Tells(Deed.Outings)]
public sealed class Outings : Topic
{
    public sealed class Plan
    {
        public SCHEME_DETAIL_Data now = new();
        /// <summary>How often each lodger has been out.</summary>
        public OrderedDictionary<string, int> been = [];
    }

    /// <summary>Who slept when the player saw what is offered; nobody wakes them for it.</summary>
    List<string> asleep = [];

    Plan Mine => State<Plan>("outing");
    long Clock => Get<GameClock>().GameMs;
    bool Runs => Mine.now.ems > 0;

    IEnumerable<CfgActivity> Offered => Server.Tables._cfgWorks.Where(w => w.work == nameof(WorkType.scheme) && w.level <= Get<Posts>()[WorkType.scheme])
        .SelectMany(w => w.schmes).Select(Server.Tables.GetCfgActivity).OfType<CfgActivity>().Where(a => a.schemeType == CfgActivity.OfThisHouse);

    /// <summary>So many of those in line may come along.</summary>
    const int Near = 10;

    List<string> Company(CfgActivity outing)
    {
        var free = Free();
        // The first who could still come closer to somebody, then who could to most of those who come along.
        var company = free.FindAll(l => free.Exists(o => CanGain(l, o))).Take(1).ToList();
        while (company.Count > 0 && company.Count < outing.needLodgerNum && free.Take(Near).Except(company).MaxBy(l => company.Count(o => CanGain(l, o))) is { } next) company.Add(next);
        return [.. company.Concat(free.Except(company)).Select(l => l.lid).Take(outing.needLodgerNum)];
    }

    bool CanGain(LodgerData one, LodgerData other) => one != other && one.rel.GetValueOrDefault(other.lid) < Get<Lodgers>().MostFor(one, other, inLove: true);

    /// <summary>Who has been out least stands first in line, then who feels most at home.</summary>
    List<LodgerData> Free() =>
        [.. Get<Lodgers>().All.Where(l => Get<Lodgers>().HasTime(l) && !asleep.Contains(l.lid) && !Get<Lodgers>().IsTaken(l.lid) && !Get<WishTree>().Needs(l.lid))
            .OrderBy(l => Mine.been.GetValueOrDefault(l.lid)).ThenByDescending(l => l.fam)];

    /// <summary>He is out now.</summary>
    internal bool Takes(string lodger) => Runs && Mine.now.lids.Contains(lodger);

    /// <summary>He moves out, and comes back as somebody who is at home.</summary>
    internal void LetGo(string lodger)
    {
        if (!Takes(lodger)) return;
        Mine.now.lids.Remove(lodger);
        // Whoever is left alone comes home, too.
        if (Mine.now.lids.Count < 2) Mine.now = new();
        SendNow();
    }

    /// <summary>Something has been put up there for those who stay in the house.</summary>
    internal bool Covers(string area, string pos)
    {
        var at = pos.Split(',');
        return Runs && Server.Tables.IsCovered(Mine.now.actId, Server.Tables.GetCfgAreaEnum(area), int.Parse(at[1]), int.Parse(at[0]));
    }

    protected internal override void Tick()
    {
        if (Runs && Clock >= Mine.now.ems) Return();
    }

    [Request("SCHEME_GET_ACT_LIST")]
    void Offer(SCHEME_GET_ACT_LIST_Data d)
    {
        asleep = [.. d.sts.Keys];
        SendOffers();
    }

    void SendOffers() => Send("SCHEME_ACT_LIST", new SCHEME_ACT_LIST_Data
    {
        all = [.. Offered.Select(o => (Outing: o, Lodgers: Company(o)))
            .Select(o => new SchemeData { actId = o.Outing.id, lodgers = o.Lodgers, status = !Runs && o.Lodgers.Count >= o.Outing.needLodgerNum ? 1 : 0 })],
    });

    /// <summary>Somebody who was there when the player looked can't come any more.</summary>
    protected internal override void Refused() => SendOffers();

    [Request("SCHEME_START_ACTIVITY")]
    void Leave(SCHEME_START_ACTIVITY_Data d)
    {
        var outing = Offered.FirstOrDefault(o => o.id == d.activity);
        Demand(outing != null && !Runs, $"{d.activity} is not offered now");
        var company = Company(outing);
        Demand(company.Count >= outing.needLodgerNum, "not enough people want to come");
        Get<Purse>().Pay(outing.needCurrency);
        foreach (var lodger in company) Mine.been[lodger] = Mine.been.GetValueOrDefault(lodger) + 1;
        Mine.now = new() { actId = outing.id, bms = Clock, ems = Clock + outing.activityMins * 60_000L, lids = company };
        SendNow();
    }

    [Request("SCHEME_CANCEL_ACTIVITY")]
    void Cancel()
    {
        Demand(Runs, "nobody is out");
        Mine.now = new();
        SendNow();
    }

    /// <summary>Whoever is out can't come along elsewhere, and whoever is back can.</summary>
    void SendNow()
    {
        SendOffers();
        Tell();
    }

    [Request("SCHEME_GET_DETAIL")]
    void Tell() => Send("SCHEME_DETAIL", Mine.now);

    void Return()
    {
        var my = Mine;
        var outing = Server.Tables.GetCfgActivity(my.now.actId)!;
        var company = my.now.lids.Select(Get<Lodgers>().Find).OfType<LodgerData>().ToList();
        var result = new SCHEME_RESULT_Data { actId = outing.id };
        var closer = company.ToDictionary(one => one, _ => 0);
        int planned = 100 + Get<Posts>().Gain(WorkType.scheme);
        foreach (var (one, i) in company.Select((one, i) => (one, i)))
            foreach (var other in company.Skip(i + 1))
            {
                int before = one.rel.GetValueOrDefault(other.lid);
                Get<Lodgers>().GetCloser(one, other, Server.Random.Next(outing.addFavourRange[0], outing.addFavourRange[1] + 1) * planned / 100, inLove: true);
                int by = one.rel.GetValueOrDefault(other.lid) - before;
                if (!result.ret.TryGetValue(one.lid, out var gains)) result.ret[one.lid] = gains = [];
                gains[other.lid] = by;
                (closer[one], closer[other]) = (closer[one] + by, closer[other] + by);
            }
        Get<Lodgers>().ComeHome(outing.id, closer);
        my.now = new();
        Get<Tasks>().Count(Deed.Outings, 1, outing.id);
        SendNow();
        Get<News>().Tell("SCHEME_RESULT", result);
    }

    [Login(LoginStage.Rest)]
    void SendAll() { if (Runs) Send("SCHEME_DETAIL", Mine.now); }
}
