using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who pays real money is thanked: with a gift for each level that his sum reaches, something small whenever he comes by, and by cards that bring a letter every day.</summary>
public sealed class Regulars : Topic
{
    const string Total = Coins.Paid;
    const long Day = 24 * 60 * 60 * 1000;

    sealed class Paid
    {
        public int rmb;
        /// <summary>When he got the small gift last.</summary>
        public long day;
        public OrderedDictionary<string, int> reach = [];
    }

    /// <summary>A card, the last day for which it has paid, and for how many it still will.</summary>
    sealed class Held { public long end, day; public int left; }

    Paid Sum => State<Paid>("paid");
    OrderedDictionary<string, Held> Cards => State<OrderedDictionary<string, Held>>("cards");
    long Today => Get<Cycles>().Date;
    int Level => Server.Tables._cfgVIP.Count(row => Sum.rmb >= row.needRmb);

    /// <summary>A card spares its holder the adverts.</summary>
    internal bool SparesAdverts => Cards.GetValueOrDefault(FilmCard)?.end > Now;
    string FilmCard => Server.Tables._cfgConstant.adFreeCardId;

    internal void Pay(int rmb)
    {
        Sum.rmb += rmb;
        Get<Purse>().Add(Total, rmb);
        SendLevel();
    }

    /// <summary>The small gift of today comes once more.</summary>
    internal void GreetAgain() => Sum.day = 0;

    [Takes(CfgReward.Card)]
    void Take(CfgReward part)
    {
        if (Server.Tables.GetCfgVipCard(part.item) is not { } row) return;
        if (!Cards.TryGetValue(row.id, out var held)) Cards[row.id] = held = new();
        if (held.left == 0 && held.day < Today) held.day = Today - 1;
        held.left += part.count * row.days;
        held.end = Math.Max(held.end, Now) + part.count * row.days * Day;
        Send("VIP_CARD", RecordOf(row.id, held));
    }

    /// <summary>The client shows that no adverts have to be seen.</summary>
    bool spared;

    protected internal override void Tick()
    {
        if (spared && !SparesAdverts) Send("VIP_CARD", RecordOf(FilmCard, Cards[FilmCard]));
        spared = SparesAdverts;
        // The computer's clock may have been ahead, here and below.
        Sum.day = Math.Min(Sum.day, Today);
        if (Level > 0 && Sum.day != Today)
        {
            Sum.day = Today;
            Get<Mails>().Bring("给熟客留的", "知道你会来，先给你留了一份。", "商城", Server.Tables._cfgVIP[Level - 1].dailyReward);
        }
        // One letter for each day, also for those on which the player was away.
        foreach (var (id, held) in Cards)
        {
            held.day = Math.Min(held.day, Today);
            for (; held.left > 0 && held.day < Today; held.left--)
            {
                held.day++;
                Get<Mails>().Bring("今天的份到了", "这是卡里今天的一份，放在信里了。", "商城", Server.Tables.GetCfgVipCard(id)!.reward);
            }
        }
    }

    VIP_CARD_Data RecordOf(string id, Held held) => new() { vcard = id, endMs = held.end, isGot = held.day == Today ? 1 : 0 };

    [Login(LoginStage.Rest)]
    void SendAll()
    {
        SendLevel();
        Send("VIP_CARD_ALL", new VIP_CARD_ALL_Data { list = [.. Cards.Select(c => RecordOf(c.Key, c.Value))] });
    }

    void SendLevel() => Send("VIP_LEVEL", new VIPData { lv = Level, rmb = Sum.rmb, reach = Sum.reach });

    [Request("VIP_LEVEL_GET_REACH")]
    void TakeGifts(VIP_LEVEL_GET_REACH_Data d)
    {
        var gifts = new List<CfgReward>();
        foreach (int level in d.lvs.Distinct())
        {
            Demand(level > 0 && level <= Level && Sum.reach.TryAdd($"{level}", 1), $"no gift waits for level {level}");
            gifts.AddRange(Get<Gifts>().Draw(Server.Tables._cfgVIP[level - 1].reachReward));
        }
        Demand(gifts.Count > 0, "no gift waits");
        Get<Gifts>().Give(gifts, RewardReason.VIP_LEVEL);
        SendLevel();
    }

    // ---- gifts for the sum ------------------------------------------------------------------------

    OrderedDictionary<string, int> Steps => State<OrderedDictionary<string, int>>("recharged");

    [Request("RECHARGE_TOTAL_DATA")]
    [Login(LoginStage.Rest)]
    void SendSteps() => Send("RECHARGE_TOTAL_DATA", new RECHARGE_TOTAL_DATA_Data { reach = Steps });

    [Request("RECHARGE_TOTAL_REWARD")]
    void TakeSteps(RECHARGE_TOTAL_REWARD_Data d)
    {
        var due = Server.Tables._cfgRechargeTotals.FindAll(row => row.unit <= Get<Purse>()[Total] && !Steps.ContainsKey(row.id) && (d.ids.Count == 0 || d.ids.Contains(row.id)));
        Demand(due.Count > 0, "no gift waits");
        foreach (var row in due) Steps[row.id] = 1;
        Get<Gifts>().Give(due.SelectMany(row => Get<Gifts>().Draw(row.rewardId)), RewardReason.RECHARGE_TOTAL);
        SendSteps();
    }
}
