using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class WorkTests : HouseTest
{
    const string One = "C001-1", Other = "C002-1";

    string Give(string post, string gid) => Ask("CLERK_SET_WORK", $"\"work\":\"{post}\",\"gid\":\"{gid}\"");
    int Strength(string gid) => Player.Get<Clerks>().Find(gid)!.sp;

    public WorkTests()
    {
        ReachLevel(10);
        Give(("M1", 100_000), ("CF002", 20));
        foreach (var post in new[] { "collect", "plant", "clean" }) Ask("WORK_UPGRADE", $"\"work\":\"{post}\"");
        if (Player.Get<Clerks>().Find(Other) == null) Ask("CLERK_ADD", "\"cid\":\"C002\"");
    }

    [Fact]
    public void A_post_goes_to_a_clerk_who_has_time_and_two_change_places()
    {
        foreach (var refused in new[] { Give("lease", One), Give("patrol", One), Give("Explore", One), Give("", One), Give("collect", "C999-1"), Give("collect", "") })
            Assert.Equal("", refused);

        Assert.Equal("CLERK_WORK", Give("collect", One));
        Assert.Equal("", Give("collect", One));
        Assert.Equal("", Ask("CLERK_FREE", $"\"gid\":\"{One}\""));
        Assert.Equal("CLERK_WORK", Give("plant", Other));
        Assert.Equal("CLERK_WORK CLERK_WORK", Give("plant", One));
        Away();
        Assert.Equal((One, Other), ((string)Last("CLERK_ALL_WORKS")["works"]!["plant"]!, (string)Last("CLERK_ALL_WORKS")["works"]!["collect"]!));

        // The apprentice is named as his post.
        Assert.Equal("CLERK_WORK", Give("plant", ""));
        Assert.Equal("plant", (string)Last("CLERK_WORK")["gid"]!);
        Assert.False(Player.Get<Posts>().Holds(One));
    }

    [Fact]
    public void Work_tires_and_who_has_no_strength_left_goes_home_to_rest()
    {
        Give("collect", One);
        Wait(41);
        Assert.Equal(90, Strength(One));
        Away(hours: 8);
        Assert.False(Player.Get<Posts>().Holds(One));
        Assert.InRange(Strength(One), 20, 99);

        Core.Work("a long day", () => Player.Get<Clerks>().Find(Other)!.sp = 29);
        Assert.Equal("", Give("collect", Other));
    }

    [Fact]
    public void What_a_clerk_can_do_helps_at_his_post()
    {
        var clerk = Player.Get<Clerks>().Find(One)!;
        Core.Work("a good clerk", () => clerk.lv = 20);
        int gain = Core.Tables.GetWorkGain(WorkType.collect, Core.Tables.GetCfgClerk(clerk.cid)!, 20);
        int plain = 0, more = 0;
        Core.Work("baskets", () => plain = Player.Get<Posts>().Gather(9999));
        Ask("WORK_COLLECT_CLEAR");
        Give("collect", One);
        Core.Work("baskets", () => more = Player.Get<Posts>().Gather(9999));
        Assert.Equal((400, 400 + 4 * gain), (plain, more));
    }

    [Fact]
    public void The_bowl_feeds_the_tired_and_bowl_and_box_grow()
    {
        const string dorm = "\"dormId\":\"CH001\"";
        Assert.Equal("", Ask("DORM_FOOD_ADD", $"{dorm},\"foodId\":\"1\""));
        Core.Work("a house for clerks", () => Player.Get<Switches>().Unlock(("S2", "A112")));
        Wait(1);
        Assert.Equal("", Ask("DORM_FOOD_ADD", $"{dorm},\"foodId\":\"2\""));

        Core.Work("a long day", () => Player.Get<Clerks>().Find(One)!.sp = 5);
        Wait(3);
        Assert.InRange(Strength(One), 45, 55);
        Assert.Equal((8, "1"), ((int)Last("DORM_FOOD_INFO")["foodNum"]!, (string)Last("DORM_FOOD_INFO")["foodId"]!));

        int money = Of("M1");
        foreach (var refused in new[] { "5", "0", "" }) Assert.Equal("", Ask("DORM_FOOD_ADD", $"{dorm},\"foodId\":\"{refused}\""));
        Assert.Equal("DORM_INFO", Ask("DORM_FOOD_ADD", $"{dorm},\"foodId\":\"2\""));
        Assert.Equal(60, money - Of("M1"));
        for (int i = 0; i < 2; i++)
            foreach (var thing in new[] { "FOOD", "SHIT" }) Assert.Equal("DORM_INFO", Ask($"DORM_UPGRADE_{thing}_STORAGE", dorm));
        Assert.Equal("", Ask("DORM_UPGRADE_FOOD_STORAGE", dorm));
        Assert.Equal("", Ask("DORM_UPGRADE_SHIT_STORAGE", dorm));
        Ask("DORM_SHIT_CLEAN", dorm);
        Away(hours: 24);
        Assert.Equal(16, Last("DORM_INFO")["dorms"]!["CH001"]!["shit"]!.AsObject().Count);
    }
}
