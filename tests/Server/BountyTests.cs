using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class BountyTests : HouseTest
{
    /// <summary>The first that hangs on the board, with what it asks for in the bag.</summary>
    (string Id, string Item, int Num) First()
    {
        ReachLevel(6);
        Core.Work("a garden", () => Player.Get<Switches>().Unlock(("S1", "A113")));
        Ask("DAYTASK_GET_ALL_INFO");
        var task = Last("DAYTASK_ALL")["all"]![0]!;
        string id = (string)task["dtid"]!;
        return (id, Core.Tables.GetCfgDayTask(id)!.needItem, (int)task["num"]!);
    }

    [Fact]
    public void A_bounty_takes_what_it_asks_for_and_pays_once()
    {
        var (id, item, num) = First();
        if (Of(item) > 0) Core.Work("an empty bag", () => Player.Get<Bag>().Take(item, Of(item)));
        Assert.Equal("", Ask("DAYTASK_REWARD", $"\"dtid\":\"{id}\""));
        Give((item, num + 1));
        int clovers = Of("M3");
        Assert.Contains("DAYTASK_REWARD", Ask("DAYTASK_REWARD", $"\"dtid\":\"{id}\""));
        Assert.Equal("", Ask("DAYTASK_REWARD", $"\"dtid\":\"{id}\""));
        Assert.Equal((1, clovers + 2), (Of(item), Of("M3")));
    }

    [Fact]
    public void Another_one_comes_after_a_while_or_for_diamonds()
    {
        var (id, _, _) = First();
        string which = $"\"dtid\":\"{id}\"";
        Assert.Equal("", Ask("DAYTASK_REFRESH_DONE", which));
        Assert.Equal("DAYTASK_REFRESH", Ask("DAYTASK_REFRESH", which));
        Give(("M2", 10));
        int diamonds = Of("M2");
        Assert.Equal("DAYTASK_REFRESH_DONE", Ask("DAYTASK_REFRESH_DONE", which));
        Assert.Equal(diamonds - 10, Of("M2"));
        Assert.Equal("", Ask("DAYTASK_REFRESH_DONE", which));
    }

    [Fact]
    public void Who_can_bring_nothing_else_waits_and_pays_for_no_other_one()
    {
        Ask("DAYTASK_GET_ALL_INFO");
        var board = Last("DAYTASK_ALL");
        Assert.True((bool)board["last"]!);
        Assert.Equal("", Ask("DAYTASK_REFRESH", $"\"dtid\":\"{board["all"]![0]!["dtid"]}\""));
        First();
        Assert.False((bool)Last("DAYTASK_ALL")["last"]!);
    }

    [Fact]
    public void Nobody_wants_in_winter_what_grows_in_summer()
    {
        First();
        Away(hours: 3 * 28);
        var crops = Last("DAYTASK_ALL")["all"]!.AsArray().Select(t => Core.Tables.GetCfgDayTask((string)t!["dtid"]!)!.needItem)
            .SelectMany(item => Core.Tables._cfgSeeds.FindAll(s => s.product == item)).ToList();
        Assert.NotEmpty(crops);
        Assert.All(crops, seed => Assert.True(seed.GrowsIn(4), seed.product));
    }

    [Theory]
    // The orchard is there long before the seed shop is large enough for its trees.
    [InlineData(0)]
    // What is cooked with tomatoes or strawberries waits for their season, too.
    [InlineData(3 * 28)]
    public void Nobody_wants_what_takes_a_crop_that_cannot_be_had(int hours)
    {
        ReachLevel(14);
        Core.Work("all dishes", () => Player.Get<Lamplight.Server.Switches>().Unlock([("S2", "A113"), ("S1", "M0015"), .. Core.Tables._cfgFoods.Select(f => ("S8", f.recipeId))]));
        Away(hours);
        var sold = Core.Tables._cfgShopGoods.Where(g => g.shopId is not ("S032" or "S033" or "S034" or "S035")).SelectMany(g => g.itemMap.Keys).ToHashSet();
        var crops = Last("DAYTASK_ALL")["all"]!.AsArray().Select(t => Core.Tables.GetCfgDayTask((string)t!["dtid"]!)!.needItem)
            .SelectMany(item => Core.Tables.GetCfgFood(item)?.needItems.Keys.AsEnumerable() ?? [item])
            .SelectMany(item => Core.Tables._cfgSeeds.FindAll(s => s.product == item)).ToList();
        Assert.NotEmpty(crops);
        Assert.All(crops, seed => Assert.True(seed.GrowsIn(Player.Get<GameClock>().Season + 1) && (sold.Contains(seed.id) || Of(seed.id) > 0), seed.id));
    }
}
