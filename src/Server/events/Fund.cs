using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Who has bought into the house gets diamonds for each level that it reaches, also for those behind it.</summary>
public sealed class Fund : Topic
{
    const string Diamonds = Coins.Diamonds;

    /// <summary>Steps that were paid out.</summary>
    OrderedDictionary<string, int> Taken => State<OrderedDictionary<string, int>>("fund");

    [Request("LEVEL_FUND_DATA"), Login(LoginStage.Rest)]
    void Tell() => Send("LEVEL_FUND_DATA", new ReachData { reach = Taken });

    [Request("LEVEL_FUND_REWARD")]
    void Pay(LEVEL_FUND_REWARD_Data d)
    {
        var steps = Server.Tables._cfgActivityFunds.FindAll(s => d.ids.Contains(s.id));
        Demand(Get<Switches>().IsOpen(Opens.Fund), "not bought");
        Demand(steps.Count > 0 && steps.Count == d.ids.Count && steps.TrueForAll(s => s.level <= Get<Level>().Reached && Taken.TryAdd(s.id, 1)), "not reached, or paid already");
        Get<Gifts>().Give([Gifts.Money(Diamonds, steps.Sum(s => s.diamond))], RewardReason.LEVEL_FUND);
        Tell();
    }
}
