using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The season pass: experience leads from step to step, and each step has a gift.</summary>
public sealed class Seasons : Topic
{
    const string Experience = "M10", Diamonds = "M2";

    sealed class Pass
    {
        public string id = "";
        public long end;
        public List<int> taken = [];
    }

    Pass Mine => State<Pass>("pass");
    internal string Id => Mine.id;

    int Reached => Server.Tables.GetZLReached(Mine.id, Get<Purse>()[Experience]);
    List<int> Waiting => [.. Enumerable.Range(1, Reached).Except(Mine.taken)];

    protected internal override void Tick()
    {
        var (id, end) = Server.Tables._cfgZLPeriod.Select(p => (p.id, End: Get<Cycles>().EndOf(p.cycleId))).FirstOrDefault(p => p.End > 0, ("", 0));
        if ((Mine.id, Mine.end) == (id, end)) return;
        // What was done and reached in the old season is not lost.
        Get<Tasks>().EndSeason();
        if (Waiting is { Count: > 0 } left) Take(left, RewardReason.NOT_POPUP);
        Get<Purse>().Pay(Experience, Get<Purse>()[Experience]);
        (Mine.id, Mine.end, Mine.taken) = (id, end, []);
        Get<Tasks>().SendSeason();
    }

    long Begin => Mine.end - (Server.Tables.GetCfgCycle(Server.Tables.GetCfgZLPeriod(Mine.id)?.cycleId ?? "")?.every ?? 0);

    internal ACHV_ZHAN_LING_Data Describe() => new() { zhanling = Mine.id, beginMs = Begin, endMs = Mine.end, blvs = Mine.taken };

    void Take(List<int> steps, RewardReason why)
    {
        Mine.taken.AddRange(steps);
        Get<Gifts>().Give(steps.SelectMany(s => Get<Gifts>().Draw(Server.Tables.GetZLReward(Mine.id, s))).ToList(), why);
        Send("ACHV_ZL_BASE_STATUS", new ACHV_ZL_BASE_STATUS_Data { lvs = steps });
    }

    [Request("ACHV_ZL_BASE_REWARD")]
    void TakeSome(ACHV_ZL_BASE_REWARD_Data d)
    {
        var steps = d.lvs.Distinct().ToList();
        Demand(steps.Count > 0 && !steps.Except(Waiting).Any(), "not reached, or taken already");
        Take(steps, RewardReason.ZL_BASE);
    }

    [Request("ACHV_ZL_ALL_REWARD")]
    void TakeAll()
    {
        var steps = Waiting;
        Demand(steps.Count > 0, "nothing waits");
        Take(steps, RewardReason.ZL_ALL);
    }

    [Request("ACHV_ZL_UPGRADE")]
    void Buy(ACHV_ZL_UPGRADE_Data d)
    {
        int reached = Reached;
        var steps = Server.Tables.GetCfgZLSeason(Mine.id).FindAll(z => z.lv > reached && z.lv <= d.lv);
        Demand(steps.Count > 0 && steps[^1].lv == d.lv, $"step {d.lv} is not for sale");
        Get<Purse>().Pay(Diamonds, steps.Sum(z => z.costDiamond));
        Get<Purse>().Add(Experience, steps.Sum(z => z.exp));
    }

    [Request("ACHV_ZL_CYCLE_INFO")]
    void SendWindow() => Send("ACHV_ZL_CYCLE_INFO", new ACHV_ZL_CYCLE_INFO_Data { bms = Begin, ems = Mine.end });
}
