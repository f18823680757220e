using Lamplight.Rules;

namespace Lamplight.Server;

// Work and journeys tire clerks; at home they get their strength back by themselves.
partial class Clerks
{
    /// <summary>Milliseconds in which a clerk who has nothing to do gets a point of stamina back.</summary>
    internal const long Breath = 90_000;
    static readonly string[] foundTheirWay = ["ML011", "ML045", "ML046"];

    public sealed class Rested { public long at; }

    /// <summary>A clerk who may be sent somewhere.</summary>
    internal ClerkData Free(string gid)
    {
        var clerk = Clerk(gid);
        Demand(IsFree(clerk), $"{gid} is busy or tired");
        return clerk;
    }

    internal bool IsFree(ClerkData clerk) => clerk is { sst: 0, lt: 0, sp: > 0 } && !Get<Posts>().Holds(clerk.gid);

    internal bool IsTired(ClerkData clerk) => clerk.sp < Server.Tables._cfgConstant.spLow * clerk.msp;

    internal void SetBusy(ClerkData clerk, int with)
    {
        clerk.sst = with;
        Send("CLERK_SPECIAL_STATUS", new CLERK_SPECIAL_STATUS_Data { gid = clerk.gid, sst = with });
    }

    /// <returns>How much he has lost.</returns>
    internal int Tire(string gid, int stamina)
    {
        if (Find(gid) is not { } clerk) return 0;
        int lost = Math.Min(clerk.sp, stamina);
        SetStamina(clerk, clerk.sp - lost);
        return lost;
    }

    void SetStamina(ClerkData clerk, int stamina)
    {
        if (clerk.sp == stamina) return;
        clerk.sp = stamina;
        Send("CLERK_SP", new CLERK_SP_Data { gid = clerk.gid, sp = stamina });
    }

    /// <returns>How much he has gained.</returns>
    internal int Refresh(string gid, int stamina)
    {
        if (Find(gid) is not { } clerk) return 0;
        int gain = Math.Clamp(clerk.msp - clerk.sp, 0, stamina);
        SetStamina(clerk, clerk.sp + gain);
        return gain;
    }

    internal void GoMissing(string gid)
    {
        if (Find(gid) is not { } clerk) return;
        clerk.lt = Math.Max(1, Get<GameClock>().GameMs);
        Send("CLERK_LOST_TIME", new CLERK_LOST_TIME_Data { gid = gid, lt = clerk.lt });
    }

    /// <summary>Somebody who knows the way brings him home. Later he finds it himself.</summary>
    [Request("CLERK_FIND_BACK")]
    void FindBack(CLERK_FREE_Data d)
    {
        var clerk = Clerk(d.gid);
        Demand(clerk.lt > 0, $"{d.gid} is not lost");
        Get<Purse>().Pay(Purse.Bananas, Server.Tables.GetCfgClerk(clerk.cid)!.lostCost);
        ComeHome(clerk);
    }

    void ComeHome(ClerkData clerk)
    {
        clerk.lt = 0;
        Send("CLERK_LOST_TIME", new CLERK_LOST_TIME_Data { gid = clerk.gid });
        if (!Get<Journeys>().Carries(clerk.gid)) SetBusy(clerk, 0);
    }

    protected internal override void Tick()
    {
        long now = Get<GameClock>().GameMs;
        foreach (var clerk in All.FindAll(c => c.lt > 0 && now - c.lt >= Server.Tables.GetCfgClerk(c.cid)!.lostTm * 60_000L))
        {
            ComeHome(clerk);
            Get<Mails>().BringOneOf(foundTheirWay);
        }
        var rested = State<Rested>("rested");
        if (rested.at == 0 || rested.at > Now) rested.at = Now;
        int points = (int)Math.Min((Now - rested.at) / Breath, Stamina);
        if (points == 0) return;
        rested.at = Now - (Now - rested.at) % Breath;
        foreach (var clerk in All.FindAll(c => c.sst == 0 && c.sp < c.msp && !Get<Posts>().Holds(c.gid))) SetStamina(clerk, Math.Min(clerk.msp, clerk.sp + Get<Dorm>().Rest(clerk, points)));
    }
}
