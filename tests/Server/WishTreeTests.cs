using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WishTreeTests : HouseTest
{
    public WishTreeTests()
    {
        ReachLevel(9);
        Core.Work("an open tree", () => Player.Get<Switches>().Unlock(("S1", "M0007")));
        Give(("W0001", 9), ("W0002", 9), ("W0003", 9));
    }

    string Hang(string seed, int pos) => Ask("WISH_SEED_ADD", $"\"pos\":{pos},\"wish\":\"{seed}\"");
    string Pick(int pos) => Ask("WISH_TASK_ADD", $"\"pos\":{pos}");
    string Grant(WishTaskData wish, int right = 0) => Ask("WISH_TASK_FINISH", $"\"key\":\"{wish.Key}\",\"num\":{right}");
    WishTaskData Wish => Json.Read<WishTaskData>(Last("WISH_TASK_ADD").ToJsonString());
    CfgLodgerWish Row(WishTaskData wish) => Core.Tables.GetCfgLodgerWish(wish.wid)!;
    void GiveFor(WishTaskData wish) => Give([.. Row(wish).require.Select(r => (r.Key, r.Value))]);

    [Fact]
    public void Seeds_hang_on_free_places_and_ripen_by_the_clock()
    {
        Assert.Equal("WISH_SEED_ADD", Hang("W0001", 1));
        Assert.Equal(8, Of("W0001"));
        Assert.Equal("", Hang("W0001", 1));
        Assert.Equal("", Hang("W0001", 6));
        Assert.Equal("", Hang("SD1011", 2));
        Assert.Equal("", Pick(1));
        Away(hours: 0.6);
        Assert.Single(Last("WISH_TREE")["tree"]!.AsArray());
        Assert.Equal("WISH_TASK_ADD WISH_SEED_DEL", Pick(1));
        Assert.Equal("", Pick(1));
        Away();
        Assert.Empty(Last("WISH_TREE")["tree"]!.AsArray());
        Assert.Single(Last("WISH_TASK_ALL")["task"]!.AsArray());
    }

    [Fact]
    public void More_places_are_paid_for_once_and_from_some_level_on()
    {
        Give(("M1", 9000));
        Assert.Equal("", Ask("WISH_TREE_UNLOCK", "\"pos\":6"));
        ReachLevel(11);
        int money = Of("M1");
        Assert.Equal("WISH_TREE_UNLOCK", Ask("WISH_TREE_UNLOCK", "\"pos\":6"));
        Assert.Equal("", Ask("WISH_TREE_UNLOCK", "\"pos\":6"));
        Assert.Equal("", Ask("WISH_TREE_UNLOCK", "\"pos\":8"));
        Assert.Equal(money - 1500, Of("M1"));
        Assert.Equal("WISH_SEED_ADD", Hang("W0001", 6));
    }

    [Fact]
    public void A_wish_takes_what_it_asks_for_and_can_be_given_up_only_before()
    {
        Hang("W0001", 1);
        Hang("W0003", 2);
        Away(hours: 1.1);
        int feeling = (int)Last("LODGER_ALL")["lodgers"]![0]!["fam"]!;
        Pick(1);
        var wish = Wish;
        Core.Work("an empty bag", () => { foreach (var thing in Row(wish).require.Keys) Player.Get<Bag>().Take(thing, Of(thing)); });
        Assert.Equal("", Grant(wish));
        GiveFor(wish);
        Assert.Equal("LODGER_FAMILIAR WISH_TASK_DEL", Grant(wish));
        var feels = Last("LODGER_FAMILIAR")["familiar"];
        Assert.Equal("", Grant(wish));
        Assert.Equal(feeling + Row(wish).reward, (int)feels!);
        Assert.All(Row(wish).require.Keys, thing => Assert.Equal(0, Of(thing)));

        GiveFor(new() { wid = "TW3001" });
        Pick(2);
        wish = Wish;
        Assert.Equal("WISH_TASK_DEL", Ask("WISH_TASK_DEL", $"\"key\":\"{wish.Key}\""));
        Assert.Equal("", Grant(wish));
    }
}

/// <summary>Wishes of two, in a house where many live.</summary>
public sealed class WishesOfTwoTests : ServerTest
{
    readonly RawClient client;
    readonly Lamplight.Server.Player player;

    public WishesOfTwoTests() : base(empty: false)
    {
        Core.Random = new Random(3);
        client = new RawClient(Core).Login();
        player = client.Session.Player!;
        Core.Work("an open tree", () =>
        {
            player.Get<Switches>().Unlock(("S1", "M0007"));
            player.Get<Bag>().Add("W0002", 200);
            foreach (var dish in Core.Tables._cfgFoods.Where(f => f.foodType == 2))
            {
                player.Get<Switches>().Unlock(("S8", dish.recipeId));
                foreach (var (thing, _) in dish.needItems) player.Get<Bag>().Add(thing, 99);
            }
        });
    }

    string Ask(string name, string data)
    {
        client.Ask(name, data);
        return string.Join(' ', client.Names.SkipLast(1).Where(n => n is "WISH_TASK_STATUS" or "WISH_TASK_DEL" or "LODGER_FAVOUR_WITH" or "REWARD_INFO"));
    }

    void Pass(double minutes)
    {
        client.Heard.Clear();
        for (long end = Core.Now + (long)(minutes * 60_000); Core.Now < end;) Core.Tick(Math.Min(end, Core.Now + 10_000));
    }

    /// <summary>Opens seeds until somebody has such a wish.</summary>
    WishTaskData Wish(Func<CfgLodgerWish, bool> wanted)
    {
        var pond = Core.Tables._cfgFishAreas[0].fishes.SelectMany(Core.Tables.GetAllRewardParts).Select(fish => fish.item).ToList();
        for (int tries = 0; tries < 150; tries++)
        {
            Ask("WISH_SEED_ADD", "\"pos\":1,\"wish\":\"W0002\"");
            Pass(60.5);
            Ask("WISH_TASK_ADD", "\"pos\":1");
            var wish = Json.Read<WishTaskData>(client.Last("WISH_TASK_ADD")!.ToJsonString());
            // Only the first pond is open to him.
            Assert.DoesNotContain(Core.Tables.GetCfgFoodByRecipe(wish.rid)?.needItems.Keys.AsEnumerable() ?? [], m => Core.Tables.GetCfgFish(m) != null && !pond.Contains(m));
            if (wanted(Core.Tables.GetCfgLodgerWish(wish.wid)!)) return wish;
            Ask("WISH_TASK_DEL", $"\"key\":\"{wish.Key}\"");
        }
        throw new InvalidOperationException("nobody has that wish");
    }

    [Fact]
    public void A_present_is_brought_and_both_come_closer()
    {
        var wish = Wish(w => w.taskType == EnumWishTaskType.Gift);
        string key = $"\"key\":\"{wish.Key}\",\"num\":0";
        Core.Work("gifts", () => { foreach (var (thing, count) in Core.Tables.GetCfgLodgerWish(wish.wid)!.require) player.Get<Bag>().Add(thing, count); });
        var friend = player.Get<Lodgers>().Find(wish.tid)!;
        friend.sts["BF301"] = new() { id = "BF301" };
        Assert.Equal("", Ask("WISH_TASK_FINISH", key));
        friend.sts.Clear();
        Assert.Equal("WISH_TASK_STATUS", Ask("WISH_TASK_FINISH", key));
        // Neither twice nor taken back: he is on his way.
        Assert.Equal("", Ask("WISH_TASK_FINISH", key));
        Assert.Equal("", Ask("WISH_TASK_DEL", $"\"key\":\"{wish.Key}\""));
        // Nor does he sit down to a meal meanwhile.
        var meal = Core.Tables._cfgFoods.First(f => f.foodType == CfgFood.ForGuests);
        var stock = meal.needItems.Keys.ToDictionary(thing => thing, thing => player.Get<Bag>()[thing]);
        foreach (string guest in (string[])[wish.lid, wish.tid]) Ask("FOOD_MAKE_EAT", $"\"rid\":\"{meal.recipeId}\",\"lids\":[\"{guest}\"]");
        Assert.All(stock, thing => Assert.Equal(thing.Value, player.Get<Bag>()[thing.Key]));
        Pass(1.2);
        Assert.Equal(1, (int)client.Last("WISH_TASK_DEL")!["ret"]!);
        Assert.Contains("LODGER_FAVOUR_WITH", client.Names);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(99, 1)]
    public void After_a_meal_together_the_answers_decide(int right, int success)
    {
        var wish = Wish(w => w is { taskType: EnumWishTaskType.FoodQuest });
        Assert.InRange(wish.qn, 1, 3);
        Assert.Equal("", Ask("WISH_TASK_FINISH", $"\"key\":\"{wish.Key}\",\"num\":{right}"));
        Ask("FOOD_MAKE_EAT", $"\"rid\":\"{wish.rid}\",\"lids\":[\"{wish.tid}\",\"{wish.lid}\"]");
        Pass(3);
        Assert.Equal(1, (int)client.Last("WISH_TASK_STATUS")!["st"]!);
        Ask("WISH_TASK_FINISH", $"\"key\":\"{wish.Key}\",\"num\":{right}");
        Assert.Equal(success, (int)client.Last("WISH_TASK_DEL")!["ret"]!);
        Assert.Equal(success == 1, client.Names.Contains("LODGER_FAVOUR_WITH"));
        Assert.Contains(wish.lid, player.Get<Wishes>().Mine.spoken);
    }
}
