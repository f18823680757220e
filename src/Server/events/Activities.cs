/*
 * Pays festival money for what the player does and gives the gifts of the first week. Did looks up
 * each deed in the earned table and adds to the purse until the day's limit. Tick hands out
 * uncollected week gifts once the week's cycle is over, and sends the lists again when the running
 * activities change. Due reads Taken, and GiveWeek writes it, so a gift handed out is no longer
 * due.
 */
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What goes on for a while: festivals, the first week, the season. While a festival lasts, whatever the player does brings him its money, so much a day.</summary>
public sealed class Activities : Topic
{
    const string Winter = CfgOperateActivity.Winter, Stars = CfgOperateActivity.Stars, Moon = CfgOperateActivity.Moon, Week = CfgOperateActivity.Week;

    /// <summary>
    /// Money for one deed; it is multiplied by the times, so three favours in Winter are worth 24
    /// before the limit. A pair that is not listed earns nothing.
    /// </summary>
    static readonly Dictionary<(string Festival, Deed), int> earned = new()
    {
        [(Winter, Deed.Rents)] = 5,
        [(Winter, Deed.Sales)] = 2,
        [(Winter, Deed.Favours)] = 8,
        [(Winter, Deed.Intruders)] = 10,
        [(Winter, Deed.Petals)] = 2,
        [(Winter, Deed.Fights)] = 8,
        [(Winter, Deed.Games)] = 4,
        [(Stars, Deed.Favours)] = 1,
        [(Stars, Deed.TreeWishes)] = 1,
        [(Stars, Deed.Games)] = 1,
        [(Moon, Deed.Harvest)] = 1,
        [(Moon, Deed.Meals)] = 1,
    };

    /// <summary>
    /// The activities as last sent. It stays null until the first SendAll, so Tick sends nothing
    /// before that.
    /// </summary>
    string? told;

    List<ActivityData> Running =>
    [
        .. from row in Server.Tables._cfgSocialActivity
           let end = Get<Cycles>().EndOf(row.cycleId)
           where end > 0
           select new ActivityData { aid = row.id, bms = Get<Cycles>().BeginOf(row.cycleId), ems = end },
    ];

    protected internal override void Tick()
    {
        // Due is copied into a list first, because GiveWeek writes to Taken, which Due reads while
        // it is walked through. On later ticks these gifts are no longer due.
        if (Get<Cycles>().EndOf(Week) == 0) GiveWeek([.. Due]);
        if (told != null && told != Name(Running)) SendAll();
    }

    /// <summary>
    /// The end is part of the name, so an activity that keeps its id but gets a new end is sent
    /// again.
    /// </summary>
    static string Name(List<ActivityData> running) => string.Join(' ', running.Select(a => $"{a.aid}:{a.ems}"));

    [Login(LoginStage.Rest, Daily = true)]
    void SendAll()
    {
        var running = Running;
        told = Name(running);
        Send("CURRENCY_DAY", new CURRENCY_MULTI_Data
        {
            multi = new(Server.Tables._cfgOperateActivity.SelectMany(f => f.currencyDayLimit.Keys)
            .Select(c => KeyValuePair.Create(c, Earned.GetValueOrDefault(c))))
        });
        Send("ACTIVITY_ALL", new ACTIVITY_ALL_Data { al = running });
        SendWeek();
    }

    // ---- money of festivals -----------------------------------------------------------------------

    /// <summary>What was earned today.</summary>
    OrderedDictionary<string, int> Earned => Today<OrderedDictionary<string, int>>("festivalmoney");

    protected internal override void Did(Deed deed, int times, IReadOnlyCollection<string> about)
    {
        foreach (var festival in Server.Tables._cfgOperateActivity)
        {
            if (!earned.TryGetValue((festival.id, deed), out int each) || Get<Cycles>().EndOf(festival.id) == 0) continue;
            int today = Earned.GetValueOrDefault(festival.currency), most = festival.currencyDayLimit.GetValueOrDefault(festival.currency);
            // With a limit of 100 and 95 earned, 24 more become 5. The product is taken as long,
            // so that many times cannot overflow. A currency without a limit counts as limit 0 and
            // pays nothing.
            int amount = (int)Math.Min(most - today, (long)each * times);
            if (amount <= 0) continue;
            Earned[festival.currency] = today + amount;
            Get<Purse>().Add(festival.currency, amount);
            Send("CURRENCY_DAY", new CURRENCY_MULTI_Data { multi = { [festival.currency] = today + amount } });
        }
    }

    // ---- gifts of the first week ------------------------------------------------------------------

    OrderedDictionary<string, int> Taken => State<OrderedDictionary<string, int>>("week");
    IEnumerable<CfgQrtzReward> Due => Server.Tables._cfgQrtzRewards.Where(r => !Taken.ContainsKey(r.id) && r.needCurrencyMap.All(n => Get<Purse>()[n.Key] >= n.Value));

    void SendWeek() => Send("QIRITIAOZHAN_DATA", new ReachData { reach = Taken });

    [Request("QIRITIAOZHAN_REWARD")]
    void TakeWeek(QIRITIAOZHAN_REWARD_Data d)
    {
        // An id that is unknown, repeated, not due or of another activity makes the counts differ,
        // and then the whole request is refused.
        var gifts = Due.Where(r => r.act == d.aid && d.ids.Contains(r.id)).ToList();
        Demand(gifts.Count > 0 && gifts.Count == d.ids.Count, "not reached, or taken already");
        GiveWeek(gifts);
    }

    /// <summary>What was reached but not collected is given when the week is over.</summary>
    void GiveWeek(List<CfgQrtzReward> gifts)
    {
        if (gifts.Count == 0) return;
        foreach (var gift in gifts) Taken[gift.id] = 1;
        Get<Gifts>().Give(gifts.SelectMany(g => Get<Gifts>().Draw(g.rewardId)).ToList(), RewardReason.QIRITIAOZHAN);
        SendWeek();
    }
}
