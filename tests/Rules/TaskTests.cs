using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class TaskTests
{
    static ConfigManager Tables => ConfigManager.Init(Folders.Content);

    [Fact]
    public void A_task_names_its_counter_and_what_it_counts()
    {
        var task = new CfgAchive { statMap = new() { ["S4301_A12_x"] = 20 } };
        Assert.Equal(("S4301", "A12", 20), (task.stat, task.statParam, task.statValue));
        Assert.Equal(["A12", "x"], task.statParams);
        task.statTxtVal = 5;
        Assert.Equal(5, task.statValue);
        Assert.Equal("", new CfgAchive { statMap = new() { ["S4301"] = 1 } }.statParam);
    }

    /// <summary>In the first hour nobody has to wait for money: the guided tasks bring the level and the bananas for the place and the rooms that they ask for next.</summary>
    [Fact]
    public void Guided_tasks_pay_for_each_other()
    {
        const int ThatPay = 7, LivedIn = 2;
        var places = new Dictionary<string, string> { ["S4311"] = "A12", ["S4312"] = "A116", ["S4313"] = "A113", ["S4314"] = "A114", ["S4315"] = "A112" };
        int money = 0, exp = 0, rooms = LivedIn;
        foreach (var chapter in Tables._cfgQuestGroups.Take(ThatPay))
        {
            foreach (var task in chapter.tasks.Select(t => Tables.GetCfgAchive(t)!))
            {
                if (places.TryGetValue(task.stat, out var place) && Tables.GetCfgShopGoodsByReward($"S2,{place}") is { } goods) Pay(task, goods.aptLevel, goods.needCurrencyMap);
                while (task is { stat: "S4001", statParam: "" } && rooms < task.statValue && Tables._cfgRooms.Find(r => r.level == 1 && r.num == rooms + 1) is { } room)
                {
                    Pay(task, room.aptLevel, room.needCurrency);
                    rooms++;
                }
                Take(task.RewardsAt(1));
            }
            Take(Tables.GetReward(chapter.reward).items);
        }
        Assert.True(Tables.GetCfgApartmentLevelByExp(exp).lv >= ThatPay);

        void Pay(CfgAchive task, int level, IEnumerable<KeyValuePair<string, int>> price)
        {
            money -= price.Sum(p => p.Key == "M1" ? p.Value : 0);
            Assert.True(Tables.GetCfgApartmentLevelByExp(exp).lv >= level && money >= 0, $"{task.Id} at {exp} points asks for level {level}, and leaves {money}");
        }

        void Take(List<PropData> gifts)
        {
            int before = Tables.GetCfgApartmentLevelByExp(exp).lv;
            money += Sum(gifts, "M1");
            exp += Sum(gifts, "M17");
            for (int level = before + 1; level <= Tables.GetCfgApartmentLevelByExp(exp).lv; level++) money += Sum(Tables.GetReward(Tables.GetCfgApartmentLevel(level)!.reward).items, "M1");
        }

        static int Sum(List<PropData> gifts, string currency) => gifts.Where(g => g.itemType == currency).Sum(g => g.itemNum);
    }

    [Fact]
    public void A_season_goes_on_after_its_last_step()
    {
        var steps = Tables.GetCfgZLSeason("ZL01");
        var last = steps[^1];
        int each = Tables.GetCfgZLPeriod("ZL01")!.rewardNeedExp;
        Assert.Same(steps[0], Tables.GetCfgZLByExp("ZL01", steps[0].expTotal - 1));
        Assert.Same(steps[1], Tables.GetCfgZLByExp("ZL01", steps[0].expTotal));
        Assert.Same(last, Tables.GetCfgZLByExp("ZL01", last.expTotal + 1));
        Assert.Equal([false, true], [Tables.ZLMaxLevel("ZL01", last.expTotal - 1), Tables.ZLMaxLevel("ZL01", last.expTotal)]);
        Assert.Equal(last.lv + 2, Tables.GetZLLevel("ZL01", last.expTotal + 3 * each - 1));
    }

    [Theory]
    [InlineData(-50, false, -2)]
    [InlineData(-49, false, -1)]
    [InlineData(70, true, 2)]
    [InlineData(99, false, 3)]
    [InlineData(100, false, 4)]
    public void Feelings_have_levels(int relation, bool same, int level) => Assert.Equal(level, StaticData.GetLodgerRelationLevel(relation, same));

    [Fact]
    public void Nobody_strolls_where_it_is_closed()
    {
        var random = new Random(1);
        HashSet<EnumArea> Seen(bool living) => [.. Enumerable.Range(0, 500).Select(_ => StaticData.GetRandomArea(living, a => a == EnumArea.Roof, random))];
        Assert.Equal<HashSet<EnumArea>>([EnumArea.Hall, EnumArea.Roof], Seen(false));
        Assert.Equal<HashSet<EnumArea>>([EnumArea.Hall, EnumArea.Roof, EnumArea.Living], Seen(true));
    }
}
