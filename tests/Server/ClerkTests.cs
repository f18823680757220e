using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Server;

public sealed class ClerkTests : HouseTest
{
    const string Me = "\"gid\":\"C001-1\"";

    [Fact]
    public void A_clerk_eats_up_to_his_limit_and_a_star_takes_him_on()
    {
        Give(("YL002", 10), ("CF001", 30), ("CF104", 5));
        Assert.Equal("", Ask("CLERK_ADD_STAR_LV", Me));
        Assert.Equal("", Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":11}}"));
        Assert.Equal("", Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":1,\"CF104\":1}}"));
        Assert.Equal("", Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":-1}}"));
        Assert.Equal(10, Of("YL002"));

        Assert.Equal("CLERK_ATTRS CLERK_EXP", Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":8}}"));
        Assert.Equal((2, 10, 2000), (Of("YL002"), (int)Last("CLERK_EXP")["lv"]!, (int)Last("CLERK_EXP")["exp"]!));
        Assert.True((int)Last("CLERK_ATTRS")["att"]!["a1"]! > Core.Tables.GetCfgClerk("C001")!.a1);
        Assert.Equal("", Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":1}}"));

        // What he has eaten over the limit is not lost.
        Assert.Equal("CLERK_ATTRS CLERK_EXP CLERK_STAR_LV", Ask("CLERK_ADD_STAR_LV", Me));
        Assert.Equal((20, 1, 12), (Of("CF001"), (int)Last("CLERK_STAR_LV")["slv"]!, (int)Last("CLERK_EXP")["lv"]!));
    }

    [Fact]
    public void Fluff_becomes_a_clerk_and_of_a_rare_kind_only_one()
    {
        Give(("CF001", 19), ("CF101", 40));
        Assert.Equal("CLERK_ADD", Ask("CLERK_ADD", "\"cid\":\"C001\""));
        Assert.Equal("", Ask("CLERK_ADD", "\"cid\":\"C001\""));
        Assert.Equal("CLERK_ADD", Ask("CLERK_ADD", "\"cid\":\"C101\""));
        Assert.Equal("", Ask("CLERK_ADD", "\"cid\":\"C101\""));
        Assert.Equal((9, 20), (Of("CF001"), Of("CF101")));

        Assert.Equal("CLERK_DEL REWARD_INFO", Ask("CLERK_FREE", "\"gid\":\"C001-2\""));
        Assert.Equal(14, Of("CF001"));
        Assert.Equal("", Ask("CLERK_FREE", "\"gid\":\"C001-2\""));
    }

    [Fact]
    public void A_plain_clerk_without_a_bed_sends_his_fluff()
    {
        Core.Work("a house for clerks", () => Player.Get<Switches>().Unlock(("S2", "A112")));
        Wait(1);
        for (int i = 0; i < 6; i++) Core.Work("a clerk", () => Player.Get<Gifts>().Give([new CfgReward { rewardType = "T9", item = "C001", count = 1 }], RewardReason.PICK));
        Assert.Equal(20, Of("CF001"));
    }

    [Fact]
    public void A_skill_is_practised_when_the_clerk_is_old_enough()
    {
        Give(("JS001", 2), ("M1", 1000), ("YL002", 8));
        const string skill = $"{Me},\"skillId\":\"C001S1\"";
        Assert.Equal("", Ask("CLERK_SKILL_UPGRADE", skill));
        Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":8}}");
        Assert.Equal("CLERK_SKILL_LV", Ask("CLERK_SKILL_UPGRADE", skill));
        Assert.Equal((1, 0), ((int)Last("CLERK_SKILL_LV")["skillLv"]!, Of("JS001")));
    }

    [Fact]
    public void Training_takes_things_and_bananas_and_ends_where_the_stars_say()
    {
        // With one star his attack goes to 48.
        Give(("YL002", 8), ("CF001", 10), ("XL001", 9), ("M1", 5000));
        Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":8}}");
        Ask("CLERK_ADD_STAR_LV", Me);
        int before = (int)Last("CLERK_ATTRS")["att"]!["a1"]!, most = (48 - before) / 5, money = Of("M1");
        string Train(string item, int count, string who = Me) => Ask("CLERK_ADD_ATTR", $"{who},\"itemType\":\"{item}\",\"itemNum\":{count}");
        foreach (var refused in new[] { Train("XL001", 0), Train("XL001", -1), Train("XL001", most + 1), Train("XL001", int.MaxValue), Train("XL002", 1), Train("YL002", 1), Train("XL001", 1, "\"gid\":\"C002-9\"") })
            Assert.Equal("", refused);
        Assert.Equal((9, money), (Of("XL001"), Of("M1")));

        Assert.Equal("CLERK_ATTRS", Train("XL001", most));
        Assert.Equal((before + most * 5, 9 - most), ((int)Last("CLERK_ATTRS")["att"]!["a1"]!, Of("XL001")));
        Assert.Equal(money - Core.Tables.GetClerkAttrCost(false, before, most * 5), Of("M1"));
        Assert.Equal("", Train("XL001", 1));

        // A level that brings less takes nothing away.
        Give(("YL002", 1));
        Ask("CLERK_ADD_EXP", $"{Me},\"itemMap\":{{\"YL002\":1}}");
        Assert.Equal(before + most * 5, (int)Last("CLERK_ATTRS")["att"]!["a1"]!);
    }

    [Fact]
    public void The_cats_house_has_room_for_so_many_and_wears_out_its_toys()
    {
        Core.Work("the house", () => Player.Get<Switches>().Unlock(("S2", "A112")));
        Away();
        Give(("CF001", 200), ("CI1001", 2), ("CI2001", 1), ("M1", 9000));
        int room = Core.Tables.GetCfgClerkRoom(1)!.cap - Last("CLERK_ALL")["clerks"]!.AsArray().Count;
        for (int i = 0; i < room; i++) Assert.Equal("CLERK_ADD DORM_UPDATE_CLERK", Ask("CLERK_ADD", "\"cid\":\"C001\""));
        Assert.Equal("", Ask("CLERK_ADD", "\"cid\":\"C001\""));

        string Put(string thing, int pos, string dorm = "CH001") => Ask("DORM_ADD_SUPPLY", $"\"dormId\":\"{dorm}\",\"itemId\":\"{thing}\",\"pos\":{pos}");
        foreach (var refused in new[] { Put("CI1001", 5), Put("CI2001", 0), Put("CI2001", 5), Put("CF001", 1_125_000_500), Put("CI1003", 1_125_000_500), Put("CI1001", 1_125_000_500, "CH002") }) Assert.Equal("", refused);
        Assert.Equal("DORM_UPDATE_SUPPLY", Put("CI1001", 1_125_000_500));
        Assert.Equal("", Put("CI1001", 1_125_000_500));
        Assert.Equal("DORM_UPDATE_SUPPLY", Put("CI2001", 2));
        Assert.Equal((2, 1), (Of("CI1001"), Of("CI2001")));

        // Whoever is tired gets more out of his play while the toy lasts.
        Core.Work("a long day", () => Player.Get<Clerks>().Find("C001-1")!.sp = 10);
        Assert.Equal("CLERK_SP DORM_UPDATE_SUPPLY CLERK_DORM_ACT".Split(' ').Order(), Ask("CLERK_DORM_ACT", Me).Split(' ').Order());
        Assert.Equal(24, (int)Last("CLERK_DORM_ACT")["sp"]!);
        Assert.Equal(Core.Tables.GetCfgClerkItem("CI1001")!.totalValue - 12, (int)Last("DORM_UPDATE_SUPPLY")["remainNum"]!);
    }
}
