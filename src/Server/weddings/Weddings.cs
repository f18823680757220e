using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// Two who love each other want to marry, one couple at a time. The player finds them a ring, a stage and a master of ceremonies, and says when it begins.
/// How far the talks about it have got, his computer knows.
/// </summary>
public sealed class Weddings : Topic
{
    const string Ring = CfgWedding.Ring, Stage = CfgWedding.Stage, Master = CfgWedding.Master;
    /// <summary>So much somebody loves before he asks.</summary>
    const int Sure = 90;
    const long Feast = 3 * 60_000;

    public sealed class Book
    {
        public WED_ITEM_ALL_Data now = new();
        public List<WED_COUPLE_Data> couples = [];
        /// <summary>When the feast that is on will be over.</summary>
        public long end;
    }

    Book Mine => State<Book>("wedding");
    internal int Couples => Mine.couples.Count;
    long looked = -1;

    protected internal override void Tick()
    {
        var my = Mine;
        if (my.now.st == LodgerWedStatusEnum.NONE)
        {
            if (looked == Now / 10_000) return;
            looked = Now / 10_000;
            LookForCouple();
        }
        else if (Get<Lodgers>().Find(my.now.lid1) is not { } one || Get<Lodgers>().Find(my.now.lid2) is not { } other) CallOff();
        else if (my.now.st == LodgerWedStatusEnum.WEDDING && my.end <= Now) Marry(one, other);
    }

    void LookForCouple()
    {
        var lodgers = Get<Lodgers>();
        if (!Get<Switches>().IsOpen(Opens.Place, Opens.Roof)) return;
        foreach (var one in lodgers.All)
        {
            if (!one.rel.Values.Any(love => love >= Sure) || lodgers.LoveOf(one) is not { } other || lodgers.LoveOf(other) != one) continue;
            if (one.rel[other.lid] < Sure || IsMarried(one, other) || !IsHere(one) || !IsHere(other)) continue;
            Mine.now = new() { lid1 = one.lid, lid2 = other.lid, st = LodgerWedStatusEnum.PROPOSAL };
            SendNow();
            return;
        }
    }

    static bool IsMarried(LodgerData one, LodgerData other) => one.rel[other.lid] >= 100;
    bool IsHere(LodgerData lodger) => Get<Lodgers>().HasTime(lodger) && !Get<Outings>().Takes(lodger.lid);

    /// <summary>He stands before the arch.</summary>
    internal bool Weds(string lodger) => Mine.now is { st: LodgerWedStatusEnum.WEDDING } now && (now.lid1 == lodger || now.lid2 == lodger);

    // ---- what it needs ----------------------------------------------------------------------------

    /// <summary>Whether this can be bought for the couple now: first the ring, then the stage, then who speaks.</summary>
    internal bool Needs(string id) => Mine.now is { st: LodgerWedStatusEnum.PROPOSAL } now
        && Server.Tables.GetCfgWedding(id)?.wedType == new[] { Ring, Stage, Master }.FirstOrDefault(kind => !now.item.ContainsKey(kind));

    internal void Bring(string id)
    {
        // He has asked for help with the ring; before the stage both have been heard.
        Get<Wishes>().Spoke(Mine.now.lid1);
        if (Mine.now.item.Count > 0) Get<Wishes>().Spoke(Mine.now.lid2);
        Mine.now.item[Server.Tables.GetCfgWedding(id)!.wedType] = id;
        SendNow();
    }

    /// <summary>One of the two has moved out. What was paid for them comes back, and the clothes that came with it go.</summary>
    void CallOff()
    {
        foreach (var goods in Mine.now.item.Values.Select(Server.Tables.GetCfgShopGoodsByWedId).OfType<CfgShopGoods>())
        {
            foreach (var (currency, amount) in goods.needCurrencyMap) Get<Purse>().Add(currency, amount);
            foreach (var (piece, count) in goods.itemMap) Get<Bag>().Take(piece, Math.Min(count, Get<Bag>()[piece]));
        }
        Mine.now = new();
        SendNow();
    }

    // ---- the feast --------------------------------------------------------------------------------

    [Request("WED_BEGIN")]
    void Begin()
    {
        var my = Mine;
        Demand(my.now is { st: LodgerWedStatusEnum.PROPOSAL, item.Count: 3 }, "not everything is ready");
        Demand(Get<Lodgers>().Find(my.now.lid1) is { } one && Get<Lodgers>().Find(my.now.lid2) is { } other && IsHere(one) && IsHere(other), "one of the two is away");
        (my.now.st, my.end) = (LodgerWedStatusEnum.WEDDING, Now + Feast);
        SendNow();
    }

    void Marry(LodgerData one, LodgerData other)
    {
        var couple = new WED_COUPLE_Data { gms = Get<GameClock>().GameMs, item = Mine.now.item, lid1 = one.lid, lid2 = other.lid };
        Mine.couples.Add(couple);
        Mine.now = new();
        SendNow();
        Send("WED_COUPLE_ADD", couple);
        Get<Lodgers>().Marry(one, other);
    }

    [Login(LoginStage.Rest)]
    void SendNow() => Send("WED_ITEM_ALL", Mine.now);

    [Login(LoginStage.Rest), Request("WED_COUPLE_ALL")]
    void SendCouples() => Send("WED_COUPLE_ALL", new WED_COUPLE_ALL_Data { couples = Mine.couples });
}
