using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>A bean that goes out for seeds, one after the other, until somebody takes them from it.</summary>
public sealed class SeedFetcher : Topic
{
    const int Minute = 60_000;

    long looked;

    JxwData Bean
    {
        get
        {
            var bean = State<JxwData>("bean");
            if (bean.jid == "") (bean.jid, bean.aid, bean.lms) = (Server.Tables._cfgJxws[0].id, Server.Tables._cfgJxwAreas[0].id, Now);
            return bean;
        }
    }

    /// <summary>How many of the seeds it has found in each area.</summary>
    OrderedDictionary<string, int> Found => State<OrderedDictionary<string, int>>("beanfinds");

    /// <summary>Whether it may bring this seed from a field that is open.</summary>
    internal bool Finds(string seed) => Server.Tables._cfgJxwAreas.Exists(a => Get<Switches>().IsOpen(Opens.SeedField, a.id) && Server.Tables.GetAllRewardParts(a.drop).Exists(p => p.item == seed));

    protected internal override void Tick()
    {
        if (Now < looked) return;
        looked = Now + Minute / 6;
        if (!Get<Switches>().IsOpen(Opens.Garden)) return;
        long each = (long)Server.Tables._cfgConstant.jxwInterval * Minute, found = (Now - Bean.lms) / each;
        if (found <= 0) return;
        Bean.lms += found * each;
        int most = Server.Tables._cfgConstant.jxwMax, before = Bean.num;
        Bean.num = (int)Math.Min(most, before + found);
        if (Bean.num == before) return;
        Found[Bean.aid] = Found.GetValueOrDefault(Bean.aid) + Bean.num - before;
        Tell();
    }

    [Login(LoginStage.Rest)]
    void Tell() => Send("JXW_INFO", Bean);

    [Request("JXW_SKIN")]
    void Dress(JXW_SKIN_Data d)
    {
        Demand(Get<Switches>().IsOpen(Opens.Helper, d.jid), $"{d.jid} is not open");
        Bean.jid = d.jid;
        Tell();
    }

    [Request("JXW_AREA")]
    void SendTo(JXW_AREA_Data d)
    {
        Demand(Get<Switches>().IsOpen(Opens.SeedField, d.aid), $"{d.aid} is not open");
        Bean.aid = d.aid;
        Tell();
    }

    [Request("JXW_UNLOCK_AREA")]
    void Open(JXW_AREA_Data d)
    {
        var area = Server.Tables._cfgJxwAreas.Find(a => a.id == d.aid);
        Demand(area != null && !Get<Switches>().IsOpen(Opens.SeedField, d.aid), $"{d.aid} is not for sale");
        Get<Purse>().Pay(area.unlock);
        Get<Switches>().Unlock((Opens.SeedField, d.aid));
    }

    [Request("JXW_GET_SEED")]
    void Take()
    {
        Demand(Bean.num > 0, "no seeds yet");
        // Older accounts have not noted where.
        if (Found.Count == 0) Found[Bean.aid] = Bean.num;
        var seeds = Found.SelectMany(f => Enumerable.Repeat(Server.Tables._cfgJxwAreas.Find(a => a.id == f.Key)?.drop ?? "", f.Value)).SelectMany(Get<Gifts>().Draw).ToList();
        Found.Clear();
        // A full bag has kept it from going out again.
        if (Bean.num >= Server.Tables._cfgConstant.jxwMax) Bean.lms = Now;
        Bean.num = 0;
        Tell();
        Get<Gifts>().Give(seeds, RewardReason.JXW_GET);
    }
}
