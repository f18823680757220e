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
        int money = Of("M1");
        Assert.Equal("", Ask("WISH_TREE_UNLOCK", "\"pos\":6"));
        ReachLevel(11);
        money = Of("M1");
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
