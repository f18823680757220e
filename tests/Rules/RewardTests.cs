using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class RewardTests
{
    static ConfigManager Tables => ConfigManager.Init(Folders.Content);

    [Fact]
    public void A_house_of_every_level_gets_its_own_part()
    {
        var byLevel = Enumerable.Range(1, 30).Select(level => Assert.Single(Tables.GetReward("RD30201", level).items).itemNum).ToList();
        Assert.Equal(byLevel.Order(), byLevel);
        Assert.Equal(4, byLevel.Distinct().Count());
        Assert.Equal(4, Tables.GetReward("RD30201").items.Count);
    }

    [Fact]
    public void Lodgers_clerks_and_cards_are_no_items()
    {
        Assert.Equal("L047", Tables.GetReward("RD60007").lodger);
        Assert.Equal("C504", Tables.GetReward("RD62030").clerk);
        Assert.Equal("VCard001", Tables.GetReward("RD30001").vipCard);
        Assert.Empty(Tables.GetReward("no such reward").items);
    }

    [Fact]
    public void Nothing_is_made_of_itself()
    {
        foreach (var row in Tables._cfgRewards) Tables.GetReward(row.rewardId);
        foreach (var recipe in Tables._cfgRecipes) recipe.GetRecursiveMat(1);
    }

    [Fact]
    public void Toys_and_beds_that_clerks_wear_out_can_be_had_again()
    {
        var again = Tables._cfgCatboats.SelectMany(boat => Tables.GetAllRewardParts($"RD7700{boat.level}")).Select(p => p.item)
            .Concat(Tables._cfgShopGoods.Where(g => g.limitNum == 0).SelectMany(g => g.itemMap.Keys)).ToHashSet();
        Assert.All(Tables._cfgClerkItems, thing => Assert.Contains(thing.id, again));
    }

    [Fact]
    public void Every_gift_makes_somebody_glad() =>
        Assert.All(Tables._cfgPropLodgerGifts, gift => Assert.Contains(Tables._cfgLodgers, l => l.exNormalItems.Contains(gift.Id) || l.exSpecialItems.Contains(gift.Id)));

    [Fact]
    public void Of_alternatives_one_is_drawn_and_what_is_rare_comes_rarely()
    {
        // Others load tables of their own meanwhile.
        var (random, Tables) = (new Random(1), RewardTests.Tables);
        var finds = Tables._cfgRewards.First(r => r.pt != "").rewardId;
        var drawn = Enumerable.Range(0, 1000).Select(_ => Assert.Single(Tables.DrawReward(finds, 1, random)).item).ToHashSet();
        Assert.Equal(Tables.GetCfgRewardByRewardId(finds).Select(r => r.item).ToHashSet(), drawn);

        var rare = Tables._cfgRewards.First(r => r is { pt: "", pr: > 0 and < 50 });
        int times = Enumerable.Range(0, 1000).Count(_ => Tables.DrawReward(rare.rewardId, 1, random).Contains(rare));
        Assert.InRange(times, rare.pr * 7, rare.pr * 13);
    }

    [Fact]
    public void Goods_bring_currencies_items_and_a_reward()
    {
        var goods = new CfgShopGoods { curMap = new() { ["M1"] = 100 }, itemMap = new() { ["F1003"] = 2 }, rewardId = "RD30001" };
        Assert.Equal([new("M1", 100), new("F1003", 2), .. Tables.GetReward("RD30001").items], goods.GetRewards(1).items);
        Assert.Equal("VCard001", goods.GetRewards(1).vipCard);
        Assert.Equal(1200, Assert.Single(new CfgShopGoods { rewardId = "RD30201" }.GetRewards(7).items).itemNum);
    }

    [Fact]
    public void A_shop_grows_level_by_level()
    {
        var levels = Tables.GetCfgShowGroupByShow("S022");
        Assert.Equal(levels[0].shopId, Tables.GetCfgShowGroupCurrent(levels[0].group, _ => false)?.shopId);
        Assert.Equal(levels[1].shopId, Tables.GetCfgShowGroupCurrent(levels[0].group, id => id == levels[1].shopId)?.shopId);
        Assert.Equal(levels[^1].shopId, Tables.GetCfgShowGroupCurrent(levels[0].group, id => id != "")?.shopId);
    }
}
