/*
 * Leads the player through a season's steps and gives each step's gifts once. Reached follows from
 * the experience in the purse, and Waiting and WaitingPaid are what it leaves after the steps
 * already recorded in Pass. The requests and Tick all hand out through Take, which records the
 * steps, gives the gifts and tells the client. When the season changes, Tick settles the old one
 * before it clears experience, card and records, since the waiting lists depend on these.
 */
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The season pass: experience leads from step to step. Each step has a gift for everybody, and one for who holds a card.</summary>
public sealed class Seasons : Topic
{
    const string Experience = Coins.SeasonExperience, Diamonds = Coins.Diamonds;
    const string Card = "G501001", GrandCard = "G501002", Exchange = "G501003";
    /// <summary>The letter that comes with what was not collected in time.</summary>
    const string LeftBehind = "ML007";

    sealed class Pass
    {
        public string id = "";
        public long end;
        public List<int> taken = [], takenPaid = [];
    }

    Pass Mine => State<Pass>("pass");
    internal string Id => Mine.id;

    /// <summary>
    /// The step is not stored: whatever changes the experience in the purse moves it.
    /// </summary>
    int Reached => Server.Tables.GetZLReached(Mine.id, Get<Purse>()[Experience]);
    bool HasCard => Get<Switches>().IsOpen(Opens.Lamp, Mine.id);
    /// <summary>
    /// With step 5 reached and 1, 2 and 4 taken, 3 and 5 wait.
    /// </summary>
    List<int> Waiting => [.. Enumerable.Range(1, Reached).Except(Mine.taken)];
    /// <summary>
    /// The card works backwards: once it is held, the paid gifts of all steps reached before wait
    /// too.
    /// </summary>
    List<int> WaitingPaid => HasCard ? [.. Enumerable.Range(1, Reached).Except(Mine.takenPaid)] : [];

    protected internal override void Tick()
    {
        var period = Server.Tables._cfgZLPeriod.Find(p => Get<Cycles>().EndOf(p.cycleId) > 0);
        // Without a running season the period is null and counts as an empty name, so the end of a
        // season is a change as well.
        if (!Get<Cycles>().HasTurned(period?.cycleId ?? "", ref Mine.end) && Mine.id == (period?.id ?? "")) return;
        // What was done and reached in the old season is not lost.
        Get<Tasks>().EndSeason();
        if (Waiting.Count + WaitingPaid.Count > 0) Get<Mails>().Bring(LeftBehind);
        // Both lists are made before Take records anything, and the season's old name must still
        // stand here, because the gifts are looked up by it.
        Take(Waiting, WaitingPaid, RewardReason.NOT_POPUP);
        // Paying the whole balance takes the experience to zero, so the next season starts at its
        // first step.
        Get<Purse>().Pay(Experience, Get<Purse>()[Experience]);
        // The next season may have the same name: its card is bought anew.
        Get<Switches>().Close(Opens.Lamp);
        (Mine.id, Mine.taken, Mine.takenPaid) = (period?.id ?? "", [], []);
        Get<Tasks>().SendSeason();
    }

    long Begin => Get<Cycles>().BeginOf(Server.Tables.GetCfgZLPeriod(Mine.id)?.cycleId ?? "");

    internal ACHV_ZHAN_LING_Data Describe() => new() { zhanling = Mine.id, beginMs = Begin, endMs = Mine.end, blvs = Mine.taken, hlvs = Mine.takenPaid };

    /// <summary>One card for a season; the plain one can be exchanged for the grand one.</summary>
    internal bool Sells(CfgShopGoods goods, Func<string, bool> isBought) => goods.goodsId switch
    {
        Card or GrandCard => Mine.id != "" && !HasCard,
        Exchange => HasCard && isBought(Card),
        _ => true,
    };

    void Take(List<int> steps, List<int> paid, RewardReason why)
    {
        if (steps.Count + paid.Count == 0) return;
        Mine.taken.AddRange(steps);
        Mine.takenPaid.AddRange(paid);
        var gifts = steps.Select(s => Server.Tables.GetZLReward(Mine.id, s)).Concat(paid.Select(s => Server.Tables.GetZLReward(Mine.id, s, paid: true)));
        Get<Gifts>().Give(gifts.SelectMany(Get<Gifts>().Draw).ToList(), why);
        // Only the steps taken just now are sent, not the whole record.
        if (steps.Count > 0) Send("ACHV_ZL_BASE_STATUS", new ACHV_ZL_BASE_STATUS_Data { lvs = steps });
        if (paid.Count > 0) Send("ACHV_ZL_HIGH_STATUS", new ACHV_ZL_BASE_STATUS_Data { lvs = paid });
    }

    [Request("ACHV_ZL_BASE_REWARD")]
    void TakeSome(ACHV_ZL_BASE_REWARD_Data d) => Take(Asked(d, Waiting), [], RewardReason.ZL_BASE);

    [Request("ACHV_ZL_HIGH_REWARD")]
    void TakePaid(ACHV_ZL_BASE_REWARD_Data d) => Take([], Asked(d, WaitingPaid), RewardReason.ZL_HIGH);

    static List<int> Asked(ACHV_ZL_BASE_REWARD_Data d, List<int> waiting)
    {
        // A step asked for twice counts once, but a single step that does not wait refuses the
        // whole request.
        var steps = d.lvs.Distinct().ToList();
        Demand(steps.Count > 0 && !steps.Except(waiting).Any(), "not reached, or taken already");
        return steps;
    }

    [Request("ACHV_ZL_ALL_REWARD")]
    void TakeAll()
    {
        Demand(Waiting.Count + WaitingPaid.Count > 0, "nothing waits");
        Take(Waiting, WaitingPaid, RewardReason.ZL_ALL);
    }

    [Request("ACHV_ZL_UPGRADE")]
    void Buy(ACHV_ZL_UPGRADE_Data d)
    {
        int reached = Reached;
        // Every step between is paid for: from step 4 to step 7 the rows 5, 6 and 7 are summed.
        // The check of the last row refuses a step beyond the table, and needs the rows in rising
        // order.
        var steps = Server.Tables.GetCfgZLSeason(Mine.id).FindAll(z => z.lv > reached && z.lv <= d.lv);
        Demand(steps.Count > 0 && steps[^1].lv == d.lv, $"step {d.lv} is not for sale");
        Get<Purse>().Pay(Diamonds, steps.Sum(z => z.costDiamond));
        // The experience is added to what is there, so progress towards the next step is kept. The
        // gifts are not given here; they wait to be collected.
        Get<Purse>().Add(Experience, steps.Sum(z => z.exp));
    }

    [Request("ACHV_ZL_CYCLE_INFO")]
    void SendWindow() => Send("ACHV_ZL_CYCLE_INFO", new ACHV_ZL_CYCLE_INFO_Data { bms = Begin, ems = Mine.end });
}
