using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class ClerkTests
{
    readonly ConfigManager tables = ConfigManager.Init(Folders.Content);

    [Fact]
    public void Experience_leads_to_the_next_level()
    {
        int third = tables.GetCfgClerkLevel(3)!.expTotal;
        Assert.Equal(3, tables.GetCfgClerkLevelByExp(third - 1, true)?.lv);
        Assert.Equal(4, tables.GetCfgClerkLevelByExp(third, true)?.lv);
        Assert.Equal(3, tables.GetCfgClerkLevelByExp(third, false)?.lv);
        Assert.Equal(tables._cfgClerkLevels[^1], tables.GetCfgClerkLevelByExp(int.MaxValue, true));
        Assert.Null(tables.GetCfgClerkLevelByExp(-5, true));
    }

    [Fact]
    public void Abilities_grow_evenly_and_then_ever_faster()
    {
        var clerk = new CfgClerk { a1 = 10, a1a = 2, a7 = 50, fgf = 10, egf = 2 };
        int normal = tables._cfgConstant.fgrd;
        Assert.Equal([10, 13, 18, 27], new[] { 1, 2, 3, 4 }.Select(level => clerk.GetLevelAbility("a1", level, normal)));
        Assert.Equal(60, clerk.GetLevelAbility("a7", 2, normal * 2));
        Assert.Equal(0, clerk.GetLevelAbility("speed", 9, normal));
    }

    [Fact]
    public void Training_costs_what_lies_between_two_values() =>
        Assert.Equal(tables.GetClerkAttrCost(false, 10, 5), tables.GetClerkAttrCost(false, 10, 2) + tables.GetClerkAttrCost(false, 12, 3));

    [Fact]
    public void No_two_clerks_look_alike_while_there_are_other_looks()
    {
        var random = new Random(1);
        var worn = new List<string>();
        for (int i = 0; i < 16; i++) worn.Add(tables.GetCfgSlotByClerk("C002", random, worn)!.Id);
        Assert.Equal(15, worn.Distinct().Count());
        Assert.Equal("CE6101", tables.GetCfgSlotByClerk("C001", random, ["CE6101"])!.Id);
        Assert.Null(tables.GetCfgSlotByClerk("C999", random, []));
    }
}
