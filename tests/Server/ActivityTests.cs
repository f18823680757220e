using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

/// <summary>The tests begin on 1 January, in the evening: the winter festival lasts until the 8th.</summary>
public sealed class ActivityTests : HouseTest
{
    const double Day = 24;

    int State(string day) => (int?)Last("SIGN_TOTAL_DAYS")["all"]![day] ?? 0;

    [Fact]
    public void A_gift_of_a_festival_waits_for_each_visit()
    {
        Away();
        Assert.Contains("OA0001", Last("ACTIVITY_ALL").ToJsonString());
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", "\"aid\":\"OA0001\",\"day\":2"));
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", "\"aid\":\"OA0003\",\"day\":1"));
        Assert.Contains("REWARD_INFO", Ask("SIGN_TOTAL_GET_REWARD", "\"aid\":\"OA0001\",\"day\":1"));
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", "\"aid\":\"OA0001\",\"day\":1"));
        Away(3 * Day);
        Ask("SIGN_TOTAL_GET_DATA", "\"aid\":\"OA0001\"");
        Assert.Equal((2, 2, 1), ((int)Last("SIGN_TOTAL_DAYS")["day"]!, State("1"), State("2")));
        Away(5 * Day);
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", "\"aid\":\"OA0001\",\"day\":2"));
    }

    /// <summary>From 8 August on.</summary>
    [Fact]
    public void A_missed_evening_of_the_lovers_festival_costs_diamonds()
    {
        static string Take(int day) => $"\"aid\":\"OA0003\",\"day\":{day}";
        Away(219 * Day);
        Assert.Contains("REWARD_INFO", Ask("SIGN_TOTAL_GET_REWARD", Take(1)));
        Away(3 * Day);
        int diamonds = Of("M2");
        Assert.Contains("REWARD_INFO", Ask("SIGN_TOTAL_GET_REWARD", Take(4)));
        Assert.Equal(diamonds, Of("M2"));
        Give(("M2", 40));
        Assert.Contains("REWARD_INFO", Ask("SIGN_TOTAL_GET_REWARD", Take(2)));
        Assert.Contains("REWARD_INFO", Ask("SIGN_TOTAL_GET_REWARD", Take(3)));
        Assert.Equal(diamonds, Of("M2"));
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", Take(3)));
        Assert.Equal("", Ask("SIGN_TOTAL_GET_REWARD", Take(5)));
        Ask("SIGN_TOTAL_GET_DATA", "\"aid\":\"OA0003\"");
        Assert.Equal(1, (int)Last("SIGN_TOTAL_DAYS")["add"]!);
    }

    [Fact]
    public void The_month_opens_after_the_first_days_and_gives_once_a_day()
    {
        Assert.Equal("", Ask("SIGN_MONTH_GET_REWARD"));
        for (int day = 0; day < 7; day++) Away(Day);
        Assert.Contains("REWARD_INFO", Ask("SIGN_MONTH_GET_REWARD"));
        Assert.Equal("", Ask("SIGN_MONTH_GET_REWARD"));
        Away(Day);
        Assert.Contains("REWARD_INFO", Ask("SIGN_MONTH_GET_REWARD"));
        // One of the seven days on which it was closed is made up for.
        Give(("M16", 1));
        Assert.Contains("SIGN_MONTH_DAYS", Ask("ADVERT_REWARD", "\"adid\":\"ADP014\",\"skip\":1"));
        Assert.Equal((3, 2), ((int)Last("SIGN_MONTH_DAYS")["day"]!, (int)Last("SIGN_MONTH_DAYS")["add"]!));
        Away(30 * Day);
        Assert.Equal((0, 0), ((int)Last("SIGN_MONTH_DAYS")["day"]!, (int)Last("SIGN_MONTH_DAYS")["sign"]!));
    }

    [Fact]
    public void Playing_brings_the_money_of_a_festival_up_to_its_limit()
    {
        void Sell(int snacks) => Assert.True(Core.Work("work", () => Player.Get<Tasks>().Count(Deed.Sales, snacks)));
        Sell(10);
        Assert.Equal(20, Of("M901"));
        Sell(1000);
        Assert.Equal(60, Of("M901"));
        Away(Day);
        Sell(1);
        Away(8 * Day);
        Sell(1);
        Assert.Equal(62, Of("M901"));
    }

    [Fact]
    public void Points_of_the_first_week_bring_gifts_and_none_is_lost()
    {
        static string Take(params string[] gifts) => $"\"aid\":\"OA0007\",\"ids\":[{string.Join(',', gifts.Select(g => $"\"{g}\""))}]";
        // Who takes his time over the lessons misses no day of it.
        Away(9 * Day);
        Ask("TUTO_SET_DATA", $"\"data\":\"{new string('1', 38)}\",\"cver\":\"1\"");
        Away(5 * Day);
        Give(("M1101", 20));
        Assert.Equal("", Ask("QIRITIAOZHAN_REWARD", Take("QR01", "QR03")));
        Assert.Contains("QIRITIAOZHAN_DATA", Ask("QIRITIAOZHAN_REWARD", Take("QR01")));
        Assert.Equal("", Ask("QIRITIAOZHAN_REWARD", Take("QR01")));
        Away(7 * Day);
        Assert.Equal("""{"QR01":1,"QR02":1}""", Last("QIRITIAOZHAN_DATA")["reach"]!.ToJsonString());

        // Whoever says that he has forgotten his lessons does not begin his first week again.
        Ask("TUTO_SET_DATA", "\"data\":\"0\",\"cver\":\"1\"");
        Assert.Equal(0, Player.Get<Cycles>().EndOf("OA0007"));
    }

    [Fact]
    public void The_fund_pays_each_level_once_and_only_to_who_has_bought_it()
    {
        static string Take(params string[] steps) => $"\"ids\":[{string.Join(',', steps.Select(g => $"\"{g}\""))}]";
        ReachLevel(4);
        int before = Of("M2");
        Assert.Equal("", Ask("LEVEL_FUND_REWARD", Take("JJ01")));
        Assert.True(Core.Work("a payment", () => Player.Get<Switches>().Unlock(("S1", "M0019"))));
        Assert.Equal("", Ask("LEVEL_FUND_REWARD", Take("JJ01", "JJ03")));
        Assert.Equal("REWARD_INFO LEVEL_FUND_DATA", Ask("LEVEL_FUND_REWARD", Take("JJ01", "JJ02")));
        Assert.Equal("", Ask("LEVEL_FUND_REWARD", Take("JJ01")));
        Assert.Equal(before + 140, Of("M2"));
    }

    [Fact]
    public void The_statue_takes_embers_and_a_dream_and_opens_its_shops()
    {
        const string Horn = "\"goodsId\":\"G311001\",\"buyNum\":1";
        Give(("M15", 20));
        Assert.Equal("", Ask("STATUE_YANG_GET_REWARD"));
        Assert.Equal("", Ask("STATUE_YANG_ADD_POWER", "\"add\":4"));
        Assert.True(Core.Work("a way", () => Player.Get<Switches>().Unlock(("S1", "M0014"))));
        Give(("HH01", 1));
        foreach (var (add, left) in new[] { (4, 16), (0, 16), (-3, 16), (5, 11) })
        {
            Ask("STATUE_YANG_ADD_POWER", $"\"add\":{add}");
            Assert.Equal((left, ""), (Of("M15"), Ask("STATUE_YANG_GET_REWARD")));
        }
        // It takes no more than it needs.
        Assert.Equal("STATUE_YANG", Ask("STATUE_YANG_ADD_POWER", "\"add\":9"));
        Assert.Equal((10, ""), (Of("M15"), Ask("SHOP_BUY_GOODS", Horn)));
        Assert.Equal("STATUE_YANG REWARD_INFO", Ask("STATUE_YANG_GET_REWARD"));
        Assert.Equal("""{"sid":"SX02","cur":0,"max":20}""", Last("STATUE_YANG").ToJsonString());
        Assert.Contains("REWARD_INFO", Ask("SHOP_BUY_GOODS", Horn));
    }
}
