using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>
/// Parcels between friends. They come as a letter; those that nobody takes out of it are kept in the cabinet at the station, beside others whose
/// people were never found.
/// </summary>
public sealed class Parcels : Topic
{
    const string CameBack = "ML016";
    const long Day = 24 * 60 * 60_000, InLetter = 3 * Day, StrayEvery = 2 * Day;
    const int MostStrays = 4;

    public sealed class Kept : ExpressPackage { public OrderedDictionary<string, int> things = []; }

    /// <summary>Nobody was found for it.</summary>
    public sealed class Stray { public string to = ""; public OrderedDictionary<string, int> things = []; }

    sealed class Parcel
    {
        public InfoFriend from = new();
        /// <summary>What he has written himself.</summary>
        public string words = "";
        public OrderedDictionary<string, int> things = [];
        public long at;
    }

    sealed class Station
    {
        /// <summary>On their way to the player.</summary>
        public List<Parcel> coming = [];
        public List<Kept?> cabinet = [];
        /// <summary>When the next stray is put into the cabinet.</summary>
        public long stray;
    }

    /// <summary>What went out to friends today, and what came from them.</summary>
    sealed class Sent { public int times, got; }

    Station My => State<Station>("parcels");
    Sent Posted => Today<Sent>("parcels sent");
    /// <summary>Nothing happens before.</summary>
    long due;

    // ---- sending ----------------------------------------------------------------------------------

    [Request("EXPRESS_ITEMS_SLOW")]
    void SendSlowly(EXPRESS_ITEMS_Data d) => Send(d, Server.Tables._cfgConstant.expressSlowCostCurMap, NextDay);

    [Request("EXPRESS_ITEMS_FAST")]
    void SendAtOnce(EXPRESS_ITEMS_Data d) => Send(d, Server.Tables._cfgConstant.expressFastCostCurMap, Now);

    long NextDay => Get<Cycles>().EndOf(Cycles.Day);

    void Send(EXPRESS_ITEMS_Data d, OrderedDictionary<string, int> price, long at)
    {
        var things = new OrderedDictionary<string, int>(d.items.GroupBy(id => id).Select(g => KeyValuePair.Create(g.Key, g.Count())));
        var ret = Check(d, things, price);
        if (ret == ExpressRetEnum.SUCCESS)
        {
            var words = GuestBook.Read(Server, d.msg);
            Get<Purse>().Pay(price);
            foreach (var (id, count) in things) Get<Bag>().Take(id, count);
            Posted.times++;
            if (Server.Neighbours.Has(d.fid)) Get<Neighbourhood>().Take(d.fid, things, at);
            else Server.Find(d.fid)!.Get<Parcels>().Take(new() { from = Get<Friends>().Card(), words = words, things = things, at = at });
        }
        Send("EXPRESS_RET", new EXPRESS_RET_Data { ret = ret });
    }

    ExpressRetEnum Check(EXPRESS_ITEMS_Data d, OrderedDictionary<string, int> things, OrderedDictionary<string, int> price) =>
        !Get<Friends>().Has(d.fid) ? ExpressRetEnum.NOT_FRIEND
        : d.items.Count is 0 or > StaticData.MostInParcel || things.Keys.Any(id => Server.Tables.GetCfgProp(id)?.type != PropType.Material) ? ExpressRetEnum.ITEM_CANNOT_EXPRESS
        : things.Any(t => Get<Bag>()[t.Key] < t.Value) ? ExpressRetEnum.ITEM_NOT_ENOUGH
        : price.Any(p => Get<Purse>()[p.Key] < p.Value) ? ExpressRetEnum.CURRENCY_NOT_ENOUGH
        : Posted.times >= Server.Tables._cfgConstant.expressCap ? ExpressRetEnum.EXPRESS_IS_FULL
        : Server.Find(d.fid)?.Get<Parcels>().TakesMore == false ? ExpressRetEnum.FRIEND_MAIL_CAP_NOT_ENOUGH
        : ExpressRetEnum.SUCCESS;

    // ---- receiving --------------------------------------------------------------------------------

    /// <summary>For every parcel there is a place in the cabinet, should nobody take it.</summary>
    internal bool HasRoom => My.coming.Count + Get<Mails>().Parcels + My.cabinet.Count(p => p?.payed == true) < StaticData.ExpressPlaces - MostStrays;

    /// <summary>Accounts cost nothing, and each begins with some materials: nobody is to live on what they send him.</summary>
    bool TakesMore => HasRoom && Posted.got < Server.Tables._cfgConstant.expressCap;

    void Take(Parcel parcel)
    {
        Posted.got++;
        My.coming.Add(parcel);
        due = 0;
        Tick();
    }

    protected internal override void Tick()
    {
        if (Now < due) return;
        var my = My;
        foreach (var parcel in my.coming.Where(p => p.at <= Now).ToList())
        {
            my.coming.Remove(parcel);
            if (Get<Friends>().Has(parcel.from.fid)) Bring(parcel.from, $"{parcel.from.nm}寄来一个包裹", parcel.words != "" ? parcel.words : "纸箱上画着一个箭头，写着「这面朝你」。打开看看吧。", parcel.things);
            else Server.Find(parcel.from.fid)?.Get<Mails>().Bring(new MailData { t = CameBack, rpd = new() { T2 = parcel.things } });
        }
        if (my.stray == 0) my.stray = Now + StrayEvery;
        else if (my.stray <= Now)
        {
            my.stray = Now + StrayEvery;
            // Those that he has paid for and left there take the room of others.
            if (HasRoom && my.cabinet.Count(p => p?.payed == false) < MostStrays && Server.Random.Pick(Server.Strays) is var stray) Keep(new() { user = stray.to, things = stray.things });
        }
        due = my.coming.Select(p => p.at).Append(my.stray).Min();
    }

    /// <summary>Things of a friend, in a letter.</summary>
    internal void Bring(InfoFriend from, string title, string text, OrderedDictionary<string, int> things) =>
        Get<Mails>().Bring(new MailData
        {
            mt = MailTypeEnum.FRIEND,
            h = title,
            c = text,
            s = from.nm,
            sid = from.fid,
            sa = from.ava,
            saf = from.avf,
            rpd = new() { T2 = things },
            ems = Now + InLetter
        });

    // ---- the cabinet ------------------------------------------------------------------------------

    public void Keep(Kept package)
    {
        var cabinet = My.cabinet;
        int at = cabinet.IndexOf(null);
        if (at < 0) { at = cabinet.Count; cabinet.Add(null); }
        cabinet[at] = package;
        Tell(at);
    }

    /// <summary>What lies in a parcel the player sees when he takes it out.</summary>
    static ExpressPackage? Outside(Kept? package) => package == null ? null : new() { user = package.user, payed = package.payed };

    [Login(LoginStage.Rest)]
    void SendAll() => Send("EXPRESS_ALL", new EXPRESS_ALL_Data { all = [.. My.cabinet.Select(Outside)] });

    void Tell(int place) => Send("EXPRESS_ADD", new EXPRESS_ADD_Data { index = place, package = Outside(My.cabinet[place])! });

    Kept In(int place) => My.cabinet.ElementAtOrDefault(place) ?? throw new Refusal($"nothing lies in place {place}");

    [Request("EXPRESS_PAY")]
    void Pay(EXPRESS_DEL_Data d)
    {
        var package = In(d.index);
        Demand(!package.payed, "it is paid for");
        Get<Purse>().Pay(Purse.Bananas, StaticData.ExpressFee);
        package.payed = true;
        Tell(d.index);
    }

    [Request("EXPRESS_TAKE")]
    void TakeOut(EXPRESS_DEL_Data d)
    {
        var package = In(d.index);
        Demand(package.payed, "it is not paid for");
        Drop(d);
        Get<Gifts>().Give(Gifts.Things(package.things), RewardReason.MAIL);
    }

    [Request("EXPRESS_DROP")]
    void Drop(EXPRESS_DEL_Data d)
    {
        In(d.index);
        My.cabinet[d.index] = null;
        Send("EXPRESS_DEL", d);
    }

    /// <summary>One after the other, as far as the money goes.</summary>
    [Request("EXPRESS_TAKE_ALL")]
    void TakeAllOut()
    {
        var things = new List<CfgReward>();
        for (int i = 0; i < My.cabinet.Count; i++)
        {
            if (My.cabinet[i] is not { } package) continue;
            if (!package.payed && Get<Purse>()[Purse.Bananas] < StaticData.ExpressFee) continue;
            if (!package.payed) Get<Purse>().Pay(Purse.Bananas, StaticData.ExpressFee);
            things.AddRange(Gifts.Things(package.things));
            My.cabinet[i] = null;
        }
        Demand(things.Count > 0, "nothing there that he can pay for");
        SendAll();
        Get<Gifts>().Give(things, RewardReason.MAIL);
    }

    protected internal override void Refused() => SendAll();
}
