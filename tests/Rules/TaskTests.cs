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
